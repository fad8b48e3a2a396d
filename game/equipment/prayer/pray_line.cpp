#include "equipment/prayer/pray_line.h"

#include "protocol/records/item.h"

PrayLine PrayLine::of(const InterMsg::InterItem& item, int32_t number)
{
    const PrayLine lines[count] = {
        {item.mWashPrayAdd1, item.mWashPrayflags1}, {item.mWashPrayAdd2, item.mWashPrayflags2},
        {item.mWashPrayAdd3, item.mWashPrayflags3}, {item.mWashPrayAdd4, item.mWashPrayflags4},
        {item.mWashPrayAdd5, item.mWashPrayflags5}, {item.mWashPrayAdd6, item.mWashPrayflags6}};
    return number >= 1 && number <= count ? lines[number - 1] : PrayLine();
}
