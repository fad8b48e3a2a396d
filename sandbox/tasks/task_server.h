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
        int32_t count = 0;    // of the step's targets
        int32_t outcome = 0;  // of a task of the business run
        int32_t ring = 1;     // of one that comes again and again
    };
    std::map<int32_t, Progress> held;  // by id; ended ones too
    int32_t followed = 150;            // the one with which his client may go on by itself
};

// Leads roles through the steps of their tasks, as the tables tell them.
class TaskServer : public ServerPart {
public:
    Turn turn() const override { return Turn::Belongings; }  // before he hears that he has entered
    void onOpen() override;
    void onCreateRole(Role& role) override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onKill(Session& session, const Thing& monster) override;

    void set(Session& session, int32_t task, Tasks::Progress progress);  // and tells him
    void accept(Session& session, int32_t task);
    void offerSideTasks(Session& session);  // of his level and his guild, which he hasn't got yet
    void finishStep(Session& session, int32_t task);
    void pay(Session& session, const Text& award);
    static Text itemsFor(const Role& role, const Text& award);  // without those for other jobs
    static std::vector<int32_t> tasksEndingAt(const Role& role, int32_t npcKind);

private:
    void renewTasks(Session& session);
    void followGathering(Session& session, int32_t plant);
    void count(Session& session, int32_t target);  // one more of what steps ask for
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
