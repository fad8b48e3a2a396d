/*
 * Shows the awakening's reward window without a fight.
 */
#include "sandbox/growth/awakening/awake_samples.h"

#include "messages/AwakeSysSpace.h"
#include "sandbox/equipment/forge_samples.h"
#include "ui/panels/ui_manager.h"

static void tellLevel(int32_t level)
{
    const auto state = make<AwakeSysSpace::AwakeData>();
    state->nLv = level;
    Sample::tellReply(77, 1, state);
}

void AwakeSamples::awakerewardpanel()
{
    ForgeSamples::enterDressed();
    UIManager::Open("awakerewardpanel", ValueMap{{"time", 10}});
    // The level is told later, so that the window is already open when the reply reaches it.
    soon([] { tellLevel(2); });
}
