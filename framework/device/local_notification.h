#pragma once

#include "engine/names.h"

namespace Orvel {

// Reminders that the device shows while the game is not in front.
class LocalNotification {
public:
    enum class CalendarUnit { Era, Year, Month, Day, Hour, Minute, Second, Week, Quarter };

    // triggerAtMillis is the time of the first reminder, in milliseconds since 1970.
    // CancelNotification takes the same id.
    static void SendRepeatingNotification(int32_t id, int64_t triggerAtMillis,
                                          CalendarUnit repeatInterval, const Text& title,
                                          const Text& message);
    static void CancelNotification(int32_t id);
};

}
