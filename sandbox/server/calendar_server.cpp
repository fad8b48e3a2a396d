#include "sandbox/server/calendar_server.h"

#include "core/events/event_bus.h"
#include "core/time/new_day.h"
#include "engine/base/guard.h"
#include "sandbox/pvp/realm/realm_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/mail/mail_server.h"

namespace sandbox {

namespace {

struct LastDay {
    int32_t number = 0;
};

// Hides the player's connection while the deeds of a day run, so that his client hears nothing of
// them.
struct Unheard {
    explicit Unheard(Session& session) : session(session) { nobody.role.swap(session.role); }
    ~Unheard() { nobody.role.swap(session.role); }
    operator Session&() { return nobody; }

    Session& session;
    Session nobody{nullptr};
};

// Calls `begin` for each day from the last one up to today. If the clock has been set back by a
// day, that day isn't begun a second time. If it has been set back further, the days go on from
// today.
void passDaysSince(int32_t& last, const std::function<void(int32_t day)>& begin)
{
    const int32_t today = dayNumber();
    while (last < today)
        begin(++last);
    if (last > today + 1)
        last = today;
}

}

void CalendarServer::atEnd(int32_t days, Deed deed)
{
    ends_.push_back({days, std::move(deed)});
}

void CalendarServer::mailAtEnd(int32_t days, const Text& event,
                               std::function<Text(Session&)> unclaimed)
{
    atEnd(days, [=, this](Session& session) {
        part<MailServer>().sendUnclaimed(*session.role, event, unclaimed(session));
    });
}

void CalendarServer::atStart(int32_t days, Deed deed)
{
    starts_.push_back({days, std::move(deed)});
}

void CalendarServer::inWorld(int32_t days, std::function<void()> deed)
{
    ofWorld_.emplace_back(days, std::move(deed));
}

void CalendarServer::onOpen()
{
    worldDay_ = dayNumber();
}

void CalendarServer::onCreateRole(Role& role)
{
    role.state<LastDay>().number = dayNumber();
}

// The days that passed in his absence begin now, without a word to the client. All parts tell it
// afterwards what the player has.
void CalendarServer::onEnter(Session& session)
{
    passDaysOfWorld();
    passDays(Unheard(session));
}

void CalendarServer::onTick(double seconds)
{
    passDaysOfWorld();
    for (Session* session : server().players())
        isQuiet ? passDays(Unheard(*session)) : passDays(*session);
}

void CalendarServer::passDaysOfWorld()
{
    if (part<RealmServer>().isShared())
        return;  // The home server does it for the shared one too.
    passDaysSince(worldDay_, [this](int32_t number) {
        for (const auto& [days, deed] : ofWorld_)
            if (number % days == 0)
                guard("the calendar", deed);
    });
}

void CalendarServer::passDays(Session& session)
{
    passDaysSince(session.role->state<LastDay>().number,
                  [&](int32_t number) { beginDay(session, number); });
}

void CalendarServer::beginDay(Session& session) const
{
    constexpr int32_t betweenRounds = 1;
    beginDay(session, betweenRounds);
    MsgDispatch::SendMsg(NewDay::begins);
}

void CalendarServer::beginDay(Session& session, int32_t number) const
{
    for (const auto* entries : {&ends_, &starts_})
        for (const auto& [days, deed] : *entries)
            if (number % days == 0)
                guard("the calendar", [&] { deed(session); });
}

}
