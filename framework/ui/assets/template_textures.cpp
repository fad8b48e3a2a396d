#include "ui/assets/template_textures.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "engine/platform/device.h"
#include "engine/widgets/widget.h"
#include "ui/assets/ui_texture_manager.h"

void CommonTexture::onCreate()
{
    // A copy of this component takes over isServed, but has no picture yet.
    isServed = false;
    url = "data/" + path + "/" + name;
    if (path == "Logo" && name.find("LOGO") != Text::npos) {
        const Text* logo = Global::ProductName.find(Device::productName());
        if (!logo)
            return LoggerHelper::Error("找不到Logo图片");
        url = "data/Logo/" + *logo;
    }
    const auto request = make<UITextureParam>(node());
    request->texturePath = url;
    request->loadDoneAction = {this, &CommonTexture::fill};
    UITextureManager::Instance().LoadTexture(request);
}

void CommonTexture::fill(const Ref<Texture>& picture)
{
    isServed = true;
    if (NormalizeUV)
        picture->setClamp(true);
    for (const Ref<TextureWidget>& widget : textures) {
        if (!widget)
            continue;
        widget->setMainTexture(picture);
        if (MakePixelPerfect)
            widget->setSize(picture->width(), picture->height());
    }
}

// The manager counts a use only when the picture has come. Before that, ClearTexture would end the
// use of another widget.
void CommonTexture::onDestroy()
{
    if (isServed)
        UITextureManager::Instance().ClearTexture(url);
}

// How many components use each picture, by its path. All of them share one texture, and a panel
// that is opened again is created before the old one is destroyed.
static Map<Text, int32_t> personalUsers;

void PersonalTexture::onCreate()
{
    ++personalUsers[path + "/" + textureName];
    _unloadTex = builtin<Texture>(path + "/" + textureName);
    for (const Ref<TextureWidget>& widget : textures) {
        widget->setMainTexture(_unloadTex);
        if (isMakePixelPerfect)
            widget->fitToPixels();
    }
}

void PersonalTexture::onDestroy()
{
    if (--personalUsers[path + "/" + textureName] == 0)
        Global::UnloadAsset(_unloadTex);
}
