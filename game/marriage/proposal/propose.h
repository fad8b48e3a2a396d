#pragma once

#include "engine/names.h"

namespace CommonSpace {
struct PlayerFacadeInfo;
}

// Opens the panel for a proposal to this player, or tells why the two can't marry.
void proposeIfFree(const CommonSpace::PlayerFacadeInfo& player);
