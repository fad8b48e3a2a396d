/*
 * Lists the spirit pieces of the bag on the refining page and marks those to decompose. SortBag
 * fills the cells from the sorted pieces, and the four filter buttons go through toggleFilter to
 * setFilter, which marks cells by quality. The marks live in needDecompose, keyed by bag position,
 * and DecomposeClick hands them over. InitBag comes first, since it also lays out the backgrounds.
 */
#include "core/global.h"
#include "equipment/spirit/spirit_equip_item_data.h"
#include "equipment/spirit/spirit_equip_refine_panel_data.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/red_points/red_point_tips_data.h"

using InterMsg::InterItemDef;

namespace spiritBag {

constexpr int32_t cellsAFrame = 10;
// Each value is the highest quality that the filter marks, so purple, which is 3, also takes the
// blue pieces of quality 2. The value 0 means that no filter is on.
enum Filter : int32_t { blue = 2, purple, orange, all };

// Returns the spirit pieces in the bag, the strongest first.
List<Ref<InterMsg::InterItem>> strongestFirst()
{
    // The sort value is computed once for each piece instead of at every comparison. The stable
    // sort keeps equal pieces in bag order.
    std::vector<std::pair<int64_t, Ref<InterMsg::InterItem>>> ranked;
    for (const auto& piece : spiritEquipment()->piecesInBag())
        ranked.emplace_back(spiritEquipment()->GetSortValue(piece), piece);
    std::ranges::stable_sort(ranked, std::greater(), [](const auto& piece) { return piece.first; });
    List<Ref<InterMsg::InterItem>> sorted;
    for (const auto& [power, piece] : ranked)
        sorted.add(piece);
    return sorted;
}

}

void SpiritEquipRefinePanelData::InitBag()
{
    List<int32_t> slots;
    slots.resize(InterItemDef::BagSize());
    // The list only gives the number of backgrounds, so its values don't matter.
    showRows<Node>(bagItemBgTrans_tf, bagBg_go, slots, [](Node&, int32_t) {},
                   {.perFrame = spiritBag::cellsAFrame});
    SortBag();
}

void SpiritEquipRefinePanelData::SortBag()
{
    showRows(bagItemTrans_tf, spiritEquipItem_pref, spiritBag::strongestFirst(),
             [this](SpiritEquipItemData& cell, const Item& piece) {
                 // The worn piece may have changed since the marking. The mark must go before
                 // SetSelect reads it below.
                 if (logic->isWorthMoreThanWorn(piece))
                     needDecompose.remove(piece->mPosition);
                 cell.Init(piece, LogicLibrary::SpiritEquipPanelLogic::SpiritEquipItemType::InBag);
                 cell.SetUpIcon(logic->beatsWorn(piece));
                 cell.SetSelect(needDecompose.has(piece->mPosition));
             },
             {.perFrame = isBagListed ? 0 : spiritBag::cellsAFrame,
              .done = {this, &SpiritEquipRefinePanelData::finishListing}});
    CheckDecompose();
}

// Marks the blue pieces when the page has listed the bag for the first time.
void SpiritEquipRefinePanelData::finishListing()
{
    // Runs after each listing but marks only once, so a later sort doesn't undo the player's
    // choice of filter.
    if (!std::exchange(isBagListed, true))
        BlueQuaSelectClick();
}

bool SpiritEquipRefinePanelData::isListed(int32_t position) const
{
    return std::ranges::any_of(shownRows<SpiritEquipItemData>(bagItemTrans_tf).view(),
                               [position](const Ref<SpiritEquipItemData>& cell) {
                                   const Item piece = cell->GetInterItem();
                                   return piece && piece->mPosition == position;
                               });
}

void SpiritEquipRefinePanelData::CheckDecompose()
{
    constexpr int32_t enoughToDecompose = 11802;
    decomposeEff.show("shengzhuangqianghua_effect", decomposeEff_spr,
                      RedPointTipsData::HasRedPoint(enoughToDecompose));
}

void SpiritEquipRefinePanelData::BlueQuaSelectClick()
{
    toggleFilter(spiritBag::blue);
}

void SpiritEquipRefinePanelData::PurpleQuaSelectClick()
{
    toggleFilter(spiritBag::purple);
}

void SpiritEquipRefinePanelData::OrangeQuaSelectClick()
{
    toggleFilter(spiritBag::orange);
}

void SpiritEquipRefinePanelData::AllQuaSelectClick()
{
    toggleFilter(spiritBag::all);
}

void SpiritEquipRefinePanelData::toggleFilter(int32_t quality)
{
    if (CheckIsAutoRefine())
        return;
    // A second tap on the same button turns its filter off, while another button replaces it:
    // after blue, purple sets the filter from 2 to 3.
    if (filter == quality)
        return ClearSelectState();
    setFilter(quality);
    CheckDecompose();
}

void SpiritEquipRefinePanelData::ClearSelectState()
{
    setFilter(0);
    decomposeEff.hide();
}

// Marks the pieces up to a quality, which are then decomposed together. A piece that is worth more
// than the worn one is never marked, even if the hero can't wear it yet.
void SpiritEquipRefinePanelData::setFilter(int32_t quality)
{
    filter = quality;
    blueSelect_go->setActive(filter == spiritBag::blue);
    purpleSelect_go->setActive(filter == spiritBag::purple);
    orangeSelect_go->setActive(filter == spiritBag::orange);
    allSelect_go->setActive(filter == spiritBag::all);

    // Marks are rebuilt from the cells on show, which is why the first marking waits until the
    // listing is done.
    needDecompose.clear();
    for (const auto& cell : shownRows<SpiritEquipItemData>(bagItemTrans_tf)) {
        const Item piece = cell->GetInterItem();
        const bool isMarked = piece->DB->_quality <= quality && !logic->isWorthMoreThanWorn(piece);
        cell->SetSelect(isMarked);
        // The copy keeps the piece as the player saw it, so a later change of the record can be
        // noticed before decomposing.
        if (isMarked)
            needDecompose.set(piece->mPosition, piece->Clone());
    }
}

void SpiritEquipRefinePanelData::DecomposeClick()
{
    // The callback clears the filter and the marks when the request has been handled, also if
    // nothing was marked.
    if (!CheckIsAutoRefine())
        logic->OneKeyDecomposeSpiritEquip(needDecompose.values(),
                                          {this, &SpiritEquipRefinePanelData::ClearSelectState});
}
