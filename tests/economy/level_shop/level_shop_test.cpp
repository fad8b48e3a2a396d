/*
 * Tests the shop whose departments open with the premium level. The constructor silences the
 * server, replaces the tables with a few rows and opens the panel; from then on each answer is
 * written by the test, as window 1016 with a talk number. What the panel shows comes from both
 * sides: the tables name goods, limits and prices, the messages say how many are left. Most checks
 * read the rows in sight through goodsLeft().
 */
#include "economy/level_shop/new_gm_shop_panel_data.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"
#include "messages/NewGMShop.h"
#include "tables/NewGMLevelCfgDB.h"
#include "tables/NewGMShopCfgDB.h"
#include "tables/NewGMShopItemCfgDB.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"

#include <fmt/format.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::StartsWith;

namespace {

// Three shops, of which 1 and 2 sell something.
struct LevelShop : Playing {
    LevelShop()
    {
        silenceServer();
        // With empty tables only the rows below count. They are filled before the panel opens.
        empty(JsonDB::NewGMShopCfgDBDict, JsonDB::NewGMShopItemCfgDBDict,
              JsonDB::NewGMLevelCfgDBDict);
        for (const auto& [id, level] : {std::pair(3, 9), {1, 4}, {2, 5}}) {
            NewGMShopCfgDB& shop = row(JsonDB::NewGMShopCfgDBDict, id);
            shop._shopId = id;
            shop._needGMLevel = level;
            shop._name = "shop " + std::to_string(id);
        }
        row(JsonDB::NewGMLevelCfgDBDict, 4)._needTotalExp = 200;
        row(JsonDB::NewGMLevelCfgDBDict, 5)._needTotalExp = 900;
        // Shop 1 sells 11 and 12 as type 1 and 13 as type 2, so both a change of shop and one of
        // type can be seen. The last two numbers are the limit and the price of one piece.
        sell(11, 1, 1, 1170, 3, 100);
        sell(12, 1, 1, 5001, 2, 50);
        sell(13, 1, 2, 5002, 5, 7);
        sell(21, 2, 1, 5003, 6, 9);

        panel = open<NewGMShopPanelData>("newgmshoppanel");
        tellShops({});  // none is open yet
        // Shop 3 comes first but sells nothing, so the panel has to settle on shop 1 and not
        // simply on the first one told.
        tellShops({3, 1, 2});
    }

    static void sell(int32_t id, int32_t shop, int32_t type, int32_t item, int32_t limit,
                     int32_t price)
    {
        NewGMShopItemCfgDB& goods = row(JsonDB::NewGMShopItemCfgDBDict, id);
        goods._goodsId = id;
        goods._shopId = shop;
        goods._goodsType = type;
        goods._itemId = item;
        goods._buyCount = limit;
        goods._buyNeedItemId = 19008;
        goods._buyNeedItemNum = price;
    }
    void tellShops(std::initializer_list<int32_t> ids) const
    {
        const auto shops = make<NewGMShop::S_C_PanelLeftLabelData>();
        // Level 4 is enough for shop 1, while shop 2 needs 5. The 50 points are measured against
        // the 200 in the table row of level 4.
        shops->nGMLevel = 4;
        shops->nGMLevelExp = 50;
        for (const int32_t id : ids) {
            shops->data.add(make<NewGMShop::LeftLabelNode>());
            shops->data.back()->nShopId = id;
        }
        replyToWindow(1016, 1, shops);
    }
    // Serves the shop's data and the result of a purchase alike, since both messages have the same
    // fields. Each pair in left holds the id of the goods and the number that may still be bought.
    template<class Message>
    void tellGoods(int32_t talk, int32_t shop,
                   std::initializer_list<std::pair<int32_t, int32_t>> left) const
    {
        const auto told = make<Message>();
        told->nShopId = shop;
        for (const auto& [goods, count] : left) {
            told->list.add(make<NewGMShop::GoodsNode>());
            told->list.back()->nGoodsId = goods;
            told->list.back()->nRemainBuyCnt = count;
        }
        replyToWindow(1016, talk, told);
    }
    void tellShop(int32_t shop, std::initializer_list<std::pair<int32_t, int32_t>> left) const
    {
        tellGoods<NewGMShop::S_C_ShopData>(2, shop, left);
    }
    // Gives the rows in view as "goods:left", so a single comparison covers the choice, the order
    // and the numbers.
    Lines goodsLeft() const
    {
        Lines goods;
        for (const auto& row : shownRows<NewGMShopItemData>(panel->shopItem_grid))
            goods.push_back(fmt::format("{}:{}", row->ShopItemDB()->_goodsId, row->left()));
        return goods;
    }

    Ref<NewGMShopPanelData> panel;
};

TEST_F(LevelShop, ShowsTheGoodsOfTheChosenShopWithWhatIsLeft)
{
    EXPECT_EQ(sent<NewGMShop::C_S_ReqShopData>("NewGMShop", 101)->nShopId, 1);
    tellShop(2, {{21, 1}});
    EXPECT_THAT(goodsLeft(), IsEmpty());  // the page shows shop 1, and hasn't asked for shop 2
    // Goods 11 aren't mentioned and keep their full limit of 3. Goods 99 are in no table and must
    // not get a row.
    tellShop(1, {{12, 1}, {99, 7}});
    EXPECT_THAT(goodsLeft(), ElementsAre("11:3", "12:1"));
    tap(shownRows<NewGMShopItemData>(panel->shopItem_grid)[0]->itemParent_tf);
    frames();
    EXPECT_FALSE(shown("buysellpanel")) << "the icon tells about the item";

    // The result of a purchase changes the count of 12 only. It has to last when he looks at the
    // other type and returns.
    tellGoods<NewGMShop::S_C_BuyResult>(3, 1, {{12, 0}});
    EXPECT_THAT(goodsLeft(), ElementsAre("11:3", "12:0"));
    panel->Type2Click();
    EXPECT_THAT(goodsLeft(), ElementsAre("13:5"));
    panel->Type1Click();
    EXPECT_THAT(goodsLeft(), ElementsAre("11:3", "12:0"));
}

TEST_F(LevelShop, GoodsAreSoldOutOnlyWhereTheServerSaysThatNoneAreLeft)
{
    sell(12, 1, 1, 5001, 0, 50);  // goods without a limit
    sell(14, 1, 1, 5003, 4, 60);
    // Three cases: 14 has none left, 11 is told as -1, and 12, which has no limit, isn't
    // mentioned. Only the 0 told by the server means sold out.
    tellShop(1, {{14, 0}, {11, -1}});
    // Listens before the taps below. Of the three rows, the one that is sold out must not make an
    // offer, which leaves two.
    const ValueList offers = hear(LocalMsgType::BUYSELLITEM);
    Lines soldOut;
    for (const auto& row : shownRows<NewGMShopItemData>(panel->shopItem_grid)) {
        if (row->hasSallOut_go->active())
            soldOut.push_back(std::to_string(row->ShopItemDB()->_goodsId));
        row->ItemClick();
    }
    EXPECT_THAT(soldOut, ElementsAre("14"));
    EXPECT_EQ(offers.size(), 2);
}

TEST_F(LevelShop, OneKeyBuysTheShopInSightAtThePriceThatItNames)
{
    tellShop(1, {{12, 1}});
    tap("newgmshoppanel/shop 2");
    frames();
    panel->OnekeyBuyClick();  // the goods of shop 2 are still to come
    frames();
    EXPECT_FALSE(shown("commtip/content_lbl"));
    tap("newgmshoppanel/shop 1");
    tellShop(1, {{12, 1}});
    panel->OnekeyBuyClick();
    frames();
    // All that is left of type 1 in shop 1: 3 * 100 for goods 11 and 1 * 50 for goods 12 make 350.
    // Goods 13 belong to type 2 and aren't counted.
    EXPECT_EQ(read("commtip/content_lbl"), Global::GetTip("P&N_G_M_S_P&8", "350钻石"));
    panel->Type2Click();  // he turns to other goods behind the question
    tap("commtip/确定");
    frames();
    const auto order = sent<NewGMShop::C_S_OneKeyBuy>("NewGMShop", 103);
    // The order has to match the question he said yes to, so it keeps type 1 although type 2 is
    // now in view.
    EXPECT_EQ(order->nShopId, 1);
    EXPECT_EQ(order->nGoodsType, 1);
}

TEST_F(LevelShop, AShopAsksForItsPremiumLevel)
{
    EXPECT_EQ(read("progress_lbl"), "50/200");
    // 50 / 200 is 0.25, which a float holds exactly, so a plain comparison will do.
    EXPECT_EQ(panel->progress_spr->fillAmount(), 0.25f);
    EXPECT_EQ(read("lockDesp_lbl"), "");
    tap("newgmshoppanel/shop 2");
    frames();
    tellShop(2, {});
    EXPECT_EQ(read("lockDesp_lbl"), Global::GetTip("P&N_G_M_S_P&5", 5));
    // With level 4 he can look at shop 2, but buying is answered with a tip instead of the
    // question about the price.
    panel->OnekeyBuyClick();
    frames();
    EXPECT_EQ(read("commtip/content_lbl"), Global::GetTip("P&N_G_M_S_P&7"));
    tap("commtip/取消");

    const auto change = make<NewGMShop::S_C_GMExpOrGMLevelChange>();
    change->nGMLevel = 5;
    replyToWindow(1016, 4, change);
    EXPECT_EQ(read("lockDesp_lbl"), "");
    // Level 5 is the last one in the table, so there is no next goal to count towards.
    EXPECT_EQ(read("progress_lbl"), "已满");
    setting("NEY_GM_SHOP_ONE_KEY_BUY_NEED_GM_LEVEL", "6");
    // The same message again makes the panel read the new setting. It demands level 6, more than
    // the 5 of the shop, and the higher demand is the one named.
    replyToWindow(1016, 4, change);
    EXPECT_EQ(read("lockDesp_lbl"), Global::GetTip("P&N_G_M_S_P&5", 6));
}

}
