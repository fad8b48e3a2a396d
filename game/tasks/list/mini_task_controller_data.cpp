/*
 * Runs the frame around the task list. MiniTaskControllerData is the view and forwards taps to
 * MiniTaskControllerLogic, which also listens for messages about maps, activities and god skills.
 * ShowState holds the chosen tab and changes in showTab, while mHideTaskButton changes in slide.
 * The list of the team is reached only through "miniTeam_" messages, so a change of tab or
 * position here has to be announced to it as well.
 */
#include "tasks/list/mini_task_controller_data.h"

#include "actors/effects/interface_particles.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/animation/tween.h"
#include "messages/GodSkill.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "protocol/records/social.h"
#include "settings/functions/system_open_util.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::MiniTaskControllerLogic;

void MiniTaskControllerData::onCreate()
{
    // The second name is the one that MiniTaskControllerLogic passes to ViewLogic.
    pairWith("MiniTaskControllerLogic", "miniTaskController_Awake");
    setUpStorylineButton();
}

void MiniTaskControllerData::onStart()
{
    showStorylineButton();
}

void MiniTaskControllerData::onEnable()
{
    // The view may be enabled while there is no client, and then nothing is asked of the server.
    if (Global::mInterClient)
        Global::SendLuaMsg("achieve", 500);
}

Ref<MiniTaskControllerLogic> MiniTaskControllerData::logic() const
{
    return GetLogic<MiniTaskControllerLogic>();
}

void MiniTaskControllerData::Arrow_Click()
{
    logic()->LogicArrow_Click();
}

void MiniTaskControllerData::OpenTask()
{
    logic()->LogicOpenTask();
}

void MiniTaskControllerData::OpenTeam()
{
    logic()->LogicOpenTeam();
}

void MiniTaskControllerData::TaskItemPanelOffset()
{
    logic()->LogicTaskItemPanelOffset();
}

void MiniTaskControllerData::ClickGodSKillNotice()
{
    constexpr int32_t godSkills = 1177;
    SystemOpenUtil::OpenPanel(godSkills);
}

MiniTaskControllerLogic::MiniTaskControllerLogic() : ViewLogic("miniTaskController_Awake") {}

void MiniTaskControllerLogic::bind()
{
    MiniTaskControllerData::Instance = Data;
    // Brings colours, sprites and the list in line with ShowState before the first message can
    // arrive.
    showTab(Tasks);
    listen("Activity_State", &MiniTaskControllerLogic::ActivityStateChange);
    listen(LocalMsgType::SET_TASK_ACTIVE, &MiniTaskControllerLogic::SetTaskActive);
    listen(InterMsg::InterProtocol::cNotifyMapEnter, &MiniTaskControllerLogic::cNotifyMapEnter);
    listen(LocalMsgType::ResetGameData, &MiniTaskControllerLogic::BackLoginOrSelectCharacter);
    listen("GodSkillPanelLogic_SendTaskBarActiveNotice",
           &MiniTaskControllerLogic::ProcessGodSkillNotice);
}

void MiniTaskControllerLogic::LogicOpenTask()
{
    // On the team's tab a tap only leads back to the tasks. On the tasks' tab it opens the reward
    // tasks, provided that the caption is the one compared here.
    if (ShowState == Team)
        leaveTheTeam();
    else if (Data->labelTask->text() == Global::GetTip("L_T_C_2"))
        SystemOpenUtil::OpenPanel(FunctionId::rewardTasks);
}

void MiniTaskControllerLogic::LogicOpenTeam()
{
    // The tap has three outcomes. If the tab isn't the team's, its caption is sent on for others
    // to handle. Otherwise the first tap switches to the team, and a further tap opens the team's
    // panel.
    if (!teamTabIsTheTeams())
        return MsgDispatch::SendMsg("FBTipCtrl_TaskTopClick", Data->labelTeam->text(), true);
    if (ShowState == Team)
        return InterMsg::InterGroupMember::OpenTeam();
    showTab(Team);
    MsgDispatch::SendMsg("miniTeam_Show", Vec3(), true);
}

void MiniTaskControllerLogic::LogicArrow_Click()
{
    slide(!mHideTaskButton);
}

void MiniTaskControllerLogic::LogicTaskItemPanelOffset()
{
    // In this state LogicOpenTask just switches the tab, so no panel opens. The tab and the slide
    // are independent, and both may need undoing.
    if (ShowState == Team)
        LogicOpenTask();
    if (mHideTaskButton)
        slide(false);
}

void MiniTaskControllerLogic::ChangeTaskMsgPos()
{
    // The exchange returns the old flag: the first call gets false and goes on, and later calls
    // stop here.
    if (std::exchange(isLaidOut, true))
        return;
    const Ref<Node> window = Data->taskItem->node();
    Data->taskItem->setBaseClipRegion({0, 0, 350, 188});
    Data->taskItem->setClipOffset({});
    TransformUtil::SetY(window, -436);
    TransformUtil::SetY(window->below<Table>(true)->node(), 95);
    Data->itemGrid->repositionLater();
    TransformUtil::SetY(Data->mTaskShoufangButton, -295);
    MsgDispatch::SendMsg("miniTeam_SetObjPos", Vec3(), true);
    if (const auto clipper = window->component<ParticleSystemClipper>())
        clipping.after(0.1, {clipper, &ParticleSystemClipper::Clip});
}

// Starts itself again every 2 seconds, so a single call is enough. The timer goes on even without
// a clipper, and one that is added later is picked up at the next turn.
void MiniTaskControllerLogic::CheckClicp()
{
    constexpr double interval = 2;
    if (const auto clipper = Data->taskItem->node()->component<ParticleSystemClipper>())
        clipper->Clip();
    clipping.after(interval, {this, &MiniTaskControllerLogic::CheckClicp});
}

void MiniTaskControllerLogic::Process_BLACK_BOARD_NOTIFY()
{
    const bool hasBoard = !Global::mInterClient->mBlackBoardMsg.empty();
    // The sliding parts and the board's panel exclude each other, so both are switched together.
    showSlidingParts(!hasBoard);
    if (hasBoard)
        UIManager::Open("zyzpanel");
    else
        UIManager::Close("zyzpanel");
}

int32_t MiniTaskControllerLogic::GetTaskIndex() const
{
    using InterMsg::InterTask;
    const List<int32_t> ids =
        XmlDataParse::mInstance ? XmlDataParse::mInstance->mTaskMap.keys() : List<int32_t>();
    // Counts kinds and not tasks: two main tasks and one guild task give 1 + 0 + 1 = 2. Without an
    // XmlDataParse the list is empty and the result is 0.
    int32_t kinds = 0;
    for (const auto isOfKind :
         {InterTask::IsMainTask, InterTask::IsRewardTask, InterTask::IsGuildTask})
        kinds += std::ranges::any_of(ids.view(), isOfKind);
    return kinds;
}

void MiniTaskControllerLogic::InitDefault()
{
    isShowGodSkillNotice = false;
}

// Changes only this frame. The callers that switch to or from the team send "miniTeam_Show" or
// "miniTeam_Hide" themselves.
void MiniTaskControllerLogic::showTab(Tab tab)
{
    ShowState = tab;
    Data->labelTask->setColor(tab == Tasks ? Data->tagSelectColor : Data->tagUnSelectColor);
    Data->labelTeam->setColor(tab == Team ? Data->tagSelectColor : Data->tagUnSelectColor);
    Data->SpriteTask->setSpriteName(tab == Tasks ? "btn_zudui2" : "");
    Data->SpriteTeam->setSpriteName(tab == Team ? "btn_zudui1" : "");
    Data->taskItem->node()->setActive(tab == Tasks);
}

// Returns whether the second tab belongs to the team. In a dungeon the tab has another caption.
bool MiniTaskControllerLogic::teamTabIsTheTeams() const
{
    // The caption itself serves as the state: cNotifyMapEnter writes it, and this comparison reads
    // it back. Whoever changes the caption therefore also changes what a tap on the tab does.
    return Data->labelTeam->text() == Global::GetTip("O_P_3");
}

void MiniTaskControllerLogic::slide(bool out)
{
    constexpr float duration = 0.2f;
    mHideTaskButton = out;
    // Ends slides that are still running, so that after a quick second tap two of them don't move
    // the same node in different directions.
    Tweens::complete(Data->mLeftTaskPanel);
    Tweens::complete(Data->mTaskShoufangButton);
    Tweens::moveLocal(Data->mLeftTaskPanel, {out ? -1000.f : 0, 31}, duration)->ease(Ease::Linear);
    // The button stays on the screen, at 45 instead of 270, so that the list can be fetched back.
    // The arrow turns only when the slide has ended. The callback holds the arrow itself and not
    // this object.
    Tweens::moveLocalX(Data->mTaskShoufangButton, out ? 45 : 270, duration)
        ->ease(Ease::Linear)
        ->onComplete(
            [arrow = Data->mTaskArrow, out] { arrow->setLocalEuler({0, out ? 180.f : 0, 0}); });
    MsgDispatch::SendMsg(out ? EventId("miniTeam_MoveLeft") : EventId("miniTeam_MoveRight"), {},
                         true);
}

void MiniTaskControllerLogic::showSlidingParts(bool shown)
{
    Data->mLeftTaskPanel->setActive(shown);
    Data->mTaskShoufangButton->setActive(shown);
}

void MiniTaskControllerLogic::ActivityStateChange(bool shown)
{
    Data->node()->setActive(shown);
    // Happens on showing as well as on hiding, so the frame comes back with the tasks' tab.
    leaveTheTeam();
}

void MiniTaskControllerLogic::leaveTheTeam()
{
    // Lets callers use this in either state: if the tasks are already shown, no message goes out.
    if (ShowState != Team)
        return;
    showTab(Tasks);
    MsgDispatch::SendMsg("miniTeam_Hide", {}, true);
}

void MiniTaskControllerLogic::SetTaskActive(bool shown)
{
    Data->objContent->setActive(shown);
}

// Fits the tabs to the map. The map of the cross-server tasks has a single caption instead of the
// tabs. On other maps of the cross server the second tab lists the monsters, and not the team.
void MiniTaskControllerLogic::cNotifyMapEnter()
{
    const bool isAbroad = Global::IsInCrossServer();
    // Must come before the caption changes below, since abroad the second tab no longer stands for
    // the team.
    if (isAbroad)
        leaveTheTeam();
    // False only on the cross server's map with the single caption; at home the tabs are there in
    // any case.
    const bool hasTabs = !isAbroad || !Global::IsShowSingleTaskTag();
    for (const Ref<Node>& part :
         {Data->labelTeam->node(), Data->SpriteTeam->node(), Data->SpriteTask->node()})
        part->setActive(hasTabs);
    Data->caption_go->setActive(!hasTabs);
    // Without tabs, the sprite of the tasks is widened from 109 to 220 and the label moves from 90
    // to 145, to take up the room of both.
    Data->SpriteTask->setWidth(hasTabs ? 109 : 220);
    TransformUtil::SetX(Data->labelTask->node(), hasTabs ? 90 : 145);
    Data->labelTask->setColor(hasTabs && ShowState == Tasks ? Data->tagSelectColor
                                                            : Data->tagUnSelectColor);
    // Without tabs the label is hidden, and its old text stays until a map with tabs is entered.
    if (hasTabs)
        Data->labelTeam->setText(Global::GetTip(isAbroad ? "Npc_M_moster" : "O_P_3"));
}

void MiniTaskControllerLogic::BackLoginOrSelectCharacter()
{
    showSlidingParts(true);
    // Resets only the flag, so the button has to be updated after it.
    InitDefault();
    Data->godSkill_btn->setActive(isShowGodSkillNotice);
}

void MiniTaskControllerLogic::ProcessGodSkillNotice(const Value& notice)
{
    using Notice = Ref<GodSkill::Msg_S2C_SendTaskBarActiveNotice>;
    if (!notice.is<Notice>())
        return;
    // The flag is kept even if there is no view to show it on.
    isShowGodSkillNotice = notice.exact<Notice>()->nNeedHide == 0;
    if (const Ref<MiniTaskControllerData> view = MiniTaskControllerData::Instance)
        view->godSkill_btn->setActive(isShowGodSkillNotice);
}
