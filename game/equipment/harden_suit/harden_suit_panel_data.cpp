/*
 * Hooks up the close button when the panel is created and leaves its contents to methods that are
 * empty here.
 */
#include "equipment/harden_suit/harden_suit_panel_data.h"

#include "core/global.h"
#include "engine/widgets/events.h"
#include "engine/widgets/scroll.h"
#include "ui/panels/ui_manager.h"

void HardenSuitPanelData::onCreate()
{
    AddUIListeners();
    AddListeners();
    InitSuitDBData();
}

void HardenSuitPanelData::onDestroy()
{
    RemoveListeners();
}

// The parameter isn't read. Resetting the scroll view keeps a panel that is shown again from
// starting at its last position.
void HardenSuitPanelData::Init(const Value&)
{
    panel_sv->resetPosition();
}

void HardenSuitPanelData::AddUIListeners()
{
    close_btn->events().click = {this, &HardenSuitPanelData::CloseClick};
}

void HardenSuitPanelData::AddListeners() {}

void HardenSuitPanelData::InitSuitDBData() {}

void HardenSuitPanelData::RemoveListeners() {}

void HardenSuitPanelData::CloseClick()
{
    UIManager::Close("hardensuitpanel");
}

void HardenSuitPanelData::PlaySound()
{
    Global::OpenCloseSound();
}
