/*
 * A click or a press of the node ends in send(), which makes one call on the target with Msg, or
 * an empty Value, as its argument.
 */
#include "ui/buttons/button_msg.h"

#include "core/helpers/check_func_helper.h"

void ButtonCall::send() const
{
    target->send(functionName, Msg.empty() ? Value() : Value(Msg));
}

void ButtonMsg::onClick()
{
    if (trigger == OnClick && CheckFuncHelper::CheckClickTime(clickTime))
        send();
}

void ButtonMsg::onPress(bool down)
{
    if (isOnPress(down))
        send();
}

void ButtonMsg::OpenChatPanel()
{
    send();
}
