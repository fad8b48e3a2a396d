/*
 * Lists the supreme bosses and shows whether the player meets the chosen one's conditions. The
 * same message brings the bosses and the player's titles; the titles are kept for the condition
 * text, which is written anew at each refresh. On entry a player below the VIP tier gets a
 * question instead of a request to the server.
 */
#include "bosses/pages/supreme_boss_panel.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/label.h"
#include "messages/SupremeBoss.h"
#include "protocol/records/character.h"
#include "tables/supreme_bossDB.h"
#include "tables/titleDB.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using LogicLibrary::NewBossLogic;

const BossPanelData::Kind& SupremeBossPanelData::kind() const
{
    static constexpr Kind kind{"SupremeBoss", NewBossLogic::TYPE_SupremeBoss,
                               GuideIdentify::GuideSupremeBoss,
                               GuideIdentify::GuideSupremeBossChallengeBtn};
    return kind;
}

void SupremeBossPanelData::onCreate()
{
    BossPanelData::onCreate();
    // Clears the label until a boss is chosen and SetCondition can fill it.
    condition_lbl->setText({});
    listen(NewBossLogic::Supreme_Boss_Data, &SupremeBossPanelData::UpdateSupremeBossData);
}

void SupremeBossPanelData::UpdateSupremeBossData(
    const Ref<SupremeBoss::s_c_supremeBoss_bossInfo>& news)
{
    // Stored before the bosses are shown, so that the condition text is judged by the new titles
    // and not by the last ones.
    myTitleList = news->titleList;
    showBosses(fieldBosses(news->bossInfo));
}

void SupremeBossPanelData::FreshPanel()
{
    BossPanelData::FreshPanel();
    SetCondition();
}

static bool hasVipFor(const supreme_bossDB& boss)
{
    // The tier itself is enough: a boss of tier 3 admits 3 and refuses 2.
    return world::self()->mVip >= boss._vip_level;
}

// Shows a line for the VIP tier, which is empty if the player has the tier, and a line for the
// title.
void SupremeBossPanelData::SetCondition()
{
    constexpr const char *met = "[2FFD06]", *lacking = "[F22802]";
    const Ref<supreme_bossDB> boss = JsonDB::Get_supreme_bossDB(chosen()->id);
    // The table keeps the title's id as text, while myTitleList holds numbers.
    const int32_t title = BQUtil::ParseInt(boss->_title_id);
    // A title may have no row. Its name is then left empty in the line below.
    const Ref<titleDB> row = JsonDB::titleDBDict.get(title);
    const Text vip = hasVipFor(*boss)
                         ? ""
                         : lacking + Global::GetTip("SUPREMEBOSS_CONDITION", "",
                                                    Global::GetVipName(boss->_vip_level, true));
    // The line break stays even when the VIP line is empty, so the title is always on the second
    // line. Its colour depends on myTitleList alone.
    condition_lbl->setText(vip + "\n" + (myTitleList.contains(title) ? met : lacking) +
                           Global::GetTip("SUPREMEBOSS_CONDITION", row ? row->_t_title : "",
                                          Global::GetTip("P_P_S_1")));
}

void SupremeBossPanelData::ClickOperateBtn()
{
    BossPanelData::ClickOperateBtn();
    // Runs after the base has handled the click, and closes more than this page.
    UIManager::CloseAll();
}

// Checks only the VIP tier. The server checks whether the player has the title.
void SupremeBossPanelData::enter(const FieldBoss& boss)
{
    const Ref<supreme_bossDB> row = JsonDB::Get_supreme_bossDB(boss.id);
    if (!hasVipFor(*row)) {
        // ask() returns the question, whose right button gets its own words here. Agreeing runs
        // openVip; the player isn't sent to the boss.
        ask(Global::GetTip("TIP_BOSSWINDOW_SECRETBOSSLOWTIP2",
                           Global::GetVipName(row->_vip_level, false)),
            &openVip)
            ->RButtonFont = Global::GetTip("VIPP_L_I_L_11137");
        return;
    }
    mLogic->bossId = boss.id;  // another page may have set this to its own boss
    mLogic->Send_SurpremeBoss_Notify_EnterScene(boss.id);
}
