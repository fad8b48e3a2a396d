/*
 * Turns the arena's fight history into rows that tell how long ago a fight took place and how it
 * ended for the player. OpenWarReportPanel fills the grid with one ArenaWarItemInfo per entry, and
 * show takes its two texts from the static helpers. The wording depends on comparing the names in
 * an entry with the player's own, so world::self() has to exist by then.
 */
#include "pvp/arena/arena_reports.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "messages/Arena.h"
#include "protocol/records/character.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

static Text timeAgo(int32_t seconds)
{
    if (seconds >= 60)
        return TimeFormatHelper::Second2Display3(seconds);
    // Values below 1, negative ones too, fall through to the text without a number.
    if (seconds >= 1)
        return std::to_string(seconds) + Global::GetTip("A_P_L_10550");
    return Global::GetTip("A_P_L_10551");
}

// Whoever isn't named as the winner counts as the loser. If somebody else attacked and won, and
// nIsExchangeRank is 1, the result is A_P_L_10555 with his short name and nWinerRank.
static Text outcomeOf(const Arena::sArenaHisInfo& fight)
{
    const Text& self = world::self()->mName;
    const bool isWon = fight.strWinerName == self, hasAttacked = fight.strAttackName == self;
    const Text foe = StringHelper::GetShortName(isWon ? fight.strLoserName : fight.strWinerName);
    const bool hasSwapped = fight.nIsExchangeRank > 0;
    if (hasAttacked && isWon)
        return hasSwapped ? Global::GetTip("A_P_L_10552", foe, fight.nLoserRank)
                          : Global::GetTip("A_P_L_10553", foe);
    if (hasAttacked)
        return Global::GetTip("A_P_L_10554", foe);
    if (isWon)
        return Global::GetTip("A_P_L_10557", foe);
    return hasSwapped ? Global::GetTip("A_P_L_10555", foe, fight.nWinerRank)
                      : Global::GetTip("A_P_L_10556", foe);
}

void ArenaWarItemInfo::show(const Ref<Arena::sArenaHisInfo>& fight)
{
    Time->setText(timeAgo(fight->nBattleTime));
    Desc->setText(outcomeOf(*fight));
}

void ArenaWarReport::OpenWarReportPanel(const Ref<Arena::Msg_S_C_Arena_Answer_History>& history)
{
    constexpr int32_t aboveThePage = 10;
    node()->setActive(true);
    UIManager::ChangeInternalLayer(node(), aboveThePage, 0);
    showRows<ArenaWarItemInfo>(reports_grid, ItemBlueprint, history->hisList,
                               &ArenaWarItemInfo::show);
    none_go->setActive(history->hisList.empty());
    list_sv->resetPosition();
}

void ArenaWarReport::WarReportCloseClick()
{
    node()->setActive(false);
}
