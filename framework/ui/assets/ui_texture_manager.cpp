/*
 * Loads pictures by path, shares one texture among those who ask for the same path, and unloads it
 * when its last use ends. LoadTexture empties the widget, counts the request in texCallCount and,
 * if texDic lacks the path, starts a load that comes back through LoadCompleted. A valid request
 * ends in DoCompleted, which fills the widget and counts a use in texCount. The widget's
 * UITextureController holds that use and also an index, by which answers to outdated requests are
 * recognised.
 */
#include "ui/assets/ui_texture_manager.h"

#include "assets/net_load_data.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/widgets/widget.h"

#include <fmt/format.h>

void UITextureController::Init(const Text& path)
{
    // Replacing the record lets go of the old one, whose destructor gives the former picture back.
    use = path.empty() ? nullptr : make<Use>();
    if (use)
        use->path = path;
}

Text UITextureController::texturePath() const
{
    return use ? use->path : Text();
}

void UITextureController::SetIndex()
{
    ++callIndex;
}

int32_t UITextureController::GetIndex() const
{
    return callIndex;
}

// A use ends with its record and not in onDestroy, which doesn't run for a widget that was never
// shown.
UITextureController::Use::~Use()
{
    guard("a picture's end", [this] { UITextureManager::Instance().ClearTexture(path); });
}

UITextureManager& UITextureManager::Instance()
{
    // The manager is never destroyed, since widgets may end after the program's static objects.
    static const auto& instance = *new Ref(make<UITextureManager>());
    return *instance;
}

void UITextureManager::LoadTexture(const Ref<UITextureParam>& textureParam, bool isBytes)
{
    if (!textureParam)
        return;
    const Text path = textureParam->texturePath;
    // This comes before the check for an empty path, so a request with an empty path just empties
    // the widget. A widget that is the only user of a picture and asks for it again has it
    // unloaded here and loaded anew.
    ClearTexture(textureParam->texture);
    if (path.empty())
        return;
    // A request that texDic can serve at once is counted too, because DoCompleted takes one off in
    // either case.
    SetCallCount(path);
    // The index is read after it was raised, so the request carries the newest one. The first
    // request of a widget gets 1. The second raises it to 2 in ClearTexture and to 3 here, so a
    // late answer that carries 1 is refused.
    if (textureParam->texture)
        textureParam->callIndex = SetIndexController(textureParam->texture->node())->GetIndex();
    if (texDic.get(path))
        return DoCompleted(textureParam);

    const BrindleEngine::LoadCallback completed{this, &UITextureManager::LoadCompleted};
    const auto failed = [this, path, textureParam] {
        CheckHasCallCount(path);
        textureParam->loadFailedAction();
    };
    if (isBytes)
        Global::netload->LoadTexture(path, completed, textureParam, {}, failed);
    else
        Global::netload->LoadTextureNoBytes(path, completed, textureParam, failed);
}

void UITextureManager::show(const Ref<TextureWidget>& widget, const Text& path)
{
    const auto request = make<UITextureParam>(widget->node());
    request->texture = widget;
    request->texturePath = path;
    LoadTexture(request);
}

void UITextureManager::LoadCompleted(const Value& retVal, const Value& param)
{
    const auto loaded = retVal.is<Ref<Texture>>() ? retVal.to<Ref<Texture>>() : nullptr;
    const auto request =
        param.is<Ref<UITextureParam>>() ? param.to<Ref<UITextureParam>>() : nullptr;
    if (!loaded) {
        LoggerHelper::Error("加载图片出错！！！");
        if (request) {
            LoggerHelper::Error("找不到图片资源：" + request->texturePath);
            CheckHasCallCount(request->texturePath);
            request->loadFailedAction();
        }
        return;
    }
    if (!request) {
        LoggerHelper::Error("加载图片参数为空！！！");
        return unloadAsset(loaded);
    }
    const Text path = request->texturePath;
    if (path.empty())
        return LoggerHelper::Error("加载图片参数图片名为空！！！");

    // If two requests wait for a path and both are outdated, the first takes the count from 2 to 1
    // and leaves the texture alone. The second takes it to 0 and unloads the texture, unless
    // texDic holds it.
    if (!request->target)
        LoggerHelper::Debug("LoadCompleted 加载图片的对象已经不存在！！！" + path);
    else if (CheckIndexVaild(request)) {
        texDic.set(path, loaded);
        return DoCompleted(request);
    }
    // Requests that wait for the same path get the same texture, and widgets may show it by now.
    if (!CheckHasCallCount(path) && loaded != texDic.get(path))
        unloadAsset(loaded);
}

void UITextureManager::DoCompleted(const Ref<UITextureParam>& textureParam)
{
    const Text path = textureParam->texturePath;
    // The request is taken off before the checks, so that one which drops out below doesn't leave
    // the path counted as waited for.
    CheckHasCallCount(path);
    if (!textureParam->target)
        return LoggerHelper::Debug("DoCompleted 加载图片的对象已经不存在！！！" + path);
    if (!CheckIndexVaild(textureParam))
        return;

    const Ref<Texture> picture = texDic.at(path);
    if (const Ref<TextureWidget> widget = textureParam->texture) {
        widget->setMainTexture(picture);
        if (textureParam->isMakePixelPerfect)
            widget->fitToPixels();
        SetController(widget->node(), path);
    }
    // The use is counted before the callback, which may already give the picture back. For a
    // widget the count falls when the controller's record ends; without a widget, the maker of the
    // request has to see to it.
    ++texCount[path];
    textureParam->loadDoneAction(picture, textureParam);
}

bool UITextureManager::CheckIndexVaild(const Ref<UITextureParam>& textureParam)
{
    // A request without a widget has the index 0. If a widget has ended meanwhile, its request is
    // no longer valid, because nobody would give the picture back.
    if (!textureParam->texture)
        return textureParam->callIndex == 0;
    const Ref<Node> node = textureParam->texture->node();
    const auto controller = node->component<UITextureController>();
    if (!controller || textureParam->callIndex >= controller->GetIndex())
        return true;
    LoggerHelper::Debug(
        fmt::format(
            "加载图片的回调已经被更新！！！{}   textureParam.callIndex = {} ctrl.GetIndex() = {}",
            textureParam->texturePath, textureParam->callIndex, controller->GetIndex()),
        node);
    return false;
}

void UITextureManager::ClearTexture(const Text& texturePath)
{
    // A path without users is ignored. With two users the first call leaves 1 and keeps the
    // texture; the second reaches 0 and unloads it.
    int32_t* users = texCount.find(texturePath);
    if (!users || --*users > 0)
        return;
    unloadAsset(texDic.get(texturePath));
    texDic.remove(texturePath);
    texCount.remove(texturePath);
}

void UITextureManager::ClearTexture(const Ref<TextureWidget>& texture)
{
    if (!texture)
        return;
    // The widget lets go of the texture first, because Init below may end its last use and unload
    // it. A widget without a controller has no use to end.
    texture->setMainTexture(nullptr);
    if (const auto controller = texture->node()->component<UITextureController>()) {
        controller->SetIndex();
        controller->Init({});
    }
}

void UITextureManager::SetCallCount(const Text& path)
{
    ++texCallCount[path];
}

bool UITextureManager::CheckHasCallCount(const Text& path)
{
    int32_t* calls = texCallCount.find(path);
    // The entry is removed with the last waiting request, so a path that nobody waits for has
    // none. An unknown path also gives false.
    if (calls && --*calls > 0)
        return true;
    texCallCount.remove(path);
    return false;
}

static Ref<UITextureController> controllerOf(const Ref<Node>& node)
{
    // Index and use must sit on the same controller, so an existing one is reused. A second one
    // would begin again with the index 0.
    const auto controller = node->component<UITextureController>();
    return controller ? controller : node->add<UITextureController>();
}

Ref<UITextureController> UITextureManager::SetIndexController(const Ref<Node>& node)
{
    const auto controller = controllerOf(node);
    controller->SetIndex();
    return controller;
}

Ref<UITextureController> UITextureManager::SetController(const Ref<Node>& node, const Text& path)
{
    const auto controller = controllerOf(node);
    controller->Init(path);
    return controller;
}
