/*
 * Splits a button into a view that reports what happens to it and a logic that decides. The logic
 * checks the view's trigger and then lets the view itself make the call.
 */
#include "ui/buttons/button_msg_data.h"

void ButtonMsgData::onCreate()
{
    pairWith("ButtonMsgLogic", "buttonMsg_Awake");
}

void ButtonMsgData::onClick()
{
    tellLogic("buttonMsg_OnClick");
}

void ButtonMsgData::onPress(bool down)
{
    // The logic needs the state as well as the view, so both travel in a map; a release arrives
    // with "param" false.
    MsgDispatch::SendMsg("buttonMsg_OnPress", ValueMap{{"this", Ref(this)}, {"param", down}}, true);
}

void ButtonMsgData::onDestroy()
{
    tellLogic("buttonMsg_OnDestroy");
}

namespace LogicLibrary {

ButtonMsgLogic::ButtonMsgLogic() : ViewLogic("buttonMsg_Awake")
{
    listenToView("buttonMsg_OnClick", &ButtonMsgLogic::OnClick);
    listenToView("buttonMsg_OnPress", &ButtonMsgLogic::OnPress);
    listenToView("buttonMsg_OnDestroy", &ButtonMsgLogic::OnDestroy);
}

void ButtonMsgLogic::OnClick(const Ref<ButtonMsgData>&)
{
    if (Data->trigger == ButtonCall::OnClick)
        Data->send();
}

void ButtonMsgLogic::OnPress(const ValueMap& press)
{
    if (Data->isOnPress(press.at("param").to<bool>()))
        Data->send();
}

void ButtonMsgLogic::OnDestroy(const Ref<ButtonMsgData>&)
{
    unlistenAll();
}

}
