#pragma once

#include <cstdint>

namespace engine {

// What the machine's other accounts could do to the player.

// Whether only his own account, or the administrator's, answers at that port of this machine.
// Anybody may listen there, and before his programs do.
bool isAnsweredByPlayer(uint16_t port);

void closeDataFolder();  // to all others, whether it is there yet or not

}
