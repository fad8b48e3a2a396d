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

    static inline Ref<DisplayPixesObject> beyondReach;  // left out while the hero looks for another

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
