/*
 * Answers questions about the pets' equipment and awakening: which table row belongs to a piece or
 * a hole, whether a hole is open, whether the bag holds something better, and whether a red point
 * is due. The methods only read, from the tables, from the pets' states and from the items of
 * Global::mInterClient. The small lookups come first, and the checks for red points are built on
 * them. Pieces are weighed by powerOf, except in CompareTwoEquipQuality, which goes by quality.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "growth/pets/pet_rules.h"
#include "growth/pets/pet_system_logic.h"
#include "messages/Slave.h"
#include "net/inter_client.h"
#include "net/item_row.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_equip_evolutionDB.h"
#include "tables/pet_equip_hole_act_cfgDB.h"
#include "tables/pet_equip_main_attrDB.h"
#include "tables/slave_awakeDB.h"
#include "ui/color_format_helper.h"
#include "ui/red_points/red_point_tips_data.h"

using InterMsg::InterItem;

namespace LogicLibrary {

// The key joins the pet's first equipment position with the number of the hole. A pet without a
// table row gives null, and the loops over the holes skip such a result.
Ref<pet_equip_hole_act_cfgDB>
PetSystemLogic::Get_pet_equip_hole_act_cfgDB(int32_t petID, int32_t equipHoleID) const
{
    const Ref<pet_baseDB> pet = JsonDB::pet_baseDBDict.get(petID);
    return pet ? JsonDB::pet_equip_hole_act_cfgDBDict.get(
                     TableKeys::petEquipHole(pet->_pet_equip_pos, equipHoleID))
               : nullptr;
}

Ref<pet_equip_main_attrDB> PetSystemLogic::Get_pet_equip_main_attrDB(const Ref<InterItem>& item,
                                                                     int32_t upgradeCount) const
{
    const Ref<itemdefDB> row = itemRow(item);
    // An upgradeCount of -1 means the count that the piece has now; any other number finds the row
    // for that count. With -1 the item is read here, so it must not be null.
    const int32_t upgrades = upgradeCount == -1 ? item->mPetUpgradeCount : upgradeCount;
    return row ? JsonDB::Get_pet_equip_main_attrDB(
                     TableKeys::petEquipAttr(row->_sub_type, row->_phase, upgrades))
               : nullptr;
}

Ref<pet_equip_evolutionDB> PetSystemLogic::Get_pet_equip_evolutionDB(const Ref<InterItem>& item,
                                                                     int32_t upgradeCount) const
{
    // The rule for -1 is the same as for the main attributes, but here the row depends on the
    // quality of the piece and not on its sort and phase.
    const Ref<itemdefDB> row = itemRow(item);
    const int32_t upgrades = upgradeCount == -1 ? item->mPetUpgradeCount : upgradeCount;
    return row ? JsonDB::pet_equip_evolutionDBDict.get(
                     TableKeys::petEquipEvolution(row->_quality, upgrades))
               : nullptr;
}

// True only if both pieces are of one sort and the left one has the lower quality. Equal quality,
// different sorts or a missing row give false.
bool PetSystemLogic::CompareTwoEquipQuality(const Ref<InterItem>& left, const Ref<InterItem>& right)
{
    const Ref<itemdefDB> one = itemRow(left), other = itemRow(right);
    return one && other && one->_sub_type == other->_sub_type && one->_quality < other->_quality;
}

// Returns the values of the piece's main attributes, or none if the table has no row for it.
List<int64_t> PetSystemLogic::GetEquipMainAttributeVal(const Ref<InterItem>& item) const
{
    const Ref<pet_equip_main_attrDB> row = Get_pet_equip_main_attrDB(item, -1);
    if (!row)
        return nullptr;
    List<int64_t> values;
    for (const Text& value : TableText::entries(row->_attr_value, ';'))
        values.add(BQUtil::ParseInt64(value));
    return values;
}

// Returns the sort of equipment that fits into the hole.
int32_t PetSystemLogic::subTypeOf(const Ref<pet_equip_hole_act_cfgDB>& hole)
{
    // The last digit of the hole's id picks the sort: an id ending in 4 gives 4 + 3300 = 3304.
    // CheckLowEquip goes the opposite way and adds 3304 % 100 = 4 to the pet's first position.
    return hole->_id % 10 + 3300;
}

// The id of a hole is also the position of its piece among the hero's items. Callers must expect
// null for an empty hole.
Ref<InterItem> PetSystemLogic::wornIn(const Ref<pet_equip_hole_act_cfgDB>& hole)
{
    return Global::mInterClient->mMainCharacter->mItems.get(hole->_id);
}

int64_t PetSystemLogic::powerOf(const Ref<InterItem>& piece)
{
    // Only the type of the piece counts, so two pieces of one type are equally strong whatever
    // their upgrade counts.
    return Global::ComputeFightByAttri(Global::GetBasicAttribute(piece->mTypeID));
}

bool PetSystemLogic::IsEquipHoleLock(int32_t petID, int32_t equipHoleID) const
{
    // A pet without a state has no open holes, so each of its holes counts as locked.
    const Ref<Slave::sSlaveExtraData> state = stateOf(petID);
    if (!state)
        return true;
    const Text open = state->nOpenEquipHoleInfo;
    // The lookup can't miss here, because stateOf has just found the pet in the same dictionary.
    const int32_t first = petDataDict.at(petID)->pet_baseDB->_pet_equip_pos;
    return open.find(std::to_string(TableKeys::petEquipHole(first, equipHoleID))) == Text::npos;
}

// Returns the strongest piece of the sort that beats equip_ce, or null if none does. The bar rises
// with each find: against 500, pieces of 480, 620 and 620 give the first 620, since a tie doesn't
// replace it.
Ref<InterItem> PetSystemLogic::CheckBetterEquip(int64_t equip_ce, int32_t sub_type) const
{
    Ref<InterItem> best;
    for (const auto& [position, piece, _] : Global::mInterClient->PetItemDic)
        if (const Ref<itemdefDB> row = itemRow(piece); row && row->_sub_type == sub_type)
            if (const int64_t power = powerOf(piece); power > equip_ce) {
                best = piece;
                equip_ce = power;
            }
    return best;
}

// Whether the pet would be stronger with this piece of the bag.
bool PetSystemLogic::CheckLowEquip(int32_t petID, const Ref<InterItem>& bagItem) const
{
    const Ref<pet_baseDB> pet = JsonDB::pet_baseDBDict.get(petID);
    const Ref<itemdefDB> row = itemRow(bagItem);
    if (!pet || !row) {
        LoggerHelper::Debug("PetSystemLogic.CheckLowEquip，petBaseDB为空，petID:" +
                            std::to_string(petID));
        return false;
    }
    const Ref<InterItem> worn = Global::mInterClient->mMainCharacter->mItems.get(
        pet->_pet_equip_pos + row->_sub_type % 100);
    const Ref<itemdefDB> wornRow = itemRow(worn);
    // An empty position makes any piece an improvement. Otherwise both must be of one sort, and
    // equal power isn't enough.
    return !worn ||
           (wornRow && wornRow->_sub_type == row->_sub_type && powerOf(bagItem) > powerOf(worn));
}

bool PetSystemLogic::CheckEquipOpenStatus() const
{
    const Text level = Global::GetGlobalConfig("PET_EQUIP_HOLE_OPEN_LEVEL");
    return Global::mInterClient->mMainCharacter->mLevel >= BQUtil::ParseInt(level);
}

// Whether the bag has a piece that is better than a worn one, or that fits into an empty open hole.
bool PetSystemLogic::CheckEquipRedPoint(int32_t petID) const
{
    constexpr int32_t wearing = 1089;
    if (!RedPointTipsData::HasRedPoint(wearing))
        return false;
    for (int32_t i = 0; i < holes; ++i)
        if (const auto hole = Get_pet_equip_hole_act_cfgDB(petID, i)) {
            const Ref<InterItem> worn = wornIn(hole);
            // A worn piece is compared even without asking about the lock; an empty hole must be
            // open. With nothing worn the bar is 0, so a fitting piece with any power above that
            // is enough.
            if ((worn || !IsEquipHoleLock(petID, i)) &&
                CheckBetterEquip(worn ? powerOf(worn) : 0, subTypeOf(hole)))
                return true;
        }
    return false;
}

bool PetSystemLogic::CheckEquipTrainRedPoint(int32_t petID) const
{
    constexpr int32_t training = 1090, worthALook = 20;
    // With 19 pieces in the bag the answer is false; from 20 on, the worn pieces decide.
    if (Global::mInterClient->PetItemDic.size() < worthALook ||
        !RedPointTipsData::HasRedPoint(training))
        return false;
    for (int32_t i = 0; i < holes; ++i)
        if (const auto hole = Get_pet_equip_hole_act_cfgDB(petID, i)) {
            const Ref<InterItem> worn = wornIn(hole);
            const auto step = worn ? Get_pet_equip_evolutionDB(worn, -1) : nullptr;
            // A row with a _next_id above 0 has a further step, so one such worn piece is enough.
            if (step && step->_next_id > 0)
                return true;
        }
    return false;
}

// Whether the pet can put on a piece for its awakening, or can awaken now. There are four places
// for such pieces, and all must be filled before it awakens.
bool PetSystemLogic::CheckAwakeRedPoint(int32_t key, const Ref<PetData>& petData) const
{
    constexpr int32_t awakening = 108701, places = 4;
    if (!isFunctionOpen(awakening) || !SystemOpenUtil::CheckSystemOpen(awakening) ||
        !petData->isOwned())
        return false;
    const Ref<PetAwakeState> known = petAwakeStateDic.get(key);
    const PetAwakeState state = known ? *known : PetAwakeState();
    const auto row = Global::GetSlaveAwakeDBBySlaveIdAndLv(state.slaveID, state.awakeLevel);
    if (!row)
        return false;

    // While a place is empty, the answer depends only on whether a missing piece is in the bag. In
    // _pos_equip the key is the place and the value the item; in _cost below, the key is the item
    // and the value the amount.
    if (TableText::entries(state.equipState).size() < places) {
        const List<DBVector2> worn = TableText::pairs(state.equipState);
        return std::ranges::any_of(
            TableText::pairs(row->_pos_equip).view(), [&](const auto& piece) {
                return std::ranges::none_of(
                           worn.view(),
                           [&](const auto& held) { return held._key == piece._key; }) &&
                       petRules::isHeld(piece._value, 1);
            });
    }
    // The level that the pet needs stands in the row of the next awakening, but the cost is taken
    // from the present row. A _next_level of 0 means that there is no further awakening.
    const auto next = Global::GetSlaveAwakeDBBySlaveIdAndLv(state.slaveID, row->_next_level);
    return row->_next_level != 0 && next && petData->state().nLevel >= next->_slave_level &&
           std::ranges::all_of(TableText::pairs(row->_cost).view(), [](const auto& cost) {
               return petRules::isHeld(cost._key, cost._value);
           });
}

PanelColor PetSystemLogic::GetPetQualityColor(int32_t petQuality)
{
    switch (petQuality) {
    case Blue: return PanelColor::blue_light_3;
    case Purple: return PanelColor::purple_dark_10;
    case Orange: return PanelColor::yellow_light_4;
    case Red: return PanelColor::red_6;
    default: return PanelColor::white_middle_8;
    }
}

}
