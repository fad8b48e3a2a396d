/*
 * Plays the mall window, a gift at a low price and a pedlar's stall, and compares what the player
 * reads with what the session's belongings gain and lose. The fixture opens a page by its function
 * number, finds goods through the rows in sight and buys through the same buttons as a player.
 * Some tests let the sandbox answer; others silence it and hand the window replies built by
 * tellGoods, so that fee, counts and goods are known exactly. Frames pass between an action and
 * its check, because requests, answers and windows need them.
 */
#include "economy/mall/mall_goods.h"
#include "economy/mall/mall_panel_data.h"
#include "economy/mall/portable_shop_data.h"
#include "economy/mall/small_shops.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "protocol/records/item.h"
#include "protocol/records/social.h"
#include "sandbox/economy/shop_server.h"
#include "sandbox/items/belongings_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/shopDB.h"
#include "tables/shop_itemDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

using sandbox::ItemType::diamonds;
using shopsystem::itemInfo;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// These are function numbers for visit. EveryShopSellsForItsOwnMoney pairs them with the values 1,
// 2 and 3 of _mallType.
constexpr int32_t mall = 1026, exchange = 1033, points = 102601;
// eggShop and honours are shop ids, while egg is the key of an offer: a reply that lists 102 for
// shop 1 shows the goods 灵宠蛋.
constexpr int32_t egg = 102, eggShop = 1, honours = 5;

struct Mall : Playing {
    static Ref<MallPanelData> visit(int32_t tab)
    {
        SystemOpenUtil::OpenPanel(tab);
        frames(15);
        return shown<MallPanelData>();
    }
    // Counts in the sandbox's own state rather than in the window, so a check on it proves that
    // the purchase was really booked.
    int64_t held(int32_t type) const
    {
        return session().role->state<sandbox::Belongings>().count(type);
    }
    static Lines names()
    {
        Lines names;
        for (const auto& cell : shownRows<MallPanelItemData>(shown<MallPanelData>()->ItemGrid))
            names.push_back(read(cell->nameLab->node()));
        return names;
    }
    // Matches the name that is displayed and returns the first such cell, or null if none has it.
    // choose relies on a match, so the goods must be in sight before it is called.
    static Ref<MallPanelItemData> cellOf(const Text& name)
    {
        for (const auto& cell : shownRows<MallPanelItemData>(shown<MallPanelData>()->ItemGrid))
            if (read(cell->nameLab->node()) == name)
                return cell;
        return nullptr;
    }
    static void choose(const Text& name)
    {
        cellOf(name)->ShowBuyPanel();
        frames();
    }
    // Builds a goods list as the server would send it and delivers it to window 101 under the
    // given talk number. Each offer has 1 of 2 left, which a cell shows as "1/2".
    void tellGoods(int32_t talk, int32_t shop, std::initializer_list<int32_t> goods,
                   std::optional<int32_t> fee = {}) const
    {
        const auto reply = make<shopsystem::shopitem>();
        reply->shopid = shop;
        reply->shopinfo = make<shopsystem::shopInfo>();
        // An absent fee isn't the same as a fee of 0: the field stays untouched, and
        // FreshGoodsAreFreeOrAskForTheirFee depends on the difference.
        if (fee)
            reply->resetmoney = *fee;
        for (const int32_t id : goods) {
            const auto offer = make<itemInfo>();
            offer->itemkey = id;
            offer->countleft = 1;
            offer->countright = 2;
            reply->listInfo.add(offer);
        }
        replyToWindow(101, talk, reply);
        frames();
    }
};

TEST_F(Mall, AsksForItsGoodsAgainWhenANewDayBegins)
{
    silenceServer();
    visit(mall);
    EXPECT_EQ(requests("shop", 100).size(), 1);
    passMidnight();
    // The count is 1 again, not 2, because requests hands over what has gathered since it was last
    // asked.
    EXPECT_EQ(requests("shop", 100).size(), 1);
}

TEST_F(Mall, StaysWhereHeReadsUntilHeWantsOtherGoods)
{
    constexpr float way = 300, margin = 10;
    // Gives the shop a refresh event, which the call of ChongZhi further down needs to bring fresh
    // goods.
    row(JsonDB::shopDBDict, eggShop)._buttonEvent = "刷新;2";
    const Ref<MallPanelData> panel = visit(mall);
    const auto height = [&] { return panel->ItemSV->node()->localPosition().y; };
    const float top = height();
    panel->ItemSV->moveBy({0, way});
    // Midnight makes the page ask for its goods again, but the player asked for nothing, so the
    // list has to stay where he scrolled it.
    passMidnight();
    EXPECT_EQ(height(), top + way);
    const auto question = make<shopsystem::C2S_ReqBuyItem>();
    question->nshopid = eggShop;
    // The same list comes again like this after a purchase.
    Global::SendLuaMsg("shop", 100, question);
    frames(20);
    EXPECT_EQ(height(), top + way);

    // Now the player himself wants other goods, so the list goes back to its top. The margin of 10
    // is small beside the 300 it was moved, so the two outcomes can't be confused.
    panel->ChongZhi();
    frames(20);
    EXPECT_NEAR(height(), top, margin) << "fresh goods";
    panel->ItemSV->moveBy({0, way});
    tap("mallpanel/材料铺");
    frames(20);
    EXPECT_NEAR(height(), top, margin) << "another shop";
}

// Walks through the shops of the three pages, buys one piece of the first goods in each and checks
// money and goods against the tables.
TEST_F(Mall, EveryShopSellsForItsOwnMoney)
{
    int32_t sold = 0;
    for (const auto& [tab, kind] : {std::pair(mall, 1), {exchange, 2}, {points, 3}})
        for (const auto& [id, shop, _] : JsonDB::shopDBDict) {
            if (shop->_mallType != kind)
                continue;
            const Ref<MallPanelData> panel = visit(tab);
            tap("mallpanel/" + shop->_shopname);
            frames(10);
            const Ref<MallPanelItemData> cell =
                shownRows<MallPanelItemData>(panel->ItemGrid).front();
            const Text name = read(cell->nameLab->node());
            Ref<shop_itemDB> goods;
            // The cell gives only a name, so the row is found by shop and name together; the first
            // match wins.
            for (const auto& [key, row, removed] : JsonDB::shop_itemDBDict)
                if (!goods && row->_shopid == shop->_shopid && row->_name == name)
                    goods = row;
            ASSERT_TRUE(goods) << shop->_shopname << " " << name;
            give(shop->_moneyid, 100);
            // Both counts are taken after the gift of money, so that the differences below come
            // from the purchase alone.
            const int64_t purse = held(shop->_moneyid), things = held(goods->_itemid);
            choose(name);
            const int64_t total = std::stoll(read("buysellpanel/mPrice"));
            tap("BuyButton");
            frames();
            EXPECT_EQ(held(shop->_moneyid), purse - total) << shop->_shopname;
            EXPECT_EQ(total, goods->_price) << shop->_shopname;
            // One purchase delivers a whole pile: with a _buypile of 10, paying _price once adds
            // 10 items.
            EXPECT_EQ(held(goods->_itemid), things + goods->_buypile) << shop->_shopname;
            ++sold;
            SystemOpenUtil::ClosePanel(0);
            frames();
        }
    // Without this the test would also pass if the filter let no shop through and nothing was
    // bought.
    EXPECT_GT(sold, 10);
}

TEST_F(Mall, FunctionsLeadToTheirShops)
{
    // The exchange doesn't have the shop of the last function, so it opens at its first one.
    const std::pair<int32_t, const char*> shops[] = {
        {1227, "钻石"}, {1158, "元宝"},       {1100, "彩钻"}, {1151, "帮贡"},
        {1310, "龙魂"}, {134303, "寻宝积分"}, {1144, "荣誉"}};
    for (const auto& [function, money] : shops) {
        const Ref<MallPanelData> panel = visit(function);
        ASSERT_TRUE(panel) << function;
        // The name of the money tells which shop was opened, since a wrong function would still
        // show some shop with goods.
        EXPECT_EQ(read(panel->mMoneyType->node()), money) << function;
        EXPECT_FALSE(shownRows<MallPanelItemData>(panel->ItemGrid).empty()) << function;
        SystemOpenUtil::ClosePanel(0);
        frames();
    }
}

TEST_F(Mall, WhatIsSoldOutSaysSoUntilTheShopHasNewGoods)
{
    visit(mall);
    choose("灵宠蛋");
    // Takes as many as the limit allows. All 3 are bought at once, so the cell then reads "0/3"
    // and choosing it opens no purchase window.
    tap("max_btn");
    tap("BuyButton");
    frames(10);
    EXPECT_EQ(read(cellOf("灵宠蛋")->buyTimes->node()), "0/3");
    choose("灵宠蛋");
    EXPECT_FALSE(shown("buysellpanel"));

    // A new list with 1 of 2 left must replace the sold-out state, and the same cell can be chosen
    // again.
    tellGoods(1, eggShop, {egg});
    EXPECT_EQ(read(cellOf("灵宠蛋")->buyTimes->node()), "1/2");
    choose("灵宠蛋");
    EXPECT_TRUE(shown("buysellpanel"));
}

TEST_F(Mall, FreshGoodsAreFreeOrAskForTheirFee)
{
    // The order of the rows matters, as a fee outlives its reply. Talk 1 without a fee keeps the
    // 30 told before and still asks; talk 0 without one drops the 40, so the refresh goes out
    // unasked.
    const struct {
        int32_t talk;
        std::optional<int32_t> fee;
        bool asks;
    } replies[] = {{0, 30, true}, {1, {}, true}, {1, 0, false}, {1, 40, true}, {0, {}, false}};
    const Ref<MallPanelData> panel = visit(exchange);
    silenceServer();
    for (const auto& [talk, fee, asks] : replies) {
        tellGoods(talk, honours, {501}, fee);
        // Drops what has gathered so far, so that the check below sees just the refresh of this
        // row.
        requests();
        panel->ChongZhi();
        frames();
        EXPECT_EQ(requests("shop", 102).empty(), asks) << talk << " " << fee.value_or(-1);
        EXPECT_EQ(bool(shown("commtip/content_lbl")), asks);
        if (asks)
            tap("commtip/取消");
        pass(3);
        EXPECT_FALSE(shown("commtip/content_lbl")) << asks;
    }
}

// The second round shows that an answer of talk 1 is enough to let another refresh go out. It
// brings no fee, so the 0 told at the start still holds and no question comes up.
TEST_F(Mall, FreshGoodsMayBeAnsweredByTheirCounts)
{
    const Ref<MallPanelData> panel = visit(exchange);
    silenceServer();
    tellGoods(0, honours, {501}, 0);
    for (int32_t times = 0; times < 2; ++times) {
        panel->ChongZhi();
        EXPECT_EQ(requests("shop", 102).size(), 1) << times;
        tellGoods(1, honours, {501});
    }
}

// The fee rises from 30 to 40 while the question is open. The first confirmation must therefore
// send nothing and ask again with 40; the second one sends the request.
TEST_F(Mall, FreshGoodsCostTheFeeThatThePlayerHasRead)
{
    const Ref<MallPanelData> panel = visit(exchange);
    silenceServer();
    tellGoods(0, honours, {501}, 30);
    panel->ChongZhi();
    frames();
    tellGoods(0, honours, {501}, 40);
    requests();
    tap("commtip/确定");
    frames();
    EXPECT_THAT(requests("shop", 102), IsEmpty());
    EXPECT_THAT(read("commtip/content_lbl"), testing::HasSubstr("40"));
    tap("commtip/确定");
    frames();
    EXPECT_EQ(requests("shop", 102).size(), 1);
}

// Another shop may refresh its goods for nothing, and this one not.
TEST_F(Mall, GoodsAreRefreshedOnlyForAFeeThatIsKnown)
{
    const Ref<MallPanelData> panel = visit(exchange);
    tap("mallpanel/声望兑换");
    // From here on the server is silent, so coming back to the first shop brings no answer and its
    // fee stays unknown. ChongZhi may then neither send a request nor ask a question.
    silenceServer();
    tap("mallpanel/荣誉兑换");
    panel->ChongZhi();
    frames();
    EXPECT_THAT(requests("shop", 102), IsEmpty());
    EXPECT_FALSE(shown("commtip/content_lbl"));
}

TEST_F(Mall, ShowsOnlyTheGoodsOfTheChosenShop)
{
    const Ref<MallPanelData> panel = visit(mall);
    silenceServer();
    tellGoods(0, eggShop, {egg, 201, 101, 99999});  // 201 belongs to another shop, 99999 to none
    EXPECT_THAT(names(), ElementsAre("灵宠蛋", "强化石"));
    // A reply for shop 2 must not touch the list while shop 1 is chosen.
    tellGoods(0, 2, {201});
    EXPECT_THAT(names(), ElementsAre("灵宠蛋", "强化石"));
    // Changing the shop empties the list at once, before an answer, and a late list of the former
    // shop must not fill it again.
    tap("mallpanel/元宝商店");
    EXPECT_THAT(names(), IsEmpty());
    tellGoods(0, eggShop, {egg});
    EXPECT_THAT(names(), IsEmpty());
}

TEST_F(Mall, WhoHasNoRoomOrMoneyKeepsBothAndReadsWhy)
{
    constexpr int32_t ingots = sandbox::ItemType::boundDiamonds;
    auto& belongings = session().role->state<sandbox::Belongings>();
    const int32_t size = belongings.basicBagSize;
    // The first case has money but no room, the second room but no money, so each notice has a
    // single cause. The true size is kept beforehand to give the bag its room back.
    for (const auto& [isFull, purse, notice] :
         {std::tuple(true, 1000, "背包已经满了"), {false, 0, "元宝不足"}}) {
        belongings.basicBagSize = isFull ? 0 : size;
        belongings.money[ingots] = purse;
        visit(mall);
        tap("mallpanel/元宝商店");
        frames(10);
        shownRows<MallPanelItemData>(shown<MallPanelData>()->ItemGrid).back()->ShowBuyPanel();
        frames();
        tap("BuyButton");
        frames(10);
        EXPECT_TRUE(shown(notice)) << notice;
        EXPECT_EQ(held(ingots), purse);
        SystemOpenUtil::ClosePanel(0);
        pass(3);
    }
}

TEST_F(Mall, ThePriceIsWhatThePlayerPays)
{
    // The rate is set twice, for the client that shows the price and for the server that takes it;
    // with one alone the two sums would differ.
    replace("Global", "GetPrivilegeValue", 8500);
    session().role->state<sandbox::ShopServer::Discount>().rate = 8500;
    visit(mall);
    const Ref<MallPanelItemData> cell = cellOf("灵宠蛋");
    EXPECT_EQ(read(cell->xianjiaLabel->node()), "41");
    EXPECT_EQ(read(cell->yuanjiaLabel->node()), "60");
    // The label follows the rate, 8500 giving 8.5, and not the two prices beside it: 85% of 60
    // would be 51, not 41.
    EXPECT_EQ(read(cell->discount_lbl->node()), "8.5折");
    const int64_t purse = held(diamonds);
    choose("灵宠蛋");
    tap("add_btn");
    // The total is the price in sight times the number of pieces, 2 × 41 = 82, and just that sum
    // leaves the purse.
    EXPECT_EQ(read("buysellpanel/mPrice"), "82");
    tap("BuyButton");
    frames();
    EXPECT_EQ(held(diamonds), purse - 82);
}

// Both rounds compare with the counts taken before the first one, so the second tap on the button
// must neither cost another 30 nor bring another item.
TEST_F(Mall, AGiftAtALowPriceIsBoughtOnce)
{
    const int64_t purse = held(diamonds), stones = held(1170);
    for (int32_t time = 0; time < 2; ++time) {
        const auto panel = open<DiscountShopping>("discountshopping");
        frames();
        EXPECT_EQ(panel->mItemPanel->node()->children().size(), 8);
        tap("discountshopping/buy_btn");
        frames();
        EXPECT_EQ(held(diamonds), purse - 30);
        EXPECT_EQ(held(1170), stones + 1);
    }
}

// One visit to a stall in four parts: buying two pieces for 160, selling a single sword, selling
// in bulk and repairing. The parts share the purse, so later sums build on earlier ones.
TEST_F(Mall, APedlarSellsTakesOldThingsAndRepairs)
{
    constexpr int32_t shoes = 19067, sword = 20101, silver = sandbox::ItemType::gold;
    auto& belongings = session().role->state<sandbox::Belongings>();
    part<sandbox::ShopServer>().openStall(session(), 7);
    frames();
    const int64_t purse = held(silver), before = held(shoes), swords = held(sword);
    ASSERT_GT(swords, 0);
    tap("portableshop/小飞鞋");
    tap("add_btn");
    EXPECT_EQ(read("portableshop/mBuyItemTotal"), "160");
    tap("portableshop/buy_btn");
    frames();
    EXPECT_EQ(held(silver), purse - 160);
    EXPECT_EQ(held(shoes), before + 2);

    tap("portableshop/出售");
    tap("portableshop/装备");
    tap("portableshop/铁剑");
    tap("commtip/确定");
    frames();
    EXPECT_EQ(held(sword), swords - 1);
    EXPECT_GT(held(silver), purse - 160);

    // While the question is open, a better piece takes the place of one that he is about to sell.
    const int32_t place = client->EquipInBag.values()[0]->mPosition;
    tap("portableshop/一键出售");
    belongings.items.at(place)->baseData->ce += 1000;
    part<sandbox::BelongingsServer>().tellItem(session(), place);
    tap("commtip/确定");
    frames();
    EXPECT_EQ(client->EquipInBag.size(), 1);
    EXPECT_TRUE(client->EquipInBag.has(place));
    // Worn pieces have negative keys in the items, so the first such entry is one that can be
    // repaired.
    const auto worn =
        std::ranges::find_if(belongings.items, [](const auto& entry) { return entry.first < 0; });
    worn->second->baseData->duration -= 3;
    const int64_t left = held(silver);
    // The 3 lost points cost 15 once. The second tap finds nothing to repair, so the sum stays at
    // left - 15.
    for (int32_t times = 0; times < 2; ++times) {
        tap("portableshop/repair_btn");
        frames();
        EXPECT_EQ(held(silver), left - 15);
    }
}

TEST_F(Mall, AStallsListBeginsAtItsStartWhateverIsChosen)
{
    const List<Ref<InterMsg::InterGoods>> goods;
    for (int32_t offer = 0; offer < 12; ++offer) {
        goods.add(make<InterMsg::InterGoods>());
        goods.back()->type_id = 2001;
        goods.back()->number = 1;
    }
    const auto stall = open<PortableShopData>(
        "portableshop", ValueMap{{"srcid", 7}, {"page", 20}, {"data", goods}});
    const auto view = stall->mBuyItemPanel->node()->above<ScrollView>();
    const auto clip = view->node()->component<Panel>();
    for (const char* const choice : {"出售", "装备", "购买", "出售", "药品"}) {
        // There must be something to scroll before each choice; otherwise a clip offset of zero
        // would prove nothing.
        ASSERT_TRUE(view->hasMore({0, 1})) << choice;
        view->moveBy({0, 100});
        tap(Text("portableshop/") + choice);
        frames();
        EXPECT_EQ(clip->clipOffset(), Vec2()) << choice;
    }
}

}
