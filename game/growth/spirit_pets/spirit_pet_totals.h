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

// The window that lists the buffs of all spirit pets, and the sum of the attributes that the active
// ones give.
class LCImfodata : public CustomBehavior {
public:
    // The server's record of each spirit pet.
    using Pets = Map<int32_t, Ref<spiritPet::SpiritPetInfo>>;

    void Init(const Value& param) override;  // param: Pets
    void OnCloseClick();

    Ref<Label> buffs_lbl;
    Ref<Grid> AttGrid;
    Ref<AttributeRow> AttPrafab;
    Ref<Label> LCzzl;  // the fight power
};
