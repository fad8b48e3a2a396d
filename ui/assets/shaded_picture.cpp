/*
 * Keeps an undrawn material as the source of a picture's colour and optional fill, copied over
 * late in each frame.
 */
#include "ui/assets/shaded_picture.h"

#include "engine/widget.h"

void ShadedPicture::onCreate()
{
    visible = false;
    setSharedMaterial(make<Material>());
    // Starts from the picture's colour, so the first copy back changes nothing.
    sharedMaterial()->setColor(colorProperty, node()->component<Picture>()->color());
}

void ShadedPicture::onLateFrame()
{
    const auto picture = node()->component<Picture>();
    picture->setColor(sharedMaterial()->color(colorProperty));
    if (!fillProperty.empty())
        picture->setFillAmount(sharedMaterial()->number(fillProperty));
}
