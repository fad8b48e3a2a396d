/*
 * Keeps renderers in step with the drawing order of widgets. The components collect the renderers
 * below their node, then compare the centre's render queue with the one they last took, and pass
 * it on to the materials when it differs. This comparison runs in late frames, or on a signal from
 * the panel or the node's own drawing. SortingLayerController and MaterialChanger instead set a
 * place directly, without a centre.
 */
#include "ui/assets/render_order.h"

#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/render/particles.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"

void RenderQueueByWidget::onEnable()
{
    collect();
}

void RenderQueueByWidget::collect()
{
    if (!delayUpdate)
        return collectNow();
    delayUpateState = true;
    dueTime = Clock::gameTime() + delayUpdateTime;
}

bool RenderQueueByWidget::collectWhenDue()
{
    // A new collect() during the wait moves dueTime, so several calls in a row end in one search.
    if (!delayUpateState || Clock::gameTime() <= dueTime)
        return false;
    collectNow();
    return true;
}

void RenderQueueByWidget::collectNow()
{
    // Forgets the queue taken so far. Otherwise follow() would see no change, and newly found
    // renderers would keep their old queue.
    renderQueue = 0;
    delayUpateState = false;
    rendererList = node()->allBelow<Renderer>(true);
}

bool RenderQueueByWidget::follow(const Ref<Widget>& centre)
{
    // A widget without a draw call has no queue to offer; the last one is kept and no change is
    // reported.
    if (!centre || !centre->drawCall())
        return false;
    const int32_t queue = centre->drawCall()->renderQueue();
    // Stores the new queue and compares the old one: going from 3000 to 3005 gives true, and the
    // next call with 3005 gives false.
    return std::exchange(renderQueue, queue) != queue;
}

void RenderQueueByWidget::sort(Renderer& renderer) const
{
    renderer.sortingLayerName = _sortLayer;
    renderer.sortingOrder = _sortingOrder;
}

void RenderQueueBySprite::SetRenderAction(const Ref<Sprite>& centre)
{
    SetRenderAction(centre, centre->panel(), true);
}

void RenderQueueBySprite::SetRenderAction(const Ref<Sprite>& centre, const Ref<Panel>& parentPanel,
                                          bool panelRender)
{
    // Must come before currentPanel changes, since the handler is removed from the panel stored
    // there.
    RemoveRenderAction();
    centerSprite = centre;
    currentPanel = parentPanel;
    isPanelRender = panelRender;
    hook();
}

void RenderQueueBySprite::hook()
{
    // May be called repeatedly: the flag keeps the handler from being added twice. If no panel is
    // known yet, the next collectNow() tries again.
    if (!isPanelRender || alreadyAddAction)
        return;
    if (!currentPanel && centerSprite)
        currentPanel = centerSprite->panel();
    if (!currentPanel)
        return;
    currentPanel->refreshRenderQueue.add({this, &RenderQueueBySprite::UpdateState});
    alreadyAddAction = true;
}

void RenderQueueBySprite::RemoveRenderAction()
{
    if (std::exchange(alreadyAddAction, false) && currentPanel)
        currentPanel->refreshRenderQueue.remove({this, &RenderQueueBySprite::UpdateState});
}

void RenderQueueBySprite::ForeceUpdate()
{
    collect();
}

void RenderQueueBySprite::collectNow()
{
    RenderQueueByWidget::collectNow();
    hook();
}

// Gives the centre sprite a picture if it has none. Without a picture it would never be drawn, and
// would have no render queue for the renderers to take.
void RenderQueueBySprite::onStart()
{
    if (!centerSprite)
        return Log::error("centerSprite is null!", node());
    if (!centerSprite->atlas()) {
        const Ref<Atlas> atlas = Global::AtlasDic.get("RenderQSCAtlas");
        if (!atlas)
            return;
        centerSprite->setAtlas(atlas);
    } else if (centerSprite->spriteName() != "none")
        return;
    centerSprite->setSpriteName("di");
    // Collecting again resets renderQueue, so the queue is taken afresh once the sprite has had
    // time to be drawn.
    callLater("ForeceUpdate", 0.1f);
}

void RenderQueueBySprite::onLateFrame()
{
    // The frame in which the renderers are collected does not update them; that waits for the next
    // one.
    if (!collectWhenDue() && !isPanelRender)
        UpdateState();
}

void RenderQueueBySprite::onDestroy()
{
    RemoveRenderAction();
}

void RenderQueueBySprite::UpdateState()
{
    if (follow(centerSprite))
        apply(useSharedMaterial);
    else if (_controlShowByRenderQ)
        apply(false);
}

static List<Ref<Material>> ownMaterials(const Ref<Renderer>& renderer)
{
    // Particles have a second material for their trails. It may be none, which apply() checks.
    if (const auto particles = renderer.as<ParticleRenderer>())
        return {particles->trailMaterial, particles->material()};
    return renderer->materials();
}

void RenderQueueBySprite::apply(bool shared)
{
    for (const Ref<Renderer>& renderer : rendererList) {
        if (!renderer || !renderer->sharedMaterial())
            continue;
        if (_controlShowByRenderQ)
            renderer->node()->setActive(renderQueue != 0);
        sort(*renderer);
        for (const auto& material : shared ? renderer->sharedMaterials() : ownMaterials(renderer))
            if (material)
                material->setRenderQueue(renderQueue);
    }
}

void RenderQueueByTexture::EditorUpdate()
{
    collect();
}

void RenderQueueByTexture::onStart()
{
    if (!centerTexture)
        Log::error("centerTexture is null!", node());
}

void RenderQueueByTexture::onLateFrame()
{
    // A delayed search is completed here in both modes; only the update moves to onWillRender().
    if (!collectWhenDue() && !isWillRender)
        UpdateState();
}

void RenderQueueByTexture::onWillRender()
{
    if (isWillRender)
        UpdateState();
}

void RenderQueueByTexture::UpdateState()
{
    if (!follow(centerTexture))
        return;
    for (const Ref<Renderer>& renderer : rendererList)
        if (renderer && renderer->sharedMaterial()) {
            sort(*renderer);
            renderer->sharedMaterial()->setRenderQueue(renderQueue);
        }
}

void SortingLayerController::SetRenderQueue(int32_t renderQueue)
{
    if (renderer() && mRend->sharedMaterial())
        mRend->sharedMaterial()->setRenderQueue(renderQueue);
}

void SortingLayerController::SetRenderLayer(const Text& layer)
{
    if (renderer())
        mRend->sortingLayerName = layer;
}

void SortingLayerController::onStart()
{
    if (mInitData)
        apply();
}

void SortingLayerController::onFrame()
{
    // Clears the request while reading it, so setting mUpdate once applies the values once.
    if (std::exchange(mUpdate, false))
        apply();
}

void SortingLayerController::apply()
{
    SetRenderLayer(mLayer);
    SetRenderQueue(mRenderQueue);
}

const Ref<Renderer>& SortingLayerController::renderer()
{
    // Looks again on later calls as long as no renderer was found.
    if (!mRend)
        mRend = node()->component<Renderer>();
    return mRend;
}

void MaterialChanger::OverrideQueue(const Ref<Material>& material, int32_t plusOrder)
{
    const bool overrides = plusOrder != -1;
    SetKeyword(material, KEYWORD_OVERRIDE_QUEUE, overrides);
    // Counts from the start of the range, not from the current queue, so repeating a call does not
    // add up: 3100 with plusOrder 5 gives 3005, and 3005 gives 3005 again.
    material->setRenderQueue(overrides ? GetStartQueueOrder(material->renderQueue()) + plusOrder
                                       : -1);
}

void MaterialChanger::DefineQuill(const Ref<Material>& material, bool enabled)
{
    SetKeyword(material, KEYWORD_QUILL, enabled);
}

int32_t MaterialChanger::GetStartQueueOrder(int32_t renderQueue)
{
    // Must run from the highest start down, as the first match wins: 2460 gives 2450. Anything
    // below 2000 ends as Background, even a queue under 1000.
    for (const Queue start : {Overlay, Transparent, AlphaTest, Geometry})
        if (renderQueue >= start)
            return start;
    return Background;
}

void MaterialChanger::SetKeyword(const Ref<Material>& material, const Text& keyword, bool enable)
{
    material->setKeyword(keyword, enable);
}
