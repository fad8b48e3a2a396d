/*
 * Opens the number keypad with a message, works it by taps and key presses, and compares the
 * counts and notices it sends with the expected ones. The last test works a picker with a slider,
 * which reports through a callback. Input takes effect as frames pass, so the keypad tests run
 * frames before they check.
 */
#include "core/events/event_ids.h"
#include "engine/assets/resource.h"
#include "engine/platform/input.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "tests/kit/screen.h"
#include "ui/keypad/numkeyboard.h"
#include "ui/keypad/select_number_panel.h"

using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

class Keypad : public Screen {
protected:
    static void open(const ValueMap& options)
    {
        MsgDispatch::SendMsg(LocalMsgType::NUM_KEY_BOARD, options, true);
    }
    // Taps the keys of the keypad: digits, '<' to delete, and '=' to confirm.
    void type(const Text& keys)
    {
        // The place in signs picks the name, so '<' at 10 taps "delet_btn"; a character outside
        // signs has no name and must not be passed.
        const Text signs = "0123456789<=";
        const Text names[] = {"zero", "one",   "two",   "three", "four",  "five",
                              "six",  "seven", "eight", "nine",  "delet", "enter"};
        frames(1);
        for (const char key : keys)
            tap(root->findBelow(names[signs.find(key)] + "_btn"));
        frames(1);
    }

    const ValueList counts = hear("Numkeyboard_CompleteEnter");
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    const ValueList tooMany = hear("Numkeyboard_MaxInputAlert");
};

TEST_F(Keypad, ATouchBesideItEntersOnlyWhatThereIs)
{
    const auto touchBeside = [&](const ValueMap& options) {
        open(options);
        frames(2);
        shown<NumkeyboardData>()->Beside_Click();
        frames(1);
        EXPECT_FALSE(UIManager::IsPanelDisplay("numkeyboard"));
    };
    touchBeside({{"max", 20}});
    EXPECT_TRUE(counts.empty());
    touchBeside({{"default", 7}});
    EXPECT_THAT(counts.view(), ElementsAre(7));
}

TEST_F(Keypad, TellsTheCountAfterEachKey)
{
    // Without a max the count stops at 99: 123 would pass it, so 99 is sent with an alert, and '='
    // sends 99 again. The first digit replaces a default, but after a deletion digits are
    // appended: 25 becomes 2, then 23. Deleting the only digit of 2 gives 1, which the 5 then
    // replaces. With outMaxTips a notice comes instead of the alert; with outMinTips a confirmed 5
    // is raised to 10.
    const struct {
        ValueMap options;
        Text keys;
        std::vector<Value> counts, notices;
        int tooMany = 0;
    } cases[] = {
        {{}, "123=", {1, 12, 99, 99}, {}, 1},
        {{{"max", 99999}}, "45689", {4, 45, 456, 4568, 45689}},
        {{{"default", 5}}, "73", {7, 73}},
        {{}, "007", {0, 0, 7}},
        {{{"default", 28}}, "<<5", {2, 1, 5}},
        {{{"default", 25}}, "<3", {2, 23}},
        {{{"max", 5}, {"outMaxTips", "太多"}}, "6", {5}, {"太多"}},
        {{{"min", 10}, {"default", 5}}, "<=", {}, {"数量不能少于10", "数量不能少于10"}},
        {{{"min", 10}, {"default", 5}, {"outMinTips", "太少"}}, "=", {10}, {"太少"}},
    };
    // A new keypad takes the place of an open one, which ends only afterwards.
    for (const auto& one : cases) {
        SCOPED_TRACE(one.keys);
        // The loop goes over copies, but these share their contents with the fixture's lists, so
        // those are emptied.
        for (const ValueList& heard : {counts, notices, tooMany})
            heard.clear();
        open(one.options);
        type(one.keys);
        EXPECT_THAT(counts.view(), ElementsAreArray(one.counts));
        EXPECT_THAT(notices.view(), ElementsAreArray(one.notices));
        EXPECT_EQ(tooMany.size(), one.tooMany);
        EXPECT_EQ(UIManager::IsPanelDisplay("numkeyboard"), !one.keys.ends_with('='));
    }
}

TEST_F(Keypad, TakesTheKeysOfAKeyboard)
{
    open({{"max", 999}});
    frames(1);
    // A changes nothing, so 9 makes 49 out of the 4 left by Backspace; KeypadEnter sends 49 once
    // more and closes the keypad.
    for (const Key key :
         {Key::Alpha4, Key::Keypad0, Key::Backspace, Key::A, Key::Alpha9, Key::KeypadEnter}) {
        Input::feed(KeyChange{key, true});
        Input::feed(KeyChange{key, false});
        frames(2);
    }
    EXPECT_THAT(counts.view(), ElementsAre(4, 40, 4, 49, 49));
    EXPECT_FALSE(UIManager::IsPanelDisplay("numkeyboard"));
}

// On a slow machine one frame may bring several keys.
TEST_F(Keypad, TakesTheKeysInTheOrderOfTheirPresses)
{
    // Asking for the digits from 0 to 9 would send 0 before 5 in the first case, so the order has
    // to come from the presses.
    const struct {
        std::vector<Key> keys;
        std::vector<Value> counts;
    } cases[] = {{{Key::Alpha5, Key::Alpha0}, {5, 50}},
                 {{Key::Keypad2, Key::Alpha5, Key::Return}, {2, 25, 25}},
                 {{Key::Alpha7, Key::Alpha3, Key::Backspace, Key::Alpha1}, {7, 73, 7, 71}}};
    for (const auto& one : cases) {
        open({{"max", 999}});
        frames(1);
        counts.clear();
        for (const Key key : one.keys)
            Input::feed(KeyChange{key, true});
        frames(1);
        EXPECT_THAT(counts.view(), ElementsAreArray(one.counts));
        // The keys were never released, and Alpha5 is pressed again in the next case.
        Input::reset();
    }
}

TEST_F(Keypad, StandsAboveItsField)
{
    const Ref<Node> field = addNode(panel);
    field->setLocalPosition({200, -100});
    open({{"pos", field->position()}});
    // The keypad keeps the field's x and stands 126 above its y of -100.
    const Vec3 place = root->below<NumkeyboardData>()->node()->localPosition();
    EXPECT_NEAR(place.x, 200, 0.01);
    EXPECT_NEAR(place.y, 26, 0.01);
}

TEST_F(Keypad, PickerGoesFromOneToAll)
{
    std::vector<int32_t> chosen;
    const auto picker =
        SelectNumberPanel::Create(builtin<Node>("selectnumberpanel"), "", "", 10, 9, nullptr, "2",
                                  root, [&](int32_t count) { chosen.push_back(count); });
    frames(1);
    const auto press = [&](const char* button) {
        tap(picker->node()->find(button));
        // A tap on enter_btn ends the picker, so its number can't be read afterwards.
        return picker ? picker->number->text() : "";
    };
    EXPECT_EQ(press("add_btn"), "10");
    EXPECT_EQ(press("add_btn"), "10");
    EXPECT_EQ(press("slider"), "5");
    // The low end of the slider stands for 1, not 0, and cut_btn doesn't go below that either.
    picker->slider->setValue(0);
    EXPECT_EQ(picker->number->text(), "1");
    EXPECT_EQ(press("cut_btn"), "1");
    EXPECT_EQ(press("add_btn"), "2");
    press("enter_btn");
    EXPECT_THAT(chosen, ElementsAre(2));
    EXPECT_FALSE(picker);
}

}
