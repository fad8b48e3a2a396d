/*
 * Holds a teleport's destination, or a cancel request whose flyTime of -1 makes FlyProgress hide
 * its bar.
 */
#include "world/interact/fly_param.h"

FlyParam::FlyParam(const Text& mapName, int32_t x, int32_t y, int32_t level, const Text& npcID,
                   int32_t type)
    : mapName(mapName), x(x), y(y), level(level), npcID(npcID), type(type)
{
}

Ref<FlyParam> FlyParam::CreateCancelParam()
{
    const auto cancel = make<FlyParam>();
    cancel->flyTime = -1;
    return cancel;
}
