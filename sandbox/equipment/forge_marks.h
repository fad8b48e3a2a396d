#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

// The red points of the forge's pages that the client leaves to the server, by their functions. A
// page that isn't open yet has none.
std::map<int32_t, int32_t> forgeMarks(const Role& role);

}
