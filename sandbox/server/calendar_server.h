#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

inline constexpr int32_t eachDay = 1, eachWeek = 7;

// Tells the parts when something begins anew: each day, each week from Monday on, or at each round
// of an event that lasts a number of days. A part registers its deeds in onOpen. For a player who
// is away they run when he comes back.
//
//   part<CalendarServer>().renew<Purchases>(eachWeek);
//   part<CalendarServer>().atStart(2, [this](Session& session) { tell(session); });
class CalendarServer : public ServerPart {
public:
    using Deed = std::function<void(Session&)>;

    // Runs before all deeds of atStart, so it finds what the role has done in the ended time.
    void atEnd(int32_t days, Deed deed);
    // Mails to a player the rewards that he has earned in the time that ends, but hasn't claimed.
    // `unclaimed` returns them as a list of items.
    void mailAtEnd(int32_t days, const Text& event, std::function<Text(Session&)> unclaimed);
    void atStart(int32_t days, Deed deed);  // runs after all deeds of atEnd
    // For what belongs to the world and not to a role.
    void inWorld(int32_t days, std::function<void()> deed);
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

    // Lets a day pass for this player only, who plays in this program. His open pages notice it.
    void beginDay(Session& session) const;

    // If true, a new day isn't told to clients, so that an open page hears only what it asks for.
    bool isQuiet = false;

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
