/*
 * Keeps a count and sends each change through show(), which redraws the widgets and then tells
 * `changed_`. Buttons, slider and keypad all end in choose(), which drops counts outside 1 to
 * `most_`; offer() alone sets a count unchecked. The keypad answers by a message that all pickers
 * hear, so each one remembers whether it was the one that asked.
 */
#include "ui/kit/count_picker.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "ui/color_format_helper.h"

void CountPicker::onCreate()
{
    listen(LocalMsgType::NUM_KEY_BOARD, &CountPicker::keypadOpens);
    listen("Numkeyboard_CompleteEnter", &CountPicker::typed);
}

void CountPicker::offer(int32_t most, int32_t first, const Callback<int32_t>& changed)
{
    most_ = most;
    count_ = first;
    changed_ = changed;
    show();
}

void CountPicker::choose(int32_t count)
{
    // An unchanged count stops here, so a slider that reports the value set by show() starts no
    // endless round.
    if (count < 1 || count > most_ || count == count_)
        return;
    count_ = count;
    show();
}

void CountPicker::show()
{
    Global::SetGreyRecursively(less_btn, count_ <= 1);
    Global::SetGreyRecursively(add_btn, count_ >= most_);
    Global::SetGreyRecursively(max_btn, count_ >= most_);
    num_lbl->setText(std::to_string(count_));
    // offer() may begin above the most: with most 0 and first 1, the count 1 is shown in the
    // colour for "not enough".
    num_lbl->setColor(most_ < count_ ? ColorFormatHelper::GetEnoughColor(false)
                                     : ColorFormatHelper::GetDefaultColor());
    if (slider)
        slider->setValue(most_ > 0 ? float(count_) / float(most_) : 0);
    changed_(count_);
}

void CountPicker::LessClick()
{
    choose(count_ - 1);
}

void CountPicker::AddClick()
{
    choose(count_ + 1);
}

void CountPicker::MaxClick()
{
    choose(most_);
}

// All pickers share one keypad and hear its count, so isTyping_ tells which of them has opened it.
void CountPicker::NumInputClick()
{
    const ValueMap options{{"default", count_}, {"max", most_}, {"pos", numInput_btn->position()}};
    if (!tooManyTip.empty())
        options.set("outMaxTips", Global::GetTip(tooManyTip));
    // This message reaches keypadOpens() of this picker too, which clears the flag. So the flag is
    // set only afterwards.
    MsgDispatch::SendMsg(LocalMsgType::NUM_KEY_BOARD, options, true);
    isTyping_ = true;
}

void CountPicker::OnSliderChange()
{
    constexpr float nearlyNext = 0.1f;
    // The conversion cuts off decimals, so a 3 that comes back from the slider as 2.9999 would
    // become 2; the addition lifts it to 3. The left end gives 1, not 0.
    choose(std::max(int32_t(slider->value() * float(most_) + nearlyNext), 1));
}

void CountPicker::keypadOpens()
{
    isTyping_ = false;
}

void CountPicker::typed(int32_t count)
{
    if (isTyping_)
        choose(count);
}
