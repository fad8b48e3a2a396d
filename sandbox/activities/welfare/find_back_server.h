#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Keeps which activities he has missed, and gives their rewards back for money, or less of them for
// nothing.
class FindBackServer : public ServerPart {
public:
    struct Missed {
        using Times = std::map<int32_t, int32_t>;
        Times times;  // by activity; rows 400 to 499 of ActivitywindowDB
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;

private:
    static void endDay(const Role& role);  // what he hasn't done is missed
    void list(Session& session, const Text& page);
    void tell(Session& session);
    void tellRedPoint(Session& session);
    void findOne(Session& session, const Text& activityAndWay);
    void findAll(Session& session, const Text& choice);
    bool pay(Session& session, const Missed::Times& missed, int32_t way);  // and get its goods
};

}
