#pragma once

#include "engine/names.h"

// Something that stands on the map.
class DisplayPixesObject : public Component {
public:
    uint32_t mParam = 0;                               // the id of its record
    int32_t mLogicPositionX = 0, mLogicPositionY = 0;  // its cell
    bool isHide = false;
};
