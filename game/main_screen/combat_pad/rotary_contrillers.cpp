/*
 * Defines the pad's static instance and hides an unlocked button's lock.
 */
#include "main_screen/combat_pad/rotary_contrillers.h"

#include "core/scene/transform_helpers.h"

Ref<RotaryContrillers> RotaryContrillers::_instance;

void RotaryButton::UnlockButton()
{
    SceneNodeExpand::BQHide(objLock);
}
