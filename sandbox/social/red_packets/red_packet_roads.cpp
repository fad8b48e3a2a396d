/*
 * Plays through the red packet windows as scripted tours that tap controls, look for expected
 * texts and take pictures. The solo tour goes from the world's packet to a guild packet in the
 * chat and on to sending one, and it reaches into the running servers to set up the guild and the
 * other giver. The shared tour runs as two routines, which keep in step because both call meet
 * twice.
 */
#include "sandbox/social/red_packets/red_packet_roads.h"

#include "sandbox/boot/login_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/social/red_packets/lucky_packet_server.h"

using namespace sandbox;

Routine RedPacketsRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("WorldRedPacket");
    co_await see("packet_grid/天降福运");
    co_await picture("world");
    co_await tap("packet_grid/1/ground");
    co_await see("大家手气");
    co_await picture("who-got-what");
    co_await tap("redpacketctrl/close_btn");
    // The second tap on the same packet must show the notice that it has been taken already,
    // instead of a new win.
    co_await tap("packet_grid/1/ground");
    co_await see("这个红包你已经抢过了");
    co_await tap("redpacketctrl/close_btn");
    co_await tap("redpacketpanel/close_btn");

    auto& packets = part<LuckyPacketServer>();
    auto& guilds = part<GuildServer>();
    Guild& own = guilds.found(player().role->id, "【1服】白鹿书院");
    for (const int64_t mate : {PeopleServer::Mage, PeopleServer::Dancer}) {
        // A mate has to leave a former guild before this one admits her.
        if (Guild* former = guilds.guildOf(mate))
            guilds.dismiss(*former, mate);
        guilds.admit(own, mate);
    }
    const Role& mage = *part<PeopleServer>().find(PeopleServer::Mage);
    co_await tap("ChatButton");
    co_await tap("chatpanel/tab2");
    const int32_t hers = packets.put(LuckyPacketServer::OfGuild, 900, 3, "", &mage);
    // The dancer draws before the player does, so two of the three shares are left when he opens
    // the packet.
    packets.draw(hers, *part<PeopleServer>().find(PeopleServer::Dancer));
    co_await see("点击领取");
    co_await picture("chat");
    co_await tap("chatpanel/mMsg_Bg");
    co_await see("redpacketctrl/苏晚晴的红包");
    co_await tap("redpacketctrl/close_btn");
    co_await see("红包已拆开");

    co_await tap("mRedPacketBtn");
    co_await tap("抢红包");
    co_await see("packet_grid/苏晚晴");
    co_await picture("guild");
    co_await tap("红包达人");
    co_await see("redpacketexpert/苏晚晴");
    co_await picture("experts");
    co_await tap("redpacketexpert/close_btn");

    co_await tap("发红包");
    co_await see("sendredpacket/最多3个");
    // Nothing is filled in yet, so this tap must bring up the request for numbers. The same tap
    // further down goes through.
    co_await tap("塞进红包");
    co_await see("请先填写红包个数和钻石总数");
    co_await tap("sendredpacket/jia");
    co_await tap("sendredpacket/jia");
    co_await type("packDesp", "新年快乐");
    co_await picture("sending");
    co_await tap("塞进红包");
    co_await see("packet_grid/新年快乐");
    co_await picture("sent");
}

Routine TwoWithAPacketRoad::lead()
{
    const std::vector<const Role*> people = part<PeopleServer>().online();
    const Role& she = **std::ranges::find(people, LoginServer::companionName, &Role::name);
    auto& guilds = part<GuildServer>();
    guilds.admit(guilds.found(player().role->id, "【1服】白鹿书院"), she.id);
    co_await tap("ChatButton");
    co_await tap("chatpanel/tab2");
    co_await tap("mRedPacketBtn");
    co_await tap("发红包");
    co_await see("最多2个");
    co_await tap("sendredpacket/jia");
    co_await tap("sendredpacket/jia");
    co_await tap("sendredpacket/sum");
    // Two eights make a sum of 88 diamonds.
    for (int digit = 0; digit < 2; ++digit)
        co_await tap("numkeyboard/eight_btn");
    co_await picture("sending");
    co_await tap("numkeyboard/确定");
    co_await tap("塞进红包");
    // The first meeting lets the companion go on to open the packet. The second waits until she
    // has won her share, so that her name is in the list.
    co_await meet();

    co_await meet();
    co_await tap("RedPacket");
    co_await tap("packet_grid/2/ground");
    co_await see("share_grid/" + Text(LoginServer::companionName));
    co_await picture("shares");
}

Routine TwoWithAPacketRoad::accompany()
{
    co_await tap("ChatButton");
    co_await tap("chatpanel/tab2");
    co_await meet();
    co_await tap("chatpanel/mMsg_Bg");
    co_await see("redpacketctrl/你抢到了");
    co_await picture("won");
    co_await meet();
}
