#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace TaskInfoSpace {
struct TaskInfo;
}

namespace LogicLibrary {

// Tells the page of task rings how far the player is.
class GuildTaskPanelLogic : public ModelBase {
public:
    static constexpr const char* UpdateRewardTask_Data =
        "GuildTaskPanelLogic_UpdateRewardTask_Data";
    static constexpr const char* UpdateGuildTask_Data = "GuildTaskPanelLoigc_UpdateRewardTask_Data";

    void UpdateRewardTaskData(const Ref<TaskInfoSpace::TaskInfo>& state);
    void UpdateGuildTaskData(const Ref<TaskInfoSpace::TaskInfo>& state);

    DeedSlot buying;  // the request to pay for the rings that are left
};

}
