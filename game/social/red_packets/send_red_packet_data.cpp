/*
 * Lets the player put together a red packet and sends it. The buttons and the keypad work through
 * changeShares and changeTotal, which keep the total at least as large as the number of shares and
 * then redraw with show. In both fields 0 means that nothing is chosen yet. Send_Click checks the
 * values before it sends the request, and takeResult closes the panel once the server reports
 * success.
 */
#include "social/red_packets/send_red_packet_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/text/trim.h"
#include "economy/recharge/open_recharge.h"
#include "messages/RedPacket.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/social.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"
#include "world/map/own_guild.h"

using InterMsg::InterProtocol;

static int32_t diamondsHeld()
{
    return Global::mInterClient->mMainCharacter->mDiamond;
}

void SendRedPacketData::onCreate()
{
    RedPacketPanel::onCreate();
    listen(48, 5, &SendRedPacketData::takeResult);
    // The diamonds held and the size of the guild can change while the panel is open. Colours,
    // hints and limits depend on them, so show draws everything again.
    listen(InterProtocol::cNotifyGameMoneyChange, &SendRedPacketData::show);
    listen(InterProtocol::cResListGuildMember, &SendRedPacketData::show);
    listen(LocalMsgType::NUM_KEY_BOARD, &SendRedPacketData::keypadOpens);
    listen("Numkeyboard_CompleteEnter", &SendRedPacketData::typed);
}

void SendRedPacketData::Init(const Value& kind)
{
    // A kind that is not a 32-bit integer becomes 0, and mostShares then allows a single share.
    mType = kind.is<int32_t>() ? kind.exact<int32_t>() : 0;
    if (mType == redPackets::OfGuild)
        OwnGuild::ask();
    packDesp->setDefaultText(Global::GetTip("s_10"));
    show();
}

// Returns how many shares the packet may have. A guild's packet has at most one for each member.
int32_t SendRedPacketData::mostShares() const
{
    if (mType == redPackets::OfActivity)
        return std::numeric_limits<int32_t>::max();
    const Ref<InterMsg::InterGuild> guild =
        mType == redPackets::OfGuild ? OwnGuild::record() : nullptr;
    // Until the guild's record is there, the limit is 1. No case gives less than 1, so the bounds
    // of the clamp in typed stay in order.
    return guild ? std::max(guild->mMemberNumber, 1) : 1;
}

void SendRedPacketData::Jia_Click()
{
    Global::OpenCloseSound();
    if (shares < mostShares())
        changeShares(shares + 1);
}

void SendRedPacketData::Jian_Click()
{
    Global::OpenCloseSound();
    if (shares > 1)
        changeShares(shares - 1);
}

// Changes the number of shares, and raises the total if needed, since each share holds at least one
// diamond.
void SendRedPacketData::changeShares(int32_t count)
{
    shares = count;
    // Raising the shares from 3 to 5 with a total of 3 makes the total 5. Going back to 3 shares
    // leaves it at 5.
    changeTotal(total);
}

void SendRedPacketData::changeTotal(int32_t diamonds)
{
    total = std::max(diamonds, shares);
    show();
}

void SendRedPacketData::show()
{
    const Text noShares = mType == redPackets::OfGuild
                              ? Global::GetTip("S_R_P_L_11129", mostShares())
                              : Global::GetTip("S_R_P_L_11130");
    packNum->setText(shares > 0 ? std::to_string(shares) : noShares);
    Global::SetGrey(jia, shares >= mostShares());
    Global::SetGrey(jian, shares <= 1);

    DiamondSprite->setActive(total > 0);
    totalMoney->setText(total > 0 ? std::to_string(total) : Global::GetTip("S_R_P_L_11131"));
    totalMoney->setColor(total > 0 ? ColorFormatHelper::GetEnoughColor(total <= diamondsHeld())
                                   : ColorFormatHelper::GetDefaultColor());
    mDiamond->setText(StringHelper::GetMoneyShortNum(diamondsHeld()));
}

void SendRedPacketData::Num_Click()
{
    openKeypad(Entry::Shares, shares, mostShares(), packNum);
}

void SendRedPacketData::totalMoney_Click()
{
    constexpr int32_t mostDiamonds = 99999999;
    openKeypad(Entry::Total, total, mostDiamonds, totalMoney);
}

void SendRedPacketData::openKeypad(Entry entry, int32_t value, int32_t most,
                                   const Ref<Label>& field)
{
    // This has to be set before the message goes out, because keypadOpens reads it on hearing that
    // same message.
    opening = entry;
    MsgDispatch::SendMsg(
        LocalMsgType::NUM_KEY_BOARD,
        ValueMap{{"default", value}, {"max", most}, {"pos", field->node()->position()}}, true);
}

// All panels hear the same keypad. This notes whether it opens for a field of this panel.
void SendRedPacketData::keypadOpens()
{
    // Takes the entry and clears it in one step. If another panel opens the keypad next, typing
    // becomes None, and typed ignores the number.
    typing = std::exchange(opening, Entry::None);
}

void SendRedPacketData::typed(int32_t number)
{
    // A 0 is accepted here and takes the shares back to unchosen. A total below the number of
    // shares is raised to it, so 2 with five shares becomes 5.
    if (typing == Entry::Shares)
        changeShares(std::clamp(number, 0, mostShares()));
    else if (typing == Entry::Total)
        changeTotal(number);
}

// Shortens a greeting that is too long. A Chinese character counts as two.
void SendRedPacketData::InputChange()
{
    constexpr int32_t widest = 20;
    const Text greeting = packDesp->value();
    // The default greeting is exempt from the limit, which leaves room for ten Chinese characters.
    if (greeting == packDesp->defaultText() || StringHelper::GetCharNum(greeting) <= widest)
        return;
    Global::Alert("S_R_P_L_11126", true);
    packDesp->setValue(StringHelper::SubCNstring(greeting, widest));
}

void SendRedPacketData::Send_Click()
{
    Global::OpenCloseSound();
    if (shares < 1 || total < 1)
        return Global::Alert("S_R_P_L_11128", true);
    if (diamondsHeld() < total) {
        Global::Alert("S_R_P_L_11127", true);
        return ChongZhi_Click();
    }
    // The wait starts only after the other checks have passed, so a refused click doesn't block
    // the next one.
    if (!sending.ask())
        return;
    const auto request = make<RedPacket::Msg_C2S_RedPacket_Notify_Add>();
    request->nPacketType = mType;
    request->nTotalMoney = total;
    request->nCount = shares;
    const Text& words = packDesp->value().empty() ? packDesp->defaultText() : packDesp->value();
    request->strContent = Text(trimmed(words));
    Global::SendLuaMsg("red_packet", 102, request);
    hasSent = true;
}

// A result that comes before the player has sent a packet here belongs to an earlier panel.
void SendRedPacketData::takeResult(const Ref<RedPacket::Msg_S2C_RedPacket_Add_Result>& result)
{
    if (!hasSent)
        return;
    // A failure also ends the wait, so the player can change the packet and send it again.
    sending.answered();
    if (result->bSuccess)
        Close();
}

void SendRedPacketData::ChongZhi_Click()
{
    Close();
    UIManager::Close("redpacketpanel");
    openRecharge();
}

void SendRedPacketData::Help_Click()
{
    constexpr int32_t rules = 70;
    Global::OpenCloseSound();
    Global::ShowHelp(rules);
}

void SendRedPacketData::Close()
{
    UIManager::Close("sendredpacket");
}
