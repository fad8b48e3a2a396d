#pragma once

#include <cstdint>

// Whom the hero may attack, as the server numbers it.
namespace AttackMode {

inline constexpr int32_t everybody = 100, peace = 101, team = 102, guild = 103, evil = 104,
                         camp = 105;
inline constexpr int32_t evilFrom = 200;  // from this mPKValue on a player counts as evil

}
