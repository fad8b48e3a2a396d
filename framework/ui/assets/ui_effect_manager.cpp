/*
 * Loads effects by name and hands out copies of them. A request is served at once if effDic or
 * unUseEffDic has the effect; otherwise it waits in effParamDic until the load ends or fails.
 * DoComplete makes the copy, counts it in effCount and gives it a controller, whose end calls
 * ClearUIEffect. When the count of an effect reaches 0, it moves to unUseEffDic, where a new
 * request can still pick it up until UnloadEff empties that map.
 */
#include "ui/assets/ui_effect_manager.h"

#include "assets/net_load_data.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/widgets/widget.h"
#include "ui/assets/render_order.h"

static constexpr float refreshDelay = 0.1f;  // seconds; by then the panel has been drawn

void UIEffectController::Init(const Text& name, bool needDelay)
{
    effectName = name;
    if (needDelay)
        callLater("DelayRefresh", refreshDelay);
}

void UIEffectController::onEnable()
{
    callLater("DelayRefresh", refreshDelay);
}

void UIEffectController::DelayRefresh()
{
    // Looked for at each call until one is found, since a copy without a centre sprite need not
    // have one.
    if (!renderQ)
        renderQ = node()->component<RenderQueueBySprite>();
    if (renderQ)
        renderQ->ForeceUpdate();
}

void UIEffectController::onDestroy()
{
    UIEffectManager::Instance().ClearUIEffect(effectName);
}

UIEffectManager& UIEffectManager::Instance()
{
    static const auto instance = make<UIEffectManager>();
    return *instance;
}

void UIEffectManager::LoadUIEffect(const Ref<UIEffectParam>& effectParam)
{
    const Text name = effectParam->effectName;
    const Ref<Object> effect = effDic.get(name) ? effDic.get(name) : unUseEffDic.get(name);
    if (!effect)
        return await(effectParam);
    // This is checked before the maps change, so that an unused effect stays in unUseEffDic, where
    // UnloadEff can drop it, when no copy is made.
    if (!effectParam->parentTf)
        return LoggerHelper::Warning("已有资源加载UI特效参数父对象为空！！！ " + name);
    unUseEffDic.remove(name);
    effDic.set(name, effect);
    DoComplete(effectParam);
}

void UIEffectManager::await(const Ref<UIEffectParam>& effectParam)
{
    const Text name = effectParam->effectName;
    // Only the first request for a name starts a load. If two more come before it ends, they join
    // the list, and one load serves all three.
    if (const auto* waiting = effParamDic.find(name))
        return waiting->add(effectParam);
    effParamDic.set(name, {effectParam});
    const auto failed = [this, name] {
        const List<Ref<UIEffectParam>> waiting = effParamDic.get(name);
        effParamDic.remove(name);  // so that the next request loads the effect again
        for (const Ref<UIEffectParam>& request : waiting)
            request->failedAction();
    };
    Global::netload->LoadGameAsset(name, {this, &UIEffectManager::LoadCompleted}, name, {}, false,
                                   true, InterSource::StaticData::SourceLoderType::EFECT, failed);
}

void UIEffectManager::LoadCompleted(const Value& retVal, const Value& param)
{
    const auto effect = retVal.to<Ref<Object>>();
    const Text name = param.is<Text>() ? param.to<Text>() : Text();
    const List<Ref<UIEffectParam>> waiting = effParamDic.get(name);
    // The list is taken out even if the load brought nothing. If it stayed, await would add later
    // requests to it and start no new load.
    effParamDic.remove(name);
    if (!effect) {
        LoggerHelper::Error("加载UI特效出错！！！");
        return LoggerHelper::Error("找不到特效资源：" + name);
    }
    if (name.empty())
        return LoggerHelper::Error("加载UI特效名为空！！！");

    for (const Ref<UIEffectParam>& request : waiting) {
        if (!request)
            LoggerHelper::Error("加载UI特效参数为空！！！");
        else if (!request->parentTf)
            LoggerHelper::Warning("加载UI特效参数父对象为空！！！ " + name);
        else {
            // The effect is kept only once a request with a living parent is found. If all parents
            // have gone meanwhile, it doesn't enter the map.
            effDic.set(name, effect);
            guard(name, [&] { DoComplete(request); });
        }
    }
}

void UIEffectManager::DoComplete(const Ref<UIEffectParam>& effectParam)
{
    const Text name = effectParam->effectName;
    const auto copy = Game::copyForInterface(effDic.get(name).as<Node>());
    if (!copy)
        return;
    copy->setName(name);
    const bool needDelay =
        SetUICenterSprite(copy, effectParam->uiCenterSprite, effectParam->isUseShardedMat);
    // The controller is added while the copy can still be seen. Below a hidden parent it would
    // never be created, and couldn't tell when the copy is destroyed.
    SetController(copy, name, needDelay);
    copy->setParent(effectParam->parentTf);
    copy->setLocalScale({1, 1, 1});
    copy->setLocalPosition({});
    // The copy is counted before the callback runs, because the callback may destroy it at once,
    // as UIEffectNode does with a late copy, and ClearUIEffect then needs the count.
    ++effCount[name];
    effectParam->loadDoneAction(copy);
}

bool UIEffectManager::SetUICenterSprite(const Ref<Node>& copy, const Ref<Sprite>& centre,
                                        bool shared)
{
    if (!copy || !centre)
        return false;
    // If the effect brings its own RenderQueueBySprite, that one is used instead of a second.
    auto order = copy->below<RenderQueueBySprite>(true);
    if (!order)
        order = copy->add<RenderQueueBySprite>();
    order->useSharedMaterial = shared;
    order->SetRenderAction(centre);
    // The order depends on the sprite's panel. Without one, the result true makes Init call
    // DelayRefresh after 0.1 seconds.
    if (!centre->panel())
        return true;
    order->ForeceUpdate();
    return false;
}

void UIEffectManager::SetController(const Ref<Node>& copy, const Text& name, bool needDelay)
{
    copy->add<UIEffectController>()->Init(name, needDelay);
}

void UIEffectManager::ClearUIEffect(const Text& name)
{
    int32_t* copies = effCount.find(name);
    // With two copies, the end of the first takes the count from 2 to 1 and changes nothing else;
    // the end of the second takes it to 0 and retires the effect. A name without a count is
    // ignored.
    if (!copies || --*copies > 0)
        return;
    effCount.remove(name);
    if (const Ref<Object> effect = effDic.get(name))
        unUseEffDic.set(name, effect);
    effDic.remove(name);
}

void UIEffectManager::UnloadEff()
{
    unUseEffDic.clear();
}
