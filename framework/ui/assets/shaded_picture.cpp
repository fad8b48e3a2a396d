/*
 * Copies the colour and fill of the node's picture into a new material once, then writes the
 * material's values back in onLateFrame, so a value set directly on the picture is overwritten
 * there.
 */
#include "ui/assets/shaded_picture.h"

#include "engine/widgets/widget.h"

void ShadedPicture::onCreate()
{
    visible = false;
    setSharedMaterial(make<Material>());
    const auto picture = node()->component<Picture>();
    sharedMaterial()->setColor(colorProperty, picture->color());
    sharedMaterial()->setNumber(fillProperty, picture->fillAmount());
}

void ShadedPicture::onLateFrame()
{
    const auto picture = node()->component<Picture>();
    picture->setColor(sharedMaterial()->color(colorProperty));
    picture->setFillAmount(sharedMaterial()->number(fillProperty));
}
