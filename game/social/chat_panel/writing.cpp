/*
 * Keeps the player's draft, fills the picker and sends lines to the channels. An item or pet that
 * is picked changes both the text and picked, from which the links and the position of the sent
 * line are made later. SendMsgButton starts DelaySendMsg, which ends in say, as do SendMsg and
 * SendGPSPos. Meanwhile sentDraft remembers what was sent, so that InputValueChange can tell it
 * from words typed since. saveDraft and restoreDraft carry the text and the picks together.
 */
#include "social/chat_panel/chat_panel_logic.h"

#include "actors/hero/player3d_main.h"
#include "boot/reports/game_http_reported_manager.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/list.h"
#include "engine/widgets/quick_taps.h"
#include "engine/widgets/scroll.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "social/chat/chat_markup.h"
#include "social/chat/chat_message.h"
#include "social/chat_panel/chat_panel_data.h"
#include "social/chat_panel/picker_cells.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/map/guild_util.h"

#include <fmt/format.h>

namespace LogicLibrary {

// The draft, which the in-game controller keeps while the panel is closed.

// If the player types on while his line is on its way, the new words begin the next line.
void ChatPanelLogic::InputValueChange()
{
    // Has to be read before answered() is called. Because sentDraft is emptied below, a line is
    // cut off only once: with "hi" sent and "hi there" in the box, " there" stays.
    const bool isOnItsWay = isLeaving || sendingDraft.isAwaited();
    sendingDraft.answered();
    const Text written = mData->mInputMsg->value(), sent = std::exchange(sentDraft, {});
    if (isOnItsWay && !sent.empty() && written.starts_with(sent))
        mData->mInputMsg->setValue(written.substr(sent.size()));
    else
        saveDraft();
}

void ChatPanelLogic::saveDraft() const
{
    const auto& [item, pet] = picked;
    // The owner is noted so that restoreDraft gives the draft back only to the role that wrote it.
    draftOwner = world::self()->roleID;
    UIMsgReceive& ui = *Global::uiMsgReceive;
    ui.mChatInputContent = mData->mInputMsg->value();
    std::tie(ui.mSelectItemName, ui.mSelectItemId, ui.mSelectItemQuality, ui.mSelectItemPos) =
        std::tie(item.name, item.id, item.quality, item.position);
    std::tie(ui.mSelectSlaveName, ui.mSelectSlaveId, ui.mSelectSlaveQuality, ui.mSelectSlaveIndex) =
        std::tie(pet.name, pet.id, pet.quality, pet.position);
}

void ChatPanelLogic::restoreDraft()
{
    const UIMsgReceive& ui = *Global::uiMsgReceive;
    if (ui.mChatInputContent.empty() || draftOwner != world::self()->roleID)
        return;
    // The picks come back before the text. saveDraft writes both, so a save set off by the new
    // text would otherwise store picks that aren't restored yet.
    picked.item = {ui.mSelectItemName, ui.mSelectItemId, ui.mSelectItemQuality, ui.mSelectItemPos};
    picked.pet = {ui.mSelectSlaveName, ui.mSelectSlaveId, ui.mSelectSlaveQuality,
                  ui.mSelectSlaveIndex};
    mData->mInputMsg->setValue(Text(ui.mChatInputContent));
}

// The picker of emoticons, items and pets.

void ChatPanelLogic::SmilePanel()
{
    isShowSmilePanel = !isShowSmilePanel;
    mData->mSmileContent->setActive(isShowSmilePanel);
    if (isShowSmilePanel)
        ChangeSmalieType("0");
}

void ChatPanelLogic::CloseSmilePanel()
{
    isShowSmilePanel = false;
    mData->mSmileContent->setActive(false);
}

// Shows one page of the picker, given as a number in text: "0" for emoticons, "1" for the bag, "2"
// for pets. Only the chosen page is filled, and again at each call, so the bag follows what
// BagItemDic holds now. Any other number hides all three pages.
void ChatPanelLogic::ChangeSmalieType(const Text& page)
{
    enum { Emoticons, Bag, Pets };
    const int32_t chosen = BQUtil::ParseInt(page);
    mData->emojPanelObj->node()->setActive(chosen == Emoticons);
    mData->backPackPanelObj->node()->setActive(chosen == Bag);
    mData->slavePanelObj->node()->setActive(chosen == Pets);
    if (chosen == Emoticons) {
        ChatBiaoQingItemData::fill(mData->mBiaoQingItemParent, mData->mBiaoQingItem,
                                   ChatBiaoQingItemData::ChatPanel);
        mData->emojPanelObj->resetPosition();
    } else if (chosen == Bag) {
        ChatBagItemData::fill(mData->mBagParent, mData->mBagItem,
                              Global::mInterClient->BagItemDic.values(),
                              ChatBagItemData::ChatPanel);
        mData->backPackPanelObj->resetPosition();
    } else if (chosen == Pets) {
        ChatSlaveData::fill(mData->mSlaveParent, mData->mSlaveItem, ChatSlaveData::ChatPanel);
        mData->slavePanelObj->resetPosition();
    }
    // Has to come after the fill, since it counts the rows that are shown now.
    mData->mNoSlaveTitle->setActive(chosen == Pets &&
                                    shownRows<ChatSlaveData>(mData->mSlaveParent).empty());
    markTabs(mData->Smile_Button_Effect, chosen);
}

void ChatPanelLogic::GetBiaoQingName(const Text& code)
{
    if (mData)
        ChatBiaoQingItemData::append(*mData->mInputMsg, code);
}

void ChatPanelLogic::GetBagOrZhanChongName(const ValueList& pick)
{
    if (!mData)
        return;
    // pick() notes the choice in picked and returns the text with its name. Both are saved at
    // once, so that a restored draft can still be sent with its links.
    mData->mInputMsg->setValue(picked.pick(pick, mData->mInputMsg->value()));
    saveDraft();
}

// Sending. What the player says in the tab 综合 goes to the world.

void ChatPanelLogic::SendMsgButton()
{
    Ui::spendTap();
    const bool isGeneral = NewChatType(mNowType) == NewChatType::Normal;
    if (isGeneral)
        showTab(ChatType::WORLD);
    sentDraft = mData->mInputMsg->value();
    isLeaving = true;
    // mNowType is read after showTab, so that a general line goes to the world. The draft is
    // passed by value, because InputValueChange can empty sentDraft during the wait.
    mData->startRoutine(DelaySendMsg(isGeneral ? 0.2 : 0, mNowType, sentDraft));
}

// Sends the draft to the channel that was open when the player pressed the button. A line that has
// gone out isn't kept as a draft.
Routine ChatPanelLogic::DelaySendMsg(double delay, int32_t tab, Text draft)
{
    co_await realSeconds(delay);
    isLeaving = false;
    // The saved draft is cleared only if the line went out and sentDraft still equals it.
    // Otherwise the controller may hold newer words, which have to stay.
    if (draft.empty())
        Global::Alert("C_P_L_10585", true);
    else if (say(tab, picked.withLinks(draft), picked.positionFor(draft), sendingDraft) &&
             sentDraft == draft)
        Global::uiMsgReceive->mChatInputContent.clear();
    CloseSmilePanel();
    follow(true);
}

void ChatPanelLogic::SendGPSPos()
{
    if (NewChatType(mNowType) == NewChatType::Normal)
        showTab(ChatType::WORLD);
    const InterMsg::InterMap& map = *world::map();
    // On map 5 at 12, 34 the event is local_GPS_5_12_34, while the reader sees the map's name and
    // 【12.34】.
    SendMsg(fmt::format("[url=event:local_GPS_{0}_{2}_{3}][06a611]{1}【{2}.{3}】[-][/url]",
                        map.mMap_ID, map.mName, DisplayMap::mTarget->mLogicPositionX,
                        DisplayMap::mTarget->mLogicPositionY),
            chat::noPosition);
}

// Uses another slot than the draft, so that waiting for one doesn't hold up the other.
bool ChatPanelLogic::SendMsg(const Text& text, int32_t position)
{
    return say(mNowType, text, position, sendingOther);
}

// A refused tab doesn't take the slot. If the slot can't be taken, the line is dropped before it
// is reported, so a repeated press leaves no second report. The report and the channel both get
// the masked text.
bool ChatPanelLogic::say(int32_t tab, const Text& text, int32_t position, AnswerSlot& slot)
{
    const bool isAllowed = canTalk(tab);
    if (isAllowed && !slot.ask())
        return false;
    const Text line = chat::mask(text);
    GameHttpReportedManager::_instance()->ChatLog(std::to_string(tab), line, "", "");
    if (!isAllowed)  // a refused line is reported too, but not sent
        return false;
    InterClient& client = *Global::mInterClient;
    if (tab == ChatType::WORLD || tab == ChatType::ZHUBO)
        client.WorldChat(line, position);
    else if (tab == ChatType::GUILD)
        client.GuildChat(line, position);
    else if (tab == ChatType::TEAM)
        client.GroupChat(line, position);
    else if (tab == ChatType::FUJIN)
        client.NormalChat(line, position);
    return true;
}

// Returns whether the player may talk in this tab. If not, it tells him why.
bool ChatPanelLogic::canTalk(int32_t tab)
{
    if (tab == ChatType::GUILD && !GuildUtil::IsInGuild())
        Global::Alert("UIM_R_10514", true);
    else if (tab == ChatType::TEAM && world::self()->mGroupID < 1)
        Global::Alert("UIM_R_10515", true);
    else
        return true;
    return false;
}

void ChatPanelLogic::OpenInputType()
{
    mData->mDownPanel->setActive(true);
    mData->mNoSpeak->setActive(false);
}

void ChatPanelLogic::CloseInputType()
{
    mData->mDownPanel->setActive(false);
    mData->mNoSpeak->setActive(true);
}

}
