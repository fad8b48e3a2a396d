#include "ui/buttons/sdt_button_data.h"

void SDTButtonData::onCreate()
{
    LoadLogic("SDTButtonLogic");
    MsgDispatch::SendMsg("SDTButtonData_Init", Ref(this), true);
}

void SDTButtonData::onDestroy()
{
    MsgDispatch::SendMsg("SDTButtonData_OnDestroy", Ref(this), true);
}

void SDTButtonData::Button_Click()
{
    MsgDispatch::SendMsg("SDTButtonData_Button_Click", Ref(this), true);
}

void SDTButtonData::ButtonSound()
{
    MsgDispatch::SendMsg("SDTButtonData_ButtonSound", Ref(this), true);
}
