#pragma once

#include "world/map/map_object.h"

// Counts how often it was told of a new body.
class RefreshedFigure : public DisplayPixesObject {
public:
    int refreshes = 0;
    void RefreshBodyModel(bool) { ++refreshes; }
};
