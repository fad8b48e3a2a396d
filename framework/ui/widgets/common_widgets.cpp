/*
 * Opens the number pad with the caller's options, closing one that is already displayed, and adds
 * a power display to a node, filled before it is returned.
 */
#include "core/global.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"
#include "main_screen/controller/ui_msg_receive.h"

void UIMsgReceive::NumKeyBoard(const Value& options)
{
    constexpr const char* keypad = "numkeyboard";
    if (UIManager::IsPanelDisplay(keypad))
        UIManager::Close(keypad);
    UIManager::Open(keypad, options);
}

Ref<PubPowerData> UIMsgReceive::AddPubPower(const Ref<Node>& parent, int64_t power)
{
    const auto view = Global::AddWidget<PubPowerData>(parent, pubPowerBlueprint);
    view->SetPower(power, false);
    return view;
}
