#pragma once

#include "core/model_manager.h"

namespace LogicLibrary {

// The player's fashion.
class FashionSystemPanelLogic : public ModelBase {
public:
    // The items that unlock pieces of suits: all, and by suit.
    List<int32_t> fashionAllSuitSurface;
    Map<int32_t, List<int32_t>> fashionAllSuitSurface2;
    Map<int32_t, int32_t> fashionInfoStarsTable;  // by item; below 0 while it is locked
};

}
