/*
 * Hides a node or an effect when it is enabled and shows it again through a named call delayed by
 * delayTime. Two of the classes use hasPlayed to tell that showing from a fresh one.
 */
#include "core/time/delays.h"

#include "core/scene/transform_helpers.h"

void Delay::onEnable()
{
    if (hasPlayed)
        return;
    node()->setActive(false);
    cancelCalls("DelayFunc");
    callLater("DelayFunc", delayTime);
}

void Delay::DelayFunc()
{
    // Set before the node is shown, because showing it runs onEnable again, which would otherwise
    // hide it anew.
    hasPlayed = true;
    node()->setActive(true);
    // If a parent was hidden meanwhile, the delay begins anew when that is shown.
    hasPlayed = node()->activeInTree();
}

void Delay::onDisable()
{
    hasPlayed = false;
}

void DelayPlayEffect::onCreate()
{
    if (!obj)
        obj = node();
}

void DelayPlayEffect::onEnable()
{
    if (hasPlayed)
        return;
    SceneNodeExpand::BQHide(obj);
    cancelCalls("DelayFunc");
    callLater("DelayFunc", delayTime);
}

void DelayPlayEffect::DelayFunc()
{
    hasPlayed = true;
    SceneNodeExpand::BQShow(obj);
}

void DelayPlayEffect::onDisable()
{
    hasPlayed = false;
    SceneNodeExpand::BQHide(obj);
}

void DelaySelf::onStart()
{
    node()->setActive(false);
    callLater("DelayFunc", delayTime);
}

void DelaySelf::DelayFunc()
{
    node()->setActive(true);
}
