/*
 * Leads a talk with an NPC from the server's message to the answer. The panel passes its clicks on
 * to NpcTalkPanelLogic, which keeps the state. ShowNpcTalk calls beginTalk, which runs a link,
 * greets the player with options, or tells a task's story. Each story line goes through
 * ShowStoryTalk and addLine, reports to TalkFinish, and waits for a tap or the timer to call
 * ShowNextTalk. After the last line LogicOnButtonClick answers the server, and CloseNpcTalk clears
 * the state.
 */
#include "tasks/npc_talk/npc_talk_panel.h"

#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "messages/Npc.h"
#include "messages/TaskInfoSpace.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/npcdefDB.h"
#include "tables/task150defDB.h"
#include "tables/taskdef_storyDB.h"
#include "tasks/model/task_data.h"
#include "tasks/npc_talk/npc_talk_item.h"
#include "tasks/panels/main_task_panel_data.h"
#include "tasks/story/story_manager.h"
#include "tasks/xml_data_parse.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tap_rest.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using InterMsg::InterTask;
using LogicLibrary::NpcTalkPanelLogic;

Ref<NpcTalkPanel> NpcTalkPanel::Instance;

namespace {

// The buttons are sorted by task id, so among several that fit, soughtButton finds the lowest id.
// A payload that can't be read gives no buttons.
List<Ref<Npc::Button>> offeredButtons(const Ref<Stream>& payload)
{
    const auto offered = Global::ProtoDeserialize<Npc::Buttons>(payload);
    if (!offered)
        return {};
    offered->msgBtns.sort(
        [](const auto& a, const auto& b) { return a->iFunTaskId < b->iFunTaskId; });
    return offered->msgBtns;
}

// Returns the link that the button runs, or none if it begins a talk about a task.
std::optional<Text> linkOf(const Npc::Button& button)
{
    constexpr std::string_view asFunction = "samefunc:";
    if (button.iType == NpcTalkPanelLogic::FUNCTION)
        return button.strEvent;
    // A task's button can act as a function, too: "samefunc:abc" gives the link "abc".
    if (button.iType == NpcTalkPanelLogic::TASK && button.strEvent.starts_with(asFunction))
        return button.strEvent.substr(asFunction.size());
    return {};
}

// Returns the buttons that are shown beside the NPC's greeting.
List<Ref<Npc::Button>> optionsAmong(const List<Ref<Npc::Button>>& offered)
{
    // The removal works on a clone, because soughtButton searches the offered list again
    // afterwards and would miss the task buttons.
    const List<Ref<Npc::Button>> options = offered.clone();
    options.removeIf(
        [](const auto& option) { return option->strName.empty() || !linkOf(*option); });
    return options;
}

// Returns the button of the task for which the player has come. If he hasn't come for a task, it is
// the first of his tasks that concerns this NPC. But if the NPC has options to offer, he greets the
// player instead.
Ref<Npc::Button> soughtButton(const List<Ref<Npc::Button>>& offered)
{
    // Two tasks count as sought: the one clicked last and the one being followed. An id of 0 is
    // left out below, since lastClickTaskID is 0 after use and would match buttons without a task.
    const int32_t clicked = XmlDataParse::mInstance->lastClickTaskID,
                  followed = DisplayMap::mIsDoingTaskID;
    for (const Ref<Npc::Button>& button : offered)
        if (button->iFunTaskId != 0 &&
            (button->iFunTaskId == clicked || button->iFunTaskId == followed))
            return button;
    if (!optionsAmong(offered).empty())
        return nullptr;
    for (const Ref<Npc::Button>& button : offered)
        if (button->iType == NpcTalkPanelLogic::TASK &&
            world::self()->mTasks.has(button->iFunTaskId))
            return button;
    return nullptr;
}

Ref<taskdef_storyDB> storyOf(const InterTask& task)
{
    // Steps of the main task are stored under the state alone, those of other tasks under id and
    // state together.
    return JsonDB::Get_taskdef_storyDB(InterTask::IsMainTask(task.mTaskID)
                                           ? task.mState
                                           : TableKeys::task(task.mTaskID, task.mState));
}

bool chapterHasBegun()
{
    const Ref<InterTask> task = world::self()->mTasks.get(InterTask::mainTask);
    const Ref<task150defDB> step = task ? JsonDB::Get_task150defDB(task->mState) : nullptr;
    // The third entry is the number of steps done, so "X|12|0" has just begun and "X|12|3" has
    // not. Without the task or its step the text is empty, and the answer is no.
    const List<Text> progress = TableText::entries(step ? step->_t_huax : "");
    return progress.size() >= 3 && progress[2] == "0";
}

Text heroName()
{
    return StringHelper::GetShortName(world::self()->mName);
}

}

void NpcTalkPanel::onCreate()
{
    Instance = this;
    pairWith("NpcTalkPanelLogic", "NpcTalkPanel_Awake");
    // Holds the opposite of the configured value, because OnClickAutoBtn flips it: "1" gives false
    // here and true after the call. The pairing stands first, as OnClickAutoBtn also uses the
    // logic.
    IsAutoPlay = Global::GetGlobalConfig("IS_AUTOPLAY_NPC") != "1";
    OnClickAutoBtn();  // turns it round, and writes the button's caption
}

bool NpcTalkPanel::isTalking()
{
    // A panel that is fading out no longer counts, so a new talk may begin during the fade.
    return Instance && Instance->objContent->activeInTree() && !Instance->isFading;
}

void NpcTalkPanel::OnClickBg()
{
    GetLogic<NpcTalkPanelLogic>()->LogicOnClickBg();
}

void NpcTalkPanel::OnButtonClick()
{
    GetLogic<NpcTalkPanelLogic>()->LogicOnButtonClick();
}

void NpcTalkPanel::OnClickJumpOver()
{
    OnButtonClick();
}

void NpcTalkPanel::OnClickAutoBtn()
{
    IsAutoPlay = !IsAutoPlay;
    AutoBtnTip_lbl->setText(Global::GetTip(IsAutoPlay ? "P&U_I&2" : "auto_dialogue_Tips"));
    GetLogic<NpcTalkPanelLogic>()->waitAnew();
}

bool NpcTalkPanel::IsPlayingTaskEffect() const
{
    return GetLogic<NpcTalkPanelLogic>()->LogicIsPlayingTaskEffect();
}

NpcTalkPanelLogic::NpcTalkPanelLogic() : ViewLogic("NpcTalkPanel_Awake") {}

void NpcTalkPanelLogic::bind()
{
    listen(InterMsg::InterProtocol::S_C_NPCProtoTalk, &NpcTalkPanelLogic::OnS_C_NPCProtoTalk);
    listen(1002, 10, &NpcTalkPanelLogic::showTaskEffect);
    listen(InterMsg::InterProtocol::cNotifyMapLeave, &NpcTalkPanelLogic::endTalk);
    listen(LocalMsgType::SHOWRELIVEPANEL, &NpcTalkPanelLogic::endTalk);
    listen(LocalMsgType::GAME_CAMERA_SHOW, &NpcTalkPanelLogic::OnGameCameraShow);
    listen(LocalMsgType::ResetGameData, &NpcTalkPanelLogic::OnResetGameData);
}

void NpcTalkPanelLogic::ShowNpcTalk(const ValueMap& talk)
{
    npcID = talk.at("npcID").to<uint32_t>();
    PlayTweenShow();
    if (npcID == 0)
        LoggerHelper::Error("ShowNpcTalk npc id == 0");
    else if (!beginTalk(talk.at("msg").to<Ref<Stream>>()))
        return;
    // If beginTalk returns false, it has closed the panel already, so the other windows stay and
    // no talk is announced.
    UIManager::CloseAll("chatpanel");
    MsgDispatch::SendMsg(LocalMsgType::ON_NPC_TALK_SHOW);
}

// Shows the next line, or ends the talk after the last one. Then taps rest for a moment, since a
// player who taps through the lines can't know which one is the last.
void NpcTalkPanelLogic::ShowNextTalk()
{
    // Stopped first, so that a tap and the timer can't both move the talk on.
    condownAutoNextTalk.stop();
    if (mCurrnetStoryData && mNextTalkID < mCurrnetStoryData->_t_role_story.size())
        return ShowStoryTalk(mNextTalkID);
    LogicOnButtonClick();
    restTaps();
}

void NpcTalkPanelLogic::LogicOnClickBg()
{
    // The list holds story lines only. A greeting isn't in it, so one tap closes the panel.
    if (mTalkitemList.empty()) {
        CloseNpcTalk();
        return restTaps();
    }
    // This must come before ShowNextTalk: the line reports its end, and TalkFinish then sets the
    // mNextTalkID that ShowNextTalk reads. One tap thus completes a line and brings the next.
    mTalkitemList.back()->NowFinish();
    ShowNextTalk();
}

void NpcTalkPanelLogic::LogicOnButtonClick()
{
    // The answer must go out before CloseNpcTalk, which clears selectMsg. Without a task there is
    // no selectMsg, and the panel just closes.
    if (selectMsg)
        Global::mInterClient->NpcTalk(npcID, "100", selectMsg->iFunTaskId, selectMsg->iType);
    CloseNpcTalk();
}

void NpcTalkPanelLogic::CloseNpcTalk()
{
    condownAutoNextTalk.stop();
    mCurrentTalkID = mNextTalkID = -1;
    selectMsg = nullptr;
    mCurrnetStoryData = nullptr;
    mTalkitemList.clear();
    showOptions({});
    // Goes by the nodes rather than mTalkitemList, because a greeting's line is only found here.
    for (const Ref<Node>& line : Data->mNpcTalkItemParent->children())
        destroy(line);
    PlayerTweenHide();
}

bool NpcTalkPanelLogic::runsLinkOf(const Npc::Button& button)
{
    // The link is taken out before CloseNpcTalk, which removes the option rows that may hold the
    // button.
    const std::optional<Text> link = linkOf(button);
    if (!link)
        return false;
    CloseNpcTalk();
    XmlDataParse::mInstance->ParseLinkText(*link);
    return true;
}

// Shows a talk that the server has begun, unless another talk or a cutscene is shown.
void NpcTalkPanelLogic::OnS_C_NPCProtoTalk(const ValueMap& talk)
{
    if (Data && !NpcTalkPanel::isTalking() && !StoryManager::_instance()->IsPlayStorying())
        ShowNpcTalk(talk);
}

// Shows what the NPC says. Returns false if there is nothing to show: he isn't known, or his button
// runs a link instead.
bool NpcTalkPanelLogic::beginTalk(const Ref<Stream>& buttons)
{
    XmlDataParse::mInstance->mCurNpcID = npcID;
    // An unknown NPC and one without a row in the table both leave config null, so one branch
    // handles both; only the log tells them apart.
    const Ref<InterMsg::InterGhost> npc = world::record(npcID);
    const Ref<npcdefDB> config = npc ? JsonDB::Get_npcdefDB(npc->mNpcDefId) : nullptr;
    if (!config) {
        LoggerHelper::Debug(npc ? "NpcTalkPanelLogic.ShowNpcTalk,npcid不存在"
                                : "NpcTalkPanelLogic::找不到npcID:" + std::to_string(npcID));
        CloseNpcTalk();
        return false;
    }
    mCurrentNpcName = config->_t_name;
    Data->NpcName->setText(mCurrentNpcName);
    Data->MainName->setText(heroName());
    if (DisplayMap::mTarget && world::object(npcID))
        DisplayMap::mTarget->setAttackTarget(world::object(npcID));

    // CloseNpcTalk doesn't clear the task, so it is cleared here. Otherwise a greeting would be
    // treated as a talk about the last task.
    currnetTask = nullptr;
    const List<Ref<Npc::Button>> offered = offeredButtons(buttons);
    if (const Ref<Npc::Button> button = soughtButton(offered)) {
        LoggerHelper::Debug("命中npc.......");
        // Comes before the task is set, since running a link closes the panel and leaves nothing
        // to show.
        if (runsLinkOf(*button))
            return false;
        if (button->iType == TASK)
            currnetTask = world::self()->mTasks.get(button->iFunTaskId);
        // Only a task that the player has is kept for the answer to the server. Any other button
        // leads to the greeting.
        if (currnetTask)
            selectMsg = button;
        // The click has served its purpose. If it stayed, it would draw later talks to the same
        // task.
        XmlDataParse::mInstance->lastClickTaskID = 0;
    }
    Data->SetPlay_go->setActive(bool(currnetTask));
    ShowNpcCamera(npcID, *npc, *config, bool(currnetTask));
    if (!currnetTask) {
        addLine(false, config->_t_word, 0);
        showOptions(offered);
    } else if ((mCurrnetStoryData = storyOf(*currnetTask)) &&
               !mCurrnetStoryData->_t_role_story.empty())
        ShowStoryTalk(0);
    return true;
}

void NpcTalkPanelLogic::showOptions(const List<Ref<Npc::Button>>& offered)
{
    // An empty list removes the rows, which is how CloseNpcTalk clears them.
    showRows(Data->selectItemGrid, Data->selectItemBlueprint, optionsAmong(offered),
             [this](NpcTalkSelectItem& row, const Ref<Npc::Button>& option) {
                 row.Init(option, Ref(this));
             });
}

// Adds a line of the story at the bottom, below the older ones.
void NpcTalkPanelLogic::ShowStoryTalk(int32_t talkid)
{
    constexpr int32_t mostLines = 3;
    const List<Text>& words = mCurrnetStoryData->_t_word_story;
    // The list of roles decides how many lines there are, and role 0 is the player. If the words
    // run out earlier, the line is empty and ends at once.
    mTalkitemList.add(addLine(mCurrnetStoryData->_t_role_story[talkid] == 0,
                              talkid < words.size() ? words[talkid] : "", talkid));
    // A fourth line pushes out the oldest.
    if (mTalkitemList.size() > mostLines) {
        destroy(mTalkitemList.front()->node());
        mTalkitemList.removeAt(0);
    }
    // Goes from the newest line up and sets each one's upper edge. Heights of 100, 120 and 140,
    // oldest first, put the newest at 140, the next at 260 and the oldest at 360.
    int32_t top = 0;
    for (int32_t i = mTalkitemList.size() - 1; i >= 0; --i)
        TransformUtil::SetY(mTalkitemList[i]->node(),
                            float(top += mTalkitemList[i]->mDescBgHeight));
}

Ref<NpcTalkItem> NpcTalkPanelLogic::addLine(bool isPlayers, const Text& words, int32_t id)
{
    const auto line = Global::AddWidget<NpcTalkItem>(Data->mNpcTalkItemParent,
                                                     Data->mNpcTalkItemBlueprint->node());
    // The player's lines stand to the right, the NPC's to the left. The height of 190 lasts only
    // for a greeting, as ShowStoryTalk moves its lines.
    line->node()->setLocalPosition({isPlayers ? 86.f : -86.f, 190});
    // Auto play hurries the words only in a talk about a task. A greeting keeps the usual speed.
    line->InitInfo(isPlayers, isPlayers ? heroName() : mCurrentNpcName, words, id,
                   {line, [this](int32_t ended) { TalkFinish(ended); }},
                   currnetTask && Data->IsAutoPlay,
                   currnetTask && InterTask::IsMainTask(currnetTask->mTaskID));
    return line;
}

// A line has appeared completely. The next one comes by itself after a while.
void NpcTalkPanelLogic::TalkFinish(int32_t currentTalkID)
{
    // Stores the new id and compares the old one in a single step. A second report of the same
    // line is dropped, so it can't start the wait again.
    if (std::exchange(mCurrentTalkID, currentTalkID) == currentTalkID)
        return;
    mNextTalkID = currentTalkID + 1;
    waitForNext();
}

void NpcTalkPanelLogic::waitAnew()
{
    // Only a wait that has begun is started again with the new length. While words are still
    // appearing, TalkFinish will choose it later.
    if (condownAutoNextTalk.running())
        waitForNext();
}

void NpcTalkPanelLogic::waitForNext()
{
    constexpr int32_t usualWait = 10;
    // A missing setting gives 10 seconds, and a setting of 0 is raised to 1.
    const int32_t wait =
        std::max(BQUtil::ParseInt(Global::GetGlobalConfig("NPCTALKPANEL_WAIT_TIME"), usualWait), 1);
    // The short wait needs a task as well as auto play, so that a greeting leaves time to choose
    // an option before the timer closes the panel.
    condownAutoNextTalk.after(Data->IsAutoPlay && currnetTask ? 0.5 : wait,
                              {Data, [this] { ShowNextTalk(); }});
}

bool NpcTalkPanelLogic::LogicIsPlayingTaskEffect() const
{
    const auto isPlaying = [](const EffectSlot& effect) {
        // An effect may have no node yet, which counts as not playing.
        return effect.node() && effect.node()->active();
    };
    return isPlaying(taskTaken) || isPlaying(taskFinished);
}

void NpcTalkPanelLogic::showTaskEffect(const Ref<TaskInfoSpace::TaskStateEffect>& effect)
{
    constexpr float secondsShown = 1;
    if (!Data)
        return;
    switch (TaskEffect(effect->nTaskEffect)) {
    case TaskEffect::Taken:
        taskTaken.play("renwulingqu_effect", Data->taskEffectParent, secondsShown);
        break;
    case TaskEffect::Finished:
        taskFinished.play("renwuwancheng_effect", Data->taskEffectParent, secondsShown);
        // The effect on the main task's page is requested only when this step opens a chapter and
        // no guide is running.
        if (InterTask::IsMainTask(effect->nTaskID) && !Game::isGuiding() && chapterHasBegun())
            ModelManager::Get<MainTaskPanelLogic>()->mainTaskPanelShowEffect = true;
        break;
    // Unknown values leave here, before the sound.
    default: return;
    }
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, "openfunction", true);
}

void NpcTalkPanelLogic::OnResetGameData()
{
    // The effects are hidden separately, because closing the talk doesn't touch them.
    taskTaken.hide();
    taskFinished.hide();
    endTalk();
}

void NpcTalkPanelLogic::endTalk()
{
    // Unlike isTalking, this takes no notice of fading, so a panel that is still fading out is
    // cleared as well.
    if (Data && Data->objContent->active())
        CloseNpcTalk();
}
