/*
 * Hands out diamonds in packets whose shares are drawn at random, one to a role. put creates a
 * packet, either for a player's request in add or as the world's daily one in putOfToday, and draw
 * takes a share from it and keeps the totals in the role's Luck. draw only does the bookkeeping:
 * grab checks the level and the daily limit before it, and pays the diamonds after it. New icon
 * counts go to everybody when a packet appears or runs out, and otherwise to the player who
 * grabbed.
 */
#include "sandbox/social/red_packets/lucky_packet_server.h"

#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/chat/chat_server.h"
#include "sandbox/social/people_server.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

constexpr int32_t itsWindow = 48, leastLevel = 30;

Ref<RedPacket::sRedPacketPlayerInfo> playerOf(const Role& role)
{
    const Looks& looks = role.state<Looks>();
    const auto player = make<RedPacket::sRedPacketPlayerInfo>();
    player->strPlayerName = role.name;
    player->nJob = role.job;
    player->nGender = role.gender;
    player->nHeadIcon = looks.shown(Looks::Portrait);
    player->nHeadBackgroundID = looks.shown(Looks::Frame);
    return player;
}

}

int32_t LuckyPacketServer::Packet::wonBy(int64_t role) const
{
    // 0 also stands for having taken nothing, which works because draw gives at least 1 diamond.
    const auto share = std::ranges::find(taken, role, &Share::role);
    return share == taken.end() ? 0 : share->diamonds;
}

void LuckyPacketServer::onOpen()
{
    answer("red_packet", 100, &LuckyPacketServer::list);
    answer("red_packet", 101, &LuckyPacketServer::tellExperts, Request::Form::Message);
    answer("red_packet", 102, &LuckyPacketServer::add);
    answer("red_packet", 103, &LuckyPacketServer::grab);
    answer("red_packet", 104, &LuckyPacketServer::tellShares);
    // The player's own limit is reset for each session, while putOfToday does its work for the
    // first caller of the day and returns at once for the rest.
    part<CalendarServer>().atStart(eachDay, [this](Session& session) {
        session.role->state<Luck>().worldShares = 0;
        putOfToday();
    });
}

void LuckyPacketServer::onEnter(Session& session)
{
    putOfToday();
    tellIcons(session);
}

// Puts up the world's packet of the day, and removes that of the day before.
void LuckyPacketServer::putOfToday()
{
    // exchange stores today's number and returns the one before it, so test and mark are a single
    // step. The number is kept on the home server, so the servers of a world share one packet a
    // day.
    if (std::exchange(atHome<LuckyPacketServer>().lastGift_, dayNumber()) == dayNumber())
        return;
    std::erase_if(packets(), [](const Packet& packet) { return packet.kind == OfWorld; });
    const int32_t today = put(OfWorld, 1888, 18);
    for (const int64_t role : {PeopleServer::Mage, PeopleServer::Archer, PeopleServer::Dancer})
        draw(today, *part<PeopleServer>().find(role));
}

void LuckyPacketServer::onLevelChange(Session& session)
{
    tellIcons(session);
}

LuckyPacketServer::Packet* LuckyPacketServer::find(int32_t id)
{
    // Gives null for a packet that is gone, as the world's packet of the day before is, though a
    // client may still ask for it.
    const auto packet = std::ranges::find(packets(), id, &Packet::id);
    return packet == packets().end() ? nullptr : &*packet;
}

Ref<RedPacket::sRedPacketPlayerInfo> LuckyPacketServer::describe(int64_t role) const
{
    return playerOf(*part<PeopleServer>().find(role));
}

bool LuckyPacketServer::sees(const Role& role, const Packet& packet) const
{
    return packet.kind != OfGuild || packet.guild == role.state<Membership>().guild;
}

int32_t LuckyPacketServer::worldSharesLeft(const Role& role)
{
    constexpr int32_t forAll = 2, forVips = 5;
    const Luck& luck = role.state<Luck>();
    // Counts down from 2, or from 5 for a VIP: one who has taken 3 has 2 left. draw raises
    // worldShares, and the start of a day sets it back to 0.
    return (role.state<Character>().vipLevel > 0 ? forVips : forAll) - luck.worldShares;
}

int32_t LuckyPacketServer::put(Kind kind, int32_t diamonds, int32_t shares, const Text& greeting,
                               const Role* sender)
{
    // Without a sender the guild is empty and the sender is 0, which list and tellShares take as a
    // sign to name nobody.
    packets().push_back({++atHome<LuckyPacketServer>().lastId_, kind, diamonds, shares, greeting,
                         sender ? sender->state<Membership>().guild : "", sender ? sender->id : 0,
                         int32_t(Clock::unixSeconds())});
    if (sender) {
        sender->state<Luck>().sent += diamonds;
        announce(packets().back(), *sender);
    }
    tellAll();
    return packets().back().id;
}

// Tells the guild in its chat, where members can tap the packet to take a share.
void LuckyPacketServer::announce(const Packet& packet, const Role& sender)
{
    constexpr int32_t words = 1;  // the default greeting, a row of red_packet_descDB
    const Guild* guild = packet.kind == OfGuild ? part<GuildServer>().guildOf(sender.id) : nullptr;
    if (!guild)
        return;
    const Bytes line =
        ChatServer::spoken(Id::cNotifyGuildChat, sender,
                           fmt::format("[url=event:redpacket_{}_{}]红包[/url]", packet.id, words));
    for (const int64_t member : guild->members)
        part<PeopleServer>().tellAnywhere(member, line);
}

// Draws a random share for the player. It is at most twice the average, so that enough is left for
// the others.
int32_t LuckyPacketServer::draw(int32_t id, const Role& player)
{
    Packet* packet = find(id);
    // A result of 0 means that nothing was changed: the packet is unknown, hidden from this
    // player, empty, or he already has his share.
    if (!packet || !sees(player, *packet) || packet->shares < 1 || packet->wonBy(player.id) > 0)
        return 0;
    // Computed in 64 bits, since doubling could overflow 32. With 10 diamonds and 3 shares the
    // limit is 20 / 3 - 1 = 5, which leaves at least 5 for the other two. While a packet has at
    // least one diamond per share, the limit is at least 1 and the remainder keeps that property;
    // add ensures it for players' packets.
    const int64_t most = 2 * int64_t(packet->diamonds) / packet->shares - 1;
    // The last share takes the whole remainder, so no diamonds are left over in an empty packet.
    const int32_t won = packet->shares == 1 ? packet->diamonds : Random::between(1, int32_t(most));
    packet->diamonds -= won;
    --packet->shares;
    packet->taken.push_back({player.id, won});

    Luck& luck = player.state<Luck>();
    luck.won += won;
    luck.best = std::max(luck.best, won);
    if (packet->kind == OfWorld) {
        ++luck.worldShares;
    }
    // With the last share gone, the icons of other players must change too; until then grab
    // refreshes just the taker's.
    if (packet->shares == 0)
        tellAll();
    return won;
}

int32_t LuckyPacketServer::countFor(const Role& role, Kind kind) const
{
    return int32_t(std::ranges::count_if(packets(), [&](const Packet& packet) {
        return packet.kind == kind && role.level >= leastLevel && sees(role, packet) &&
               packet.shares > 0 && packet.wonBy(role.id) == 0;
    }));
}

void LuckyPacketServer::tellIcons(Session& session)
{
    for (const Kind kind : {OfGuild, OfWorld, OfActivity, OfSystem}) {
        const auto have = make<RedPacket::Msg_S2C_RedPacket_Have>();
        have->nPacketType = kind;
        have->nNum = countFor(*session.role, kind);
        session.replyToWindow(itsWindow, 6, have);
    }
}

void LuckyPacketServer::tellAll()
{
    for (Session* session : server().everybody())
        tellIcons(*session);
}

void LuckyPacketServer::list(Session& session, const Text& kind)
{
    const Role& role = *session.role;
    const auto list = make<RedPacket::Msg_S2C_RedPacket_Answer_List>();
    list->nPacketType = BQUtil::ParseInt(kind);
    list->nNeedLevel = leastLevel;
    // Despite its name, this field carries the number of shares that the player may still take
    // today.
    if (list->nPacketType == OfWorld)
        list->nLeftTime = worldSharesLeft(role);
    for (const Packet& packet : packets()) {
        if (packet.kind != list->nPacketType || !sees(role, packet))
            continue;
        const auto info = make<RedPacket::sRedPacketMainInfo>();
        info->nPacketID = packet.id;
        info->nPacketType = packet.kind;
        info->nTime = packet.time;
        info->strContent = packet.greeting;
        info->nRemainCount = packet.shares;
        info->bGet = packet.wonBy(role.id) > 0;
        if (packet.sender != 0)
            info->playerInfo.add(describe(packet.sender));
        list->packetList.add(info);
    }
    session.replyToWindow(itsWindow, 1, list);
}

void LuckyPacketServer::tellExperts(Session& session)
{
    const std::vector<const Role*> people = part<PeopleServer>().all();
    const auto ranking = make<RedPacket::Msg_S2C_RedPacket_Answer_Rank_Info>();
    int32_t category = 0;
    for (const auto merit : {&Luck::sent, &Luck::best, &Luck::won}) {
        const Role& first = **std::ranges::max_element(
            people, {}, [&](const Role* role) { return role->state<Luck>().*merit; });
        const auto place = make<RedPacket::sRedPacketRankInfo>();
        place->nType = ++category;
        place->nValue = first.state<Luck>().*merit;
        // If the highest value is 0, max_element has merely picked the first person, so an empty
        // entry goes out instead of a name.
        place->playerInfo.add(place->nValue > 0 ? playerOf(first)
                                                : make<RedPacket::sRedPacketPlayerInfo>());
        ranking->rankList.add(place);
    }
    session.replyToWindow(itsWindow, 2, ranking);
}

void LuckyPacketServer::add(Session& session, const RedPacket::Msg_C2S_RedPacket_Notify_Add& wish)
{
    const Guild* guild = part<GuildServer>().guildOf(session.role->id);
    // Players can't add packets of the world or system kind. A guild's packet may have at most as
    // many shares as the guild has members.
    const bool isKnown =
        wish.nPacketType == OfActivity ||
        (wish.nPacketType == OfGuild && guild && wish.nCount <= int32_t(guild->members.size()));
    const auto result = make<RedPacket::Msg_S2C_RedPacket_Add_Result>();
    // take comes last, so diamonds are taken only when the rest of the request is in order. The
    // least is one diamond per share, which draw relies on: 5 shares need at least 5 diamonds.
    result->bSuccess = isKnown && wish.nCount >= 1 && wish.nTotalMoney >= wish.nCount &&
                       take(session, ItemType::diamonds, wish.nTotalMoney);
    if (result->bSuccess) {
        put(Kind(wish.nPacketType), wish.nTotalMoney, wish.nCount, wish.strContent, &*session.role);
        if (wish.nPacketType == OfActivity)
            part<WeddingPartyServer>().hearRedPacket(session);
    } else
        NoticeServer::notice(session, "红包没有发出");
    session.replyToWindow(itsWindow, 5, result);
}

void LuckyPacketServer::grab(Session& session, const RedPacket::Msg_C2S_RedPacket_Notify_Get& wish)
{
    const Role& role = *session.role;
    const Packet* packet = find(wish.nPacketID);
    const bool mayGrab = packet && role.level >= leastLevel &&
                         (packet->kind != OfWorld || worldSharesLeft(role) > 0);
    const int32_t won = mayGrab ? draw(wish.nPacketID, role) : 0;
    const auto outcome = make<RedPacket::Msg_S2C_RedPacket_Answer_Get>();
    outcome->nPacketID = wish.nPacketID;
    if (won > 0) {
        outcome->nMoney = won;
        outcome->nPacketType = packet->kind;
        give(session, ItemType::diamonds, won);
    } else if (mayGrab && packet->wonBy(role.id) == 0)
        NoticeServer::notice(session, "手慢了，红包已经抢光");
    session.replyToWindow(itsWindow, 3, outcome);
    tellIcons(session);
}

void LuckyPacketServer::tellShares(Session& session,
                                   const RedPacket::Msg_C2S_RedPacket_Notify_History& wish)
{
    const Packet* packet = find(wish.nPacketID);
    if (!packet || !sees(*session.role, *packet))
        return;
    const auto history = make<RedPacket::Msg_S2C_RedPacket_Answer_History>();
    if (packet->sender != 0)
        history->strSenderName = describe(packet->sender)->strPlayerName;
    history->strContent = packet->greeting;
    history->nSelfMoney = packet->wonBy(session.role->id);
    // Goes in the order in which the shares were taken, since draw appends them.
    for (const Share& share : packet->taken) {
        const auto line = make<RedPacket::sRedPacketSubInfo>();
        line->nMoney = share.diamonds;
        line->playerInfo.add(describe(share.role));
        history->subList.add(line);
    }
    session.replyToWindow(itsWindow, 4, history);
}

}
