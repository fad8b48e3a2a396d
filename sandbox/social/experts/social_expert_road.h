#pragma once

#include "sandbox/tour/road.h"

// A reward is out of reach; a task leads into the chat; he greets the world, hands two tasks in,
// and claims what their points bring.
struct SocialExpertRoad : sandbox::Road {
    Routine travel() override;
};
