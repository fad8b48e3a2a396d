#pragma once

#include "sandbox/tour/road.h"

// What there is to do today: he reads about it, goes there, opens a box, comes too late to an
// event, and looks into the calendar.
struct DailyActivitiesRoad : sandbox::Road {
    Routine travel() override;
};
