#pragma once

#include "sandbox/server/server_part.h"

#include <map>

namespace FlyingShoes {
struct C_S_UseFlyingShoes;
}

namespace sandbox {

// The tasks of a role.
struct Tasks {
    struct Progress {
        int32_t state = 1;
        int32_t count = 0;    // how many of the step's targets he has done
        int32_t outcome = 0;  // only for tasks of the business run: a BusinessTask::Outcome
        int32_t ring = 1;     // for tasks that come in rings
    };
    std::map<int32_t, Progress> held;  // by the task's id, with those that have ended
    int32_t followed = 150;            // the task with which his client may go on by itself
};

// Leads roles through the steps of their tasks, as the tables tell them.
class TaskServer : public ServerPart {
public:
    // The client must know the tasks before it hears that it has entered the game.
    Turn turn() const override { return Turn::Belongings; }
    void onOpen() override;
    void onCreateRole(Role& role) override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;

    void set(Session& session, int32_t task, Tasks::Progress progress);  // also tells the player
    void accept(Session& session, int32_t task);
    // Gives him those for his level and guild that he hasn't got yet.
    void offerSideTasks(Session& session);
    void finishStep(Session& session, int32_t task);
    void pay(Session& session, const Text& award);
    static Text itemsFor(const Role& role, const Text& award);  // without items for other jobs
    static std::vector<int32_t> tasksEndingAt(const Role& role, int32_t npcKind);

private:
    void renewTasks(Session& session);
    void followGathering(Session& session, int32_t plant);
    // Counts one more target for all steps that ask for it.
    void count(Session& session, int32_t target);
    void leadToSideTask(Session& session);
    void noteStrengthening(Session& session, int32_t position, int32_t type);
    void noteOwnGuild(Session& session);
    void noteGuilds(Session& session);
    void click(Session& session, int32_t task);
    void fly(Session& session, const FlyingShoes::C_S_UseFlyingShoes& flight);
    void tell(Session& session, int32_t task);
    void showEffect(Session& session, int32_t task, int32_t effect);
};

}
