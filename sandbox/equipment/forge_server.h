#pragma once

#include "sandbox/items/belongings_server.h"

namespace AllTargetSpace {
struct Msg_C2S_AllTarget_Notify_Active;
}
struct TargetAttriDB;

namespace sandbox {

// Strengthens worn pieces, and raises them along their chains: to the next phase, or quality.
class ForgeServer : public ServerPart {
public:
    struct Failures {
        std::map<int32_t, int32_t> byPosition;
    };

    // The piece with the strength and the fight power of that level.
    static Belongings::Item strengthened(const Belongings::Item& piece, int32_t level);
    // Who wears that piece instead keeps the higher strength.
    static void handOn(const Belongings::Item& worn, const Belongings::Item& piece);
    // Makes it the next piece of its chain, which keeps all that was spent on this one.
    static Belongings::Item turnedInto(const Belongings::Item& piece, int32_t type);

    static bool canStrengthen(const Role& role);  // as the page marks its rows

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

// The goals for all eight pieces. A level is reached while they all meet it.
class GoalServer : public ServerPart {
public:
    struct Goals {
        std::map<int32_t, int32_t> activated;  // by kind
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
