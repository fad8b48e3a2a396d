/*
 * Runs the board of border tasks as an exchange of numbered messages with the server. Init asks
 * for the board, takeBoard fills the rows and binds their buttons, and each button sends a request
 * with its own number. These requests pass through asking, which takeBoard releases when a board
 * arrives. Steps that cost money or drop a task go through a question first.
 */
#include "tasks/border_fight/border_fight_panel_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/time/new_day.h"
#include "messages/NpcContentSpace.h"
#include "net/inter_client.h"
#include "tables/npc_bjzg_funcDB.h"
#include "tables/taskdefDB.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

static constexpr int32_t borderWindow = 100, fiveStars = 5;

void BorderFightPanelData::onCreate()
{
    isOpen = true;
    listen(borderWindow, 1, &BorderFightPanelData::takeBoard);
    listen(borderWindow, 2, &BorderFightPanelData::takeRefreshed);
    // takeBoard, OnA and OnB read the prices without a check, so they are loaded before a board is
    // asked for.
    prices = JsonDB::Get_npc_bjzg_funcDB(1);
    // Hidden until takeBoard has filled it with a complete board.
    objContent->setActive(false);
    for (const Ref<Sprite>& money : {sprite_btnAyuanbao_spr, sprite_btnByuanbao_spr})
        money->setSpriteName(BorderFightItemData::currencyOf("BORDER_REFRESH_TASK_COST"));
}

void BorderFightPanelData::onDestroy()
{
    isOpen = false;
}

void BorderFightPanelData::Init(const Value&)
{
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("npcbjzg", 100, ""); });
}

void BorderFightPanelData::OnHelp()
{
    constexpr int32_t ofBorderTasks = 1005;
    Global::ShowHelp(ofBorderTasks);
}

void BorderFightPanelData::takeBoard(const Ref<NpcContentSpace::NpcContent>& board)
{
    constexpr int32_t places = 3;
    // Comes before the check of the size, so that a board that is turned down doesn't hold up
    // later requests.
    asking.answered();
    if (board->iTasks.size() != places)
        return Global::Alert(Global::GetTip("B_F_P_L_11035") + std::to_string(board->iTasks.size()),
                             false);
    showRows(itemGrid, itemBlueprint, board->iTasks,
             [this](BorderFightItemData& row, const Ref<NpcContentSpace::NpcTask>& task) {
                 row.show(task);
                 const auto bind = [&](const Ref<Node>& button, auto act) {
                     // The handler is assigned, not added, so filling a row again leaves one
                     // handler. It reads the row at the click and so acts on the task shown then.
                     button->events().click = {this, [this, &row, act] { (this->*act)(row); }};
                 };
                 bind(row.objBtnA, &BorderFightPanelData::goOnWith);
                 bind(row.objBtnB, &BorderFightPanelData::finishAtOnce);
                 bind(row.objDelete, &BorderFightPanelData::drop);
             });
    // If the day's total is 10, the buttons go grey at the tenth task. OnA and OnB test the flag
    // themselves and don't rely on the grey look.
    isFinishNum = board->iDone >= prices->_t_TotalNum;
    for (const Ref<Node>& button : {btnA, btnB})
        Global::SetGreyRecursively(button, isFinishNum);
    labelTip->setText(replaceAll(prices->_t_text, "%s", std::to_string(board->iDone)));
    labelAText->setText(std::to_string(prices->_button1));
    labelBText->setText(std::to_string(prices->_button2));
    objContent->setActive(true);
}

void BorderFightPanelData::takeRefreshed(const Ref<NpcContentSpace::BjzgTaskShuaEff>& tasks)
{
    // Compares with the rows shown at this moment. Ids that aren't on the board are passed over,
    // so new tasks get their effect only if their board was taken first.
    for (const auto& row : shownRows<BorderFightItemData>(itemGrid))
        if (tasks->vecShuaTask.contains(row->task->iTaskid))
            row->PlayRefreshEffect();
}

// Takes the task if it is new, goes to its place if it is taken, and hands it in if it is done.
void BorderFightPanelData::goOnWith(const BorderFightItemData& row)
{
    const int32_t id = row.task->iTaskid;
    // A new task and a done one send the same number, 101, with the id. Only a task that is under
    // way is handled by TaskClick.
    if (row.task->iLabelState != BorderFightItemData::Taken)
        return request(101, std::to_string(id));
    UIManager::Close("bqmenu");
    Global::mInterClient->TaskClick(id, "");
}

void BorderFightPanelData::finishAtOnce(const BorderFightItemData& row)
{
    const Text money = Global::GetGlobalConfig("BORDER_QUICK_FINISH_COST");
    // The setting's value picks the wording: "2" gives a key that ends in "_2", and an empty
    // setting gives the key without a suffix.
    const Text key = "TIP_CORSS_SERVER_TASK_QUICK_FINISH_TIP" + (money.empty() ? "" : "_" + money);
    askDaily("BorderFight_QuickFinishCheck", Global::GetTip(key, row.row->_t_fast_diamon),
             {this, [this, id = std::to_string(row.task->iTaskid)] { request(102, id); }});
}

void BorderFightPanelData::drop(const BorderFightItemData& row)
{
    askDaily("BorderFight_DeleteCheck", Global::GetTip("TIP_CORSS_SERVER_TASK_DELETE_TIP"),
             {this, [this, id = std::to_string(row.task->iTaskid)] { request(103, id); }});
}

void BorderFightPanelData::OnA()
{
    if (isFinishNum)
        return;
    const auto rows = shownRows<BorderFightItemData>(itemGrid);
    // One task with five stars is enough to change the question. A board with 5, 3 and 1 stars
    // warns with the "CONTINUE" text, and that question has a daily check of its own.
    const bool losesBest = std::ranges::any_of(
        rows.view(), [](const auto& row) { return row->row->_t_task_star == fiveStars; });
    askDaily(losesBest ? "BorderFight_ContinueRefreshCheck" : "BorderFight_RefreshCheck",
             Global::GetTip(losesBest ? "TIP_CORSS_SERVER_TASK_CONTINUE_TIP"
                                      : "TIP_CORSS_SERVER_TASK_REFRESH_TIP",
                            prices->_button1),
             {this, [this] { request(104); }});
}

void BorderFightPanelData::OnB()
{
    if (!isFinishNum)
        askDaily("BorderFight_RefreshCheck5",
                 Global::GetTip("TIP_CORSS_SERVER_TASK_REFRESH5_TIP", prices->_button2),
                 {this, [this] { request(105); }});
}

void BorderFightPanelData::request(int32_t id, const Text& text)
{
    // If asking refuses, the request is dropped, not queued.
    if (asking.ask())
        Global::mInterClient->LuaMsg("npcbjzg", id, text);
}
