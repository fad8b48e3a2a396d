#pragma once

#include "core/model_manager.h"

namespace LogicLibrary {

// The description of the guild war.
class GWDespLogic : public ModelBase {
public:
    bool isPopWindow = true;  // it opens by itself on the war's map
};

}
