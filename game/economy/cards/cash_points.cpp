/*
 * Drives two panels from server messages and one row of settings. The first shows how many points
 * lie in the bag, redraws when the money changes, and leads to the second. The second asks for its
 * data each day and fills the tasks, the records and the pool from the answer; after points are
 * taken out, it updates only the pool and the records.
 */
#include "economy/cards/cash_points.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "messages/CashPoint.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/CashPointPublicDB.h"
#include "tables/CashPointTaskDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

static Ref<CashPointPublicDB> settings()
{
    return JsonDB::Get_CashPointPublicDB(1);
}

void CashPointShowPanelData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange,
           &CashPointShowPanelData::GameMoneyChange);
    if (settings())
        desp_lbl->setText(settings()->_desp);
    // The event tells only of later changes, so the label is filled once by hand.
    GameMoneyChange();
}

void CashPointShowPanelData::GameMoneyChange()
{
    constexpr int32_t cashPoints = 19036;
    const int64_t held = InterMsg::InterItemDef::GetItemNumInBag(cashPoints);
    hasNum_lbl->setText(Global::GetTip("P&C_P_S_P&1", StringHelper::GetMoneyShortNum(held)));
}

void CashPointShowPanelData::ClostClick()
{
    UIManager::Close("cashpointshowpanel");
}

void CashPointShowPanelData::GotoGetClick()
{
    UIManager::Open("cashpointtaskpanel");
}

void CashPointTaskItemData::InitData(const Ref<CashPoint::TaskInfo>& info)
{
    const bool isFinished = info->nState == 1;
    hasFinish_go->setActive(isFinished);
    desp_lbl->node()->setActive(!isFinished);
    done_lbl->node()->setActive(isFinished);
    // Both labels get the same text, since the state decides which one of them is visible. Without
    // a row they keep the text they had.
    if (const Ref<CashPointTaskDB> row = JsonDB::Get_CashPointTaskDB(info->nTaskId))
        for (const Ref<Label>& label : {desp_lbl, done_lbl})
            label->setText(row->_desp);
}

void CashPointTaskPanelData::onCreate()
{
    listen(1015, 1, &CashPointTaskPanelData::InitPanelData);
    listen(1015, 2, &CashPointTaskPanelData::takeOut);
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("CashPoint", 100, ""); });
    if (settings())
        baseGetTIps_lbl->setText(Global::GetTip("P&C_P_T_P&2", int32_t(settings()->_takeOutBase)));
}

static Text lineOf(const CashPoint::TakeOutRecord& record)
{
    return Global::GetTip("P&C_P_T_P&4", StringHelper::GetShortName(record.sName),
                          int32_t(record.nNum));
}

void CashPointTaskPanelData::InitPanelData(const Ref<CashPoint::S_C_GetPanel>& data)
{
    // sort() works in place, so a clone is sorted and the list in the message keeps its order.
    const List<Ref<CashPoint::TaskInfo>> tasks = data->taskList.clone();
    tasks.sort([](const auto& a, const auto& b) { return a->nTaskId < b->nTaskId; });
    showRows(taskItem_grid, taskItem_pref, tasks, &CashPointTaskItemData::InitData);
    Text records;
    for (const Ref<CashPoint::TakeOutRecord>& record : data->recordList)
        records += (records.empty() ? "" : "\n") + lineOf(*record);
    record_lbl->setText(records);
    showPool(data->nCanTakeOut);
    // When the panel asked by itself, the lists stay where the player has scrolled them; otherwise
    // they go back to their start.
    if (hasAskedByItself(this))
        return;
    taskItem_sv->resetPosition();
    record_sv->resetPosition();
}

void CashPointTaskPanelData::showPool(int32_t points)
{
    getNum_lbl->setText(std::to_string(points));
    // With a base of 100, a pool of 99 turns the button grey and a pool of 100 doesn't. Without
    // settings the button keeps its look.
    if (settings())
        Global::SetGreyRecursively(getCash_btn, points < settings()->_takeOutBase);
}

void CashPointTaskPanelData::takeOut(const Ref<CashPoint::S_C_TakeOutSucc>& result)
{
    // Gives back the slot that GetCashClick() took, so that the player can take points out again.
    taking.answered();
    // The new line goes on top of the old text, so the whole list needn't be asked for again. The
    // record may be absent; the pool is updated either way.
    if (result->record)
        record_lbl->setText(lineOf(*result->record) + "\n" + record_lbl->text());
    showPool(result->nRemainNum);
}

// If there are too few points to take out, the server tells the player so.
void CashPointTaskPanelData::GetCashClick()
{
    if (taking.ask())
        Global::mInterClient->LuaMsg("CashPoint", 101, "");
}

void CashPointTaskPanelData::HelpClick()
{
    constexpr int32_t aboutCashPoints = 248;
    Global::ShowHelp(aboutCashPoints);
}

void CashPointTaskPanelData::CloseClick()
{
    UIManager::Close("cashpointtaskpanel");
}
