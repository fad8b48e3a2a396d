/*
 * Crops the picture's UV rectangle once, at creation, so that the texture keeps its proportions.
 */
#include "ui/kit/backdrop.h"

#include "engine/widgets/widget.h"

void Backdrop::onCreate()
{
    const auto picture = node()->component<TextureWidget>();
    const Ref<Texture> texture = picture->mainTexture();
    const float width = float(picture->width()) / float(texture->width());
    const float height = float(picture->height()) / float(texture->height());
    // The larger scale becomes 1: a 200x100 widget with a 100x100 texture has the scales 2 and 1,
    // so it shows {1, 0.5}.
    const Vec2 shown = Vec2{width, height} / std::max(width, height);
    picture->setUv({(1 - shown.x) / 2, 0, shown.x, shown.y});
}
