#pragma once

#include "engine/names.h"
#include "engine/scene/node.h"

namespace engine {
class Label;
}

// An NPC in the list from which the player chooses if several figures stand under his finger.
class NpcTargetItem : public Component {
public:
    void SetData(const Text& name, uint32_t id, int32_t type, int32_t x, int32_t y, int32_t defId);

    Ref<Label> mNameLab;
    uint32_t mID = 0;
    int32_t mType = 0, mX = 0, mY = 0, mDefId = 0;
};
