#pragma once

#include "growth/talismans/talisman.h"
#include "sandbox/items/belongings_server.h"

#include <random>

namespace sandbox::talismans {

inline constexpr int32_t bagBegin = 11000, bagSize = 1000, trigramBegin = 21000, trigramCount = 8;

// Makes a talisman with random attributes, and with a chain to a random trigram.
Belongings::Item roll(int32_t type, std::minstd_rand& chance);
// Leads the chain to another trigram than before.
void chain(LianLingItemData& talisman, std::minstd_rand& chance);

// Read and write what a client is told of a talisman.
Ref<LianLingItemData> read(int32_t position, const Belongings::Item& item);
void write(const Belongings::Item& item, LianLingItemData& talisman);
std::vector<Ref<LianLingItemData>> wornBy(const Role& role);
Map<int32_t, int64_t> attributesOf(const LianLingItemData& talisman);

}
