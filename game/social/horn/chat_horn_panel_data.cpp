/*
 * Lets the player write a horn line with emoticons, sends it and keeps it as a draft. SendMsg
 * stores the text in HornDraft and closes the panel, and the next panel begins with what is still
 * stored there. When the player's own horn line appears in the chat, both the draft and an open
 * panel let go of it.
 */
#include "social/horn/chat_horn_panel_data.h"

#include "boot/reports/game_http_reported_manager.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"
#include "net/inter_client.h"
#include "protocol/records/chat.h"
#include "social/chat/chat_markup.h"
#include "social/chat_panel/picker_cells.h"
#include "tables/server_hornDB.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::HornDraft;

static bool isOwnHorn(const ChatItemParam& line)
{
    // Both conditions are needed: horns of other players and the player's own lines in other
    // channels must not clear the draft.
    return line.isRight && line.type == int32_t(NewChatType::HORN);
}

void HornDraft::Init()
{
    listen("ChatPanel_SendMsg", &HornDraft::forgetSent);
    listen(LocalMsgType::ResetGameData, &HornDraft::forget);
}

void HornDraft::forgetSent(const Ref<ChatItemParam>& line)
{
    if (isOwnHorn(*line))
        forget();
}

void HornDraft::forget()
{
    words.clear();
}

void ChatHornPanelData::onCreate()
{
    unsent = ModelManager::Get<HornDraft>()->words;
    mInput->setValue(unsent);
    listen("ChatPanel_SendMsg", &ChatHornPanelData::forgetSent);
    listen("ChatHornPanel_GetBiaoQingName", &ChatHornPanelData::GetBiaoQingName);
    const Ref<server_hornDB> rules = JsonDB::Get_server_hornDB(1);
    // Without the rules the price and the emoticons are left out, but the draft and the listeners
    // are already in place.
    if (!rules)
        return;
    G_MoneyLab->setText(std::to_string(rules->_need_num) + Global::GetTip("C_send"));
    G_MoneyIcon->setSpriteName(Global::GetMoneyTypeSpriteName(rules->_money_type));
    InitBiaoQing();
}

void ChatHornPanelData::forgetSent(const Ref<ChatItemParam>& line)
{
    // Clears the input only while it still holds the draft it began with. If the player has made
    // "hi" into "hi all", his text stays.
    if (isOwnHorn(*line) && mInput->value() == unsent)
        mInput->setValue({});
}

void ChatHornPanelData::InitBiaoQing()
{
    ChatBiaoQingItemData::fill(G_BiaoQingGrid, G_BiaoQingItem, ChatBiaoQingItemData::HornPanel);
}

void ChatHornPanelData::ShowBiaoQing()
{
    constexpr float duration = 0.2f, belowTheScreen = -600;
    // Flipped first, so both moves aim at the new state: emoticons at 0 with the dialog raised by
    // 130, or emoticons at -600 with the dialog back at 0.
    mIsBiaoQingShow = !mIsBiaoQingShow;
    PositionTween::begin(G_BiaoQingPanel, duration, {0, mIsBiaoQingShow ? 0.f : belowTheScreen, 0});
    PositionTween::begin(G_LabaCreditPanel, duration, {0, mIsBiaoQingShow ? 130.f : 0.f, 0});
}

void ChatHornPanelData::GetBiaoQingName(const Text& code)
{
    ChatBiaoQingItemData::append(*mInput, code);
}

void ChatHornPanelData::ClickSendMsg()
{
    SendMsg(mInput->value());
}

void ChatHornPanelData::SendMsg(const Text& text)
{
    // Text that fails a check leaves the draft untouched and the panel open for corrections.
    if (text.empty())
        return Global::Alert("ALERT_CHAT_EMPTY", true);
    if (CheckIsMaxEmo(text))
        return Global::Alert("ALERT_CHAT_EMOJI_NUM_LIMITED", true);
    GameHttpReportedManager::_instance()->ChatLog("7", text, "", "");
    // Stored before sending, so that the line finds its draft to clear when it comes back.
    ModelManager::Get<HornDraft>()->words = text;
    Global::mInterClient->SendHornChat(text);
    UIManager::Close("labapanel");
}

bool ChatHornPanelData::CheckIsMaxEmo(const Text& text)
{
    return chat::hasTooManyEmoticons(text);
}

void ChatHornPanelData::ClosePanel()
{
    // With the emoticons open, the first tap only hides them and the next one closes the panel.
    mIsBiaoQingShow ? ShowBiaoQing() : UIManager::Close("labapanel");
}
