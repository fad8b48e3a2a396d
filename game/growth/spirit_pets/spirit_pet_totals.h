#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

namespace engine {
class Grid;
}
namespace spiritPet {
struct SpiritPetInfo;
}
class AttributeRow;

// What all spirit pets can do, and what the active ones give together.
class LCImfodata : public CustomBehavior {
public:
    using Pets = Map<int32_t, Ref<spiritPet::SpiritPetInfo>>;  // what the server says of them

    void Init(const Value& param) override;  // with them
    void OnCloseClick();

    Ref<Label> buffs_lbl;
    Ref<Grid> AttGrid;
    Ref<AttributeRow> AttPrafab;
    Ref<Label> LCzzl;  // the fight power
};
