/*
 * Keeps the side panel in step with the server: Init takes the whole main record, while experience
 * and the boss's time also come by messages of their own. The record is kept and handed to the
 * list of boats. Three countdowns run side by side, for the worn boat, for the longest time of all
 * boats and for the boss, and a request goes out when the first or the last runs out.
 */
#include "marriage/hot_spring/hot_spring_left_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "dungeons/side_panel/hosted_panel.h"
#include "marriage/hot_spring/boat.h"
#include "marriage/hot_spring/hot_spring_panel_logic.h"
#include "messages/Sauna.h"
#include "social/barrage/barrage_logic.h"
#include "tables/sauna_boatDB.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::HotSpringPanelLogic;

static void tellServer(int32_t request)
{
    Global::SendLuaMsg(HotSpringPanelLogic::protoFileName, request);
}

void HotSpringLeftPanelData::onCreate()
{
    ui3DModel = UI3DModelMgr::instance()->Pool(modelParent_tf->node());
    Reset();
}

void HotSpringLeftPanelData::Reset()
{
    ModelManager::Get<LogicLibrary::BarrageLogic>()->SetBarrageStatus(true);
}

void HotSpringLeftPanelData::Init(const Ref<Sauna::Msg_S2C_Sauna_Update_Main_Info>& msg)
{
    curMsgInfo = msg;
    addExpValue_lbl->setText("+" + std::to_string(msg->nLoveRate) + "%");
    showBoats();
    awaitBoss(msg->bossRefreshTime);
}

void HotSpringLeftPanelData::showBoats()
{
    int32_t owned = 0, model = 0, wornSeconds = 0, longest = 0;
    for (const Ref<Sauna::BoatInfo>& one : curMsgInfo->boatList) {
        owned += boat::isOwned(*one);
        // Boats owned for good have -1 and don't count here: times of -1, 600 and 90 give 600.
        longest = std::max(longest, one->remainTime);
        if (one->dress != 1)
            continue;
        wornSeconds = one->remainTime;
        // A worn boat without a model in the tables leaves this at 0, so the default boat is
        // shown, yet the worn boat's time still runs.
        if (const int32_t worn = boat::modelOf(one->id))
            model = worn;
    }
    // Changing needs a second boat to change to, and buying needs one that isn't owned yet. With 1
    // of 3 boats owned, only buying is possible.
    canHuanhua = owned > 1;
    canBuy = owned < JsonDB::sauna_boatDBDict.size();
    Global::SetGreyRecursively(huanhua_btn, !canHuanhua);
    Global::SetGreyRecursively(buy_btn, !canBuy);
    if (model == 0)
        model = boat::modelOf(defaultShowID);
    // The old number is compared with the new one while it is replaced, so the figure is loaded
    // only when the model changes.
    if (std::exchange(shownModel, model) != model)
        boat::show(ui3DModel, modelParent_tf, UI3DModelMgr::HotSpringLeftFashion, model);

    // If the boat now worn has no time limit, nothing further down would stop the old countdown or
    // clear its text.
    wornTime.stop();
    boatTime_lbl->setText("");
    if (wornSeconds > 0)
        wornTime.start(
            wornSeconds, boatTime_lbl,
            [this] {
                boatTime_lbl->setText("");
                tellServer(101);
            },
            boat::timeLeft);
    // Set before the countdown starts, because passTime measures from this value.
    longestLeft = longest;
    allTimes.start(longest, {this, &HotSpringLeftPanelData::passTime});
}

void HotSpringLeftPanelData::InitExp(const Ref<Sauna::Msg_S2C_Sauna_Update_Exp_Info>& msg)
{
    totalExpValue_lbl->setText(StringHelper::GetExpShortNum(msg->nTotalExp));
}

void HotSpringLeftPanelData::InitBossTime(const Ref<Sauna::Msg_S2C_Send_BossRefreshTime>& msg)
{
    awaitBoss(msg->bossRefreshTime);
}

// Counts down the boats' times in the records as well, because the list of boats opens with them.
void HotSpringLeftPanelData::passTime(int32_t longest)
{
    // Works with the difference, not with one second a call: a fall from 600 to 597 takes 3 off
    // each limited time. Boats owned for good keep their -1.
    const int32_t passed = std::exchange(longestLeft, longest) - longest;
    for (const Ref<Sauna::BoatInfo>& boat : curMsgInfo->boatList)
        if (boat->remainTime > 0)
            boat->remainTime = std::max(0, boat->remainTime - passed);
}

void HotSpringLeftPanelData::awaitBoss(int32_t seconds)
{
    const Callback<> come = [this] { bossTime_lbl->setText(Global::GetTip("H_S_L_P_D_11467")); };
    bossTime.stop();
    // A time that is already up shows the text but sends nothing. Only a countdown that has run
    // out asks the server, so an answer of 0 doesn't cause another request.
    if (seconds < 1)
        return come();
    bossTime.start(
        seconds, bossTime_lbl,
        [come] {
            come();
            tellServer(108);
        },
        [](int32_t left) { return TimeFormatHelper::ConvertTime(left, false); });
}

void HotSpringLeftPanelData::HuanhuaClick()
{
    openBoats(canHuanhua, "H_S_L_P_D_11468");
}

void HotSpringLeftPanelData::BuyClick()
{
    openBoats(canBuy, "H_S_L_P_D_11469");
}

void HotSpringLeftPanelData::openBoats(bool isPossible, const char* refusal)
{
    if (isPossible)
        UIManager::Open("hotspringboatpanel", curMsgInfo);
    else
        Global::Alert(refusal, true);
}

void HotSpringLeftPanelData::SendBarrageClick()
{
    UIManager::Open("barrageeditpanel", int32_t(ActivityName::hotSpring));
}
