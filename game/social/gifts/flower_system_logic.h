#pragma once

#include "core/model_manager.h"

namespace LogicLibrary {

// Of the flowers that players give one another, so far the rain of petals that all see.
class FlowerSystemLogic : public ModelBase {
public:
    void OnFlowerResult(const Text& effect);
};

}
