/*
 * Supplies what the shared page of suits leaves open for the page 套装: its list of suits, its
 * number and event, the wording of a tier, and which buttons are shown. The request for the halo
 * goes out from here, but the base takes the reply and calls tiersChanged again, which renews the
 * caption.
 */
#include "growth/fashion/suits/fashion_suit_panel_data.h"

#include "core/global.h"
#include "engine/templates/furnish.h"
#include "equipment/suits/suit_add_attr_item_data.h"
#include "growth/fashion/fashion_preview.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "growth/fashion/suits/fashion_suit_rows.h"
#include "tables/fashionsuitDB.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::FashionSystemPanelLogic;

List<int32_t> FashionSuitPanelData::suitsOfPage() const
{
    return fashionLogic()->fashionSuitList;
}

int32_t FashionSuitPanelData::pageNumber() const
{
    return FashionSystemPanelLogic::suitPage;
}

const char* FashionSuitPanelData::clickEvent() const
{
    return FashionSystemPanelLogic::FashionLeftSuitItemData_ItemClick;
}

void FashionSuitPanelData::showTier(SuitAddAttrItemData& row, int32_t pieces, const Text& attribute,
                                    const Text& value)
{
    // The number of pieces is part of the sentence, so the title is hidden and the description
    // takes its place. Init still needs the number, because RefreshAttrMsg compares the row's
    // title with the active count.
    row.Init(pieces, Global::GetTip("F_S_P_D_11369", pieces, attribute, value), 0);
    row.title_lbl->node()->setActive(false);
    row.desp_lbl->node()->setLocalPosition(row.title_lbl->node()->localPosition());
    row.desp_lbl->setSize(270, 40);
    row.desp_lbl->setOverflow(Overflow::Shrink);
}

// The suit can be worn only when all of its tiers are active.
void FashionSuitPanelData::tiersChanged()
{
    allTip_lbl->setText(IsActive ? "" : Global::GetTip(FashionSystemPanelLogic::SuitTip));
    activeAttr_btn->setActive(!IsActive);
    dressSuit_btn->setActive(IsActive);
    // The halo's button needs a suit that has a halo, besides active tiers.
    dressEffect_btn->setActive(IsActive && chosen->db->_halo_avata > 0);
    setCaption(dressEffect_btn, Global::GetTip(State < 1 ? "F_S_P_3" : "F_S_P_D_11371"));
}

void FashionSuitPanelData::DressEffectClick()
{
    // beginDeed also fails without a chosen suit, so `chosen` can be read after it.
    if (beginDeed())
        fashionLogic()->ReqDressHalo(chosen->db->_id);
}

void FashionSuitPanelData::HelpClick()
{
    Global::ShowHelp(142);
}

void FashionSuitPanelData::AllClick()
{
    UIManager::Open("fashionallattrpanel");
}

void FashionSuitPanelData::RefreshClick()
{
    preview->undress();
}
