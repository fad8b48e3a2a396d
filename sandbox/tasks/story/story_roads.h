#pragma once

#include "sandbox/tasks/task_roads.h"

namespace sandbox {

// The player sees a chapter's card, and a cutscene to its end. Then he skips the cutscene.
class CutsceneRoad : public TasksRoad {
public:
    Routine travel() override;

private:
    Routine watch();
    Routine skip();
};

// The player fights a section of 仙途, sweeps another one, buys a challenge, opens a chest and eats
// a meal. Then he sweeps a story copy, and fights the next one.
class StorylineRoad : public Road {
public:
    Routine travel() override;

private:
    Routine fightSection();
    Routine sweepAndClaim();
    Routine playCopies();
    Routine fightOn(Text map);
};

// The player puts the jade (仙途宝玉) together, and gets a letter.
class JadeRoad : public Road {
public:
    Routine travel() override;
};

}
