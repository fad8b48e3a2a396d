/*
 * Shows the outcome of a red packet and the reward of a pet mine on one panel whose pages replace
 * each other. Show_Packet and Open_Click only send requests through RedPacketCtrlLogic, and the
 * pages fill when the answers come back as events. The field packet steers the button of the
 * outcome page: with a packet's ID it asks who else got a share, and with 0 it takes the reward of
 * a mine. Close resets this state.
 */
#include "social/red_packets/red_packet_ctrl_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/tweener.h"
#include "growth/pets/mines/slave_mine.h"
#include "messages/RedPacket.h"
#include "protocol/records/chat.h"
#include "protocol/records/item_def.h"
#include "social/chat/chat_markup.h"
#include "social/red_packets/red_packet_ctrl_logic.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using LogicLibrary::RedPacketCtrlLogic;

// Marks the packet as opened in the lines that the chat keeps, so that it also looks opened when
// the player reads them later. The last number of the packet's link holds the mark.
static void markInChat(int32_t packet)
{
    // Each of the three chat lists may hold its own line for the packet, so all are searched.
    // Within a list, only the first line that links to the packet is changed.
    for (const List<Ref<ChatItemParam>>& tab :
         {Global::GongHuiChatList, Global::ZongHeChatList, Global::XiTongChatList})
        for (const Ref<ChatItemParam>& line : tab) {
            const std::optional<chat::RedPacket> link = chat::redPacketIn(line->msg);
            if (!link || link->id != packet)
                continue;
            // The text before the last number is rebuilt from the parsed link. For packet 12 with
            // the description "hi" it is "event:redpacket_12_hi_", and the one character after it
            // becomes 1.
            const Text start = fmt::format("event:redpacket_{}_{}_", link->id, link->description);
            if (const size_t at = line->msg.find(start); at != Text::npos)
                line->msg.replace(at + start.size(), 1, "1");
            break;
        }
    MsgDispatch::SendMsg("ChatPanel_ChangeRedPacketState", packet);
}

void RedPacketShare::SetInfo(const Ref<RedPacket::sRedPacketSubInfo>& share)
{
    showPerson({head_spr, frame_spr, name_lbl}, playerOf(share->playerInfo));
    money_lbl->setText(StringHelper::GetShortNum(share->nMoney));
}

void RedPacketCtrlData::onCreate()
{
    RedPacketPanel::onCreate();
    listen("RedPacketCtrl_Show_Packet", &RedPacketCtrlData::Show_Packet);
    listen(RedPacketCtrlLogic::RedPacket_Answer_Get, &RedPacketCtrlData::RedPacketAnswerGet);
    listen(RedPacketCtrlLogic::RedPacket_Answer_History,
           &RedPacketCtrlData::RedPacketAnswerHistory);
    listen("RedPacketCtrl_ShowSlaveMineReward", &RedPacketCtrlData::ShowSlaveMineReward);
    mObj->setActive(false);
}

void RedPacketCtrlData::onDestroy()
{
    // The panel may be destroyed while a page is up, and then Close has not taken the layer away.
    UIManager::RemoveOtherPanelLayer(node());
}

void RedPacketCtrlData::Show_Packet(const Ref<RedPacket::sRedPacketMainInfo>& packet)
{
    ModelManager::Get<RedPacketCtrlLogic>()->Open(packet->nPacketID);
}

void RedPacketCtrlData::RedPacketAnswerGet(const Ref<Won>& outcome)
{
    // An outcome without money, or a late one about a packet that the player has left for another,
    // opens nothing. The chat is still marked below.
    if (outcome->nMoney > 0 &&
        ModelManager::Get<RedPacketCtrlLogic>()->IsWanted(outcome->nPacketID)) {
        packet = outcome->nPacketID;
        mSlaveMineBtnAction = {};
        ChaiObj->setActive(false);
        check_btn->setActive(true);
        showWon(slaveMine::inUnits(outcome->nMoney),
                Global::GetMoneyTypeSpriteName(InterMsg::InterItemDef::ITEM_DIAMOND_ID));
    }
    markInChat(outcome->nPacketID);
}

// Shows the reward of a pet mine. "msg" is "currency;amount", "rate" is its multiplier, and
// "action" runs when the player takes the reward.
void RedPacketCtrlData::ShowSlaveMineReward(const ValueMap& reward)
{
    const List<Text> won = StringHelper::SplitString(reward.get("msg").to<Text>(), ';');
    if (won.size() < 2)
        return;
    const Value rate = reward.get("rate");
    const int32_t times = rate ? rate.to<int32_t>() : 1;
    // With 0 here, Check_Click runs the action instead of asking for a history.
    packet = 0;
    mSlaveMineBtnAction = reward.get("action").to<Callback<>>();
    mButtonLab->setText(Global::GetTip("B_P_Get"));
    mTipsLab->setText(Global::GetTip("S_M_O_I_P_1"));
    ChaiObj->setActive(true);
    check_btn->setActive(false);
    // With "msg" as "2;500" and "rate" as 3, the text is what inUnits makes of 500, followed by
    // "x3", and 2 picks the icon. Without a rate, or with 1, nothing is appended.
    showWon(slaveMine::inUnits(BQUtil::ParseInt(won[1])) +
                (times > 1 ? "x" + std::to_string(times) : ""),
            Global::GetMoneyTypeSpriteName(BQUtil::ParseInt(won[0])));
}

void RedPacketCtrlData::showWon(const Text& amount, const Text& currency)
{
    GetDiamond->setText(amount);
    GetDiamondIcon->setSpriteName(currency);
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "insertgem", true);
    popUp(AnimObj);
}

void RedPacketCtrlData::popUp(const Ref<Node>& page)
{
    constexpr float seconds = 0.15f;
    showPage(page);
    page->setLocalScale({});
    ScaleTween::begin(page, seconds, {1, 1, 1});
}

void RedPacketCtrlData::ShowUI(int32_t page)
{
    // A value outside of the enum ends at the page Shares, as the last case takes whatever is
    // left. This only switches pages and fills no labels.
    if (page == Closed)
        Close();
    else if (page == Unopened)
        popUp(Effect1);
    else
        showPage(page == Outcome ? AnimObj : KanObj);
}

void RedPacketCtrlData::Open_Click()
{
    Global::OpenCloseSound();
    if (info)
        ModelManager::Get<RedPacketCtrlLogic>()->Grab(info->nPacketID);
    else
        Global::Alert("R_P_C_D_11761", true);
}

void RedPacketCtrlData::RedPacketAnswerHistory(const Ref<History>& history)
{
    constexpr int32_t gold = 7;
    const Text sender = StringHelper::GetShortName(history->strSenderName);
    NameLabel->setText(sender.empty()
                           ? Global::GetTip("R_P_C_D_11765")
                           : Global::GetTip("R_P_C_D_11767",
                                            ColorFormatHelper::NewChangeSingleColor(sender, gold)));
    descLabGo->setActive(!sender.empty());
    NumLabel->setText(std::to_string(history->nSelfMoney));
    // Sorts a copy, so the message keeps its own order. Shares of 5, 20 and 9 are listed as 20, 9,
    // 5.
    const auto shares = history->subList.clone();
    shares.sort([](const auto& a, const auto& b) { return a->nMoney > b->nMoney; });
    showPage(KanObj);
    showRows(share_grid, mObjBlueprint, shares, &RedPacketShare::SetInfo);
    mDragPanel->resetPosition();
}

void RedPacketCtrlData::showPage(const Ref<Node>& page)
{
    // The layer is added only if the content was hidden. Otherwise each switch between pages would
    // add it again, while Close removes it once.
    if (!mObj->active()) {
        mObj->setActive(true);
        UIManager::AddOtherPanelLayer(node(), false, 1000);
    }
    for (const Ref<Node>& one : {Effect1, AnimObj, KanObj})
        one->setActive(one == page);
}

// Takes the reward of a mine. For a red packet, it shows who else got something.
void RedPacketCtrlData::Check_Click()
{
    Global::OpenCloseSound();
    if (packet != 0)
        return ModelManager::Get<RedPacketCtrlLogic>()->AskHistory(packet);
    // Close empties the field, so the action is kept in a local first. It runs after Close, so
    // that whatever it shows is not hidden again at once.
    const Callback<> take = mSlaveMineBtnAction;
    Close();
    take();
}

void RedPacketCtrlData::Close()
{
    packet = 0;
    info = nullptr;
    mSlaveMineBtnAction = {};
    ModelManager::Get<RedPacketCtrlLogic>()->Forget();
    mObj->setActive(false);
    UIManager::RemoveOtherPanelLayer(node());
}
