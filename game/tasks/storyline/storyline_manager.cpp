#include "tasks/storyline/storyline_manager.h"

#include "core/events/event_bus.h"
#include "messages/Misc.h"

void StorylineManager::Init()
{
    MsgDispatch::SendMsg("STORYLINE_MANAGER_INIT_FINISH");
}

int32_t StorylineManager::GetLeftChallengeTimes() const
{
    return std::max(challengeTimes, 0);
}

void StorylineManager::OnGetMeal(const Ref<Misc::Msg_S_C_Send_Meal>& obj)
{
    meal = obj;
    MsgDispatch::SendMsg("STORYLINE_REFRESH_MEAL", meal, true);
}

Ref<Misc::Msg_S_C_Send_Meal> StorylineManager::GetMeal()
{
    return meal;
}

int32_t StorylineManager::GetCurrentChallengeSection()
{
    return 0;  // none can be fought yet
}
