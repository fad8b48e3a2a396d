/*
 * Plays input to the engine and checks what reaches nodes and widgets. Some tests feed raw events
 * to Input or through feedInput and step frames by hand; others click or drag at points counted
 * from the middle of a panel and read Listener::log or the state of a widget. A fed event shows
 * its effect after a frame is stepped, and a press and its release in one frame are told in
 * separate frames. The log, the state of Input, the event mask and the clipboard are reached
 * through static calls, so tests clear or restore what would disturb the next check.
 */
#include "engine/platform/device.h"
#include "engine/platform/text_entry.h"
#include "engine/platform/window_events.h"
#include "engine/templates/binding.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/quick_taps.h"
#include "engine/widgets/scroll.h"
#include "tests/engine/interface.h"

#include <SDL.h>

namespace engine {
namespace {

// Points are counted from the middle of the panel: a button of 100 by 50 at {} is hit from -50 to
// 50 across and from -25 to 25 up and down.
struct PointerTest : Interface {
    Ref<Panel> panel = makePanel("panel", 0);

    // Sets the one click handler of the node, so a later call or assignment replaces it. A blank
    // follows the name, which is why expected logs end with one.
    static void logClicks(const Ref<Node>& button)
    {
        button->events().click = [](Ref<Node> node) { Listener::log += node->name() + " "; };
    }
    Text clickedAt(Vec2 at)
    {
        // The log is shared by all listeners, so it is emptied first and the result holds this one
        // click alone.
        Listener::log.clear();
        click(at);
        return Listener::log;
    }
    // Clicks so late that it isn't taken for the second of two quick clicks.
    Text laterClickedAt(Vec2 at)
    {
        // At 0.02 seconds a frame this waits about 0.4 seconds.
        frames(20);
        return clickedAt(at);
    }
};

// One click passes through three kinds of hearers, and the log keeps their order: Listener writes
// "press release click", the binding adds "template:button", and the node's own handler adds
// "button".
TEST_F(PointerTest, TellsComponentsThenTheTemplateThenTheNodesOwner)
{
    const auto button = makeButton(panel->node(), "button", {}, 100, 50);
    const auto listener = button->add<Listener>();
    const auto binding = button->add<EventBinding>();
    binding->event = "click";
    binding->target = listener;
    binding->method = "heard";
    logClicks(button);

    EXPECT_EQ(clickedAt({}), "press release click template:button button ");
    // Lets the click grow old, so that the drag is judged by itself.
    frames(30);
    Listener::log.clear();
    drag({}, {40, 0}, 2);  // a finger that moves this far drags and doesn't click
    EXPECT_EQ(Listener::log, "press start drag drag end release ");
}

// A short slip still clicks if the finger ends on the button and neither a list nor the button has
// moved along with it. Each part below takes away one of these conditions.
TEST_F(PointerTest, ATapInHasteMaySlipWhereNothingFollowsTheFinger)
{
    const auto button = makeButton(panel->node(), "button", {}, 200, 50);
    logClicks(button);
    const auto dragged = [&](Vec2 from, Vec2 to) {
        // The wait keeps a drag from being judged as a quick repetition of the one before.
        frames(20);
        Listener::log.clear();
        drag(from, to, 2);
        return Listener::log;
    };
    // The button reaches from -100 to 100 across and from -25 to 25 up and down. 25 to the side
    // stays on it and is short; 35 is past its edge; from -90 to 90 stays on it but is too long
    // for a tap.
    EXPECT_EQ(dragged({0, 0}, {25, 0}), "button ");
    EXPECT_EQ(dragged({0, 15}, {0, 35}), "") << "it has left the button";
    EXPECT_EQ(dragged({-90, 0}, {90, 0}), "") << "that was meant as a swipe";
    const auto list = panel->node()->add<ScrollView>();
    panel->setClipping(Clipping::Soft);
    frames(1);
    EXPECT_EQ(dragged({0, 0}, {0, 20}), "button ") << "the list shows all that it has";
    // Content at -500 gives the list something to scroll to, so the same slip of 20 now moves the
    // list and the click is lost.
    makeButton(panel->node(), "far below", {0, -500}, 200, 50);
    EXPECT_EQ(dragged({0, 0}, {0, 20}), "") << "the list has followed";
    // Without the list, what follows can only come from the button's own drag handler.
    destroyNow(list);
    // The handler does nothing, yet having one is enough: the button now counts as following the
    // finger.
    button->events().drag = [](const Ref<Node>&, Vec2) {};
    EXPECT_EQ(dragged({0, 0}, {25, 0}), "") << "the button has followed";
}

// The second click is told as a click too, with "double" after it. That pair is then used up: the
// third click, though just as quick, starts anew.
TEST_F(PointerTest, ASecondClickSoonAfterIsADoubleClick)
{
    makeButton(panel->node(), "button", {}, 100, 50)->add<Listener>();
    click({});
    EXPECT_EQ(clickedAt({}), "press release click double ");
    EXPECT_EQ(clickedAt({}), "press release click ");
    frames(20);
    EXPECT_EQ(clickedAt({}), "press release click ");
}

// A click soon after another at the same place is dropped if a different node now lies there,
// because the player can't have meant what he hadn't seen yet.
TEST_F(PointerTest, AQuickSecondClickDoesNotReachWhatHasComeUp)
{
    // The question has the higher depth and covers the whole of "buy", so whichever is active on
    // top decides what a tap at {} would hit.
    const auto question = makeButton(panel->node(), "question", {}, 400, 400, 2);
    logClicks(makeButton(panel->node(), "buy", {}, 100, 50, 1));
    logClicks(question);
    question->setActive(false);
    EXPECT_EQ(clickedAt({}), "buy ");
    question->setActive(true);
    EXPECT_EQ(clickedAt({}), "");
    // 100 is outside "buy", which ends at 50, but inside the question, which ends at 200. The
    // distance from the last tap makes this quick one count.
    EXPECT_EQ(clickedAt({100, 0}), "question ") << "another place is meant";
    question->setActive(false);
    EXPECT_EQ(clickedAt({}), "buy ");
    question->setActive(true);
    EXPECT_EQ(laterClickedAt({}), "question ");
}

// A quick second tap is usually taken for a repetition of the first one. Here the first tap has hit
// nothing, and nothing has come up in its place, so the second one counts.
TEST_F(PointerTest, WhoMissesAButtonMayTapAgainAtOnce)
{
    // The button ends at 20, so a tap at 25 misses it and one at 15 hits. The two are 10 apart and
    // would pass for the same place.
    const auto small = makeButton(panel->node(), "small", {}, 40, 40);
    logClicks(small);
    EXPECT_EQ(clickedAt({25, 0}), "");
    EXPECT_EQ(clickedAt({15, 0}), "small ");

    // Now the first tap falls at 15, where the button will appear, so its appearance lies between
    // two taps at one place.
    small->setActive(false);
    EXPECT_EQ(laterClickedAt({15, 0}), "");
    small->setActive(true);
    EXPECT_EQ(clickedAt({15, 0}), "") << "it has come up under the finger";
    // The button was already there at the tap before, but a dropped tap doesn't open the way for
    // the next quick one.
    EXPECT_EQ(clickedAt({15, 0}), "") << "and he goes on tapping";
}

// A tap on the price opens a question, whose button pays and covers the price. Whoever taps five
// times pays once.
struct QuickFingers : PointerTest {
    // Both buttons have the same place and size, and "pay" lies above "price". While "pay" is
    // active it takes the taps; once hidden, it leaves "price" open to them, and a tap there would
    // bring it back.
    Ref<Node> price = makeButton(panel->node(), "price", {}, 100, 50, 1);
    Ref<Node> pay = makeButton(panel->node(), "pay", {}, 100, 50, 2);
    int payments = 0;

    // Tests may replace the handler of "pay" before they tap, to try other ways of answering. That
    // of "price" stays.
    QuickFingers()
    {
        price->events().click = [this] { pay->setActive(true); };
        pay->events().click = [this] {
            ++payments;
            // Marks this tap as used for something that mustn't happen twice. Hiding the button
            // alone would leave the next tap to "price", which opens the question again.
            Ui::spendTap();
            pay->setActive(false);
        };
    }
    // Taps five times with the given pause in seconds. The places run from x = 0 to 4, since a
    // real finger doesn't hit the same point twice. The count and the question are reset first, so
    // one test can call this repeatedly.
    void tapFiveTimes(double pause, double workOfTheFirst = 0)
    {
        payments = 0;
        pay->setActive(true);
        for (int taps = 0; taps < 5; ++taps) {
            click({float(taps), 0});
            // One single frame of the given length stands for the work that the first tap sets
            // off, such as a slow loading. With 0 it is a frame in which no time passes.
            if (taps == 0)
                App::step(workOfTheFirst);
            // The pause is split into five frames, as a running game would see it: 0.2 becomes
            // five steps of 0.04.
            for (int frame = 0; frame < 5; ++frame)
                App::step(pause / 5);
        }
        // Lets the last tap grow old, so that the next round begins with a tap that counts.
        frames(20);
    }
};

TEST_F(QuickFingers, PayOnce)
{
    // Four pauses of 0.29 are more than a second in all, so quickness must be measured from one
    // tap to the next and not from the first. The work of 0.5 is longer than any pause here, and
    // such a slow frame must not make the second tap look late.
    for (const double pause : {0.05, 0.2, 0.29})
        for (const double work : {0.02, 0.5}) {
            tapFiveTimes(pause, work);
            EXPECT_EQ(payments, 1) << pause << " " << work;
        }
}

TEST_F(QuickFingers, DoNotAnswerTheNextQuestion)
{
    // Here "pay" stays on the screen, so neither hiding it nor a change of node holds the later
    // taps back. Refusing quick taps has to do it, and it goes on as long as they keep coming.
    pay->events().click = [this] {
        ++payments;
        Ui::refuseQuickTaps();  // the next question comes in the same dialog
    };
    tapFiveTimes(0.2);
    EXPECT_EQ(payments, 1);
}

// With a spent tap alone, a button that stays refuses a repetition but doesn't wait for the finger
// to rest. Of five taps 0.16 apart the first, third and fifth count, which makes 3; refused ones
// don't prolong the wait.
TEST_F(QuickFingers, GoOnWithAButtonThatStays)
{
    pay->events().click = [this] {
        ++payments;
        Ui::spendTap();
    };
    tapFiveTimes(0.16);
    EXPECT_EQ(payments, 3);
}

// Follows one button through three settings: a handler that spends its tap, the same with
// QuickTaps, and the same with a handler for double clicks.
TEST_F(PointerTest, ADoubleTapSendsOneRequestUnlessTheButtonIsForQuickTaps)
{
    int sent = 0;
    const auto buy = makeButton(panel->node(), "buy", {}, 100, 50);
    buy->events().click = [&] {
        ++sent;
        Ui::spendTap();
    };
    click({});
    // 20 to the side is still on the button and near enough to count as the same tap repeated.
    click({20, 0});
    EXPECT_EQ(sent, 1);
    frames(20);
    click({});
    EXPECT_EQ(sent, 2);

    frames(20);
    // With this component both quick clicks arrive, though the handler still spends each tap: 2
    // becomes 4.
    const auto quick = buy->add<QuickTaps>();
    click({});
    click({});
    EXPECT_EQ(sent, 4);

    frames(20);
    destroyNow(quick);
    int doubleClicks = 0;
    // Whoever sets a doubleClick handler expects a second quick click, so it is told in spite of
    // the spent tap.
    buy->events().doubleClick = [&] { ++doubleClicks; };
    click({});
    click({});
    EXPECT_EQ(doubleClicks, 1);
}

// Like a node that comes up, one that is uncovered by the first click is protected from the
// second. The first log is empty because "first" writes nothing, the second because the click is
// dropped.
TEST_F(PointerTest, AQuickSecondClickDoesNotReachWhatADestroyedButtonHasCovered)
{
    const auto next = makeButton(panel->node(), "next", {}, 100, 50, 1);
    const auto first = makeButton(panel->node(), "first", {}, 100, 50, 2);
    logClicks(next);
    first->events().click = [](Ref<Node> node) { destroyNow(node); };
    EXPECT_EQ(clickedAt({}), "");
    EXPECT_EQ(clickedAt({}), "");
    EXPECT_EQ(laterClickedAt({}), "next ");
}

// A click goes to the nearest node, from the one hit upwards, that has something to hear it. The
// coin has no handler at first, so its parent gets the click; once it has one, it keeps the click.
TEST_F(PointerTest, WhatLiesOnAButtonBelongsToItUnlessItHearsTouchesItself)
{
    const auto button = makeButton(panel->node(), "button", {}, 100, 50, 1);
    const auto coin = makeButton(button, "coin", {}, 20, 20, 2);
    logClicks(button);
    EXPECT_EQ(laterClickedAt({}), "button ");
    logClicks(coin);
    EXPECT_EQ(laterClickedAt({}), "coin ");

    const auto window = makeClippedPanel("window", 5, {400, 400});
    // The window now hangs under the button and covers it. Its frame hears nothing, but the click
    // isn't handed up out of the window's panel to the button.
    window->node()->setParent(button);
    makeButton(window->node(), "frame", {}, 400, 400);
    EXPECT_EQ(laterClickedAt({}), "") << "a frame stops taps";
}

// The depth of the panel goes before that of the widget: "below" has 9 in a panel of 0, yet
// "front" with 2 and "back" with 1 win, since their window has 5.
TEST_F(PointerTest, ReachesTheTopmostColliderThatIsNotClipped)
{
    const auto below = makeButton(panel->node(), "below", {}, 400, 400, 9);
    const auto window = makeClippedPanel("window", 5, {100, 100});
    const auto back = makeButton(window->node(), "back", {}, 400, 400, 1);
    const auto front = makeButton(window->node(), "front", {-25, 0}, 50, 400, 2);
    for (const auto& button : {below, back, front})
        logClicks(button);

    // The front button covers x from -50 to 0, so -25 hits it and 25 falls on the back one. Both
    // are 400 high, but the window's clip ends at 50.
    EXPECT_EQ(laterClickedAt({-25, 0}), "front ");
    EXPECT_EQ(laterClickedAt({25, 0}), "back ");
    EXPECT_EQ(laterClickedAt({-25, 80}), "below ");  // outside the window's clip

    // Two ways to take a button out of reach: its collider alone is switched off here, the whole
    // node below. Either lets the click through to what lies behind.
    front->component<BoxCollider>()->setEnabled(false);
    EXPECT_EQ(laterClickedAt({-25, 0}), "back ");
    back->setActive(false);
    EXPECT_EQ(laterClickedAt({-25, 0}), "below ");
    EXPECT_EQ(laterClickedAt({300, 0}), "");
}

// A node whose layer isn't in the mask doesn't even cover others: the cover is on top, but with
// the mask for layer 12 the click goes through it.
TEST_F(PointerTest, OnlyLayersOfTheMaskHearEvents)
{
    const auto button = makeButton(panel->node(), "button", {}, 100, 50);
    const auto cover = makeButton(panel->node(), "cover", {}, 400, 400, 5);
    button->setLayer(12);
    logClicks(button);
    logClicks(cover);
    EXPECT_EQ(clickedAt({}), "cover ");
    Ui::setEventMask(1 << 12);
    EXPECT_EQ(laterClickedAt({}), "button ");
    // The mask outlives the test. -1 has all bits set and lets every layer hear again.
    Ui::setEventMask(-1);
}

// The node is destroyed once during the press and once during the release. Both come before the
// click, so the click handler must not run, and a further click at the same place must not find
// the node that is gone.
TEST_F(PointerTest, AHandlerMayDestroyItsNode)
{
    for (const bool atPress : {true, false}) {
        const auto button = makeButton(panel->node(), "button", {}, 100, 50);
        // The round's value is copied into the handler, which compares it with the kind of call:
        // down is true at a press and false at a release.
        button->events().press = [=](Ref<Node> node, bool down) {
            if (down == atPress)
                destroyNow(node);
        };
        logClicks(button);
        EXPECT_EQ(clickedAt({}), "");
        EXPECT_FALSE(button);
        EXPECT_EQ(clickedAt({}), "");
    }
}

// A release that comes in the same frame as its press waits for the next frame, and what was fed
// behind it waits too. So the four events take three frames: F1 goes down; F1 goes up and the
// finger lands; the finger leaves.
TEST(Input, LosesNoClickThatIsShorterThanAFrame)
{
    Input::feed(KeyChange{Key::F1, true});
    Input::feed(KeyChange{Key::F1, false});
    Input::feed(Touch{7, Phase::Began, {10, 20}});
    Input::feed(Touch{7, Phase::Ended, {12, 20}});
    App::step(0.02);
    EXPECT_TRUE(Input::keyDown(Key::F1) && Input::keyHeld(Key::F1));
    App::step(0.02);
    EXPECT_FALSE(Input::keyDown(Key::F1) || Input::keyHeld(Key::F1));
    // The finger also acts as mouse button 0.
    EXPECT_TRUE(Input::buttonDown(0) && Input::buttonHeld(0));
    EXPECT_EQ(Input::touches().size(), 1);
    EXPECT_TRUE(Input::keysDown().empty());  // touches and mouse buttons are no keys
    App::step(0.02);
    EXPECT_TRUE(Input::buttonUp(0));
    EXPECT_EQ(Input::touches()[0].phase, Phase::Ended);
    EXPECT_EQ(Input::pointer(), (Vec2{12, 20}));
    // An ended touch stays in the list for one frame, so that it can be seen, and is gone in the
    // next.
    App::step(0.02);
    EXPECT_TRUE(Input::touches().empty());
}

// Moves keep their place among the presses. The first frame stops at the press with the pointer at
// 100, the second at the release at 102, and the third brings the move to 600. Taking the last
// position at once would put the click 500 away.
TEST(Input, AClickIsWhereThePointerWasThen)
{
    Input::feed(PointerMove{{100, 20}});
    Input::feed(KeyChange{Key::Mouse0, true});
    Input::feed(PointerMove{{102, 20}});
    Input::feed(KeyChange{Key::Mouse0, false});
    Input::feed(PointerMove{{600, 20}});
    App::step(0.02);
    EXPECT_TRUE(Input::buttonDown(0));
    EXPECT_EQ(Input::pointer().x, 100);
    App::step(0.02);
    EXPECT_TRUE(Input::buttonUp(0));
    EXPECT_EQ(Input::pointer().x, 102);
    App::step(0.02);
    EXPECT_EQ(Input::pointer().x, 600);
}

// Goes through once with the mouse and once with a finger. The node is told of a release so that
// it doesn't stay pressed, but gets no click.
TEST_F(PointerTest, IsLetGoWithoutAClickWhenAnotherProgramTakesTheDevices)
{
    makeButton(panel->node(), "button", {}, 100, 50)->add<Listener>();
    // The middle of the window is where the panel's point {} lies, and so the button.
    const Vec2 middle{640, 360};
    Input::feed(PointerMove{middle});
    for (const InputEvent& press :
         {InputEvent(KeyChange{Key::Mouse0, true}), InputEvent(Touch{3, Phase::Began, middle})}) {
        Listener::log.clear();
        Input::feed(press);
        Input::feed(KeyChange{Key::W, true});
        frames(2);
        letGoOfInput();
        frames(1);
        EXPECT_EQ(Listener::log, "press release ");
        // Buttons and keys are simply up afterwards, without a buttonUp that game code could take
        // for the end of a click.
        EXPECT_FALSE(Input::buttonHeld(0) || Input::buttonUp(0) || Input::keyHeld(Key::W));
        EXPECT_TRUE(Input::touches().empty());
    }
}

// All fingers share mouse button 0, which is held while at least one of them is down. Were the
// fingers miscounted when two leave in one frame, the button would hang and the next tap would go
// unnoticed.
TEST(Input, KnowsTheNextTapAfterTwoFingersThatLeaveTogether)
{
    const auto feed = [](Phase phase, std::initializer_list<int> fingers) {
        for (const int finger : fingers)
            Input::feed(Touch{finger, phase, {100, 100}});
        App::step(0.02);
    };
    feed(Phase::Began, {0, 1});
    feed(Phase::Ended, {0});
    EXPECT_TRUE(Input::buttonHeld(0)) << "one still rests there";
    feed(Phase::Began, {0});
    feed(Phase::Ended, {0, 1});
    EXPECT_FALSE(Input::buttonHeld(0));
    feed(Phase::Began, {0});
    EXPECT_TRUE(Input::buttonDown(0));

    // Fed without a step, so this end shares a frame with the beginning below. The button has to
    // go up in one frame and down in the next, or the change of fingers would look like one long
    // press.
    Input::feed(Touch{0, Phase::Ended, {100, 100}});
    feed(Phase::Began, {1});  // a second finger comes as the first one leaves
    EXPECT_TRUE(Input::buttonUp(0));
    App::step(0.02);
    EXPECT_TRUE(Input::buttonDown(0));
    // Lets the finger go and clears its touch, because the state of Input passes on to the next
    // test.
    feed(Phase::Ended, {1});
    App::step(0.02);
}

// On a slow machine one frame may hold the pointer's way to the place of a press, the press, and
// the drag that follows. Only the drag counts.
TEST(Input, ADragBeginsAtThePress)
{
    // Feeds the events, steps one frame, and returns how far the pointer moved in it, in units of
    // the axis: 20 of the pointer make 1.
    const auto wayAfter = [](std::initializer_list<InputEvent> events) {
        for (const InputEvent& event : events)
            Input::feed(event);
        App::step(0.02);
        return Input::axis("pointer x");
    };
    wayAfter({PointerMove{{0, 0}}});
    // The way of 400 to the press doesn't count, and the 40 behind the press wait for the next
    // frame, where they give 40 / 20 = 2.
    EXPECT_FLOAT_EQ(wayAfter({PointerMove{{400, 0}}, KeyChange{Key::Mouse1, true},
                              PointerMove{{440, 0}}, KeyChange{Key::Mouse1, false}}),
                    0);
    EXPECT_FLOAT_EQ(wayAfter({}), 2);
    EXPECT_TRUE(Input::buttonHeld(1)) << "or nobody would turn by it";
    // The release was fed along with the drag but waited until the drag had been told with the
    // button held.
    App::step(0.02);
    EXPECT_TRUE(Input::buttonUp(1));

    wayAfter({KeyChange{Key::Mouse1, true}});
    // Button 1 is already held, so the way from 440 to 480 belongs to its drag and is told before
    // button 0 goes down.
    EXPECT_FLOAT_EQ(wayAfter({PointerMove{{480, 0}}, KeyChange{Key::Mouse0, true}}), 2)
        << "another button doesn't break it off";
    // The press of button 0 has a frame of its own, in which the pointer rests. The 40 fed here
    // come one frame later.
    EXPECT_FLOAT_EQ(wayAfter({PointerMove{{520, 0}}}), 0) << "it has just been pressed";
    EXPECT_TRUE(Input::buttonDown(0));
    EXPECT_FLOAT_EQ(wayAfter({}), 2);
    wayAfter({KeyChange{Key::Mouse0, false}, KeyChange{Key::Mouse1, false}});
    App::step(0.02);
}

// The scales that callers rely on: 40 of the pointer give 2, a wheel turn of -2 gives -0.004, and
// a stick's value comes through unchanged.
TEST(Input, MeasuresAxesAsTheGameExpects)
{
    Input::feed(PointerMove{{100, 100}});
    App::step(0.02);
    Input::feed(PointerMove{{140, 100}});
    Input::feed(WheelTurn{-2});
    Input::feed(AxisMove{"6th axis", -1});
    // Pad buttons are numbered on from the first one, so adding 3 gives the key that is asked for
    // as "joystick button 3".
    Input::feed(KeyChange{Key(int(Key::JoystickButton0) + 3), true});
    App::step(0.02);
    EXPECT_FLOAT_EQ(Input::axis("pointer x"), 2);
    EXPECT_FLOAT_EQ(Input::axis("wheel"), -0.004f);
    EXPECT_FLOAT_EQ(Input::axis("6th axis"), -1);
    EXPECT_TRUE(Input::padButton("joystick button 3"));
    EXPECT_FALSE(Input::padButton("joystick button"));
    // The stick has to be set back, while the pointer's axis falls to 0 by itself. No release was
    // fed for the pad button: padButton tells of the frame of the press.
    Input::feed(AxisMove{"6th axis", 0});
    App::step(0.02);
    EXPECT_FLOAT_EQ(Input::axis("pointer x"), 0);
    EXPECT_FALSE(Input::padButton("joystick button 3"));
}

// A finger that lands far from where the last one left makes no movement: 500 lie between 100 and
// 600, and the axis stays 0. The 20 it then moves while down give 1.
TEST(Input, AFingerMovesTheAxesOnlyWhileItIsDown)
{
    Input::feed(Touch{0, Phase::Began, {100, 100}});
    App::step(0.02);
    Input::feed(Touch{0, Phase::Ended, {100, 100}});
    App::step(0.02);
    Input::feed(Touch{0, Phase::Began, {600, 100}});
    App::step(0.02);
    EXPECT_FLOAT_EQ(Input::axis("pointer x"), 0);
    Input::feed(Touch{0, Phase::Moved, {620, 100}});
    App::step(0.02);
    EXPECT_FLOAT_EQ(Input::axis("pointer x"), 1);
    Input::feed(Touch{0, Phase::Ended, {620, 100}});
    App::step(0.02);
}

// Stored settings hold these numbers, so a change to the order or values of Key would turn them
// into other keys. Numbers without a key, such as 200 and -1, have the same name as 0.
TEST(Input, KeysHaveTheNumbersAndNamesOfStoredSettings)
{
    const std::pair<int, const char*> keys[] = {{0, "None"},        {32, "Space"},
                                                {57, "Alpha9"},     {59, "Semicolon"},
                                                {96, "BackQuote"},  {97, "A"},
                                                {122, "Z"},         {127, "Delete"},
                                                {265, "Keypad9"},   {272, "KeypadEquals"},
                                                {281, "PageDown"},  {292, "F11"},
                                                {304, "LeftShift"}, {319, "Menu"},
                                                {329, "Mouse6"},    {200, "None"},
                                                {-1, "None"}};
    for (const auto& [number, name] : keys)
        EXPECT_EQ(keyName(Key(number)), name) << number;
}

// Feeds a press and a release of the key, as the window's system tells them.
void feedKey(SDL_Keycode key, SDL_Scancode place = SDL_SCANCODE_UNKNOWN)
{
    SDL_Event event{};
    for (const uint32_t type : {SDL_KEYDOWN, SDL_KEYUP}) {
        event.type = type;
        event.key.keysym.sym = key;
        // If no place is given, the key has to be known by its letter alone.
        event.key.keysym.scancode = place;
        feedInput(event);
    }
}

// A letter that has no key of its own is replaced by the key at its place on the keyboard. A
// letter that has one goes before the place: z where others have Y stays Z.
TEST(Input, AKeyOfOtherLettersIsKnownByItsPlace)
{
    constexpr SDL_Keycode cyrillic = 0x444, greek = 0x3B1, arabic = 0x634, german = 0xF6;
    const std::tuple<SDL_Keycode, SDL_Scancode, Key> keys[] = {
        {cyrillic, SDL_SCANCODE_A, Key::A},
        {greek, SDL_SCANCODE_Z, Key::Z},
        {arabic, SDL_SCANCODE_0, Key::Alpha0},
        {german, SDL_SCANCODE_SEMICOLON, Key::Semicolon},
        {cyrillic, SDL_SCANCODE_SLASH, Key::Slash},
        {cyrillic, SDL_SCANCODE_GRAVE, Key::BackQuote},
        {SDLK_z, SDL_SCANCODE_Y, Key::Z},
        {SDLK_F1, SDL_SCANCODE_F1, Key::F1}};
    for (const auto& [letter, place, key] : keys) {
        feedKey(letter, place);
        App::step(0.02);
        // One key and no more, so the letter and its place aren't both reported.
        EXPECT_EQ(Input::keysDown().view().size(), 1) << letter;
        EXPECT_TRUE(Input::keyDown(key)) << letter;
        // The release was held back behind the press and needs this second frame. Otherwise the
        // key would still be down for the next case.
        App::step(0.02);
    }
}

// Adds a text input of 200 by 40 in the middle, so click({}) selects it and click({400, 0}) leaves
// it.
struct TextInputTest : PointerTest {
    Ref<TextInput> input;

    TextInputTest()
    {
        const auto node = makeButton(panel->node(), "input", {}, 200, 40);
        input = node->add<TextInput>();
        input->setSize(200, 40);
        input->label = Node::create("label", node)->add<Label>();
        input->setDefaultText("your name");
    }
    void type(const Text& text)
    {
        // Feeds text without key presses, as an input method would, and gives the input a frame to
        // read it.
        Input::feed(TypedText{text});
        frames(1);
    }
};

// The limit of 4 is reached by 1 for the first character, 2 for the second and 1 for x, so the
// exclamation mark is dropped. Each character taken or deleted is a change: three typed and two
// deleted make 5.
TEST_F(TextInputTest, TakesWhatIsTypedUpToItsLimit)
{
    int changes = 0;
    input->changed.add([&] { ++changes; });
    input->characterLimit = 4;
    EXPECT_EQ(input->label->text(), "your name");
    type("lost");  // the input isn't selected yet, so this text is lost
    click({});
    EXPECT_TRUE(input->selected());
    type("龙😀x!");  // the second character counts twice
    EXPECT_EQ(input->value(), "龙😀x");
    Input::feed(KeyChange{Key::Backspace, true});
    Input::feed(KeyChange{Key::Backspace, true});  // a held key repeats
    Input::feed(KeyChange{Key::Backspace, false});
    frames(2);
    // Backspace takes away whole characters: x first, then the one that counts twice, never half
    // of it.
    EXPECT_EQ(input->value(), "龙");
    EXPECT_EQ(changes, 5);

    click({400, 0});
    EXPECT_FALSE(input->selected());
    EXPECT_EQ(input->label->text(), "龙");
    click({});
    type("a");  // the click has marked the whole text, which this replaces
    EXPECT_EQ(input->value(), "a");
}

TEST_F(TextInputTest, ShowsOfALongTextOnlyWhatFits)
{
    input->setValue("abcdefghijklmnopqrstuvwxyz0123456789");
    EXPECT_TRUE(input->label->text().ends_with("23456789")) << "what was added last";
    EXPECT_LE(input->label->width(), input->width());
}

// SDL gives the second touch another id, here 8 after 7, so a double click has to be known by
// place and time and not by the finger's number.
TEST_F(PointerTest, KnowsTheSecondTapOfAFingerThatTheSystemNumbersAnew)
{
    makeButton(panel->node(), "button", {}, 100, 50)->add<Listener>();
    for (const SDL_FingerID touch : {7, 8})
        for (const uint32_t type : {SDL_FINGERDOWN, SDL_FINGERUP}) {
            SDL_Event event{};
            event.type = type;
            event.tfinger.fingerId = touch;
            // SDL tells touches as parts of the window's size, so 0.5 is the middle, where the
            // button is.
            event.tfinger.x = event.tfinger.y = 0.5f;
            feedInput(event);
            frames(1);
        }
    EXPECT_EQ(Listener::log, "press release click press release click double ");
}

void feedComposed(const Text& letters, int caret)
{
    SDL_Event event{};
    event.type = SDL_TEXTEDITING;
    // One byte is left for the end of the C string. Longer texts are cut by bytes, perhaps within
    // a character, so tests should keep them short.
    letters.copy(event.edit.text, SDL_TEXTEDITINGEVENT_TEXT_SIZE - 1);
    event.edit.start = caret;
    feedInput(event);
}

void feedChosen(const Text& characters)
{
    SDL_Event event{};
    event.type = SDL_TEXTINPUT;
    characters.copy(event.text.text, SDL_TEXTINPUTEVENT_TEXT_SIZE - 1);
    feedInput(event);
}

// While an input method composes, its letters are shown underlined but don't belong to the value.
// They enter it once, when the final characters are chosen, and vanish if the composition is
// broken off.
TEST_F(TextInputTest, UnderlinesWhatIsComposedAndTakesItOnce)
{
    int submissions = 0;
    input->submitted.add([&] { ++submissions; });
    // Otherwise the click would mark the character that is already there, and the new ones would
    // replace it.
    input->selectAllOnFocus = false;
    input->characterLimit = 3;
    input->setValue("宝");
    EXPECT_FALSE(TextEntry::awaitedAt());
    // Far to the right of the only character, so the caret comes to stand behind it.
    click({90, 0});
    const auto shown = [&] {
        frames(1);
        Text text = input->label->text();
        // The caret's bar blinks, so it is taken out to make the result the same in any frame.
        std::erase(text, '|');
        return text;
    };

    feedComposed("jian'fa", 4);
    EXPECT_EQ(shown(), "宝[u]jian'fa[/u]");
    // The place is told in points of the window, whose middle is {640, 360}; the tolerances are
    // half the input's size.
    EXPECT_NEAR(TextEntry::awaitedAt()->x, 640, 100);
    EXPECT_NEAR(TextEntry::awaitedAt()->y, 360, 20);
    // These keys belong to the input method now. If the input took them too, Backspace would
    // delete the first character and Enter would submit.
    for (const SDL_Keycode key : {SDLK_BACKSPACE, SDLK_HOME, SDLK_RETURN})
        feedKey(key);
    // The end of a composition comes as an empty one, followed by the chosen text. One character
    // is there and the limit is 3, so two of the three fit.
    feedComposed("", 0);
    feedChosen("剑法书");  // one character more than there is room for
    EXPECT_EQ(shown(), "宝剑法");
    EXPECT_EQ(input->value(), "宝剑法");
    EXPECT_EQ(submissions, 0);

    feedComposed("shu", 3);
    feedKey(SDLK_ESCAPE);
    EXPECT_EQ(shown(), "宝剑法");
    // Leaving the input in the midst of a composition drops it like Escape does, and the input
    // method is no longer awaited.
    feedComposed("shu", 3);
    click({400, 0});
    EXPECT_EQ(shown(), "宝剑法");
    EXPECT_FALSE(TextEntry::awaitedAt());
    EXPECT_EQ(TextEntry::composition(), Composition());
}

// Line break and tab are left out before the limit cuts the rest: four characters and "[33.3" make
// 9. The whole paste is one change, unlike typing.
TEST_F(TextInputTest, TakesInWhatIsPastedAsOneLine)
{
    int changes = 0;
    input->changed.add([&] { ++changes; });
    input->characterLimit = 9;
    Device::setClipboard("狼王\n洞穴\t[33.33]");
    click({});
    // Without Ctrl this is a mere key press. No text comes with it, so nothing is written.
    feedKey(SDLK_v);
    frames(2);
    EXPECT_EQ(input->value(), "");
    Input::feed(KeyChange{Key::LeftControl, true});
    feedKey(SDLK_v);
    frames(2);
    Input::feed(KeyChange{Key::LeftControl, false});
    EXPECT_EQ(input->value(), "狼王洞穴[33.3");
    EXPECT_EQ(changes, 1);
}

TEST_F(TextInputTest, AHeldKeyGoesOn)
{
    // Each further press without a release is a repetition, so the key acts repeats + 1 times.
    const auto hold = [](Key key, int repeats) {
        for (int i = 0; i <= repeats; ++i) {
            Input::feed(KeyChange{key, true});
            frames(1);
        }
        Input::feed(KeyChange{key, false});
        frames(1);
    };
    click({});
    type("abcdef");
    // Four steps back from the end put the caret behind b, and two deletions take c and d.
    hold(Key::LeftArrow, 3);
    hold(Key::Delete, 1);
    EXPECT_EQ(input->value(), "abef");
    // Five steps where only two letters are left: the caret stops at the end, and g is added
    // there.
    hold(Key::RightArrow, 4);
    type("g");
    EXPECT_EQ(input->value(), "abefg");
}

// Marks, copies, cuts and pastes by Ctrl and a letter. The text that a keyboard sends along with
// the letter must not be written while Ctrl is held, or it would replace what is marked.
TEST_F(TextInputTest, CopiesAndCutsAllThatIsMarked)
{
    const auto command = [](SDL_Keycode letter) {
        Input::feed(KeyChange{Key::RightControl, true});
        feedKey(letter);
        feedChosen("с");  // a Cyrillic keyboard also sends its own letter
        frames(1);
        Input::feed(KeyChange{Key::RightControl, false});
        frames(1);
    };
    Device::setClipboard("old");
    click({});
    type("剑法");
    command(SDLK_c);
    EXPECT_EQ(TextEntry::clipboard(), "old") << "nothing is marked";
    command(SDLK_a);
    EXPECT_TRUE(input->label->text().starts_with("[u]剑法"));
    command(SDLK_c);
    EXPECT_EQ(TextEntry::clipboard(), "剑法");
    // End takes the mark away and puts the caret behind the text, so the next character is added
    // instead of replacing everything.
    Input::feed(KeyChange{Key::End, true});
    frames(1);
    type("书");
    command(SDLK_a);
    command(SDLK_x);
    EXPECT_EQ(TextEntry::clipboard(), "剑法书");
    EXPECT_EQ(input->value(), "");
    command(SDLK_v);
    EXPECT_EQ(input->value(), "剑法书");
}

// On a slow machine one frame may bring letters, Enter, and the first letters of the next line.
TEST_F(TextInputTest, TakesAsManyKeysInAFrameAsWereTyped)
{
    click({});
    Text line;
    // Runs in the middle of the frame's keys. What was typed before Enter is read here, and what
    // comes after it must go into the emptied input.
    input->submitted.add([&] {
        line = input->value();
        input->setValue("");
    });
    const auto press = [](Key key, const Text& letter = "") {
        Input::feed(KeyChange{key, true});
        Input::feed(TypedText{letter});
        Input::feed(KeyChange{key, false});
    };
    // Keys and letters are taken in the order they were fed: L and l, Backspace takes l, i makes
    // "Li", and Enter submits it. Then b is written, Home goes before it, and a makes "ab".
    Input::feed(KeyChange{Key::LeftShift, true});
    press(Key::L, "L");
    Input::feed(KeyChange{Key::LeftShift, false});
    press(Key::L, "l");
    press(Key::Backspace);
    press(Key::I, "i");
    Input::feed(KeyChange{Key::Return, true});  // Enter is still held while the next letters come
    press(Key::B, "b");
    Input::feed(KeyChange{Key::Home, true});
    press(Key::A, "a");
    Input::feed(KeyChange{Key::Return, false});
    Input::feed(KeyChange{Key::Home, false});
    frames(1);
    EXPECT_EQ(line, "Li");
    frames(2);
    EXPECT_EQ(input->value(), "ab");
}

// On a slow machine the last letters may come in one frame with the press or the Escape that takes
// the keyboard away from the input.
TEST_F(TextInputTest, ReadsTheLastLettersBeforeItIsLeft)
{
    const InputEvent key = KeyChange{Key::B, true}, letter = TypedText{"b"};
    // Each case says whether the input is selected, what is fed before the last key, and whether
    // that key has to wait a frame so that the input can read the letters first.
    const struct {
        const char* what;
        bool isWriting;
        std::vector<InputEvent> before;
        Key last;
        bool waits;
    } cases[] = {{"a press", true, {key, letter}, Key::Mouse0, true},
                 {"a press behind what an input method wrote", true, {letter}, Key::Mouse0, true},
                 {"Escape", true, {key, letter}, Key::Escape, true},
                 {"Enter doesn't take it away", true, {key, letter}, Key::Return, false},
                 {"a press alone", true, {}, Key::Mouse0, false},
                 {"Escape alone", true, {}, Key::Escape, false},
                 {"a press while nobody writes", false, {key, letter}, Key::Mouse0, false},
                 {"Escape while nobody writes", false, {key, letter}, Key::Escape, false}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        Input::feed(PointerMove{});  // the pointer is beside the input
        frames(1);
        input->setValue("");
        input->setSelected(one.isWriting);
        for (const InputEvent& event : one.before)
            Input::feed(event);
        Input::feed(KeyChange{one.last, true});
        frames(1);
        // The letter arrives in the first frame whenever somebody writes, whether or not the last
        // key waits.
        EXPECT_EQ(input->value(), one.isWriting && !one.before.empty() ? "b" : "");
        EXPECT_EQ(Input::keyDown(one.last), !one.waits);
        frames(1);
        EXPECT_EQ(Input::keyDown(one.last), one.waits);
        // The last key was never released, so the state is cleared before the next case.
        Input::reset();
    }
}

// On a slow machine one frame may hold the letter of a command and the release of Ctrl.
TEST_F(TextInputTest, TakesACommandWhoseCtrlIsReleasedFirst)
{
    click({});
    type("剑法");
    // Ctrl is already down from an earlier frame, and then one frame brings the letter, the
    // release of Ctrl and that of the letter. What counts is that Ctrl was held when the letter
    // was pressed, not at the end of the frame.
    const auto command = [](Key letter) {
        Input::feed(KeyChange{Key::LeftControl, true});
        frames(1);
        for (const KeyChange change :
             {KeyChange{letter, true}, {Key::LeftControl, false}, {letter, false}})
            Input::feed(change);
        frames(4);
    };
    command(Key::A);
    command(Key::X);
    EXPECT_EQ(input->value(), "");
    EXPECT_EQ(TextEntry::clipboard(), "剑法");

    // The other way round: both keys are down when the frame ends, but V came before Ctrl. The
    // clipboard is full, so a wrong paste would show.
    for (const KeyChange change : {KeyChange{Key::V, true}, {Key::LeftControl, true}})
        Input::feed(change);
    frames(4);
    EXPECT_EQ(input->value(), "") << "that was a V, and then Ctrl";
    Input::feed(KeyChange{Key::V, false});
    Input::feed(KeyChange{Key::LeftControl, false});
    frames(2);
}

TEST_F(TextInputTest, AClickPutsTheCaretThere)
{
    // Clicks on the first such letter in the line, off its middle by a part of its width: -0.2
    // puts the caret before it and 0.2 behind it. The letter has to be in sight, as its box is
    // looked up among those drawn. The wait keeps the click from being the second of two.
    const auto clickBeside = [&](char letter, float side) {
        frames(20);
        const List<CharBox> letters = input->label->charBoxes();
        const Text line = input->label->text();
        // A box refers to its character by the index in the drawn text, which may also hold the
        // caret's bar, so the letter is looked up there and not in the value.
        const auto at = std::ranges::find_if(
            letters.view(), [&](const CharBox& one) { return line[size_t(one.index)] == letter; });
        const Rect box = at->box;
        click({box.x + box.width * (0.5f + side), box.y + box.height / 2});
    };
    input->setWidth(200);
    input->label->setOverflow(Overflow::Free);
    input->selectAllOnFocus = false;
    input->setValue("abcdef");
    clickBeside('c', -0.2f);
    type("1");
    EXPECT_EQ(input->value(), "ab1cdef");
    // The caret blinks, so its bar is in the line only in some of these rounds.
    for (int blink = 0; blink < 3; ++blink) {
        clickBeside('e', 0.2f);
        type("2");
        frames(10);
    }
    EXPECT_EQ(input->value(), "ab1cde222f");
    // Near the right edge and behind the last letter, so the long text is added at the end.
    click({95, 0});
    type(Text(60, 'm') + "xy");
    clickBeside('x', 0.2f);  // the beginning of the line is out of sight
    type("3");
    EXPECT_TRUE(input->value().ends_with("mx3y")) << input->value();

    // Leaves the input and comes back, so that the first click marks all again. The second has to
    // unmark it, or the 4 would replace the whole text.
    input->selectAllOnFocus = true;
    click({400, 0});
    frames(20);
    click({});
    clickBeside('y', 0.2f);
    type("4");
    EXPECT_TRUE(input->value().ends_with("mx3y4")) << "the first click marks all, the second none";
}

// Whether the caret is at the end or at the beginning, the letters around it are shown and the
// line isn't wider than the input. The value keeps all of them: 200 + 3 + 5 = 208.
TEST_F(TextInputTest, KeepsTheCaretInViewInALongLine)
{
    click({});
    type(Text(200, 'm') + "end");
    EXPECT_LE(input->label->width(), input->width());
    EXPECT_NE(input->label->text().find("end"), Text::npos);
    Input::feed(KeyChange{Key::Home, true});
    frames(1);
    type("start");
    EXPECT_NE(input->label->text().find("start"), Text::npos);
    EXPECT_EQ(input->value().size(), 208u);
}

TEST_F(PointerTest, OfAGroupOfTogglesOneIsOn)
{
    Ref<Toggle> toggles[3];
    for (int i = 0; i < 3; ++i) {
        toggles[i] = makeButton(panel->node(), "t", {float(i) * 100, 0}, 80, 40)->add<Toggle>();
        // The first two share group 4. The third has 0, which means no group.
        toggles[i]->group = i < 2 ? 4 : 0;
    }
    click({0, 0});
    click({100, 0});
    // A second click on the one that is on doesn't switch it off, or none of the group would be
    // on. The toggle without a group does go off at its second click.
    click({100, 0});
    click({200, 0});
    EXPECT_FALSE(toggles[0]->value());
    EXPECT_TRUE(toggles[1]->value());
    EXPECT_TRUE(toggles[2]->value());
    click({200, 0});
    EXPECT_FALSE(toggles[2]->value());
}

// Five steps are the values 0, 0.25, 0.5, 0.75 and 1. From the left edge at -100 to 60 is 160 of
// 200, or 0.8, and the nearest step is 0.75. A finger beyond the edge gives 1.
TEST_F(PointerTest, ASliderFollowsTheFingerInSteps)
{
    const auto slider = makeButton(panel->node(), "slider", {}, 200, 20)->add<Slider>();
    slider->steps = 5;
    drag({-100, 0}, {60, 0});
    EXPECT_FLOAT_EQ(slider->value(), 0.75f);
    drag({60, 0}, {500, 0});
    EXPECT_FLOAT_EQ(slider->value(), 1);
}

TEST_F(PointerTest, ALockedScrollBarKeepsItsSizeButTells)
{
    const auto bar = makeButton(panel->node(), "bar", {}, 20, 200)->add<ScrollBar>();
    int changes = 0;
    bar->changed.add([&] { ++changes; });
    bar->setBarSize(0.2f);
    // While this is set, a new size is ignored but changed is still called, so the two calls make
    // 2 changes.
    bar->Bram_IsChange = true;
    bar->setBarSize(0.7f);
    EXPECT_FLOAT_EQ(bar->barSize(), 0.2f);
    EXPECT_EQ(changes, 2);
}

// Markup takes no time of its own and never appears in part: if "[ff" stood alone, strip would
// leave it in the text, and "ab" would not be among the texts seen.
TEST_F(PointerTest, ATypewriterKeepsMarkupWhole)
{
    const auto label = Node::create("label", panel->node())->add<Label>();
    label->setText("a[ff0000]bc[-]d");
    const auto writer = label->node()->add<Typewriter>();
    writer->charsPerSecond = 50;  // one character in each frame
    bool finished = false;
    writer->finished.add([&] { finished = true; });
    List<Text> seen;
    // There are four visible characters; the bound of 8 frames ends the loop even if the writer
    // never finishes.
    for (int i = 0; i < 8 && !finished; ++i) {
        frames(1);
        seen.add(Label::strip(label->text()));
    }
    EXPECT_TRUE(finished);
    EXPECT_TRUE(seen.contains("ab"));
    EXPECT_EQ(label->text(), "a[ff0000]bc[-]d");
}

}
}
