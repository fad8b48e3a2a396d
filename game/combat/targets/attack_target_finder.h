#pragma once

#include "engine/names.h"

class Player3D;
class Player3DMain;

// Looks for the nearest one whom the hero's attack mode lets him fight.
class AttackTargetFinder : public Object {
public:
    explicit AttackTargetFinder(const Ref<Player3DMain>& hero);
    Ref<Player3D> FindNearestTarget();  // at any distance; of equally near ones the first

private:
    using Filter = bool (AttackTargetFinder::*)(const Ref<Player3D>&);

    Filter GetFilter();  // none for an unknown mode
    List<Ref<Player3D>> FilterList(Filter filter);
    bool AllFilter(const Ref<Player3D>& other);
    bool PeaceFilter(const Ref<Player3D>& other);
    bool TeamFilter(const Ref<Player3D>& other);
    bool GuildFilter(const Ref<Player3D>& other);
    bool EvilFilter(const Ref<Player3D>& other);
    bool CampFilter(const Ref<Player3D>& other);
    Text GetGuildName(const Ref<Player3D>& player);
    bool IsArenaMap();
    bool IsBossMap();  // for scripts

    Ref<Player3DMain> playerMain;
};
