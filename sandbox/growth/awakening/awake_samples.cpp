#include "sandbox/growth/awakening/awake_samples.h"

#include "messages/AwakeSysSpace.h"
#include "protocol/records/character.h"
#include "sandbox/equipment/forge_samples.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

static void tellLevel(int32_t level)
{
    const auto state = make<AwakeSysSpace::AwakeData>();
    state->nLv = level;
    Sample::tellReply(77, 1, state);
}

void AwakeSamples::awakepanel()
{
    constexpr int32_t ownFunction = 1137;
    ForgeSamples::enterDressed();
    world::self()->mLevel = 200;
    SystemOpenUtil::OpenPanel(ownFunction);
    soon([] { tellLevel(1); });
}

void AwakeSamples::awakerewardpanel()
{
    ForgeSamples::enterDressed();
    UIManager::Open("awakerewardpanel", ValueMap{{"time", 10}});
    soon([] { tellLevel(2); });
}
