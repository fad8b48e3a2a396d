/*
 * Opens the notice of a received flower from a message filled by hand, so no gift has to be made
 * first. The items are learned before the panel opens, as the message names one.
 */
#include "sandbox/social/gifts/flower_samples.h"

#include "messages/CommonSpace.h"
#include "messages/FlowerSystem.h"
#include "ui/panels/ui_manager.h"

static constexpr int32_t female = 201, giverLevel = 96, bunch = 7902;

void FlowerSamples::flowernotifypanel()
{
    learnItems();
    const auto notice = make<FlowerSystem::S_C_InformReceIcon>();
    notice->PlayerInfo = make<CommonSpace::PlayerFacadeInfo>();
    notice->PlayerInfo->strRoleName = "苏晚晴";
    notice->PlayerInfo->nGender = female;
    notice->PlayerInfo->nJob = 101;
    notice->PlayerInfo->nLevel = giverLevel;
    notice->nItemId = bunch;
    UIManager::Open("flowernotifypanel", notice);
}
