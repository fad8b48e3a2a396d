/*
 * Checks what one press of Escape takes back, and in what order, when several things are open.
 * Each test opens panels or cards by a tap, an event or a direct call, makes sure that they are
 * shown, and then calls escape() and looks at what is left. Time must pass after the opening and
 * after the key, since panels come and go over frames.
 */
#include "engine/platform/input.h"
#include "engine/widgets/controls.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "main_screen/icons/icons_manager_data.h"
#include "main_screen/icons/icons_manager_logic.h"
#include "messages/DisItem.h"
#include "messages/Misc.h"
#include "sandbox/world/map_server.h"
#include "settings/functions/system_open_util.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

namespace {

struct EscapeKeyTest : Playing {
    static void escape()
    {
        // Press and release are both fed before a frame runs, so one call counts as one press; the
        // frames afterwards give the closing time to finish.
        Input::feed(KeyChange{Key::Escape, true});
        Input::feed(KeyChange{Key::Escape, false});
        frames(20);
    }
};

TEST_F(EscapeKeyTest, TakesBackOneThingAfterTheOther)
{
    constexpr int32_t bag = 1041, anyHelp = 209;
    SystemOpenUtil::OpenPanel(bag);
    frames(20);
    Global::ShowHelp(anyHelp);
    frames(20);
    const auto line = shown("bqmenu")->add<TextInput>();
    line->setSelected(true);
    ASSERT_TRUE(shown("pubhelp/close_btn"));

    // The order is the point here: the first press takes the selection from the text line, the
    // second closes the help and the third the bag.
    escape();
    EXPECT_FALSE(line->selected());
    EXPECT_TRUE(shown("pubhelp/close_btn"));
    escape();
    EXPECT_FALSE(shown("pubhelp/close_btn"));
    EXPECT_TRUE(shown("equipbagsystem"));
    escape();
    EXPECT_FALSE(shown("equipbagsystem"));
    // Nothing of the three is left for this press, and it must merely pass without an error.
    escape();
}

// Each panel is asserted open first, because the check after the key would also hold for a panel
// that had never come.
TEST_F(EscapeKeyTest, ClosesWhatHasNoCross)
{
    UIManager::Open("chatpanel");
    pass(1);
    ASSERT_TRUE(shown("chatpanel"));
    escape();
    pass(1);
    EXPECT_FALSE(shown("chatpanel"));

    tap("和平");
    ASSERT_TRUE(shown("otherpanel"));
    escape();
    EXPECT_FALSE(shown("otherpanel"));

    MsgDispatch::SendMsg("IconsManagerData_ShowHuoDongSub", 0, true);
    ASSERT_TRUE(shown("ActivityList"));
    escape();
    EXPECT_FALSE(shown("ActivityList"));

    MsgDispatch::SendMsg("GetItemEffect_ShowAward", make<DisItem::DisplayPanel>(), true);
    pass(1);
    ASSERT_TRUE(shown("恭喜获得"));
    escape();
    EXPECT_FALSE(shown("恭喜获得"));
}

TEST_F(EscapeKeyTest, ClosesTheSmallCardsOfTheMainScreenIfHeSeesThem)
{
    const auto offer = make<Misc::FirstRechargePrompt>();
    offer->nCountDown = 600;
    MsgDispatch::SendMsg("FirstChargeTimerPanel_Tips", offer, true);
    tap("onlinereward/ICONObj");
    ASSERT_TRUE(shown("onlinereward/DespLabel"));
    escape();
    EXPECT_FALSE(shown("onlinereward/DespLabel"));

    // The node is kept so that its state can still be asked while the icons are outside the
    // screen.
    const Ref<Node> card = shown("firstchargepopuppanel(Clone)/Card");
    ASSERT_TRUE(card);
    // In the cave the icons wait outside the screen.
    part<sandbox::MapServer>().travel(session(), "cave", 10, 10);
    pass(3);
    escape();
    EXPECT_TRUE(card->activeInTree());
    part<sandbox::MapServer>().travel(session(), "village", 30, 30);
    pass(3);
    escape();
    EXPECT_FALSE(card->activeInTree());
}

TEST_F(EscapeKeyTest, ClosesAGroupOfIconsThatCoversTheCrossOfACard)
{
    pass(3);  // the icons take their places
    const auto icons = Global::uiMsgReceive->node()->below<IconsManagerData>();
    icons->GetLogic<LogicLibrary::IconsManagerLogic>()->setNeedShow(true);
    MsgDispatch::SendMsg("IconsManagerData_ShowHuoDongSub", 0, true);
    ASSERT_TRUE(shown("ActivityList"));
    // The group lies over the card's cross, so it has to go first; the card's window needs a press
    // of its own.
    escape();
    EXPECT_FALSE(shown("ActivityList"));
    EXPECT_TRUE(shown("firstRechargeWindow"));
    escape();
    EXPECT_FALSE(shown("firstRechargeWindow"));
}

TEST_F(EscapeKeyTest, LeavesAQuestionToThePlayer)
{
    SystemOpenUtil::OpenPanel(1041);
    frames(20);
    const auto question = make<TipParam>();
    question->Text = "?";
    MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, question, true);
    frames(20);
    // The bag lies under the question. It would close if the key passed the question by.
    escape();
    EXPECT_TRUE(shown("equipbagsystem"));
}

TEST_F(EscapeKeyTest, ClosesACardAndLeavesItsWindow)
{
    constexpr int32_t clothes = 2;
    openPanel("fashionsurfacepanel",
              LogicLibrary::FashionSystemPanelLogic::GetPartOpenParam(clothes, 0));
    pass(0.3);
    tap("stage/属性");
    pass(0.5);
    ASSERT_TRUE(shown("部件属性"));
    escape();
    EXPECT_FALSE(shown("部件属性"));
    EXPECT_TRUE(shown("fashionsurfacepanel"));
}

}
