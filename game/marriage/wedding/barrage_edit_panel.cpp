/*
 * Lets a guest send a barrage, either a plain one, which is blocked during a wait that the server
 * sets, or a coloured one, which costs money. The panel first subscribes to the two server events
 * and then asks for the wait; the answer starts a countdown whose ticks block or free the plain
 * button. Both buttons end in send(), which gives up if the slot refuses another request. A
 * successful result closes the panel.
 */
#include "marriage/wedding/barrage_edit_panel.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/number_in.h"
#include "core/text/time_format.h"
#include "engine/base/clock.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "marriage/wedding/wedding_panel_logic.h"
#include "messages/DanMu.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "social/barrage/barrage_logic.h"
#include "tables/danmuDB.h"
#include "tables/danmu_random_textDB.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/dialog/tip_param.h"
#include "ui/kit/questions.h"
#include "ui/kit/text_limit.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::BarrageLogic;

void BarrageEditPanelData::onCreate()
{
    listen(EventId(BarrageLogic::SET_EDIT_NOTICE_STATUS),
           &BarrageEditPanelData::UpdateEditNoticeStatus);
    listen(EventId(BarrageLogic::UPDATE_EDIT_NOTICE_TIME),
           &BarrageEditPanelData::UpdateEditNoticeTime);
    editorInput->changed.add({this, &BarrageEditPanelData::OnInputChange});
    // Called once by hand, so that the counter is right before the player has changed anything.
    OnInputChange();
    sendBarrageTime_lbl->setText(Global::GetTip("B_E_P_D_11284"));
    disableSend(true);  // until the server has told how long the player has to wait
    if (const Ref<danmuDB> rules = JsonDB::Get_danmuDB(1)) {
        moneyID = rules->_color_need._key;
        moneyNum = rules->_color_need._value;
        diamondNum_lbl->setText(std::to_string(moneyNum));
        money_spr->setSpriteName(Global::GetMoneyTypeSpriteName(moneyID));
    }
    // Comes after the listeners and the first disableSend, so that the answer is heard and isn't
    // overruled.
    if (Global::mInterClient)
        Global::SendLuaMsg("DanMu", 102, nullptr);
}

void BarrageEditPanelData::Init(const Value& param)
{
    // The id has to be set before the loop, which keeps only the suggestions of this activity.
    // ResetInput comes after it, as it draws one from the finished list.
    activityID = numberIn(param);
    for (const auto& row : JsonDB::danmu_random_textDBDict)
        if (row.value->_activityID == activityID)
            randomTextList.add(row.value->_content);
    ResetInput();
}

void BarrageEditPanelData::ResetInput()
{
    editorInput->setValue({});
    editorInput->setDefaultText(GetRandomText());
}

Text BarrageEditPanelData::GetRandomText() const
{
    // Without a suggestion for the activity the default text is empty, and no index is drawn from
    // an empty list.
    return randomTextList.empty() ? "" : randomTextList[Random::index(randomTextList.size())];
}

void BarrageEditPanelData::OnInputChange()
{
    // The colour turns when the field is full, not when it overflows: with a limit of 30, 29
    // characters pass true and 30 pass false.
    const int32_t written = limitText(editorInput, characterLimit, "B_E_P_D_11286");
    fontNum_lbl->setText(ColorFormatHelper::GetEnoughColorHex(written < characterLimit) +
                         std::to_string(written) + "[-]" + ColorFormatHelper::GetDefaultColorHex() +
                         "/" + std::to_string(characterLimit) + "[-]");
}

Text BarrageEditPanelData::textToSend() const
{
    // A player who has typed nothing sends the suggestion that stands in the field.
    return editorInput->value().empty() ? editorInput->defaultText() : editorInput->value();
}

void BarrageEditPanelData::SendBarrageClick()
{
    // The wait holds for plain barrages only; the coloured one doesn't look at this flag.
    if (!isDisableSend)
        send(textToSend(), BarrageLogic::sentPlain);
}

void BarrageEditPanelData::SendColorBarrageClick()
{
    const auto wedding = ModelManager::Get<LogicLibrary::WeddingPanelLogic>();
    // The money is checked before the question, so that a player who can't pay isn't asked first.
    if (wedding->isPopWindow &&
        !CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(moneyID, moneyNum, true, false))
        return;
    const auto money = InterClient::mItemDesp2.get(moneyID);
    const Text price = money ? std::to_string(moneyNum) + money->DB->_name : "";
    // The text is captured at the click, so what is typed while the question is open doesn't
    // change what is sent.
    if (const Ref<TipParam> question = askWhile(
            wedding.get(), wedding->isPopWindow,
            Global::GetTip("TIP_BARRAGE_SEND_COLOR_MSG", price),
            {this, [this, text = textToSend()] { send(text, BarrageLogic::sentColoured); }}))
        question->GouFont = Global::GetTip("TIP_COMMON_NOT_LOGIN_SHOW");
}

void BarrageEditPanelData::send(const Text& text, int32_t type)
{
    if (!sending.ask())
        return;
    ModelManager::Get<BarrageLogic>()->C_S_SendDanMu(text, type);
    hasSent = true;
}

// A result that comes late may belong to an earlier panel, which sent a barrage too. A refused text
// stays for another try.
void BarrageEditPanelData::UpdateEditNoticeStatus(const Ref<DanMu::S_C_SendDanMu>& result)
{
    if (!hasSent)
        return;
    // The slot is released for a refusal too, or the player couldn't try again.
    sending.answered();
    if (result && result->bSuccess)
        Close();
}

void BarrageEditPanelData::UpdateEditNoticeTime(const Ref<DanMu::S_C_OpenTextArea>& wait)
{
    if (wait)
        coolTime.start(std::max(wait->nCoolTime, 0),
                       Callback<int32_t>(this, &BarrageEditPanelData::TimeCountdown));
}

// With 5 seconds left the label gets the time in brackets and the button stays blocked; at 0 the
// brackets go and the button is freed.
void BarrageEditPanelData::TimeCountdown(int32_t left)
{
    const Text wait = "（" + TimeFormatHelper::Second2Display(left, false, false, true) + "）";
    sendBarrageTime_lbl->setText(Global::GetTip("B_E_P_D_11284") + (left > 0 ? wait : ""));
    disableSend(left > 0);
}

void BarrageEditPanelData::disableSend(bool isDisabled)
{
    // SendBarrageClick relies on this flag and not on the grey look, so the two have to change
    // together.
    isDisableSend = isDisabled;
    Global::SetGreyRecursively(sendBarrage_btn, isDisabled);
}

void BarrageEditPanelData::Close()
{
    UIManager::Close("barrageeditpanel");
}
