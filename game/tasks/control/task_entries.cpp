/*
 * Keeps the player's task list in step with what the server reports, and lets the hero carry on
 * with a task by himself. GetTaskData is the entry: it derives a missing name, fills the marks in
 * the text, stores the task and sorts the list if the task is new. Once the game has been entered,
 * goOnWith then decides whether the hero starts on the task, gathers another plant or waits for
 * the player. Two business fields, shared with a short delayed routine, keep a second run business
 * task from starting at the same moment.
 */
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "guides/guide_manager_logic.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tasks/border_fight/border_fight_panel_data.h"
#include "tasks/control/link.h"
#include "tasks/list/mini_task_panel_data.h"
#include "tasks/model/task_data.h"
#include "tasks/xml_data_parse.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/plants/tools_plant_loader.h"
#include "world/scene/display_ground.h"

using InterMsg::InterTask;

namespace {

constexpr std::string_view colourEnd = "[-]";
constexpr const char* parameterMarks[] = {"##task_param_1##", "##task_param_2##",
                                          "##task_param_3##", "##task_param_4##"};

Text playerName()
{
    return world::self() ? world::self()->mName : "";
}

// Returns what stands behind the mark, or nothing if the mark is missing.
Text behind(const Text& text, std::string_view mark)
{
    const size_t at = text.find(mark);
    return at == Text::npos ? "" : text.substr(at + mark.size());
}

Text before(const Text& text, std::string_view mark)
{
    const size_t at = text.find(mark);
    return at == Text::npos ? "" : text.substr(0, at);
}

// Turns a name such as "Wolf ##task_param_1##/##task_param_2##" into "Wolf ". Every slash goes,
// not just the one between two counts.
Text withoutCounts(Text name)
{
    for (const char* mark : parameterMarks)
        name = replaceAll(name, mark, "");
    return replaceAll(name, "/", "");
}

// Takes the text after the first closing font tag, skipping one tag that follows directly. If
// "Kill" and "Wolf" each stand in font tags of their own, the result is "Wolf". Spaces are removed
// on the way, so "Red Wolf" becomes "RedWolf". Without a further tag behind the name the result is
// empty.
Text nameInFontTags(const Text& desp)
{
    Text rest = behind(replaceAll(behind(desp, "</font"), " ", ""), ">");
    if (rest.starts_with('<'))
        rest = behind(rest, ">");
    return before(rest, "<");
}

// Counts UTF-8 characters, not bytes: a byte of the form 10xxxxxx continues a character and isn't
// counted. The cut falls before the third character, so three characters of three bytes each yield
// the first six bytes. A text with fewer than two characters yields nothing.
Text firstTwoCharacters(const Text& text)
{
    int32_t begun = 0;
    const auto third =
        std::ranges::find_if(text, [&](char byte) { return (byte & 0xC0) != 0x80 && ++begun > 2; });
    return begun < 2 ? "" : Text(text.begin(), third);
}

Text nameInColourMarks(const Text& desp)
{
    const Text rest = behind(desp, colourEnd);
    // The end mark is put back behind the name, so that a colour begun inside it is closed again.
    // With no second mark to end the name, two characters have to do.
    const Text name = holds(rest, colourEnd) ? before(rest, colourEnd) + Text(colourEnd)
                                             : firstTwoCharacters(rest);
    if (name.empty())
        LoggerHelper::Debug("GetTaskName Error \n" + desp);
    return name;
}

}

void XmlDataParse::GetTaskData(Text desp, Text name, int32_t id, int32_t state, int32_t param_1,
                               int32_t param_2, int32_t param_3, int32_t param_4, int32_t)
{
    // Until the game has been entered, reports merely fill the list: an empty text removes
    // nothing, the hero doesn't set off, and the mini panel isn't refreshed.
    const bool hasEntered = Global::mInterClient && Global::mInterClient->isEnterGameOver;
    if (desp.empty()) {
        if (hasEntered && mTaskMap.remove(id))
            --mTaskCount;
    } else {
        // The name is taken from the raw text, while the marks for the counts can still be
        // recognised and removed. It must therefore come before HtmlPaser, which replaces them
        // with numbers.
        GetName(desp, name);
        const bool isNew = !mTaskMap.has(id);
        const Ref<TaskData> task = isNew ? make<TaskData>() : mTaskMap.at(id);
        task->SetTaskData(desp, name, id, state, param_1, param_2, param_3, param_4);
        HtmlPaser(task);
        if (isNew) {
            ++mTaskCount;
            mTaskMap.set(id, task);
            TaskPaiXu();
        } else {
            mTaskHtml = task->mDesp;
            mTaskName = task->mName;
        }
        if (hasEntered)
            goOnWith(*task);
    }
    if (hasEntered && MiniTaskPanelData::Intance)
        MiniTaskPanelData::Intance->Refresh();
}

void XmlDataParse::GetName(Text& desp, Text& name)
{
    if (!name.empty())
        return;
    const Text attachment = before(behind(desp, "[attach]"), colourEnd);
    // The attachment ends with the same mark that the search for a name relies on. If it stayed in
    // the text, that mark could be taken for the one before the name.
    if (!attachment.empty())
        desp = replaceAll(desp, "[attach]" + attachment + Text(colourEnd), "");
    if (holds(desp, "</font>"))
        name = withoutCounts(nameInFontTags(desp));
    else if (holds(desp, colourEnd))
        if (const Text found = nameInColourMarks(desp); !found.empty())
            name = withoutCounts(found) +
                   (attachment.empty() ? "" : Global::GetTip("X_D_P_11446", attachment));
}

void XmlDataParse::HtmlPaser(const Ref<TaskData>& task)
{
    task->mDesp = LuaHtmlPaser(task->mDesp, task->mTaskID, task->mParam_1, task->mParam_2,
                               task->mParam_3, task->mParam_4, playerName());
}

Text XmlDataParse::LuaHtmlPaser(const Text& desp, int32_t taskId, int32_t param1, int32_t param2,
                                int32_t param3, int32_t param4, const Text&)
{
    Text filled = replaceAll(desp, "##task_id##", std::to_string(taskId));
    const int32_t values[] = {param1, param2, param3, param4};
    for (size_t i = 0; i < std::size(values); ++i)
        filled = replaceAll(filled, parameterMarks[i], std::to_string(values[i]));
    // The player's name goes in last, so that a name that looks like one of the other marks is
    // left as it is.
    return replaceAll(filled, "##user_name##", playerName());
}

int32_t XmlDataParse::Compared(int32_t left, int32_t right) const
{
    if (!mTaskMap.has(left) || !mTaskMap.has(right))
        return 0;
    return compareTasks(*mTaskMap.at(left), *mTaskMap.at(right));
}

// Maps a task id to its kind, with 0 for an unknown task. The cases come before the range: 151
// gives 3 although it is above 120, while 130 gives 4 and 90 gives 3.
int32_t XmlDataParse::GetTaskType(int32_t taskid) const
{
    if (taskid <= 0 || !mTaskMap.has(taskid))
        return 0;
    switch (taskid) {
    case InterTask::mainTask: return 1;
    case 106: return 2;
    case 151: return 3;
    case 171: return 5;
    default: return taskid <= 120 ? 3 : 4;
    }
}

Text XmlDataParse::FindTaskTargetName(const Text& p)
{
    // The last link counts. If there is none, the search for the bracket starts at npos and fails
    // too, so one check covers both. From "url=event:goto_city_12_30_wolf_5]" the parts are tried
    // from the back: "5" is a number, so "wolf" is returned.
    const size_t begin = p.rfind("url=event:"), end = p.find(']', begin);
    if (end == Text::npos)
        return {};
    const List<Text> parts = TableText::entries(p.substr(begin, end - begin), '_');
    parts.reverse();
    for (const Text& part : parts)
        if (!isInteger(part))
            return part;
    return {};
}

void XmlDataParse::TaskPaiXu()
{
    const List<int32_t> ids = mTaskMap.keys();
    ids.sort([this](int32_t left, int32_t right) { return Compared(left, right) < 0; });
    // The order lies in the map itself: ids are set in sorted sequence in a new one, which relies
    // on Map keeping the order of insertion.
    Map<int32_t, Ref<TaskData>> sorted;
    for (const int32_t id : ids)
        sorted.set(id, mTaskMap.at(id));
    mTaskMap = sorted;
}

// Lets the hero go on with a task when the server has told its new state, unless it is the player's
// turn to act.
void XmlDataParse::goOnWith(const TaskData& task)
{
    constexpr int32_t businessDone = 3;
    const int32_t id = task.mTaskID;
    const bool opensPanel = holds(task.mDesp, "openui");
    // The order of these checks matters, since CheckTargetNum does more than answer: for a
    // half-finished collection it starts the routine that gathers the next plant. The checks
    // before it hold that back as well, those after it don't.
    if (task.mParam_3 == 0 && !BorderFightPanelData::isOpen &&
        (task.mParam_4 != 0 || !InterTask::IsBorderTask(id)) &&
        CheckTargetNum(id, task.mState, task.mParam_1) && !opensPanel &&
        IsEnoughTaskLevel(id, task.mState) &&
        !ModelManager::Get<LogicLibrary::GuideManagerLogic>()->CheckGuideNeedStopAutoDoTask(
            id, task.mState)) {
        if (CanDoNextTask(id) || id == isDoingBusinessTaskID)
            StartToDoTask(id);
        if (InterTask::IsRunBusinessTask(id) && task.mState != businessDone &&
            holds(task.mDesp, "goto")) {
            // Blocks other run business tasks until the delayed routine clears both fields a tenth
            // of a second later. The same task may still go on, because its id is compared above.
            isDoingBusinessTask = true;
            isDoingBusinessTaskID = id;
            startRoutine(DelaySetBusinessTaskState());
        }
    }
    if (opensPanel)
        DisplayMap::setMIsDoingTask(false);
}

// Returns false if the hero has collected some of what the task asks for, but not all. He then
// stays, and gathers the next one.
bool XmlDataParse::CheckTargetNum(int32_t id, int32_t state, int32_t param_1)
{
    const Ref<TaskXDef> step = DisplayGround::GetTaskXDef(id, state);
    // With a target of 5, counts of 0 and 5 let the task go on, while 3 starts the gathering.
    if (param_1 <= 0 || param_1 >= step->t_target_num)
        return true;
    startRoutine(CheckCaiJiTarget(step));
    return false;
}

// Holds its own reference to the step, since the caller has long returned when the wait ends.
Routine XmlDataParse::CheckCaiJiTarget(Ref<TaskXDef> step)
{
    if (step->t_target.empty() || !DisplayMap::mPlantLoading)
        co_return;
    co_await seconds(1);
    // Read again after the wait, because the loader may have been replaced or removed within that
    // second.
    const Ref<ToolsPlantLoader> gatherer = DisplayMap::mPlantLoading;
    if (!gatherer || gatherer->mShowLoading || DisplayMap::mIsCrossAuto)
        co_return;
    const Ghost next = gatherer->FindNearestTarget(step->t_target);
    if (next && next->mType == InterMsg::InterGhost::GHOST_TYPE_PLANT)
        gatherer->CollectPlant(next);
    else if (!next && DisplayMap::mIsCollecting)
        // The hero waits until a new plant has grown.
        DisplayMap::setMLastFindTargetName(step->t_target);
}

bool XmlDataParse::CanDoNextTask(int32_t task_id) const
{
    return !isDoingBusinessTask || !InterTask::IsRunBusinessTask(task_id);
}

bool XmlDataParse::IsEnoughTaskLevel(int32_t id, int32_t state)
{
    return world::self()->mLevel >= DisplayGround::GetTaskXDef(id, state)->t_needlevel;
}

Routine XmlDataParse::DelaySetBusinessTaskState()
{
    co_await seconds(0.1);
    isDoingBusinessTask = false;
    isDoingBusinessTaskID = 0;
}
