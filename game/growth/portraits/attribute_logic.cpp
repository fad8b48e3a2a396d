/*
 * Passes the server's portrait messages on to the panels, each unchanged under an event name of
 * its own. Nothing is stored here, so a panel must take what it needs from the event.
 */
#include "growth/portraits/attribute_logic.h"

#include "messages/headIcon.h"

namespace LogicLibrary {

void AttributeLogic::SetAttributeIconState(const Ref<headIcon::S_C_HeadIconActivateList>& owned)
{
    MsgDispatch::SendMsg(AttributeIconState, owned, true);
}

void AttributeLogic::SetAttributeIconRedPoint(const Ref<headIcon::S_C_HeadIconRedPoint>& marked)
{
    MsgDispatch::SendMsg(AttributeIconRedPoint, marked, true);
}

void AttributeBuyTipLogic::SetAttributeIconState(const Ref<headIcon::S_C_ActHeadIconResult>& result)
{
    MsgDispatch::SendMsg(AttributeActiveResult, result, true);
}

}
