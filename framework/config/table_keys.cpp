/*
 * Packs several numbers into one table key, mostly by giving each its own decimal places. A part
 * must stay below the factor of the next higher one, or it runs into that and two different inputs
 * give the same key. The functions share no state and check no ranges, so the caller has to keep
 * them.
 */
#include "config/table_keys.h"

#include "core/text/parse.h"

#include <fmt/format.h>

// Task 150 uses the bare state as its key, so state 7 gives 7, while task 12 in state 7 gives
// 1207.
int32_t TableKeys::task(int32_t taskId, int32_t state)
{
    constexpr int32_t mainLine = 150;
    return taskId == mainLine ? state : taskId * 100 + state;
}

// Subtracting a negative position adds it in the higher places: quality 3, phase 5 and position -2
// give 20305.
int32_t TableKeys::excellentAttr(int32_t quality, int32_t phase, int32_t position)
{
    return quality * 100 + phase - position * 10000;
}

int32_t TableKeys::appendSpirit(int32_t spiritLevel, int32_t position)
{
    return spiritLevel - position * 10000;
}

int32_t TableKeys::decomposedStars(int32_t itemType, int32_t excellentStar)
{
    return itemType * 10000 + excellentStar * 100 + 1;
}

// The final 2 keeps these keys apart from those of decomposedStars(), which end in 1. Level 12 at
// position -3 gives 3001202.
int32_t TableKeys::decomposedSpirit(int32_t spiritLevel, int32_t position)
{
    return spiritLevel * 100 - position * 1000000 + 2;
}

int32_t TableKeys::ornamentFusion(int32_t itemType, int32_t kind)
{
    return itemType * 10 + kind;
}

int32_t TableKeys::stone(int32_t gemType, int32_t level)
{
    return gemType * 10000 + level;
}

// Only the last two digits of subType count: 1203 with phase 4, quality 5 and refine 6 gives
// 3045006.
int32_t TableKeys::spiritPurify(int32_t subType, int32_t phase, int32_t quality, int32_t refine)
{
    return subType % 100 * 1000000 + phase * 10000 + quality * 1000 + refine;
}

int32_t TableKeys::spiritPurifyConsume(int32_t quality, int32_t refine)
{
    return quality * 1000 + refine;
}

int32_t TableKeys::systemStrengthen(int32_t subType, int32_t upgrades)
{
    return subType * 1000 + upgrades;
}

// The integer division drops the last two digits of subType, so 1203 and 1204 share a suit: with
// phase 4 both give 120004.
int32_t TableKeys::systemSuit(int32_t subType, int32_t phase)
{
    return subType / 100 * 10000 + phase;
}

int32_t TableKeys::petFeedUnlock(int32_t petId, int32_t quality)
{
    return petId * 100 + quality;
}

int32_t TableKeys::petEquipAttr(int32_t subType, int32_t phase, int32_t upgrades)
{
    return subType % 100 * 10000 + phase * 100 + upgrades;
}

int32_t TableKeys::petEquipEvolution(int32_t quality, int32_t upgrades)
{
    return quality * 1000 + upgrades;
}

int32_t TableKeys::petEquipHole(int32_t petEquipPos, int32_t hole)
{
    return petEquipPos + hole + 1;
}

int32_t TableKeys::petFetter(int32_t race, int32_t star, int32_t level)
{
    return race * 10000 + star * 100 + level;
}

// The key is the digits of attrType, followed by those of quality.
int32_t TableKeys::mountBloodline(int32_t attrType, int32_t quality)
{
    return BQUtil::ParseInt(fmt::format("{}{}", attrType, quality));
}

// Taking off the star leads back to the start of the stage, and 100 leads to the next: 305 with
// star 5 gives 400.
int32_t TableKeys::nextWingStage(int32_t wingId, int32_t star)
{
    return wingId - star + 100;
}

// Grade 0 shares the row of grade 1, so both give 2001 for id 2.
int32_t TableKeys::dragonGodGrade(int32_t dragonGodId, int32_t grade)
{
    return dragonGodId * 1000 + (grade == 0 ? 1 : grade);
}

int32_t TableKeys::dragonGodStar(int32_t dragonGodId, int32_t part, int32_t star)
{
    return dragonGodId * 100000 + part * 1000 + star;
}

int32_t TableKeys::dragonGodBall(int32_t dragonGodId, int32_t position)
{
    return dragonGodId * 1000 + position;
}

int32_t TableKeys::dragonGodSuit(int32_t dragonGodId, int32_t phase)
{
    return dragonGodId * 1000 + phase;
}

int32_t TableKeys::gossipArray(int32_t itemId, int32_t level)
{
    return itemId * 1000 + level;
}

int32_t TableKeys::leach(int32_t elixirId, int32_t level)
{
    return elixirId * 10000 + level;
}

int32_t TableKeys::soul(int32_t moduleId, int32_t level)
{
    return moduleId * 1000 + level;
}

// Levels count from 1 but keys from 0: system 2, entry 3, level 1 gives 203000.
int32_t TableKeys::systemAttr(int32_t systemId, int32_t entryId, int32_t level)
{
    return systemId * 100000 + entryId * 1000 + level - 1;
}

int32_t TableKeys::copyLayer(int32_t copyType, int32_t layer)
{
    return copyType * 10000 + layer;
}

int32_t TableKeys::weekSignIn(int32_t week, int32_t index)
{
    return week * 10 + index;
}
