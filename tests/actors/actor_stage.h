#pragma once

#include "actors/animation/player3d_animator.h"
#include "actors/hero/player3d_main.h"
#include "actors/parts/player3d_weapon.h"
#include "protocol/records/ghost.h"
#include "tests/kit/playing.h"

// The veteran in the village, dressed, and whoever a test puts beside him.
class ActorStage : public Playing {
protected:
    ActorStage();

    // Adds a figure that only the client knows, in plain clothes or with the given body, and waits
    // until it has loaded.
    Ref<Player3D> figure(int32_t type, int32_t cloth = -1, int32_t x = 28, int32_t y = 30);
    Ref<Player3D> stranger() { return figure(InterMsg::InterGhost::GHOST_TYPE_PLAYER); }
    void putHeroAt(int32_t x, int32_t y) const;

    // Returns the bundle of the part's model, or an empty text if it isn't shown.
    static Text modelOf(const Ref<Node>& part);
    static std::pair<int32_t, int32_t> cellOf(const Ref<Player3D>& actor);

    Ref<Player3DMain> me;

private:
    uint32_t lastId = 900000;
};
