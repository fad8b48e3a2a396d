#pragma once

#include "ui/dialog/tip_param.h"

// The common dialog. It comes with the next frame, so whatever else it needs can still be set:
// `ask(text, yes)->Height = 360`.

// With the buttons "cancel" and "sure".
Ref<TipParam> ask(const Text& text, const Callback<>& yes, const Callback<>& no = {});

// With the tick box "not again today". Who ticks it and agrees clears the flag; without the flag
// `yes` runs at once, and there is no dialog. The flag is a field of the owner, or static where
// that is null.
Ref<TipParam> askWhile(Object* owner, bool& isAsking, const Text& text, const Callback<>& yes);

// With the tick box "not again today". Who ticks it and agrees isn't asked until tomorrow: the
// device keeps the day under that setting.
Ref<TipParam> askDaily(const Text& setting, const Text& text, const Callback<>& yes);

// With one button.
Ref<TipParam> inform(const Text& text, const Callback<>& read = {});

// One more button for an item's tip, with the text of that key.
Ref<ButtonParam> tipButton(const Text& key, const Callback<>& click);
