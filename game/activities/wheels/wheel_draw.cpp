/*
 * Runs a prize wheel on the server's messages: the wheel's data fills the panel, a button pays and
 * sends a draw, and the answer rolls the light. The server picks the prizes, and the panel only
 * shows them. When a roll ends, the records are asked for again. Init() supplies the icon id that
 * the requests carry, so it has to come before them.
 */
#include "activities/wheels/wheel_draw.h"

#include "activities/wheels/draw_records.h"
#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "engine/platform/device.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/GameActivity.h"
#include "protocol/inter_protocol.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

// The setting behind the tick. Only a stored 1 skips the run of the light.
static constexpr const char* skipKey = "CjzppanelData_JumpAnim";

void CjzppanelData::onCreate()
{
    using Self = CjzppanelData;
    constexpr int32_t activities = 61;
    listen(activities, 9, &Self::ShowWheel);
    listen(activities, 13, &Self::ShowResult);
    listen(activities, 26, &Self::ShowRecords);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &Self::showHeld);
    // The ring needs its nodes before the first wheel or result is shown.
    ring.use(GoList, SelectList, select_Light_spr);
    ui3DModel2 = UI3DModelMgr::instance()->Pool(uimodelspr->node());
    rays.show("cjzp_effect", effect_tf);
    dontPlayAnim = Settings::getInt(skipKey) == 1;
    tickSpr->setActive(dontPlayAnim);
}

void CjzppanelData::Init(const Value& param)
{
    iconId = numberIn(param);
    askForWheel();
    tellSkip();
}

// The lambda reads iconId when it runs, so a repeated request carries the id that Init() set last.
void CjzppanelData::askForWheel()
{
    requestEachDay(this,
                   [this] { Global::SendLuaMsg("GameActivity", 400, std::to_string(iconId)); });
}

void CjzppanelData::tellSkip()
{
    const auto request = make<GameActivity::C_S_ChangePassFlashFlag>();
    request->nIconId = iconId;
    request->nPass = dontPlayAnim;
    Global::SendLuaMsg("GameActivity", 404, request);
}

void CjzppanelData::ShowWheel(const Ref<GameActivity::LuckWheelInfo>& info)
{
    wheel = info;
    // Money type 2 means bound diamonds, and any other value counts as diamonds. showHeld() and
    // ClickButton() make the same choice, so a new kind of money has to be added in all three.
    const Text icon = Global::GetMoneyTypeSpriteName(
        wheel->nMoneyType == 2 ? DrawPrice::boundDiamonds : DrawPrice::diamonds);
    hasMoney_spr->setSpriteName(icon);
    // The server's list and the panel's labels may differ in length, so the loop stops at the
    // shorter: two offers with three labels fill the first two.
    for (int32_t i = 0; i < std::min(wheel->listButtonInfo.size(), drawLabels.size()); ++i) {
        drawLabels[i]->setText(Global::GetTip("C_D_11385", wheel->listButtonInfo[i]->nTimes));
        priceLabels[i]->setText(std::to_string(wheel->listButtonInfo[i]->nNeedMoney));
        priceIcons[i]->setSpriteName(icon);
    }
    showOfferedDraws(priceLabels, wheel->listButtonInfo.size());
    showHeld();

    Rewards prizes;
    for (const auto& prize : wheel->ListRewardInfo)
        prizes.entries.push_back({prize->nRewardID, prize->nRewardCount});
    // Places beyond the end of the prize list are hidden by the ring.
    ring.show(prizes);

    const auto model = modelOn(uimodelspr, UI3DModelMgr::CjzppanelDataPanel, wheel->nModelId);
    model->scale = 0.45f;
    ui3DModel2->LoadOtherModel(model);

    const auto format = [](int32_t left) {
        return Global::GetTip("TIP_CJZP_TIP_5",
                              TimeFormatHelper::Second2Display(left, true, true, true));
    };
    // The old countdown has to stop even if no time is left. Otherwise it would go on writing over
    // the text for 0 seconds that is set below.
    timeLeft.stop();
    if (const int32_t seconds = wheel->nCountDown; seconds > 0)
        timeLeft.start(seconds, mActivityTimeLab, {}, format);
    else
        mActivityTimeLab->setText(format(0));
}

void CjzppanelData::showHeld()
{
    // The money can change before the first wheel has come, and until then its kind isn't known.
    if (!wheel)
        return;
    const DrawPrice purse{wheel->nMoneyType == 2 ? DrawPrice::boundDiamonds : DrawPrice::diamonds};
    mXianyuLab->setText(StringHelper::GetMoneyShortNum(purse.held()));
}

// clang-format off
void CjzppanelData::Btn1Click() { ClickButton(1); }
void CjzppanelData::Btn10Click() { ClickButton(2); }
void CjzppanelData::Btn50Click() { ClickButton(3); }
// clang-format on

void CjzppanelData::ClickButton(int32_t button)
{
    // The drawing slot is free as soon as the server answers, so this check is what holds back a
    // new draw while the light still runs.
    if (ring.running())
        return Global::Alert(Global::GetTip("TIP_CJZP_TIP_2"), false);
    // Buttons count from 1. If the server offers two draws, a tap on button 3 does nothing.
    if (!wheel || button > wheel->listButtonInfo.size())
        return;
    const bool isBound = wheel->nMoneyType == 2;
    const DrawPrice price{isBound ? DrawPrice::boundDiamonds : DrawPrice::diamonds,
                          wheel->listButtonInfo[button - 1]->nNeedMoney};
    const auto question = [=, this] {
        const int32_t needed = wheel->listButtonInfo[button - 1]->nNeedMoney;
        return Question{
            Global::GetTip(isBound ? "BuyUseDiamondBindTips" : "TIP_CJZP_BUYTIP", needed),
            {needed}};
    };
    // The draw is handed over as a callback, so nothing goes to the server until pay() calls it.
    price.pay(Global::uiMsgReceive->mIfShowBigZhuanPanTips, question, "cjzppanel",
              {this, [this, button] { draw(button); }});
}

void CjzppanelData::draw(int32_t button)
{
    // While a draw waits for its result, another one ends here and no second request is sent.
    if (!drawing.ask())
        return;
    const auto request = make<GameActivity::C_S_ClickLuckWheel>();
    request->nButtonIndex = button;
    request->nIconId = iconId;
    Global::SendLuaMsg("GameActivity", 401, request);
}

void CjzppanelData::ShowResult(const Ref<GameActivity::SingleInfo>& result)
{
    drawing.answered();
    const List<int32_t> won;
    // nRewardItem is used as a place on the ring, counted from 1, and not as an item's type. For
    // the places 3, 7 and 5 the light stops at 5, the last, and then all three are framed.
    for (const auto& prize : result->ListReward)
        won.add(prize->nRewardItem);
    // Without the run the open tab stays and is only refreshed. After a run the list turns to the
    // records of all, even if the player has changed tabs meanwhile, since the choice is made here
    // at the start.
    const Records next = dontPlayAnim ? shownRecords : OfAll;
    ring.roll(won, {this, [this, next] { chooseRecords(next); }}, dontPlayAnim);
}

void CjzppanelData::ShowRecords(const Ref<GameActivity::S_C_BigLuckWheelRecode>& records)
{
    // An answer for the tab that was just left comes too late and would fill the list with the
    // wrong records.
    if (records->nRecodeType != shownRecords)
        return;
    showDrawRecords(log_grid, mylabel_lbl, records->ListRecord, "TIP_CJZP_TIP_3");
    noRecords_go->setActive(records->ListRecord.empty());
}

void CjzppanelData::MyLogClick()
{
    chooseRecords(Own);
}

void CjzppanelData::PubLogClick()
{
    chooseRecords(OfAll);
}

void CjzppanelData::chooseRecords(Records kind)
{
    // The exchange stores the new kind and compares the old one. On a change the rows are emptied
    // at once, so that the old records don't stand under the new tab until the answer comes. For
    // the same kind they stay until they are replaced.
    if (std::exchange(shownRecords, kind) != kind) {
        showRows(log_grid, mylabel_lbl, 0);
        returnToStart(log_grid);
    }
    markTabs({pubLog_spr, myLog_spr}, kind == OfAll ? 0 : 1);
    const auto request = make<GameActivity::C_S_BigLuckWheelRecode>();
    request->nRecodeType = kind;
    request->nIconId = iconId;
    Global::SendLuaMsg("GameActivity", 402, request);
}

void CjzppanelData::OnClickRecordBtn()
{
    recordPanel->setActive(true);
    // Opening the panel asks again for the kind shown last, so that the list is fresh.
    chooseRecords(shownRecords);
}

void CjzppanelData::OnClickCloseRecordBtn()
{
    recordPanel->setActive(false);
}

void CjzppanelData::OnClickDontPlayAnim()
{
    // The roll under way was started with the old choice, so the tick can't change until it ends.
    if (ring.running())
        return;
    dontPlayAnim = !dontPlayAnim;
    // The setting, the tick and the server have to agree, so all three are updated together.
    Settings::set(skipKey, int32_t(dontPlayAnim));
    tickSpr->setActive(dontPlayAnim);
    tellSkip();
}

void CjzppanelData::HelpClick()
{
    // The help text comes with the wheel, so there is none to show before that.
    if (wheel)
        Global::ShowHelp(Text(wheel->sPlayDesc));
}

void CjzppanelData::Close_Click()
{
    UIManager::Close("cjzppanel");
}
