#pragma once

#include "equipment/gems/gem_stock.h"
#include "tables/DBVector2.h"

// One of the two crafts that raise an inlaid gem, level by level.
struct GemCraft {
    static const GemCraft polishing, enchanting;

    int32_t operation, help;  // the numbers of the craft in the server's results, and of its help
    std::span<const int32_t> positions;
    int32_t gems::Hole::* level;
    int64_t gems::Record::* power;

    bool (*takes)(int32_t gemType);
    bool (*isAtTop)(int32_t stoneType, int32_t level);
    // Returns whether the bag holds what the next level takes.
    bool (*canRaise)(const gems::Hole& hole, int32_t stoneType);
    List<DBVector2> (*attributes)(int32_t stoneType, int32_t level);

    const char *positionClick, *holeClick;  // events
    const char* failureEffect;              // or null

    // Keys of texts.
    const char *hint, *currentLevel, *nextLevel, *holeLevel;
    const char *unfitHole, *unfitNotice, *nothingFits;
};
