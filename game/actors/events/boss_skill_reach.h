#pragma once

#include "engine/names.h"

// Shows how far a boss's big skill will reach.
class bossbigskilleffectData : public Component {
public:
    void InitSize(int32_t percent);

    Ref<Node> mEffect;
};
