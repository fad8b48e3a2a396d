#pragma once

#include "engine/names.h"

// Items that the player has just got.
struct ClientGetItemData : Object {
    int32_t typeId = 0, num = 0;
};
