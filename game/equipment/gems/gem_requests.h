#pragma once

#include <cstdint>

// What the gem pages ask of the server. Holes are counted from 1.
namespace gemRequests {

inline constexpr const char* system = "stone_inlay";
enum Number { Open = 100, Inlay, Extract, LevelUp, ComposeAll, Preview, Polish, Enchant };

void inlay(int32_t position, int32_t hole, int32_t bagPosition);
void extract(int32_t position, int32_t hole);
// Raises an inlaid gem. If there are too few gems for that, the server puts in the best gem of the
// bag.
void levelUp(int32_t position, int32_t hole);
void compose(int32_t typeId);  // makes one gem of the next level
void composeAll(int32_t position);
void preview(int32_t position);  // asks what composeAll would make

}
