#include "sandbox/server/calendar_server.h"

#include "engine/base/guard.h"
#include "sandbox/pvp/realm/realm_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/mail/mail_server.h"

namespace sandbox {

namespace {

struct LastDay {
    int32_t number = 0;
};

// Does a role's deeds while its player hears nothing.
struct Unheard {
    explicit Unheard(Session& session) : session(session) { nobody.role.swap(session.role); }
    ~Unheard() { nobody.role.swap(session.role); }
    operator Session&() { return nobody; }

    Session& session;
    Session nobody{nullptr};
};

// One day after the other up to today. A clock that steps back by up to a day is waited out, or
// that day would come twice; after a larger step the days go on from there.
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

// All parts tell him afterwards what there is.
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
        return;  // the home server does it for both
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
}

void CalendarServer::beginDay(Session& session, int32_t number) const
{
    for (const auto* entries : {&ends_, &starts_})
        for (const auto& [days, deed] : *entries)
            if (number % days == 0)
                guard("the calendar", [&] { deed(session); });
}

}
