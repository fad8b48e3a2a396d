#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "economy/auction/market/auction_buy_panel_data.h"
#include "economy/auction/market/auction_tag_item_data.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "tables/auction_tag_defDB.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/drop_down.h"
#include "ui/kit/show_rows.h"

// What the market page lists: all goods, several kinds, one kind with its filters, or one item by
// its name.

// Each page of the auction has its own number for this parameter of a request. The chosen filters
// are added to the number.
int32_t AuctionBuyPanelData::ownParam() const
{
    return uiPanelState == AuctionUIPanelState::BuyPanel ? 1000001 : 1000002;
}

void AuctionBuyPanelData::showTree()
{
    showRows(table_go, mTagItemBlueprint, JsonDB::auction_tag_defDBDict.values(),
             [this](AuctionTagItemData& tag, const Ref<auction_tag_defDB>& row) {
                 tag.InitData(
                     *row, {Ref(this), [this](const AuctionCategory& kind) { chooseKind(kind); }});
                 tag.chosen = {Ref(this), [this, tag = Ref(&tag)] { chooseTag(tag); }};
             });
}

// Unfolds a button of the tree and lists its goods. A second tap folds the button and asks for
// nothing.
void AuctionBuyPanelData::chooseTag(const Ref<AuctionTagItemData>& tag)
{
    const bool wasUnfolded = tag->isUnfolded();
    for (const auto& other : shownRows<AuctionTagItemData>(table_go))
        other->unfold(other == tag && !wasUnfolded);
    table_go->reposition();
    mTagScrollView->resetPosition();
    if (Global::Auction_IsSameClick(tag->name))
        return;

    markChosen(tag->name, 0);
    hideFilters();
    askCounts(tag->categories);
    if (uiPanelState != AuctionUIPanelState::BuyPanel)
        return listKinds(tag->categories);
    Query wanted{.type = SeveralKinds, .param = ownParam()};
    for (const AuctionCategory& kind : tag->categories)
        wanted.codes.add(kind.code);
    list(wanted);
}

void AuctionBuyPanelData::askCounts(const std::vector<AuctionCategory>& kinds)
{
    const auto request = make<ConsignmentAuction::CSMsg_Get_Goods_Putaway_Num>();
    for (const AuctionCategory& kind : kinds)
        request->iType.add(kind.code);
    request->iGetLabelType = uiPanelState == AuctionUIPanelState::BuyPanel ? 1 : 2;
    Global::SendLuaMsg("consign", auction::CountGoods, request);
}

// Announced goods can be listed only one kind at a time, so the page shows the kinds first.
void AuctionBuyPanelData::listKinds(const std::vector<AuctionCategory>& kinds)
{
    mItemSV->node()->setActive(false);
    mTagChildItemSV->node()->setActive(true);
    showHint(false);
    const auto cells = showRows(mTagChildItemGrid, mTagChildItemBlueprint, int32_t(kinds.size()));
    for (int32_t i = 0; i < cells.size(); ++i) {
        const AuctionCategory& kind = kinds[size_t(i)];
        cells[i]->InitData(kind);
        cells[i]->chosen = {Ref(this), [this, kind] { chooseKind(kind); }};
    }
    mTagChildItemSV->resetPosition();
}

void AuctionBuyPanelData::chooseKind(const AuctionCategory& kind)
{
    // The tiles in the middle don't note the tapped kind themselves.
    Global::Auction_IsSameClick(std::to_string(kind.code));
    markChosen("", kind.code);
    offerFilters(kind);
    list({.type = OneKind + kind.code, .param = ownParam()});
}

void AuctionBuyPanelData::markChosen(const Text& tag, int32_t kind)
{
    for (const auto& button : shownRows<AuctionTagItemData>(table_go)) {
        const auto kinds = shownRows<SmallTagItemData>(button->grid_grid);
        bool isAbove = false;
        for (const auto& small : kinds) {
            small->markChosen(kind != 0 && small->code == kind);
            isAbove |= small->code == kind;
        }
        button->markChosen(button->name == tag || isAbove);
    }
}

void AuctionBuyPanelData::StartSearch()
{
    const Text& wanted = mSearchInput->value();
    if (wanted.empty() || wanted == mSearchInput->defaultText())
        return Global::Alert("TIP_AUCTIONBUYPANEL_SEARCHFORTIPS", true);
    Ref<itemdefDB> item;
    for (const auto& [id, row, _] : JsonDB::itemdefDBDict)
        if (row->_name == wanted) {
            item = row;
            break;
        }
    if (!item)
        return Global::Alert("TIP_AUCTIONBUYPANEL_NOITEMSTIPS", true);
    if (item->_tag_items_type == 0)
        return Global::Alert("TIP_AUCTIONBUYPANEL_CANNOTSELLTIPS", true);
    Global::Auction_IsSameClick("");
    markChosen("", 0);
    hideFilters();
    list({.type = item->_item_id, .param = ownParam()});
}

void AuctionBuyPanelData::SearchInputSubmit()
{
    if (!mSearchInput->value().empty())
        StartSearch();
}

namespace {

// Returns the stages in a table's filter. "20|30|40" names each of them, and "20_30" means all from
// 20 to 30.
List<int32_t> phasesOf(const Text& filter)
{
    const List<int32_t> ends = TableText::numbers(filter, '_');
    if (ends.size() != 2)
        return TableText::numbers(filter);
    const List<int32_t> phases;
    for (int32_t phase = ends[0]; phase <= std::min(ends[1], ends[0] + 999); ++phase)
        phases.add(phase);
    return phases;
}

}

// Shows the filters of a kind. The table writes its qualities as "1|2|3&white|green|blue", first
// the numbers and then their names.
void AuctionBuyPanelData::offerFilters(const AuctionCategory& kind)
{
    constexpr int32_t firstByLevel = 20, lastByLevel = 22;
    hideFilters();
    if (const List<Text> lists = TableText::entries(kind.qualities, '&'); lists.size() == 2) {
        const List<int32_t> values = TableText::numbers(lists[0]);
        const List<Text> names = TableText::entries(lists[1]);
        const Text any = Global::GetTip("A_B_P_L_10567");
        offerFilter(*quality, chosenQuality, values, [=](int32_t value) {
            const int32_t place = values.indexOf(value);
            return value == 0 || place >= names.size()
                       ? any
                       : ColorFormatHelper::GetHexColorByQuality(value) + names[place] + "[-]";
        });
    }
    if (const List<int32_t> values = phasesOf(kind.phases); !values.empty()) {
        const bool isByLevel = isWithin(kind.code, firstByLevel, lastByLevel);
        const Text any = Global::GetTip(isByLevel ? "A_B_P_L_10568" : "A_B_P_L_10569");
        const Text unit = Global::GetTip(isByLevel ? "G_10437" : "p_10181");
        offerFilter(*phase, chosenPhase, values,
                    [=](int32_t value) { return value == 0 ? any : std::to_string(value) + unit; });
    }
}

// Fills the list of a filter. Its first entry, 0, takes the filter away.
void AuctionBuyPanelData::offerFilter(DropDown& list, int32_t& chosen, const List<int32_t>& values,
                                      const std::function<Text(int32_t)>& words)
{
    const List<int32_t> offered{0};
    for (const int32_t value : values)
        if (value != 0)
            offered.add(value);
    list.node()->setActive(true);
    list.show(words(0));
    list.offer(offered, words, {Ref(this), [this, &list, &chosen, words](int32_t value) {
                                    chosen = value;
                                    list.show(words(value));
                                    filter();
                                }});
}

void AuctionBuyPanelData::hideFilters()
{
    chosenQuality = chosenPhase = 0;
    for (const auto& list : {quality, phase}) {
        list->CloseClick();
        list->node()->setActive(false);
    }
}

void AuctionBuyPanelData::filter()
{
    list({.type = query.type, .param = ownParam() + 100 * chosenQuality + 10000 * chosenPhase});
}
