/*
 * Gives the shared pieces page its parts, number and title, and chooses a part at once instead of
 * waiting for the red points.
 */
#include "growth/fashion/fashion_illusion_panel_data.h"

#include "core/global.h"
#include "growth/fashion/fashion_rows.h"
#include "growth/fashion/fashion_system_panel_logic.h"

using LogicLibrary::FashionSystemPanelLogic;

void FashionIllusionPanelData::onStart()
{
    // Must come first, since the base makes the rows that partRow searches. An openIndex of 0
    // finds the first row.
    FashionPiecesPage::onStart();
    goToPart(partRow(openIndex));
}

List<int32_t> FashionIllusionPanelData::partsOfPage() const
{
    return fashionLogic()->fashionIllusionList;
}

int32_t FashionIllusionPanelData::pageNumber() const
{
    return FashionSystemPanelLogic::illusionPage;
}

void FashionIllusionPanelData::partChosen(const FashionLeftItemData& part)
{
    titleName_lbl->setText(part.typeName_lbl->text());
}

void FashionIllusionPanelData::HelpClick()
{
    Global::ShowHelp(141);
}
