/*
 * Unlocks a button by hiding the lock object over it.
 */
#include "ui/main_screen/rotary_contrillers.h"

#include "core/transform_helpers.h"

void RotaryButton::UnlockButton()
{
    SceneNodeExpand::BQHide(lock_go);
}
