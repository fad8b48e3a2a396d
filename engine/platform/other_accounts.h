#pragma once

#include <cstdint>
#include <set>

namespace engine {

// What the machine's other accounts could do to the player. Anybody may listen at its ports, and
// before his programs do.

std::set<uint16_t> portsOfPlayer();  // where his own account listens, and no other

// The sockets that listen at that port, if all are his own account's or the administrator's. One
// that is still there later has listened all the while.
std::set<uint64_t> trustedListeners(uint16_t port);

void closeDataFolder();  // to all others, whether it is there yet or not

}
