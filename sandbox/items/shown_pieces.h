#pragma once

#include "sandbox/server/session.h"

namespace sandbox {

// All that a player wears, for another one who looks at him.
Bytes shownPieces(const Role& wearer);

}
