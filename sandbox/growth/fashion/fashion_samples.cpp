/*
 * Opens the fashion panels, and a few dialogs beside them, one for each sample. Samples of
 * different items can share a panel: the first three all show fashionsurfacepanel. Where show with
 * a name isn't used, the sample calls ForgeSamples::enterDressed first and then opens the panel
 * through UIManager.
 */
#include "sandbox/growth/fashion/fashion_samples.h"

#include "growth/portraits/attribute_head_icon.h"
#include "sandbox/equipment/forge_samples.h"
#include "sandbox/items/belongings_server.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

// clang-format off
void FashionSamples::fashionleftitem() { show("fashionsurfacepanel"); }
void FashionSamples::fashionrightitem() { show("fashionsurfacepanel"); }
void FashionSamples::fashionattritem() { show("fashionsurfacepanel"); }
void FashionSamples::fashionallattritem() { show("fashionallattrpanel"); }
void FashionSamples::fashionleftsuititem() { show("fashionsuitpanel"); }
void FashionSamples::suittier() { show("fashionsuitpanel"); }
void FashionSamples::fashionsnatchitem() { show("fashionsnatchpanel"); }
void FashionSamples::fashionperfectestitem() { show("fashionperfectestpanel"); }
void FashionSamples::attributeheadicon() { show("headiconpicker"); }
// clang-format on

void FashionSamples::renamepanel()
{
    ForgeSamples::enterDressed();
    // The panel gets the player's own character as its argument, read after enterDressed has run.
    UIManager::Open("renamepanel", world::self());
}

void FashionSamples::worldleveltip()
{
    ForgeSamples::enterDressed();
    UIManager::Open("worldleveltip");
}

void FashionSamples::attributebuytippanel()
{
    ForgeSamples::enterDressed();
    // The panel gets its offer from here: icon 2 for 200 diamonds.
    const auto offer = make<HeadIconParam>();
    offer->_iconId = 2;
    offer->_propId = sandbox::ItemType::diamonds;
    offer->_needPropNum = 200;
    UIManager::Open("attributebuytippanel", offer);
}
