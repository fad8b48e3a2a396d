/*
 * Keeps the relations between roles and tells the clients about them. Each role's state holds only
 * his own view, so a friendship is two entries, one on each side, while an enemy or a blacklisted
 * player may be entered on one side alone. Requests wait with the asked role until he answers.
 * Changes of kind go through relate, which stores the kind and sends it with tellRelation;
 * presence and news use the same message. Private lines go through whisper, which heeds the
 * listener's blacklist.
 */
#include "sandbox/social/friends/friend_server.h"

#include "core/text/parse.h"
#include "messages/CommonSpace.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/marriage/hall/hall_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/server/names.h"
#include "sandbox/social/chat/chat_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/people_server.h"

namespace sandbox {

static constexpr int32_t unsaid = 0;  // stands for what the local world doesn't have, such as tiers

// Zero is none of the kinds, which lets callers test for != 0 to learn whether someone is in a
// list at all.
int32_t Relations::to(int64_t role) const
{
    return kinds.contains(role) ? kinds.at(role) : 0;
}

void FriendServer::onOpen()
{
    answer(Id::cReqFriendChange, &FriendServer::change);
    answer(Id::cReqPrivateChat, &FriendServer::talk);
    answer("FriendSystem", 100, &FriendServer::handleRequest);
    answer("friendwnd", 100, &FriendServer::recommend);
    answer("friendwnd", 200, &FriendServer::search);
}

void FriendServer::onEnter(Session& session)
{
    const PeopleServer& people = part<PeopleServer>();
    const Relations& relations = session.role->state<Relations>();
    // find is dereferenced here, so the ids kept in kinds, like those in requests below, must be
    // known to PeopleServer.
    for (const auto& [other, kind] : relations.kinds)
        tellRelation(*session.role, *people.find(other), people.isOnline(other));
    tellPresence(*session.role, true);

    const auto open = make<FriendProto::S_C_SendAllRequestInfo>();
    for (const int64_t id : relations.requests) {
        open->listInfo.add(make<FriendProto::sRequestInfo>());
        open->listInfo.back()->PlayerInfo = PeopleServer::facadeOf(*people.find(id));
    }
    if (!open->listInfo.empty())
        session.replyToWindow(106, 1, open);
}

void FriendServer::onLeave(Session& session)
{
    // Passes false outright, so the message doesn't depend on whether PeopleServer still counts
    // him as online at this moment.
    tellPresence(*session.role, false);
}

void FriendServer::askFriendship(int64_t askerId, int64_t askedId)
{
    const PeopleServer& people = part<PeopleServer>();
    const Role &asker = *people.find(askerId), &asked = *people.find(askedId);
    if (PeopleServer::isStandIn(askedId) || asker.state<Relations>().requests.contains(askedId))
        return befriend(asker, asked);

    Relations& relations = asked.state<Relations>();
    // The asked one's own view decides. An asker on his blacklist leaves no request and reaches
    // nobody, and change still tells that asker that his request was sent.
    if (relations.to(askerId) == Relations::Blacklist)
        return;
    // Requests are a set, so asking again adds nothing, though the message below goes out each
    // time.
    relations.requests.insert(askerId);
    people.tellAnywhere(askedId, message(Id::S_C_Been_Friend_By, askerId, asker.name, asker.job,
                                         asker.gender, asker.level, unsaid,
                                         CharacterServer::fightPower(asker),
                                         asker.state<Looks>().shown(Looks::Portrait),
                                         asker.state<Looks>().shown(Looks::Frame)));
}

void FriendServer::whisper(int64_t speakerId, int64_t listenerId, const Text& line)
{
    const PeopleServer& people = part<PeopleServer>();
    const Role& speaker = *people.find(speakerId);
    const Looks& looks = speaker.state<Looks>();
    // This is how the listener sees the speaker, not the reverse: it decides whether the line gets
    // through, and it is also the kind sent along with it.
    const int32_t relation = people.find(listenerId)->state<Relations>().to(speakerId);
    if (relation != Relations::Blacklist)
        people.tellAnywhere(listenerId,
                            message(Id::cNotifyPrivateChat, speaker.object(), speakerId,
                                    speaker.name, unsaid, speaker.job, relation, speaker.level,
                                    line, looks.shown(Looks::Frame), looks.shown(Looks::Bubble),
                                    looks.shown(Looks::Portrait), speaker.gender));
}

// Friendship needs the other's consent and goes through askFriendship. Any other kind is the
// player's own affair and takes effect at once; a negative kind takes the other out of his lists.
void FriendServer::change(Session& session, int64_t otherId, int32_t kind)
{
    const Role& role = *session.role;
    const Role* other = part<PeopleServer>().find(otherId);
    if (!other || otherId == role.id)
        return;
    if (kind == Relations::Friend) {
        askFriendship(role.id, otherId);
        // If askFriendship has just made the two friends, nothing is waiting, and the notice about
        // a sent request is left out.
        if (role.state<Relations>().to(otherId) != Relations::Friend)
            NoticeServer::notice(session, "好友申请已发送");
        return;
    }
    relate(role, *other, kind);
    if (other->state<Relations>().to(role.id) == Relations::Friend)  // A friendship ends for both.
        relate(*other, role, -1);
}

void FriendServer::handleRequest(Session& session, const FriendProto::C_S_HandleRequest& decision)
{
    const Role& role = *session.role;
    std::set<int64_t>& requests = role.state<Relations>().requests;
    // Must be a copy even when all requests are meant, because the loop erases from the original
    // set while it walks this one.
    const std::set<int64_t> meant =
        decision.nOneKey == 1 ? requests : std::set{BQUtil::ParseInt64(decision.strTargetRoleID)};
    // erase tells whether such a request was really waiting, so an id that never asked makes no
    // friendship. A refusal just drops the request, and the asker isn't told.
    for (const int64_t id : meant)
        if (requests.erase(id) > 0 && decision.nAgree == 1)
            befriend(role, *part<PeopleServer>().find(id));
}

void FriendServer::recommend(Session& session)
{
    // Offers strangers only: friends, enemies and the blacklist all give a kind other than 0.
    offer(session, 100,
          [&](const Role& other) { return session.role->state<Relations>().to(other.id) == 0; });
}

void FriendServer::search(Session& session, const FriendWndMsg::MSG_C2S_FriendFind& wanted)
{
    const Text name = wanted.strPlayerName;
    offer(session, 200, [&](const Role& other) { return other.name.find(name) != Text::npos; });
}

void FriendServer::talk(Session& session, int64_t listenerId, const Text& words, int32_t position)
{
    const PeopleServer& people = part<PeopleServer>();
    if (!people.isOnline(listenerId))
        return session.refuse("对方不在线");
    const Text line = part<ChatServer>().withDetails(session, words, position);
    // The speaker sees his line even if the listener has him on the blacklist, since that is
    // checked only in whisper.
    session.reply(Id::cResPrivateChat, unsaid, std::to_string(listenerId),
                  people.find(listenerId)->name, line);
    whisper(session.role->id, listenerId, line);
    if (PeopleServer::isStandIn(listenerId))
        whisper(listenerId, session.role->id, "好呀，随时奉陪！#1$");
}

// Makes friends of a player and the one who has asked him for it, or the stand-in whom he has
// asked. Also forgets the requests that the two have made to each other.
void FriendServer::befriend(const Role& role, const Role& asker)
{
    role.state<Relations>().requests.erase(asker.id);
    asker.state<Relations>().requests.erase(role.id);
    relate(role, asker, Relations::Friend);
    relate(asker, role, Relations::Friend);
    // role is the one who agreed, so the news goes to the asker alone, and only if he has a
    // session.
    if (Session* session = part<PeopleServer>().sessionAnywhere(asker.id))
        session->refuse(inNotice(role.name) + "同意了你的好友申请");
}

// Changes one side only; a friendship takes two calls. The kind is stored before it is told
// because tellRelation reads it back from the state. A removal therefore stores its negative kind
// for a moment, tells it, and only then erases the entry. Erased first, it would reach the client
// as 0.
void FriendServer::relate(const Role& role, const Role& other, int32_t kind)
{
    role.state<Relations>().kinds[other.id] = kind;
    tellRelation(role, other, part<PeopleServer>().isOnline(other.id));
    if (kind < 0)
        role.state<Relations>().kinds.erase(other.id);
    part<HallServer>().tellStep(role, other.id);
}

// The kind, intimacy and love are taken from role's side, while the name, level, looks, guild and
// charm are those of other.
void FriendServer::tellRelation(const Role& role, const Role& other, bool isOnline)
{
    // Sets someone who isn't his mate apart from a mate whose love is 0.
    constexpr int32_t notMarried = -1;
    const Marriage& marriage = role.state<Marriage>();
    const int32_t love = marriage.mate == other.id ? marriage.love : notMarried;
    const Looks& looks = other.state<Looks>();
    part<PeopleServer>().tellAnywhere(
        role.id,
        message(Id::cResFriendChange, other.id, other.name, role.state<Relations>().to(other.id),
                int32_t(isOnline), other.job, other.level, unsaid, other.gender,
                CharacterServer::fightPower(other), unsaid, unsaid,
                role.state<Flowers>().intimacy[other.id], other.state<Membership>().guild, Text(),
                looks.shown(Looks::Portrait), looks.shown(Looks::Frame), looks.usual(Looks::Cloth),
                looks.shown(Looks::Weapon), looks.shown(Looks::Wing),
                other.state<Flowers>().weekCharm, other.state<Flowers>().sumCharm, love));
}

void FriendServer::tellNews(const Role& role, const Role& other)
{
    tellRelation(role, other, part<PeopleServer>().isOnline(other.id));
    tellRelation(other, role, part<PeopleServer>().isOnline(role.id));
}

void FriendServer::tellPresence(const Role& role, bool isOnline)
{
    // Goes through the sessions and not through this role's own kinds, since a relation can be
    // one-sided: a player may have him in a list without being in any of his.
    for (const Session* other : server().everybody())
        if (other->role->state<Relations>().to(role.id) != 0)
            tellRelation(*other->role, role, isOnline);
}

void FriendServer::tellChange(const Role& role)
{
    tellPresence(role, part<PeopleServer>().isOnline(role.id));
}

// Serves both recommend and search, which differ in the test and in talk, the number their answer
// carries. The player himself and those offline are left out before the test is asked.
void FriendServer::offer(Session& session, int32_t talk,
                         const std::function<bool(const Role&)>& fits)
{
    const auto found = make<FriendWndMsg::MSG_S2C_FriendRecommends>();
    const PeopleServer& people = part<PeopleServer>();
    for (const Role* role : people.all()) {
        if (role->id == session.role->id || !people.isOnline(role->id) || !fits(*role))
            continue;
        const auto player = make<FriendWndMsg::MSG_S2C_FriendRecommendNode>();
        player->strRoleID = std::to_string(role->id);
        player->strPlayerName = role->name;
        player->iJob = role->job;
        player->iGender = role->gender;
        player->iLevel = role->level;
        player->iCE = int32_t(CharacterServer::fightPower(*role));
        player->iHeadIcon = role->state<Looks>().shown(Looks::Portrait);
        player->iHeadBgIcon = role->state<Looks>().shown(Looks::Frame);
        found->recommends.add(player);
    }
    // An empty list is sent as well, and the words about finding nobody follow it.
    session.replyToWindow(63, talk, found);
    if (found->recommends.empty())
        session.refuse("没有找到这样的侠士");
}

}
