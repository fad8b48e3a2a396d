#pragma once

#include "engine/names.h"

namespace InterMsg {

// A member of a camp on a battleground, as the side panel lists him.
struct InterCampMunber : Object {
    int32_t iGameID = 0;
    Text mName;
    int32_t mjob = 0;
    int32_t level = -1;  // -1 while it is unknown
};

}
