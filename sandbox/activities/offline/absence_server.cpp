/*
 * Turns the time that a role was away into experience. onLeave notes the moment, and onEnter adds
 * the gap to the seconds not yet claimed and opens a period in which claims are taken. tellContent
 * sends the plain and the doubled offer packed into one string, and claim gives one of them and
 * sends the string again.
 */
#include "sandbox/activities/offline/absence_server.h"

#include "engine/base/clock.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

constexpr int32_t noNpc = 0, offlineTalk = 41, content = 1;

int64_t experienceFor(const Role& role)
{
    constexpr int32_t minute = 60;
    // Only full minutes count: at level 10, 119 seconds give 2 * 10 * 10 * 1 = 200, and less than
    // a minute gives 0. Starting with int64_t keeps the whole product in 64 bits.
    return int64_t(2) * role.level * role.level *
           (role.state<AbsenceServer::Absence>().seconds / minute);
}

Text describeOffer(const Role& role, int64_t gain, int32_t price)
{
    int64_t reached = role.state<Character>().experience + gain;
    int32_t level = role.level;
    // Works out where the gain would lead, without changing the role. If two levels took 100 and
    // 200, then 50 experience and a gain of 300 would make 350, then 250, then 50, two levels
    // higher.
    while (reached >= Character::experienceToLeave(level))
        reached -= Character::experienceToLeave(level++);
    return fmt::format("{},{},{},{},{}", gain, price, reached, Character::experienceToLeave(level),
                       level - role.level);
}

}

void AbsenceServer::onOpen()
{
    answer("lxgj", 100, &AbsenceServer::tellContent);
    answer("lxgj", 1, &AbsenceServer::claimPlain);
    answer("lxgj", 2, &AbsenceServer::claimDouble);
}

void AbsenceServer::makeVeteran(Role& role)
{
    constexpr int32_t sevenHoursAndAHalf = 27000;
    role.state<Absence>().seconds = sevenHoursAndAHalf;
}

void AbsenceServer::onEnter(Session& session)
{
    constexpr int32_t longest = 20 * 3600;
    Absence& absence = session.role->state<Absence>();
    // The exchange clears the moment of leaving, so a gap counts once, and a role that has not
    // left before adds nothing. The limit is for the sum: 19 unclaimed hours and 3 new ones make
    // 20.
    if (const auto leftAt = std::exchange(absence.leftAt, {}))
        absence.seconds = std::min(absence.seconds + toInt(Clock::realTime() - *leftAt), longest);
    absence.claimableUntil = Clock::realTime() + claimTime;
}

void AbsenceServer::onLeave(Session& session)
{
    session.role->state<Absence>().leftAt = Clock::realTime();
}

void AbsenceServer::tellContent(Session& session)
{
    const Role& role = *session.role;
    const Absence& absence = role.state<Absence>();
    const int32_t timeLeft = std::max(toInt(absence.claimableUntil - Clock::realTime()), 0);
    // Past the deadline, or with less than a minute of absence, there is no gain. The string then
    // carries zeros for the times and the price, and ends in E instead of D.
    const int64_t gain = timeLeft == 0 ? 0 : experienceFor(role);
    session.reply(
        Id::cResNPCTalkWindow, noNpc, offlineTalk, content,
        fmt::format("{}#{};{}#{};{}#{};{}", gain == 0 ? 0 : absence.seconds,
                    gain == 0 ? 0 : timeLeft, role.state<Character>().experience,
                    Character::experienceToLeave(role.level), describeOffer(role, gain, 0),
                    describeOffer(role, 2 * gain, gain == 0 ? 0 : price), gain == 0 ? 'E' : 'D'));
}

void AbsenceServer::claimPlain(Session& session)
{
    claim(session, 1);
}

void AbsenceServer::claimDouble(Session& session)
{
    claim(session, 2);
}

void AbsenceServer::claim(Session& session, int32_t times)
{
    Absence& absence = session.role->state<Absence>();
    const int64_t gain = experienceFor(*session.role) * times;
    // Must come before the payment, so that a claim for nothing costs no diamonds.
    if (gain == 0 || Clock::realTime() >= absence.claimableUntil)
        return NoticeServer::notice(session, "没有可以领取的离线经验");
    if (times > 1 && !take(session, ItemType::diamonds, price))
        return NoticeServer::notice(session, "钻石不足");
    // The gain was worked out from these seconds above, so they may be cleared now. A second claim
    // then finds nothing, and tellContent sends an empty offer.
    absence.seconds = 0;
    give(session, ItemType::experience, gain);
    tellContent(session);
}

}
