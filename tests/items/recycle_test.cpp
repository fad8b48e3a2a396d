/*
 * Tests the panel that takes the player's items back for currency, along with its home page,
 * ranking and targets. Usually the bag is filled, the panel opened and cells marked by hand or by
 * thresholds; then the totals, the labels and the positions in the sale request are compared. A
 * test that calls offer or listTargets silences the sandbox server first, since its answer could
 * replace what was handed in. Elsewhere the sandbox answers, and the test waits some frames for
 * it.
 */
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "items/cells/pub_item_init_data.h"
#include "items/recycle/item_recycle_panel_data.h"
#include "items/recycle/recycle_main_panel_data.h"
#include "items/recycle/recycle_rank_panel_data.h"
#include "items/recycle/recycle_target_panel_data.h"
#include "messages/itemRecycle.h"
#include "protocol/records/item.h"
#include "sandbox/items/recycle_server.h"
#include "tables/itemRecyclePriceDB.h"
#include "tables/itemRecyclePublicDB.h"
#include "tests/items/with_bag.h"
#include "tests/kit/moved_lists.h"
#include "tests/kit/pages.h"
#include "ui/panels/ui_manager.h"

namespace {

using namespace itemRecycle;
using testing::ElementsAre;
using testing::IsEmpty;

struct Recycling : WithBag {
    static constexpr int32_t function = 1008603, window = 1011;

    void offer(int64_t diamonds, int64_t bound, int32_t extraRate = 0, int32_t seconds = 0) const
    {
        const auto terms = make<S_C_RecyclePanel>();
        terms->nDiaRemainAmount = diamonds;
        terms->nBindDiaRemainAmount = bound;
        terms->nExtraRate = extraRate;
        // 25000 stands for 2.5 times and is shown as 2倍, so the fraction is dropped.
        terms->nMult = 25000;
        terms->nMultCountDown = seconds;
        replyToWindow(window, 2, terms);
    }
    // Returns the bag positions named in the sale request, not the item types.
    std::vector<int32_t> sell()
    {
        tap("recycle_btn");
        frames();
        const List<int32_t> positions = sent<C_S_Recycle>("ItemRecycle", 104)->nPosition;
        return {positions.view().begin(), positions.view().end()};
    }
    void listTargets(std::initializer_list<std::pair<int32_t, int32_t>> idsAndStates) const
    {
        const auto targets = make<S_C_TargetPanel>();
        for (const auto& [id, state] : idsAndStates) {
            targets->list.add(make<TargetNode>());
            targets->list.back()->nId = id;
            targets->list.back()->nProgress = 3;
            targets->list.back()->nState = state;
        }
        replyToWindow(window, 3, targets);
    }
};

TEST_F(Recycling, TotalsFollowPricesRatesAndAllowances)
{
    row(JsonDB::itemRecyclePublicDBDict, 1)._fixedRecycleRate = "5000;2500";
    row(JsonDB::itemRecyclePriceDBDict, junk)._recyclePrice = "19008;100";
    row(JsonDB::itemRecyclePriceDBDict, moneyBag)._recyclePrice = "19011;8";
    row(JsonDB::itemRecyclePriceDBDict, box)._recyclePrice = "19008;2000000000";
    put(0, junk, 3);
    put(1, moneyBag, 5);
    put(2, box, 9);
    put(3, choiceBox);
    silenceServer();
    openFunction(function, "Prop");
    EXPECT_EQ(sent<C_S_RecyclePanel>("ItemRecycle", 101)->nType, 2);
    EXPECT_FALSE(cellOf(choiceBox)) << "it has no price";
    tapCell(junk);
    // Three junk at 100 each, with no rate applied because the silenced server has sent no terms.
    EXPECT_EQ(read("sum_lbl"), "300") << "before the server has answered";

    // The extra rate 5000, a half, raises 300 to 450. The fixed rate 5000 would add 150 in
    // brackets, but the allowance ends at 100. Five moneyBag at 8 make 40, with the half 60; the
    // fixed rate 2500, a quarter, adds 10 in brackets and leaves 60 of the allowance of 70.
    offer(100, 70, 5000);
    tapCell(moneyBag);
    EXPECT_EQ(read("sum_lbl"), "450（+100）");
    EXPECT_EQ(read("sum2_lbl"), "60（+10）");
    EXPECT_EQ(read("downTip_lbl"), "剩余加成额度：0钻石，60元宝");
    // Nine boxes at 2000000000 exceed 32 bits. The total stops at 2147483647 and does not wrap.
    tapCell(box);
    EXPECT_EQ(read("sum_lbl"), "2147483647（+100）");
}

TEST_F(Recycling, PricesStarsAndKeepsAPieceWithoutAPrice)
{
    // An entry holds star, currency and amount. Both pieces have 2 stars: the sword takes 50 from
    // its second entry, while the robe has an entry for 1 star only, gets no price and stays out
    // of the sale. A lower star's price is not used instead.
    row(JsonDB::itemRecyclePriceDBDict, ironSword)._otherRecyclePrice = "1;19009;30|2;19008;50";
    row(JsonDB::itemRecyclePriceDBDict, robe)._otherRecyclePrice = "1;19009;30";
    put(4, ironSword);
    put(7, robe);
    hero().mItems.at(4)->mExcellentStar = hero().mItems.at(7)->mExcellentStar = 2;
    silenceServer();
    openFunction(function, "Equip");
    tap("itemrecyclepanel/all");
    pass(0.5);
    EXPECT_EQ(read("sum_lbl"), "50");
    EXPECT_EQ(read("sum2_lbl"), "0");
    EXPECT_THAT(sell(), ElementsAre(4));
}

TEST_F(Recycling, SellsOnlyWhatIsSeenMarked)
{
    put(0, ironSword);
    put(1, robe);
    put(2, fineSword);
    put(3, junk);
    openFunction(function, "Equip");
    EXPECT_THAT(markedTypes(), ElementsAre(ironSword, fineSword, robe));
    silenceServer();
    // Other items take the places of two marked pieces. The mark must not pass to the newcomers,
    // or the sale would include something that was never seen marked; only place 2 is sold.
    put(0, 20405);
    put(1, moneyBag);
    EXPECT_THAT(markedTypes(), ElementsAre(fineSword));
    EXPECT_FALSE(cellOf(robe) || cellOf(moneyBag));
    EXPECT_THAT(sell(), ElementsAre(2));

    pass(2);  // the silent server won't answer the sale
    tap("道具回收");
    EXPECT_THAT(sell(), IsEmpty()) << "the choice of the other tab";
}

TEST_F(Recycling, WhatComesToAnEmptyPlaceAppears)
{
    put(0, ironSword);
    openFunction(function, "Equip");
    // The piece arrives while the panel is open, so the list has to follow the bag and not just
    // show what it held at opening.
    put(5, fineSword);
    EXPECT_TRUE(cellOf(fineSword));
}

TEST_F(Recycling, TwoQuickTapsOnAllLeaveNothingChosen)
{
    put(0, junk);
    openFunction(function, "Prop");
    tap("itemrecyclepanel/all");
    EXPECT_THAT(markedTypes(), ElementsAre(junk));
    // No time passes between the taps. The wait afterwards gives any marking still under way from
    // the first tap time to show itself.
    tap("itemrecyclepanel/all");
    pass(0.5);
    EXPECT_THAT(markedTypes(), IsEmpty());
    EXPECT_FALSE(shown("gou_go"));
}

TEST_F(Recycling, ASaleEmptiesTheChoiceAndBringsATargetInReach)
{
    for (int32_t position = 0; position < 5; ++position)
        put(position, purpleSword);
    // This piece lies beyond the thresholds, so the sale names only places 0 to 4.
    put(5, 20405);
    openFunction(function, "Equip");
    EXPECT_FALSE(shown("rp_go"));
    EXPECT_THAT(sell(), ElementsAre(0, 1, 2, 3, 4));
    frames();
    EXPECT_FALSE(cellOf(purpleSword));
    EXPECT_EQ(read("sum_lbl"), "0");
    EXPECT_EQ(read("downTip_lbl"), "剩余加成额度：490钻石，2000元宝");
    // The sale brings target 1 in reach, and claiming it below makes targetRP_go disappear.
    EXPECT_TRUE(shown("rp_go") && shown("targetRP_go"));

    tap("target_btn");
    frames();
    tap("get_btn");
    frames();
    EXPECT_EQ(sent<C_S_GetTargetAward>("ItemRecycle", 103)->nId, 1);
    EXPECT_TRUE(shown("hasGet_go"));
    EXPECT_FALSE(shown("targetRP_go"));
}

TEST_F(Recycling, ThresholdsAreKeptOnTheDevice)
{
    // These must be stored before the panel opens, because its first marking already follows them.
    // -1 stands for no threshold.
    Settings::set("ItemRecyclePanelData_EquipPhase", 1);
    Settings::set("ItemRecyclePanelData_EquipQuality", -1);
    put(0, ironSword);
    put(1, purpleSword);
    put(2, 20304);
    openFunction(function, "Equip");
    EXPECT_THAT(markedTypes(), ElementsAre(ironSword));
    // Picking a phase while the quality is unset also fills in a quality, 3, and all three values
    // are stored. 20304 stays unmarked throughout.
    chooseThreshold(0, "3阶及以下");
    EXPECT_THAT(markedTypes(), ElementsAre(ironSword, purpleSword));
    EXPECT_EQ(Settings::getInt("ItemRecyclePanelData_EquipPhase"), 3);
    EXPECT_EQ(Settings::getInt("ItemRecyclePanelData_EquipQuality"), 3);
    EXPECT_EQ(Settings::getInt("ItemRecyclePanelData_EquipStar"), 1);
    EXPECT_TRUE(shown("紫色及以下"));
}

TEST_F(Recycling, AStricterThresholdSparesWhatWasChosenBefore)
{
    put(0, ironSword);
    put(1, purpleSword);
    openFunction(function, "Equip");
    EXPECT_THAT(markedTypes(), ElementsAre(ironSword, purpleSword));
    // Marks are worked out anew from the threshold and not added up, so purpleSword drops out of a
    // choice it was already in.
    chooseThreshold(0, "1阶及以下");
    EXPECT_THAT(markedTypes(), ElementsAre(ironSword));
    EXPECT_THAT(sell(), ElementsAre(0));
}

TEST_F(Recycling, WithoutAnyThresholdNothingIsMarkedOrStored)
{
    setting("BAG_DESTROY_SETTING", "-1;2|1;5|0;3|1;5|1;5|-1;1|1;5");
    Settings::set("ItemRecyclePanelData_EquipQuality", -1);
    Settings::set("ItemRecyclePanelData_EquipStar", -1);
    put(0, ironSword);
    openFunction(function, "Equip");
    // Here no threshold is picked, so the unset quality stays -1 and is not filled in as it is
    // when a phase is chosen.
    chooseThreshold(0, "不选择");
    const Lines labels = readAll("thresholdselector/value_lbl");
    EXPECT_EQ(Lines(labels.begin(), labels.begin() + 3),
              (Lines{"不选阶数", "不选品质", "不选星级"}));
    EXPECT_EQ(Settings::getInt("ItemRecyclePanelData_EquipQuality"), -1);
    EXPECT_THAT(markedTypes(), IsEmpty());
}

TEST_F(Recycling, ASaleLeavesHimWhereHeWasInTheBag)
{
    put(0, ironSword);
    openFunction(function, "Equip");
    silenceServer();
    const List<Ref<Grid>> bag{shown<ItemRecyclePanelData>()->bag_tf};
    const std::vector<Vec2> start = waysOf(bag);
    // The list is moved away from its start first, because only then would a sale that sends it
    // back be noticed. Switching to another kind of equipment does begin at the start.
    moveLists(bag);
    const std::vector<Vec2> moved = waysOf(bag);
    replyToWindow(window, 5, make<S_C_RecycleSucc>());
    EXPECT_EQ(waysOf(bag), moved);

    tap("bagType_btn");
    tap("bagTypeSelector_go/灵宠装备");
    EXPECT_EQ(waysOf(bag), start);
}

TEST_F(Recycling, ListsHoldAllThatTheyOfferWithinTheScreen)
{
    constexpr float rowHeight = 36, screensFoot = -360;
    setting("RecycleBagOpen", "一|二|三|四|五|六|七|八|九");
    setting("BAG_DESTROY_SETTING", "1;5|1;5|0;3|1;5|1;5|1;9|1;5");
    openFunction(function, "Equip");
    // Brings the corners of different widgets into the space of the UI root, where y grows
    // upwards. A lower foot is therefore a smaller number.
    const auto footOf = [](const Ref<Node>& widget) {
        return findNode("UI")->toLocal(widget->component<Widget>()->worldCorners()[0]).y;
    };
    tap("bagType_btn");
    const auto kinds = sandbox::Finger::allShown("bagTypeSelector_go/btnName");
    ASSERT_EQ(kinds.size(), 8);
    EXPECT_GE(footOf(kinds[0]) - footOf(kinds[1]), rowHeight) << "they can be read";
    EXPECT_LT(footOf(shown("bagTypeSelector_go/paper")), footOf(kinds.back()));
    shown<ItemRecyclePanelData>()->BagTypeMaskClick();

    // The list of the last selector must open without crossing the foot of the screen at -360.
    tap(sandbox::Finger::allShown("thresholdselector/box").back());
    EXPECT_GE(footOf(shown("selector_go/paper")), screensFoot);
}

TEST_F(Recycling, AKindOfEquipmentShowsNothingWornOrLocked)
{
    // An item without a price has no cell at all, which would hide the effect of wearing and
    // locking, so these types get one.
    for (const int32_t type : {150001, 150002, 300001, 300002}) {
        defineItem(type)._icon_id = junk;
        row(JsonDB::itemRecyclePriceDBDict, type)._recyclePrice = "19008;1";
    }
    put(0, ironSword);
    // Negative places are worn, so robe and 300002 must not appear, nor may 150002, which is
    // locked. That leaves one cell for each kind.
    put(-6, robe);
    put(8000, 150001);
    put(8001, 150002);
    put(10000, 300001);
    put(-3601, 300002);
    hero().mItems.at(8001)->mPetLockFlag = true;
    openFunction(function, "Equip");
    const std::pair<const char*, int32_t> kinds[] = {
        {"灵宠装备", 150001}, {"坐骑装备", 300001}, {"角色装备", ironSword}};
    for (const auto& [name, only] : kinds) {
        tap("bagType_btn");
        tap(Text("bagTypeSelector_go/") + name);
        EXPECT_EQ(read("bagType_lbl"), name);
        EXPECT_TRUE(cellOf(only)) << name;
        EXPECT_EQ(root->allBelow<EQItemData>().size(), 1) << name;
    }
}

TEST_F(Recycling, CountsDownEveryPeriod)
{
    silenceServer();
    openFunction(function, "Equip");
    offer(0, 0, 0, 2);
    EXPECT_EQ(read("countDown_lbl"), "00:00:02");
    EXPECT_EQ(read("multiple_lbl"), "2倍");
    pass(2.1);
    EXPECT_FALSE(shown("multiple_go"));

    // The notice comes after the first period ran out, so the display has to return. 3725 seconds
    // are 1 hour, 2 minutes and 5 seconds, one of which passes before the label is read.
    const auto period = make<S_C_NotifyMultRecycle>();
    period->nMult = 30000;
    period->nMultCountDown = 3725;
    replyToWindow(window, 100, period);
    pass(1);
    EXPECT_EQ(read("countDown_lbl"), "01:02:04");
    EXPECT_EQ(read("multiple_lbl"), "3倍");
}

TEST_F(Recycling, OnePeriodFollowsTheOtherForWhoStays)
{
    part<sandbox::RecycleServer>().startPeriod(session(), 3, 2);
    frames();
    EXPECT_EQ(read("recycleCountDownLbl"), "3倍回收\n00:00:02");
    pass(3);
    // One second after the short period ended, the next one stands just below 24 hours. Its last
    // digit depends on the timing and is left open.
    EXPECT_THAT(read("recycleCountDownLbl"), testing::StartsWith("2倍回收\n23:59:5"));
}

TEST_F(Recycling, TheCounterHasSevenPlacesAndAnEmptyLogClears)
{
    openFunction(function);
    EXPECT_TRUE(shown("logParent/recordItem_lbl"));
    replyToWindow(window, 101, make<S_C_NotifyRecordUpdate>());
    EXPECT_FALSE(shown("logParent/recordItem_lbl"));

    // Up to seven digits are shown as they are. Beyond that the first six places count
    // ten-thousands and the last holds a sign: 12345678 gives 1234, while 150000000 would give
    // 15000 but stops at 9999.
    const std::pair<int64_t, const char*> cases[] = {{1234, "0001234"},
                                                     {9'999'999, "9999999"},
                                                     {12'345'678, "001234?"},
                                                     {150'000'000, "009999?"}};
    for (const auto& [given, expected] : cases) {
        const auto home = make<S_C_HomePageData>();
        home->nGivenDia = given;
        replyToWindow(window, 1, home);
        Text counter;
        for (const Ref<Label>& place : shown<RecycleMainPanelData>()->numLblList)
            counter += place->text();
        EXPECT_EQ(counter, expected);
    }
}

TEST_F(Recycling, TakesThePlaceOfTheBagWhereASettingSaysSo)
{
    setting("IsShowRecycleTips", "1");
    for (const int32_t besideTheBag : {1045, 1044}) {
        openFunction(besideTheBag);
        EXPECT_FALSE(shown("equipbag"));
        EXPECT_EQ(sent<C_S_RecyclePanel>("ItemRecycle", 101)->nType, 2);
        // Closes the panel of this round, so that it cannot satisfy the checks of the next.
        UIManager::CloseAll();
        frames();
    }
}

TEST_F(Recycling, TheRankingIsAskedForOnceATurnAndRefillsItsRows)
{
    openFunction(function, "Rank");
    // The first tap is on the tab that is already open and asks for nothing. Leaving and coming
    // back asks again, which together with the opening makes two requests.
    for (const char* tab : {"回收排行", "回收首页", "回收排行"})
        tap(Text("tabs/") + tab);
    frames(10);
    EXPECT_THAT(sentNumbers(Id::cReqGetChartInfo, 2), ElementsAre("127 0", "127 0"));
    EXPECT_EQ(std::get<0>(requests(Id::cReqGetChartPlayerFacade).at(0).as<int64_t>()), 9001);
    EXPECT_EQ(read("myRank_lbl"), "未上榜");
    const auto rows = root->allBelow<recycleRankItemData>();
    ASSERT_EQ(rows.size(), 6);
    EXPECT_EQ(rows[2]->rankNum_spr->spriteName(), "img_ph3");
    EXPECT_EQ(rows[2]->node()->allBelow<PubItemInitData>().size(), 3);
    EXPECT_EQ(rows[3]->rankNum_lbl->text(), "4");
    EXPECT_EQ(rows[3]->num_lbl->text(), "12650");
    EXPECT_EQ(rows[3]->node()->allBelow<PubItemInitData>().size(), 2);
    passMidnight();
    EXPECT_THAT(sentNumbers(Id::cReqGetChartInfo, 2), ElementsAre("127 0")) << "a week may begin";

    // A reply for another ranking must leave the rows alone. An empty one for 127 removes them and
    // shows the text for an empty ranking.
    reply(Id::cResGetChartInfo, 126, 0, 0, 0, int64_t());
    EXPECT_TRUE(shown<recycleRankItemData>()) << "another ranking";
    reply(Id::cResGetChartInfo, 127, 0, 0, 0, int64_t());
    EXPECT_FALSE(shown<recycleRankItemData>());
    EXPECT_TRUE(shown("暂时无人上榜"));
}

TEST_F(Recycling, TargetsStandByStateAndOnlyAReachedOneIsClaimed)
{
    silenceServer();
    openFunction(function, "Target");
    const auto order = [this] {
        std::vector<int32_t> ids;
        for (const auto& target : root->allBelow<recycleTargetItemData>())
            ids.push_back(target->info->nId);
        return ids;
    };
    // State 1, which can be claimed, comes first, then state 0 by rising id, then state 2: 5, then
    // 1 and 3, then 4.
    listTargets({{4, 2}, {3, 0}, {5, 1}, {1, 0}});
    EXPECT_THAT(order(), ElementsAre(5, 1, 3, 4));

    // The list is sent again with another target in front, so the button must claim what its row
    // shows now and not what it showed before.
    for (const int32_t reached : {5, 1}) {
        listTargets({{reached, 1}, {3, 0}});
        pass(0.5);
        tap("get_btn");
        frames();
        EXPECT_EQ(sent<C_S_GetTargetAward>("ItemRecycle", 103)->nId, reached);
    }

    listTargets({{2, 0}});
    EXPECT_THAT(order(), ElementsAre(2));
    EXPECT_EQ(read("recycletargetitem/num_lbl"), "3/20");
    EXPECT_EQ(shown<recycleTargetItemData>()->node()->allBelow<PubItemInitData>().size(), 3);
    tap("get_btn");
    frames();
    EXPECT_THAT(requests("ItemRecycle", 103), IsEmpty());
}

}
