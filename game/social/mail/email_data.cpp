/*
 * Compares mails by Time and gives a mail's title as its text.
 */
#include "social/mail/email_data.h"

int32_t EmailData::CompareTo(const Value& other) const
{
    if (!other.is<Ref<EmailData>>())
        throw Fault("参数必须为EmailData类型");
    const int32_t time = other.exact<Ref<EmailData>>()->Time;
    // Subtracting the comparisons instead of the times cannot overflow. Time 100 against 200 gives
    // 1, so the older mail sorts later.
    return (time > Time) - (time < Time);
}

Text EmailData::ToString() const
{
    return Title;
}
