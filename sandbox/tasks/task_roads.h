#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// A new character goes the whole main task, with the guides on the way, by the list and the talks.
class TasksRoad : public Road {
public:
    Routine travel() override;

protected:
    Routine doWhatIsAsked(bool isInsisting = false);

private:
    Routine hearOut(Text pictureName = {});
    Routine goOnUntil(Text outcome, std::function<bool()> hasCome);
};

// From level 15 to the veteran's: each function is opened as the main task asks for it.
class LaterTasksRoad : public TasksRoad {
public:
    Routine travel() override;

private:
    Routine followUntil(int32_t step);
};

// The first levels, once the guides are done, with nobody touching anything.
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
