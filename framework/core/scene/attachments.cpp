/*
 * Ties nodes together in two ways. TransformConnect moves its target under another panel and then
 * copies position and state to it, so target and toPanel must be set before onCreate.
 * AttachTransform makes one node a real child of another and resets its local placement in each
 * late frame.
 */
#include "core/scene/attachments.h"

#include "core/scene/transform_helpers.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/tweener.h"

void TransformConnect::onCreate()
{
    target->setParent(toPanel->node(), true);
    // A rotation tween left on the target would go on turning it.
    if (const Ref<RotationTween> tween = target->component<RotationTween>())
        destroy(tween);
}

void TransformConnect::onEnable()
{
    SceneNodeExpand::BQShow(target);
}

void TransformConnect::onFrame()
{
    // The target can be gone before this component is.
    if (!target)
        return;
    target->setPosition(node()->position());
    if (copyAngles)
        target->setLocalEuler(node()->localEuler());
}

void TransformConnect::onDisable()
{
    SceneNodeExpand::BQHide(target);
}

void TransformConnect::onDestroy()
{
    if (target)
        destroy(target);
}

void AttachTransform::onEnable()
{
    const Ref<Node> parent = node()->parent();
    if (!parent)
        return;
    // Looked up anew at each enabling; if either name finds nothing, the late frame does nothing.
    self = parent->find(selfName);
    followTarget = parent->find(followTargetName);
    if (self && followTarget)
        self->setParent(followTarget);
}

void AttachTransform::onLateFrame()
{
    if (!self || !followTarget)
        return;
    // Overrides whatever else moved the node earlier in the frame.
    self->setLocalPosition({});
    self->setLocalEuler(rotateOffset);
    self->setLocalScale({1, 1, 1});
}
