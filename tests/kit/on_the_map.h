#pragma once

#include "actors/hero/player3d_main.h"
#include "sandbox/world/map_server.h"
#include "tests/kit/playing.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

// The hero on the village square, at (30, 30), with the loading cover gone.
class OnTheMap : public Playing {
protected:
    using Ghost = InterMsg::InterGhost;

    explicit OnTheMap(Player player = Veteran);

    static Player3DMain& body() { return *DisplayMap::mTarget; }
    static bool isReady();  // the map has loaded, and everybody in sight stands on it
    void travel(const Text& map, int32_t x, int32_t y, int32_t line = 1);

    // These let the server tell of a player, a monster or the like, which only the test moves.
    // meet() returns its figure.
    void announce(uint32_t id, int32_t type, int32_t x, int32_t y, int64_t health = 100,
                  int32_t effects = 0);
    Ref<Player3D> meet(uint32_t id, int32_t type, int32_t x, int32_t y, int32_t effects = 0);
};
