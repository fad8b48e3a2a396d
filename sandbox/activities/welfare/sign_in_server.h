#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The week in which a player signs in: six days, and a box if he has signed on all of them.
class SignInServer : public ServerPart {
public:
    enum State : int32_t { ToSign = 1, Signed, Later, Missed };
    static constexpr int32_t boxDay = 7;
    struct Week {
        int32_t set = 1, today = 1;
        std::array<State, boxDay + 1> days{Later, ToSign, Later, Later, Later, Later, Later, Later};
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;

private:
    void beginDay(Session& session);
    void tellWeek(Session& session);
    void sign(Session& session, const Text& day);
    void makeUpFor(Session& session, const Text& day);
    void settle(Session& session, int32_t day);
    void tellDay(Session& session, int32_t day);
    void tellRedPoint(Session& session);
};

}
