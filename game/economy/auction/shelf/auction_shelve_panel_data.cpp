/*
 * Runs the page on which the player sells: his shelf, the items that he may sell and the records
 * of his sales. onStart opens the auction and asks for the shelf, and the replies arrive in
 * CommonLuaMsg. Goods pass from there through takeGoods and takeGood into `shelf`, which holds
 * only ids; the goods themselves are looked up with auction::find. Whatever needs the details of
 * an item goes through useDetails, which asks the server first if they aren't known yet.
 */
#include "economy/auction/shelf/auction_shelve_panel_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/time/timers.h"
#include "economy/auction/shelf/auction_bag_item_data.h"
#include "economy/auction/shelf/auction_sale_record_item_data.h"
#include "economy/auction/shelf/auction_shelve_item_data.h"
#include "economy/auction/shelf/retrieve_switch.h"
#include "engine/widgets/label.h"
#include "equipment/common/forge_page.h"
#include "items/tips/item_tip.h"
#include "net/inter_client.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "tables/auction_tag_defDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/long_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"

using auction::Good;
using auction::Item;
using InterMsg::InterItemDef;

static constexpr AuctionUIPanelState page = AuctionUIPanelState::ShelvePanel;

void AuctionShelvePanelData::onCreate()
{
    listen("AuctionLogic_CommonLuaMsg", &AuctionShelvePanelData::CommonLuaMsg);
    listen("Numkeyboard_CompleteEnter", &AuctionShelvePanelData::typed);
    listen(LocalMsgType::NUM_KEY_BOARD, &AuctionShelvePanelData::keypadOpens);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &AuctionShelvePanelData::OnItem);
    InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("A_S_P_2"), mNoShelveItemTips);
}

void AuctionShelvePanelData::onDestroy()
{
    // A tip opened from this page would otherwise stay on the screen after the page is gone.
    MsgDispatch::SendMsg("MatItemTip_Close_Tip", {}, true);
}

void AuctionShelvePanelData::Init(const Value& param)
{
    // The position of an item that shall be offered as soon as the page opens. showBag uses it
    // once.
    if (param)
        mInitShowItemPos = numberIn(param);
    // Row 1 supplies the limit that showShelf puts into the title beside the number of goods.
    mMaxUpItemNum = JsonDB::Get_auction_tag_defDB(1)->_max_num;
    retrieve->covers = {this, &AuctionShelvePanelData::giveWay};
    for (const Ref<Node>& dialog : {mShelvePanel, mRecordPanel})
        UIManager::ChangeInternalLayer(dialog, 20, -500);
}

// The auction is opened here and not in Init. By now the page that was open before has told the
// server that it closes.
void AuctionShelvePanelData::onStart()
{
    Global::mInterClient->LuaMsg("consign", auction::Open, "");
    redraw.request();
    askForShelf();
    asking.start(keepAsking());
}

// Asks for page 1, with which takeGoods starts the shelf anew. So asking several times doesn't
// list a good twice.
void AuctionShelvePanelData::askForShelf()
{
    const auto request = make<ConsignmentAuction::CSMsg_Get_Goods_Req>();
    request->iPage = 1;
    auction::ask(page, auction::ListGoods, request);
}

// Repeats the request every two seconds until a page of the shelf has come. It waits first,
// because onStart has just asked.
Routine AuctionShelvePanelData::keepAsking()
{
    for (;;) {
        co_await realSeconds(2);
        if (knowsShelf)
            co_return;
        askForShelf();
    }
}

void AuctionShelvePanelData::CommonLuaMsg(const WindowReply& reply)
{
    using namespace ConsignmentAuction;
    if (!auction::isFor(page, reply))
        return askForShelf();
    switch (reply.talkid) {
    case auction::Goods:
        return takeGoods(reply.as<SCMsg_Goods_Ntfy>(auction::window, reply.talkid));
    case auction::Records: return showSaleRecords();
    case auction::Details: {
        const int64_t id = auction::keyOf(
            reply.as<CSMsg_Get_Item_Info>(auction::window, reply.talkid)->dConsignmentItemID);
        // Only the good that was tapped last counts. If the player taps one good and then another,
        // the reply for the first finds a different id in awaitedDetails and does nothing.
        if (const Good good = auction::find(id);
            good && id == awaitedDetails && auction::detailsOf(id))
            useDetails(good, awaitedFor);
        return;
    }
    }
    // All talkids in this range are read as SCMsg_Good, so a message of another type mustn't get a
    // number between these two.
    if (isWithin(reply.talkid, auction::NewOnShelf, auction::BackOnSale)) {
        const Good good = reply.as<SCMsg_Good>(auction::window, reply.talkid);
        // The flag is set on the kept good, since isOnShelf looks there. It must be set before
        // takeGood, which would otherwise take the id off the shelf.
        if (const Good kept = auction::find(auction::idOf(good)))
            kept->iMyGoodFlag = 1;  // only the owner of a good is told of these changes
        // Ends the wait that takeOff began, so that the button works again for this good.
        takingOff[auction::idOf(good)].answered();
        takeGood(good);
    }
}

// Judges the good as it is kept now, not as some message described it. A good that is no longer
// known, or one with a negative state, doesn't belong on the shelf.
static bool isOnShelf(int64_t id)
{
    const Good good = auction::find(id);
    return good && good->iMyGoodFlag == 1 && good->iState >= 0;
}

// The shelf comes in pages from 1 on. Goods that were asked for again by their ids come as page 0.
// A list for the market page, which the player has just left, may still arrive and is left out.
void AuctionShelvePanelData::takeGoods(const Ref<ConsignmentAuction::SCMsg_Goods_Ntfy>& told)
{
    constexpr int32_t ownGoods = 0;
    if (told->iPage > 0 && told->iType != ownGoods)
        return;
    // Page 1 begins the list again, and later pages add to it.
    if (told->iPage == 1)
        shelf.clear();
    // Page 0 brings only single goods, so it doesn't end keepAsking.
    knowsShelf |= told->iPage > 0;
    for (const Good& good : told->goods)
        takeGood(good);
    showShelf();
}

// Brings the shelf in line with the state of one good. An id that is already listed keeps its
// place, so the rows don't jump when a good changes.
void AuctionShelvePanelData::takeGood(const Good& good)
{
    const int64_t id = auction::idOf(good);
    if (!isOnShelf(id))
        shelf.remove(id);
    else if (!shelf.contains(id))
        shelf.add(id);
    showShelf();
}

void AuctionShelvePanelData::showShelf()
{
    // Goods may have changed or gone since they were listed. After this step auction::find gives a
    // good for every id, which InitData needs because it reads the good without a check.
    shelf.removeIf([](int64_t id) { return !isOnShelf(id); });
    showRows(mShelveItemGrid, mShelveItem, shelf, [this](AuctionShelveItemData& row, int64_t id) {
        row.wantsTip = {Ref(this), [this](const Good& good) { useDetails(good, Purpose::Tip); }};
        row.wantsSale = {Ref(this), [this](const Good& good) { useDetails(good, Purpose::Sale); }};
        row.wantsBack = {this, &AuctionShelvePanelData::takeOff};
        row.InitData(auction::find(id));
    });
    mNoShelveItemTips->setActive(shelf.empty());
    mTitleLab->setText(Global::GetTip("A_S_P_L_10581", shelf.size(), mMaxUpItemNum));
}

void AuctionShelvePanelData::takeOff(const Good& good)
{
    const int64_t id = auction::idOf(good);
    // Each good has its own slot, so waiting for the answer about one doesn't block the button of
    // another.
    if (takingOff[id].ask())
        auction::askAbout<ConsignmentAuction::CSMsg_On_Off_Sale>(page, auction::TakeOff, id);
}

// Shows the tip or starts the sale at once if the details are known. Otherwise it notes the good
// and the purpose and asks the server; CommonLuaMsg then calls it again with the same purpose.
void AuctionShelvePanelData::useDetails(const Good& good, Purpose purpose)
{
    const int64_t id = auction::idOf(good);
    const Item item = auction::detailsOf(id);
    // Known details clear the note, so that a late reply for a good tapped earlier doesn't open
    // anything.
    awaitedDetails = item ? 0 : id;
    if (!item) {
        awaitedFor = purpose;
        auction::askAbout<ConsignmentAuction::CSMsg_Get_Item_Info>(page, auction::TellDetails, id);
    } else if (purpose == Purpose::Sale)
        sellAgain(good);
    else if (purpose == Purpose::Tip)
        ItemTip{.item = item, .hidesSources = true}.show();
}

// The items in the bag that the player may sell.

// Returns whether the piece was strengthened or prayed for, and so can't be sold. This concerns
// only the player's own equipment, not that of pets and the like.
static bool isImproved(const Item& item)
{
    return InterItemDef::IsEquip(item->mTypeID) &&
           (item->mSubUpgradeCount > 0 || item->mUpgradeCount > 0 || forgePage::hasPrayed(*item));
}

// An item can be sold if the table gives it a kind of goods and it isn't bound to the player.
static bool isSellable(const Item& item)
{
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(item->mTypeID);
    return row && row->_tag_items_type > 0 &&
           !InterItemDef::CheckItemFlag(item->mItemFlags, InterItemDef::ItemFlag::Bind);
}

void AuctionShelvePanelData::OnItem()
{
    // Only requests a redraw, since one action can change several items.
    redraw.request();
}

void AuctionShelvePanelData::showBag()
{
    // A new sale offers an item of the bag, so its dialog closes when that item is gone. A good
    // that is being sold again doesn't lie in the bag, so its dialog stays.
    if (mShelvePanel->active() && isNewSale() && !isOfferStillThere())
        CloseItemMsg();
    const InterClient& client = *Global::mInterClient;
    const List<Item> items;
    // BagItemDic also has positions outside the bag, which are left out here.
    for (const auto& [position, item, _] : client.BagItemDic)
        if (InterItemDef::IsInBag(position) && isSellable(item) && !isImproved(item))
            items.add(item);
    for (const ItemsByPosition& others : {client.PetItemDic, client.FourSysEquipInBag})
        for (const auto& [position, item, _] : others)
            if (!client.BagItemDic.has(position) && isSellable(item))
                items.add(item);
    showLongRows(mEquipItemGrid, mEquipItem, AuctionBagItemData::withEmptyPlaces(items),
                 [this](AuctionBagItemData& cell, const Item& item) {
                     cell.InitData(item);
                     cell.whenTapped({this, &AuctionShelvePanelData::sell});
                 });
    if (!mInitShowItemPos)
        return;
    for (const Item& item : items)
        if (item->mPosition == *mInitShowItemPos)
            sell(item);
    // Forgotten even if no sellable item lies at that position. Otherwise a later redraw would
    // offer an item that the player hasn't tapped.
    mInitShowItemPos.reset();
}

// The server sends only the new records. The page asks for them again after ten seconds at the
// earliest.
void AuctionShelvePanelData::ReqSaleRecord()
{
    constexpr int32_t ownSales = 1, freshFor = 10;
    const int32_t now = TimerManager::GetCurrentTime();
    // After a request at 1000, a tap at 1009 shows the records already known, and one at 1010 asks
    // again. A time of 0 means that nothing has been asked yet.
    if (mReqRecordTime != 0 && now - mReqRecordTime < freshFor)
        return showSaleRecords();
    mReqRecordTime = now;
    const auto request = make<ConsignmentAuction::CSMsg_Get_Rec_Info>();
    request->iType = ownSales;
    auction::ask(page, auction::ListRecords, request);
}

// Shows the list kept by the client and not the reply, so it serves both a new reply and a tap
// that sends no request.
void AuctionShelvePanelData::showSaleRecords()
{
    const auto& records = Global::mInterClient->mAuctionSaleRecordList;
    if (records.empty())
        return Global::Alert("TIP_AUCTIONSHELVEPANEL_NOSALERECORD", true);
    mRecordPanel->setActive(true);
    showRows(mRecordItemGrid, mRecordItem, records, &AuctionSaleRecordItemData::InitData);
}

void AuctionShelvePanelData::CloseSaleRecord()
{
    mRecordPanel->setActive(false);
}

void AuctionShelvePanelData::ShowHelpMsg()
{
    Global::ShowHelp(auction::helpText);
}

// Called through retrieve->covers. Only the main panel is hidden, and it returns when isCovered is
// false.
void AuctionShelvePanelData::giveWay(bool isCovered)
{
    mMainPanel->setActive(!isCovered);
}
