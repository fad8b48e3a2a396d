#pragma once

#include "world/map/map_object.h"

// Marks a portal to another map, or the take-off of a jump.
class DisplayObjectConn : public DisplayPixesObject {
public:
    static constexpr int32_t portalLook = 0, jumpLook = 1;

    void SetMapConnData(const Text& name, int32_t x, int32_t y, int32_t effect);

    Ref<Node> _mapFlyEffect, _jumpEffect, _comeEffect, _goEffect;
};
