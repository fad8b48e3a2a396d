#pragma once

#include "engine/names.h"

namespace LogicLibrary {

// To whom the player proposes.
struct MarryProposeParam : Object {
    int64_t rollID = 0;
    Text name;
};

}
