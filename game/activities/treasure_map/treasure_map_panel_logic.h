#pragma once

#include "core/model_manager.h"

namespace LogicLibrary {

// Of treasure maps, so far only the request for the next dig.
class TreasureMapPanelLogic : public ModelBase {
public:
    void DigNextTreasureMap(bool needTip);  // with the tip, only while he has a map
};

}
