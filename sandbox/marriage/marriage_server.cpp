/*
 * Changes the marriages of players and tells the clients about them. Each partner has a record of
 * his own, so changes to what they share go through bothOf(), which finds the mate by the id in
 * the record. After a change to the ring or the love, enterPower() has to follow, because the
 * power is stored and not worked out on reading. tellStatus() sends the state of the marriage and
 * the title, also to those who watch the player, while tellCouple() fills the couple's panel.
 */
#include "sandbox/marriage/marriage_server.h"

#include "core/text/time_format.h"
#include "messages/MarrySystem.h"
#include "sandbox/marriage/ring/marriage_ring_server.h"
#include "sandbox/marriage/singles/singles_server.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/map_server.h"

namespace sandbox {

// ProposalServer uses the same window number. The messages 1, 9 and 10 here and 3, 12, 15 and 16
// there keep the two apart.
static constexpr int32_t marriageWindow = 102;

void MarriageServer::onOpen()
{
    answer("marrySystem", 100, &MarriageServer::askCouple, Request::Form::Blank);
}

void MarriageServer::onEnter(Session& session)
{
    tellStatus(*session.role);
    tellPresence(session, true);
}

// The presence is handed on as false, so the mate's panel is right even if PeopleServer still
// counts this session as online.
void MarriageServer::onLeave(Session& session)
{
    tellPresence(session, false);
}

void MarriageServer::marry(const Role& one, const Role& other, int32_t ring)
{
    const int32_t finest =  // One of them may still have a finer ring from an earlier marriage.
        std::max({ring, one.state<Marriage>().ring, other.state<Marriage>().ring});
    // Replaces the whole record, so love and the wedding day start again from 0, but each keeps
    // his own ring level. With a ring of 2080 and a partner who still has 2081, both get 2081.
    const auto join = [&](const Role& role, const Role& mate) {
        role.state<Marriage>() = {.status = Marriage::Married,
                                  .mate = mate.id,
                                  .mateName = mate.name,
                                  .ring = finest,
                                  .ringLevel = role.state<Marriage>().ringLevel};
    };
    join(one, other);
    join(other, one);
    // Waits until both records are written, so that nobody is told of a couple that is only half
    // joined.
    for (const Role* partner : {&one, &other}) {
        part<MarriageRingServer>().enterPower(*partner);
        tellStatus(*partner);
        part<FriendServer>().tellChange(*partner);
    }
}

void MarriageServer::celebrate(const Role& role)
{
    const int64_t now = TimeFormatHelper::ConvertDateTimeSecondInt(Clock::local());
    for (const Role* one : bothOf(role))
        one->state<Marriage>().wedding = now;
    tellBoth(role);
}

// Both keep the ring.
void MarriageServer::divorce(const Role& role)
{
    // bothOf() has collected the two before the loop starts. The first pass clears the mate's id,
    // and after that the other could no longer be found.
    for (const Role* parted : bothOf(role)) {
        const Marriage& former = parted->state<Marriage>();
        // former refers to the record that is being replaced. That works because the new one is
        // complete before it is assigned.
        parted->state<Marriage>() = {
            .status = Marriage::Divorced, .ring = former.ring, .ringLevel = former.ringLevel};
        part<MarriageRingServer>().enterPower(*parted);
        tellStatus(*parted);
        part<FriendServer>().tellChange(*parted);
    }
}

// The mate's record holds a copy of the name, which would otherwise stay the old one.
void MarriageServer::tellName(const Role& role)
{
    if (const Role* mate = part<PeopleServer>().find(role.state<Marriage>().mate)) {
        mate->state<Marriage>().mateName = role.name;
        tellStatus(*mate);
    }
}

// Doesn't compare the rings; MarriageRingServer::wear() has already made sure that the new one is
// finer.
void MarriageServer::changeRing(const Role& role, int32_t ring)
{
    for (const Role* one : bothOf(role)) {
        one->state<Marriage>().ring = ring;
        part<MarriageRingServer>().enterPower(*one);
    }
    tellBoth(role);
}

// Neither checks for a highest level nor renews the power: MarriageRingServer::raise() does the
// first before this call and the second after it. The mate is told too, as his panel shows both
// levels.
void MarriageServer::raiseRing(const Role& role)
{
    ++role.state<Marriage>().ringLevel;
    tellBoth(role);
}

// Both get the full amount, so 10 adds 10 to each. Without a mate only the role himself gets it.
void MarriageServer::addLove(const Role& role, int32_t love)
{
    for (const Role* one : bothOf(role)) {
        one->state<Marriage>().love += love;
        part<MarriageRingServer>().enterPower(*one);
    }
    tellBoth(role);
}

std::vector<const Role*> MarriageServer::bothOf(const Role& role) const
{
    const Role* mate = part<PeopleServer>().find(role.state<Marriage>().mate);
    return mate ? std::vector{&role, mate} : std::vector{&role};
}

void MarriageServer::tellBoth(const Role& role)
{
    for (const Role* one : bothOf(role))
        tellCouple(one->id);
}

void MarriageServer::tellCouple(int64_t id)
{
    const PeopleServer& people = part<PeopleServer>();
    tellCouple(id, people.isOnline(people.find(id)->state<Marriage>().mate));
}

// Takes the mate's presence as an argument for the moments when it is just changing. An unmarried
// player gets the message too, with none of the couple's fields filled in.
void MarriageServer::tellCouple(int64_t id, bool isMateOnline)
{
    const PeopleServer& people = part<PeopleServer>();
    const Marriage& own = people.find(id)->state<Marriage>();
    const auto couple = make<MarrySystem::S_C_MarriagePanel>();
    if (own.isMarried()) {
        couple->strTargetRoleId = std::to_string(own.mate);
        couple->nMarryDay = uint64_t(own.wedding);
        couple->nWingId = own.ring;
        couple->nMyRingLevel = own.ringLevel;
        couple->nMateRingLevel = people.find(own.mate)->state<Marriage>().ringLevel;
        couple->nLoveValue = own.love;
        couple->nMateOnlineState = isMateOnline;
    }
    people.tellAnywhere(id, windowMessage(marriageWindow, 1, couple));
}

Bytes MarriageServer::describe(const Role& role)
{
    const auto title = make<MarrySystem::S_C_DisMateTitle>();
    title->nID = int32_t(role.object());
    title->strMateName = role.state<Marriage>().mateName;
    return windowMessage(marriageWindow, 9, title);
}

void MarriageServer::askCouple(Session& session)
{
    tellCouple(session.role->id);
}

// The player gets both messages in one piece, and those around him only the title. After a divorce
// the title goes out with an empty name, so that they learn of the change as well.
void MarriageServer::tellStatus(const Role& role)
{
    const Marriage& own = role.state<Marriage>();
    const auto status = make<MarrySystem::S_C_MateRoleID>();
    status->strMateRoleID = std::to_string(own.mate);
    status->nMarryState = own.status;
    part<PeopleServer>().tellAnywhere(role.id,
                                      windowMessage(marriageWindow, 10, status) + describe(role));
    part<MapServer>().tellWatchers(role.object(), describe(role));
    part<SinglesServer>().tellIcon(role);
}

// Tells the player's mate whether the player is online.
void MarriageServer::tellPresence(const Session& session, bool isOnline)
{
    const Marriage& own = session.role->state<Marriage>();
    if (own.isMarried() && part<PeopleServer>().isOnline(own.mate))
        tellCouple(own.mate, isOnline);
}

}
