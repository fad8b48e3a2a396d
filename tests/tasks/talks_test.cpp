/*
 * Tests how the client carries on a talk with an NPC, in the talk panel and in the windows that
 * are built from server text. A case plays the server: offer sends an NPC's buttons to
 * NpcTalkPanel, and say sends JSON or plain text. It then lets simulated time run with pass, taps
 * as a player would, and checks what is on the screen and which requests went out. The outcome of
 * an offer depends on lastClickTaskID and mIsDoingTaskID, so cases that care about these set them
 * before they call offer.
 */
#include "actors/hero/player3d_main.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/widgets/events.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "messages/Npc.h"
#include "sandbox/tasks/npc_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world/map_server.h"
#include "tasks/dialogue/dialog_controller_data.h"
#include "tasks/dialogue/new_dialog_controller_special.h"
#include "tasks/npc_talk/npc_talk_item.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "tests/tasks/tasked.h"
#include "ui/panels/ui_manager.h"
#include "world/camera/camera_manager.h"

namespace {

enum Villager { Elder = 1, Herbalist = 3 };

struct Talks : Tasked {
    static Ref<Npc::Button> button(int32_t type, int32_t task, const Text& link = {},
                                   const Text& name = {})
    {
        const auto made = make<Npc::Button>();
        made->iType = type;
        made->iFunTaskId = task;
        made->strEvent = link;
        made->strName = name;
        return made;
    }
    // Sends the buttons as the server would, always from the Elder, and then waits 0.6 seconds for
    // the panel. Cases that reason about time must count this wait.
    void offer(int32_t type, int32_t task, const Text& link = {}, const Text& name = {})
    {
        offer({button(type, task, link, name)});
    }
    void offer(const List<Ref<Npc::Button>>& offered)
    {
        const auto buttons = make<Npc::Buttons>();
        buttons->msgBtns = offered;
        const Ref<Stream> bytes = Global::ProtoSerialize(buttons);
        MsgDispatch::SendMsg(Id::S_C_NPCProtoTalk,
                             ValueMap{{"npcID", villager(Elder)}, {"msg", bytes}});
        pass(0.6);
    }
    void say(const Text& content, uint32_t npc = 0)
    {
        reply(Id::cResNPCTalk, npc, 0, 0, Text("村长"), content);
    }
    // Puts the hero 5 units from the NPC along Y, near enough for the requests and windows that
    // depend on distance.
    void standBy(uint32_t npc)
    {
        DisplayMap::mTarget->mLogicPositionY = world::record(npc)->mY + 5;
    }
    static bool isOpen() { return NpcTalkPanel::Instance->objContent->active(); }
};

TEST_F(Talks, TellTheStoryOfTheTaskThatHeCameFor)
{
    tell(150, 1);
    tasks().lastClickTaskID = 150;
    offer(2, 150);
    // Three taps bring the story to its third line without a request. The fourth, further down,
    // ends the talk and sends task 150 to the server.
    for (int line = 0; line < 3; ++line)
        tap("bg_btn");
    pass(1);
    const auto lines = NpcTalkPanel::Instance->node()->allBelow<NpcTalkItem>();
    ASSERT_EQ(lines.size(), 3);
    EXPECT_EQ(read(lines[2]->mShowDesc->node()), "我这就去。");
    EXPECT_EQ(lines[2]->mShowName->text(), "云游");
    Global::Alert("!", false);
    pass(0.3);
    // The alert must stand higher than the first line's mObj2, or the talk would cover it.
    EXPECT_GT(shown("TaskLabel")->position().y, lines[0]->mObj2->worldCorners()[2].y);
    EXPECT_EQ(talks(), Lines());

    tap("bg_btn");
    pass(1);
    EXPECT_EQ(talks(), Lines{fmt::format("{} 100 150 2", villager(Elder))});
    EXPECT_FALSE(isOpen());
    tap("SpriteTask");  // the player has his controls back
}

TEST_F(Talks, TellWhoHasComeByHimselfOfTheTaskThatIsDueUnlessHeMayChoose)
{
    enum { Function = 1, Task = 2 };
    tell(150, 1);
    // With both ids at 0 he has come for no task, so the number of buttons decides. Beside a
    // second button, skipping the talk sends nothing; where the task button is alone, skipping
    // sends its task as if he had come for it.
    tasks().lastClickTaskID = DisplayMap::mIsDoingTaskID = 0;
    offer({button(Function, 0, "event:lua_bag_7_x", "看看货物"), button(Task, 150)});
    EXPECT_TRUE(shown("看看货物"));
    NpcTalkPanel::Instance->OnClickJumpOver();
    pass(1);
    EXPECT_EQ(talks(), Lines());

    offer(Task, 150);
    NpcTalkPanel::Instance->OnClickJumpOver();
    pass(1);
    EXPECT_EQ(talks(), Lines{fmt::format("{} 100 150 2", villager(Elder))});
}

TEST_F(Talks, MoveAWaitingLineOnOnceTheyRunByThemselves)
{
    const auto lines = [] {
        return NpcTalkPanel::Instance->node()->allBelow<NpcTalkItem>().size();
    };
    tell(150, 1);
    tasks().lastClickTaskID = 150;
    offer(2, 150);
    // Together with the wait in offer this is 4.6 seconds, and still there is one line: without
    // automatic play the story waits for a tap. Switching it on must release the line that already
    // waits, not just later ones.
    pass(4);
    ASSERT_EQ(lines(), 1);
    tap("AutoBtnSpr");
    pass(0.8);
    EXPECT_EQ(lines(), 2);
}

TEST_F(Talks, TakeTheOperatorsCaptionForAutomaticPlayFromTheBeginning)
{
    // The tip has to be in place before the panel opens, as the caption is read right after that.
    tips({"auto_dialogue_Tips"});
    EXPECT_EQ(open<NpcTalkPanel>("npctalkpanel")->AutoBtnTip_lbl->text(), "<auto_dialogue_Tips>");
}

TEST_F(Talks, LeaveTheChatWithinReach)
{
    openPanel("chatpanel");
    pass(0.5);
    offer(2, 0);
    EXPECT_TRUE(sandbox::Finger::reachable("发送"));
}

TEST_F(Talks, GreetHimWhoseTaskIsGone)
{
    // No task 999 was ever told to the client, though both the last click and the button name it.
    // The talk must fall back to a greeting, and ending it must not send the dead id.
    constexpr int32_t endedTask = 999;
    tasks().lastClickTaskID = endedTask;
    offer(2, endedTask);
    EXPECT_TRUE(shown("mShowDesc"));
    tap("bg_btn");
    pass(1);
    EXPECT_EQ(talks(), Lines());
}

TEST_F(Talks, RestTheTapsWhenTheyEndByThemselves)
{
    const auto tapsRest = [] {
        const Ref<Node> reached = Ui::nodeAt({640, 360});
        return reached && reached->name() == "tapRest";
    };
    offer(2, 0);
    ASSERT_TRUE(isOpen());
    ASSERT_TRUE(until([] { return !isOpen(); }, 20));
    EXPECT_TRUE(tapsRest());
    // Steps frame by frame, for at most 2 seconds, to catch the moment when the cover over the
    // screen goes. The map button must already be in its final place then; if it still slid, its
    // position a second later would differ.
    for (int frame = 0; frame < 60 && tapsRest(); ++frame)
        sandbox::HeldClock::step(1.0 / 30);
    const Vec3 inReach = shown("MapButton")->position();
    pass(1);
    EXPECT_EQ(shown("MapButton")->position(), inReach) << "it has come back by then";
}

TEST_F(Talks, TakeOneTapTooManyOfWhoTapsThroughTheirLines)
{
    const Vec2 place = sandbox::Finger::middleOf(shown("ChatButton"));
    // Feeds the touch to a point fixed before the talk, not to a named node, so it lands on
    // whatever lies there at that moment.
    const auto tapOpensChat = [place] {
        for (const Phase phase : {Phase::Began, Phase::Ended}) {
            Input::feed(Touch{0, phase, place});
            frames(1);
        }
        pass(0.4);
        return UIManager::IsPanelDisplay("chatpanel");
    };
    for (const int32_t task : {0, 150}) {  // a greeting, and the story of a task
        tell(150, 1);
        tasks().lastClickTaskID = task;
        offer(2, task);
        while (NpcTalkPanel::isTalking())
            EXPECT_FALSE(tapOpensChat());
        // The talk is over here, but a player who taps quickly has not noticed yet. This one tap
        // is swallowed, and the next one counts.
        EXPECT_FALSE(tapOpensChat());
        tap("ChatButton");
        EXPECT_TRUE(UIManager::IsPanelDisplay("chatpanel")) << "once he has seen it";
        // The chat has to be shut again, or the second round would find it displayed from the
        // start.
        UIManager::CloseAll();
    }
}

TEST_F(Talks, LeaveNoFrameWithoutAPicture)
{
    offer(2, 0);
    EXPECT_TRUE(until(
        [] {
            // Checked inside the condition so that it runs at each poll, also during the change
            // from one camera to the other. With the NPC camera off and a main mask of 0, neither
            // would draw anything.
            EXPECT_TRUE(NpcTalkPanel::Instance->npcCamera->node()->active() ||
                        CameraManager::MainCamera()->cullingMask != 0);
            return !isOpen();
        },
        20));
}

TEST_F(Talks, RunALinkInsteadWhereTheButtonHasOne)
{
    tasks().lastClickTaskID = 150;
    // The button's task is the one he clicked, so its link runs at once and no talk stays open.
    // The server gets lua_bag_7_x as "bag 7 x".
    offer(2, 150, "samefunc:event:lua_bag_7_x");
    EXPECT_EQ(sent(), Lines{"bag 7 x"});
    EXPECT_FALSE(isOpen());
}

TEST_F(Talks, ThatWereClosedLeaveNoWaitBehind)
{
    offer(2, 150);
    pass(3);
    EXPECT_EQ(read("mShowDesc"), "少侠来得正好，村外的野狼又来伤人了。");
    tap("bg_btn");
    pass(0.3);
    offer(2, 150);
    pass(2);
    // The second talk is about 2.6 seconds old, the first would be about 6.5. A timer left over
    // from the first could shut the second here.
    EXPECT_TRUE(isOpen());
    pass(8);
    EXPECT_FALSE(isOpen()) << "the second one ends by itself too";
    EXPECT_EQ(talks(), Lines());
}

TEST_F(Talks, AreHeardWhileTheLastOneFades)
{
    offer(2, 150);
    NpcTalkPanel::Instance->OnClickJumpOver();
    // Lets the fade begin but not finish, so the new talk arrives in the middle of it and must not
    // be closed along with the old one.
    frames();
    offer(2, 150);
    EXPECT_TRUE(isOpen());
}

TEST_F(Talks, GreetHimWhoHasComeForNoneOfTheVillagersOffers)
{
    constexpr int32_t function = 1, noTask = 0;
    // He is busy with task 150 and the button belongs to no task, so its link must not run
    // unasked, even though it is the only one.
    DisplayMap::mIsDoingTaskID = 150;
    offer(function, noTask, "event:lua_bag_7_x");
    EXPECT_EQ(sent(), Lines());
    EXPECT_TRUE(isOpen());
}

TEST_F(Talks, OfferBesideTheGreetingWhatNeedsNoTask)
{
    constexpr int32_t function = 1, noTask = 0;
    offer(function, noTask, "event:lua_bag_7_x", "看看货物");
    tap("看看货物");
    pass(0.5);
    EXPECT_EQ(sent(), Lines{"bag 7 x"});
    EXPECT_FALSE(isOpen());
    // Without a name or link there is nothing to choose, and the option from the talk before must
    // not linger.
    offer(function, noTask);
    EXPECT_FALSE(shown("看看货物"));
}

TEST_F(Talks, KeepHisWeaponDownUntilTheyEnd)
{
    const Ref<RotaryButton> attack = RotaryContrillers::_instance->ButtonTrans[4];
    offer(2, 150);
    attack->ClickHander();
    pass(0.5);
    EXPECT_TRUE(requests(Id::cReqUseSkill).empty());
    NpcTalkPanel::Instance->OnClickJumpOver();
    pass(0.5);
    attack->ClickHander();
    pass(0.5);
    // Exactly one request: the click made during the talk was dropped, not kept for later.
    EXPECT_EQ(requests(Id::cReqUseSkill).size(), 1);
}

TEST_F(Talks, EndWhereHeFallsOrLeavesTheMap)
{
    offer(2, 150);
    ASSERT_TRUE(isOpen());
    MsgDispatch::SendMsg(LocalMsgType::SHOWRELIVEPANEL);
    pass(1);
    EXPECT_FALSE(isOpen());
    // Takes back the fall, so that the second half tests the change of map alone.
    MsgDispatch::SendMsg(LocalMsgType::QUITRELIVEPANEL);

    offer(2, 150);
    ASSERT_TRUE(isOpen());
    part<sandbox::MapServer>().travel(session(), "field", 30, 30);
    pass(2);
    EXPECT_FALSE(isOpen());
}

TEST_F(Talks, InAWindowHandInAFinishedTaskByThemselves)
{
    const uint32_t npc = villager(Elder);
    const Text done = R"({"taskroot": {"content": "好", "task": {"id": 77, "stat": "done"}}})";
    standBy(npc);
    say(done, npc);
    pass(3);
    shown<DialogControllerData>()->StartInsertData(
        R"({"taskroot": {"task": {"id": 78, "stat": "acpt"}}})");
    pass(3);
    // Six seconds have passed since task 77 was shown, more than the 5.2 that suffice below.
    // Replacing the content with task 78 must therefore have stopped the count.
    EXPECT_EQ(talks(), Lines()) << "the count-down was that of the first";

    say(done, npc);
    pass(5.2);
    EXPECT_EQ(talks(), Lines{fmt::format("{} 77 0 0", npc)});
    EXPECT_FALSE(shown<DialogControllerData>());
}

TEST_F(Talks, InAWindowRefuseTheirButtonFromAfarAndShowDamageAsText)
{
    // The hero was not placed beside the Herbalist, so the tap is answered with a tip instead of a
    // request.
    say(sandbox::NpcServer::smithsOffer, villager(Herbalist));
    pass(1);
    tap("mButtonStateImg");
    frames();
    EXPECT_EQ(talks(), Lines());
    EXPECT_EQ(read("TaskLabel"), Global::GetTip("D_C_L_10601"));

    say(R"({"taskroot": )");
    EXPECT_EQ(read("ListLabel"), R"(村长 :{"taskroot": )");
    EXPECT_FALSE(shown("mButtonStateImg"));
}

// The tick's node can be active and yet faded out, so the alpha counts as well.
static bool isTicked(const DialogCheckBox& box)
{
    const Ref<Node> tick = box.CheckBox->node()->find("tick");
    return tick->activeInTree() && tick->component<Widget>()->finalAlpha() > 0;
}

TEST_F(Talks, ThatTheServerLaysOutFollowTheirCheckBoxes)
{
    say(sandbox::NpcServer::pedlarsStall, 9);
    const auto boxes = shown<NewDialogControllerSpecial>()->node()->allBelow<DialogCheckBox>();
    ASSERT_EQ(boxes.size(), 2);
    for (const int chosen : {0, 1}) {
        tap(boxes[chosen]->CheckBox->node());
        frames();
        // Ticking the second box must also clear the first, as one choice is allowed at a time.
        for (const int box : {0, 1})
            EXPECT_EQ(isTicked(*boxes[box]), box == chosen);
    }
    tap("mBg");
    frames();
    EXPECT_EQ(talks(), Lines{"9 shoes 0 0"});
    EXPECT_FALSE(shown<NewDialogControllerSpecial>());
}

TEST_F(Talks, ThatTheServerLaysOutAbsurdlyCanStillBeClosed)
{
    // The sizes are the limits of a 32-bit integer and negative numbers. Labels must stay below
    // 10000 units in height and the close button must remain usable, or the player would be stuck
    // behind the window.
    say(R"({"window": {"widgets": {
        "label": {"text": "字字", "w": -7, "h": 2147483647},
        "button": {"text": "字字", "fontsize": 2147483647, "w": 2147483647, "h": -2147483648},
        "spite": {"alname": "GameUI", "spname": "cell", "w": 2147483647, "h": 2147483647},
        "content": {"w": -1, "h": 0}}}})");
    for (const auto& label : shown<NewDialogControllerSpecial>()->node()->allBelow<Label>())
        EXPECT_LT(label->printedSize().y, 10000);
    tap("close_btn");
    frames();
    EXPECT_FALSE(shown<NewDialogControllerSpecial>());
}

TEST_F(Talks, ThatTheServerLaysOutCloseTheWarehouseOnOneWhoWalksAway)
{
    const uint32_t keeper = villager(Elder);
    standBy(keeper);
    reply(Id::cResNPCTalk, keeper, 0, 0, Global::GetTip("E_warehouse"), Text(R"({"window": {}})"));
    pass(1.5);
    EXPECT_TRUE(shown<NewDialogControllerSpecial>());
    // One step from 5 to 6 units is enough: at 5 the window stayed open for 1.5 seconds, at 6 it
    // must be gone within 1.2.
    ++DisplayMap::mTarget->mLogicPositionY;
    pass(1.2);
    EXPECT_FALSE(shown<NewDialogControllerSpecial>());
}

TEST_F(Talks, BuyFromOneTo99)
{
    // The null entry and the bare number 3 are no widgets and must not keep the valid button from
    // appearing.
    say(R"({"window": {"widgets": {"button": [null, {"x": "300", "y": -99, "event": "event:a_b_c_药_2000000000_showbuy"}], "label": 3}}})");
    const Ref<Calls> links = replace("XmlDataParse", "ParseLinkText");
    tap("mBg");
    tap("minus_btn");
    EXPECT_EQ(read("Buyitemamount"), "2000000000");
    shown<NewDialogControllerSpecial>()->Buyitemnum->setValue("500");
    tap("plus_btn");
    // 500 is cut to 99, and plus does not go beyond it. 2000000000 * 99 = 198000000000 does not
    // fit into 32 bits, so the total needs a wider type.
    EXPECT_EQ(read("Buyitemamount"), "198000000000");
    tap("buy_btn");
    ASSERT_EQ(links->made.size(), 1u);
    EXPECT_TRUE(links->made[0].starts_with("event:a_b_c_药_2000000000||99")) << links->made[0];
}

}
