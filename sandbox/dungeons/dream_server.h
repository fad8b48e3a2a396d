#pragma once

#include "sandbox/dungeons/floor_server.h"
#include "sandbox/dungeons/trial_server.h"

#include <set>

namespace sandbox {

// The experience dungeon: one floor after the other, until the time for one is up. It also sells
// what strengthens the hero there.
class DreamServer : public ServerPart {
public:
    struct Dream : FloorServer::Climb {
        std::set<Text> boxes;    // that he has opened, by their floors
        int64_t experience = 0;  // won since he came in
        int32_t blessings = 0;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    static bool hasBoxToOpen(const Role& role);

private:
    void tell(Session& session);
    void enter(Session& session);
    void openBox(Session& session, const Text& floor);
    void offerSweep(Session& session);
    void sweep(Session& session, const Text& offer);
    void offerBlessing(Session& session);
    void bless(Session& session);

    TrialServer::Trial floorAhead(const Session& session);
    void climb(Session& winner, int32_t floor);
    void settle(Session& session);
};

}
