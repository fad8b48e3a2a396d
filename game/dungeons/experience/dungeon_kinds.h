#pragma once

#include "engine/names.h"

// A kind of dungeons that the dungeon window lists.
struct DungeonKind {
    int32_t typeId, function;
    const char* page;  // the page's template, whose Init asks the server for what the page shows

    // The kinds that a setting puts on the tab for one player, and on the tab for teams.
    static std::vector<DungeonKind> listedAlone();
    static std::vector<DungeonKind> listedInTeam();

    Text name() const;
};
