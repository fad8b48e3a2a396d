#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// What the sources of DisplayGround share.

// The pools of what marks a map's ground.
struct MapPools {
    static constexpr char connection[] = "MapconnPool";
    static constexpr char barrier[] = "MapBlockPool";
    static constexpr char safeBorder[] = "MapSafePool";
    static constexpr char lightRing[] = "MapScoreQuanPool";
    static constexpr char healRing[] = "MapHealQuanPool";
    static constexpr char quizRing[] = "MapDaTiQuanPool";
    static constexpr char roadArrow[] = "MapRoadArrowPool";
};

// One of that pool at that place; none where the pool gives none.
Ref<Node> placeMarker(const Text& pool, Vec3 place, Vec3 scale = {1, 1, 1});

// A bundle that goes with its map.
void loadMapAsset(const Text& name, const Callback<Value, Value>& done, const Value& param,
                  const Callback<>& failed = {});

// "x;y" as the tables write it; what is missing or no number is 0.
Vec2 readPair(const Text& text);
Vec3 placeOfCell(Vec2 cell);
