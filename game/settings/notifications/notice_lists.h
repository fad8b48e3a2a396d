#pragma once

#include "settings/notifications/notify_records.h"

struct private_notificationDB;

// Makes the two stored lists of reminders from rows of the table.
class NoticeLists {
public:
    // A row without "hour:minute" is left out, and so is a day outside 1 to 7.
    void add(const Ref<private_notificationDB>& notice, bool enabled);
    void store() const;  // replaces the lists that were stored before

    static List<int32_t> GetTime(const Ref<private_notificationDB>& notice);  // hour, minute
    static bool IsDayly(const Ref<private_notificationDB>& notice);
    static List<int32_t> GetWeek(const Text& days);  // 1 is Monday

private:
    List<Ref<NotifyDaily>> daily;
    List<Ref<NotifyWeekly>> weekly;
};
