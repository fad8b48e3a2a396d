/*
 * Declares the sample that shows one row of a dungeon ranking.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct DungeonSamples : Sample {
    static void rankplayeritem();
};
