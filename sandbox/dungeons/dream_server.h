#pragma once

#include "sandbox/dungeons/floor_server.h"
#include "sandbox/dungeons/trial_server.h"

#include <set>

namespace sandbox {

// The dungeon 秘境历练. The player climbs one floor after the other for experience, until the time
// for a floor is up. He can buy blessings that strengthen him there.
class DreamServer : public ServerPart {
public:
    struct Dream : FloorServer::Climb {
        std::set<Text> boxes;    // the boxes that he has opened, by their floors
        int64_t experience = 0;  // what he has won since he came in
        int32_t blessings = 0;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    static bool hasWork(const Role& role);  // a box to open, or floors to sweep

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
