/*
 * Swaps the sprite's picture on each press and release, if there is a sprite.
 */
#include "ui/buttons/button_status.h"

#include "engine/widgets/widget.h"

void ButtonStatus::onPress(bool down)
{
    if (ChangeTarget)
        ChangeTarget->setSpriteName(down ? DownName : UpName);
}

void ButtonStatus::onStart() {}

void ButtonStatus::onFrame() {}
