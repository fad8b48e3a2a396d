#pragma once

#include "sandbox/items/belongings_server.h"

namespace AllTargetSpace {
struct Msg_C2S_AllTarget_Notify_Active;
}
struct TargetAttriDB;

namespace sandbox {

// Strengthens worn pieces, and turns them into the next piece of their chain, with a higher phase
// or quality.
class ForgeServer : public ServerPart {
public:
    struct Failures {
        std::map<int32_t, int32_t> byPosition;
    };

    // Sets the strength of a piece, with the fight power that it adds, and returns the piece.
    static Belongings::Item strengthened(const Belongings::Item& piece, int32_t level);
    // Called when a piece replaces the worn one. If the worn one is stronger, the two swap their
    // strengths.
    static void handOn(const Belongings::Item& worn, const Belongings::Item& piece);
    // Turns a piece into another one of its chain. It keeps all that was spent on it.
    static Belongings::Item turnedInto(const Belongings::Item& piece, int32_t type);

    static bool canStrengthen(const Role& role);  // decides like the marks on the page's rows

    static void refuseFor(Session& session, int32_t lackingType);

    void onOpen() override;
    void makeVeteran(Role& role) override;

private:
    void strengthen(Session& session, int32_t position, int32_t type);
    int32_t attempt(Session& session, int32_t position, bool isAutomatic, bool buys);
    bool pay(Session& session, const Text& material, bool buys);
    void tellGains(Session& session, int32_t position);
    void raise(Session& session, int32_t position, int32_t type);
    void replace(Session& session, int32_t position, const Belongings::Item& piece);
};

// The goals that the player activates for his equipment. He reaches a goal when all eight pieces
// meet it. The goal for god skills counts their practised levels instead.
class GoalServer : public ServerPart {
public:
    struct Goals {
        std::map<int32_t, int32_t> activated;  // the highest active level of each kind
    };

    void onOpen() override;
    void onEnter(Session& session) override;
    void tellRedPoint(Session& session);

private:
    Ref<TargetAttriDB> reachedNext(const Session& session, int32_t kind) const;
    void tellGoals(Session& session, const Text& kind);
    void activate(Session& session, const AllTargetSpace::Msg_C2S_AllTarget_Notify_Active& goal);
    void tellPower(Session& session);
};

}
