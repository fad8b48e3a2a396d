#pragma once

#include "engine/names.h"

namespace Orvel {

// Reminders that the device shows while the game is not in front.
class LocalNotification {
public:
    enum class CalendarUnit { Era, Year, Month, Day, Hour, Minute, Second, Week, Quarter };

    // First at that time, in milliseconds since 1970. The id names it when it is taken back.
    static void SendRepeatingNotification(int32_t id, int64_t triggerAtMillis,
                                          CalendarUnit repeatInterval, const Text& title,
                                          const Text& message);
    static void CancelNotification(int32_t id);
};

}
