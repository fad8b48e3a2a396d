/*
 * Switches between two rings, of which each call shows one and hides the other, and holds the
 * effect for the red one.
 */
#include "combat/targets/select_target_ring.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"

void SelectTargetRing::onCreate()
{
    listen(LocalMsgType::UPDATE_CHECK_COMPLETE, &SelectTargetRing::LoadSelectMonsterEffect);
}

void SelectTargetRing::ShowRed()
{
    objRed->setActive(true);
    objBlue->setActive(false);
}

void SelectTargetRing::ShowBlue()
{
    objRed->setActive(false);
    objBlue->setActive(true);
}

void SelectTargetRing::LoadSelectMonsterEffect() {}

void SelectTargetRing::LoadEffectDone(const Value& retVal, const Value&)
{
    // The effect is made once, under the red ring, so it is hidden along with it. Later calls, or
    // a result that isn't a node, change nothing.
    if (!selectMonsterGo && retVal.is<Ref<Node>>())
        selectMonsterGo = instantiate(retVal.to<Ref<Node>>(), objRed);
}
