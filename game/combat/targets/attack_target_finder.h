#pragma once

#include "engine/names.h"

class DisplayPixesObject;
class Player3D;
class Player3DMain;

// Looks for the nearest foe whom the hero's attack mode lets him fight.
class AttackTargetFinder : public Object {
public:
    explicit AttackTargetFinder(const Ref<Player3DMain>& hero);
    Ref<Player3D> FindNearestTarget();  // at any distance; the first of equally near foes

    // Whether the target is a player on a safe square, whom no blow wounds.
    static bool isSafePlayer(const DisplayPixesObject& target);

    // The foes to whom no way leads from the hero's cell. He still strikes those who come to him,
    // so they are left out only while he looks for another target.
    static inline List<Ref<DisplayPixesObject>> beyondReach;
    static inline Vec2 cellOfHero;
    static inline bool looksForAnother = false;

private:
    Text GetFilter();  // the name of a filter; empty for an unknown mode
    List<Ref<Player3D>> FilterList(const Text& filter);
    bool passes(const Text& filter, const Ref<Player3D>& other);
    bool AllFilter(const Ref<Player3D>& other);
    bool PeaceFilter(const Ref<Player3D>& other);
    bool TeamFilter(const Ref<Player3D>& other);
    bool GuildFilter(const Ref<Player3D>& other);
    bool EvilFilter(const Ref<Player3D>& other);
    bool CampFilter(const Ref<Player3D>& other);
    Text GetGuildName(const Ref<Player3D>& player);
    bool IsArenaMap();
    bool IsBossMap();

    Ref<Player3DMain> playerMain;
};
