#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

inline constexpr int32_t eachDay = 1, eachWeek = 7;

// Knows when something begins anew: each day, each week from Monday, or with each round of an event
// of so many days. A part says so in onOpen; whoever is away hears of it when he comes.
//
//   part<CalendarServer>().renew<Purchases>(eachWeek);
//   part<CalendarServer>().atStart(2, [this](Session& session) { tell(session); });
class CalendarServer : public ServerPart {
public:
    using Deed = std::function<void(Session&)>;

    void atEnd(int32_t days, Deed deed);  // all is still as the old time has left it
    // Sends what he has earned and not claimed, a list of items. It runs before all is forgotten.
    void mailAtEnd(int32_t days, const Text& event, std::function<Text(Session&)> unclaimed);
    void atStart(int32_t days, Deed deed);                   // and now it is forgotten
    void inWorld(int32_t days, std::function<void()> deed);  // for what belongs to no role
    template<class State>
    void renew(int32_t days)
    {
        atStart(days, [](Session& session) { session.role->state<State>() = {}; });
    }

    Turn turn() const override { return Turn::Character; }
    void onOpen() override;
    void onCreateRole(Role& role) override;
    void onEnter(Session& session) override;
    void onTick(double seconds) override;

    void beginDay(Session& session) const;  // a day passes for him alone

    bool isQuiet = false;  // an open page hears only what it asks for

private:
    struct Entry {
        int32_t days;
        Deed deed;
    };

    void passDays(Session& session);
    void passDaysOfWorld();
    void beginDay(Session& session, int32_t number) const;

    std::vector<Entry> ends_, starts_;
    std::vector<std::pair<int32_t, std::function<void()>>> ofWorld_;
    int32_t worldDay_ = 0;
};

}
