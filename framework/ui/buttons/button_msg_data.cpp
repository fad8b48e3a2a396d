#include "ui/buttons/button_msg_data.h"

void ButtonMsgData::onCreate()
{
    LoadLogic("ButtonMsgLogic");
    MsgDispatch::SendMsg("buttonMsg_Awake", Ref(this), true);
}

void ButtonMsgData::onClick()
{
    MsgDispatch::SendMsg("buttonMsg_OnClick", Ref(this), true);
}

void ButtonMsgData::onPress(bool down)
{
    MsgDispatch::SendMsg("buttonMsg_OnPress", ValueMap{{"this", Ref(this)}, {"param", down}}, true);
}

void ButtonMsgData::onDestroy()
{
    MsgDispatch::SendMsg("buttonMsg_OnDestroy", Ref(this), true);
}

namespace LogicLibrary {

ButtonMsgLogic::ButtonMsgLogic() : ViewLogic("buttonMsg_Awake")
{
    listen("buttonMsg_OnClick", &ButtonMsgLogic::OnClick);
    listen("buttonMsg_OnPress", &ButtonMsgLogic::OnPress);
    listen("buttonMsg_OnDestroy", &ButtonMsgLogic::OnDestroy);
}

void ButtonMsgLogic::OnClick(const Ref<ButtonMsgData>& view)
{
    if (view == Data && Data->trigger == ButtonCall::OnClick)
        Data->send();
}

void ButtonMsgLogic::OnPress(const ValueMap& press)
{
    if (press.at("this") == Value(Data) && Data->isOnPress(press.at("param").to<bool>()))
        Data->send();
}

void ButtonMsgLogic::OnDestroy(const Ref<ButtonMsgData>& view)
{
    if (view == Data)
        unlistenAll();
}

}
