/*
 * Fills the client's god power logic with made-up items and a made-up enter message, then opens
 * one panel on it. The data goes in first, so that the panel finds it when it opens.
 */
#include "sandbox/growth/god_powers/god_power_samples.h"

#include "growth/god_powers/god_power_equip_panel_logic.h"
#include "messages/GodPowerEquip.h"
#include "sandbox/samples/held_items.h"
#include "sandbox/samples/windows.h"
#include "ui/panels/ui_manager.h"

namespace {

using PowerLogic = LogicLibrary::GodPowerEquipPanelLogic;

// A character who wears most pieces of the first god power, one of them at +4, and has a better
// staff in his bag.
void enterWithPieces()
{
    WindowSamples::enterAs(200);
    Sample::learnItems();
    // Each entry is a position, an item id and, for stacks, a count. Positions from 18001 on are
    // worn places, while 0 to 3 lie in the bag.
    constexpr HeldItem items[] = {{18001, 400001}, {18002, 400102}, {18003, 400103},
                                  {18005, 400105}, {18009, 400109}, {0, 400201},
                                  {1, 400004},     {2, 8891, 30},   {3, 8892, 9}};
    holdItems(items);
    const auto all = make<GodPowerEquip::S_C_EnterGameSendData>();
    all->nGodPowerValue = 340;
    all->nOpenSystem = {1, 2};
    all->Strengthenlist.add(make<GodPowerEquip::StrengthenNode>());
    all->Strengthenlist[0]->nSystemId = 1;
    all->Strengthenlist[0]->nPos = 18002;
    all->Strengthenlist[0]->nLevel = 4;
    ModelManager::Get<PowerLogic>()->UpdateEnterGameSendData(all);
}

}

void GodPowerSamples::godpowerequipupphasepanel()
{
    enterWithPieces();
    UIManager::Open("godpowerequipupphasepanel", ValueMap{{"systemID", 1}, {"tag", 1}});
}
