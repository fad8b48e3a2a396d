#pragma once

#include <cstdint>
#include <span>

// Items that the hero of a sample holds, as the server would tell of them.
struct HeldItem {
    int32_t position, type, count = 1;
};
void holdItems(std::span<const HeldItem> items);
