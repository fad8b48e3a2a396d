/*
 * Fills the gods' panel logic with messages built by hand and then opens one of two battle
 * windows. Slot 1 and its god are reported first, then the god's growth, and the window comes last
 * so that it opens on filled data.
 */
#include "sandbox/growth/gods/gods_samples.h"

#include "growth/gods/gods_system_panel_logic.h"
#include "messages/GodsSystem.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

namespace {

void winOne()
{
    const auto list = make<GodsSystem::S_C_OpenGodsPanel>();
    list->godsList.add(make<GodsSystem::GodsData>());
    // The shared 1 is both the god's id and the state of a god already won.
    list->godsList[0]->nId = list->godsList[0]->nState = 1;
    list->godsList[0]->nStar = 2;
    list->godsList[0]->nLevel = 3;
    list->godsList[0]->nCE = 6400;
    ModelManager::Get<LogicLibrary::GodsSystemPanelLogic>()->ReceiveOpenGodsPanel(list);
}

void enterWithGods()
{
    WindowSamples::enterAs(200);
    Sample::learnItems();
    const auto slots = make<GodsSystem::S_C_OnEnterGodsState>();
    slots->list.add(make<GodsSystem::BattleData>());
    slots->list[0]->nPosId = slots->list[0]->nGodsId = 1;
    ModelManager::Get<LogicLibrary::GodsSystemPanelLogic>()->ReceiveOnEnterGodsState(slots);
    winOne();
}

}

void GodsSamples::godssystemgobattlepanel()
{
    enterWithGods();
    UIManager::Open("godssystemgobattlepanel", {}, 2000);
}

void GodsSamples::godssystemgobattleselectpanel()
{
    enterWithGods();
    UIManager::Open("godssystemgobattleselectpanel", 1, 2000);
}
