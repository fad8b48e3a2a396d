#include "ui/kit/common_picture.h"

#include "assets/cache/assets_manager.h"
#include "engine/widgets/widget.h"
#include "ui/assets/ui_texture_manager.h"

void showCommonPicture(const Ref<TextureWidget>& widget, const Text& name, const Callback<>& shown)
{
    const auto picture = make<UITextureParam>(widget->node());
    picture->texturePath = AssetsManager::data_CommonTexPath + name;
    picture->texture = widget;
    picture->isMakePixelPerfect = true;
    picture->loadDoneAction = [shown] { shown(); };
    UITextureManager::Instance().LoadTexture(picture);
}
