/*
 * Fills the tabs and goal rows of the achievement panel. For a goal, SetInfo finds the table row
 * by the id in the server's message, then lets the state decide which button or mark is visible. A
 * tap reads that visibility back: an active claim button passes the goal to the enclosing
 * TargetPanelData, an active go button leads the player away and closes the panel.
 */
#include "activities/achievements/target_rows.h"

#include "activities/achievements/target_panel_data.h"
#include "activities/achievements/target_panel_logic.h"
#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "items/cells/item_cells.h"
#include "messages/AchieveSystem.h"
#include "settings/functions/system_open_util.h"
#include "tables/achievementDB.h"
#include "tables/achievement_attrDB.h"
#include "tasks/list/goal_text.h"
#include "ui/panels/ui_manager.h"

void TargetSectionItemData::Init(const Ref<achievement_attrDB>& page)
{
    node()->setName(std::to_string(page->_t_id));
    mDb = page;
    label_sectionName->setText(page->_name);
    sprite_RedPoint->setActive(false);
    sprite_gou->setActive(false);
}

void TargetSectionItemData::ClickSection()
{
    chosen(mDb);
}

void TargetChallengItemData::SetInfo(const Ref<AchieveSystem::S_C_AchieveInfo>& info)
{
    // This has to come first, because the go button and SetCondition below read mDB.
    SetDB(JsonDB::achievementDBDict.get(info->typeid_));
    claim_btn->setActive(info->state == ToClaim);
    // A goal under way gets the button only if it has somewhere to lead: a position link or a
    // panel id other than 0.
    go_btn->setActive(info->state == UnderWay && (!mDB->_pos.empty() || mDB->_panel_id != 0));
    finish_spr->setActive(info->state == Claimed);
    SetCondition(info->exp);
}

void TargetChallengItemData::SetDB(const Ref<achievementDB>& goal)
{
    mDB = goal;
    node()->setName(std::to_string(goal->_t_id));
    showRewards(grid_ItemParent, goal->_t_reward1);
}

void TargetChallengItemData::SetCondition(int64_t progress)
{
    const int64_t needed = mDB->_t_task_param1;
    // Red until the goal is reached, green from then on. With 3 of 10, and goalText giving plain
    // numbers, this is "[cb0a05]3/10[-]".
    const Text state = (progress < needed ? "[cb0a05]" : "[078707]") + goalText(*mDB, progress) +
                       "/" + goalText(*mDB, needed) + "[-]";
    label_Condition->setText(StringHelper::BuildStringFormat(mDB->_t_name, state));
}

void TargetChallengItemData::ClickOpterate()
{
    if (claim_btn->active())
        node()->above<TargetPanelData>()->claim(mDB->_t_id);
    else if (go_btn->active())
        GoThere();
}

void TargetChallengItemData::GoThere()
{
    // The position link wins when a goal has both a link and a panel.
    if (!mDB->_pos.empty())
        Game::runLink(mDB->_pos);
    else
        SystemOpenUtil::OpenPanel(mDB->_panel_id);
    UIManager::Close("targetpanel");
}
