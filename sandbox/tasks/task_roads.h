#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// A new character does the first steps of the main task, by the guides, the list of tasks and the
// talks.
class TasksRoad : public Road {
public:
    Routine travel() override;

protected:
    Routine hearOut(Text pictureName = {});
    Routine goOnUntil(Text outcome, std::function<bool()> hasCome);
    Routine doWhatIsAsked();
};

// A character does the later steps of the main task, which lead from one function to the next, up
// to the last level.
class LaterTasksRoad : public TasksRoad {
public:
    Routine travel() override;
};

// A wolf bites the hero as he leaves the elder. He strikes back, and goes on with his task.
class AmbushRoad : public TasksRoad {
public:
    Routine travel() override;
};

// The hero does the first steps of the main task by himself, without the guides, and without a tap
// of the player.
class AutoTasksRoad : public Road {
public:
    Routine travel() override;
};

// The player talks to villagers: he hears a greeting, trades at the pedlar's stall, and does the
// smith's task. Then he chooses between two figures that stand under his finger.
class PeopleRoad : public Road {
public:
    Routine travel() override;

private:
    enum { Elder = 1, Smith = 2, Pedlar = 5 };

    Routine hearThePedlar();
    Routine buyAndSell();
    Routine helpTheSmith();
    Routine tapWords(Text words);
};

// The player loads goods for the business run (跑商), does one of its tasks, asks for aid and gives
// it, and claims an award. Then he opens the page of the main task in the same window.
class BusinessRoad : public Road {
public:
    Routine travel() override;

private:
    Routine aidAnother();
    Routine turnToMainTask();
};

}
