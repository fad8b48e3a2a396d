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
    wanted = packet;
    grabbing.answered();
    grabbing.ask();
    Global::mInterClient->GrabRedPacket(packet);
}

void RedPacketCtrlLogic::Open(int32_t packet)
{
    if (isGrabbing(packet))
        return;
    Grab(packet);
    AskHistory(packet);
}

void RedPacketCtrlLogic::AskHistory(int32_t packet)
{
    if (packet != wanted)
        grabbing.answered();
    wanted = packet;
    const auto request = make<RedPacket::Msg_C2S_RedPacket_Notify_History>();
    request->nPacketID = packet;
    Global::SendLuaMsg("red_packet", 104, request);
}

void RedPacketCtrlLogic::Forget()
{
    wanted = 0;
    grabbing.answered();
}

void RedPacketCtrlLogic::RedPacketAnswerGet(
    const Ref<RedPacket::Msg_S2C_RedPacket_Answer_Get>& outcome)
{
    if (outcome->nPacketID == wanted)
        grabbing.answered();
    MsgDispatch::SendMsg(RedPacket_Answer_Get, outcome);
}

// This reply doesn't name its packet. But the server answers in order, so a reply that comes before
// the outcome of the wanted packet is about another one.
void RedPacketCtrlLogic::RedPacketAnswerHistory(
    const Ref<RedPacket::Msg_S2C_RedPacket_Answer_History>& history)
{
    if (history->nSelfMoney > 0 && wanted != 0 && !grabbing.isAwaited())
        MsgDispatch::SendMsg(RedPacket_Answer_History, history);
}

}

void XmlDataParse::Link_redpacket(const ParsedLink& link)
{
    if (link.number(1) > 0)
        ModelManager::Get<LogicLibrary::RedPacketCtrlLogic>()->Grab(link.number(1));
}
