#pragma once

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

// A button that sends a request with each tap, however quickly they come.
class QuickTaps : public Component {};

// The pause after a tap, as the player sees it pass: the picture stands still while a tap's own
// work is done, and in any slow frame.
class TapPause {
public:
    static constexpr double doubleTap = 0.3;  // a tap that comes sooner belongs to the last one

    void begin();
    void passFrame();  // in each
    bool isShort(double seconds = doubleTap) const;

private:
    double seconds_ = 60;
    bool isInItsFrame_ = false;
};

namespace Ui {

// Whether the last press, or the tap that it has become, comes so quickly after another one that it
// was meant for what lay there then.
bool isRepeatedTap();

// What a tap was meant for is under way: a request leaves. A quick second tap on the same button
// does nothing then, unless that has QuickTaps.
void spendTap();

// Whether what runs now was tapped for, and doesn't go on by itself.
bool isTap();

// A question comes up, maybe with the buttons of the last one: quick taps aren't meant for it.
void refuseQuickTaps();

void tap(Vec2 pixel);  // as a finger would that touches there and leaves

}

}
