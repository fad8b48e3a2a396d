#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "economy/auction/market/auction_category.h"
#include "economy/auction/market/goods_pages.h"

class AuctionItemBlueprintData;
class AuctionTagChildItemData;
class AuctionTagItemData;
class DropDown;
class RetrieveSwitch;
namespace engine {
class Grid;
class Label;
class ScrollView;
class Table;
class TextInput;
}
struct auction_tag_defDB;

// Three tabs of the auction: the goods on sale, those that are announced, and those that the player
// follows.
class AuctionBuyPanelData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void Init(const Value& param) override;

    // auction_buy_panel_data.cpp: the list of goods
    void ClickRefreshBtn();
    void ShowHelp();

    // goods_search.cpp: the choice of what is listed
    void StartSearch();
    void SearchInputSubmit();

    // buy_out.cpp: the dialog in which a good is bought
    void ShowItemMsgPanel(const auction::Good& good);
    void CloseItemMsgPanel();
    void ShowItemTips(int64_t consignId);  // shows the usual tip of the good's item
    void ReqMaxPriceGet();

    AuctionUIPanelState uiPanelState = AuctionUIPanelState::BuyPanel;

    Ref<Node> mMainPanel, leftBgGo, Atten_go, search_go, mNoItemTips;
    Ref<ScrollView> mItemSV;
    Ref<Grid> mItemParent;
    Ref<AuctionItemBlueprintData> mItemBlueprint;

    Ref<ScrollView> mTagScrollView, mTagChildItemSV;
    Ref<Table> table_go;
    Ref<AuctionTagItemData> mTagItemBlueprint;
    Ref<Grid> mTagChildItemGrid;
    Ref<AuctionTagChildItemData> mTagChildItemBlueprint;
    Ref<DropDown> quality, phase;
    Ref<TextInput> mSearchInput;

    Ref<RetrieveSwitch> retrieve;

    Ref<Node> mItemMsgPanel, goodIcon_tf;
    Ref<Label> mItemMsgNameLab, mItemMsgPrice;

protected:
    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    void onDestroy() override;

private:
    struct Query {
        int32_t type = 0, param = 0;  // a param of 0 isn't sent
        List<double> codes;
    };
    enum QueryType { AllOnSale = 101, FollowedGoods, AllAnnounced, SeveralKinds, OneKind = 200 };

    void list(const Query& wanted);
    void refresh();
    void askPage(int32_t page);
    void showGoods();
    // Shows the known goods again. Some may have gone, or the player may have more or less money.
    void showAnew();
    void fill(AuctionItemBlueprintData& cell, int64_t id, int32_t place);
    void drop(const auction::Good& good);
    Routine keepLooking();
    void showHint(bool isShown);
    void giveWay(bool isCovered);

    void CommonLuaMsg(const WindowReply& reply);
    void takePage(const Ref<ConsignmentAuction::SCMsg_Goods_Ntfy>& page);
    void refill(int64_t id);
    void showCounts(const Ref<ConsignmentAuction::SCMsg_Goods_Putaway_Num>& counts);
    void markWanted(const Ref<ConsignmentAuction::SCMsg_RunBusinessRedPoint>& wanted);

    int32_t ownParam() const;
    void showTree();
    void chooseTag(const Ref<AuctionTagItemData>& tag);
    void listKinds(const std::vector<AuctionCategory>& kinds);
    void askCounts(const std::vector<AuctionCategory>& kinds);
    void chooseKind(const AuctionCategory& kind);
    void markChosen(const Text& tag, int32_t kind);
    void offerFilters(const AuctionCategory& kind);
    void offerFilter(DropDown& list, int32_t& chosen, const List<int32_t>& values,
                     const std::function<Text(int32_t)>& words);
    void hideFilters();
    void filter();

    void chooseGood(const auction::Good& good);
    void takeDetails(int64_t id);
    void offerOrShow(const auction::Good& good);
    void closeIfChanged();
    void hideItemMsgPanel();

    GoodsPages goods;
    Query query;
    int32_t lastClickRefreshTime = 0;            // 0 before the first refresh
    int32_t chosenQuality = 0, chosenPhase = 0;  // 0 for any
    RoutineSlot looking{this};

    auction::Good mShowMsgItemData;  // the good that the dialog offers, for offeredPrice
    int32_t offeredPrice = 0;
    int64_t awaitedDetails = 0;  // the tapped good whose details are on their way, or 0
};
