#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

namespace Orvel {

// The device's own dialogs, which need nothing of the game's interface. A button's listener runs on
// the main thread, in the frame after it was pressed.
class DialogManager {
public:
    static void ShowMessage(const Text& title, const Text& message, const Text& buttonLabel,
                            const Callback<>& buttonListener);
    static void ShowConfirm(const Text& title, const Text& message, const Text& confirmLabel,
                            const Callback<>& confirmListener, const Text& cancelLabel,
                            const Callback<>& cancelListener);
};

}
