#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

class BelongingsServer;

// Takes a material from the bag. If the player allows it, what is missing is bought in shop 2.
// Returns false if he can't pay.
bool takeOrBuy(BelongingsServer& belongings, Session& session, int32_t type, int32_t count,
               bool mayBuy);

}
