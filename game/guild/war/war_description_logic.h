#pragma once

#include "core/model_manager.h"

namespace LogicLibrary {

// Knows whether the description of the guild war is still wanted.
class GWDespLogic : public ModelBase {
public:
    bool isPopWindow = true;  // the description opens by itself on the war's map
};

}
