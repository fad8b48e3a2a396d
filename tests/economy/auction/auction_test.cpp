/*
 * Plays a hero at the auction, from the tap on a button to the change in his purse or bag. The
 * tests put goods straight into the sandbox server's store, open a tab, tap or scroll, and then
 * look at the texts, the requests sent or the store itself. Where timing or an odd answer matters,
 * the server is silenced and the test writes the answers itself, as window 86 with a talk number.
 * Reading the recorded requests also empties the record, so a bare asked() or requests() marks the
 * point from which the next check counts. The shelf tests at the end build on the same helpers and
 * add a look into the bag.
 */
#include "economy/auction/market/auction_buy_panel_data.h"
#include "economy/auction/market/auction_item_blueprint_data.h"
#include "economy/auction/shelf/auction_bag_item_data.h"
#include "economy/auction/shelf/auction_shelve_item_data.h"
#include "economy/auction/shelf/auction_shelve_panel_data.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "protocol/records/item.h"
#include "sandbox/economy/auction/auction_server.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tables/auction_tag_defDB.h"
#include "tables/itemdefDB.h"
#include "tables/rand_attr_defDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/drop_down.h"
#include "ui/kit/show_rows.h"

using namespace ConsignmentAuction;
using sandbox::AuctionServer;
using sandbox::Consignment;
using sandbox::Consignments;
using sandbox::ItemType::diamonds;
using testing::ElementsAre;

namespace {

// Ids of the tabs, as visit() passes them to OpenPanel. The tab for selling shows another page
// class than the other three, so it needs visit<AuctionShelvePanelData>.
constexpr int32_t buying = 1274, selling = 1275, announced = 1276, followed = 1277;
// Item types. A search for the sword sends its type as the query's type, which is why
// "20405/1000001/1" is expected further down.
constexpr int32_t sword = 20405, gem = 7180;

struct Auction : Playing {
    // Page has to be the class that the tab really shows, since the result is looked up by that
    // class. For the selling tab, param is the bag position of the item to put up. The 20 frames
    // leave time for the page to open and the first answers to arrive.
    template<class Page = AuctionBuyPanelData>
    static Ref<Page> visit(int32_t tab, const Value& param = {})
    {
        SystemOpenUtil::OpenPanel(tab, param);
        frames(20);
        return shown<Page>();
    }
    // Puts a good into the server's store and returns a reference to the stored one. A test can
    // thus change its price or state later without the client hearing of it.
    Consignment& offer(Consignment good) const
    {
        // An end of 0 counts as not given and becomes an hour from now. Left at 0, it would lie
        // far in the past and the good's state would already be over.
        good.stateEnds = good.stateEnds ? good.stateEnds : Clock::unixSeconds() + 3600;
        return part<AuctionServer>().goods().add(good);
    }
    // Searches the whole UI at each call and returns null if no cell shows the good. Tests call it
    // anew after each change instead of keeping a cell, and assert the result before they use it.
    static Ref<AuctionItemBlueprintData> cellOf(int64_t id)
    {
        for (const auto& cell : findNode("UI")->allBelow<AuctionItemBlueprintData>())
            if (cell->GetConsigneId() == id)
                return cell;
        return nullptr;
    }
    // Ends after ten frames, which is enough for an answer of the running server. With a silenced
    // server the test has to send the list itself afterwards.
    static void search(const Text& name)
    {
        type("mSearchInput", name);
        tap("search_btn");
        frames(10);
    }
    // Counts what the role owns on the server, so a purchase is checked by its effect there and
    // not by what the client displays.
    int64_t held(int32_t type) const
    {
        return session().role->state<sandbox::Belongings>().count(type);
    }
    // Returns the pages of goods that were asked for, as "type/parameter/page".
    Lines asked()
    {
        Lines pages;
        // Request 200 asks for a page of goods. Taking the requests here removes them, so two
        // calls in a row never report the same one twice.
        for (const sandbox::Request& request : requests("consign", 200)) {
            const auto query = request.message<CSMsg_Get_Goods_Req>();
            pages.push_back(fmt::format("{}/{}/{}", int32_t(query->iType),
                                        int32_t(query->iTypeParam), int32_t(query->iPage)));
        }
        return pages;
    }
};

TEST_F(Auction, HasItsIconAmongThePastimes)
{
    // The order matters: the second icon is looked for after the first has been tapped. Each is
    // awaited until a finger could reach it, because a tap on a covered or missing icon would
    // prove nothing.
    for (const char* const icon : {"iconsmanager/玩法", "iconsmanager/交易行"}) {
        ASSERT_TRUE(until([&] { return bool(sandbox::Finger::reachable(icon)); })) << icon;
        tap(icon);
    }
    EXPECT_TRUE(until([] { return bool(shown<AuctionBuyPanelData>()); }));
}

TEST_F(Auction, FillsUpThoughNothingButHisOwnIsLeft)
{
    constexpr int64_t inventedSellers = 0;
    // His own good makes the store non-empty before the visit. A server that filled up only an
    // empty store would leave him with nothing to buy.
    offer({.seller = session().role->id, .type = gem, .state = Consignment::OffSale});
    visit(buying);
    EXPECT_GT(part<AuctionServer>().goods().countOf(inventedSellers), 1000);
}

TEST_F(Auction, IsFullOnEachDayForWhoStays)
{
    CSMsg_Get_Goods_Req allOnSale;
    allOnSale.iType = 101;
    allOnSale.iPage = 1;
    visit(buying);
    for (int32_t day = 1; day <= 4; ++day) {
        // Five seconds from 23:59:59 lead past midnight, to about 00:00:04 of the next day. Four
        // rounds show that the goods which run out from day to day are replaced.
        sandbox::HeldClock::turnTo(23, 59, 59);
        pass(5);
        // The list isn't cut to the page asked for, so its size is the number of goods on sale.
        EXPECT_GT(part<AuctionServer>().goods().list(allOnSale, 0, {}).size(), 1500) << day;
    }
}

TEST_F(Auction, AnnouncesAgainWhatNobodyHasBoughtButAPlayerDecidesForHimself)
{
    // Both goods end one second from now, and the three seconds passed below take them well beyond
    // it. They differ only in their seller.
    const int64_t end = Clock::unixSeconds() + 1;
    const int64_t invented = offer({.type = sword, .stateEnds = end}).id;
    const int64_t own = offer({.seller = session().role->id, .type = sword, .stateEnds = end}).id;
    const auto states = [&] {
        std::vector<int32_t> found;
        for (const int64_t id : {invented, own}) {
            const Consignment* good = part<AuctionServer>().goods().find(id);
            // A good that has left the store reads as Gone, so its loss shows up as a wrong state
            // and not as a null access.
            found.push_back(good ? good->state : Consignment::Gone);
        }
        return found;
    };
    pass(3);
    EXPECT_THAT(states(), ElementsAre(Consignment::Announced, Consignment::OffSale));
    const engine::LocalTime now = Clock::local();
    // The remainder keeps the hour within 0 to 23: at 23 o'clock, 25 % 24 gives 1. Two hours are
    // enough for the new announcement to end, while the hero's own good has to stay off sale.
    sandbox::HeldClock::turnTo((now.hour + 2) % 24, now.minute, now.second);
    pass(2);
    EXPECT_THAT(states(), ElementsAre(Consignment::OnSale, Consignment::OffSale));
}

TEST_F(Auction, ScrollsThroughThousandsWithFewRowsAndAsksForEachPageOnce)
{
    const Ref<AuctionBuyPanelData> page = visit(buying);
    frames(100);
    // The integer division gives 333 full pages of 6 goods, and one more page holds the last 2, so
    // 334 pages are expected.
    constexpr size_t pagesOfAll = 2000 / 6 + 1;
    // Takes the pages that were asked for on opening. Those asked for while scrolling are added
    // below, so that a page requested in both phases is found as a duplicate.
    Lines pages = asked();
    // A step of 0.004 moves on by about 8 of the 2000 goods, little more than a page, so that no
    // page is jumped over.
    for (float place = 0; place <= 1; place += 0.004f) {
        page->mItemSV->setOffset({0, place});
        frames(3);
    }
    // The sum of many float steps need not hit 1 exactly, so the end is set once more for the last
    // page to be asked for.
    page->mItemSV->setOffset({0, 1});
    frames(5);
    const Lines later = asked();
    pages.insert(pages.end(), later.begin(), later.end());
    EXPECT_EQ(pages.size(), pagesOfAll);
    // Sorting brings equal entries next to each other, which adjacent_find needs to see a page
    // that was asked for twice.
    std::ranges::sort(pages);
    EXPECT_EQ(std::ranges::adjacent_find(pages), pages.end());
    // The cells are reused while scrolling. One cell for each good would make about 2000 of them.
    EXPECT_LT(page->mItemParent->node()->allBelow<AuctionItemBlueprintData>(true).size(), 25);
}

TEST_F(Auction, OpensATabAfterTheFormerOneHasTakenItsLeave)
{
    visit(buying);
    for (const char* const tab : {"公示", "关注", "上架"}) {
        // Drops what was sent before the tap, so that the order below begins with this change of
        // tab.
        requests();
        tap(Text("bqmenu/") + tab);
        frames();
        std::vector<int32_t> order;
        for (const sandbox::Request& request : requests())
            if (request.system == "consign")
                order.push_back(request.number);
        // Leaves out the last questions of the former tab.
        order.erase(order.begin(), std::ranges::find(order, 101));
        // Keeps the first three: 101 for leaving, 100 for entering and 200 for the list. If fewer
        // were sent, the gap is filled with zeros and the comparison fails.
        order.resize(3);
        EXPECT_THAT(order, ElementsAre(101, 100, 200)) << tab;
    }
}

TEST_F(Auction, AnEmptyListIsRefreshedAlsoAfterAnotherWindowHasCoveredIt)
{
    // Silenced before the visit, so that no goods arrive and the list stays empty.
    silenceServer();
    const Ref<AuctionBuyPanelData> page = visit(buying);
    // Switching the node off and on is what the page goes through when another window covers it.
    // The repeated question has to survive this.
    page->node()->setActive(false);
    page->node()->setActive(true);
    asked();
    pass(3);
    EXPECT_FALSE(asked().empty());
}

TEST_F(Auction, KeepsItsQueryOnEachPage)
{
    visit(buying);
    frames(60);
    // Forgets the queries of the opening page, so that pages[0] is the first one after the tap on
    // the category.
    asked();
    tap("auctionbuypanel/装备");
    frames(10);
    tap("auctionbuypanel/武器");
    frames(20);
    const Lines pages = asked();
    // An assertion, since pages[0] is read next and must exist.
    ASSERT_GT(pages.size(), 4);
    EXPECT_EQ(pages[0], "104/1000001/1");
    // The second page carries the same type and parameter as the first page of its kind. If
    // scrolling on lost the query, goods of other kinds would be mixed in.
    EXPECT_THAT(pages, testing::Contains("201/1000001/2"));

    tap("phase/box");
    frames();
    tap("phase/3阶");
    frames(20);
    // The chosen phase is part of the parameter: 1000001 + 3 * 10000 = 1030001. The type 201
    // stays, so the filter narrows the kind instead of replacing it.
    for (const Text& query : asked())
        EXPECT_THAT(query, testing::StartsWith("201/1030001/"));
    for (const auto& cell : findNode("UI")->allBelow<AuctionItemBlueprintData>())
        if (const auto good = auction::find(cell->GetConsigneId())) {
            EXPECT_EQ(JsonDB::Get_itemdefDB(good->iItemTypeID)->_phase, 3);
        }
}

TEST_F(Auction, LeadsBackFromAnAnnouncedKindToAllOfItsButton)
{
    const Ref<AuctionBuyPanelData> page = visit(announced);
    tap("auctionbuypanel/装备");
    frames();
    // Choosing a kind below the button folds the list of kinds away. The second tap on the same
    // button must unfold it again, though that button was already the chosen one.
    tap(shownRows(page->mTagChildItemGrid)[0]);
    frames();
    EXPECT_FALSE(page->mTagChildItemSV->node()->active());
    tap("auctionbuypanel/装备");
    frames();
    EXPECT_TRUE(page->mTagChildItemSV->node()->active());
}

TEST_F(Auction, OffersEachValueOfAFilterOnce)
{
    // Set before the visit, so that the page meets exactly these three values. The first entry of
    // the list may have any name, hence the wildcard below.
    row(JsonDB::auction_tag_defDBDict, 1)._phase = "0|3|5";
    const Ref<AuctionBuyPanelData> page = visit(buying);
    tap("auctionbuypanel/装备");
    frames(10);
    tap("auctionbuypanel/武器");
    frames(20);
    tap("phase/box");
    frames();
    Lines offered;
    for (const auto& value : shownRows<DropDownRow>(page->phase->list_grid))
        offered.push_back(read(value->name_lbl->node()));
    EXPECT_THAT(offered, ElementsAre(testing::_, "3阶", "5阶"));
}

TEST_F(Auction, FindsAnItemByItsNameAndBuysIt)
{
    const char* const name = "焚天神剑·九重天外云海之上";
    // A long name with a dot in its middle has to pass through the input field and the lookup
    // unharmed. It's put into the table before the page opens.
    row(JsonDB::itemdefDBDict, sword)._name = name;
    visit(buying);
    // Offered after the page has opened, so the good can only be found if the search asks the
    // server anew.
    const int64_t id = offer({.type = sword, .price = 70}).id;
    // Two ways to fail with a notice of their own: no item has the first name, while the second is
    // a real item that isn't traded.
    for (const auto& [other, notice] :
         {std::pair("没有的东西", "没有这种物品"), {"一袋银两", "这种物品不能交易"}}) {
        search(other);
        EXPECT_TRUE(shown(notice)) << other;
    }
    search(name);
    ASSERT_TRUE(cellOf(id));
    // Taken right before the purchase, since the hero may own diamonds and swords already. Only
    // the differences of 70 and 1 are checked.
    const int64_t purse = held(diamonds), swords = held(sword);
    cellOf(id)->ClickItem();
    frames(10);
    EXPECT_EQ(read("mItemMsgPrice"), "70");
    tap("buy_btn");
    frames(40);
    EXPECT_EQ(held(diamonds), purse - 70);
    EXPECT_EQ(held(sword), swords + 1);
    EXPECT_FALSE(cellOf(id));
}

TEST_F(Auction, AsksForAShortListAgainOnceAGoodHasLeftIt)
{
    visit(buying);
    silenceServer();
    search("焚天神剑");
    const auto found = make<SCMsg_Goods_Ntfy>();
    found->iType = sword;
    found->iPage = 1;
    // The total equals the two goods sent along, so the list is complete and there is no reason to
    // ask for more.
    found->iAllNum = 2;
    for (const int32_t price : {70, 80})
        found->goods.add(offer({.type = sword, .price = price}).describe(0));
    replyToWindow(86, 1, found);
    asked();
    pass(3);
    // A short list alone is no reason to ask again; only the loss of a good is.
    EXPECT_THAT(asked(), testing::IsEmpty());
    found->goods[0]->iState = Consignment::Gone;
    // Talk 5 tells about a single good, whereas talk 1 brings a list. The good told here is the
    // same object that stands in found.
    replyToWindow(86, 5, found->goods[0]);
    pass(3);
    EXPECT_THAT(asked(), ElementsAre("20405/1000001/1"));
    // The list sent again still contains the good marked as Gone. If that counted as a new loss,
    // the page would ask, get the same answer and ask again without end.
    replyToWindow(86, 1, found);  // the server still lists it
    pass(3);
    EXPECT_THAT(asked(), testing::IsEmpty());
}

TEST_F(Auction, ListsTheCheapestOfEachKindFirst)
{
    constexpr int32_t allOnSale = 101;
    std::set<int64_t> offered;
    for (const int32_t price : {30, 10, 20})
        offered.insert(offer({.type = sword, .price = price}).id);
    offered.insert(offer({.type = gem, .price = 25}).id);
    CSMsg_Get_Goods_Req query;
    query.iType = allOnSale;
    query.iPage = 1;
    std::vector<int32_t> prices;
    // The store may hold invented goods too, so only those offered here are compared, in the order
    // in which the list has them.
    for (const Consignment* const good : part<AuctionServer>().goods().list(query, 0, {}))
        if (offered.contains(good->id))
            prices.push_back(good->price);
    // The gem for 25 stands before the sword for 10: goods are first grouped by kind, and the
    // price decides only within a kind, where 10, 20, 30 follow.
    EXPECT_THAT(prices, ElementsAre(25, 10, 20, 30));
}

TEST_F(Auction, APriceLosesItsRedWithThePurse)
{
    // Takes the last diamond, so that any price is too high.
    part<sandbox::BelongingsServer>().subtract(session(), diamonds, held(diamonds));
    visit(buying);
    const int64_t id = offer({.type = sword, .price = 70}).id;
    search("焚天神剑");
    ASSERT_TRUE(cellOf(id));
    const Color tooDear = cellOf(id)->mMaxPriceLab->color();
    // Exactly the price of the sword, so that having just enough is tested too. No new search
    // follows: the cell must recolour itself when the purse changes.
    give(diamonds, 70);
    frames(5);
    EXPECT_NE(cellOf(id)->mMaxPriceLab->color(), tooDear);
}

// When the details of the dear sword come, the cheap one is already offered again.
TEST_F(Auction, OffersTheGoodThatWasTappedLast)
{
    visit(buying);
    const int64_t cheap = offer({.type = sword, .price = 70}).id;
    const int64_t dear = offer({.type = sword, .price = 500}).id;
    search("焚天神剑");
    cellOf(cheap)->ClickItem();
    frames(10);
    // No frames pass between these two taps, so the answer about the dear sword is still under way
    // when the cheap one is chosen. The cheap one's details are known from the first tap and
    // appear at once.
    cellOf(dear)->ClickItem();
    cellOf(cheap)->ClickItem();
    frames(10);
    EXPECT_EQ(read("mItemMsgPrice"), "70");
}

// Meanwhile the good may cost more, or be off sale, or have been sold.
TEST_F(Auction, DoesNotBuyWhatHasChangedMeanwhile)
{
    visit(buying);
    // Changes the good on the server alone, after the client has fetched its details. The client
    // then sends a purchase based on old data, and the server has to refuse it.
    const auto spoil = [&](const Text& change, Consignment& good) {
        if (change == "price")
            good.price = 500;
        else if (change == "state")
            good.state = Consignment::OffSale;
        else
            part<AuctionServer>().goods().remove(good.id);
    };
    // Read once for all three rounds, since none of them may cost anything.
    const int64_t purse = held(diamonds);
    for (const Text change : {"price", "state", "owner"}) {
        Consignment& good = offer({.type = sword, .price = 70});
        const int64_t id = good.id;
        search("焚天神剑");
        ASSERT_TRUE(cellOf(id)) << change;
        cellOf(id)->ClickItem();
        frames(10);
        // After "owner" the good is out of the store and the reference may no longer be valid, so
        // nothing below uses it.
        spoil(change, good);
        tap("buy_btn");
        frames(10);
        EXPECT_EQ(held(diamonds), purse) << change;
    }

    // If the news of its new price comes before he buys, the offer closes by itself.
    Consignment& good = offer({.type = sword, .price = 70});
    search("焚天神剑");
    cellOf(good.id)->ClickItem();
    frames(10);
    good.price = 90;
    // Sends the changed good as news. The checks follow without any frames, so the offer has to
    // close and the price has to change while the message is handled.
    replyToWindow(86, 5, good.describe(session().role->id));
    EXPECT_FALSE(shown("buy_btn"));
    EXPECT_EQ(read(cellOf(good.id)->mMaxPriceLab->node()), "90");
}

TEST_F(Auction, AsksAgainWhenAStateHasEnded)
{
    const int64_t id = offer({.type = sword,
                              .price = 70,
                              .state = Consignment::Announced,
                              .stateEnds = Clock::unixSeconds() + 5})
                           .id;
    // Silenced before the visit, so that the list below is the only one the page gets.
    silenceServer();
    const Ref<AuctionBuyPanelData> page = visit(announced);
    const auto told = make<SCMsg_Goods_Ntfy>();
    told->iType = 103;
    told->iPage = told->iAllNum = 1;
    told->goods.add(part<AuctionServer>().goods().find(id)->describe(0));
    replyToWindow(86, 1, told);
    // The good ends in 5 seconds, but the display shows 2 more: 7, or 6 if a second has gone by
    // since. These keep the client from asking before the server has changed the state.
    EXPECT_THAT(read("mTimeLab"), testing::AnyOf("(00:07)", "(00:06)"));
    asked();
    // Eight seconds go beyond the 7 displayed. The page then asks a single time, with type 102 and
    // page 0, and the next 8 seconds show that it doesn't repeat this without an answer.
    pass(8);
    EXPECT_THAT(asked(), ElementsAre("102/0/0"));
    pass(8);
    EXPECT_THAT(asked(), testing::IsEmpty());

    // Answers the question "102/0/0" with the good now on sale. The page of announced goods has to
    // drop it, though the message does contain it.
    told->iPage = 0;
    told->iType = 102;
    told->goods[0]->iState = Consignment::OnSale;
    replyToWindow(86, 1, told);
    pass(1);
    EXPECT_FALSE(cellOf(id));  // the good is no longer announced
}

TEST_F(Auction, AHeartFollowsAGood)
{
    visit(buying);
    const int64_t id = offer({.type = sword, .price = 70}).id;
    search("焚天神剑");
    cellOf(id)->ClickHeart();
    frames();
    EXPECT_TRUE(auction::isFollowed(id));
    // The other tab gets its list from the server, so the good appears there only if the server
    // has noted the heart as well.
    visit(followed);
    ASSERT_TRUE(cellOf(id));
    cellOf(id)->ClickHeart();
    frames();
    EXPECT_FALSE(auction::isFollowed(id));
}

// This holds for a good whose details are still to come, and for one whose details are known.
TEST_F(Auction, OnlyWhatIsOnSaleIsOffered)
{
    const int64_t sold = offer({.type = sword, .price = 70}).id;
    const int64_t toCome = offer({.type = sword, .state = Consignment::Announced}).id;
    // Written into the server's state before the visit, which saves the taps on the hearts and
    // fixes which two goods the tab lists.
    session().role->state<AuctionServer::Trader>().followed = {sold, toCome};
    visit(followed);
    // In the first round the tap has to fetch the details, in the second they are already there.
    // These are two ways through the client, and both must check the state.
    for (int32_t times = 0; times < 2; ++times)
        for (const int64_t id : {sold, toCome}) {
            ASSERT_TRUE(cellOf(id));
            cellOf(id)->ClickItem();
            frames(10);
            EXPECT_EQ(bool(shown("mItemMsgPanel")), id == sold) << times;
            // Closed after each tap, so that a panel left open by the sold good can't be taken for
            // one opened by the other.
            shown<AuctionBuyPanelData>()->CloseItemMsgPanel();
            frames();
        }
}

TEST_F(Auction, AWantedKindIsMarkedInTheTree)
{
    visit(buying);
    const auto wanted = make<SCMsg_RunBusinessRedPoint>();
    wanted->iType.add(20);
    wanted->iListLen = 1;
    replyToWindow(86, 21, wanted);
    EXPECT_EQ(sandbox::Finger::allShown("redpoint_go").size(), 1);
    // The kind 20 is still in the message, but the length says 0. The length decides, so the mark
    // has to go.
    wanted->iListLen = 0;
    replyToWindow(86, 21, wanted);
    EXPECT_FALSE(shown("redpoint_go"));
}

struct Shelf : Auction {
    // Returns the cells of the items that he may sell, by position, as far as they are in view.
    static std::map<int32_t, Ref<AuctionBagItemData>> offers()
    {
        std::map<int32_t, Ref<AuctionBagItemData>> byPosition;
        // Looks only below the grid of the bag, since cells of the same class could stand
        // elsewhere.
        const Ref<Node> grid = shown<AuctionShelvePanelData>()->mEquipItemGrid->node();
        for (const auto& cell : grid->allBelow<AuctionBagItemData>())
            if (cell->item())
                byPosition[cell->item()->mPosition] = cell;
        return byPosition;
    }
    // Returns a position where the hero has an item of this type, or -1.
    int32_t placeOf(int32_t type) const
    {
        // Negative positions are passed over, as they are no places that can be offered. That also
        // leaves -1 free to mean that nothing was found.
        for (const auto& [position, item] : session().role->state<sandbox::Belongings>().items)
            if (position >= 0 && item->typeId == type)
                return position;
        return -1;
    }
};

TEST_F(Shelf, ThePriceFollowsTheCount)
{
    // A fixed price of 20 for each piece makes the sums below independent of the table: 5 gems for
    // 100, 4 for 80.
    row(JsonDB::itemdefDBDict, gem)._consign_max_price = 20;
    row(JsonDB::itemdefDBDict, gem)._consign_price = 7;
    // Leaves exactly 5 gems, which is also the highest count the form can start with.
    part<sandbox::BelongingsServer>().subtract(session(), gem, held(gem) - 5);
    visit<AuctionShelvePanelData>(selling, placeOf(gem));
    const auto form = [] {
        // The cells have a label named mMaxPriceLab as well, so the path picks the one in the
        // form.
        return read("mItemNumLab") + " for " + read("mShelvePanel/mMaxPriceLab");
    };
    EXPECT_EQ(form(), "5 for 100");
    tap("less_btn");
    EXPECT_EQ(form(), "4 for 80");
    tap("mMaxPriceLab");
    frames();
    for (const char* key : {"1", "0", "0", "确定"})
        tap(Text("numkeyboard/") + key);
    frames();
    tap("less_btn");
    tap("add_btn");
    // The typed 100 for 4 pieces makes 25 each. One less and one more lead over 75 back to 100.
    EXPECT_EQ(form(), "4 for 100");
    tap("mItemNumLab");
    frames();
    tap("numkeyboard/3");
    tap("numkeyboard/确定");
    frames();
    // Typing a count leaves the typed total alone, unlike the two buttons, which would have made
    // it 75.
    EXPECT_EQ(form(), "3 for 100");
    tap("add_btn");
    // The price of a piece is now 100 / 3, rounded down to 33, so the fourth makes it 4 * 33 =
    // 132.
    EXPECT_EQ(form(), "4 for 132");

    tap("sell_btn");
    const auto offer = sent<CSMsg_Add_Good>("consign", 300);
    // Compared before any frames pass, while the gems still lie at the place that was offered.
    EXPECT_EQ(offer->iPos, placeOf(gem));
    EXPECT_EQ(offer->iItemTypeID, gem);
    EXPECT_EQ(offer->iZipNum, 4);
    EXPECT_EQ(offer->iRPrice, 132);
    EXPECT_EQ(offer->iBPrice, 132);
    frames(10);
    EXPECT_EQ(held(gem), 1);
    EXPECT_EQ(read("mTitleLab"), "我的货架 1/10");
}

TEST_F(Shelf, SellsOnlyWhatWasTappedLastAndStillLiesThere)
{
    offer({.seller = session().role->id,
           .type = gem,
           .count = 3,
           .price = 900,
           .state = Consignment::OffSale});
    visit<AuctionShelvePanelData>(selling);
    // The map is sorted by position, so this is the first item in the bag that may be sold.
    const auto [place, cell] = *offers().begin();
    tap(shown("mUpBtn"));  // the details of this good are still to come
    // Tapped at once after the good on the shelf, whose details arrive later and must not replace
    // this item in the form.
    tap(cell->ground_btn);
    frames(10);
    EXPECT_EQ(read("mItemNameLab"), JsonDB::Get_itemdefDB(cell->item()->mTypeID)->_name);

    // A better item of the same type takes its place.
    session().role->state<sandbox::Belongings>().items.at(place)->baseData->ce += 1000;
    // Tells the client about the change. The type is the same as before, so comparing types alone
    // would keep the form open and sell the better item.
    part<sandbox::BelongingsServer>().tellItem(session(), place);
    frames(10);
    EXPECT_FALSE(shown("sell_btn"));
}

TEST_F(Shelf, AGoodGoesOnSaleAgainAtItsNewPriceOrBackIntoTheBag)
{
    const int64_t id = offer({.seller = session().role->id,
                              .type = gem,
                              .count = 3,
                              .price = 900,
                              .state = Consignment::OffSale})
                           .id;
    visit<AuctionShelvePanelData>(selling);
    tap("mUpBtn");
    frames(10);
    tap("mMaxPriceLab");
    frames();
    for (const char* key : {"9", "9", "9", "确定"})
        tap(Text("numkeyboard/") + key);
    frames();
    tap("sell_btn");
    frames(10);
    const Consignment& good = *part<AuctionServer>().goods().find(id);
    EXPECT_EQ(good.price, 999);
    EXPECT_EQ(good.state, Consignment::OnSale);

    const int64_t gems = held(gem);
    // The first tap only takes the good off sale, and the bag stays as it was. The second tap
    // brings the three gems back and empties the shelf.
    tap("down_btn");
    frames(10);
    EXPECT_EQ(held(gem), gems);
    tap("down_btn");
    frames(10);
    EXPECT_EQ(held(gem), gems + 3);
    EXPECT_EQ(read("mTitleLab"), "我的货架 0/10");
}

TEST_F(Shelf, MayPutUpAgainWhatTheServerKeepsOnSalePastItsEnd)
{
    visit<AuctionShelvePanelData>(selling);
    silenceServer();
    const auto shelf = make<SCMsg_Goods_Ntfy>();
    shelf->iPage = 1;
    shelf->goods.add(
        offer({.seller = session().role->id, .type = gem, .state = Consignment::OnSale})
            .describe(session().role->id));
    // Overrides the hour that offer() has given: the good is on sale, but no time is left. It must
    // be possible to put it up again, and the page must not keep asking for a change that doesn't
    // come.
    shelf->goods[0]->iCountDown = 0;
    replyToWindow(86, 1, shelf);
    asked();
    pass(5);
    EXPECT_TRUE(shown("mUpBtn"));
    EXPECT_THAT(asked(), testing::IsEmpty());
}

TEST_F(Shelf, ARefiningStoneStaysTheOneThatItsTipDescribes)
{
    constexpr int32_t stone = 7412;
    const int64_t own = offer({.seller = session().role->id,
                               .type = stone,
                               .item = sandbox::Belongings::makeItem(stone),
                               .state = Consignment::OffSale})
                            .id;
    const int64_t invented = offer({.type = stone}).id;
    // A reference to the live bag, so held() below sees what arrives later. That local held hides
    // the method of the same name, which counts by type.
    const auto& items = session().role->state<sandbox::Belongings>().items;
    const auto held = [&](const sandbox::Belongings::Item& item) {
        return std::ranges::any_of(items, [&](const auto& one) { return one.second == item; });
    };
    const auto firstAttribute = [](const sandbox::Belongings::Item& item) {
        return JsonDB::Get_rand_attr_defDB(item->refineData->refineIdList[0])->_attr_type_name;
    };
    Consignments& goods = part<AuctionServer>().goods();
    visit<AuctionShelvePanelData>(selling);
    shown<AuctionShelveItemData>()->ClickItem();
    frames(10);
    // Copied before the good is taken back, since it may be gone from the store afterwards. The
    // tip and the bag are both compared with this one item, as stones of one type differ in their
    // attributes.
    const auto mine = goods.find(own)->item;
    EXPECT_THAT(read("matDesp"), testing::HasSubstr(firstAttribute(mine)));
    MsgDispatch::SendMsg("MatItemTip_Close_Tip", {}, true);
    tap("down_btn");
    frames(10);
    EXPECT_TRUE(held(mine));

    visit(buying);
    search(JsonDB::Get_itemdefDB(stone)->_name);
    cellOf(invented)->ClickItem();
    frames(10);
    const auto bought = goods.find(invented)->item;
    EXPECT_THAT(read("matDesp"), testing::HasSubstr(firstAttribute(bought)));
    tap("buy_btn");
    frames(40);
    EXPECT_TRUE(held(bought));
}

TEST_F(Shelf, OffersOnlyWhatIsFreeAndUntouched)
{
    visit<AuctionShelvePanelData>(selling);
    // Needs at least one item that may be sold, and takes the one with the lowest position.
    const int32_t place = offers().begin()->first;
    const auto& item = session().role->state<sandbox::Belongings>().items.at(place);
    item->baseData->itemFlags = 1;  // bound
    part<sandbox::BelongingsServer>().tellItem(session(), place);
    frames(10);
    EXPECT_FALSE(offers().contains(place));
}

TEST_F(Shelf, OffersImprovedPiecesOfPetsAndGrowthSystemsToo)
{
    for (const auto& store : {client->PetItemDic, client->FourSysEquipInBag}) {
        ASSERT_FALSE(store.empty());
        const auto piece = store.values()[0];
        // Three upgrades must not bar a piece from sale. The flags are cleared because a bound
        // piece wouldn't be offered.
        piece->mUpgradeCount = 3;
        piece->mItemFlags = 0;
        itemdefDB& kind = row(JsonDB::itemdefDBDict, piece->mTypeID);
        kind._tag_items_type = 30;
        // The position as parameter leads straight to the form of this piece, so its name shows
        // that the page also looks into this store.
        visit<AuctionShelvePanelData>(selling, piece->mPosition);
        EXPECT_EQ(read("mItemNameLab"), kind._name);
    }
}

TEST_F(Shelf, AsksOnceForWhatTheServerCannotDescribe)
{
    const int64_t id =
        offer({.seller = session().role->id, .type = gem, .state = Consignment::OffSale}).id;
    visit<AuctionShelvePanelData>(selling);
    silenceServer();
    tap("mUpBtn");
    EXPECT_EQ(requests("consign", 1000).size(), 1);
    // The server answers by sending the question back. The client must take this as an answer
    // without details and not ask once more.
    const auto echo = make<CSMsg_Get_Item_Info>();
    echo->dConsignmentItemID = double(id);
    replyToWindow(86, 1000, echo);
    EXPECT_THAT(requests("consign", 1000), testing::IsEmpty());
}

TEST_F(Shelf, MayComeInPages)
{
    visit<AuctionShelvePanelData>(selling);
    silenceServer();
    for (const int32_t page : {1, 2}) {
        const auto told = make<SCMsg_Goods_Ntfy>();
        told->iPage = page;
        told->goods.add(
            offer({.seller = session().role->id, .type = gem}).describe(session().role->id));
        replyToWindow(86, 1, told);
        // Each page brings one good, and the title counts them together: 1/10, then 2/10. A second
        // page that replaced the first would leave it at 1/10.
        EXPECT_EQ(read("mTitleLab"), fmt::format("我的货架 {}/10", page));
    }
}

}
