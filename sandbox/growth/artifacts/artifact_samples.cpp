/*
 * Shows the page for strengthening god soldiers with a fixed set of items and one strengthened
 * place, without playing through the steps that lead there.
 */
#include "sandbox/growth/artifacts/artifact_samples.h"

#include "growth/artifacts/artifact_system_logic.h"
#include "messages/Shenqi.h"
#include "sandbox/samples/held_items.h"
#include "sandbox/samples/windows.h"

namespace {

using ArtifactLogic = LogicLibrary::ArtifactSystemLogic;

// Worn places have negative positions, while the bag starts at 0.
constexpr int32_t firstPlace = -100;

// A character with some artifacts, one of them worn.
void enterWithArtifacts()
{
    WindowSamples::enterAs(200);
    Sample::learnItems();
    // Each entry gives position and item, and the last two also an amount.
    constexpr HeldItem items[] = {{firstPlace, 500001}, {0, 500000}, {1, 500001},  {2, 500001},
                                  {3, 510000},          {4, 600000}, {5, 8411, 9}, {6, 8401, 9}};
    holdItems(items);
}

}

void ArtifactSamples::godsoldierupgradepanel()
{
    enterWithArtifacts();
    const auto strengths = make<Shenqi::S_C_StrongData>();
    strengths->data.add(make<Shenqi::StrongStruct>());
    // This is the place of the worn item above, so the strength belongs to something that is
    // there.
    strengths->data[0]->nEquipPos = firstPlace;
    strengths->data[0]->nStrongLevel = 3;
    strengths->data[0]->nCE = 5400;
    // The model gets its data before the panel opens, so the panel can find it from the start.
    ModelManager::Get<ArtifactLogic>()->UpdateGodSoldierStrongData(strengths);
    openPanel("godsoldierupgradepanel");
}
