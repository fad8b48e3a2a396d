/*
 * Sends the requests for shares and histories, and passes the answers on as events. The field
 * wanted holds the packet tapped last, and only turnTo changes it. Since a history carries no
 * packet ID, the three slots tell from the order of the answers whether one is late.
 */
#include "social/red_packets/red_packet_ctrl_logic.h"

#include "core/global.h"
#include "messages/RedPacket.h"
#include "net/inter_client.h"
#include "tasks/control/link.h"
#include "tasks/xml_data_parse.h"

namespace LogicLibrary {

void RedPacketCtrlLogic::Grab(int32_t packet)
{
    if (isGrabbing(packet))
        return;
    turnTo(packet);
    // turnTo ends the wait of grabbing, so the new wait has to start after it.
    grabbing.ask();
    Global::mInterClient->GrabRedPacket(packet);
}

void RedPacketCtrlLogic::Open(int32_t packet)
{
    // Grab makes the same check, but without this one the history would still be asked for again.
    if (isGrabbing(packet))
        return;
    Grab(packet);
    AskHistory(packet);
}

void RedPacketCtrlLogic::AskHistory(int32_t packet)
{
    turnTo(packet);
    listing.ask();
    const auto request = make<RedPacket::Msg_C2S_RedPacket_Notify_History>();
    request->nPacketID = packet;
    Global::SendLuaMsg("red_packet", 104, request);
}

void RedPacketCtrlLogic::Forget()
{
    turnTo(0);
}

bool RedPacketCtrlLogic::IsWanted(int32_t packet) const
{
    return wanted == 0 || wanted == packet || !turning.isAwaited();
}

void RedPacketCtrlLogic::RedPacketAnswerGet(
    const Ref<RedPacket::Msg_S2C_RedPacket_Answer_Get>& outcome)
{
    if (outcome->nPacketID == wanted)
        grabbing.answered();
    MsgDispatch::SendMsg(RedPacket_Answer_Get, outcome);
}

// This reply doesn't name its packet. But the server answers in order, so until the outcome of the
// wanted packet has come, it may be about the former one.
void RedPacketCtrlLogic::RedPacketAnswerHistory(
    const Ref<RedPacket::Msg_S2C_RedPacket_Answer_History>& history)
{
    // If the player taps 11 and then 12 before any answer, the history of 11 comes while the
    // outcome of 12 is still awaited. It is dropped, and the wait of turning ends.
    const bool isLate = turning.isAwaited() && (wanted == 0 || grabbing.isAwaited());
    listing.answered();
    if (isLate)
        return turning.answered();  // the next one is about the wanted packet
    if (history->nSelfMoney == 0)
        return;
    grabbing.answered();
    MsgDispatch::SendMsg(RedPacket_Answer_History, history);
}

void RedPacketCtrlLogic::turnTo(int32_t packet)
{
    if (packet == wanted)
        return;
    // This has to look at grabbing before its wait is ended below.
    if (grabbing.isAwaited() || listing.isAwaited()) {
        turning.answered();
        turning.ask();
    }
    wanted = packet;
    grabbing.answered();
}

}

void XmlDataParse::Link_redpacket(const ParsedLink& link)
{
    if (link.number(1) > 0)
        ModelManager::Get<LogicLibrary::RedPacketCtrlLogic>()->Grab(link.number(1));
}
