#pragma once

#include "core/time/slots.h"

// Tells one tap on a button from two. `once` runs when no second tap can come any more, so a double
// tap runs only `twice`. The button needs a collider.
//
//   TapSlot taps{this};
//   taps.listen(ground_btn, {this, &BagCell::ShowTip}, {this, &BagCell::Wear});
class TapSlot {
public:
    explicit TapSlot(Component* owner);

    void listen(const Ref<Node>& button, const Callback<>& once, const Callback<>& twice);
    // Drops a tap that still waits for a second one. Call it when the button shows something else.
    void forget();

private:
    Component* owner_;
    RoutineSlot waiting_;
};
