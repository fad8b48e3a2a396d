#pragma once

#include "engine/names.h"

// Escape takes back what came last: a text field gives the keys back to the game, or else the
// uppermost window, list or card closes, or else the full screen ends.
class EscapeKey : public Component {
protected:
    void onFrame() override;
};
