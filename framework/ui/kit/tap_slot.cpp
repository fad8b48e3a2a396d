/*
 * Holds a click back for 0.3 seconds, in which a double click can still cancel it.
 */
#include "ui/kit/tap_slot.h"

#include "engine/scene/node.h"
#include "engine/widgets/events.h"

TapSlot::TapSlot(Component* owner) : owner_(owner), waiting_(owner) {}

void TapSlot::listen(const Ref<Node>& button, const Callback<>& once, const Callback<>& twice)
{
    constexpr double timeForSecondTap = 0.3;
    // The handlers use this slot through `this`, so it has to live as long as they can be called.
    button->events().click = {Ref(owner_),
                              [this, once] { waiting_.after(timeForSecondTap, once); }};
    button->events().doubleClick = {Ref(owner_), [this, twice] {
                                        waiting_.stop();
                                        twice();
                                    }};
}

void TapSlot::forget()
{
    waiting_.stop();
}
