/*
 * Forwards the life-cycle events and button handlers of this view as named messages, and does no
 * mailbox work itself. onCreate names the logic it is paired with. ShowItemTips builds its message
 * by hand, because it also has to carry the node that was pressed.
 */
#include "social/mail/email_controller_data.h"

void EmailControllerData::onCreate()
{
    pairWith("EmailControllerLogic", "emailController_Awake");
}

// clang-format off
void EmailControllerData::onStart()     { tellLogic("emailController_Start"); }
void EmailControllerData::onFrame()     { tellLogic("emailController_Update"); }
void EmailControllerData::onDestroy()   { tellLogic("emailController_OnDestroy"); }
void EmailControllerData::MoveTitle()   { tellLogic("emailController_MoveTitle"); }
void EmailControllerData::MoveOver()    { tellLogic("emailController_MoveTitle"); }
void EmailControllerData::Lingqu()      { tellLogic("emailController_Lingqu"); }
void EmailControllerData::OnGetAll()    { tellLogic("emailController_OnGetAll"); }
// clang-format on

void EmailControllerData::ShowItemTips(const Ref<Node>& sender)
{
    MsgDispatch::SendMsg("emailController_ShowItemTips",
                         ValueMap{{"this", Ref(this)}, {"param", sender}}, true);
}

void Email_Helper::GetData() {}
void Email_Helper::CreateEmailItem() {}
