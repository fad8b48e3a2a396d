/*
 * Lists the looks of the god skill except the plain one, shows the stage, figure, attributes and
 * skill of the chosen look, and sends the requests to raise or wear it. Init() merely stores the
 * wanted look; refresh() checks that it exists, draws the list and then the details. Unlocking
 * takes two steps: LvUpClick() notes the look in unlocking_, and a later refresh() announces it
 * once its stage is above 0.
 */
#include "growth/god_skills/god_skill_model_panel.h"

#include "actors/panel_models/ui_3d_model_mgr.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/god_skills/god_skill_data.h"
#include "growth/god_skills/god_skill_panel_logic.h"
#include "items/cells/costs.h"
#include "items/cells/item_cells.h"
#include "messages/GodSkill.h"
#include "net/inter_client.h"
#include "settings/unlock/unlock_param.h"
#include "tables/GodSkillDB.h"
#include "tables/godSkill_appearanceDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using GodSkills = LogicLibrary::GodSkillPanelLogic;

void GodSkillModelPanelData::Init(const Value& param)
{
    look_ = numberIn(param);
}

void GodSkillModelPanelData::choose(int32_t look)
{
    look_ = look;
    refresh();
}

void GodSkillModelPanelData::refresh()
{
    // The plain look has type 1 and isn't offered in the list. HuanhuaClick() sends the same
    // number to return to it.
    constexpr int32_t plainOne = 1;
    const List<int32_t> looks;
    for (const int32_t type : InterClient::GodSkillDataDic.keys())
        if (type != plainOne)
            looks.add(type);
    if (looks.empty())
        return;
    const int32_t worn = Global::mInterClient->godSkillAppearanceType;
    // Replaces a look that isn't listed, such as the initial 0. With looks 2, 3 and 4, a worn 3 is
    // chosen; if the plain 1 is worn, the first in the list is taken.
    if (!looks.contains(look_))
        look_ = looks.contains(worn) ? worn : looks[0];
    showRows(look_grid, look_pref, looks, [this](GodSkillItemData& cell, int32_t type) {
        const auto data = InterClient::GodSkillDataDic.get(type);
        const int32_t stage = godSkills()->stageOf(type);
        const GodSkills::Look held = godSkills()->looks.get(type);
        cell.choose = {this, &GodSkillModelPanelData::choose};
        cell.show(type, data->nIconId, data->nName,
                  stage > 0 ? Global::GetTip("G_S_M_L_I_D_2", stage)
                            : Global::GetTip("G_S_M_L_I_D_1"));
        // The red point has two sources: the look's own flag from the server, or its skill being
        // ready to raise.
        cell.mark(type == look_, stage > 0,
                  (held && held->redpoint == 1) || godSkills()->canRaise(data->nGodSkillId));
    });
    showStage();
    announceUnlocked();
}

void GodSkillModelPanelData::showStage()
{
    const int32_t stage = godSkills()->stageOf(look_);
    // A locked look has stage 0 and is shown with the values of stage 1, as a preview. The real
    // stage goes to nextStage(), so the cost shown is that of the step the player would take now.
    const auto row = GodSkills::lookRow(look_, std::max(stage, 1));
    const auto next = GodSkills::nextStage(look_, stage);
    if (!row)
        return;
    name_lbl->setText(row->_name);
    stage_lbl->setText(Global::GetTip("G_S_M_L_I_D_2", row->_stage));
    showFigure(model_spr, UI3DModelMgr::GodSkillModelPanelSystem, row->_avatar_id);
    // Gains are shown just for an unlocked look. For a locked one the attributes are already those
    // of the first stage, so there is nothing to compare them with.
    showAttributes(
        attr_grid, attr_pref,
        attributeLines(row->_attr, stage > 0 && next ? Attributes(next->_attr) : Attributes()));
    showSkill(row->_godskill_id);
    showCosts(cost_grid, next ? next->_cost_item : List<DBVector2>());
    costWord_lbl->setText(!next ? "" : Global::GetTip(stage > 0 ? "G_S_M_P_2" : "G_S_M_P_1"));
    wear_btn->setActive(stage > 0);
    up_btn->setActive(next || stage == 0);
    // An empty cost doesn't light the red point, though the button itself may be shown.
    upRp_go->setActive(next && !next->_cost_item.empty() && holdsAll(next->_cost_item));
    top_go->setActive(!next && stage > 0);
    const bool isWorn = Global::mInterClient->godSkillAppearanceType == look_;
    wearWord_lbl->setText(Global::GetTip(isWorn ? "G_S_M_L_I_D_4" : "G_S_M_L_I_D_3"));
    upWord_lbl->setText(Global::GetTip(stage > 0 ? "G_S_M_L_I_D_6" : "G_S_M_L_I_D_5"));
}

void GodSkillModelPanelData::showSkill(int32_t skill)
{
    const Ref<GodSkillDB> row = godSkills()->rowOf(skill);
    // Also guards the access to _items[0] below, which needs at least one cost entry. A missing
    // row leaves the texts empty and hides the button.
    const bool canGrow = row && row->_experience > 0 && !row->_items.empty();
    skillName_lbl->setText(row ? fmt::format("{} Lv.{}", row->_name, row->_level) : "");
    effect_lbl->setText(row ? row->_effect : "");
    skillDemand_lbl->setText(canGrow && !godSkills()->meets(*row) ? godSkills()->demandOf(*row)
                                                                  : "");
    skillCost_tf->setActive(canGrow);
    skillUp_btn->setActive(canGrow);
    skillRp_go->setActive(godSkills()->canRaise(skill));
    if (canGrow)
        showCost(skillCost_tf, row->_items[0]._key, row->_items[0]._value);
}

// Announces a look that the player has just unlocked in this panel.
void GodSkillModelPanelData::announceUnlocked()
{
    // Redraws can happen before the unlocking has gone through. The note stays until the stage is
    // above 0.
    if (unlocking_ == 0 || godSkills()->stageOf(unlocking_) == 0)
        return;
    // Clears the note while reading it, so later redraws don't announce the same look again.
    const auto row = GodSkills::lookRow(std::exchange(unlocking_, 0), 1);
    // The leading :: calls the free function. Without it the name would mean this method, which
    // takes no argument.
    if (row && row->_unlock_id != 0)
        ::announceUnlocked(row->_unlock_id);
}

void GodSkillModelPanelData::ClickUpSkill()
{
    Global::OpenCloseSound();
    // The lookup finds nothing while no look is chosen, and then no skill is raised.
    if (const auto look = InterClient::GodSkillDataDic.get(look_))
        learn(look->nGodSkillId);
}

void GodSkillModelPanelData::LvUpClick()
{
    Global::OpenCloseSound();
    // The note is taken just when the request was sent. A look of stage 0 is being unlocked and is
    // noted; raising one from stage 2 resets the note to 0, so nothing is announced.
    if (godSkills()->Send_Msg_C2S_GodSkill_Appearance_Upgrade(look_))
        unlocking_ = godSkills()->stageOf(look_) == 0 ? look_ : 0;
}

// Puts the chosen look on. If it is worn already, the plain look comes back.
void GodSkillModelPanelData::HuanhuaClick()
{
    Global::OpenCloseSound();
    const bool isWorn = Global::mInterClient->godSkillAppearanceType == look_;
    // After a wear request that was sent, all the skill information is requested again.
    if (godSkills()->Send_Msg_C2S_GodSkill_Appearance_Wear(isWorn ? 1 : look_))
        godSkills()->Send_Get_All_GodSkillInfo();
}

void GodSkillModelPanelData::CloseClick()
{
    UIManager::Close("godskillmodelpanel");
}
