#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Keeps which activities a player missed yesterday, and gives him their rewards after all: in full
// for diamonds, fewer for silver, and still fewer for nothing.
class FindBackServer : public ServerPart {
public:
    struct Missed {
        using Times = std::map<int32_t, int32_t>;
        // How often each activity was missed, by its row of ActivitywindowDB (400 to 499).
        Times times;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;

private:
    static void endDay(const Role& role);  // notes what the role hasn't done today
    void list(Session& session, const Text& page);
    void tell(Session& session);
    void tellRedPoint(Session& session);
    void findOne(Session& session, const Text& activityAndWay);
    void findAll(Session& session, const Text& choice);
    // Takes the price, and gives the goods.
    bool pay(Session& session, const Missed::Times& missed, int32_t way);
};

}
