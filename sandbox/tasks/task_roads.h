#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// A new character goes the whole main task, with the guides on the way, by the list and the talks.
class TasksRoad : public Road {
public:
    Routine travel() override;

protected:
    Routine hearOut(Text pictureName = {});
    Routine goOnUntil(Text outcome, std::function<bool()> hasCome);
    Routine doWhatIsAsked();
};

// His later way, from one function to the next, up to the last level.
class LaterTasksRoad : public TasksRoad {
public:
    Routine travel() override;
};

// A wolf bites him as he leaves the elder. He strikes back, and goes on with his task.
class AmbushRoad : public TasksRoad {
public:
    Routine travel() override;
};

// The same way, once the guides are done, with nobody touching anything.
class AutoTasksRoad : public Road {
public:
    Routine travel() override;
};

// Taps on the villagers: a greeting, the smith's task, the pedlar's stall, and two under one
// finger.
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

// Goods are loaded, an errand is run, aid is sought and given, and a ring award is claimed. The
// same window has the page of the main task.
class BusinessRoad : public Road {
public:
    Routine travel() override;

private:
    Routine aidAnother();
    Routine turnToMainTask();
};

}
