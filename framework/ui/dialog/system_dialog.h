#pragma once

#include "ui/dialog/tip_param.h"

// The large dialog of the start and the login: above everything else, with one button, which is
// the only way on.
void showSystemDialog(const Text& title, const Text& text, const Text& button,
                      const Callback<>& action = {});
// With the usual title and button, once the tables have loaded.
void showNoticeDialog(const Text& text, const Callback<>& action = {});

// The same, not shown yet, for who has something to change in it.
Ref<TipParam> systemDialog(const Text& title, const Text& text, const Text& button,
                           const Callback<>& action = {});
// With buttons to cancel and to confirm.
Ref<TipParam> systemQuestion(const Text& title, const Text& text);
void showDialog(const Ref<TipParam>& dialog);  // from the next frame on
