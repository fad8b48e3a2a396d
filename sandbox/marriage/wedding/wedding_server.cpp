/*
 * Answers requests for wedding times, bookings, the wedding card and refunds, and lets booked
 * weddings begin. All servers share one list of weddings and one of refunds, which booked() and
 * refunds() fetch from the part at home. The client picks a time from listTimes() and sends it to
 * book(); onTick() later hands the first wedding to WeddingPartyServer and takes it off the list.
 * The list must stay sorted by start, because next(), hurry() and onTick() look only at its front.
 */
#include "sandbox/marriage/wedding/wedding_server.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "messages/MarrySystem.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/marriage/wedding/wedding_party_server.h"
#include "sandbox/pvp/realm/realm_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "tables/wedding_bookDB.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

// A party takes almost 300 seconds, so weddings begin at least so far apart. Today the next ten of
// these times are offered, and on other days one time each hour.
constexpr int64_t timeSeconds = 300, hourSeconds = 3600, daySeconds = 24 * hourSeconds;
constexpr int64_t invitationSeconds = 300;
constexpr int32_t weddingMale = 200;

Text dateOf(int64_t time)
{
    const LocalTime local = Clock::toLocal(time);
    return fmt::format("{:04}-{:02}-{:02}", local.year, local.month, local.day);
}

Text clockOf(int64_t time)
{
    const LocalTime local = Clock::toLocal(time);
    return fmt::format("{:02}:{:02}", local.hour, local.minute);
}

// Returns the present name of a bride or groom, who may have changed it after the booking.
Text nameNow(const PeopleServer& people, const Role& noted)
{
    const Role* const role = people.find(noted.id);
    return role ? role->name : noted.name;
}

// Numbers the five-minute steps of the local day from 0 to 287; 19:30 gives 70200 / 300 = 234. The
// client gets this number from listTimes() and names it again to book(), so both must count alike.
int32_t indexOf(int64_t time)
{
    const LocalTime local = Clock::toLocal(time);
    return int32_t((local.hour * hourSeconds + local.minute * 60) / timeSeconds);
}

}

void WeddingServer::onOpen()
{
    answer("marrySystem", 105, &WeddingServer::listTimes);
    answer("marrySystem", 106, &WeddingServer::book);
    answer("marrySystem", 107, &WeddingServer::tellCard, Request::Form::Blank);
    answer("marrySystem", 115, &WeddingServer::tellRefund);
}

// Returns the times offered on a date, in rising order, or none if it is neither today nor one of
// the next two days. For today, the first is the step that has already begun: at 14:07 the list
// runs from 14:05 to 14:55.
std::vector<int64_t> WeddingServer::timesOf(const Text& date) const
{
    constexpr int64_t lastDay = 2, timesToday = 10, firstHour = 10, lastHour = 21;
    const int64_t now = Clock::unixSeconds();
    const int64_t begun = now - now % timeSeconds;
    std::vector<int64_t> times;
    if (date == dateOf(now))
        for (int64_t number = 0; number <= timesToday; ++number)
            times.push_back(begun + number * timeSeconds);
    for (int64_t day = 1; day <= lastDay; ++day)
        if (date == dateOf(now + day * daySeconds)) {
            // Going back from 14:05 by its index, 169 steps of 300 seconds, leads to midnight
            // today, and whole days are added to that.
            const int64_t midnight = begun + day * daySeconds - indexOf(begun) * timeSeconds;
            for (int64_t hour = firstHour; hour <= lastHour; ++hour)
                times.push_back(midnight + hour * hourSeconds);
        }
    // Late in the evening, today's times run into tomorrow. At 23:40, those from 00:00 to 00:30
    // are dropped and four remain.
    std::erase_if(times, [&](int64_t time) { return dateOf(time) != date; });
    return times;
}

// Looks for a wedding anywhere within the five minutes from the given time, since hurry() can set
// a start between two steps.
const Wedding* WeddingServer::at(int64_t time) const
{
    const auto found = std::ranges::find_if(booked(), [&](const Wedding& wedding) {
        return wedding.begins >= time && wedding.begins < time + timeSeconds;
    });
    return found == booked().end() ? nullptr : &*found;
}

void WeddingServer::listTimes(Session& session, const MarrySystem::C_S_BookWedding& day)
{
    // These numbers go to the client in nState, so the order matters.
    enum State : int32_t { Free, NotOffered, Celebrated, Booked };
    const Wedding* party = atHome<WeddingPartyServer>().wedding();
    const auto list = make<MarrySystem::S_C_BookWedding>();
    for (const int64_t time : timesOf(day.strDate)) {
        const bool hasBegun = time <= Clock::unixSeconds();
        // A step that has begun shows the party now going on, which has already left booked().
        // Without a party it counts as not offered.
        const Wedding* wedding = hasBegun ? party : at(time);
        const auto info = make<MarrySystem::BookWeddingInfo>();
        info->nTimeIndex = indexOf(time);
        info->strClock = clockOf(time);
        info->nState = hasBegun ? (wedding ? Celebrated : NotOffered) : wedding ? Booked : Free;
        if (wedding) {
            info->strHusband = nameNow(part<PeopleServer>(), wedding->husband);
            info->strWife = nameNow(part<PeopleServer>(), wedding->wife);
        }
        list->listInfo.add(info);
    }
    session.replyToWindow(marriageWindow, 4, list);
}

// A couple has only one booked wedding: a new one takes the place of the old one.
void WeddingServer::book(Session& session, const MarrySystem::C_S_ClickBook& wish)
{
    const Ref<wedding_bookDB> kind = JsonDB::wedding_bookDBDict.get(wish.nWeddingType);
    const Role& role = *session.role;
    const Role* mate = part<PeopleServer>().find(role.state<Marriage>().mate);
    const std::vector<int64_t> times = timesOf(wish.strDate);
    const auto time = std::ranges::find(times, wish.nTimeIndex, indexOf);
    // The price is taken by the last check, so whoever is refused for another reason pays nothing.
    // The couple's own booked time counts as taken too, because the old booking is cancelled only
    // afterwards.
    if (!role.state<Marriage>().isMarried() || !mate)
        session.refuse("结为仙侣后才能预约婚礼");
    else if (!kind || time == times.end() || *time <= Clock::unixSeconds() || at(*time))
        session.refuse("这个时间已经不能预约了");
    else if (!take(session, kind->_book_wedding_need._key, kind->_book_wedding_need._value))
        session.refuse("费用不足，不能预约婚礼");
    else {
        // The new price has been paid by now, so the refund of the old one can't help to pay it.
        cancel(session);
        const bool isHusband = role.gender == weddingMale;
        booked().push_back({*time, wish.nWeddingType, isHusband ? role : *mate,
                            isHusband ? *mate : role, role.id});
        std::ranges::sort(booked(), {}, &Wedding::begins);
        session.alert("婚礼已经预约，请柬会按时送到大家手中");
        part<MailServer>().send(*mate,
                                {.title = "婚礼预约",
                                 .content = fmt::format("{}预约了你们的婚礼，时间是{} {}。",
                                                        role.name, dateOf(*time), clockOf(*time))});
    }
}

// Finds the booking by either spouse, but the price goes back to the one who paid. Nothing happens
// if there is no booking.
void WeddingServer::cancel(Session& session)
{
    constexpr double patience = 30;
    const int64_t id = session.role->id;
    const auto earlier = std::ranges::find_if(booked(), [&](const Wedding& wedding) {
        return wedding.husband.id == id || wedding.wife.id == id;
    });
    if (earlier == booked().end())
        return;
    const auto& [money, amount] = JsonDB::Get_wedding_bookDB(earlier->kind)->_book_wedding_need;
    refunds().push_back({earlier->payer, money, amount, patience});
    booked().erase(earlier);
    tellRefund(session);
}

void WeddingServer::tellRefund(Session& session)
{
    const auto state = make<MarrySystem::S_C_WeddingPanel>();
    for (const Refund& refund : refunds())
        if (refund.role == session.role->id)
            state->bookCostReturnRemainTm = int32_t(refund.secondsLeft);
    session.replyToWindow(marriageWindow, 14, state);
}

// A party that is going on comes before the booked weddings, so guests can still ask for its card.
const Wedding* WeddingServer::next() const
{
    if (const Wedding* party = atHome<WeddingPartyServer>().wedding())
        return party;
    return booked().empty() ? nullptr : &booked().front();
}

void WeddingServer::tellCard(Session& session)
{
    const Wedding* wedding = next();
    if (!wedding)
        return session.refuse("最近没有婚礼");
    const auto card = make<MarrySystem::S_C_WeddingCardPanel>();
    card->nWeddingType = wedding->kind;
    card->strHusband = nameNow(part<PeopleServer>(), wedding->husband);
    card->strWife = nameNow(part<PeopleServer>(), wedding->wife);
    card->nHusbandJob = wedding->husband.job;
    card->nWifeJob = wedding->wife.job;
    card->nHusbandSex = wedding->husband.gender;
    card->nWifeSex = wedding->wife.gender;
    card->strDate = dateOf(wedding->begins);
    card->strTime = clockOf(wedding->begins);
    card->nCountDown = int32_t(std::max<int64_t>(wedding->begins - Clock::unixSeconds(), 0));
    session.replyToWindow(marriageWindow, 6, card);
}

void WeddingServer::onEnter(Session& session)
{
    if (atHome<WeddingServer>().invited_ != 0)
        invite(session);
}

// The countdown lasts until the wedding's five minutes are over, not until it begins: an
// invitation 300 seconds ahead starts with 600.
void WeddingServer::invite(Session& session)
{
    const auto icon = make<MarrySystem::S_C_Ntfy_DisWeddingIcon>();
    if (const Wedding* wedding = next())
        icon->nWeddingCountdown = int32_t(wedding->begins + timeSeconds - Clock::unixSeconds());
    session.replyToWindow(marriageWindow, 5, icon);
}

void WeddingServer::hurry()
{
    if (!booked().empty())
        booked().front().begins = Clock::unixSeconds();
}

void WeddingServer::onTick(double seconds)
{
    if (part<RealmServer>().isShared())
        return;
    for (Refund& refund : refunds()) {
        Session* session = part<PeopleServer>().sessionAnywhere(refund.role);
        // The time runs only while the payer is online: without a session the subtraction is
        // skipped and the refund waits.
        if (session && (refund.secondsLeft -= seconds) <= 0)
            give(*session, refund.money, refund.amount);
    }
    std::erase_if(refunds(), [](const Refund& refund) { return refund.secondsLeft <= 0; });

    const int64_t now = Clock::unixSeconds();
    auto& party = atHome<WeddingPartyServer>();
    // An overdue wedding waits until the present party ends. It is erased only after begin(),
    // which is given the entry in the list.
    if (!party.wedding() && !booked().empty() && booked().front().begins <= now) {
        party.begin(booked().front());
        booked().erase(booked().begin());
    }
    // The value near is the start of a wedding that is at most 300 seconds away or has begun, and
    // otherwise 0. For a wedding at 19:30 it changes at 19:25.
    const Wedding* wedding = next();
    const int64_t near =
        wedding && wedding->begins - now <= invitationSeconds ? wedding->begins : 0;
    // Players are told only when this value changes, for example when a wedding comes near or its
    // party ends, and not at every tick.
    if (std::exchange(invited_, near) != near)
        for (Session* player : server().everybody())
            invite(*player);
}

}
