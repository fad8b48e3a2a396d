/*
 * Gives the red packet panels their shared reasons to close. onCreate ties the events that end a
 * session or a stay on a map to Close, which each panel defines for itself, so a panel with its
 * own onCreate has to call this one too.
 */
#include "social/red_packets/red_packet_panel.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "messages/RedPacket.h"
#include "protocol/inter_protocol.h"

using InterMsg::InterProtocol;

void RedPacketPanel::onCreate()
{
    for (const int32_t end : {LocalMsgType::BACKLOGIN, LocalMsgType::BACKSELECTCHAR,
                              InterProtocol::cNotifySessionClosed, InterProtocol::cNotifyMapLeave})
        listen(end, &RedPacketPanel::Close);
    listen(InterProtocol::cResConnetSta, &RedPacketPanel::DisConnect);
}

void RedPacketPanel::DisConnect(int32_t state)
{
    constexpr int32_t connected = 0;
    // State 0 leaves the panel open, and any other value closes it.
    if (state != connected)
        Close();
}

void RedPacketPanel::Close_Click()
{
    Global::CloseButtonSound();
    Close();
}

Person playerOf(const List<Ref<RedPacket::sRedPacketPlayerInfo>>& players)
{
    if (players.empty())
        return {};
    const RedPacket::sRedPacketPlayerInfo& player = *players[0];
    return {.name = Text(player.strPlayerName),
            .portrait = {player.nHeadIcon, player.nHeadBackgroundID, player.nGender, player.nJob}};
}
