#pragma once

#include "messages/Misc.h"
#include "sandbox/server/server_part.h"

#include <set>

namespace sandbox {

// Gives a role the reward for each function of level_noticeDB that its level has opened.
class FunctionAwardServer : public ServerPart {
public:
    struct Awards {
        std::set<int32_t> paid;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;

private:
    void tellStates(Session& session);
    void pay(Session& session, const Misc::Msg_C_S_Get_SystemOpen_Award& claim);
    void showWaiting(Session& session);
};

// Tells how far a role has come on each way to more strength that this world knows. The ways stand
// in BecomeStrong_infoDB.
class StrongerServer : public ServerPart {
public:
    void onOpen() override;

private:
    void tellValues(Session& session);
};

// Starts and ends a big event for all players, and tells the address of the operator's web page.
class BigEventServer : public ServerPart {
public:
    void onOpen() override;
    void start(int32_t event, int32_t seconds);
    void end();

private:
    void tellAddress(Session& session);
};

}
