/*
 * Declares the server part that takes a client's requests to list, begin and end guides, and the
 * per-role map in which the state of guides is held by number.
 */
#pragma once

#include "messages/TaskGuideDone.h"
#include "sandbox/server/server_part.h"

namespace sandbox {

// Remembers which guides a role has seen.
class GuideServer : public ServerPart {
public:
    struct Guides {
        enum State { Begun, BrokenOff, Finished };
        std::map<int32_t, int32_t> states;
    };

    void onOpen() override;
    void makeVeteran(Role& role) override;

private:
    void list(Session& session);
    void begin(Session& session, const TaskGuideDone::C_S_BeginGuide& guide);
    void end(Session& session, const TaskGuideDone::GuideDone& guide);
};

}
