/*
 * Keeps the list of goods on one market tab filled. list() stores a query and asks for its first
 * page; the answer comes back through CommonLuaMsg() to takePage(), which hands it to the page
 * store, redraws the rows and asks for the next page. The rows hold ids, and each cell looks up
 * its good when it is filled, so a changed record needs no more than a redraw. Requestor() has to
 * choose the tab before Init() and onStart() read it.
 */
#include "economy/auction/market/auction_buy_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/timers.h"
#include "economy/auction/market/auction_item_blueprint_data.h"
#include "economy/auction/market/auction_tag_item_data.h"
#include "economy/auction/shelf/retrieve_switch.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "net/inter_client.h"
#include "net/window_reply.h"
#include "protocol/inter_protocol.h"
#include "tables/global_configDB.h"
#include "ui/kit/long_rows.h"
#include "ui/panels/full_shield_window_msg.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"

using auction::Good;
using enum AuctionUIPanelState;

// An id other than these two leads to the goods on sale.
static AuctionUIPanelState pageOf(const Text& tab)
{
    return tab == "1276" ? PublicPanel : tab == "1277" ? AttentionPanel : BuyPanel;
}

void AuctionBuyPanelData::onCreate()
{
    listen("AuctionLogic_CommonLuaMsg", &AuctionBuyPanelData::CommonLuaMsg);
    listen("AuctionBuyLogic_CloseItemMsgPanel", &AuctionBuyPanelData::hideItemMsgPanel);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &AuctionBuyPanelData::showAnew);
}

// Some of the goods may have gone while another window lay above the page.
void AuctionBuyPanelData::onEnable()
{
    looking.start(keepLooking());
    showAnew();
}

void AuctionBuyPanelData::showAnew()
{
    // Nothing is redrawn while the list is empty or hidden, be it by itself or by a parent node.
    if (!goods.ids().empty() && mItemSV->node()->activeInTree())
        showGoods();
}

void AuctionBuyPanelData::onDestroy()
{
    if (Global::mInterClient)
        Global::mInterClient->LuaMsg("consign", auction::Close, "");
    MsgDispatch::SendMsg("MatItemTip_Close_Tip", {}, true);
    Global::Auction_IsSameClick("");
}

void AuctionBuyPanelData::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    uiPanelState = pageOf(menu->menuUid);
}

void AuctionBuyPanelData::Init(const Value&)
{
    // The order follows AuctionUIPanelState, whose value is the index: AttentionPanel is 1 and
    // takes the second text. There is no text for ShelvePanel, which pageOf() doesn't return.
    constexpr const char* hints[] = {"TIP_AUCTIONBUYPANEL_NOFORSALEITEMS",
                                     "TIP_AUCTIONBUYPANEL_NOATTENTIONITEMS",
                                     "TIP_AUCTIONBUYPANEL_NOPUBLICITYITEMS"};
    const bool isFollowed = uiPanelState == AttentionPanel;
    InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip(hints[int(uiPanelState)]),
                                               mNoItemTips);
    leftBgGo->setActive(!isFollowed);
    Atten_go->setActive(isFollowed);
    search_go->setActive(!isFollowed);
    mSearchInput->setDefaultText(Global::GetTip("TIP_AUCTIONBUYPANEL_DEFAULTTEXT"));
    hideFilters();
    retrieve->covers = {this, &AuctionBuyPanelData::giveWay};
    UIManager::ChangeInternalLayer(mItemMsgPanel, 20, -500);
    if (!isFollowed)
        showTree();
}

// The auction is opened here and not in Init. By now the page that was open before has told the
// server that it closes.
void AuctionBuyPanelData::onStart()
{
    Global::mInterClient->LuaMsg("consign", auction::Open, "");
    if (uiPanelState == AttentionPanel) {
        list({.type = FollowedGoods, .param = ownParam()});
        // This has to follow list(), which hides the hint. The hint then stays until an answer
        // brings goods, as keepLooking() doesn't ask for this list while it is empty.
        return showHint(true);
    }
    list({.type = uiPanelState == BuyPanel ? AllOnSale : AllAnnounced});
}

// Asks again every two seconds while the list is empty, since other players put up goods all the
// time. Only the player himself adds to the list of goods that he follows, so that list isn't asked
// for while it is empty. A short list is asked for again only once a good has left it.
Routine AuctionBuyPanelData::keepLooking()
{
    constexpr int32_t fewGoods = 8;
    for (;;) {
        co_await realSeconds(2);
        if (!mItemSV->node()->activeInTree())
            continue;
        // askPage() leaves the shown goods and the scroll position alone. refresh() forgets the
        // goods and scrolls back to the top, which costs nothing when the list is empty.
        if (isWithin(goods.ids().size(), 1, fewGoods))
            askPage(1);
        else if (goods.ids().empty() && uiPanelState != AttentionPanel)
            refresh();
    }
}

void AuctionBuyPanelData::list(const Query& wanted)
{
    // The query is kept so that later pages and refreshes ask with the same type, parameter and
    // codes.
    query = wanted;
    goods.begin(query.type);
    mTagChildItemSV->node()->setActive(false);
    mItemSV->node()->setActive(true);
    showHint(false);
    showGoods();
    mItemSV->resetPosition();
    askPage(1);
}

void AuctionBuyPanelData::refresh()
{
    // Type 0 means that nothing has been listed yet. While the list's node is switched off, a
    // refresh does nothing either, whether it comes from the button or from keepLooking().
    if (query.type == 0 || !mItemSV->node()->active())
        return;
    goods.forget();
    showGoods();
    mItemSV->resetPosition();
    askPage(1);
}

void AuctionBuyPanelData::askPage(int32_t page)
{
    // Callers may ask for the same page again and again, as fill() does for each unknown cell in
    // view. This check decides whether a request really goes out.
    if (!goods.shallAsk(page))
        return;
    const auto request = make<ConsignmentAuction::CSMsg_Get_Goods_Req>();
    request->iType = query.type;
    request->iPage = page;
    if (query.param > 0)
        request->iTypeParam = query.param;
    request->aConsignmentItemID.addAll(query.codes);
    auction::ask(uiPanelState, auction::ListGoods, request);
}

void AuctionBuyPanelData::showGoods()
{
    showLongRows(mItemParent, mItemBlueprint, goods.ids(),
                 [this](AuctionItemBlueprintData& cell, int64_t id, int32_t place) {
                     fill(cell, id, place);
                 });
}

// Fills a cell that comes into view. If the server hasn't told its good yet, the cell stays empty,
// and the good's page of the list is asked for.
void AuctionBuyPanelData::fill(AuctionItemBlueprintData& cell, int64_t id, int32_t place)
{
    // Both callbacks are set before InitData(), which may already find that the good has gone and
    // arrange for the page to be told.
    cell.chosen = {Ref(this), [this](const Good& good) { chooseGood(good); }};
    cell.gone = {Ref(this), [this](const Good& good) { drop(good); }};
    if (const Good good = auction::find(id))
        return cell.InitData(good, uiPanelState);
    cell.showUnknown();
    // The place in the list gives the page, so scrolling far down asks for the page in view
    // without those between.
    askPage(GoodsPages::pageOf(place));
}

void AuctionBuyPanelData::drop(const Good& good)
{
    // The good leaves the list by its id, and the rows are laid out again to close the gap. The
    // hint appears once the last good has gone.
    goods.remove(auction::idOf(good));
    showGoods();
    showHint(goods.ids().empty());
}

void AuctionBuyPanelData::showHint(bool isShown)
{
    // An empty answer that arrives while the list is switched off must not bring up the hint.
    mNoItemTips->setActive(isShown && mItemSV->node()->active());
}

void AuctionBuyPanelData::ClickRefreshBtn()
{
    constexpr int32_t usualWait = 10;
    const Ref<global_configDB> setting = JsonDB::global_configDBDict.get("global_config");
    const int32_t wait = setting ? BQUtil::ParseInt(setting->_var) : usualWait;
    const int32_t now = TimerManager::GetCurrentTime();
    // With a wait of 10 seconds and the last refresh at 100, a click at 104 is refused, and the
    // player is told to wait 10 + 100 - 104 = 6 seconds.
    if (lastClickRefreshTime != 0 && now - lastClickRefreshTime < wait)
        return Global::Alert("TIP_AUCTIONBUYPANEL_REFRESHCDTIPS", true,
                             wait + lastClickRefreshTime - now);
    // Set only for a click that is let through, so impatient clicks don't prolong the wait.
    lastClickRefreshTime = now;
    refresh();
}

void AuctionBuyPanelData::ShowHelp()
{
    Global::ShowHelp(auction::helpText);
}

// Hides the page while the panel for handing items back covers it. Afterwards the list is asked for
// anew, since the player may have other money to pay with by then.
void AuctionBuyPanelData::giveWay(bool isCovered)
{
    mMainPanel->setActive(!isCovered);
    if (!isCovered)
        refresh();
}

void AuctionBuyPanelData::CommonLuaMsg(const WindowReply& reply)
{
    using namespace ConsignmentAuction;
    // Red points are taken before the check below, so they reach this page no matter which page
    // has asked for something.
    if (const auto wanted =
            reply.as<SCMsg_RunBusinessRedPoint>(auction::window, auction::RedPoints))
        markWanted(wanted);
    if (!auction::isFor(uiPanelState, reply)) {
        // A reply for another page is not used, but it prompts a page that has nothing to show to
        // ask once more.
        if (goods.ids().empty() && mMainPanel->activeInTree())
            refresh();
        return;
    }
    switch (reply.talkid) {
    case auction::Goods: return takePage(reply.as<SCMsg_Goods_Ntfy>(auction::window, reply.talkid));
    case auction::GoodChanged:
    case auction::GoodChangedToo:
        return refill(auction::idOf(reply.as<SCMsg_Good>(auction::window, reply.talkid)));
    case auction::Counts:
        return showCounts(reply.as<SCMsg_Goods_Putaway_Num>(auction::window, reply.talkid));
    case auction::NowFollowed:
    case auction::NoLongerFollowed:
        return refill(auction::keyOf(
            reply.as<CSMsg_Attention>(auction::window, reply.talkid)->dConsignmentItemID));
    case auction::Details:
        return takeDetails(auction::keyOf(
            reply.as<CSMsg_Get_Item_Info>(auction::window, reply.talkid)->dConsignmentItemID));
    }
}

void AuctionBuyPanelData::takePage(const Ref<ConsignmentAuction::SCMsg_Goods_Ntfy>& page)
{
    constexpr int32_t askedAhead = 10;
    // Page 0 stands for single goods and not for a part of the list. Those already listed are
    // redrawn, and none is added.
    if (page->iPage == 0) {
        for (const Good& good : page->goods)
            refill(auction::idOf(good));
        return;
    }
    // An answer that doesn't fit the present list is dropped here, before it can change the goods
    // or ask for further pages.
    if (!goods.isAnswer(*page))
        return;
    if (uiPanelState == AttentionPanel)
        page->iAllNum = page->goods.size();  // the followed goods all come at once
    goods.take(*page);
    showGoods();
    showHint(goods.ids().empty());
    // Each answer asks for the page after it, up to the tenth. With 25 pages, the answer to page 9
    // asks for page 10, but the answer to page 10 asks for nothing, since 11 > min(25, 10). Later
    // pages are asked for by fill() when their cells come into view. With 3 pages the chain ends
    // after the third.
    if (const int32_t next = page->iPage + 1; next <= std::min(goods.pages(), askedAhead))
        askPage(next);
}

void AuctionBuyPanelData::refill(int64_t id)
{
    if (goods.ids().contains(id))
        showGoods();
    // Runs for unlisted goods too, because drop() can take a good off the list while the dialog
    // still offers it.
    closeIfChanged();
}

void AuctionBuyPanelData::showCounts(const Ref<ConsignmentAuction::SCMsg_Goods_Putaway_Num>& counts)
{
    // A kind can have a row in the tree and another in the grid of kinds. Both are searched, and
    // the search goes on after a match so that each row with the code gets the number.
    for (const auto& count : counts->putawayInfo) {
        for (const auto& tag : shownRows<AuctionTagItemData>(table_go))
            for (const auto& kind : shownRows<SmallTagItemData>(tag->grid_grid))
                if (kind->code == count->iType)
                    kind->SetNum(count->iNume);
        for (const auto& kind : shownRows<AuctionTagChildItemData>(mTagChildItemGrid))
            if (kind->code == count->iType)
                kind->SetNum(count->iNume);
    }
}

void AuctionBuyPanelData::markWanted(
    const Ref<ConsignmentAuction::SCMsg_RunBusinessRedPoint>& wanted)
{
    if (uiPanelState != BuyPanel)
        return;
    // A length of 0 clears the red points, whatever the list of types holds.
    for (const auto& tag : shownRows<AuctionTagItemData>(table_go))
        tag->UpdateRedPoint(wanted->iListLen == 0 ? List<int32_t>() : wanted->iType);
}
