/*
 * Packs map cells into integer keys for lookups, and hands out the stored fields of mini map NPCs.
 */
#include "protocol/records/map.h"

namespace InterMsg {

int32_t InterMap::cellKey(int32_t x, int32_t y)
{
    // Keys are unique only while y stays within 0 to 9999; cell (12, 34) gives 120034.
    return x * 10000 + y;
}

bool InterMap::IsInSafeArea(int32_t x, int32_t y) const
{
    return mSafeArea.has(cellKey(x, y));
}

Text InterMapMiniNpc::DDMapID() const
{
    return mMapID;
}

Text InterMapMiniNpc::DDFullNpcName() const
{
    return mNpcName;
}

int32_t InterMapMiniNpc::DDX() const
{
    return mX;
}

int32_t InterMapMiniNpc::DDY() const
{
    return mY;
}

}
