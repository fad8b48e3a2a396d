/*
 * Shows the host's own dialogs through the bridge. Each button's callback is wrapped in a proxy
 * object that the host calls when the button is picked. The proxy hands the callback to the
 * Scheduler instead of running it, so it runs with the frame's other tasks.
 */
#include "device/dialog_manager.h"

#include "device/scheduler.h"
#include "engine/platform/bridge.h"

namespace Orvel {

static Ref<HostClass> GetDialogManager()
{
    return Bridge::find("com.orvel.android.DialogManager");
}

static Ref<HostClass> DialogListener(const Callback<>& callback)
{
    return Bridge::proxy("com.orvel.android.DialogListener",
                         [callback](const Text& method, const ValueList&) {
                             // Calls by any other method name are ignored. The host gets an empty
                             // Value back in either case.
                             if (method == "onPick")
                                 Scheduler::PostTask(callback);
                             return Value();
                         });
}

void DialogManager::ShowMessage(const Text& title, const Text& message, const Text& buttonLabel,
                                const Callback<>& buttonListener)
{
    GetDialogManager()->call("showMessage",
                             {title, message, buttonLabel, DialogListener(buttonListener)});
}

void DialogManager::ShowConfirm(const Text& title, const Text& message, const Text& confirmLabel,
                                const Callback<>& confirmListener, const Text& cancelLabel,
                                const Callback<>& cancelListener)
{
    // Each button has a proxy of its own, because the proxy drops its arguments and so couldn't
    // tell which button was picked.
    GetDialogManager()->call("showConfirm",
                             {title, message, confirmLabel, DialogListener(confirmListener),
                              cancelLabel, DialogListener(cancelListener)});
}

}
