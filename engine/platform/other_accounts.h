#pragma once

#include <cstdint>
#include <set>

namespace engine {

// Protects the player from the machine's other accounts. Any of them may listen at a port, and may
// do so before the player's own program does.

std::set<uint16_t> portsOfPlayer();  // ports at which only the player's account listens

// Returns the sockets that listen at the port, or none if another account than the player's or the
// administrator's listens there, too. A socket that a later call returns again has listened all the
// while.
std::set<uint64_t> trustedListeners(uint16_t port);

void closeDataFolder();  // makes the folder if needed, and lets no other account in

}
