#pragma once

#include "sandbox/growth/growth_server.h"

namespace sandbox {

// Keeps the red points for what a player could do now: advance a growth system, take an elixir,
// wear a better piece, or work in the forge. The points of many other pages are kept here too.
class GrowthMarksServer : public ServerPart {
public:
    void onEnter(Session& session) override;
    void onTick(double seconds) override;

private:
    using Marks = std::map<int32_t, int32_t>;  // counts, by the ids of red points

    void tellChanges(Session& session);
    Marks marksOf(const Role& role) const;
    static bool canAdvance(const Role& role, int32_t system);
    static bool canTakeElixir(const Role& role, int32_t system, int32_t kind);
    static bool canWearBetter(const Role& role, int32_t system);

    double untilNextLook = 0;
};

}
