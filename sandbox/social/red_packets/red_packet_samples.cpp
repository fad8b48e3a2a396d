/*
 * Fills the red packet windows with invented packets and players and opens them for viewing. The
 * two samples of whole windows enter the game, open the panel and then hand it the server's
 * message, which needs the panel to be there; the row is given its packet directly.
 */
#include "sandbox/social/red_packets/red_packet_samples.h"

#include "core/events/event_bus.h"
#include "messages/RedPacket.h"
#include "sandbox/samples/windows.h"
#include "social/red_packets/red_packet_ctrl_logic.h"
#include "social/red_packets/red_packet_list_data.h"

static constexpr int32_t level = 96, sent = 1790000000;

static Ref<RedPacket::sRedPacketPlayerInfo> samplePlayer(int32_t number)
{
    static constexpr const char* names[] = {"苏晚晴", "燕北归", "柳如烟", "石中玉"};
    const auto player = make<RedPacket::sRedPacketPlayerInfo>();
    // The remainders let a number beyond the table wrap round: 5 gives the second name, job 101
    // and gender 201.
    player->strPlayerName = names[size_t(number) % std::size(names)];
    player->nJob = 100 + number % 4;
    player->nGender = 200 + number % 2;
    return player;
}

static Ref<RedPacket::sRedPacketMainInfo> samplePacket(int32_t number)
{
    const auto packet = make<RedPacket::sRedPacketMainInfo>();
    packet->nPacketID = number + 1;
    packet->nPacketType = 1;
    packet->nTime = sent - 600 * number;
    // Numbers 0 to 3 leave 3, 2, 1 and 0 shares, and number 1 alone is marked as taken, so the
    // list shows open, taken and empty packets.
    packet->nRemainCount = 3 - number;
    packet->bGet = number == 1;
    packet->playerInfo.add(samplePlayer(number));
    return packet;
}

void RedPacketSamples::redpacketctrl()
{
    WindowSamples::enterAs(level);
    openPanel("redpacketctrl");
    const auto outcome = make<RedPacket::Msg_S2C_RedPacket_Answer_Get>();
    outcome->nPacketID = 1;
    outcome->nMoney = 188;
    MsgDispatch::SendMsg(LogicLibrary::RedPacketCtrlLogic::RedPacket_Answer_Get, outcome, true);
}

void RedPacketSamples::redpacketpanel()
{
    WindowSamples::enterAs(level);
    openPanel("redpacketpanel");
    const auto list = make<RedPacket::Msg_S2C_RedPacket_Answer_List>();
    list->nPacketType = 1;
    for (int32_t number = 0; number < 4; ++number)
        list->packetList.add(samplePacket(number));
    tellReply(48, 1, list);
}

void RedPacketSamples::redpacketrow()
{
    open<RedPacketRow>("redpacketrow")->SetInfo(samplePacket(0));
}
