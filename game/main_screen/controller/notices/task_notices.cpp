/*
 * Turns a task from the server into a coloured entry of the task list. InsertTask looks up the
 * step that belongs to the state of the task, and if that step opens a new chapter, the card comes
 * first and the entry follows through a callback. handToTaskList is the one way into the list, and
 * it builds the text from the step, the level and the name of the server. Requests to clip the
 * task effects are gathered for a second and answered with one message.
 */
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/platform/device.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/taskdefDB.h"
#include "tasks/model/task_x_def.h"
#include "tasks/story/story_manager.h"
#include "tasks/xml_data_parse.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

using InterMsg::InterTask;

namespace {

constexpr const char* serverPlaceholder = "F_M_H_L_P_2";

// Returns the state behind the task's name: it can be taken, has so many stars, or is done.
Text statusSuffix(const InterTask& task, const Text& status)
{
    // The state is recognised by its wording, so the text of the step has to equal the tip
    // exactly. Any other wording gives no suffix.
    if (status == Global::GetTip("UIM_R_10504"))
        return "(" + status + ")";
    if (status == Global::GetTip("R_B_T_P_2"))
        return ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::green_lihgt_6) + "(" + status +
               ")[-]";
    // The stars aren't part of the step. They come from the row of the task, and without a row
    // there is no suffix.
    if (status == Global::GetTip("B_F_I_1") && InterTask::IsBorderTask(task.mTaskID))
        if (const Ref<taskdefDB> row = JsonDB::Get_taskdefDB(task.mTaskID))
            return Global::GetTip("UIM_R_10506", row->_t_task_star);
    return {};
}

Text levelPrefix(const InterTask& task, int32_t level)
{
    if (!InterTask::IsMainTask(task.mTaskID))
        return {};
    // Before the first rebirth level 45 gives "[Lv.45]". After it the total level is written out.
    return Global::GetRebornLevel(level) < 1 ? fmt::format("[Lv.{}]", level)
                                             : "[" + Global::GetTotalLevelString(level) + "]";
}

// Returns an empty text for a step that the list of tasks doesn't show.
Text describeTask(const InterTask& task, const TaskXDef& step, const Text& name, const Text& server)
{
    if (step.t_shortdesp.empty())
        return {};
    // The "[-]" before the line break ends the colour that GetTaskColor began, so the description
    // below has its own. A finished task's suffix closes its green by itself.
    return InterTask::GetTaskColor(task.mTaskID) + InterTask::GetTaskPre(task.mTaskID) +
           levelPrefix(task, step.t_needlevel) + name + statusSuffix(task, step.t_status_desp) +
           "[-]\n" + replaceAll(step.t_shortdesp, Global::GetTip(serverPlaceholder), server);
}

// Returns whether this step opens a chapter whose card this character hasn't seen yet.
bool takeChapterOpening(const TaskXDef& step)
{
    // The name is part of the key, so each character on a device sees the cards for himself.
    const Text lastShown = "chapterbegin_" + world::self()->mName;
    // The highest state shown so far is stored: after 5, steps with 3 or 5 bring no card, while 6
    // does.
    if (step.t_chapter.empty() || world::self()->mLevel < step.t_needlevel ||
        (Settings::has(lastShown) && Settings::getInt(lastShown) >= step.t_status))
        return false;
    // The card counts as seen from here on, before it is on screen, so a second call for the same
    // step returns false.
    Settings::set(lastShown, step.t_status);
    return true;
}

void handToTaskList(const Ref<InterTask>& task)
{
    const Ref<TaskXDef> step = DisplayGround::GetTaskXDef(task->mTaskID, task->mState);
    const Text fullName = InterTask::GetTaskName(task);
    // Only the part before the first blank is used: "Rats (3/5)" gives "Rats". Without a blank,
    // find returns npos and the name stays whole.
    const Text name = fullName.substr(0, fullName.find(' '));
    const Text server = Global::uiMsgReceive->GetCrossServerTaskName(task->mParam_2);
    XmlDataParse::mInstance->GetTaskData(
        describeTask(*task, *step, name, server), name, task->mTaskID, task->mState, task->mParam_1,
        task->mParam_2, task->mParam_3, task->mParam_4, task->mFlags);
}

}

void UIMsgReceive::InsertTask(const Ref<InterTask>& task)
{
    if (!world::self())
        return;
    StoryManager::_instance()->TryPlayStory();
    const Ref<TaskXDef> step = DisplayGround::GetTaskXDef(task->mTaskID, task->mState);
    if (!takeChapterOpening(*step))
        return handToTaskList(task);
    // The server may tell a later state of the task while the card is shown.
    const Callback<> handOn = [task] {
        // If the task is no longer among the player's tasks, the one from the notice is handed on.
        const Ref<InterTask> latest = world::self()->mTasks.get(task->mTaskID);
        handToTaskList(latest ? latest : task);
    };
    const ValueMap opening{{"chapter", step->t_chapter}, {"action", handOn}};
    // The lambda copies what it needs, as loading may end after InsertTask has returned. Without a
    // template the task goes to the list at once and isn't lost.
    UIManager::loadTemplate("chapterbegin", [=](const Value& found, const Value&) {
        if (found)
            UIManager::Open("chapterbegin", opening, 0, {}, {}, false, UILayerType::Chapter);
        else
            handOn();
    });
}

Text UIMsgReceive::GetCrossServerTaskName(int32_t serverID)
{
    switch (serverID) {
    case 1: return Global::GetTip("UIM_R_10509");
    case 2: return Global::GetTip("UIM_R_10510");
    case 3: return Global::GetTip("UIM_R_10511");
    case 4: return {};
    // This is the very text that describeTask replaces, so for an unknown server the description
    // stays as it is.
    default: return Global::GetTip(serverPlaceholder);
    }
}

void UIMsgReceive::SetTaskEffectClip()
{
    // exchange returns the former value, so only the first call starts the routine, and further
    // calls during its wait are covered by the same message.
    if (!std::exchange(hasSendTaskEffectClip, true))
        startRoutine(DelaySetTaskEffectClip());
}

Routine UIMsgReceive::DelaySetTaskEffectClip()
{
    co_await seconds(1);
    MsgDispatch::SendMsg("MiniTaskPanelData_SetClip", {}, true);
    // Cleared only after the message, so that the next request starts a new wait.
    hasSendTaskEffectClip = false;
}
