#pragma once

#include "sandbox/tour/road.h"

// The quiz of the server, from its icon: waiting, a wrong answer, then the gifts, ranks and the
// end.
struct QuizRoad : sandbox::Road {
    Routine travel() override;
};

// The quiz on its map: he answers by walking into a ring.
struct MapQuizRoad : sandbox::Road {
    Routine travel() override;
};
