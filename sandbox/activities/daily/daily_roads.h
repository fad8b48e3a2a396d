#pragma once

#include "sandbox/tour/road.h"

// The player reads about an activity of today and goes there. He opens a box for what he has done,
// comes too late to an event, and looks into the calendar.
struct DailyActivitiesRoad : sandbox::Road {
    Routine travel() override;
};
