#pragma once

#include "engine/names.h"

// What both a tap on the world and a choice among several figures lead to.
namespace taps {

constexpr int32_t nearCells = 5;

void expectTalk(const Text& npcUniqueId, uint32_t npcId);
void beginTalk(uint32_t npcId);
void approach(int32_t x, int32_t y);  // walks to a free cell beside x and y

}
