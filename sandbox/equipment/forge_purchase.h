#pragma once

#include "sandbox/server/server_part.h"

namespace sandbox {

class BelongingsServer;

// Takes a material. What the bag lacks of it is bought in shop 2, if the player allows that.
bool takeOrBuy(BelongingsServer& belongings, Session& session, int32_t type, int32_t count,
               bool mayBuy);

}
