#pragma once

#include "engine/names.h"

namespace CommonSpace {
struct PlayerFacadeInfo;
}

// Opens the proposal to one whom a list names.
void openProposal(int64_t role, const Text& name);
// The same in the marriage hall, which tells why he, or the player himself, can't be married.
void proposeIfFree(const CommonSpace::PlayerFacadeInfo& player);
