/*
 * Answers what a god is, what he costs and what he may gain next, by joining the player's record
 * of him with the configuration tables. Keys built from his id, stars, step and level find the
 * rows, and the red-point checks compare those rows with what the player holds. The battle lookups
 * search allBattleDataList instead, which the server's messages fill. Nothing here changes a god
 * or sends a request.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "growth/gods/gods_system_panel_logic.h"
#include "items/cells/costs.h"
#include "messages/GodsSystem.h"
#include "protocol/records/character.h"
#include "protocol/records/skill.h"
#include "tables/GodsSystemDB.h"
#include "tables/GodsSystem_levelDB.h"
#include "tables/GodsSystem_publicDB.h"
#include "tables/GodsSystem_starDB.h"
#include "world/map/current_map.h"

namespace LogicLibrary {

static bool isHeld(const Text& cost)
{
    return holdsAll(TableText::pairs(cost));
}

Ref<GodsSystemDB> GodsSystemPanelLogic::GetGodsSystemDB(int32_t id)
{
    return JsonDB::GodsSystemDBDict.get(id);
}

Ref<GodsSystemDB> GodsSystemPanelLogic::rowOf(const God& god)
{
    return GetGodsSystemDB(god->nId);
}

Ref<GodsSystem_starDB> GodsSystemPanelLogic::starOf(const God& god, int32_t above)
{
    // The key keeps three digits for the stars: god 12 with 3 stars has row 12003, and an `above`
    // of 1 leads to 12004.
    return JsonDB::GodsSystem_starDBDict.get(god->nId * 1000 + god->nStar + above);
}

Ref<GodsSystem_levelDB> GodsSystemPanelLogic::levelOf(const God& god)
{
    // Step and level take two digits each, so god 12 at step 3, level 5 has row 120305.
    return JsonDB::GodsSystem_levelDBDict.get(god->nId * 10000 + god->nStep * 100 + god->nLevel);
}

Ref<GodsSystem_levelDB> GodsSystemPanelLogic::nextLevelOf(const God& god)
{
    const Ref<GodsSystem_levelDB> level = levelOf(god);
    // The row names its successor by the full key, so the next level may lie in another step. A
    // value of 0 or a missing row ends the chain.
    return level && level->_next_level > 0 ? JsonDB::GodsSystem_levelDBDict.get(level->_next_level)
                                           : nullptr;
}

Ref<GodsSystem_publicDB> GodsSystemPanelLogic::GetSystem_PublicDB(int32_t id)
{
    return JsonDB::GodsSystem_publicDBDict.get(id);
}

Text GodsSystemPanelLogic::GetGodsItemQualityIconName(int32_t quality)
{
    constexpr int32_t highest = 5, high = 4;
    return quality == highest ? "img_ss" : quality == high ? "img_s" : "img_a1";
}

Ref<InterMsg::InterSkill> GodsSystemPanelLogic::GetPassiveSkill(int32_t skill)
{
    if (const auto learnt = world::self()->mSkills.get(skill))
        return learnt;
    // The substitute isn't put into mSkills, so asking about a skill doesn't make it learnt.
    const auto unlearnt = make<InterMsg::InterSkill>();
    unlearnt->mTypeID = skill;
    unlearnt->mLevel = GetPassiveSkillDefaultLevel();
    return unlearnt;
}

int32_t GodsSystemPanelLogic::GetPassiveSkillDefaultLevel()
{
    return 1;
}

bool GodsSystemPanelLogic::IsActiveGods(const God& god)
{
    return god->nState > 0;
}

bool GodsSystemPanelLogic::IsMaxStar(const God& god)
{
    const Ref<GodsSystem_starDB> star = starOf(god);
    // A missing row counts as the last star, so a caller that gets false may use starOf without a
    // null check.
    return !star || star->_next_star < 1;
}

bool GodsSystemPanelLogic::IsMaxPhase(const God& god)
{
    return !nextLevelOf(god);
}

bool GodsSystemPanelLogic::GetActiveBtnRpState(const God& god)
{
    if (IsMaxStar(god) || !rowOf(god))
        return false;
    // A god not yet won costs what his own row says, a won one what the row of his present star
    // says.
    return isHeld(IsActiveGods(god) ? starOf(god)->_consume : rowOf(god)->_consume);
}

bool GodsSystemPanelLogic::GetUpPhaseBtnRpState(const God& god)
{
    const Ref<GodsSystem_levelDB> next = nextLevelOf(god);
    // A next level proves that levelOf gives a row. Levels with a _can_break of 1 are left to
    // GetBreakBtnRpState, and an empty cost gives no red point here.
    return next && IsActiveGods(god) && levelOf(god)->_can_break == 0 &&
           god->nStar >= next->_need_star && !levelOf(god)->_consume.empty() &&
           isHeld(levelOf(god)->_consume);
}

bool GodsSystemPanelLogic::GetBreakBtnRpState(const God& god)
{
    return !IsMaxPhase(god) && IsActiveGods(god) && levelOf(god)->_can_break == 1 &&
           isHeld(levelOf(god)->_consume);
}

GodsSystemPanelLogic::Slot GodsSystemPanelLogic::GetPosIndexBattleData(int32_t place) const
{
    for (const Slot& slot : allBattleDataList)
        if (slot->nPosId == place)
            return slot;
    return nullptr;
}

GodsSystemPanelLogic::Slot GodsSystemPanelLogic::GetIdBattleData(int32_t god) const
{
    for (const Slot& slot : allBattleDataList)
        if (slot->nGodsId == god)
            return slot;
    return nullptr;
}

bool GodsSystemPanelLogic::GodsDataIsGoBattle(int32_t god) const
{
    return GetIdBattleData(god) != nullptr;
}

bool GodsSystemPanelLogic::IsFreeUnlockGoBattle(int32_t slot)
{
    for (const SlotCost& cost : slotCosts())
        if (cost.slot == slot)
            return cost.count < 1;
    return false;
}

List<GodsSystemPanelLogic::SlotCost> GodsSystemPanelLogic::slotCosts()
{
    const List<SlotCost> costs;
    // An entry such as "2;500;10" means slot 2, item 500, count 10. Entries without exactly three
    // numbers are skipped.
    if (const auto row = GetSystem_PublicDB(1))
        for (const Text& entry : TableText::entries(row->_unlock_consume))
            if (const List<int32_t> parts = TableText::numbers(entry, ';'); parts.size() == 3)
                costs.add({parts[0], parts[1], parts[2]});
    return costs;
}

}
