#pragma once

#include "sandbox/tasks/task_server.h"

namespace sandbox {

// Tasks that come in rings (环). The next ring follows by itself, until the last one is done, or
// the player pays for the rest.
class RingServer : public ServerPart {
public:
    static constexpr int32_t rewardTask = 2001, guildTask = 3001;
    static int32_t ringsDone(const Role& role, int32_t task);  // how many he has done today

    void onOpen() override;

    // Rewards the ring that has just been done, and tells how the task goes on.
    Tasks::Progress afterRing(Session& session, int32_t task, int32_t ring);

private:
    void reward(Session& session, int32_t task, int32_t ring);
    void tellRewardTasks(Session& session);
    void tellGuildTasks(Session& session);
    void tell(Session& session, int32_t task);
    void buyRest(Session& session, const Text& task);
};

}
