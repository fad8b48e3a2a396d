#pragma once

#include "core/model_manager.h"
#include "core/time/slots.h"

// Holds the one wait for a change of the map's line, so that it ends with the character.
class LineWait : public ModelBase {
public:
    void Dipsose() override;

    RoutineSlot routine{this};
};
