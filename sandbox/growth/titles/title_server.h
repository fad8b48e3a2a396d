#pragma once

#include "sandbox/server/server_part.h"

#include <set>

namespace TitleSystem {
struct C_S_ActCustomTitle;
struct C_S_CheckTitleIsAct;
struct titleInfo;
}
struct titleDB;

namespace sandbox {

// The titles of a role, and the one over his head.
struct Titles {
    struct Own {
        Text name;         // the name that the player gave it, if any
        int64_t ends = 0;  // in seconds since 1970; 0 for never
    };
    std::map<int32_t, Own> owned;
    std::set<int32_t> returned;  // titles whose time was up, which can't be won again
    int32_t worn = 0;
};

// Awards titles, and lets all see the one that a player wears.
class TitleServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;
    void onTick(double seconds) override;

    void award(Session& session, const titleDB& row);
    static void award(const Role& role, const titleDB& row);  // also for a player who is away
    static Bytes describe(const Role& role);                  // for a client that has met the role
    static bool hasWork(const Role& role);  // whether a won title waits to be activated

private:
    void list(Session& session);
    void activate(Session& session, const Text& title);
    void wear(Session& session, const Text& title);
    void name(Session& session, const TitleSystem::C_S_ActCustomTitle& wish);
    void check(Session& session, const TitleSystem::C_S_CheckTitleIsAct& question);

    void takeBack(Session& session);
    void tell(Session& session, int32_t title);
    void tellMarks(Session& session);
    void tellTotals(Session& session);
    void showAll(Session& session);
};

}
