#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// A row of the list from which the player chooses among those who stand under his finger.
class PlayerTargetItem : public Component {
public:
    void SetData(const Text& level, const Text& hp, const Text& name, uint32_t id, int32_t type);

    Ref<Label> mLevelLab, mHPLab, mNameLab;
    uint32_t mID = 0;
    int32_t mType = 0;  // a GHOST_TYPE_ of InterGhost
};
