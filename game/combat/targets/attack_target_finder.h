#pragma once

#include "engine/names.h"

class DisplayPixesObject;
class Player3D;
class Player3DMain;

// Looks for the nearest one whom the hero's attack mode lets him fight.
class AttackTargetFinder : public Object {
public:
    explicit AttackTargetFinder(const Ref<Player3DMain>& hero);
    Ref<Player3D> FindNearestTarget();  // at any distance; of equally near ones the first

    // Whom no blow wounds, since he stands on a safe square.
    static bool isSafePlayer(const DisplayPixesObject& target);

    // Those to whom no way leads from the cell where the hero stands. He strikes who comes to him,
    // so they are left out only while he looks for another.
    static inline List<Ref<DisplayPixesObject>> beyondReach;
    static inline Vec2 cellOfHero;
    static inline bool looksForAnother = false;

private:
    Text GetFilter();  // by name; empty for an unknown mode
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
