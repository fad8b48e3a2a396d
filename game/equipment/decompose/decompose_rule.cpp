/*
 * Decides by the item's type which thresholds apply, and compares its phase, quality or stars with
 * them. A threshold is an upper limit that includes its own value.
 */
#include "equipment/decompose/decompose_rule.h"

#include "equipment/decompose/equip_shop_logic.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"

bool isToDecompose(int32_t type, const itemdefDB& row, int32_t stars,
                   const std::function<int32_t(EquipShopCategory)>& most)
{
    using enum EquipShopCategory;
    using Def = InterMsg::InterItemDef;
    const auto isUnset = [&](EquipShopCategory category) { return most(category) == noThreshold; };
    const auto isWithin = [&](EquipShopCategory category, int32_t value) {
        // An unset threshold lets nothing through, so the types with a single category are chosen
        // only once it is set.
        return !isUnset(category) && value <= most(category);
    };

    // At least one of the three must be set. An unset phase doesn't matter, but an unset quality
    // falls back to usualQuality and an unset star count demands 0. With just a phase of 5 set, a
    // piece of phase 4 with one star stays.
    if (Def::IsNormalEquip(type))
        return !(isUnset(Phase) && isUnset(Quality) && isUnset(Star)) &&
               (isUnset(Phase) || isWithin(Phase, row._phase)) &&
               (isUnset(Quality) ? row._quality <= LogicLibrary::EquipShopLogic::usualQuality
                                 : isWithin(Quality, row._quality)) &&
               (isUnset(Star) ? stars == 0 : isWithin(Star, stars));
    if (Def::IsSpiritEquip(type))
        return isWithin(PhaseSpiritEquip, row._phase);
    if (Def::IsPetMaterial(type))
        return isWithin(PetMaterial, row._quality);
    if (Def::IsSlaveAwakeEquip(type))
        return isWithin(Awakening, row._phase);
    return Def::IsGodPowerEquip(type) && isWithin(GodPowerEquip, row._phase);
}
