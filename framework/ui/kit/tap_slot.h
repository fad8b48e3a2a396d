#pragma once

#include "core/time/slots.h"

// One tap or two: `once` waits until no second one can come any more, and then never follows
// `twice`. The button needs a collider.
//
//   TapSlot taps{this};
//   taps.listen(ground_btn, {this, &BagCell::ShowTip}, {this, &BagCell::Wear});
class TapSlot {
public:
    explicit TapSlot(Component* owner);

    void listen(const Ref<Node>& button, const Callback<>& once, const Callback<>& twice);
    void forget();  // a tap whose time hasn't come: the button shows something else now

private:
    Component* owner_;
    RoutineSlot waiting_;
};
