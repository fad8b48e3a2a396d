/*
 * Places a marker at its cell and shows either the portal's parts or the jump's; each effect other
 * than portalLook gives the jump.
 */
#include "world/map/map_portal.h"

#include "world/math_cast_helper.h"

void DisplayObjectConn::SetMapConnData(const Text&, int32_t x, int32_t y, int32_t effect)
{
    node()->setLocalPosition(MathCastHelper::ParsePixelPositionToLogic(x, y));
    node()->setLocalScale({1, 1, 1});
    for (const Ref<Node>& part : {_mapFlyEffect, _comeEffect, _goEffect})
        part->setActive(effect == portalLook);
    _jumpEffect->setActive(effect != portalLook);
}
