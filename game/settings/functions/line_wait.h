#pragma once

#include "core/model_manager.h"
#include "core/time/slots.h"

// Waits until the player is on another line of the map. There is only one such wait, and it ends
// when he leaves the character.
class LineWait : public ModelBase {
public:
    void Dipsose() override;

    RoutineSlot routine{this};
};
