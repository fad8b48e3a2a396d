#pragma once

#include "engine/names.h"

// A kind of dungeons that the dungeon window lists.
struct DungeonKind {
    int32_t typeId, function;
    const char* page;  // its template; Init asks for what it shows

    // Those that the operator wants on the tab for one player, and on that for teams.
    static std::vector<DungeonKind> listedAlone();
    static std::vector<DungeonKind> listedInTeam();

    Text name() const;
};
