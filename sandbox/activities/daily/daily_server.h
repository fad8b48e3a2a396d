#pragma once

#include "sandbox/server/server_part.h"

#include <set>

struct bigdealDB;

namespace sandbox {

// Counts how often a player has done each activity of ActivitywindowDB today, and opens the boxes
// that he earns with that. It also knows when the events of the server are open.
class DailyServer : public ServerPart {
public:
    enum Activity { WolfKing = 101, Hunting, Gathering, Strengthening, Visit };
    struct Day {
        std::map<int32_t, int32_t> done;  // how often, by activity
        std::set<int32_t> openedBoxes;
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;
    void onTick(double seconds) override;

    void note(Session& session, int32_t activity);  // counts an activity once more
    void callOff(Session& session, int32_t event);  // ends an event for today
    bool isOpen(int32_t event) const;               // The event is a row of bigdealDB.

private:
    void list(Session& session, const Text& page);
    void tellEvents(Session& session);
    void tellPoints(Session& session);
    void openBox(Session& session, const Text& box);
    int32_t stateOf(const bigdealDB& event) const;

    std::set<int32_t> calledOff_;
    int32_t minute_ = -1;
    std::vector<int32_t> states_;  // of all events, in the order of bigdealDB
};

}
