#pragma once

#include "sandbox/tour/road.h"

// The player opens the quiz by its icon, and waits until it begins. He gives a wrong answer, then
// right ones, and gets the gifts, a rank and the reward at the end.
struct QuizRoad : sandbox::Road {
    Routine travel() override;
};

// In the quiz on its map, the player answers by walking into a ring.
struct MapQuizRoad : sandbox::Road {
    Routine travel() override;
};
