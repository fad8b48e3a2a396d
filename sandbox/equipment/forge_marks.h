#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// Returns the red points of the forge's pages, by the pages' functions. The client leaves these to
// the server. A page that isn't open yet has none.
std::map<int32_t, int32_t> forgeMarks(const Role& role);

}
