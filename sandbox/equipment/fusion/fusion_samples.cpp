/*
 * Opens the fusion pages and single rows of them with a prepared character, so that they can be
 * looked at. Most samples first call enterWithFusionGoods, which creates the character and fills
 * his bag, and only then open their panel.
 */
#include "sandbox/equipment/fusion/fusion_samples.h"

#include "core/global.h"
#include "equipment/fusion/selection_rows.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "sandbox/samples/held_items.h"
#include "sandbox/samples/windows.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"

static void enterWithFusionGoods()
{
    // Each entry is a position, a type and a count. Negative positions are worn.
    constexpr HeldItem goods[] = {{0, 7611, 17},      {1, 7601, 12},      {2, 20303, 1},
                                  {-3602, 300102, 1}, {-3604, 300202, 1}, {10000, 300301, 1},
                                  {10001, 300302, 1}, {10002, 300101, 1}, {3, 30405, 1},
                                  {4, 40405, 1},      {5, 50405, 1},      {6, 5004, 12}};
    // This has to come first, because the lines below change the main character.
    WindowSamples::enterAs(90);
    Global::mInterClient->mMainCharacter->mBagBasicSize = 100;
    for (const int32_t id : {200, 410})
        Global::mInterClient->mMainCharacter->mPlayerSystemLevelDic.set(id, 3);
    holdItems(goods);
}

void FusionSamples::upequippanel()
{
    godequippanel();
}

void FusionSamples::godequippanel()
{
    constexpr int32_t swordsman = 100;
    enterWithFusionGoods();
    // The job is set before the panel opens, so that the page is built for it.
    Global::mInterClient->mMainCharacter->mJob = swordsman;
    SystemOpenUtil::OpenPanel(1301);
}

void FusionSamples::materialphaseitem()
{
    open<MaterialPhaseItemData>("materialphaseitem")->InitData("3_4_2", {});
}

void FusionSamples::materialbagitem()
{
    enterWithFusionGoods();
    // Position 2 holds the piece of type 20303 from the goods above.
    open<MaterialBagItemData>("materialbagitem")->SetData(Global::mInterClient->BagItemDic.at(2));
}

void FusionSamples::foursystemequippanel()
{
    enterWithFusionGoods();
    UIManager::Open("foursystemequippanel", ValueMap{{"systemId", 200}, {"modelId", 36001}}, 1000);
}
