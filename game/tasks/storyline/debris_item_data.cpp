/*
 * Shows one debris piece as a row with its level requirement, rewards and a button that follows
 * the piece's state. SetData brings in each new state, and GoClick acts on the state stored last:
 * it starts the main task, reports that the piece is set, or asks the server to inlay it. The
 * inlaying gate links the two, closing with a request and opening with the next data.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "items/recycle/row_rewards.h"
#include "messages/TaskInfoSpace.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/storyline_debris_taskDB.h"
#include "tables/task150defDB.h"
#include "tasks/storyline/storyline_debris_panel_data.h"
#include "tasks/xml_data_parse.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

void debrisItemData::SetData(const TaskInfoSpace::SystemOpenTaskState& piece, int32_t index)
{
    inlaying.answered();
    // For the same key the table entry, texts and rewards still hold, so only the button is
    // refreshed.
    if (std::exchange(mKey, piece.key) == piece.key)
        return SetBtn(piece.state);
    DB = JsonDB::Get_storyline_debris_taskDB(mKey);
    if (!DB)
        return;
    // Has to run before SetBtn, which reads lacksLevel to choose the grey state.
    showLevel();
    desp_lbl->setText(DB->_t_stars);
    SetBtn(piece.state);
    SetAward(DB->_award_show_id);
    // An index of 0 means that the row exists already and keeps its icon.
    if (index > 0)
        icon_spr->setSpriteName(fmt::format("img_jhbaoyu{}", index));
    if (index == 1 && nState == Missing && isSatisfy)
        CreatEff();
    else
        highlight.hide();
}

void debrisItemData::SetAward(int32_t award)
{
    showRewardsInRow(awardItem_tf, Global::ParseAwardMsg(award));
}

void debrisItemData::CreatEff()
{
    highlight.show("shengzhuangqianghua_effect", effParent_spr);
}

void debrisItemData::GoClick()
{
    if (nState == Missing) {
        DisplayMap::setIsAutoTask(true);
        XmlDataParse::mInstance->StartToDoTask(InterMsg::InterTask::mainTask);
    } else if (nState == Inlaid)
        Global::Alert("DEBRIS_SET_END", true);
    else if (nState == Found && DB && inlaying.ask()) {
        // The gate is asked last in the condition above, so it closes only when a request is
        // really sent.
        const auto request = make<TaskInfoSpace::msg_c_s_task_systemOpen_inlay>();
        request->systemType = DB->_system_type;
        request->key = mKey;
        Global::SendLuaMsg("task", 112, request);
    }
}

// The finished count is shown first: SetNum(5, 2) gives 2/5.
void debrisItemData::SetNum(int32_t num, int32_t finishNum)
{
    finishNum_lbl->setText(fmt::format("{}/{}", finishNum, num));
}

void debrisItemData::showLevel()
{
    const Ref<task150defDB> step = JsonDB::Get_task150defDB(DB->_need_mainTask_id);
    if (!step)
        return;
    isSatisfy = world::self()->mLevel >= step->_t_needlevel;
    lacksLevel = !isSatisfy;
    const Text color = isSatisfy ? "[-][43ba27]" : "[-][cc3634]";
    finishNum_lbl->setText("[633a14]" + Global::GetTip("W_B_P_D_11599", color, step->_t_needlevel));
}

void debrisItemData::SetBtn(int32_t state)
{
    nState = state;
    const bool isFound = state == Found, isInlaid = state == Inlaid;
    redPoint_go->setActive(isFound);
    gobtn_btn->setSpriteName(isFound ? "btn_gb004" : "btn_gb003");
    btnName_lbl->setText(
        Global::GetTip(isFound ? "I_G_L_10637" : (isInlaid ? "DEBRIS_SET_END_BTN" : "BTN_TYPE_3")));
    // A found piece is never grey, an inlaid one always is, and a missing one is grey while the
    // player's level is too low.
    Global::SetGreyRecursively(gobtn_btn->node(), isInlaid || (!isFound && lacksLevel));
}
