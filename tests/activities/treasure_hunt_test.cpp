/*
 * Tests the treasure hunt from the draw to the bag, with panels and sandbox server running
 * together. A draw request spends tickets and puts its items into a warehouse, and the result
 * panel offers the same draw again. The warehouse panel then moves items to the bag or sorts them.
 * Warehouse positions start at 2000 for hunt 1 and at 3000 for hunt 2, and requests name these
 * warehouses by the flags 2 and 3. Several tests stop or delay the server to see what happens
 * between a request and its answer.
 */
#include "activities/treasure_hunt/treasure_hunt_panel_data.h"
#include "activities/treasure_hunt/treasure_hunt_records.h"
#include "activities/treasure_hunt/treasure_hunt_rewards.h"
#include "activities/treasure_hunt/treasure_hunt_warehouse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/pub_item_init_data.h"
#include "messages/EquipTreasureHunt.h"
#include "messages/Misc.h"
#include "sandbox/activities/treasure_hunt/treasure_hunt_server.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

namespace {

using EquipTreasureHunt::noteNode;
using testing::ElementsAre;
using testing::IsEmpty;

struct TreasureHunt : Playing {
    static constexpr int32_t sword = 20202, stone = 1170, pill = 4002;

    // The base starts with nobody in the world, so that the role can be changed before it enters.
    // An empty bag of five slots makes counts exact and lets a test fill it quickly. The requests
    // sent on entering are dropped.
    TreasureHunt() : Playing(Nobody)
    {
        const sandbox::Role role = createRole(Veteran);
        role.state<sandbox::Belongings>().items.clear();
        role.state<sandbox::Belongings>().basicBagSize = 5;
        enterAs(role);
        requests();
    }
    sandbox::Belongings& belongings() const { return session().role->state<sandbox::Belongings>(); }
    // Puts an item straight into a position on the server, where a type of 0 empties it. Positions
    // from 0 are the bag, and those from 2000 and 3000 the two warehouses. The frames let the
    // client hear of the change.
    void put(int32_t position, int32_t type, int32_t count = 1) const
    {
        part<sandbox::BelongingsServer>().put(
            session(), position, type ? sandbox::Belongings::makeItem(type, count) : nullptr);
        frames();
    }
    static Ref<Node> slotAt(int32_t slot)
    {
        return shown<treasurehuntWarehousePanelData>()->nullitem_tf->node()->children()[slot];
    }
    // Returns "slot:typexcount" for each icon in the warehouse.
    static Lines listed()
    {
        Lines lines;
        // An empty slot has no icon below it and adds no line, so the result names just the filled
        // slots, in slot order.
        for (int32_t slot = 0; slot < 200; ++slot)
            for (const auto& icon : slotAt(slot)->allBelow<PubItemInitData>())
                lines.push_back(fmt::format("{}:{}x{}", slot, icon->itemParam->mTypeID,
                                            icon->itemParam->mZipNum));
        return lines;
    }
    // Without a hunt the panel shows the warehouse of hunt 1. The wait gives it time to fill its
    // slots before they are read.
    static void openWarehouse(const Value& hunt = {})
    {
        open<treasurehuntWarehousePanelData>("treasurehuntwarehousepanel", hunt);
        pass(0.5);
    }
    static Ref<noteNode> record(const Text& name, int32_t type, std::optional<int32_t> top = {})
    {
        const auto made = make<noteNode>();
        made->sName = name;
        made->nItemId = type;
        // nTop is left unset unless given, because the message distinguishes a value that was
        // never specified from one that was.
        if (top)
            made->nTop = *top;
        return made;
    }
};

TEST_F(TreasureHunt, EachWarehouseGivesItsItemsToTheBagOneByOneOrAllAtOnce)
{
    // The slot on the page is the position less the warehouse's start, so 2013 is slot 13. The
    // item at 3002 must not appear until the other warehouse is opened.
    put(2000, sword);
    put(2013, stone, 3);
    put(2014, stone, 4);
    put(3002, pill, 6);
    openWarehouse();
    EXPECT_THAT(listed(), ElementsAre("0:20202x1", "13:1170x3", "14:1170x4"));

    // Ten slots make a row with a pitch of 73, so slot 13 lies one row down and three columns to
    // the right of slot 0.
    EXPECT_EQ(slotAt(13)->localPosition() - slotAt(0)->localPosition(), Vec3(3 * 73, -73));
    tap(slotAt(13)->findBelow("mQua"));
    pass(0.5);
    tap("matitemtip/取到背包");
    pass(0.5);
    const auto one = sent<Misc::c_s_pickItem>("misc", 118);
    // The request carries the position counted over the whole belongings, 2013, and not the slot
    // 13.
    EXPECT_EQ(std::pair(one->nPosFlag, one->nPos), std::pair(2, 2013));
    EXPECT_EQ(belongings().count(stone), 3);
    EXPECT_THAT(listed(), ElementsAre("0:20202x1", "14:1170x4"));

    tap("takeAll_btn");
    EXPECT_EQ(sent<Misc::c_s_pickAllItem>("misc", 119)->nPosFlag, 2);
    // The 4 stones left in the warehouse join the 3 taken before.
    EXPECT_EQ(belongings().count(stone), 7);
    pass(0.5);
    EXPECT_THAT(listed(), IsEmpty());

    tap("treasurehuntwarehousepanel/closeSpr");
    frames();
    openWarehouse(2);
    EXPECT_THAT(listed(), ElementsAre("2:4002x6"));
    tap("takeAll_btn");
    EXPECT_EQ(sent<Misc::c_s_pickAllItem>("misc", 119)->nPosFlag, 3);
    EXPECT_EQ(belongings().count(pill), 6);
}

TEST_F(TreasureHunt, WhatFindsNoRoomInTheBagStaysInSight)
{
    for (int32_t slot = 0; slot < 4; ++slot)
        put(slot, sword);
    // Four swords and this stack fill the five slots. A stack holds 99, so 9 of the 20 stones fit
    // and 11 stay behind, while the sword finds no free slot.
    put(4, stone, 90);
    put(2000, stone, 20);
    put(2001, sword);
    openWarehouse(1);
    tap("takeAll_btn");
    pass(0.5);
    EXPECT_EQ(belongings().count(stone), 99);
    EXPECT_THAT(listed(), ElementsAre("0:1170x11", "1:20202x1"));
}

TEST_F(TreasureHunt, SortingJoinsStacksAndShowsWhatHasComeMeanwhile)
{
    put(3005, stone, 3);
    openWarehouse(2);
    // These two arrive while the panel is open, and the list stays as it was until the sort makes
    // the panel read the warehouse again. Sorting puts the sword first and joins 3 and 4 stones
    // into one stack of 7.
    put(3009, stone, 4);
    put(3100, sword);
    EXPECT_THAT(listed(), ElementsAre("5:1170x3"));
    tap("sort_btn");
    frames();
    EXPECT_EQ(requests(Id::cReqSortItem).at(0).as<int32_t>(), std::tuple(3));
    pass(0.5);
    EXPECT_THAT(listed(), ElementsAre("0:20202x1", "1:1170x7"));

    silenceServer();
    // A sort that has begun in warehouse 2 doesn't hold back this panel, which shows warehouse 3.
    // A beginning told for 3 does, until its end is told.
    reply(Id::S_C_Sort_Item_Begin, 2);
    tap("sort_btn");
    EXPECT_EQ(requests(Id::cReqSortItem).size(), 1u) << "another bag is being sorted";
    reply(Id::S_C_Sort_Item_Begin, 3);
    tap("sort_btn");
    EXPECT_THAT(requests(Id::cReqSortItem), IsEmpty());
    reply(Id::S_C_Sort_Item_End, 3);
    tap("sort_btn");
    EXPECT_EQ(requests(Id::cReqSortItem).size(), 1u);
}

TEST_F(TreasureHunt, AResultShowsItsItemsAndDrawsTheSameAgain)
{
    give(7502, 9);
    // Opens the result panel as if hunt 2 had just made its draw of ten. The number of items is
    // free, because the layout depends on it.
    const auto showResult = [](int32_t items) {
        return open<treasureHuntGetItemPanelData>(
            "treasurehuntgetitempanel",
            ValueMap{{"priceInfo", DBVector3{10, 7502, 9}},
                     {"nGetItem", List<int32_t>(std::vector<int32_t>(size_t(items), stone))},
                     {"nType", 2},
                     {"nTreasureHuntType", 2}});
    };
    const Ref<Node> many = showResult(9)->item_tf->node();
    // Nine items place the grid at 50 and eight at 10, so the limit between the two layouts lies
    // between these counts.
    EXPECT_EQ(many->localPosition().y, 50);
    EXPECT_EQ(many->allBelow<PubItemInitData>().size(), 9);
    tap("exit_btn");
    frames();
    const Ref<Node> few = showResult(8)->item_tf->node();
    EXPECT_EQ(few->localPosition().y, 10);
    EXPECT_EQ(read("price_lbl"), "x9");
    tap("icon_tex");
    pass(0.5);
    EXPECT_EQ(read("matitemtip/matName"), "寻龙令");
    tap("matitemtip/close_btn");

    // Listening must start before the tap, or the result could be missed.
    const ValueList results = hear("TreasureHunt_Find");
    tap("again_btn");
    const auto again = sent<EquipTreasureHunt::C_S_TreasureHunt>("EquipTreasureHunt", 200);
    // The nine tickets given at the start cover the price, so the request doesn't ask to buy any.
    EXPECT_EQ(std::tuple(again->nTreasureHuntType, again->nType, int32_t(again->nAutoBuy)),
              std::tuple(2, 2, 0));
    EXPECT_FALSE(shown("treasurehuntgetitempanel"));
    const auto result = taken<Ref<EquipTreasureHunt::S_C_TreasureHunt>>(results).at(0);
    EXPECT_EQ(result->nGetItem.size(), 10);
    EXPECT_EQ(client->DragonWarehouseItemDic.size(), 10);
}

TEST_F(TreasureHunt, TheDrawThatFillsTheLuckWinsATopPrize)
{
    give(7501, 50);
    auto& hunt = session().role->state<sandbox::TreasureHuntServer::Hunts>().byType[1];
    for (int32_t time = 0; time < 5; ++time) {
        // Each draw adds one to the luck. From 95 the fifth draw reaches 100, wins the top prize
        // and starts again from 0, and the other five leave it at 5.
        hunt.luck = 95;
        const auto tenDraws = make<EquipTreasureHunt::C_S_TreasureHunt>();
        tenDraws->nTreasureHuntType = 1;
        tenDraws->nType = 2;
        Global::SendLuaMsg("EquipTreasureHunt", 200, tenDraws);
        frames();
        EXPECT_EQ(hunt.luck, 5);
        // Records are kept newest first. The tenth draw is at index 0, so the fifth is at index 5,
        // also in later rounds when older records follow.
        EXPECT_TRUE(hunt.records[5]->nTopSpecified()) << "the fifth draw";
    }
}

TEST_F(TreasureHunt, AFullWarehouseIsToldWithoutAQuestion)
{
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    for (const auto& [page, first] : {std::pair(134301, 2000), {134302, 3000}}) {
        // The warehouse is filled before the page opens, so the tap must end in the alert and
        // neither in a question nor in a result.
        for (int32_t slot = 0; slot < sandbox::Belongings::huntWarehouseSize; ++slot)
            belongings().put(first + slot, sandbox::Belongings::makeItem(sword, 1));
        SystemOpenUtil::OpenPanel(page);
        pass(0.6);
        tap("one/hunt_btn");
        frames();
        EXPECT_FALSE(shown("commtip/content_lbl")) << page;
        EXPECT_THAT(texts(alerts), ElementsAre("仓库已满，请先取出物品")) << page;
        // The list goes on collecting, so the alert of the first hunt is cleared before the second
        // is checked.
        alerts.clear();
        UIManager::CloseAll();
        frames();
    }
}

TEST_F(TreasureHunt, OffersTheDrawAgainThatWasMadeAndNotTheOneTappedMeanwhile)
{
    give(7502, 100);
    SystemOpenUtil::OpenPanel(134302);
    pass(0.5);
    const auto panel = shown<TreasureHuntPanelData>();
    panel->Find_10Click();
    // This click comes while the first draw is unanswered. It must send nothing and must not
    // change what the result offers, which stays the draw of ten at 9 tickets.
    panel->Find_64Click();
    pass(0.5);
    EXPECT_EQ(requests("EquipTreasureHunt", 200).size(), 1);
    EXPECT_EQ(shown<treasureHuntGetItemPanelData>()->price_lbl->text(), "x9");
    tap("exit_btn");

    silenceServer();
    panel->Find_10Click();
    // After a long silence another draw is tapped, and then the answer to the first arrives. It
    // names the hunt and ten items but no kind of draw, and the result must still offer ten draws.
    pass(2.5);
    panel->Find_1Click();
    const auto late = make<EquipTreasureHunt::S_C_TreasureHunt>();
    late->nTreasureHuntType = 2;
    late->nGetItem = List<int32_t>(std::vector<int32_t>(10, stone));
    replyToWindow(1017, 2, late);
    pass(0.5);
    EXPECT_EQ(shown<treasureHuntGetItemPanelData>()->price_lbl->text(), "x9");
}

TEST_F(TreasureHunt, AResultIsShownOverAnotherPageAndGoesOnWithItsOwnHunt)
{
    give(7502, 100);
    SystemOpenUtil::OpenPanel(134302);
    pass(0.5);
    // With a second of delay the page can be changed while the draw is under way. The result must
    // keep the hunt it came from, whatever page lies under it.
    server->latency = 1;
    shown<TreasureHuntPanelData>()->Find_10Click();
    pass(0.5);
    tap("装备寻宝");
    pass(1);
    EXPECT_EQ(shown<treasureHuntGetItemPanelData>()->price_lbl->text(), "x9");
    // Drops the request of the first draw, so that the next one read is from the button.
    requests();
    tap("again_btn");
    const auto again = sent<EquipTreasureHunt::C_S_TreasureHunt>("EquipTreasureHunt", 200);
    EXPECT_EQ(std::pair(again->nTreasureHuntType, again->nType), std::pair(2, 2));
    // The panels close before the second answer is due, and an answer that arrives then must not
    // open a result by itself.
    UIManager::CloseAll();
    pass(1.5);
    EXPECT_FALSE(shown<treasureHuntGetItemPanelData>());
}

TEST_F(TreasureHunt, RecordsTellWhoHasWonWhat)
{
    const auto line = open<treasureHuntRecordItemData>("treasurehuntrecorditem");
    // The "(3)" after the name is cut from the text. An item without a table row, as in the next
    // record, leaves the end of the sentence empty.
    line->SetInfo(record("云游(3)", sword, 1));
    EXPECT_EQ(read("desc_lbl"), "【装备寻宝】云游获得了青锋剑");
    EXPECT_TRUE(shown("top_go"));
    line->SetInfo(record("醉卧", 999999));
    EXPECT_EQ(read("desc_lbl"), "【装备寻宝】醉卧获得了");
    EXPECT_FALSE(shown("top_go"));

    const auto panel = open<dragonRecordPanelData>(
        "dragonrecordpanel", List{record("云游", stone), record("醉卧", pill)});
    EXPECT_EQ(read("content_lbl"), "【龙神】云游获得了强化石\n【龙神】醉卧获得了中级经验丹");
    EXPECT_FALSE(shown("none_go"));
    panel->CreateNodeItem({});
    EXPECT_TRUE(shown("none_go"));
}

TEST_F(TreasureHunt, TheDrawsOfAllStandBesideHisOwnEachInALineOfTheList)
{
    give(7501, 10);
    const auto tenDraws = make<EquipTreasureHunt::C_S_TreasureHunt>();
    tenDraws->nTreasureHuntType = 1;
    tenDraws->nType = 2;
    Global::SendLuaMsg("EquipTreasureHunt", 200, tenDraws);
    frames();
    // Now these draws count as those of another player.
    session().role->state<sandbox::TreasureHuntServer::Hunts>().byType.clear();
    SystemOpenUtil::OpenPanel(134301);
    pass(0.5);
    const auto panel = shown<TreasureHuntPanelData>();
    const auto records = shownRows<treasureHuntRecordItemData>(panel->record_table);
    ASSERT_EQ(records.size(), 10);
    const auto line = records.front();
    const float lineHeight = line->desc_lbl->charBoxes().front().box.height;
    // Less than one and a half line heights means that the text hasn't wrapped. The height is
    // taken from a printed character, so the test doesn't depend on the font size.
    EXPECT_LT(line->desc_lbl->printedSize().y, 1.5f * lineHeight);
    EXPECT_NEAR(panel->record_sv->node()->toLocal(line->node()->position()).x, 0, 6);
    tap("我的记录");
    frames();
    // The hero's own history was cleared above, so his tab is empty although the shared list has
    // ten lines.
    EXPECT_TRUE(shownRows(panel->record_table).empty());
}

TEST_F(TreasureHunt, ARewardShowsItsCountAndWhetherItIsOneOfTheBetter)
{
    const auto reward = open<treasureHuntItemData>("treasurehuntitem");
    reward->SetDB({stone, 5}, true);
    EXPECT_TRUE(shown("highest_go"));
    // The same cell is filled twice. The second filling must remove the first icon and the mark,
    // or two icons would be found below.
    reward->SetDB({pill, 3}, false);
    EXPECT_FALSE(shown("highest_go"));
    const auto icons = reward->item_tf->allBelow<PubItemInitData>();
    ASSERT_EQ(icons.size(), 1);
    EXPECT_EQ(std::pair(icons[0]->itemParam->mTypeID, icons[0]->itemParam->mZipNum),
              std::pair(pill, int64_t(3)));
}

TEST_F(TreasureHunt, ADrawForDragonsBringsTheSoulsThatItsPageCounts)
{
    constexpr int32_t points = 19013, souls = 19038;
    give(7502, 9);
    const int64_t had = belongings().count(points), hadSouls = belongings().count(souls);
    SystemOpenUtil::OpenPanel(134302);
    pass(0.5);
    shown<TreasureHuntPanelData>()->Find_10Click();
    frames();
    EXPECT_EQ(belongings().count(points), had);
    // Ten draws bring ten souls, one for each, and leave the points alone.
    EXPECT_EQ(belongings().count(souls), hadSouls + 10);
}

}
