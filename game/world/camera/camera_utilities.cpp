/*
 * Small helpers around cameras: they announce when the game camera is hidden or shown, switch a
 * node off and on as it comes into view, and draw renderers after a camera's effects.
 */
#include "world/camera/camera_utilities.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/render/renderer.h"
#include "engine/scene/camera.h"

void HideGameCamera::onEnable()
{
    MsgDispatch::SendMsg(LocalMsgType::GAME_CAMERA_SHOW, false);
}

void HideGameCamera::onDisable()
{
    MsgDispatch::SendMsg(LocalMsgType::GAME_CAMERA_SHOW, true);
}

void CheckIfInCamera::onVisible(bool visible)
{
    // An inactive node leaves isInCamera unchanged. From unseen, the calls true, true, false, true
    // get past this test at the first and the fourth.
    if (!node()->active() || std::exchange(isInCamera, visible) || !visible)
        return;
    node()->setActive(false);
    node()->setActive(true);
}

void RenderAfterPostEffect::StartRender(const Ref<Camera>& camera)
{
    EndRender();
    cachedCamera = camera;
    targetRenderers = node()->allBelow<Renderer>();
    if (!camera || targetRenderers.empty())
        return;
    commandBuffer = make<CommandList>();
    for (const Ref<Renderer>& renderer : targetRenderers)
        commandBuffer->draws.add({renderer, renderer->sharedMaterial()});
    camera->commandsAfterEffects.add(commandBuffer);
}

void RenderAfterPostEffect::EndRender()
{
    if (commandBuffer && cachedCamera)
        cachedCamera->commandsAfterEffects.remove(commandBuffer);
    commandBuffer = nullptr;
}

// The camera may outlive this node, and would keep the draws of its renderers.
void RenderAfterPostEffect::onDestroy()
{
    EndRender();
}
