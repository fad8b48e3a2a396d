/*
 * Lets the player type a count on a keypad or a real keyboard. The view turns each click or key
 * into a message, and NumkeyboardLogic builds totoalInputNum from the digits. BQUIInit sets the
 * limits, the starting count and the place. The maximum is applied at each digit, but InputNum
 * doesn't check the minimum, because a number such as 25 is typed by way of 2. Enter settles the
 * minimum and closes the keypad.
 */
#include "ui/keypad/numkeyboard.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/base/math.h"
#include "engine/platform/input.h"
#include "engine/widgets/panel.h"
#include "ui/panels/ui_manager.h"

void NumkeyboardData::onCreate()
{
    pairWith("NumkeyboardLogic", "Numkeyboard_Awake");
}

// The logic takes the options in BQUIInit, so it has to be bound before this message is sent.
void NumkeyboardData::Init(const Value& param)
{
    MsgDispatch::SendMsg("Numkeyboard_BQUIInit", param, true);
}

// clang-format off
void NumkeyboardData::Zero_Click()  { MsgDispatch::SendMsg("Numkeyboard_Zero_Click", {}, true); }
void NumkeyboardData::One_Click()   { MsgDispatch::SendMsg("Numkeyboard_One_Click", {}, true); }
void NumkeyboardData::Two_Click()   { MsgDispatch::SendMsg("Numkeyboard_Two_Click", {}, true); }
void NumkeyboardData::Three_Click() { MsgDispatch::SendMsg("Numkeyboard_Three_Click", {}, true); }
void NumkeyboardData::Four_Click()  { MsgDispatch::SendMsg("Numkeyboard_Four_Click", {}, true); }
void NumkeyboardData::Five_Click()  { MsgDispatch::SendMsg("Numkeyboard_Five_Click", {}, true); }
void NumkeyboardData::Six_Click()   { MsgDispatch::SendMsg("Numkeyboard_Six_Click", {}, true); }
void NumkeyboardData::Seven_Click() { MsgDispatch::SendMsg("Numkeyboard_Seven_Click", {}, true); }
void NumkeyboardData::Eight_Click() { MsgDispatch::SendMsg("Numkeyboard_Eight_Click", {}, true); }
void NumkeyboardData::Nine_Click()  { MsgDispatch::SendMsg("Numkeyboard_Nine_Click", {}, true); }
void NumkeyboardData::Delet_Click() { MsgDispatch::SendMsg("Numkeyboard_Delet_Click", {}, true); }
void NumkeyboardData::Enter_Click() { MsgDispatch::SendMsg("Numkeyboard_Enter_Click", {}, true); }
// clang-format on

void NumkeyboardData::Beside_Click()
{
    MsgDispatch::SendMsg("Numkeyboard_Beside_Click", {}, true);
}

void NumkeyboardData::onFrame()
{
    using Press = void (NumkeyboardData::*)();
    using This = NumkeyboardData;
    static constexpr Press digits[] = {&This::Zero_Click,  &This::One_Click,   &This::Two_Click,
                                       &This::Three_Click, &This::Four_Click,  &This::Five_Click,
                                       &This::Six_Click,   &This::Seven_Click, &This::Eight_Click,
                                       &This::Nine_Click};
    // The digits of each block have consecutive codes, so the distance from the block's zero is
    // the digit: Keypad7 less Keypad0 gives 7. Other keys land outside 0 to 9 and go on to the
    // checks below. Enter ends the loop, since it closes the keypad and later keys of the frame
    // must not change the count.
    for (const Key key : Input::keysDown()) {
        const Key zero = key >= Key::Keypad0 ? Key::Keypad0 : Key::Alpha0;
        if (const int digit = int(key) - int(zero); isWithin(digit, 0, 9))
            (this->*digits[digit])();
        else if (key == Key::Backspace)
            Delet_Click();
        else if (key == Key::Return || key == Key::KeypadEnter)
            return Enter_Click();
    }
}

void NumkeyboardData::onDestroy()
{
    tellLogic("Numkeyboard_OnDestroy");
}

namespace LogicLibrary {

// The digit is a template argument, so each message can have a handler that takes no parameter.
template<char digit>
void NumkeyboardLogic::digitClick()
{
    Global::OpenCloseSound();
    InputNum({digit});
}

NumkeyboardLogic::NumkeyboardLogic() : ViewLogic("Numkeyboard_Awake") {}

void NumkeyboardLogic::bind()
{
    listen("Numkeyboard_BQUIInit", &NumkeyboardLogic::BQUIInit);
    listen("Numkeyboard_Zero_Click", &NumkeyboardLogic::digitClick<'0'>);
    listen("Numkeyboard_One_Click", &NumkeyboardLogic::digitClick<'1'>);
    listen("Numkeyboard_Two_Click", &NumkeyboardLogic::digitClick<'2'>);
    listen("Numkeyboard_Three_Click", &NumkeyboardLogic::digitClick<'3'>);
    listen("Numkeyboard_Four_Click", &NumkeyboardLogic::digitClick<'4'>);
    listen("Numkeyboard_Five_Click", &NumkeyboardLogic::digitClick<'5'>);
    listen("Numkeyboard_Six_Click", &NumkeyboardLogic::digitClick<'6'>);
    listen("Numkeyboard_Seven_Click", &NumkeyboardLogic::digitClick<'7'>);
    listen("Numkeyboard_Eight_Click", &NumkeyboardLogic::digitClick<'8'>);
    listen("Numkeyboard_Nine_Click", &NumkeyboardLogic::digitClick<'9'>);
    listen("Numkeyboard_Delet_Click", &NumkeyboardLogic::Delet_Click);
    listen("Numkeyboard_Enter_Click", &NumkeyboardLogic::Enter_Click);
    listen("Numkeyboard_Beside_Click", &NumkeyboardLogic::Beside_Click);
    listenToView("Numkeyboard_OnDestroy", &NumkeyboardLogic::OnDestroy);

    // This is the depth for openers that give none. The option "depth" replaces it in BQUIInit.
    if (const auto panel = Data->node()->component<Panel>())
        panel->setDepth(131);
}

void NumkeyboardLogic::BQUIInit(const ValueMap& options)
{
    if (!options)
        return;
    const Ref<Node> keypad = Data->node();
    const auto panel = keypad->component<Panel>();
    // A missing limit, count, depth or sorting order keeps its present value. FirstInput isn't
    // changed here, so on a fresh keypad the first digit replaces the default: with 5 as the
    // default, typing 3 gives 3 and not 53.
    maxNum = options.get("max", maxNum).to<int32_t>();
    mMinNum = options.get("min", mMinNum).to<int32_t>();
    totoalInputNum = options.get("default", totoalInputNum).to<int32_t>();
    panel->setDepth(options.get("depth", panel->depth()).to<int32_t>());
    panel->setSortingOrder(options.get("sortingOrder", panel->sortingOrder()).to<int32_t>());
    mOutMaxTips = textOf(options.get("outMaxTips"));
    mOutMinTips = textOf(options.get("outMinTips"));

    constexpr Vec3 aboveField{0, 126};
    // The place is set in world coordinates first and then moved up in local ones. In the other
    // order the place would overwrite the shift.
    keypad->setPosition(options.get("pos", Vec3()).to<Vec3>());
    keypad->setLocalPosition(keypad->localPosition() + aboveField);
}

void NumkeyboardLogic::InputNum(const Text& digit)
{
    // The exchange reads the flag and clears it in one step, so only one digit replaces the count
    // and the next ones are appended.
    const Text before = std::exchange(FirstInput, false) ? "" : std::to_string(totoalInputNum);
    const int32_t number = BQUtil::ParseInt(before + digit);
    if (number > maxNum && mOutMaxTips.empty())
        MsgDispatch::SendMsg("Numkeyboard_MaxInputAlert", {}, true);
    else if (number > maxNum)
        Global::Alert(mOutMaxTips, false);
    // A count that is too high becomes the maximum, and the opener hears that. With a maximum of
    // 99, typing 5 after 12 gives 125, which brings the notice and then 99.
    totoalInputNum = std::min(number, maxNum);
    report();
}

void NumkeyboardLogic::Delet_Click()
{
    Global::OpenCloseSound();
    Delet();
}

// Takes the last digit away. If none would be left, the count becomes 1, and the next digit
// replaces it.
void NumkeyboardLogic::Delet()
{
    const bool isLastDigit = totoalInputNum >= 0 && totoalInputNum < 10;
    FirstInput = isLastDigit;
    if (isTooLow() && mOutMinTips.empty())
        return tellMinimum();
    // The division drops the last digit, so 12 becomes 1. Another press leaves 1 but sets
    // FirstInput, and typing 7 then gives 7 and not 17.
    totoalInputNum = isLastDigit ? 1 : totoalInputNum / 10;
    report();
}

// Reports the count if it reaches the minimum. If it doesn't and there is no notice, the player is
// told the minimum, and the opener gets no new report. The keypad closes in each case.
void NumkeyboardLogic::Enter_Click()
{
    Global::CloseButtonSound();
    if (!isTooLow())
        report();
    else if (mOutMinTips.empty())
        tellMinimum();
    else {
        // With a minimum of 5 and a count of 3, the notice appears and 5 is reported. This is the
        // one report that passes false for atOnce.
        Global::Alert(mOutMinTips, false);
        totoalInputNum = mMinNum;
        report(false);
    }
    UIManager::Close("numkeyboard");
}

// A tap beside the keypad enters the count, unless that is still 0 and nothing was typed.
void NumkeyboardLogic::Beside_Click()
{
    // An untouched default of 5 is entered as 5, and so is a 0 that was typed. An untouched 0
    // closes the keypad without a report.
    if (!FirstInput || totoalInputNum != 0)
        return Enter_Click();
    Global::CloseButtonSound();
    UIManager::Close("numkeyboard");
}

void NumkeyboardLogic::OnDestroy(const Ref<NumkeyboardData>&)
{
    unlistenAll();
}

bool NumkeyboardLogic::isTooLow() const
{
    // A count equal to the minimum is high enough, and a minimum of 0 or less switches the check
    // off.
    return mMinNum > 0 && totoalInputNum < mMinNum;
}

void NumkeyboardLogic::tellMinimum() const
{
    Global::Alert(Global::GetTip("N_L_10935") + std::to_string(mMinNum), false);
}

// Sends the count as it is. The callers have to apply the limits before.
void NumkeyboardLogic::report(bool atOnce) const
{
    MsgDispatch::SendMsg("Numkeyboard_CompleteEnter", totoalInputNum, atOnce);
}

}
