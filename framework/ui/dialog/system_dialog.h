#pragma once

#include "ui/dialog/tip_param.h"

// The large dialog of the start and the login: above everything else, with one button, which is
// the only way on.
void showSystemDialog(const Text& title, const Text& text, const Text& button,
                      const Callback<>& action = {});
// Shows it with the usual title and button. These are texts of the tables, which must have loaded.
void showNoticeDialog(const Text& text, const Callback<>& action = {});

// Returns the same dialog without showing it, for a caller who still has something to change in it.
Ref<TipParam> systemDialog(const Text& title, const Text& text, const Text& button,
                           const Callback<>& action = {});
// Returns such a dialog with two buttons, to cancel and to confirm.
Ref<TipParam> systemQuestion(const Text& title, const Text& text);
void showDialog(const Ref<TipParam>& dialog);  // the dialog appears in the next frame
