#pragma once

#include "engine/names.h"

// A bar of buffs: the hero's, or his target's.
class BuffManagerData : public Component {
public:
    void Init(uint32_t id);  // shows those of that object
    void Clear();
    uint32_t GetTargetParam() const;

    static Ref<BuffManagerData> Instance, InstanceOther;

private:
    uint32_t shownId = 0;
};
