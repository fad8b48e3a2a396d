/*
 * Ties each line number from 1 to 6 to its pair of numbered item fields through a table of member
 * pointers, so that a line can be read and written as one value.
 */
#include "equipment/prayer/pray_line.h"

#include "protocol/records/item.h"

using InterMsg::InterItem;

static constexpr struct {
    int32_t InterItem::* value;
    int32_t InterItem::* flag;
} lines[PrayLine::count] = {
    {&InterItem::mWashPrayAdd1, &InterItem::mWashPrayflags1},
    {&InterItem::mWashPrayAdd2, &InterItem::mWashPrayflags2},
    {&InterItem::mWashPrayAdd3, &InterItem::mWashPrayflags3},
    {&InterItem::mWashPrayAdd4, &InterItem::mWashPrayflags4},
    {&InterItem::mWashPrayAdd5, &InterItem::mWashPrayflags5},
    {&InterItem::mWashPrayAdd6, &InterItem::mWashPrayflags6},
};

PrayLine PrayLine::of(const InterItem& item, int32_t number)
{
    if (number < 1 || number > count)
        return {};
    const auto& line = lines[number - 1];
    return {item.*line.value, item.*line.flag};
}

void PrayLine::writeTo(InterItem& item, int32_t number) const
{
    // Unlike `of`, this doesn't check the number, so the caller must pass 1 to `count`.
    const auto& line = lines[number - 1];
    item.*line.value = value;
    item.*line.flag = flag;
}
