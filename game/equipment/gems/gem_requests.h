#pragma once

#include <cstdint>

// What the gem pages ask of the server. Holes are counted from 1.
namespace gemRequests {

inline constexpr const char* system = "stone_inlay";
enum Number { Open = 100, Inlay, Extract, LevelUp, ComposeAll, Preview, Polish, Enchant };

void inlay(int32_t position, int32_t hole, int32_t bagPosition);
void extract(int32_t position, int32_t hole);
// Raises an inlaid gem. If gems are lacking for that, the best gem of the bag takes its place.
void levelUp(int32_t position, int32_t hole);
void compose(int32_t typeId);  // makes one gem of the next level
void composeAll(int32_t position);
void preview(int32_t position);  // asks what composeAll would make

}
