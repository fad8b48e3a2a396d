#pragma once

#include "ui/dialog/tip_param.h"

// The common dialog. It comes with the next frame, so whatever else it needs can still be set:
// `ask(text, yes)->Height = 360`.

// With the buttons "cancel" and "sure".
Ref<TipParam> ask(const Text& text, const Callback<>& yes, const Callback<>& no = {});

// What costs something, or can't be undone, is asked with a function that tells the question as it
// stands now. At "sure" it is looked at again: if price, thing or reason have changed, nothing is
// done, and the dialog shows what holds now, or goes where there is nothing to ask any more. The
// function is called only while the owner of `yes` is alive.
//
//   ask([this] { return Question{Global::GetTip("M_P_L_10804", *fee), {*fee, shop->_id}}; },
//       {this, &MallPanelData::Refresh});
Ref<TipParam> ask(const QuestionNow& question, const Callback<>& yes, const Callback<>& no = {});

// With the tick box "not again". Who ticks it and agrees clears the flag; without the flag
// `yes` runs at once, and there is no dialog. The flag is a field of the owner, or static where
// that is null.
Ref<TipParam> askWhile(Object* owner, bool& isAsking, const Text& text, const Callback<>& yes);
Ref<TipParam> askWhile(Object* owner, bool& isAsking, const QuestionNow& question,
                       const Callback<>& yes);

// With the tick box "not again today". Who ticks it and agrees isn't asked until tomorrow: the
// device keeps the day under that setting.
Ref<TipParam> askDaily(const Text& setting, const Text& text, const Callback<>& yes);
Ref<TipParam> askDaily(const Text& setting, const QuestionNow& question, const Callback<>& yes);

// With one button.
Ref<TipParam> inform(const Text& text, const Callback<>& read = {});

// One more button for an item's tip, with the text of that key.
Ref<ButtonParam> tipButton(const Text& key, const Callback<>& click);
