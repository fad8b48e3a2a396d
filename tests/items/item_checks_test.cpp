/*
 * Tests CheckFuncHelper, which tells what something costs and whether the hero has enough of it,
 * has room in the bag or can pass on refinements. The answers come from shared tables and client
 * state, so a test fills what it needs before it asks. A shortage may also send messages; their
 * listeners are set up beforehand and read after a frame.
 */
#include "core/events/event_ids.h"
#include "core/helpers/check_func_helper.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/shop_itemDB.h"
#include "tests/kit/client_test.h"
#include "ui/color_format_helper.h"
#include "ui/dialog/tip_param.h"

using InterMsg::InterItem;
using testing::ElementsAre;

namespace {

struct ItemChecks : ClientTest {};

TEST_F(ItemChecks, EachCurrencyHasItsShop)
{
    int32_t id = 0;
    for (const auto& [shop, price] : {std::pair(1, 10), {2, 20}, {20, 30}, {20, 99}}) {
        shop_itemDB& goods = row(JsonDB::shop_itemDBDict, ++id);
        goods._shopid = shop;
        goods._itemid = 4001;
        goods._price = price;
    }
    // 19009 buys in shop 2, so three pieces cost 3 * 20 = 60. A count of 0 is priced as one piece,
    // and of the two offers in shop 20 the earlier one, 30, stands and not 99. An item that no
    // shop offers costs 0.
    struct {
        int32_t currency, item, count, price;
    } const cases[] = {
        {19008, 4001, 1, 10}, {19009, 4001, 3, 60}, {19017, 4001, 0, 30}, {19008, 4002, 1, 0}};
    for (const auto& [currency, item, count, price] : cases)
        EXPECT_EQ(CheckFuncHelper::GetShopPrice(currency, item, count), price) << currency;
}

TEST_F(ItemChecks, WhoLacksSomethingIsToldWhereToGetIt)
{
    constexpr int32_t diamond = 19008, pill = 4001;
    tip("TIP_ITEM_INSUFFICIENT", "{0}{1}[-]不足");
    tips({"TIP_COMMON_FAST_RECHARGE"});
    row(JsonDB::itemdefDBDict, pill)._name = "经验丹";
    row(JsonDB::itemdefDBDict, pill)._quality = 3;
    // Diamonds are in both maps on purpose: 6 exceed the 5 in the currency map but not the 99 in
    // the bag, so the check fails only if it reads the currency map.
    client->CurrencyNumDic = {{diamond, 5}};
    client->BagItemNumDic = {{diamond, 99}, {pill, 2}};
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS),
                    dialogs = hear(LocalMsgType::PUBCONFIRMWINDOWS),
                    itemTips = hear("MatItemTip_Show_Tip");
    const auto isEnough = CheckFuncHelper::CheckBagNumOrCurrencyIsEnough;

    // The last two arguments turn the messages on: the first shortage of pills stays silent, the
    // second gives an alert and a tip. Missing diamonds lead to the recharge dialog instead.
    EXPECT_TRUE(isEnough(pill, 2, true, true));
    EXPECT_FALSE(isEnough(pill, 3, false, false));
    EXPECT_FALSE(isEnough(pill, 3, true, true));
    EXPECT_FALSE(isEnough(diamond, 6, true, true));
    frames(1);
    EXPECT_THAT(taken<Text>(alerts),
                ElementsAre(ColorFormatHelper::GetHexColorByQuality(3) + "经验丹[-]不足"));
    const auto sources = taken<ValueMap>(itemTips);
    ASSERT_EQ(sources.size(), 1u);
    EXPECT_EQ(sources[0].at("typeid"), Value(pill));
    const auto offers = taken<Ref<TipParam>>(dialogs);
    ASSERT_EQ(offers.size(), 1u);
    EXPECT_EQ(offers[0]->Text, "<TIP_COMMON_FAST_RECHARGE>");
    EXPECT_NO_THROW(offers[0]->RCallBack()) << "it opens the recharge";
}

TEST_F(ItemChecks, TheBagIsFullWithItsLastOpenSlot)
{
    self->mBagBasicSize = 2;
    // The flag is both the slot number and the expected answer: with two slots, an item in slot 0
    // leaves room and one in slot 1 fills the bag.
    for (const bool isFull : {false, true}) {
        client->BagItemDic.set(isFull, make<InterItem>());
        EXPECT_EQ(CheckFuncHelper::checkBagFull(), isFull);
    }
    client->mMainCharacter = nullptr;
    EXPECT_FALSE(CheckFuncHelper::checkBagFull());
}

TEST_F(ItemChecks, RefinementsPassFromTheBagToAWornPieceThatIsNoWorse)
{
    constexpr int32_t sword = 20001, wornSword = 20002;
    self->mGhostJob = 101;
    client->mEquipRefineDataDic = {{5, {1}}, {6, {}}, {100, {1}}, {-4, {1}}};
    const auto worn = make<InterItem>(), item = make<InterItem>();
    worn->mTypeID = wornSword;
    row(JsonDB::itemdefDBDict, wornSword)._quality = 4;
    self->mItems.set(InterMsg::InterItemDef::GetEquipPosition(sword), worn);
    const auto definition = make<itemdefDB>();
    // The worn piece has quality 4. A piece of quality 5 is refused because the worn one is worse,
    // and 2 is refused as well, while 3 and 4 pass. Position 6 has no refinements, and 100 and -4
    // are refused although they have some.
    struct {
        int32_t type, position, quality, job;
        bool can;
    } const cases[] = {
        {sword, 5, 5, 0, false}, {sword, 5, 2, 0, false},   {sword, 5, 3, 100, false},
        {sword, 6, 3, 0, false}, {sword, 100, 3, 0, false}, {sword, -4, 3, 0, false},
        {4001, 5, 3, 0, false},  {sword, 5, 3, 0, true},    {sword, 5, 4, 101, true},
    };
    for (const auto& row : cases) {
        item->mTypeID = row.type;
        item->mPosition = row.position;
        definition->_quality = row.quality;
        definition->_need_job = row.job;
        EXPECT_EQ(CheckFuncHelper::CheckIfCanRefine(item, definition), row.can)
            << "row " << &row - cases;
    }
    // item and definition still hold the last row, which passed, so these answers depend on the
    // worn piece alone. Without its definition nothing can be compared; a definition handed in is
    // enough even when nothing is worn.
    EXPECT_FALSE(CheckFuncHelper::CheckIfCanRefine(item, definition, worn, nullptr));
    self->mItems.clear();
    EXPECT_FALSE(CheckFuncHelper::CheckIfCanRefine(item, definition));
    EXPECT_TRUE(CheckFuncHelper::CheckIfCanRefine(item, definition, nullptr, definition));
}

}
