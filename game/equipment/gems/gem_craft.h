#pragma once

#include "equipment/gems/gem_stock.h"
#include "tables/DBVector2.h"

// One of the two crafts that raise an inlaid gem, level by level.
struct GemCraft {
    static const GemCraft polishing, enchanting;

    int32_t operation, help;  // their numbers in the server's results, and in the help
    std::span<const int32_t> positions;
    int32_t gems::Hole::* level;
    int64_t gems::Record::* power;

    bool (*takes)(int32_t gemType);
    bool (*isAtTop)(int32_t stoneType, int32_t level);
    bool (*canRaise)(const gems::Hole& hole, int32_t stoneType);  // with what the bag holds
    List<DBVector2> (*attributes)(int32_t stoneType, int32_t level);

    const char *positionClick, *holeClick;  // events
    const char* failureEffect;              // or null

    // Texts.
    const char *hint, *currentLevel, *nextLevel, *holeLevel;
    const char *unfitHole, *unfitNotice, *nothingFits;
};
