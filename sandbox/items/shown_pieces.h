#pragma once

#include "sandbox/server/session.h"

namespace sandbox {

// Returns messages about all that a player wears, for another player who looks at him.
Bytes shownPieces(const Role& wearer);

}
