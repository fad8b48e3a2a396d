/*
 * Fills one row of the border board from the server's task and the tables. show stores the task
 * and its table row, which the panel's button handlers read later, and showState then sets the
 * buttons by the task's state.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "items/cells/item_cells.h"
#include "messages/NpcContentSpace.h"
#include "tables/taskdefDB.h"
#include "tables/taskrateDB.h"
#include "tasks/border_fight/border_fight_panel_data.h"
#include "tasks/model/task_data.h"
#include "tasks/xml_data_parse.h"

Text BorderFightItemData::currencyOf(const char* setting)
{
    // Any value other than "2", including a missing one, gives the second icon.
    return Global::GetGlobalConfig(setting) == "2" ? "19008" : "19009";
}

void BorderFightItemData::show(const Ref<NpcContentSpace::NpcTask>& shown)
{
    task = shown;
    row = JsonDB::Get_taskdefDB(task->iTaskid);
    labelName->setText(row->_t_task_name);
    // The parser may not know the task, and then the description stays empty.
    const Ref<TaskData> known = XmlDataParse::mInstance->mTaskMap.get(task->iTaskid);
    labelContent->setText(known ? known->GetDespFromSecondLine() : "");
    for (int32_t i = 0; i < stars.size(); ++i)
        stars[i]->setActive(i < row->_t_task_star);
    const auto rate = JsonDB::taskrateDBDict.get(row->_t_task_star);
    showRewards(itemGrid, rate ? Global::ParseAwardMsg(rate->_t_award_real_front)
                               : List<Ref<CommonAwardInfo>>());
    sprite_yuanbao_spr->setSpriteName(currencyOf("BORDER_QUICK_FINISH_COST"));
    labelBText->setText(std::to_string(row->_t_fast_diamon));
    showState();
}

void BorderFightItemData::showState()
{
    // Indexed by Label, so the order must match that enum. A null state hides the label and its
    // corner. At x = 0 the first button takes the middle, because the second is hidden for a task
    // that is done.
    static constexpr struct {
        const char *state, *corner, *button;
        float x;
    } looks[] = {
        {nullptr, nullptr, "B_F_I_L_11033", -64},
        {"B_F_I_1", "img_hongsebiao3", "A_go_to", -64},
        {"R_B_T_P_2", "img_lvsebiao3", "R_B_T_P_2", 0},
    };
    const int32_t state = task->iLabelState;
    // Keeps an unknown state from reading past the table.
    if (!isWithin(state, NotTaken, Done))
        return;
    const auto& look = looks[state];
    labelState->node()->setActive(look.state);
    spriteSanJiao->node()->setActive(look.state);
    if (look.state) {
        labelState->setText(Global::GetTip(look.state));
        spriteSanJiao->setSpriteName(look.corner);
    }
    labelAText->setText(Global::GetTip(look.button));
    objBtnA->setLocalPosition({look.x, objBtnA->localPosition().y});
    objBtnB->setActive(state != Done);
}

void BorderFightItemData::PlayRefreshEffect()
{
    fresh.play("ui_burst", objRefreshEffect);
}
