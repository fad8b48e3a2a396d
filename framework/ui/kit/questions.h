#pragma once

#include "ui/dialog/tip_param.h"

// These functions show the common dialog. It appears in the next frame, so the caller can still
// change it: `ask(text, yes)->Height = 360`. A question closes once the owner of `yes` is gone.

// Asks with the buttons "cancel" and "sure".
Ref<TipParam> ask(const Text& text, const Callback<>& yes, const Callback<>& no = {});

// Asks about something that has a price or can't be undone. `question` tells the question as it is
// now, and is called again when the player agrees. If the price, the thing or the reason has
// changed by then, `yes` doesn't run: the dialog shows the new question, or closes if there is
// nothing to ask any more. `question` is called only while the owner of `yes` is alive.
//
//   ask([this] { return Question{Global::GetTip("M_P_L_10804", *fee), {*fee, shop->_id}}; },
//       {this, &MallPanelData::Refresh});
Ref<TipParam> ask(const QuestionNow& question, const Callback<>& yes, const Callback<>& no = {});

// Asks with the tick box "not again". If the player ticks it and agrees, `isAsking` is cleared, and
// from then on `yes` runs at once, without a dialog. `isAsking` is a field of the owner, or static
// if the owner is null.
Ref<TipParam> askWhile(Object* owner, bool& isAsking, const Text& text, const Callback<>& yes);
Ref<TipParam> askWhile(Object* owner, bool& isAsking, const QuestionNow& question,
                       const Callback<>& yes);

// Asks with the tick box "not again today". If the player ticks it and agrees, `yes` runs without a
// dialog until tomorrow. The device keeps the day under the name `setting`.
Ref<TipParam> askDaily(const Text& setting, const Text& text, const Callback<>& yes);
Ref<TipParam> askDaily(const Text& setting, const QuestionNow& question, const Callback<>& yes);

// Tells the player something. The dialog has one button, which runs `read`.
Ref<TipParam> inform(const Text& text, const Callback<>& read = {});

// Returns a button for an item's tip, with the text of this key as its caption.
Ref<ButtonParam> tipButton(const Text& key, const Callback<>& click);
