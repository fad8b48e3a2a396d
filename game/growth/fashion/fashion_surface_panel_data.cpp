/*
 * Gives the shared page of pieces what differs here: all parts instead of a selection, its own
 * page number and help text, and a button that resets the preview.
 */
#include "growth/fashion/fashion_surface_panel_data.h"

#include "core/global.h"
#include "growth/fashion/fashion_preview.h"
#include "growth/fashion/fashion_system_panel_logic.h"

using LogicLibrary::FashionSystemPanelLogic;

List<int32_t> FashionSurfacePanelData::partsOfPage() const
{
    return fashionLogic()->fashionSurfaceList;
}

int32_t FashionSurfacePanelData::pageNumber() const
{
    return FashionSystemPanelLogic::surfacePage;
}

void FashionSurfacePanelData::HelpClick()
{
    Global::ShowHelp(140);
}

void FashionSurfacePanelData::RefreshClick()
{
    preview->undress();
}
