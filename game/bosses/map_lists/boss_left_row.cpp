/*
 * Turns a boss or a group of monsters into the texts of one row and the links that lead there.
 * Each of the three setters first calls `describe`, which wipes what the row showed before, and
 * then adds what is special to its kind. A boss who is there gets his words from `showThere`; for
 * one who is away a countdown runs and calls `showThere` at its end.
 */
#include "bosses/map_lists/boss_left_row.h"

#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "messages/ServerInfoProto.h"
#include "settings/functions/open_feature.h"
#include "tables/handbook_seedeDB.h"
#include "tables/mondefDB.h"

#include <fmt/format.h>

void BossLeftPanelItemData::SetInfo(const Ref<FieldBoss>& boss)
{
    const Ref<mondefDB> monster = JsonDB::Get_mondefDB(boss->monster);
    // Has to come before `mInfo` is set, since `describe` clears it. `showThere` in turn needs
    // `mInfo` for the boss's own words.
    describe(boss->name, monster ? monster->_lvl : 0,
             {fmt::format("event:local_goto_{}_{}", boss->place, boss->monster)});
    mInfo = boss;
    if (boss->killingEnergy >= 1)
        needEnergy_lbl->setText(Global::GetTip("M_B_L_P_I_D_11594", boss->killingEnergy));
    if (boss->state == FieldBoss::Alive)
        return showThere();
    // Any state but Alive comes here, Untold included.
    countDown(boss->secondsToReturn());
    // Revival is offered only while there is still time to wait; when the countdown ends,
    // `showThere` takes the button away.
    offerRevival(boss->canBeRevived && boss->secondsToReturn() > 0);
}

void BossLeftPanelItemData::SetCrossServerBossInfo(const Ref<ServerInfoProto::LeftBossInfo>& boss,
                                                   int32_t secondsToReturn)
{
    constexpr int32_t alive = 1;
    describe(boss->sBossName, boss->iLevel,
             {fmt::format("event:local_gotopos_{}_{}_{}", boss->iX, boss->iY, boss->bossDefId)});
    mCrossServerBoss = boss->sBossName;
    if (boss->iState == alive)
        showThere();
    else if (secondsToReturn >= 1)
        countDown(secondsToReturn);
}

void BossLeftPanelItemData::SetStaticInfo(const Ref<handbook_seedeDB>& monsters,
                                          const List<Text>& spots)
{
    const List<Text> ways;
    // The spot "30_24" and monster 501 give "event:local_gotopos_30_24_501".
    for (const Text& spot : spots)
        ways.add(fmt::format("event:local_gotopos_{}_{}", spot, monsters->_monid));
    describe(monsters->_name, monsters->_lv, ways);
    fresh_lbl->setText("[39C2FF]" + Global::GetTip("TIP_SECRETBOSSLEFTPANEL_NORAMALMONSTER") +
                       "[-]");
}

void BossLeftPanelItemData::describe(const Text& name, int32_t level, const List<Text>& links)
{
    // Rows are filled again and again. A countdown left running would write over the new text and
    // finally announce the former boss.
    countdown.stop();
    offerRevival(false);
    // The panel finds rows by these two fields, so neither may keep a value from the row's former
    // use.
    mInfo = nullptr;
    mCrossServerBoss.clear();
    this->links = links;
    name_lbl->setText(name);
    needEnergy_lbl->setText({});
    level_lbl->setText(Global::GetTotalLevelString(level));
}

void BossLeftPanelItemData::showThere()
{
    offerRevival(false);
    const bool hasOwnWords = mInfo && !mInfo->presence.empty();
    fresh_lbl->setText("[43BA27FF]" +
                       (hasOwnWords ? mInfo->presence : Global::GetTip("N_N_D_11581")) + "[-]");
}

// Shows or hides the button that brings a boss back. It takes the place of his level.
void BossLeftPanelItemData::offerRevival(bool isOffered)
{
    resurgence_go->setActive(isOffered);
    level_lbl->node()->setActive(!isOffered);
}

void BossLeftPanelItemData::countDown(int32_t secondsToReturn)
{
    // At zero the row shows the boss as present without waiting for word from the server.
    countdown.start(
        secondsToReturn, fresh_lbl, {this, &BossLeftPanelItemData::showThere}, [](int32_t left) {
            return "[CC3634FF]" + TimeFormatHelper::Second2Display(left, true, true, true) + "[-]";
        });
}

void BossLeftPanelItemData::leadThere() const
{
    // Monsters with several spots are reached at a random one, so repeated taps may lead to
    // different places. A boss has just one link.
    if (!links.empty())
        Game::runLink(links[Random::index(links.size())]);
}

void BossLeftPanelItemData::ClickLabel()
{
    Global::OpenCloseSound();
    // The row doesn't lead the hero by itself: the panel has set this callback to mark the row
    // first and then call `leadThere`.
    clicked();
}

void BossLeftPanelItemData::OnClickResurgenceBtn()
{
    Global::OpenCloseSound();
    if (mInfo)
        openFeaturePanel("resurgencebosspanel", mInfo->monster);
}
