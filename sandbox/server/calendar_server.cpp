#include "sandbox/server/calendar_server.h"

#include "engine/base/guard.h"
#include "sandbox/pvp/realm/realm_server.h"
#include "sandbox/server/event_time.h"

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

}

void CalendarServer::atEnd(int32_t days, Deed deed)
{
    ends_.push_back({days, std::move(deed)});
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
    const int32_t today = dayNumber();
    while (worldDay_ < today) {
        ++worldDay_;
        for (const auto& [days, deed] : ofWorld_)
            if (worldDay_ % days == 0)
                guard("the calendar", deed);
    }
    worldDay_ = today;
}

void CalendarServer::passDays(Session& session)
{
    int32_t& last = session.role->state<LastDay>().number;
    const int32_t today = dayNumber();
    while (last < today)
        beginDay(session, ++last);
    last = today;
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
