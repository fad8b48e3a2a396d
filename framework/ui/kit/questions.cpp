/*
 * Opens the common confirm dialog by a message and returns its TipParam for further settings.
 * ask() adds the answers to what postDialog() began, and askWithBox() adds the tick box.
 * askWhile() and askDaily() first decide whether to ask at all, one by a flag in memory, the other
 * by a stored day. Once silenced, they run `yes` at once, provided that the question still
 * applies. When no dialog opens, the caller gets an unused TipParam instead of null.
 */
#include "ui/kit/questions.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"

#include <chrono>

static constexpr int32_t heightWithBox = 360;

static Ref<TipParam> postDialog(const Text& text)
{
    const auto dialog = make<TipParam>();
    dialog->Title = Global::GetTip("A_U_G_P_L_10119");
    dialog->Text = text;
    dialog->LButtonFont = Global::GetTip("C_cancel2");
    dialog->RButtonFont = dialog->MButtonFont = Global::GetTip("Sure_tip2");
    // The message carries the same object that is returned. Callbacks, height and other settings
    // are added to it only after this, so the receiver mustn't rely on them while it handles the
    // message.
    MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, dialog);
    return dialog;
}

Ref<TipParam> ask(const Text& text, const Callback<>& yes, const Callback<>& no)
{
    const Ref<TipParam> dialog = postDialog(text);
    dialog->RCallBack = yes;
    dialog->LCallBack = no;
    return dialog;
}

Ref<TipParam> ask(const QuestionNow& question, const Callback<>& yes, const Callback<>& no)
{
    // If the question no longer applies, no dialog opens, and neither `yes` nor `no` runs.
    const std::optional<Question> asked = question();
    if (!asked)
        return make<TipParam>();
    const Ref<TipParam> dialog = ask(asked->text, yes, no);
    dialog->questionNow = question;
    dialog->about = asked->about;
    return dialog;
}

// Makes a text into a question that never changes.
static QuestionNow always(const Text& text)
{
    return [=] { return Question{text, {}}; };
}

// Asks with a tick box. When the player agrees, `agreed` hears whether the box is ticked.
static Ref<TipParam> askWithBox(const QuestionNow& question, const Callback<bool>& agreed)
{
    // Both callbacks outlive this function and must see the same value: GCallBack writes the tick,
    // and the agreeing button reads it. If the box is never touched, it stays false.
    const auto isSilenced = std::make_shared<bool>(false);
    const Ref<TipParam> dialog = ask(question, {agreed.owner(), [=] { agreed(*isSilenced); }});
    dialog->Height = heightWithBox;
    dialog->GCallBack = [=](bool isTicked) { *isSilenced = isTicked; };
    return dialog;
}

Ref<TipParam> askWhile(Object* owner, bool& isAsking, const Text& text, const Callback<>& yes)
{
    return askWhile(owner, isAsking, always(text), yes);
}

Ref<TipParam> askWhile(Object* owner, bool& isAsking, const QuestionNow& question,
                       const Callback<>& yes)
{
    if (isAsking) {
        const Ref<Object> holder(owner);  // the dialog keeps it: `isAsking` is a field of it
        // The callback belongs to the owner of `yes`, or to `owner` if `yes` has none.
        const Ref<TipParam> dialog =
            askWithBox(question, {yes.owner() ? yes.owner() : holder,
                                  [=, &isAsking, kept = holder](bool isSilenced) {
                                      // Set before `yes` runs, so that `yes` already sees the new
                                      // state. Cancelling leaves the flag as it was, even with a
                                      // ticked box.
                                      isAsking = !isSilenced;
                                      yes();
                                  }});
        dialog->GouFont = Global::GetTip("TIP_CJZP_TIP_4");
        return dialog;
    }
    // Only whether there is a question counts here, not its text. One made by always() is there
    // every time, so `yes` runs.
    if (question())
        yes();
    return make<TipParam>();
}

static int32_t dayOfYear()
{
    using namespace std::chrono;
    const LocalTime now = Clock::local();
    const year thisYear(now.year);
    const auto today = sys_days(thisYear / now.month / now.day);
    // 1 January gives 0 + 1 = 1, and 1 February 31 + 1 = 32.
    return int32_t((today - sys_days(thisYear / January / 1)).count()) + 1;
}

Ref<TipParam> askDaily(const Text& setting, const Text& text, const Callback<>& yes)
{
    return askDaily(setting, always(text), yes);
}

Ref<TipParam> askDaily(const Text& setting, const QuestionNow& question, const Callback<>& yes)
{
    // The setting holds the day on which the box was ticked: a tick on day 32 silences the
    // question for the rest of that day, and on day 33 it is asked again. Days count from 1, so a
    // stored 0 matches none.
    if (Settings::getInt(setting) != dayOfYear())
        return askWithBox(question, {yes.owner(), [=](bool isSilenced) {
                                         // Agreeing without a tick also clears the number left
                                         // from an earlier day.
                                         if (isSilenced)
                                             Settings::set(setting, dayOfYear());
                                         else
                                             Settings::remove(setting);
                                         yes();
                                     }});
    if (question())
        yes();
    return make<TipParam>();
}

Ref<TipParam> inform(const Text& text, const Callback<>& read)
{
    const Ref<TipParam> dialog = postDialog(text);
    // With a single button, the answer comes through MCallBack; the two callbacks that ask() sets
    // stay empty.
    dialog->isOneButton = true;
    dialog->MCallBack = read;
    return dialog;
}

Ref<ButtonParam> tipButton(const Text& key, const Callback<>& click)
{
    const auto button = make<ButtonParam>();
    button->ButtonFont = Global::GetTip(key);
    button->CallBack = click;
    return button;
}
