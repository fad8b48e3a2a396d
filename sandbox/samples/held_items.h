#pragma once

#include <cstdint>
#include <span>

// Items that the player of a sample holds, as the server would tell the client.
struct HeldItem {
    int32_t position, type, count = 1;
};
void holdItems(std::span<const HeldItem> items);
