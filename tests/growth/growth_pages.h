#pragma once

#include "growth/systems/growth_system_data.h"
#include "messages/funcsystem.h"
#include "tests/kit/pages.h"

// The pages of growth systems, before a server that says only what the test says.
struct GrowthPages : Pages {
    enum Reason { Asked, PointsWon, StarWon, GradeWon };
    enum Function {
        Wing = 1234,
        Mount = 1241,
        Array = 1247,
        Step = 1250,
        Jade = 1259,
        Ring = 1334,
        Shield = 1335
    };

    static Ref<funcsystem::funcsystem> state(int32_t stage, int32_t points, int32_t needed,
                                             Reason reason = Asked, int32_t progress = 0)
    {
        const auto told = make<funcsystem::funcsystem>();
        told->windowparam = {stage, 0, points, needed, 0};
        told->nOpenType = reason;
        told->upgradeLvParam = {progress};
        return told;
    }
    // The server tells the state on window 3, where many systems listen.
    void tell(const Ref<funcsystem::funcsystem>& state) const { replyToWindow(3, 0, state); }
    void tell(int32_t stage, int32_t points, int32_t needed, Reason reason = Asked,
              int32_t progress = 0) const
    {
        tell(state(stage, points, needed, reason, progress));
    }
};
