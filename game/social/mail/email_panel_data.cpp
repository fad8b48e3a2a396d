/*
 * Turns the calls of buttons and rows on the mailbox panel into messages for EmailPanelLogic,
 * which does the work. Calls without arguments send just a name, while ShowFuJian and ShowData
 * pack theirs into a map. The keys of these maps must match those that the handlers of the same
 * names read.
 */
#include "social/mail/email_panel_data.h"

#include "core/global.h"

void EmailPanelData::onCreate()
{
    // EmailPanelLogic gives this message name to its base class too; change both together.
    pairWith("EmailPanelLogic", "EmailPanelData_Awake");
}

// clang-format off
void EmailPanelData::onStart()            { tellLogic("EmailPanelData_Start"); }
void EmailPanelData::onDestroy()          { tellLogic("EmailPanelData_OnDestroy"); }
void EmailPanelData::Get_FuJian()         { tellLogic("EmailPanelData_Get_FuJian"); }
void EmailPanelData::GetAll_FuJian()      { tellLogic("EmailPanelData_GetAll_FuJian"); }
void EmailPanelData::DeleteEmail_Msg()    { tellLogic("EmailPanelData_DeleteEmail_Msg"); }
void EmailPanelData::DeleteAllEmail_Msg() { tellLogic("EmailPanelData_DeleteAllEmail_Msg"); }
void EmailPanelData::LingquSucess()       { tellLogic("EmailPanelData_LingquSucess"); }
// clang-format on

void EmailPanelData::ShowFuJian(int32_t istate, const List<ValueMap>& items)
{
    MsgDispatch::SendMsg("EmailPanelData_ShowFuJian",
                         ValueMap{{"this", Ref(this)}, {"items", items}, {"istate", istate}}, true);
}

// Besides the texts, type decides whether the take button is visible, and istate whether it is
// grey.
void EmailPanelData::ShowData(const Text& title, const Text& content, int32_t istate, int32_t type)
{
    const ValueMap shown{{"this", Ref(this)},
                         {"title", title},
                         {"content", content},
                         {"istate", istate},
                         {"type", type}};
    MsgDispatch::SendMsg("EmailPanelData_ShowData", shown, true);
}
