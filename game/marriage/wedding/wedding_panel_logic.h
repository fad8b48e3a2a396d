#pragma once

#include "core/model_manager.h"

namespace LogicLibrary {

// Of a wedding, so far what it shares with the hot spring.
class WeddingPanelLogic : public ModelBase {
public:
    bool isPopWindow = true;  // a coloured barrage is confirmed before it is paid
};

}
