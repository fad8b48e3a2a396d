#pragma once

#include "engine/names.h"

namespace CommonSpace {
struct PlayerFacadeInfo;
}

// Opens the proposal, or tells why he, or the player himself, can't be married.
void proposeIfFree(const CommonSpace::PlayerFacadeInfo& player);
