/*
 * Shows the name as a sprite if the sprite's atlas has it, and otherwise as a file from `folder`.
 */
#include "ui/kit/named_picture.h"

#include "engine/widgets/widget.h"
#include "ui/assets/ui_texture_manager.h"

void showNamedPicture(const Ref<Sprite>& sprite, const Ref<TextureWidget>& picture,
                      const Text& name, const Text& folder)
{
    // A sprite without an atlas counts as not having the name.
    const bool isSprite = sprite->atlas() && sprite->atlas()->has(name);
    sprite->node()->setActive(isSprite);
    picture->node()->setActive(!isSprite);
    if (isSprite)
        sprite->setSpriteName(name);
    else
        UITextureManager::Instance().show(picture, folder + name);
}
