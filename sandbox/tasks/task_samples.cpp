/*
 * Fills the client with made-up tasks and opens its task windows one at a time, as they might look
 * in the middle of a game. All samples but taskhelp begin with becomeTaskBearer, directly or
 * through showTaskPage, because it enters the game, teaches the items and makes sure that there is
 * an XmlDataParse, whose mInstance several of them use. What a server would send, such as the
 * state of the business run or the terms of aid, is built here and handed to the windows.
 */
#include "sandbox/tasks/task_samples.h"

#include "core/global.h"
#include "engine/assets/resource.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/TaskInfoSpace.h"
#include "messages/TaskRunBusiness.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "protocol/records/map.h"
#include "sandbox/samples/windows.h"
#include "sandbox/tasks/npc_server.h"
#include "tasks/business/ring_awards.h"
#include "tasks/business/run_business_task_panel_logic.h"
#include "tasks/dialogue/new_dialog_controller_special.h"
#include "tasks/list/task_help.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/bq_anchor.h"
#include "ui/panels/ui_manager.h"

namespace {

// The character's record and the task list get the same object, so the two can't disagree about a
// task. Holding an id again replaces the earlier record in mTasks.
void holdTask(int32_t id, int32_t state, int32_t count = 0, int32_t outcome = 0)
{
    const auto task = make<InterMsg::InterTask>();
    task->mTaskID = id;
    task->mState = state;
    task->mParam_1 = count;
    task->mParam_2 = outcome;
    task->mParam_3 = task->mParam_4 = 1;
    Global::mInterClient->mMainCharacter->mTasks.set(id, task);
    Global::uiMsgReceive->InsertTask(task);
}

void becomeTaskBearer()
{
    WindowSamples::enterAs(32);
    Sample::learnItems();
    // An instance may be left from an earlier sample, so one is added only if there is none.
    if (!XmlDataParse::mInstance)
        Node::create("Game")->add<XmlDataParse>();
    holdTask(150, 6, 1);
    holdTask(2001, 1);
    holdTask(1001, 1);
    // The six tasks of the business run differ on purpose: 5001 and 5006 are plainly in state 2,
    // 5003 has a count of 2 as well, 5002 is in state 3 with outcome 1, and 5004 and 5005 are in
    // state 3 with outcome 2.
    holdTask(5001, 2);
    holdTask(5002, 3, 0, 1);
    holdTask(5003, 2, 2);
    holdTask(5004, 3, 0, 2);
    holdTask(5005, 3, 0, 2);
    holdTask(5006, 2);
}

Ref<TaskRunBusiness::S_C_OpenPanel> runHalfDone()
{
    const auto run = make<TaskRunBusiness::S_C_OpenPanel>();
    run->nFinishCnt = 4;
    // The awards must fit nFinishCnt: with 4 tasks finished, ring 2 is already claimed, ring 4 can
    // be claimed and ring 6 isn't reached. Whoever changes the count has to change these states
    // too.
    for (const auto& [ring, state] : {std::pair(2, RingAwards::Claimed),
                                      {4, RingAwards::Claimable},
                                      {6, RingAwards::NotReached}}) {
        run->ExtraAward.add(make<TaskRunBusiness::ExtraAwardInfo>());
        run->ExtraAward.back()->nRing = ring;
        run->ExtraAward.back()->nState = state;
    }
    return run;
}

Routine answerOnceStarted()
{
    // FreshPanel fills a page that must have started, so the answer waits two frames after the
    // page is opened.
    co_await nextFrame();
    co_await nextFrame();
    ModelManager::Get<LogicLibrary::RunBusinessTaskPanelLogic>()->FreshPanel(runHalfDone());
}

// Shows a page on a paper like that of its window, and gives it the server's answer when it has
// started.
void showTaskPage(const Text& name)
{
    becomeTaskBearer();
    const Ref<Node> page = Sample::openPanel(name);
    const Ref<Node> paper = Node::create("paper", page);
    // The paper takes the page's layer, so that a camera which shows the page shows the paper too.
    paper->setLayer(page->layer());
    paper->setLocalPosition({0, -36});
    const auto ground = paper->add<Sprite>();
    ground->setSpriteName("panel");
    ground->setSize(1000, 600);
    ground->setDepth(-900);
    ground->startRoutine(answerOnceStarted());
}

}

void TaskSamples::minitaskcontroller()
{
    becomeTaskBearer();
    // This has to follow becomeTaskBearer, which makes the instance and the task 150 that is
    // marked as clicked.
    XmlDataParse::mInstance->lastClickTaskID = 150;
    openPanel("minitaskcontroller")->add<BQAnchor>()->SetSide(BQAnchor::Side::TopLeft);
}

void TaskSamples::minitaskpanel()
{
    becomeTaskBearer();
    openPanel("minitaskpanel")->setLocalPosition({-160, 436});
}

void TaskSamples::taskhelp()
{
    const auto helps = make<TaskInfoSpace::Taskfunclist>();
    for (const char* key : {"S_O_U_11147", "U_A_I_1", "T_H_11440"}) {
        helps->funclist.add(make<TaskInfoSpace::Taskfuncinfo>());
        helps->funclist.back()->strname = Global::GetTip(key);
    }
    open<TaskHelp>("taskhelp")->Init(helps);
}

void TaskSamples::maintaskpanel()
{
    showTaskPage("maintaskpanel");
}

void TaskSamples::taskselectrewardpanel()
{
    becomeTaskBearer();
    UIManager::Open("taskselectrewardpanel", 7);
}

void TaskSamples::runbusinesstaskrewardpanel()
{
    becomeTaskBearer();
    open<RunBusinessTaskRewardPanelData>("runbusinesstaskrewardpanel")
        ->SetInfo(runHalfDone()->ExtraAward, true);
}

void TaskSamples::runbusinesstaskhelppanel()
{
    becomeTaskBearer();
    const auto terms = make<TaskRunBusiness::S_C_AidConfirmPanel>();
    terms->nTaskId = 500102;
    terms->nAidCnt = 3;
    terms->strRoleId = "7";
    UIManager::Open("runbusinesstaskhelppanel", terms);
}

void TaskSamples::dialogcontroller()
{
    becomeTaskBearer();
    XmlDataParse::mInstance->mTalkNPCName = "铁匠";
    UIManager::Open("dialogcontroller", sandbox::NpcServer::smithsOffer);
}

void TaskSamples::newdialogcontrollerspecial()
{
    becomeTaskBearer();
    XmlDataParse::mInstance->mTalkNPCName = "货郎";
    const auto stall = open<NewDialogControllerSpecial>("newdialogcontrollerspecial");
    stall->StartLoad(sandbox::NpcServer::pedlarsStall);
    stall->handle("event:talk_buy_2001_金创药_100_showbuy");
    stall->Plus();
}

void TaskSamples::npctalkpanel()
{
    becomeTaskBearer();
    UIManager::Open("downcontroller");  // a talk puts away its buttons
    const Ref<Node> camera = Node::create("GameCamera");
    camera->setTag("MainCamera");
    // A mask of 0 leaves out every layer, so this main camera exists but draws nothing over the
    // talk.
    camera->add<Camera>()->cullingMask = 0;
    const auto elder = make<InterMsg::InterGhost>();
    elder->mID = 77;
    elder->mNpcDefId = 1;
    if (!Global::mInterClient->mMap)
        Global::mInterClient->mMap = make<InterMsg::InterMap>();
    // ShowNpcTalk gets only the number 77, so the elder must be among the map's ghosts before the
    // call. An existing map is kept, and a new one is made only if there is none.
    Global::mInterClient->mMap->mGhosts.set(elder->mID, elder);
    instantiate(builtin<Node>("npctalkpanel"), Global::uiMsgReceive->Windows)
        ->component<NpcTalkPanel>()
        ->GetLogic<LogicLibrary::NpcTalkPanelLogic>()
        ->ShowNpcTalk({{"npcID", elder->mID}, {"msg", make<Stream>()}});
}
