#pragma once

#include "engine/names.h"

// What taps on the world and on the chooser have in common.
namespace taps {

constexpr int32_t nearCells = 5;

void expectTalk(const Text& npcUniqueId, uint32_t npcId);
void beginTalk(uint32_t npcId);
void approach(int32_t x, int32_t y);  // to a cell beside that one

}
