/*
 * Works out what a god or part can do by joining the server's data with the tables. A star row is
 * found by god, part and current star; it holds the cost of the next star and links to it through
 * _nextId. The checks build on each other, and a missing star row makes both star checks false.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "growth/dragon_gods/dragon_god_panel_logic.h"
#include "messages/DragonGod.h"
#include "protocol/records/item_def.h"
#include "tables/DragonGodGradeDB.h"
#include "tables/DragonGodOverviewDB.h"
#include "tables/DragonGodStarDB.h"

namespace LogicLibrary {

Ref<DragonGodOverviewDB> DragonGodPanelLogic::GetDragonGodOverviewDB(const God& god)
{
    return JsonDB::DragonGodOverviewDBDict.get(god->nDragonGodId);
}

Ref<DragonGodGradeDB> DragonGodPanelLogic::GetDragonGodGradeDB(const God& god)
{
    return JsonDB::DragonGodGradeDBDict.get(
        TableKeys::dragonGodGrade(god->nDragonGodId, god->nGrade));
}

Ref<DragonGodGradeDB> DragonGodPanelLogic::nextGradeOf(const God& god)
{
    const Ref<DragonGodGradeDB> grade = GetDragonGodGradeDB(god);
    // Grades follow each other by row id. The result is null if the current row or the one after
    // it is missing.
    return grade ? JsonDB::DragonGodGradeDBDict.get(grade->_id + 1) : nullptr;
}

Ref<DragonGodStarDB> DragonGodPanelLogic::GetDragonGodStarDB(const Part& part, const God& god)
{
    return JsonDB::DragonGodStarDBDict.get(
        TableKeys::dragonGodStar(god->nDragonGodId, part->nPartId, part->nStar));
}

bool DragonGodPanelLogic::DragonGodIsCanActive(const God& god)
{
    // A god without parts passes too, since all_of holds for an empty list.
    return god->nDragonGodState == 0 &&
           std::ranges::all_of(god->partList.view(),
                               [](const Part& part) { return part->nStar >= 1; });
}

bool DragonGodPanelLogic::DargonGodPartIsCanActive(const God& god, const Part& part)
{
    return part->nStar < 1 && SpecifyPositionIsCanUpStar(part, god);
}

bool DragonGodPanelLogic::SpecifyPositionIsMaxStar(const Part& part, const God& god)
{
    const Ref<DragonGodStarDB> star = GetDragonGodStarDB(part, god);
    return star && star->_nextId < 1;
}

bool DragonGodPanelLogic::SpecifyPositionIsCanUpStar(const Part& part, const God& god)
{
    const Ref<DragonGodStarDB> star = GetDragonGodStarDB(part, god);
    const List<DBVector2> costs = TableText::pairs(star ? star->_consume : "");
    // Only the first cost counts, and the empty check must come before costs[0]. If it asks for 5
    // of an item, 5 in the bag pass and 4 don't.
    return star && star->_nextId > 0 && !costs.empty() &&
           InterMsg::InterItemDef::GetItemNumInBag(costs[0]._key) >= costs[0]._value;
}

bool DragonGodPanelLogic::DragonGodIsCanUpStar(const God& god)
{
    // State 0 passes, so a sleeping god's lit parts count as well; only a negative state is ruled
    // out.
    return god->nDragonGodState >= 0 &&
           std::ranges::any_of(god->partList.view(), [&](const Part& part) {
               return part->nStar > 0 && SpecifyPositionIsCanUpStar(part, god);
           });
}

}
