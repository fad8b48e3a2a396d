#pragma once

#include "core/custom_behavior.h"
#include "settings/outside_link/outside_link_logic.h"

// Waits until the server has named a web page, and then opens it in the player's browser.
class ThirdPartSkipAddrPanelData : public CustomBehavior {
public:
    void OpenAddress(const Ref<Misc::Msg_S_C_Third_Part_Skip_addr>& page);
    void CloseClick();

protected:
    void onCreate() override;
    void onStart() override;

private:
    Ref<LogicLibrary::ThirdPartSkipAddrPanelLogic> mLogic;
};
