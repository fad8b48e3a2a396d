#pragma once

#include "sandbox/tasks/task_roads.h"

namespace sandbox {

// A chapter's card; a cutscene to its end, and once more until it is skipped.
class CutsceneRoad : public TasksRoad {
public:
    Routine travel() override;

private:
    Routine watch();
    Routine skip();
};

// A section, a sweep, a chest, a purchase, a meal; and a story copy, swept and fought.
class StorylineRoad : public Road {
public:
    Routine travel() override;

private:
    Routine fightSection();
    Routine sweepAndClaim();
    Routine playCopies();
    Routine fightOn(Text map);
};

// The jade is put together, and a letter comes.
class JadeRoad : public Road {
public:
    Routine travel() override;
};

}
