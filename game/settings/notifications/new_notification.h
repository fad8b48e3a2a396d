#pragma once

#include "engine/base/clock.h"
#include "settings/notifications/notify_records.h"

// Lets the device show the player's reminders while the game is not in front.
class NewNotification : public Component {
public:
    static constexpr char NOTIFY_DAILY_KEY[] = "NOTIFY_DAILY_KEY";
    static constexpr char NOTIFY_WEEKLY_KEY[] = "NOTIFY_WEEKLY_KEY";

    void SendDailyNotifications();
    void SendWeeklyNotifications();
    void ClearDailyNotifications();
    void ClearWeeklyNotifications();

    void AddNotifyRepeatDaily(const Ref<NotifyDaily>& notify);
    void AddNotifyRepeatDaily(int32_t id, const Text& title, const Text& content, int32_t hour,
                              int32_t minute);
    void AddNotifyRepeatWeekly(const Ref<NotifyWeekly>& notify);
    void AddNotifyRepeatWeekly(int32_t id, const Text& title, const Text& content,
                               int32_t dayOfWeek, int32_t hour, int32_t minute);
    void CancelNotification(int32_t id);

    // Returns the first such weekday, from `start` on.
    static LocalTime GetNextWeekday(const LocalTime& start, int32_t day);

    // These return the seconds from now to the next such time.
    static int64_t GetDiffTimeDialy(int32_t hour, int32_t minute, int32_t second);
    static int64_t GetDiffTimeWeekly(int32_t dayOfWeek, int32_t hour, int32_t minute,
                                     int32_t second);

protected:
    void onFocus(bool focused) override;
};
