/*
 * Drives the panels through which items reach the player: awards and draws of won items, the box
 * from which one item is chosen, the batch that uses several at once, and the flight of a
 * picked-up item. A test usually hands the client a message, lets time or frames pass, and then
 * reads the cells and labels on the screen. Awards and draws share one effect panel, so the order
 * of the messages and the wait between them matter.
 */
#include "engine/widgets/label.h"
#include "items/cells/pub_item_init_data.h"
#include "items/obtaining/batch_use_item_panel_data.h"
#include "items/obtaining/get_item.h"
#include "items/obtaining/get_item_effect.h"
#include "items/obtaining/select_item_panel_data.h"
#include "items/pick_up/pick_up_item_effect.h"
#include "messages/CommonSpace.h"
#include "messages/DisItem.h"
#include "protocol/records/item.h"
#include "sandbox/world/map_server.h"
#include "tests/items/with_bag.h"
#include "ui/panels/ui_manager.h"
#include "ui/tips/tips_label.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Obtaining : WithBag {
    static constexpr int32_t window = 84, award = 1, draw = 2;

    // Makes the message that tells the items that were won, and those that might have been. The
    // last two digits of a type are its count.
    static Ref<DisItem::DisplayPanel> display(std::initializer_list<int32_t> won,
                                              std::initializer_list<int32_t> possible = {})
    {
        const auto message = make<DisItem::DisplayPanel>();
        // The pairs hold copies of the two lists, so the loop fills the message only because a
        // copied list still refers to the same elements. Type 30304, for example, gets count 4.
        for (const auto& [types, list] :
             {std::pair(won, message->listRealGet), std::pair(possible, message->listAllItem)})
            for (const int32_t type : types) {
                list.add(make<DisItem::ItemInfo>());
                list.back()->nItemId = type;
                list.back()->nCount = type % 100;
            }
        return message;
    }
    // Award cells carry PubItemInitData and draw cells GetItem, so the result is empty while a
    // draw is shown. The effect panel must be on the screen, since it is dereferenced here.
    static std::vector<int32_t> revealed()
    {
        std::vector<int32_t> types;
        for (const auto& icon : shown<GetItemEffect>()->node()->allBelow<PubItemInitData>())
            types.push_back(icon->itemParam->mTypeID);
        return types;
    }
    static bool isDisplayed() { return bool(shown("getitemeffect/mObj")); }
};

// The second award comes while the first is still being revealed and joins its queue: robe follows
// junk and box in the same panel. btnGo is missing while items are still to come, and the
// count-down reaches 0 before the panel closes.
TEST_F(Obtaining, AnAwardIsRevealedItemByItemAndClosesByItself)
{
    MsgDispatch::SendMsg("GetItemEffect_ShowAward", display({junk, box}), true);
    pass(0.2);
    MsgDispatch::SendMsg("GetItemEffect_ShowAward", display({robe}), true);
    frames(17);
    EXPECT_THAT(revealed(), ElementsAre(junk));
    EXPECT_FALSE(shown("btnGo"));
    pass(0.8);
    EXPECT_THAT(revealed(), ElementsAre(junk, box, robe));
    EXPECT_EQ(read("mBtnTimeLab"), "确定（14）");

    pass(14.5);
    EXPECT_EQ(read("mBtnTimeLab"), "确定（0）");
    pass(1);
    EXPECT_FALSE(isDisplayed());
}

// Close is called three times, over an award and a draw, yet TreasureEffect_StartOver is heard
// once.
TEST_F(Obtaining, ClosingEndsWhatWasStillToBeShown)
{
    const ValueList ends = hear("TreasureEffect_StartOver");
    replyToWindow(window, award, display({junk, box}));
    shown<GetItemEffect>()->Close();
    replyToWindow(window, draw, display({robe}));
    shown<GetItemEffect>()->Close();
    shown<GetItemEffect>()->Close();
    pass(2);
    EXPECT_FALSE(isDisplayed());
    EXPECT_EQ(ends.size(), 1);

    // An award of nothing still opens the panel, without cells, and btnGo closes it.
    replyToWindow(window, award, display({}));
    pass(0.7);
    EXPECT_THAT(revealed(), IsEmpty());
    tap("btnGo");
    EXPECT_FALSE(isDisplayed());
}

TEST_F(Obtaining, AnAwardThatMeetsADrawFollowsIt)
{
    replyToWindow(window, draw, display({robe}));
    pass(0.5);
    // The award arrives early in the draw and has to be kept until Close_Click ends the draw.
    replyToWindow(window, award, display({junk}));
    ASSERT_TRUE(until([] { return bool(shown<GetItem>()); }, 5));
    EXPECT_THAT(revealed(), IsEmpty());
    shown<GetItemEffect>()->Close_Click();
    pass(1.5);
    EXPECT_THAT(revealed(), ElementsAre(junk));
}

TEST_F(Obtaining, AnAwardThatMeetsAShownDrawFollowsIt)
{
    replyToWindow(window, draw, display({robe}));
    ASSERT_TRUE(until([] { return bool(shown<GetItem>()); }, 5));
    replyToWindow(window, award, display({junk}));
    // A full second is enough to reveal an award that has the panel to itself, so an empty result
    // shows that the draw holds it back.
    pass(1);
    EXPECT_TRUE(shown<GetItem>());
    EXPECT_THAT(revealed(), IsEmpty());
    tap("btnGo");
    pass(1.5);
    EXPECT_THAT(revealed(), ElementsAre(junk));
}

TEST_F(Obtaining, ADrawWaitsUntilTheAwardBeforeItIsClosed)
{
    // The award is closed once soon after the draw arrived and once long after, so the waiting
    // must not rest on a fixed delay. Both times end before the award would close by itself.
    for (const double untilClosed : {0.3, 4.0}) {
        replyToWindow(window, award, display({junk}));
        pass(1);
        replyToWindow(window, draw, display({robe}));
        pass(untilClosed);
        EXPECT_THAT(revealed(), ElementsAre(junk)) << untilClosed;
        tap("btnGo");
        EXPECT_TRUE(until([] { return bool(shown<GetItem>()); }, 5)) << untilClosed;
        shown<GetItemEffect>()->Close();
    }
}

TEST_F(Obtaining, ADrawOutlastsTheCountDownOfTheAwardBeforeIt)
{
    replyToWindow(window, award, display({junk}));
    // The draw arrives when the award's count-down has all but run out. The award closing by
    // itself must not take the draw with it.
    pass(15.4);
    replyToWindow(window, draw, display({robe}));
    EXPECT_TRUE(until([] { return bool(shown<GetItem>()); }, 5));
}

TEST_F(Obtaining, ADrawSettlesOnItsPrizesAlsoWhereAnIconIsMissing)
{
    row(JsonDB::itemdefDBDict, box)._icon_id = 7654321;
    allowError("7654321");
    const ValueList tips = hear("MatItemTip_Show_Tip");
    replyToWindow(window, draw, display({junk, box}, {moneyBag, junk, box, choiceBox}));
    ASSERT_TRUE(until(isDisplayed, 10));
    const auto cells = root->allBelow<GetItem>();
    ASSERT_EQ(cells.size(), 2);
    // The cells have only just appeared and their prizes are not settled, so a click must not open
    // a tip yet.
    cells[0]->OnClick();
    EXPECT_TRUE(tips.empty()) << "it flickers";

    // After 0.7 seconds the first cell shows its count and icon, and wenhao is gone. The cell
    // without an icon keeps wenhao, but its quality sprite is set and its tip is that of box.
    pass(0.7);
    EXPECT_EQ(cells[0]->NumLabel->text(), "21");
    EXPECT_TRUE(cells[0]->mIcon->mainTexture() && !cells[0]->wenhao->active());
    EXPECT_EQ(cells[1]->mQua->spriteName(), "wupink_3");
    EXPECT_TRUE(cells[1]->wenhao->active());
    cells[1]->OnClick();
    EXPECT_EQ(tips.back().to<ValueMap>().at("typeid"), Value(box));
}

TEST_F(Obtaining, NoticesOfADrawWaitForItsCells)
{
    replyToWindow(window, draw, display({junk}, {junk, box}));
    // Receiving junk raises a notice. It is held back while the draw has no cells yet, and is on
    // the screen half a second after the panel closes.
    give(junk, 1);
    pass(0.8);
    EXPECT_FALSE(isDisplayed());
    EXPECT_FALSE(shown<TipsLabel>());
    ASSERT_TRUE(until(isDisplayed, 10));
    shown<GetItemEffect>()->Close();
    pass(0.5);
    EXPECT_TRUE(shown<TipsLabel>());
}

// Both offers are for the same box and go straight to the logic. One row must remain, since the
// second offer refills the list and does not add to it.
TEST_F(Obtaining, AChoiceBoxThatComesDuringAnotherTakesItsPlace)
{
    const auto offer = [](int32_t item) {
        const auto offered = make<DisItem::Msg_S2C_DisItem_Optional_Award>();
        offered->TreasureBoxId = choiceBox;
        offered->awardList.add(make<CommonSpace::AwardItemNode>());
        offered->awardList[0]->nItemID = item;
        return offered;
    };
    const auto logic = ModelManager::Get<LogicLibrary::SelectItemPanelLogic>();
    logic->UpdatePanelInfo(offer(junk));
    frames();
    logic->UpdatePanelInfo(offer(robe));
    frames();
    const auto rows = root->allBelow<SelectItemPanelItemData>();
    ASSERT_EQ(rows.size(), 1);
    EXPECT_EQ(rows[0]->mInfo->nItemID, robe);
}

TEST_F(Obtaining, AChoiceBoxGivesTheRowThatWasChosen)
{
    put(3, choiceBox);
    client->BagUseItem(3, choiceBox, 1, 0, 0);
    frames(10);
    EXPECT_EQ(read("selectitempanel/titleLabel"), "自选宝匣");
    tap("operate_btn");
    EXPECT_THAT(requests("DisItem", 100), IsEmpty());

    // Of two rows tapped in turn the later one replaces the earlier, and its index 2 is what is
    // sent.
    tap("selectitempanel/进阶石");
    tap("selectitempanel/赤霄战甲");
    tap("operate_btn");
    pass(1);
    EXPECT_EQ(sent<DisItem::Msg_C2S_DisItem_Optional_Choice>("DisItem", 100)->nIndex, 2);
    EXPECT_FALSE(shown("selectitempanel"));
    EXPECT_THAT(revealed(), ElementsAre(30304));
}

TEST_F(Obtaining, ABatchStaysBetweenOneAndTheStack)
{
    put(4, moneyBag, 3);
    open<BatchUseItemPanelData>("batchuseitempanel")->SetInfo(4, hero().mItems.at(4));
    // The stack holds 3. Adding does not pass it, and less_btn tapped at 1 leaves 1.
    const std::pair<const char*, const char*> steps[] = {{"add_btn", "3"},
                                                         {"less_btn", "2"},
                                                         {"less_btn", "1"},
                                                         {"less_btn", "1"},
                                                         {"max_btn", "3"}};
    for (const auto& [button, count] : steps) {
        tap(Text("batchuseitempanel/") + button);
        EXPECT_EQ(read("batchuseitempanel/num_lbl"), count) << button;
    }
    // The keypad's message does not say which panel it is for, so a number may be taken only after
    // this panel's own numInput_btn opened the keypad. Of 2 and then 0 the 2 stays, because 0 is
    // below the range.
    MsgDispatch::SendMsg("Numkeyboard_CompleteEnter", 1, true);
    EXPECT_EQ(read("batchuseitempanel/num_lbl"), "3") << "another panel's keypad";
    tap("batchuseitempanel/numInput_btn");
    MsgDispatch::SendMsg("Numkeyboard_CompleteEnter", 2, true);
    MsgDispatch::SendMsg("Numkeyboard_CompleteEnter", 0, true);
    UIManager::Close("numkeyboard");
    frames();
    tap("batchuseitempanel/use_btn");
    frames();
    EXPECT_THAT(sentNumbers(Id::cReqBagUseItem, 3), ElementsAre("4 8001 2"));

    int32_t handedOver = 0;
    // Given a callback instead of a place in the bag, the panel hands over the count and sends no
    // request. The untouched count is the full 9.
    open<BatchUseItemPanelData>("batchuseitempanel")->SetInfo(moneyBag, 9, [&](int32_t count) {
        handedOver = count;
    });
    tap("batchuseitempanel/use_btn");
    frames();
    EXPECT_EQ(handedOver, 9);
    EXPECT_THAT(requests(Id::cReqBagUseItem), IsEmpty());
}

TEST_F(Obtaining, APickedUpItemReachesItsPickerAtAnyFrameRate)
{
    sandbox::MapServer& maps = part<sandbox::MapServer>();
    const sandbox::Role& role = *session().role;
    const uint32_t drop =
        maps.add(maps.landOf(session()), {.type = InterMsg::InterGhost::GHOST_TYPE_MAP_ITEM,
                                          .name = "",
                                          .cloth = junk,
                                          .x = role.x + 6,
                                          .y = role.y + 2})
            .id;
    pass(1);
    const auto flying = [] { return findNode(PickUpItemEffect::pool)->below<PickUpItemEffect>(); };
    // App::step is called directly to set the length of a frame: 1.5 seconds take about 75 steps
    // at 0.02 but 5 at 0.3. The flight has to end in that time either way, so it must not depend
    // on the number of frames.
    for (const double frameTime : {0.02, 0.3}) {
        reply(Id::cNtyPickUpEffect, drop, role.object());
        ASSERT_TRUE(flying()) << frameTime;
        for (double time = 0; time < 1.5; time += frameTime)
            App::step(frameTime);
        EXPECT_FALSE(flying()) << frameTime;
    }
}

}
