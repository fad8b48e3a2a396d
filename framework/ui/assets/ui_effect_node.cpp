#include "ui/assets/ui_effect_node.h"

#include "assets/pools/pool_manager.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/widgets/widget.h"
#include "ui/assets/ui_effect_manager.h"
#include "ui/panels/interface_root.h"

void UIEffectNode::SetEffect(const Text& effectName, float delayTime, float intervalTime,
                             float begin_delayTime, bool isScene, const DisposeCallback& callback)
{
    ++turn;
    stopWaits();
    this->callback = callback;
    mInterValTime = intervalTime;
    mDelayTime = delayTime;

    const Ref<InterfaceRoot> root = InterfaceRoot::current();
    node()->setParent(isScene ? root->sceneEffectPanel : root->uiEffectPanel);
    node()->setLocalPosition({});
    node()->setLocalScale({1, 1, 1});
    SceneNodeExpand::BQHideShow(node());

    if (effect && effect->name() == effectName)
        return hideFor(begin_delayTime);
    destroy(std::exchange(effect, nullptr));
    request(effectName, begin_delayTime);
}

void UIEffectNode::request(const Text& effectName, float begin_delayTime)
{
    const auto param = make<UIEffectParam>();
    param->effectName = effectName;
    param->parentTf = node();
    param->uiCenterSprite = node()->component<Sprite>();
    param->loadDoneAction = {Ref(this),
                             [this, asked = turn, begin_delayTime](const Ref<Node>& copy) {
                                 if (asked != turn)
                                     return destroy(copy);
                                 effect = copy;
                                 hideFor(begin_delayTime);
                             }};
    param->failedAction = {Ref(this), [this, asked = turn] {
                               if (asked == turn)
                                   continueCor = InterfaceRoot::current()->startRoutine(endSoon());
                           }};
    UIEffectManager::Instance().LoadUIEffect(param);
}

// Ends an effect that couldn't be loaded, but not before the next frame: the failure may come while
// SetEffect still runs, and its caller has not got the effect yet.
Routine UIEffectNode::endSoon()
{
    co_await nextFrame();
    DestroyNow();
}

// The waits run on InterfaceRoot, which is never hidden, so that an effect in a hidden node also
// comes to its end.
void UIEffectNode::hideFor(float time)
{
    SceneNodeExpand::BQHide(effect);
    if (!node()->activeInTree())
        return DestroyNow();
    continueCor = InterfaceRoot::current()->startRoutine(showAfter(time));
}

Routine UIEffectNode::showAfter(float time)
{
    co_await realSeconds(time);
    if (!effect)
        co_return;
    effect->setActive(true);
    if (!node()->activeInTree())
        DestroyNow();
    else if (mDelayTime > 0)
        disposeTasklet = InterfaceRoot::current()->startRoutine(hideAfterDuration());
}

Routine UIEffectNode::hideAfterDuration()
{
    co_await seconds(mDelayTime);
    if (mInterValTime > 0)
        hideFor(mInterValTime);
    else
        DestroyNow();
}

void UIEffectNode::DestroyNow()
{
    const Ref<Node> holder = node();
    const int32_t ended = ++turn;
    stopWaits();
    destroy(std::exchange(effect, nullptr));
    guard("the end of an effect", std::exchange(callback, nullptr));
    // The callback may have ended this effect already, or begun the next one with the same node.
    if (turn == ended)
        PoolManager::Instance()->Recycle("UIEffectPool", holder);
}

void UIEffectNode::onDestroy()
{
    stopWaits();
}

void UIEffectNode::stopWaits()
{
    if (!InterfaceRoot::current())
        return;
    InterfaceRoot::current()->stopRoutine(disposeTasklet);
    InterfaceRoot::current()->stopRoutine(continueCor);
}
