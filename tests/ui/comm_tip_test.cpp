/*
 * Shows the common dialog with many kinds of TipParam and checks which answer it passes on and
 * whether it stays open. Dialog owns one `tip`, whose callbacks write their names into `chosen`; a
 * test changes the tip, calls show() and taps a button, the cross or a place beside the window.
 * The dialog itself is one view that is used again for each question, so several tests show it
 * twice to find what the first showing left behind. The last tests reach it through ask and
 * askWhile, which bring their own words.
 */
#include "boot/sdk/game_sdk_manager.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/assets/resource.h"
#include "engine/scene/collider.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "items/cells/pub_item_init_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "tests/kit/dragging_finger.h"
#include "tests/kit/screen.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/kit/questions.h"

using testing::ElementsAre;

namespace {

// `view`, `tip` and `chosen` have their values before the constructor's body runs, so it can fill
// the tip and bind callbacks to this object. The view is looked up once and kept, unlike its
// frame.
class Dialog : public Screen {
protected:
    Dialog()
    {
        tip->LButtonFont = "no";
        tip->RButtonFont = "yes";
        tip->MButtonFont = "fine";
        tip->LCallBack = [this] { chosen.push_back("left"); };
        tip->RCallBack = [this] { chosen.push_back("right"); };
        tip->MCallBack = [this] { chosen.push_back("middle"); };
        tip->XXCallBack = [this] { chosen.push_back("closed"); };
    }

    // Sends the same tip object each time. Changes to its fields therefore have to be made before
    // the call, and values set for an earlier showing stay until a test changes them.
    void show() const { MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, tip, true); }
    void tapBeside() const
    {
        // The node just marks a point away from the window for the tap to aim at. It needs the
        // layer of the screen's root to be found there.
        const Ref<Node> place = Node::create("beside", view->node());
        place->setLayer(root->layer());
        place->add<Widget>();
        place->setLocalPosition({-500, 250});
        tap(place);
    }
    bool shown() const { return view->mObj_go->active(); }
    Ref<PubBgBlueprintData> frame() const
    {
        // The frame is searched anew at each call, because a new showing can replace it. A kept
        // reference could belong to the old one.
        return view->bg_tex->node()->below<PubBgBlueprintData>();
    }

    const Ref<CommTipData> view = root->below<CommTipData>();
    Ref<TipParam> tip = make<TipParam>();
    std::vector<Text> chosen;
};

TEST_F(Dialog, MagnifierGrowsWithItsTextAndLeavesNothingForTheNext)
{
    tip->isFDJ = true;
    tip->TextPivot = Pivot::TopLeft;
    // Ten lines make the content higher than tip->Height, so the background has to grow with it.
    for (int line = 0; line < 10; ++line)
        tip->Text += "每日可以挑战三次首领\n";
    show();
    EXPECT_FALSE(view->RButton_btn->node()->activeInTree());
    EXPECT_GT(view->mContent_lbl->height(), tip->Height);
    EXPECT_GT(view->mBg_spr->height(), view->mContent_lbl->height() + view->mTitle_lbl->height());
    tap(view->magnifier_go->below<PubBgBlueprintData>()->closeSpr->node());
    EXPECT_FALSE(shown());

    tip->isFDJ = false;
    show();
    tap(view->RButton_btn->node());
    // The answer to the second dialog stands alone in the list: closing the magnifier has called
    // no callback, not even XXCallBack.
    EXPECT_THAT(chosen, ElementsAre("right"));
}

TEST_F(Dialog, PlayerChoosesOneOfItsButtons)
{
    show();
    tap(view->RButton_btn->node());
    EXPECT_FALSE(shown());
    show();
    tap(view->LButton_btn->node());
    show();
    tap(frame()->closeSpr->node());
    show();
    // A tap on the words hits the window itself and must not count as one beside it.
    tap(view->content_lbl->node());
    EXPECT_TRUE(shown());
    tapBeside();
    // The cross and the tap beside the window both end in XXCallBack, hence "closed" twice.
    EXPECT_THAT(chosen, ElementsAre("right", "left", "closed", "closed"));
    EXPECT_FALSE(shown());
}

TEST_F(Dialog, WhoMustAnswerCannotCloseIt)
{
    tip->isOneButton = true;
    show();
    // With a single button the cross is hidden and taps beside the window do nothing, so the
    // player has to press it.
    EXPECT_FALSE(frame()->closeTrans->active());
    tapBeside();
    EXPECT_TRUE(shown());
    EXPECT_FALSE(view->LButton_btn->node()->active());
    tap(view->MButton_btn->node());
    EXPECT_THAT(chosen, ElementsAre("middle"));

    tip->isOneButton = false;
    show();
    EXPECT_TRUE(frame()->closeTrans->active()) << "the next one can be closed again";
}

TEST_F(Dialog, WithoutAButtonItIsLeftByItsCrossOrBesideIt)
{
    tip->mIsNoButton = true;
    show();
    tap(frame()->closeSpr->node());
    EXPECT_FALSE(shown());
    show();
    tapBeside();
    EXPECT_FALSE(shown());
}

TEST_F(Dialog, ButtonOpensTheNextOneAtOnce)
{
    const auto next = make<TipParam>();
    next->Text = "next";
    // The callback opens a dialog while the old one is still handling its tap. The old one's
    // closing must not take the new one with it, whether it was left by a button or by the cross.
    tip->RCallBack = [&] { MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, next, true); };
    tip->XXCallBack = tip->RCallBack;
    for (const bool closes : {false, true}) {
        show();
        tap(closes ? frame()->closeSpr->node() : view->RButton_btn->node());
        EXPECT_TRUE(shown());
        EXPECT_EQ(Label::strip(view->content_lbl->text()), "next");
        EXPECT_TRUE(frame()) << "the new frame outlives the old one";
    }
}

TEST_F(Dialog, CountDownPressesItsButton)
{
    const struct {
        const char* button;
        bool isOneButton;
        const char* pressed;
        Ref<Sprite> counts;
    } cases[] = {
        {"Left", false, "left", view->LButton_btn},
        {"Right", false, "right", view->RButton_btn},
        {"Right", true, "middle", view->MButton_btn},
    };
    for (const auto& [button, isOneButton, pressed, counts] : cases) {
        chosen.clear();
        tip->countDownButton = button;
        tip->isOneButton = isOneButton;
        tip->nCountDown = 2;
        show();
        // A count of 2 starts at (1), shows (0) after one second and presses the button at the end
        // of the second one. At 1.2 s the dialog is still open, at 2.2 s it has answered.
        EXPECT_THAT(read(counts->node()), testing::EndsWith("(1)"));
        pass(1.2);
        EXPECT_THAT(read(counts->node()), testing::EndsWith("(0)"));
        EXPECT_TRUE(shown());
        pass(1);
        EXPECT_THAT(chosen, ElementsAre(pressed));
    }
}

TEST_F(Dialog, CountDownEndsWithTheNextDialog)
{
    tip->nCountDown = 3;
    show();
    pass(1);
    // A copy leaves the tip of the open dialog as it was, with its count of 3. Otherwise the test
    // would switch off the very count that the next dialog has to end.
    tip = make<TipParam>(*tip);
    tip->nCountDown = 0;
    show();
    pass(4);
    EXPECT_TRUE(shown());
    EXPECT_THAT(chosen, ElementsAre());
}

TEST_F(Dialog, CountDownEndsWithItsAnswer)
{
    tip->nCountDown = 3;
    show();
    tap(view->LButton_btn->node());
    // Four seconds are more than the count of 3, so a count that ran on would have added a second
    // answer.
    pass(4);
    EXPECT_EQ(read(view->RButton_btn->node()), "");
    EXPECT_THAT(chosen, ElementsAre("left"));
}

TEST_F(Dialog, TickBoxTellsItsState)
{
    std::vector<bool> ticked;
    show();
    // Without a GCallBack nobody would hear of the tick, and the box is not shown.
    EXPECT_FALSE(view->gouObj_go->active());
    tip->GCallBack = [&](bool on) { ticked.push_back(on); };
    show();
    const Ref<Node> box = view->gouObj_go->find("box");
    tap(box);
    tap(box);
    EXPECT_THAT(ticked, ElementsAre(true, false));
}

TEST_F(Dialog, BusyOneWaits)
{
    // While mShowLoading is set, neither the button nor a tap beside the window gives an answer,
    // though the cross stays in view. With isAutoClose off, an answer leaves the dialog open until
    // CLOSE_PUBCONFIRMWINDOWS arrives.
    tip->mShowLoading = true;
    tip->isAutoClose = false;
    show();
    tap(view->RButton_btn->node());
    tapBeside();
    EXPECT_THAT(chosen, ElementsAre());
    EXPECT_TRUE(frame()->closeTrans->active());
    tip->mShowLoading = false;
    show();
    tap(view->RButton_btn->node());
    EXPECT_THAT(chosen, ElementsAre("right"));
    EXPECT_TRUE(shown()) << "it stays until the caller closes it";
    MsgDispatch::SendMsg(LocalMsgType::CLOSE_PUBCONFIRMWINDOWS, {}, true);
    EXPECT_FALSE(shown());
}

TEST_F(Dialog, ButtonsFindTheirPlaceAndWords)
{
    tip->Width = 640;
    // Empty words make the buttons fall back to their usual ones.
    tip->LButtonFont = "";
    tip->RButtonFont = "";
    show();
    // The distance from the middle is 0.222 of the width: 640 * 0.222 = 142.08. For a width of 400
    // that would be 88.8, but 100 is expected, so narrow windows do not follow the same
    // proportion.
    EXPECT_FLOAT_EQ(view->LButton_btn->node()->localPosition().x, -142.08f);
    EXPECT_EQ(read(view->LButton_btn->node()), "取消");
    EXPECT_EQ(read(view->RButton_btn->node()), "确定");
    tip->Width = 400;
    show();
    EXPECT_FLOAT_EQ(view->RButton_btn->node()->localPosition().x, 100);
}

TEST_F(Dialog, ButtonSendsItsMessageToTheServer)
{
    // With "#" as separator the "_" in "a_b" belongs to the text, while "shop_8" is split at its
    // "_". An id that is no number becomes 0. Without an id nothing is sent and an error is
    // logged.
    for (const char* message : {"shop#7#a_b", "shop_8", "shop#x", "shop"}) {
        tip->mCallBackData = message;
        show();
        tap(view->RButton_btn->node());
    }
    EXPECT_THAT(sent(), ElementsAre("shop 7 a_b", "shop 8 ", "shop 0 "));
    EXPECT_THAT(errors(), ElementsAre(testing::HasSubstr("has no id: shop")));
    // The right button prefers the message to its callback, so RCallBack is not called.
    EXPECT_THAT(chosen, ElementsAre());
}

TEST_F(Dialog, ASingleButtonSendsItsMessageWhereItHasNoCallback)
{
    tip->isOneButton = true;
    tip->mCallBackData = "shop#7";
    show();
    tap(view->MButton_btn->node());
    // Here the order is the other way round: the middle button's own callback comes first, and the
    // message is sent once that is null.
    EXPECT_THAT(chosen, ElementsAre("middle"));
    EXPECT_THAT(sent(), ElementsAre());
    tip->MCallBack = nullptr;
    show();
    tap(view->MButton_btn->node());
    EXPECT_THAT(sent(), ElementsAre("shop 7 "));
}

TEST_F(Dialog, OfferShowsItsAwardsAndIsBought)
{
    // Rows store their values by column number, and this table gives the number for each name. In
    // the row below, 3 is the limit, 6 the price and 5 the type.
    JsonDB::newJsonKeys = {
        {"rechargeNum", 0}, {"rechargeMoney", 1}, {"rechargeType", 2}, {"awards", 3}};
    const auto offer = [&](const Text& awards) {
        JsonDB::newJson = {
            {"OneTimesDirectRechargeDB", {{"1", {{0, "3"}, {1, "6"}, {2, "5"}, {3, awards}}}}}};
        show();
        Lines cells;
        for (const auto& cell : view->buyItems_grid->node()->allBelow<PubItemInitData>())
            cells.push_back(textOf(cell->itemParam->mTypeID) + " x" + cell->mNumLabel->text());
        return cells;
    };
    tip->showBuyDiamondUI = true;
    tip->buyDiamondTimes = 1;
    // "|" separates the awards and ";" the type from the number. A part without a number, like
    // "broken" in the next case, is left out.
    EXPECT_THAT(offer("4001;5|4002;2"), ElementsAre("4001 x5", "4002 x2"));
    EXPECT_THAT(offer("4002;9|broken"), ElementsAre("4002 x9"));
    // The second offer shows one award, yet both cells are still there, ready for the next offer.
    EXPECT_EQ(view->buyItems_grid->node()->childCount(), 2) << "cells are used again";
    // The label tells how many purchases remain: 3 allowed less 1 made leaves 2.
    EXPECT_THAT(view->buyLimit_lbl->text(), testing::EndsWith("2/3"));
    EXPECT_THAT(view->buyPrice_lbl->text(), testing::EndsWith("6"));

    hero().mCashPoint = 100000;
    tap(view->buy_btn->node());
    EXPECT_TRUE(shown()) << "it asks whether he pays with his points";
    EXPECT_FALSE(view->buyDiamondPanel_go->active());

    show();
    const auto payments = replace("GameSdkManager", "SDK_Pay");
    tap(view->buy_btn->node());
    EXPECT_THAT(payments->made, ElementsAre("5 "));
    EXPECT_FALSE(shown());
    destroyNow(GameSdkManager::_instance()->node());
}

TEST_F(Dialog, APackOfTwelveThingsLeavesItsPriceFree)
{
    tip->showBuyDiamondUI = true;
    show();
    Rewards twelve;
    // Twelve awards need more room than the list has. The buy button must stay within reach, and
    // dragging to the left must bring up the last award.
    twelve.entries.resize(12, {4001, 1});
    showRewards(view->buyItems_grid, twelve);
    frames();
    EXPECT_TRUE(sandbox::Finger::reachable("buy_btn"));
    EXPECT_TRUE(dragToLast("buyItems_grid/mQua", {-150, 0}));
}

// The price may change, or the offer may end, while the player still reads the question. Then his
// yes counts for nothing.
TEST_F(Dialog, YesCountsOnlyForWhatWasAsked)
{
    int32_t price = 100, agreed = 0;
    bool isOffered = true;
    // Returning nothing means that the offer has ended. The price goes into the words and into the
    // values beside them, so a changed price makes another question.
    const auto question = [&]() -> std::optional<Question> {
        if (!isOffered)
            return {};
        return Question{"for " + std::to_string(price), {price}};
    };
    const auto press = [&] {
        frames();
        tap(view->RButton_btn->node());
    };
    ask(question, [&] { ++agreed; });
    press();
    EXPECT_EQ(agreed, 1);

    ask(question, [&] { ++agreed; });
    // The price rises while "for 100" is open. The first press does not count and brings up "for
    // 150"; only the next one agrees.
    price = 150;
    press();
    EXPECT_EQ(agreed, 1);
    ASSERT_TRUE(shown()) << "he is asked for the new price";
    EXPECT_THAT(view->content_lbl->text(), testing::EndsWith("for 150"));
    press();
    EXPECT_EQ(agreed, 2);

    ask(question, [&] { ++agreed; });
    isOffered = false;
    press();
    EXPECT_EQ(agreed, 2);
    EXPECT_FALSE(shown()) << "there is nothing to ask any more";
}

TEST_F(Dialog, TickOfOneQuestionIsNotForTheNext)
{
    bool isAsking = true, asksForTheOther = true;
    askWhile(nullptr, isAsking, "one", [] {});
    frames();
    tap(view->gou_lbl->node());
    // The second question replaces the first before that was answered, while its box is ticked.
    // The tick must not go over to the new one, so yes leaves both flags true.
    askWhile(nullptr, asksForTheOther, "another", [] {});
    frames();
    EXPECT_FALSE(view->gou_go->active());
    tap(view->RButton_btn->node());
    EXPECT_TRUE(isAsking && asksForTheOther);
}

}
