/*
 * Shows the tab of an activity and its lock, passes a tap to the window above, and sends the
 * request for the page.
 */
#include "activities/window/activity_button.h"

#include "activities/window/activity_group.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "messages/GameActivity.h"
#include "net/inter_client.h"

void ActivityButton::SetInfo(const Ref<GameActivity::NotifybtInfo>& activity)
{
    constexpr int32_t locked = 0;
    activity_ = activity;
    show(activity->btID, activity->btText);
    Lock->setActive(activity->btLock == locked);
}

void ActivityButton::LButton_Click()
{
    Global::OpenCloseSound();
    // The window decides whether to call AskPage(); it doesn't for the page already shown.
    node()->above<ActivityGroupData>()->choose(*this);
}

void ActivityButton::AskPage() const
{
    // The activity names the server script that answers, so SetInfo() must have run before.
    Global::mInterClient->LuaMsg(activity_->strLua, 200, std::to_string(activity_->btID));
}
