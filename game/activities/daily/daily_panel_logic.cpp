/*
 * Sends each message on unchanged under an id of its own. Nothing is stored here, so a listener
 * has to be registered before the message it needs.
 */
#include "activities/daily/daily_panel_logic.h"

#include "messages/Activitywindow.h"

namespace LogicLibrary {

void DailyPanelLogic::UpdateDailyPanelData(const Ref<Activitywindow::Display_panel>& page)
{
    MsgDispatch::SendMsg(DailyPanel_Data, page, true);
}

void DailyPanelLogic::UpdateActivePointData(const Ref<Activitywindow::HuoYueDu>& points)
{
    MsgDispatch::SendMsg(ActivePoint_Data, points, true);
}

void DailyPanelLogic::UpdateSomeActivityData(const Ref<Activitywindow::DisplayInfo>& activity)
{
    MsgDispatch::SendMsg(SomeActivity_Data, activity, true);
}

}
