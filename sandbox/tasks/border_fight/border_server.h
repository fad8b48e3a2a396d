#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The board of border tasks (边境任务). TaskServer leads through their steps.
class BorderServer : public ServerPart {
public:
    struct Board {
        std::vector<int32_t> tasks = {4001, 4002, 4003};
        int32_t done = 0;  // how many he has done today
    };

    void onOpen() override;

private:
    enum Label { NotTaken, Taken, Done };  // of a task on the board
    static Label labelOf(const Session& session, int32_t task);

    void tell(Session& session);
    void describeOffers(Session& session);
    void goOn(Session& session, const Text& task);  // takes it, or hands it in
    void finish(Session& session, const Text& task);
    void drop(Session& session, const Text& task);
    void refresh(Session& session);
    void refreshToBest(Session& session);
    // Replaces the tasks that he hasn't taken. If `stars` is given, only tasks with fewer stars are
    // replaced, by better ones.
    void replaceFree(Session& session, int32_t price, std::optional<int32_t> stars = {});

    void pay(Session& session, int32_t task);
    // Returns the new task.
    int32_t replace(Session& session, int32_t task, int32_t leastStars = 1);
    bool hasDoneAll(Session& session);  // if he has done all tasks of the day, tells him so
    bool buy(Session& session, int32_t price);
    void tellRefreshed(Session& session, const List<int32_t>& tasks);
};

}
