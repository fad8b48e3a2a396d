/*
 * Turns table rows into reminders and stores both lists as JSON under the keys of NewNotification.
 * A row for every day gives one daily reminder, and another row gives one weekly reminder for each
 * valid weekday in it. The lists only grow in memory, so the rows are added first and store()
 * comes last.
 */
#include "settings/notifications/notice_lists.h"

#include "config/table_text.h"
#include "core/text/json.h"
#include "core/text/parse.h"
#include "engine/platform/device.h"
#include "settings/notifications/new_notification.h"
#include "tables/private_notificationDB.h"

static List<int32_t> numbersBetween(const Text& text, char separator)
{
    List<int32_t> numbers;
    for (const Text& part : TableText::entries(text, separator))
        if (!part.empty())
            numbers.add(BQUtil::ParseInt(part));
    return numbers;
}

template<class Record>
static Ref<Record> reminderOf(const private_notificationDB& notice, const List<int32_t>& time,
                              bool enabled)
{
    // Needs two numbers in `time`, which add() checks before it calls.
    const auto record = make<Record>();
    record->id = notice._id;
    record->title = notice._name;
    record->content = notice._content;
    record->hour = time[0];
    record->minute = time[1];
    record->enabled = enabled;
    return record;
}

void NoticeLists::add(const Ref<private_notificationDB>& notice, bool enabled)
{
    constexpr int32_t week = 7;
    const List<int32_t> time = GetTime(notice);
    if (time.size() < 2)
        return;
    if (IsDayly(notice))
        return daily.add(reminderOf<NotifyDaily>(*notice, time, enabled));
    for (const int32_t day : GetWeek(notice->_real_day)) {
        if (day < 1 || day > week)
            continue;
        weekly.add(reminderOf<NotifyWeekly>(*notice, time, enabled));
        // The day keeps the ids of one row apart: id 100 with days "1;7" gives 101 and 107. Day 7
        // then becomes 0, the Sunday of the record, while 1 to 6 stay.
        weekly.back()->id += day;
        weekly.back()->dayOfWeek = day % week;
    }
}

void NoticeLists::store() const
{
    Settings::set(NewNotification::NOTIFY_DAILY_KEY, JsonHelper::ToJson(daily));
    Settings::set(NewNotification::NOTIFY_WEEKLY_KEY, JsonHelper::ToJson(weekly));
}

List<int32_t> NoticeLists::GetTime(const Ref<private_notificationDB>& notice)
{
    return numbersBetween(notice->_time, ':');
}

bool NoticeLists::IsDayly(const Ref<private_notificationDB>& notice)
{
    return notice->_real_day == "8";
}

List<int32_t> NoticeLists::GetWeek(const Text& days)
{
    return numbersBetween(days, ';');
}
