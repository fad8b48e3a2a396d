/*
 * Scrolls a suit panel to its start when it opens and closes it by its panelName. The strengthened
 * suit also calls its hooks on creation and destruction, listeners before data.
 */
#include "equipment/suits/suit_panels.h"

#include "core/global.h"
#include "engine/widgets/scroll.h"
#include "ui/panels/ui_manager.h"

void SuitPanelData::Init(const Value&)
{
    panel_sv->resetPosition();
}

void SuitPanelData::CloseClick()
{
    UIManager::Close(panelName);
}

void HardenSuitPanelData::onCreate()
{
    AddListeners();
    InitSuitDBData();
}

void HardenSuitPanelData::onDestroy()
{
    RemoveListeners();
}

void HardenSuitPanelData::AddListeners() {}

void HardenSuitPanelData::InitSuitDBData() {}

void HardenSuitPanelData::RemoveListeners() {}
