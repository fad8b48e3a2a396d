/*
 * Works out which artifact pages have something for the player to do, and returns a mark for each
 * of six page ids. The small checks above marksOf compare the bag with the costs in the config
 * tables and change nothing. They follow the conditions under which the server's own operations
 * succeed, so a change to a cost or a rule there has to be made here too.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "growth/artifacts/artifact.h"
#include "growth/artifacts/artifact_system_logic.h"
#include "growth/artifacts/inscriptions.h"
#include "net/item_row.h"
#include "protocol/records/item_def.h"
#include "sandbox/growth/artifacts/artifact_server.h"
#include "sandbox/growth/artifacts/treasure_box_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/FusionSystemDB.h"
#include "tables/GodEquipBoxHoleDB.h"
#include "tables/GodEquipBoxUpLevelDB.h"
#include "tables/GodEquipStrongDB.h"
#include "tables/hjwq_make_configDB.h"
#include "tables/hjwq_update_configDB.h"
#include "tables/itemdefDB.h"

namespace sandbox {

namespace {

using Artifacts = LogicLibrary::ArtifactSystemLogic;

// An empty list of costs counts as held.
bool holds(const Belongings& belongings, const List<DBVector2>& costs)
{
    return std::ranges::all_of(costs.view(), [&](const DBVector2& cost) {
        return belongings.count(cost._key) >= cost._value;
    });
}

// Looks through worn and carried artifacts of one kind for one that could be raised.
bool canRaise(const Belongings& belongings, bool (*isOfKind)(int32_t typeId))
{
    return std::ranges::any_of(belongings.items, [&](const auto& held) {
        const auto& [position, item] = held;
        const auto row =
            isOfKind(item->typeId) ? JsonDB::hjwq_update_configDBDict.get(item->typeId) : nullptr;
        const auto cost = row ? artifacts::costOf(row->_cousume) : std::nullopt;
        // An artifact is not spent on itself. If it lies in the bag, it is part of the count, and
        // isInBag subtracts 1 for it. With a cost of 2, it takes three alike in the bag, or a worn
        // one and two in the bag.
        return cost && belongings.count(cost->_key) - belongings.isInBag(position) >= cost->_value;
    });
}

// Returns whether a god soldier of the bag fits into a place that is still empty.
bool canWearGodSoldier(const Belongings& belongings)
{
    return std::ranges::any_of(belongings.items, [&](const auto& held) {
        const int32_t type = held.second->typeId;
        return belongings.isInBag(held.first) && Artifacts::IsGodSoldier(type) &&
               !belongings.at(InterMsg::InterItemDef::GetEquipPosition(type));
    });
}

// An item is better only if its phase is strictly higher, so a second copy of what the slot holds
// gives no mark.
bool holdsBetter(const Belongings& belongings, int32_t sort, int32_t inscription)
{
    return std::ranges::any_of(belongings.items, [&](const auto& held) {
        const auto row = belongings.isInBag(held.first) ? itemRow(held.second->typeId) : nullptr;
        return row && row->_sub_type == sort && row->_phase > inscriptions::phaseOf(inscription);
    });
}

// A box without an entry counts as level 0, which lets the row for its activation match. A row
// whose _nextLevel is 0 is the last one and cannot grow.
bool canGrow(const Role& role, const GodEquipBoxUpLevelDB& row)
{
    const auto& levels = role.state<TreasureBoxes>().levels;
    const auto level = levels.find(row._boxId);
    return row._boxLevel == (level == levels.end() ? 0 : level->second) && row._nextLevel != 0 &&
           holds(role.state<Belongings>(), row._consume);
}

// Unlike in canGrow, a box without an entry is ruled out here, as nothing can be put into it yet.
// The hole must also be empty, so a filled one gives no mark.
bool canLoad(const Role& role, const GodEquipBoxHoleDB& row)
{
    const auto& levels = role.state<TreasureBoxes>().levels;
    const auto level = levels.find(row._boxId);
    const Belongings& belongings = role.state<Belongings>();
    return level != levels.end() && level->second >= row._needBoxLevel &&
           !belongings.at(TreasureBoxes::positionOf(row._boxId, row._holePos)) &&
           belongings.count(row._equipId) > 0;
}

}

// All six ids are in the result, with 1 for work to do and 0 for none, so a mark that has ended is
// reported as well.
std::map<int32_t, int32_t> ArtifactServer::marksOf(const Role& role)
{
    constexpr int32_t building = 1097, godSoldiers = 1098, holyDevices = 1099, inscribing = 102902,
                      treasureBoxes = 102903, strengthening = 102904;
    const Belongings& belongings = role.state<Belongings>();
    const auto recipe = JsonDB::hjwq_make_configDBDict.get(1);
    bool canStrengthen = false, canInscribe = false, canUseBox = false;
    for (const int32_t place : wornPlaces(role)) {
        const GodSoldiers& soldiers = role.state<GodSoldiers>();
        // A place that was never strengthened has no entry and counts as 0.
        const auto known = soldiers.strength.find(place);
        const int32_t strength = known == soldiers.strength.end() ? 0 : known->second;
        const auto row = strengthRow(place, strength);
        // The item at the place can be read without a check, because wornPlaces returns only
        // places that hold one.
        canStrengthen |=
            row && row->_nextLevel != 0 &&
            inscriptions::phaseOf(belongings.at(place)->typeId) >= row->_needGodEqpPhase &&
            holds(belongings, TableText::pairs(row->_consume));
        for (const inscriptions::Slot& slot : inscriptions::slotsAt(place)) {
            // The slot is still locked at this strength, so nothing in the bag can matter to it.
            if (strength < slot.neededLevel)
                continue;
            const int32_t set = inscriptionIn(role, place, slot.number);
            const auto fusion = recipeFrom(set);
            // The inscription in the slot is one of those to be fused, hence the 1 added to the
            // count. A recipe for 3 needs 2 more from the bag, which agrees with raiseInscription.
            canInscribe |= holdsBetter(belongings, slot.sort, set) ||
                           (fusion && belongings.count(set) + 1 >= fusion->_consume[0]._value);
        }
    }
    for (const auto& [key, row, _] : JsonDB::GodEquipBoxUpLevelDBDict)
        canUseBox |= canGrow(role, *row);
    for (const auto& [key, row, _] : JsonDB::GodEquipBoxHoleDBDict)
        canUseBox |= canLoad(role, *row);
    return {{building, recipe && belongings.count(recipe->_need_item) >= recipe->_need_num},
            {godSoldiers,
             canWearGodSoldier(belongings) || canRaise(belongings, Artifacts::IsGodSoldier)},
            {holyDevices, canRaise(belongings, Artifacts::IsHolyDevice)},
            {inscribing, canInscribe},
            {treasureBoxes, canUseBox},
            {strengthening, canStrengthen}};
}

}
