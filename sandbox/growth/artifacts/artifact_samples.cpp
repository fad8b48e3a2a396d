#include "sandbox/growth/artifacts/artifact_samples.h"

#include "growth/artifacts/artifact_system_logic.h"
#include "messages/Shenqi.h"
#include "sandbox/samples/held_items.h"
#include "sandbox/samples/windows.h"

namespace {

using ArtifactLogic = LogicLibrary::ArtifactSystemLogic;

constexpr int32_t firstPlace = -100;

// A character with some artifacts, one of them worn.
void enterWithArtifacts()
{
    WindowSamples::enterAs(200);
    Sample::learnItems();
    constexpr HeldItem items[] = {{firstPlace, 500001}, {0, 500000}, {1, 500001},  {2, 500001},
                                  {3, 510000},          {4, 600000}, {5, 8411, 9}, {6, 8401, 9}};
    holdItems(items);
}

}

void ArtifactSamples::buildartifactpanel()
{
    enterWithArtifacts();
    openPanel("buildartifactpanel");
}

void ArtifactSamples::godsoldierpanel()
{
    enterWithArtifacts();
    openPanel("godsoldierpanel");
}

void ArtifactSamples::holydevicepanel()
{
    enterWithArtifacts();
    openPanel("holydevicepanel");
}

void ArtifactSamples::recastartifactpanel()
{
    enterWithArtifacts();
    openPanel("recastartifactpanel");
}

void ArtifactSamples::godsoldierupgradepanel()
{
    enterWithArtifacts();
    const auto strengths = make<Shenqi::S_C_StrongData>();
    strengths->data.add(make<Shenqi::StrongStruct>());
    strengths->data[0]->nEquipPos = firstPlace;
    strengths->data[0]->nStrongLevel = 3;
    strengths->data[0]->nCE = 5400;
    ModelManager::Get<ArtifactLogic>()->UpdateGodSoldierStrongData(strengths);
    openPanel("godsoldierupgradepanel");
}

void ArtifactSamples::treasureboxpanel()
{
    enterWithArtifacts();
    openPanel("treasureboxpanel");
    soon([] {
        const auto boxes = make<Shenqi::S_C_BoxPanel>();
        for (const int32_t id : {1, 2, 3}) {
            const auto box = make<Shenqi::BoxStruct>();
            box->nBoxID = id;
            box->nBoxLevel = 4 - id;
            box->nCE = 3000 * id;
            for (int32_t hole = 1; hole <= 4; ++hole) {
                box->holeList.add(make<Shenqi::BoxHoleStuct>());
                box->holeList.back()->nHolePos = hole;
                box->holeList.back()->nBagPos = hole > 2 ? 0 : -1;
            }
            for (const int32_t skill : {3001, 12}) {
                box->skillList.add(make<Shenqi::SkillStruct>());
                box->skillList.back()->nSkillID = skill;
                box->skillList.back()->nSkillLevel = 1;
            }
            boxes->boxList.add(box);
        }
        ModelManager::Get<ArtifactLogic>()->UpdateTreasureBoxPanelData(boxes);
    });
}
