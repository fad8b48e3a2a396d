#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "economy/auction/auction_goods.h"
#include "items/chosen_piece.h"

class AuctionBagItemData;
namespace engine {
class Grid;
class Label;
class ScrollView;
}
struct ChangedItem;

// The panel 回收, in which the player hands items back for a fixed price each. The items of his bag
// stand at the left, the chosen ones at the right. The panel covers the page of the auction that
// opens it.
class AuctionRetrievePanelData : public CustomBehavior {
public:
    void ReqRetrieveItem();

    Ref<AuctionBagItemData> mBagItem;
    Ref<ScrollView> mBagItemSV, mRetrieveItemSV;
    Ref<Grid> mBagItemGrid, mRetrieveItemGrid;
    Ref<Label> mMoneyLab;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void redraw();
    void showItems(const Ref<Grid>& grid, const List<auction::Item>& items, const Text& caption);
    void move(const auction::Item& item);
    void showTip(const auction::Item& item, const Text& caption);
    void OnItem(const ChangedItem& change);
    void CommonLuaMsg(const WindowReply& reply);

    std::map<int32_t, ChosenPiece> chosen;  // by position in the bag
    DeedSlot handingBack;
    RefreshSlot refresh{this, &AuctionRetrievePanelData::redraw};
};
