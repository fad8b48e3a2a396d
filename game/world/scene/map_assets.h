#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// What the sources of DisplayGround share.

// The pools of the markers on a map's ground.
struct MapPools {
    static constexpr char connection[] = "MapconnPool";
    static constexpr char barrier[] = "MapBlockPool";
    static constexpr char safeBorder[] = "MapSafePool";
    static constexpr char lightRing[] = "MapScoreQuanPool";
    static constexpr char healRing[] = "MapHealQuanPool";
    static constexpr char quizRing[] = "MapDaTiQuanPool";
    static constexpr char roadArrow[] = "MapRoadArrowPool";
};

// Places a marker from a pool. Returns none if the pool gives none.
Ref<Node> placeMarker(const Text& pool, Vec3 place, Vec3 scale = {1, 1, 1});

// Loads a bundle that belongs to the current map, and is dropped with it.
void loadMapAsset(const Text& name, const Callback<Value, Value>& done, const Value& param,
                  const Callback<>& failed = {});

// Reads "x;y" as the tables write it. What is missing or no number is 0.
Vec2 readPair(const Text& text);
Vec3 placeOfCell(Vec2 cell);
