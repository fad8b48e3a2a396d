/*
 * Adapts the shared growth page to a system that gathers points for its break-throughs and has a
 * stage before its first grade. The overrides depend on isBreakDue, which also counts that early
 * stage as a break. While one is due, the points come from the server's state and their limit from
 * the break's table row; otherwise the base page supplies both.
 */
#include "growth/stages/player_system_def.h"
#include "growth/systems/growth_break.h"
#include "growth/systems/growth_pages.h"
#include "growth/systems/growth_system_logic.h"
#include "messages/funcsystem.h"
#include "protocol/records/item_def.h"

using LogicLibrary::TraceSystemLogic;

static bool isBeforeFirstGrade(const Ref<PlayerSystemDef>& stage)
{
    return stage && stage->id == TraceSystemLogic::traceZeroID;
}

bool TraceSystemData::isBreakDue() const
{
    return isBeforeFirstGrade(def) || GrowthSystemData::isBreakDue();
}

void TraceSystemData::OnBreakClick()
{
    breaking.as<TraceBreak>()->useItems();
}

void TraceSystemData::ShowBreakItem()
{
    breaking.as<TraceBreak>()->showItem();
}

Ref<PlayerSystemDef> TraceSystemData::shownStage() const
{
    // Before the first grade the page shows the stage that follows. If that one is unknown, def is
    // shown, which may itself be none.
    const Ref<PlayerSystemDef> next =
        isBeforeFirstGrade(def) ? GetPlayerSystemMattri(def->next_id) : nullptr;
    return next ? next : def;
}

GrowthSystemData::Points TraceSystemData::points() const
{
    if (!isBreakDue())
        return GrowthSystemData::points();
    // An empty list counts as 0 points held.
    const List<int32_t>& progress = state->upgradeLvParam;
    return {progress.empty() ? 0 : progress[0],
            ModelManager::Get<TraceSystemLogic>()->GetMaxBless(def->id)};
}

// A star that needs no points isn't lit while a break-through is due.
bool TraceSystemData::isFilled() const
{
    return GrowthSystemData::isFilled() && (parameter(3) > 0 || !isBreakDue());
}

// A star that has all its points flashes too, even if the server doesn't report it as won.
int32_t TraceSystemData::wonStar() const
{
    const bool hasFilled = state->nOpenType == PointsWon && !isFullLevel() && isFilled();
    // The star being filled is the one after those already won: with def->star at 2, star 3
    // flashes.
    return hasFilled ? def->star + 1 : GrowthSystemData::wonStar();
}

void TraceSystemData::showMarks()
{
    GrowthSystemData::showMarks();
    // Set after the base has run, so this value is the one that stays. A stage that names no item
    // to consume leaves the mark off.
    YellowTips[1]->setActive(def && def->consumeID > 0 &&
                             InterMsg::InterItemDef::GetItemNumInBag(def->consumeID) >=
                                 def->consumeNum);
}
