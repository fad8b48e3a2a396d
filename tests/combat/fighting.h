#pragma once

#include "actors/hero/player3d_main.h"
#include "sandbox/world/land.h"
#include "tests/kit/playing.h"

// A swordsman on the village square at (30, 30), where there are no monsters but those that a test
// brings. Neither pets, gods nor guards help him.
class Fighting : public Playing {
protected:
    using Ghost = InterMsg::InterGhost;
    static constexpr int32_t wolf = 2001, wolfKing = 2002, golem = 2008;
    // The positions of these guards when he wears them.
    static constexpr int32_t experienceGuard = -44, damageGuard = -46;

    explicit Fighting(int32_t level = 15);

    static Player3DMain& me();
    void travel(const Text& map, int32_t x, int32_t y);
    // Adds a monster that the server plays.
    Ref<Player3D> spawn(int32_t kind, int32_t x, int32_t y);
    // Adds a figure that only the client knows, so it stands still and never dies.
    Ref<Player3D> dummy(int32_t x, int32_t y, int32_t type = Ghost::GHOST_TYPE_MONSTER);
    sandbox::Land& land() const;
    std::vector<int32_t> skillsSent();

private:
    uint32_t lastDummy = 900000;
};
