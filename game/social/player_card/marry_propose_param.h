#pragma once

#include "engine/names.h"

namespace LogicLibrary {

// The player to whom the hero proposes.
struct MarryProposeParam : Object {
    int64_t rollID = 0;
    Text name;
};

}
