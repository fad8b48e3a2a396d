/*
 * Checks the bag and the depot as a player meets them: a test puts items on slots, opens a page by
 * tab or function number, and then looks at cells, tips and the requests that taps have sent.
 * Cells are found by item type, so a test can follow an item from one slot to another. Bag slots
 * count from 0 and depot slots from 1000, while a worn sword lies at -4. Several tests silence the
 * server or replace a client method by a recorder, to see the client's own decisions before any
 * answer arrives.
 */
#include "engine/platform/input.h"
#include "engine/widgets/label.h"
#include "items/bag/bag_depot_item_bg_data.h"
#include "messages/GodPowerEquip.h"
#include "protocol/records/item.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/items/bag_server.h"
#include "tests/items/with_bag.h"
#include "ui/dialog/tip_param.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Bag : WithBag {
    // Returns the column and the row of an item's cell.
    static std::pair<int, int> placeOf(int32_t type, Vec2 cell = {76, 75})
    {
        // Rows grow downwards while y grows upwards, hence the minus. A bag row has five cells, so
        // slot 12 lies at x 152 and y -150, which gives column 2 and row 2. The depot's cells are
        // 72 by 72 and need their own size.
        const Vec3 place = cellOf(type)->node()->localPosition();
        return {int(std::lround(place.x / cell.x)), int(std::lround(-place.y / cell.y))};
    }
    static int locks() { return sandbox::Finger::allShown("equipbag/lock_go").size(); }

    // Returns the buttons of an item's tip. Closes the tip again, because it would cover the bag.
    Map<Text, Callback<>> buttonsOf(int32_t type)
    {
        // The ear must be there before the click, or the tip goes unheard. The last one heard
        // belongs to this click.
        const ValueList tips = hear("MatItemTip_Show_Tip");
        cellOf(type)->On_Click();
        pass(0.4);
        MsgDispatch::SendMsg("MatItemTip_Close_Tip", {}, true);
        // The callbacks outlive the closed tip, so a test can press a button after the item
        // beneath it has changed.
        Map<Text, Callback<>> buttons;
        for (const auto& button :
             tips.back().to<ValueMap>().at("buttons").to<List<Ref<ButtonParam>>>())
            buttons.set(button->ButtonFont, button->CallBack);
        return buttons;
    }
    Text captionsOf(int32_t type)
    {
        Text captions;
        for (const Text& caption : buttonsOf(type).keys())
            captions += caption + " ";
        return captions;
    }
};

TEST_F(Bag, KeepsItemsOnTheirSlotsAndPacksTheOtherTabs)
{
    put(12, ironSword);
    put(3, moneyBag, 5);
    put(7, box, 2);
    put(4, robe);
    tap("背包");
    pass(0.5);
    EXPECT_EQ(placeOf(ironSword), std::pair(2, 2));
    EXPECT_EQ(read(cellOf(moneyBag)->mNumObj), "5");
    // A single item shows no number.
    EXPECT_FALSE(cellOf(robe)->mNumObj->active());

    const struct {
        // The sword on slot 12 comes before the robe on slot 4, so the packed order is not that of
        // the slots.
        const char* tab;
        std::vector<int32_t> types;
    } tabs[] = {{"equip_tab", {ironSword, robe}}, {"item_tab", {moneyBag}}, {"box_tab", {box}}};
    for (const auto& [tab, types] : tabs) {
        tap(tab);
        frames();
        ASSERT_EQ(root->allBelow<EQItemData>().size(), int(types.size())) << tab;
        for (size_t i = 0; i < types.size(); ++i)
            EXPECT_EQ(placeOf(types[i]), std::pair(int(i), 0)) << tab;
    }
    // The box tab is still open from the loop. The choice box takes the money bag's slot and must
    // appear at once, ahead of the box.
    put(3, choiceBox);
    EXPECT_EQ(placeOf(choiceBox), std::pair(0, 0)) << "it joins the tab";
    EXPECT_EQ(placeOf(box), std::pair(1, 0));
    put(7, junk);
    EXPECT_FALSE(cellOf(box) || cellOf(junk)) << "it leaves the tab";
}

TEST_F(Bag, IsMovedByDragsOnItsItemsAndByTheWheel)
{
    // Sixty filled slots give the bag enough rows to move. The sword is the one item of its type,
    // so its height tells how far.
    for (int slot = 0; slot < 60; ++slot)
        put(slot, slot == 12 ? ironSword : junk);
    tap("背包");
    pass(0.5);
    const auto height = [] { return cellOf(ironSword)->node()->position().y; };
    const float atFirst = height();
    const Vec2 at = sandbox::Finger::middleOf(cellOf(ironSword)->node());
    // Six touches 20 apart: the first presses, four move and the last lets go 100 above the start.
    // A frame runs after each, as a real drag is spread over time.
    for (int step = 0; step <= 5; ++step) {
        const Phase phase = step == 0 ? Phase::Began : step == 5 ? Phase::Ended : Phase::Moved;
        engine::Input::feed(engine::Touch{77, phase, at + Vec2{0, float(20 * step)}});
        App::step(0.02);
    }
    // Lets any swing die out, so that the later difference comes from the wheel alone.
    pass(1);
    const float dragged = height();
    EXPECT_GT(dragged, atFirst + 0.01f);

    // The pointer is moved over the bag first, so that the wheel's turn has the bag beneath it.
    engine::Input::feed(engine::PointerMove{at});
    engine::Input::feed(engine::WheelTurn{1});
    frames();
    EXPECT_LT(height(), dragged);
}

TEST_F(Bag, DrawsOnlyTheCellThatHasChanged)
{
    put(0, ironSword);
    put(1, moneyBag, 5);
    put(2, junk, 9);
    openFunction(1041);
    // Replaced after the page is open, so the first filling of the cells isn't recorded. Of the
    // three changes below just slot 1 needs a fill: slot 2 loses its cell, and 1003 belongs to the
    // depot.
    const Ref<Calls> fills = replace("EQItemData", "InitPos");
    put(1, moneyBag, 6);
    put(2, 0);
    put(1003, robe);
    EXPECT_THAT(fills->made, ElementsAre(testing::StartsWith("1 ")));
    EXPECT_FALSE(cellOf(junk));
}

TEST_F(Bag, LeavesTheSlotOfAnUnknownTypeEmpty)
{
    put(0, junk, 2);
    put(1, moneyBag, 2);
    openFunction(1041);
    // The unknown type replaces the junk, and slot 5000 belongs to neither page, so the money
    // bag's cell alone may remain.
    put(0, 18888);
    put(5000, robe);
    EXPECT_EQ(root->allBelow<EQItemData>().size(), 1);
    EXPECT_TRUE(cellOf(moneyBag));

    MsgDispatch::SendMsg("EquipShop_Decompose_Click", {}, true);
    frames();
    // One report in all, even though a further message has been sent while the unknown item lay in
    // the bag.
    EXPECT_THAT(errors(), ElementsAre(testing::HasSubstr("ContainsKey 18888\nPosition = 0")));
}

TEST_F(Bag, SortsOnceAndDrawsWhenTheServerHasDone)
{
    put(9, junk, 4);
    put(15, junk, 5);
    put(17, robe);
    openFunction(1041);
    tap("item_tab");
    tap("sort_btn");
    pass(0.3);
    // One tap sends one request, for the bag, which is 0. The heaps of 4 and 5 come back as one of
    // 9.
    EXPECT_THAT(sentNumbers(Id::cReqSortItem, 1), ElementsAre("0"));
    EXPECT_EQ(placeOf(robe), std::pair(0, 0)) << "back on the first tab";
    EXPECT_EQ(placeOf(junk), std::pair(1, 0));
    EXPECT_EQ(read(cellOf(junk)->mNumObj), "9");
    EXPECT_EQ(root->allBelow<EQItemData>().size(), 2);

    // From here until the end for 0 the bag counts as being sorted: another tap on the button
    // sends nothing, and the new box is held back from the page.
    reply(Id::S_C_Sort_Item_Begin, 0);
    put(5, box);
    tap("sort_btn");
    EXPECT_THAT(requests(Id::cReqSortItem), IsEmpty());
    EXPECT_FALSE(cellOf(box));
    reply(Id::S_C_Sort_Item_End, 1);
    EXPECT_FALSE(cellOf(box)) << "that was the depot's";
    reply(Id::S_C_Sort_Item_End, 0);
    EXPECT_TRUE(cellOf(box));
}

TEST_F(Bag, WearsByADoubleTapAndComparesTheRestWithThat)
{
    put(0, fineSword);
    put(1, ironSword);
    put(2, purpleSword);
    put(3, 21303);  // a sword for another job
    openFunction(1041);
    const ValueList tips = hear("MatItemTip_Show_Tip");
    EXPECT_EQ(cellOf(ironSword)->mTag->spriteName(), "img_lsejt") << "nothing is worn";

    tapCell(fineSword, 2);
    EXPECT_EQ(typeAt(-4), fineSword);
    // The fine sword is now the measure: the iron one gets another tag than before, the purple one
    // keeps its tag, and the one for another job is marked as forbidden.
    EXPECT_EQ(cellOf(ironSword)->mTag->spriteName(), "img_hsejt");
    EXPECT_EQ(cellOf(purpleSword)->mTag->spriteName(), "img_lsejt");
    EXPECT_EQ(cellOf(21303)->mTag->spriteName(), "img_jinzhi");

    tapCell(21303, 2);
    tapCell(purpleSword, 2);
    // The sword for another job is missing here, as its double tap sends nothing. The purple one
    // changes places with the fine one, which therefore lies on slot 2 afterwards.
    EXPECT_THAT(sentNumbers(Id::cReqBagUseItem, 5), ElementsAre("0 20202 1 0 0", "2 20303 1 0 1"));
    EXPECT_EQ(typeAt(2), fineSword);
    EXPECT_TRUE(tips.empty());
}

TEST_F(Bag, OffersTheButtonsThatFitAnItem)
{
    row(JsonDB::itemdefDBDict, box)._use_type = 2;
    put(0, moneyBag, 3);
    put(1, choiceBox, 3);
    put(2, box, 3);
    put(3, junk);
    put(4, 4001);
    put(5, ironSword);
    openFunction(1041);
    EXPECT_EQ(captionsOf(moneyBag), "使用 批量使用 全部使用 获取 销毁 ");
    EXPECT_EQ(captionsOf(choiceBox), "使用 ");
    EXPECT_EQ(captionsOf(box), "使用 全部使用 ");
    EXPECT_EQ(captionsOf(junk), "分解 销毁 ");
    EXPECT_THAT(captionsOf(4001), testing::HasSubstr("合成"));
    EXPECT_THAT(captionsOf(ironSword), testing::HasSubstr("上架"));
    // Changed in the client's own copy of the item: this one value is enough to take the offer for
    // sale away.
    hero().mItems.at(5)->mWashPrayAdd4 = 1;
    EXPECT_THAT(captionsOf(ironSword), testing::Not(testing::HasSubstr("上架")));

    // With a single piece there is no use of several or of all, so both buttons go.
    put(0, moneyBag, 1);
    setting("IsShowRecycleTips", "1");
    EXPECT_EQ(captionsOf(moneyBag), "使用 获取 回收 销毁 ");
}

TEST_F(Bag, NeverActsOnAnItemThatHasTakenThePlaceOfTheOneSeen)
{
    put(6, moneyBag, 4);
    openFunction(1041);
    // These buttons were made for the money bag. Pressed after slot 6 has changed, they must
    // notice that another item lies there.
    const auto buttons = buttonsOf(moneyBag);
    put(6, box, 4);
    buttons.at("全部使用")();

    put(6, moneyBag, 4);
    buttonsOf(moneyBag).at("批量使用")();
    put(6, box, 4);
    // The slot changes while the panel for using several is open, so the check must come at the
    // moment of use and not when the panel opens.
    tap("batchuseitempanel/use_btn");

    put(6, junk);
    buttonsOf(junk).at("销毁")();
    put(6, robe);
    tap("确定");
    frames();
    // Now the type stays the same and the robe is merely strengthened to 9. That too is no longer
    // the item he agreed to destroy.
    buttonsOf(robe).at("销毁")();
    part<sandbox::BelongingsServer>().put(
        session(), 6, sandbox::ForgeServer::strengthened(sandbox::Belongings::makeItem(robe), 9));
    frames();
    tap("确定");
    frames();
    EXPECT_THAT(requests(Id::cReqBagUseItem), IsEmpty());
    EXPECT_THAT(requests(Id::cReqDestoryItem), IsEmpty());

    // The counterpart: nothing changes this time and the request goes out, so the silence above
    // wasn't due to a dead button.
    buttonsOf(robe).at("销毁")();
    frames();
    tap("确定");
    frames();
    EXPECT_THAT(sentNumbers(Id::cReqDestoryItem, 2), ElementsAre("6 30101"));
}

TEST_F(Bag, OpensTheFunctionThatAnItemNames)
{
    itemdefDB& ticket = row(JsonDB::itemdefDBDict, junk);
    ticket._use_type = 1227;
    put(0, junk);
    openFunction(1041);
    const Ref<Calls> opened = replace("SystemOpenUtil", "OpenPanel");
    // The part before the semicolon tells how to read the rest: 0 as text, 1 as a number, where
    // "x" becomes 0. Another kind, or a text without a semicolon, gives an empty parameter.
    const std::pair<const char*, Value> cases[] = {{"0;gems", "gems"}, {"1;42", 42}, {"1;x", 0},
                                                   {"2;42", {}},       {"42", {}},   {"", {}}};
    for (const auto& [written, param] : cases) {
        // The row is held by reference, so the next tap already reads the new text.
        ticket._use_param = written;
        opened->arguments.clear();
        tapCell(junk, 2);
        EXPECT_EQ(opened->arguments[0], Value(1227));
        EXPECT_EQ(opened->arguments[1], param) << written;
    }
    EXPECT_THAT(requests(Id::cReqBagUseItem), IsEmpty());
}

TEST_F(Bag, HasAGodPowerPutOnByItsOwnSystem)
{
    constexpr int32_t staff = 400001;
    put(7, staff);
    openFunction(1041);
    tapCell(staff, 2);
    const auto dress = sent<GodPowerEquip::C_S_DressEquip>("GodPowerEquip", 103);
    // The request names the slot as well as the staff, and the usual request to use an item must
    // not go out beside it.
    EXPECT_EQ(std::tuple(dress->nSystemId, dress->nEquipId, dress->nPos), std::tuple(1, staff, 7));
    EXPECT_THAT(requests(Id::cReqBagUseItem), IsEmpty());
}

TEST_F(Bag, MovesToTheFirstFreeOpenedSlotOfTheDepotAndBack)
{
    // The comparison adds 1 from the fourth box on, so slots 1000 to 1002 and 1004 to 1009 are
    // filled and 1003 stays free.
    for (int32_t slot = 0; slot < 9; ++slot)
        put(1000 + slot + (slot > 2), box);
    put(0, moneyBag);
    put(5, robe);
    put(6, junk);
    openFunction(1042);
    EXPECT_FALSE(shown("NeedHideObj"));
    EXPECT_FALSE(shown("tip_lbl")) << "the depot says what a tap does there";
    EXPECT_EQ(captionsOf(robe), "存入仓库 ");
    EXPECT_EQ(captionsOf(box), "取出 ");

    tapCell(robe, 2);
    EXPECT_EQ(placeOf(robe, {72, 72}), std::pair(3, 0));
    tapCell(junk, 2);  // the depot is full, as its next slot is locked
    tapCell(robe, 2);
    tapCell(robe, 2);  // the slot that the robe has left is free again at once
    // The robe returns to slot 1, the first free one after the money bag on 0, and not to its old
    // slot 5. The junk appears nowhere in the list, since it found no room.
    EXPECT_THAT(sentNumbers(Id::cReqItemPositionExchange, 2),
                ElementsAre("5 1003", "1003 1", "1 1003"));

    silenceServer();
    put(1001, 0);
    put(1002, 0);
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    tapCell(moneyBag, 2);
    tapCell(junk, 2);
    tapCell(junk, 2);  // the junk is already on its way
    // With no answers coming, the client must remember what it has asked for: 1001 is promised to
    // the money bag, so the junk goes to 1002, and its second move is held back.
    EXPECT_THAT(sentNumbers(Id::cReqItemPositionExchange, 2), ElementsAre("0 1001", "6 1002"));
    EXPECT_EQ(notices.size(), 1) << "he is told to wait for it";
    server->isSilent = false;

    tap("closeDepot_btn");
    EXPECT_TRUE(shown("NeedHideObj"));
    EXPECT_TRUE(shown("tip_lbl"));
    // With the depot closed, the same double tap means use and no longer a move.
    tapCell(moneyBag, 2);
    EXPECT_EQ(requests(Id::cReqBagUseItem).size(), 1u);
}

TEST_F(Bag, LeavesTheDepotItsButtonsWhenALateSortingEnds)
{
    openFunction(1042);
    reply(Id::S_C_Sort_Item_Begin, 0);
    // The end of a sorting redraws the bag, which must not bring back the bag's own buttons over
    // those of the depot.
    reply(Id::S_C_Sort_Item_End, 0);
    pass(0.3);
    EXPECT_TRUE(sandbox::Finger::reachable("closeDepot_btn"));
}

TEST_F(Bag, TurnsThePagesOfTheDepotWithinItsEnds)
{
    // A page has 48 cells, so this is the fourteenth cell of the second page. The robe is
    // therefore in reach there and not on the first.
    put(1000 + 48 + 13, robe);
    openFunction(1042);
    const auto turn = [](const char* direction, int times) {
        for (int i = 0; i < times; ++i)
            MsgDispatch::SendMsg(Text("EquipDepot_") + direction, {}, true);
        pass(0.4);
        return read("page_lbl");
    };
    EXPECT_EQ(turn("PageUp", 1), "1 / 5");
    EXPECT_FALSE(sandbox::Finger::reachable("equipdepot/mQuaBG"));
    EXPECT_EQ(turn("PageDown", 1), "2 / 5");
    EXPECT_TRUE(sandbox::Finger::reachable("equipdepot/mQuaBG"));
    // Nine turns from the second page would pass the end; the page stops at the fifth, as it
    // stopped at the first before.
    EXPECT_EQ(turn("PageDown", 9), "5 / 5");
}

TEST_F(Bag, LosesItsLocksAsSlotsAreBought)
{
    openFunction(1041);
    EXPECT_EQ(locks(), 30);
    const Ref<Calls> notices = replace("Global", "Alert");
    // Touches the cell away from the middle of its lock, so the whole cell has to answer and not
    // just the picture.
    const Vec2 corner =
        sandbox::Finger::middleOf(sandbox::Finger::shown("equipbag/lock_go")) + Vec2(28, 28);
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        Input::feed(Touch{.phase = phase, .position = corner});
        frames(1);
    }
    EXPECT_EQ(notices->made.size(), 1) << "why it is locked";

    const auto other = open<BagDepotItemBGData>("bagdepotitembg");
    const auto slot =
        instantiate(other->node(), other->node()->parent())->component<BagDepotItemBGData>();
    other->InitPos(1042, false);
    slot->InitPos(41, false);
    EXPECT_EQ(other->node()->localPosition(), Vec3(1296, 0));
    const ValueList dialogs = hear(LocalMsgType::PUBCONFIRMWINDOWS);
    other->ExtendPos();
    slot->ExtendPos();
    frames();
    // Two cells were asked to open, but only the bag's slot 41 leads to a question.
    ASSERT_EQ(dialogs.size(), 1);
    EXPECT_EQ(dialogs[0].to<Ref<TipParam>>()->Text, "是否花费220钻石立即开启22个格子？");
    tap("确定");
    frames();
    slot->ExtendPos();
    frames();
    // One message asks for the price and one buys. The last ExtendPos() adds none, because the
    // slot is open by then.
    EXPECT_THAT(sent(), ElementsAre("bagdepot 101 41", "bagdepot 102 41"));
    // Slot 41 is bought together with the locked ones before it: 20 to 41 are 22 slots, and 30
    // less 22 leaves 8.
    EXPECT_EQ(locks(), 8);
}

}
