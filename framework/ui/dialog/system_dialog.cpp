/*
 * Builds the parameters of the large system dialog and hands them to the common dialog by an
 * event. The functions rest on each other: the notice and the question are both made from
 * systemDialog, and showDialog is where the event is sent.
 */
#include "ui/dialog/system_dialog.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"

void showSystemDialog(const Text& title, const Text& text, const Text& button,
                      const Callback<>& action)
{
    showDialog(systemDialog(title, text, button, action));
}

void showNoticeDialog(const Text& text, const Callback<>& action)
{
    showSystemDialog(Global::GetTip("A_U_G_P_L_10119"), text, Global::GetTip("Sure_tip2"), action);
}

Ref<TipParam> systemDialog(const Text& title, const Text& text, const Text& button,
                           const Callback<>& action)
{
    const auto dialog = make<TipParam>();
    dialog->Width = 640;
    dialog->Height = 360;
    dialog->isOneButton = true;
    dialog->isSystemTip = true;
    // These replace the usual texts that the constructor has set, even when the given ones are
    // empty.
    dialog->Title = title;
    dialog->Text = text;
    dialog->MButtonFont = button;
    dialog->MCallBack = action;
    return dialog;
}

Ref<TipParam> systemQuestion(const Text& title, const Text& text)
{
    // The caption left empty belongs to the single button, which is switched off next.
    const Ref<TipParam> dialog = systemDialog(title, text, {});
    dialog->isOneButton = false;
    dialog->LButtonFont = Global::GetTip("C_cancel2");
    dialog->RButtonFont = Global::GetTip("Sure_tip2");
    return dialog;
}

void showDialog(const Ref<TipParam>& dialog)
{
    MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, dialog);
}
