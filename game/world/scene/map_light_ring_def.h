#pragma once

#include "engine/names.h"

struct MapLightRingDB;

// A ring of light around a special area of a map.
struct MapLightRingDef : Object {
    MapLightRingDef(int32_t key, const Ref<MapLightRingDB>& row);

    int32_t key;
    Ref<MapLightRingDB> DB;
    Vec2 GetPos;  // in cells
    Vec2 GetScale{1, 1};
};
