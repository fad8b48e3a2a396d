/*
 * Plays the customer of the buying panels and compares what is shown, what is ordered and what
 * changes hands. The fixture puts one known offer into the tables and fills the purse; a test then
 * changes rows or holdings, sends an offer as a local message, taps nodes by name and reads the
 * panel's texts. Orders are checked as text decoded from the bytes of the requests. Reading the
 * request log also empties it, so a test clears it before the step that it measures.
 */
#include "economy/premium/gm_panel_logic.h"
#include "economy/purchase/buy_sell_data.h"
#include "economy/purchase/buy_sell_item_data.h"
#include "economy/purchase/npc_purchase.h"
#include "economy/support/support_pavilion.h"
#include "messages/GMPrivilege.h"
#include "messages/GMShop.h"
#include "messages/GameActivity.h"
#include "messages/SupporResPavilion.h"
#include "sandbox/economy/shop_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "tables/NewGMShopCfgDB.h"
#include "tables/NewGMShopItemCfgDB.h"
#include "tables/shopDB.h"
#include "tables/shop_itemDB.h"
#include "tables/supporResPavilionDB.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using LogicLibrary::BuySellItemData;
using LogicLibrary::GMPanelLogic;
using sandbox::ItemType::diamonds;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

constexpr int32_t stone = 1170, charm = 1115, token = 19035, godSoul = 25001;

// Shop 90 sells the goods 900: five stones for 99 diamonds. Privilege cards lower its prices.
struct Purchases : Playing {
    Purchases()
    {
        shop_itemDB& goods = row(JsonDB::shop_itemDBDict, 900);
        goods._id = 900;
        goods._shopid = 90;
        goods._itemid = stone;
        goods._price = 99;
        goods._moneyid = diamonds;
        goods._buypile = 5;
        // Type 1 lets the privilege discount count. With type 2 the first test expects the full
        // price even at a rate of 8000.
        row(JsonDB::shopDBDict, 90)._type = 1;
        own(diamonds, 1000);
        // Takes out what the start of the game has sent, so that a test finds only its own
        // requests.
        requests();
    }

    // Sets the holding instead of adding to it: whatever is held goes first, then the amount is
    // given. With 1000 diamonds held, own(diamonds, 98) leaves 98.
    void own(int32_t money, int32_t amount) const
    {
        const int64_t held = session().role->state<sandbox::Belongings>().count(money);
        part<sandbox::BelongingsServer>().subtract(session(), money, held);
        give(money, amount);
    }
    int64_t held(int32_t type) const
    {
        return session().role->state<sandbox::Belongings>().count(type);
    }
    // The value may be a text of numbers, a goods object, a component or a map; the panel has to
    // tell them apart. The frames afterwards let it open before anything is tapped or read.
    static void offer(const Value& param)
    {
        MsgDispatch::SendMsg(LocalMsgType::BUYSELLITEM, param, true);
        frames();
    }
    void buy()
    {
        tap("BuyButton");
        frames();
    }
    // Buys what is offered. Returns each order as "system request:numbers in the message".
    Lines bought(const Value& param)
    {
        // Drops requests from earlier offers, which would otherwise be returned as orders of this
        // one.
        requests();
        offer(param);
        buy();
        Lines orders;
        // Requests without a system name are passed over, as they are no orders of a shop.
        for (const sandbox::Request& order : requests())
            if (!order.system.empty())
                orders.push_back(
                    fmt::format("{} {}:{}", order.system, order.number, numbersIn(order.text())));
        return orders;
    }
    // Reads a message whose fields are each one byte of tag and one number in groups of seven
    // bits, lowest group first. The bytes 08 5A 10 84 07 give " 90 900": 5A is 90, and 84 07 is 4
    // + 7 * 128. A text field or a longer tag would be misread, so it fits only orders made of
    // plain numbers.
    static Text numbersIn(const Text& message)
    {
        Text numbers;
        for (size_t at = 0; at < message.size();) {
            ++at;  // skips the byte that tells the field
            int32_t number = 0, shift = 0;
            // The exchange hands over the present shift and raises it by seven for the next byte;
            // a set high bit says that another byte follows.
            do
                number |= (message[at] & 0x7f) << std::exchange(shift, shift + 7);
            while (message[at++] & 0x80);
            // The space stands before each number, which is why the expected orders have one after
            // the colon.
            numbers += " " + std::to_string(number);
        }
        return numbers;
    }
    static Text dialog() { return read("commtip/content_lbl"); }
};

// Makes a new object at each call, so a test may change its count without touching the goods of
// another offer.
Ref<GameActivity::NotifyGoodCount> activityGoods()
{
    const auto goods = make<GameActivity::NotifyGoodCount>();
    goods->nID = 31;
    goods->nItemID = stone;
    goods->nPrice = 10;
    goods->nRealItemId = diamonds;
    goods->nLeftCount = 4;
    return goods;
}

TEST_F(Purchases, ThePlayerPaysTheTotalThatHeHasSeen)
{
    // Rates are parts of 10000, and the price of one bundle is rounded up before it is multiplied.
    // At 8000, 99 becomes 79.2, then 80, and three cost 240; at 5500, 54.45 becomes 55 and three
    // cost 165. A rate of 0 means no discount.
    const std::tuple<int32_t, int32_t, const char*> discounts[] = {
        {0, 1, "297"}, {8000, 1, "240"}, {5500, 1, "165"}, {8000, 2, "297"}};
    for (const auto& [rate, shopType, total] : discounts) {
        // The panel and the server each have their own source for the rate. Both must be set
        // alike, or the total shown would differ from the sum taken.
        replace("Global", "GetPrivilegeValue", rate);
        session().role->state<sandbox::ShopServer::Discount>().rate = rate;
        row(JsonDB::shopDBDict, 90)._type = shopType;
        own(diamonds, 1000);
        const int64_t stones = held(stone);

        offer("1170_90");
        // The count starts at one, so two taps make three.
        tap("add_btn");
        tap("add_btn");
        EXPECT_EQ(read("mPrice"), total) << rate;
        buy();
        EXPECT_EQ(std::to_string(1000 - held(diamonds)), total) << rate;
        // Three bundles of five, as _buypile says.
        EXPECT_EQ(held(stone) - stones, 15);
        EXPECT_FALSE(shown("buysellpanel"));
    }
}

TEST_F(Purchases, TheCountEndsWithThePurseTheLimitAndWhatIsLeft)
{
    // The smallest limit wins. 1000 diamonds pay for ten at 99; mostAtOnce cuts that to three, and
    // a third number of 2 in the offer to two. A mostAtOnce of 0 or -1 and a third number of 0 set
    // no limit, so 300 diamonds give three. With 98 not even one can be paid, yet the count stays
    // at one.
    const struct {
        const char* offer;
        int32_t mostAtOnce, purse;
        const char *most, *total;
    } cases[] = {{"1170_90", 0, 1000, "10", "990"},
                 {"1170_90", 3, 1000, "3", "297"},
                 {"1170_90_2", 3, 1000, "2", "198"},
                 {"1170_90_0", -1, 300, "3", "297"},
                 {"1170_90_2", 0, 98, "1", "99"}};
    for (const auto& one : cases) {
        row(JsonDB::shop_itemDBDict, 900)._maxbuycount = one.mostAtOnce;
        own(diamonds, one.purse);
        offer(one.offer);
        tap("max_btn");
        EXPECT_EQ(read("buysellpanel/num_lbl"), one.most) << one.offer;
        EXPECT_EQ(read("mPrice"), one.total) << one.offer;
    }
}

// A count of -1 means that the activity has any number of them.
TEST_F(Purchases, AnActivitysGoodsRunOut)
{
    const Ref<GameActivity::NotifyGoodCount> goods = activityGoods();
    // isSold doubles as the expected number of orders, one or none. Only -1 stands for an endless
    // supply; -2 sells nothing, just like 0.
    for (const auto& [left, isSold] : {std::pair(4, true), {0, false}, {-1, true}, {-2, false}}) {
        goods->nLeftCount = left;
        for (const Value& param :
             {Value(goods), Value(ValueMap{{"notifyGoodCount", goods}, {"personScore", 25}})})
            EXPECT_EQ(bought(param).size(), isSold) << left;
    }
}

TEST_F(Purchases, WhenTheDiscountHasEndedTheNewPriceIsShownFirst)
{
    replace("Global", "GetPrivilegeValue", 8000);
    offer("1170_90");
    // The discount ends while the panel is open with the old price of 80.
    replace("Global", "GetPrivilegeValue", 0);
    requests();
    // This tap only brings the price up to date and orders nothing; the second one buys at the 99
    // that the player has now seen.
    buy();
    EXPECT_EQ(read("mPrice"), "99");
    EXPECT_THAT(requests("shop", 101), IsEmpty());
    buy();
    EXPECT_EQ(requests("shop", 101).size(), 1);
}

TEST_F(Purchases, GoodsThatNobodySellsCantBeBought)
{
    allowError("param type error");
    for (const Value& param : {Value("1170_77"), Value("9999999_90"), Value(), Value(5)}) {
        offer(param);
        // The panel does open for each of these values, but without a button to buy.
        EXPECT_TRUE(shown("buysellpanel"));
        EXPECT_FALSE(shown("BuyButton"));
    }
}

TEST_F(Purchases, EachKindOfGoodsIsAskedForAtItsOwnShop)
{
    auto& premium = row(JsonDB::NewGMShopItemCfgDBDict, 61);
    premium._goodsId = 61;
    premium._shopId = 6;
    premium._itemId = stone;
    premium._buyNeedItemId = diamonds;
    premium._buyNeedItemNum = 7;
    // The last number of the offer is measured against this level: "1170_61_3_0_1_5" is ordered,
    // while the same offer ending in 4 gets a dialog and sends nothing.
    row(JsonDB::NewGMShopCfgDBDict, 6)._needGMLevel = 5;

    auto& pavilion = row(JsonDB::supporResPavilionDBDict, 71);
    pavilion._id = 71;
    pavilion._itemid = stone;
    pavilion._moneyid = diamonds;
    pavilion._price = 8;
    const auto cell = Node::create("cell", root)->add<SupportResourceGeItemData>();
    // The component itself is the offer. Its selfId finds the row in the table and is also the
    // first number of the order.
    cell->selfId = 71;

    // This offer needs no table row, as the object carries price, limit and currency itself. The
    // order "81 2" is made of its param and of initNum, the count at which the panel starts.
    const auto godPower = make<BuySellItemData>();
    godPower->typeID = stone;
    godPower->limitNum = 9;
    godPower->price = 12;
    godPower->initNum = 2;
    godPower->consumeItemId = 19033;
    godPower->param = {81};

    // After the colon stand the shop, the goods, the item and the count.
    EXPECT_THAT(bought("1170_90"), ElementsAre("shop 101: 90 900 1170 1"));
    EXPECT_THAT(bought("1170_61_3_0_1_5"), ElementsAre("NewGMShop 102: 61 1"));
    EXPECT_THAT(bought(activityGoods()), ElementsAre("GameActivity 500: 31 1"));
    EXPECT_THAT(bought(cell), ElementsAre("SupporResPavilion 200: 71 1"));
    EXPECT_THAT(bought(godPower), ElementsAre("GodPowerEquip 107: 81 2"));

    EXPECT_THAT(bought("1170_61_3_0_1_4"), IsEmpty()) << "his premium level is too low";
    EXPECT_THAT(dialog(), StartsWith("尊享等级不足"));
}

// The offer itself tells whether the goods cost points, not the panel that is open behind it.
TEST_F(Purchases, GoodsForPointsAreKnownByTheirParameter)
{
    // An ordinary offer must still go to its shop while a node of this name is open.
    Node::create("ganenpanel", root);
    EXPECT_EQ(bought("1170_90").size(), 1);
    EXPECT_THAT(bought(ValueMap{{"notifyGoodCount", activityGoods()}, {"personScore", 25}}),
                ElementsAre("GameActivity 900: 31 1"));

    // The goods may also come under the key "info". 25 points at 10 apiece allow two, though four
    // are left, so the total is 20.
    offer(ValueMap{{"info", activityGoods()}, {"personScore", 25}});
    tap("max_btn");
    EXPECT_EQ(read("mPrice"), "20");
    buy();
    buy();
    EXPECT_EQ(requests("GameActivity", 900).size(), 2) << "it stays open to give again";
}

// He buys three of each kind, and pays the total that the panel has named.
TEST_F(Purchases, EachKindOfGoodsCostsTheTotal)
{
    auto& premium = row(JsonDB::NewGMShopItemCfgDBDict, 61);
    premium._goodsId = 61;
    premium._itemId = stone;
    premium._zipCount = 1;
    premium._buyCount = 3;
    premium._buyNeedItemId = 19039;
    premium._buyNeedItemNum = 7;
    // Called only so that the shop's row exists; nothing in it is changed.
    row(JsonDB::NewGMShopCfgDBDict, premium._shopId);
    auto& pavilion = row(JsonDB::supporResPavilionDBDict, 71);
    pavilion._id = 71;
    pavilion._itemid = stone;
    pavilion._moneyid = 19011;
    pavilion._price = 8;
    pavilion._buytimes = 3;
    const auto cell = Node::create("cell", root)->add<SupportResourceGeItemData>();
    cell->selfId = 71;
    empty(JsonDB::tokenShop_itemDBDict);
    auto& forTokens = row(JsonDB::shop_itemDBDict, 901);
    forTokens._shopid = 91;
    forTokens._itemid = stone;
    forTokens._price = 6;
    forTokens._moneyid = token;
    GMPanelLogic::AlreadyToKen = 1000;

    // The totals are three times the prices 99, 7, 8 and 6.
    const std::tuple<Value, int32_t, int32_t> kinds[] = {{"1170_90", diamonds, 297},
                                                         {"1170_61_3_0_1_5", 19039, 21},
                                                         {cell, 19011, 24},
                                                         {"1170_91", token, 18}};
    for (const auto& [goods, money, total] : kinds) {
        own(money, 1000);
        const int64_t stones = held(stone);
        offer(goods);
        tap("add_btn");
        tap("add_btn");
        EXPECT_EQ(read("mPrice"), std::to_string(total));
        buy();
        EXPECT_EQ(held(money), 1000 - total) << money;
        // At least three, because a piece of the diamond offer is a bundle of five and brings
        // fifteen stones.
        EXPECT_GE(held(stone), stones + 3) << money;
    }
}

TEST_F(Purchases, WhoIsShortOfDiamondsIsLedToTheRecharge)
{
    // One diamond less than the price of 99.
    own(diamonds, 98);
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    EXPECT_EQ(bought("1170_90").size(), 1) << "the server has the last word";
    tap("充值");
    EXPECT_THAT(opened->made, ElementsAre(StartsWith("1108 2")));
}

TEST_F(Purchases, WhoHasNoCharmLeftIsShownWhereToBuyOne)
{
    defineItem(charm);
    row(JsonDB::shop_itemDBDict, 900)._moneyid = charm;
    own(charm, 0);
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    // Listening has to start before the offer is made, since the list holds the test's own offer
    // first and then the one for the charm that the panel sends by itself.
    const ValueList offers = hear(LocalMsgType::BUYSELLITEM);
    bought("1170_90");
    EXPECT_THAT(texts(offers), ElementsAre("1170_90", "1115_2_0"));
    EXPECT_THAT(opened->made, ElementsAre(StartsWith("1158")));
}

TEST_F(Purchases, TokensAreSpentUpToTheQuotaOfTheDay)
{
    const auto goods = make<BuySellItemData>();
    goods->typeID = stone;
    goods->limitNum = 5;
    goods->price = 100;
    goods->consumeItemId = token;
    // Puts the price and the currency on the button, as the label read below shows.
    goods->isChangeBtnName = 1;
    own(token, 100);
    offer(goods);
    EXPECT_EQ(read("BtnName_lbl"), "100代币购买");
    EXPECT_THAT(bought(goods), ElementsAre("GMShop 200: 1170 1")) << "no quota is known yet";

    const auto pack = make<GMPrivilege::PrivigeBuyDataStu>();
    const auto logic = ModelManager::Get<GMPanelLogic>();
    // The dictionaries belong to a shared model, so old entries are removed to let the pack added
    // below decide alone.
    logic->PrivilegeItem_Dic.clear();
    own(token, 100);
    logic->PartnerItem_Dic.set(1, pack);
    // With 99 spent, another 100 would pass the quota. It counts only once isQuotaTold is set;
    // before that the same order went through.
    GMPanelLogic::AlreadyToKen = 99;
    GMPanelLogic::isQuotaTold = true;
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    EXPECT_THAT(bought(goods), IsEmpty());
    tap("前往查看");
    EXPECT_THAT(opened->made, ElementsAre(StartsWith("133705")));

    // While the pack is not bought, the dialog leads to the place that offers it. Once it is
    // bought, there is only the message that the quota is used up.
    pack->nBuyFlag = 1;
    EXPECT_THAT(bought(goods), IsEmpty());
    EXPECT_THAT(dialog(), StartsWith("今日的代币额度已经用完"));
    MsgDispatch::SendMsg(LocalMsgType::CLOSE_PUBCONFIRMWINDOWS, {}, true);

    // The quota is still used up here, yet the dialog speaks of too few tokens: the purse is
    // looked at before the quota.
    own(token, 99);
    EXPECT_THAT(bought(goods), IsEmpty());
    EXPECT_THAT(dialog(), StartsWith("代币不足"));

    passMidnight();
    EXPECT_TRUE(GMPanelLogic::maySpend(100));
    GMPanelLogic::MaxToken = 100;
    const auto purchase = make<GMShop::S_C_BuyItem>();
    purchase->nAlreadyCost = 100;
    // A cost of 100 against a quota of 100 would leave nothing, but it must not count against the
    // new day.
    replyToWindow(2032, 2, purchase);
    EXPECT_TRUE(GMPanelLogic::maySpend(100)) << "the quota was yesterday's";
}

TEST_F(Purchases, AGodSoulNeedsRoomInItsBag)
{
    defineItem(godSoul)._sub_type = 2501;
    row(JsonDB::shop_itemDBDict, 900)._itemid = godSoul;
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    // The fourth number is the room in the bag: with 0 a notice comes instead of an order, with 4
    // the order goes out.
    EXPECT_THAT(bought("25001_90_9_0"), IsEmpty());
    EXPECT_EQ(texts(notices), Lines{Global::GetTip("B_S_L_10996")});
    offer("25001_90_9_4");
    buy();
    EXPECT_EQ(sent(), Lines{"godhoodsystem 401 900_1"});

    offer("25001_90_9_4");
    const auto panel = shown<BuySellData>();
    // A second model must replace the first instead of standing beside it, hence the two rounds.
    for (int times = 0; times < 2; ++times)
        MsgDispatch::SendMsg("BuySell_SetShenHunBlueprint", Node::create("soul"), true);
    frames();
    std::vector<Text> seen;
    // The icon may remain as a hidden child, so only active ones are counted.
    for (const Ref<Node>& child : panel->mICON->children())
        if (child->active())
            seen.push_back(child->name().substr(0, 4));
    EXPECT_THAT(seen, ElementsAre("soul")) << "the model takes the icon's place";
}

TEST_F(Purchases, AnNpcSellsTheItemThatHeNames)
{
    constexpr int32_t potion = 2001, silver = 19011, priceOfThree = 300;
    const int64_t potions = held(potion), purse = held(silver);
    // The item is the number before the comma; what follows must not disturb the reading.
    reply(Id::cResNPCTalkWindow, 7u, 69, 0, Text("2001,1?x"));
    frames(10);
    EXPECT_EQ(read("mNameLabel"), "金创药");
    tap("buypanel/add_btn");
    tap("buypanel/add_btn");
    EXPECT_EQ(read("mTotalPriceLabel"), "300");
    tap("buypanel/buy_btn");
    frames();
    EXPECT_EQ(held(potion), potions + 3);
    EXPECT_EQ(held(silver), purse - priceOfThree);
    EXPECT_FALSE(shown("buypanel"));

    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    // An item that he doesn't sell brings a notice naming it, and no panel.
    reply(Id::cResNPCTalkWindow, 7u, 69, 0, Text("1170"));
    frames(10);
    EXPECT_EQ(texts(notices), Lines{Global::GetTip("B_P_11414", stone)});
    EXPECT_FALSE(shown("buypanel"));
}

TEST_F(Purchases, AnNpcsOfferGoesWithTheNextOneAndWithTheMap)
{
    for (const char* item : {"2001", "19067"}) {
        reply(Id::cResNPCTalkWindow, 7u, 69, 0, Text(item));
        frames(10);
    }
    // Counts the open panels, as a mere test for presence would not notice that the first offer
    // had stayed behind the second.
    EXPECT_EQ(sandbox::Finger::allShown("buypanel").size(), 1);
    EXPECT_EQ(read("buypanel/mNameLabel"), "小飞鞋");
    MsgDispatch::SendMsg(Id::cNotifyMapLeave, {}, true);
    frames();
    EXPECT_FALSE(shown("buypanel"));
}

}
