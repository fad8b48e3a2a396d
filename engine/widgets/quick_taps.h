#pragma once

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

// Marks a button that sends a request with each tap, however quickly the taps come.
class QuickTaps : public Component {};

// The time since a tap, as the player feels it pass. The picture stands still while the client
// handles the tap, and in any slow frame, so that time doesn't count.
class TapPause {
public:
    // Seconds; a tap that comes sooner belongs to the last one.
    static constexpr double doubleTap = 0.3;

    void begin();
    void passFrame();  // has to be called in every frame
    bool isShort(double seconds = doubleTap) const;

private:
    double seconds_ = 60;
    bool isInItsFrame_ = false;
};

namespace Ui {

// Returns whether the last press or tap came so quickly after another one that the player meant
// what lay there before.
bool isRepeatedTap();

// Called when a request leaves, because this is what the player has tapped for. A quick second tap
// on the same button then does nothing, unless the button has QuickTaps.
void spendTap();

// Returns whether the present code runs because of a tap, and not by itself.
bool isTap();

// Called when a question appears, or when buttons get another meaning. Quick taps were meant for
// what was there before, so they don't count.
void refuseQuickTaps();

void tap(Vec2 pixel);  // does what a finger does that touches this place and lifts

}

}
