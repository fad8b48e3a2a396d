#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "economy/auction/auction_goods.h"
#include "items/chosen_piece.h"

class AuctionBagItemData;
class AuctionSaleRecordItemData;
class AuctionShelveItemData;
class RetrieveSwitch;
namespace engine {
class Grid;
class Label;
class ScrollView;
}

// The tab of the auction in which the player sells. The items of his bag stand at one side, and the
// goods on his shelf at the other.
class AuctionShelvePanelData : public CustomBehavior {
public:
    // Takes the bag position of an item to sell at once, or nothing.
    void Init(const Value& param) override;

    // auction_shelve_panel_data.cpp: the shelf and the bag
    void ReqSaleRecord();
    void CloseSaleRecord();
    void ShowHelpMsg();

    // sale_form.cpp: the form in which one good gets its count and price
    void CloseItemMsg();
    void UpItemEvent();
    void SetUpItemNum();
    void SetUpItemMaxPrice();
    void AddUpItemNum();
    void ReduceUpItemNum();
    void SetMaxUpItemNum();

    Ref<Node> mMainPanel, mNoShelveItemTips;
    Ref<Label> mTitleLab;
    Ref<ScrollView> mShelveItemSV, mEquipItemSV, mRecordItemSV;
    Ref<Grid> mShelveItemGrid, mEquipItemGrid;
    Ref<AuctionShelveItemData> mShelveItem;
    Ref<AuctionBagItemData> mEquipItem;

    Ref<RetrieveSwitch> retrieve;

    Ref<Node> mRecordPanel;
    Ref<Grid> mRecordItemGrid;
    Ref<AuctionSaleRecordItemData> mRecordItem;

    Ref<Node> mShelvePanel, saleIcon_tf;
    Ref<Label> mItemNameLab, mItemNumLab, mMaxPriceLab;

protected:
    void onCreate() override;
    void onStart() override;
    void onDestroy() override;

private:
    void askForShelf();
    Routine keepAsking();
    void CommonLuaMsg(const WindowReply& reply);
    void takeGoods(const Ref<ConsignmentAuction::SCMsg_Goods_Ntfy>& page);
    void takeGood(const Ref<ConsignmentAuction::SCMsg_Good>& good);
    void showShelf();
    void takeOff(const auction::Good& good);
    void showSaleRecords();
    void giveWay(bool isCovered);
    void OnItem();
    void showBag();

    enum class Purpose { Sale, Tip };  // why the details of a good were asked for
    void useDetails(const auction::Good& good, Purpose purpose);

    void showForm(const auction::Item& item, int32_t count, int32_t price);
    void sell(const auction::Item& item);
    void sellAgain(const auction::Good& good);
    bool isNewSale() const { return !mShowItemMsgData; }
    bool isOfferStillThere() const;
    void typed(int32_t number);
    void keypadOpens();
    void changeCount(int32_t count);
    void showEntries();

    List<int64_t> shelf;
    std::map<int64_t, DeedSlot> takingOff;
    int32_t mMaxUpItemNum = 0;  // how many goods the shelf can hold
    bool knowsShelf = false;
    std::optional<int32_t> mInitShowItemPos;
    int32_t mReqRecordTime = 0;  // 0 before the first request
    RoutineSlot asking{this};
    RefreshSlot redraw{this, &AuctionShelvePanelData::showBag};
    int64_t awaitedDetails = 0;
    Purpose awaitedFor = Purpose::Tip;

    // What the form sells: a piece of the bag, or a good of the shelf that is put on sale again.
    auction::Good mShowItemMsgData;
    ChosenPiece offered;
    int32_t mUpItemTypeId = 0, mUpItemZipNum = 0;
    int32_t mSystemMinPrice = 0;  // the lowest price for one piece
    int32_t saleCount = 0, salePrice = 0;
    enum class Entry { None, Count, Price };
    // What the keypad fills now, and what it will fill when it opens next.
    Entry mSetNumkeyState = Entry::None, opening = Entry::None;
};
