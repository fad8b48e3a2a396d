/*
 * Hands pictures to UITextureManager by their path: common ones with a parameter object that also
 * asks for their own size and reports the end of loading, item pictures through the shorter
 * show().
 */
#include "ui/kit/common_picture.h"

#include "assets/cache/assets_manager.h"
#include "engine/widgets/widget.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"

void showCommonPicture(const Ref<TextureWidget>& widget, const Text& name, const Callback<>& shown)
{
    const auto picture = make<UITextureParam>(widget->node());
    picture->texturePath = AssetsManager::data_CommonTexPath + name;
    picture->texture = widget;
    picture->isMakePixelPerfect = true;
    // The lambda holds its own copy of `shown`, since loading may end after this call has
    // returned.
    picture->loadDoneAction = [shown] { shown(); };
    UITextureManager::Instance().LoadTexture(picture);
}

void showItemPicture(const Ref<TextureWidget>& widget, const Text& name)
{
    UITextureManager::Instance().show(widget, AssetsManager::data_GoodIconPath + name);
}

void showItemPicture(const Ref<TextureWidget>& widget, const itemdefDB& item)
{
    // The icon's number is its file name: `_icon_id` 1203 loads "1203" from the icon path.
    showItemPicture(widget, std::to_string(item._icon_id));
}
