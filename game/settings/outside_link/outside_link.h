#pragma once

#include "core/custom_behavior.h"
#include "settings/outside_link/outside_link_logic.h"

// Stands until the server has named a web page, and hands that to the player's browser.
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
