#pragma once

#include "engine/base/clock.h"
#include "engine/names.h"

Text dateText(const LocalTime& time);    // "2026-01-09"
Text momentText(const LocalTime& time);  // "2026-01-09 08:05:00", as StringToDateTime reads it
Text todayText();                        // "202619" for 2026-01-09, as settings store a day
