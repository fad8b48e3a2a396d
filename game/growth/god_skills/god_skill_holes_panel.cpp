/*
 * Shows the holes with their skills and the details of the chosen one, and asks the server to
 * practise or break through. The clicks don't change any skill themselves: they send a message,
 * and refresh() draws what godSkills() holds. The member hole_ is the hole that the details, the
 * buttons and the automatic practice all work on, so choose() stops the practice before it changes
 * hole_. The member shownLevel_ remembers the level last drawn, by which showHole() notices
 * growth.
 */
#include "growth/god_skills/god_skill_holes_panel.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "equipment/goals/equipment_goals.h"
#include "growth/god_skills/god_skill_panel_logic.h"
#include "guides/guide_manager_logic.h"
#include "guides/guide_to.h"
#include "messages/GodSkill.h"
#include "tables/GodSkillDB.h"
#include "tables/GodSkill_hole_infoDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using GodSkills = LogicLibrary::GodSkillPanelLogic;

void GodSkillUpGradePanelData::onCreate()
{
    GodSkillPage::onCreate();
    listen(GodSkills::Auto_UpGrade_State, &GodSkillUpGradePanelData::stopAuto);
    // Created once, before showHole() sets its number on each redraw.
    power_ = InterfaceRoot::current()->AddPubPower(power_tf, 0);
    showAuto(false);
}

void GodSkillUpGradePanelData::onStart()
{
    GodSkillPage::onStart();
    offerGuide();
}

void GodSkillUpGradePanelData::offerGuide()
{
    using LogicLibrary::GuideManagerLogic;
    if (isLedHere(GuideIdentify::GuideGodSkillGotoOperateBtn))
        guideTo(GuideIdentify::GuideGodSkillOperateBtn, practise_btn,
                {Ref(this),
                 [this] {
                     // Runs the same step as a normal click and then ends the guide as finished,
                     // even if the click sent nothing for lack of material.
                     UpGradeClick();
                     ModelManager::Get<GuideManagerLogic>()->EndGuide(GuideManagerLogic::Finished);
                 }},
                After::Pause);
}

void GodSkillUpGradePanelData::TargetClick()
{
    constexpr int32_t depth = 10;
    AttrButeTipData::open(targetTip_, node(), target_pref, AttrButeTipData::GodSkills, depth);
}

void GodSkillUpGradePanelData::stopAuto()
{
    practisesByItself_.stop();
}

void GodSkillUpGradePanelData::choose(int32_t hole)
{
    // Choosing the same hole again must not stop a running automatic practice or load the picture
    // anew.
    if (hole == hole_)
        return;
    const auto info = JsonDB::GodSkill_hole_infoDBDict.get(hole);
    // Must come before hole_ changes, because practiseOnce() reads hole_ at each step and would go
    // on with the new hole.
    practisesByItself_.stop();
    hole_ = hole;
    // Takes over the new hole's level before the redraw. Otherwise a move from a hole of level 12
    // to one of level 30 would look like growth and play the effect.
    shownLevel_ = godSkills()->levelOf(hole);
    showCommonPicture(big_tex, info->_daicon);
    glow_.show(info->_effect, centre_spr, !info->_effect.empty());
    refresh();
}

void GodSkillUpGradePanelData::refresh()
{
    // On the first draw no hole is chosen yet. choose() sets one and calls refresh() again, so
    // this call returns instead of drawing twice. If no hole is known, the list is drawn without
    // details.
    if (hole_ == 0)
        if (const int32_t hole = holeToBegin())
            return choose(hole);
    targetRp_go->setActive(RedPointTipsData::HasRedPoint(GodSkills::GodSkillTargetRedPointID));
    showRows(hole_grid, hole_pref, JsonDB::GodSkill_hole_infoDBDict.values(),
             [this](GodSkillItemData& cell, const Ref<GodSkill_hole_infoDB>& hole) {
                 const int32_t level = godSkills()->levelOf(hole->_id);
                 cell.choose = {this, &GodSkillUpGradePanelData::choose};
                 cell.show(hole->_id, hole->_icon, hole->_name,
                           std::to_string(level) + Global::GetTip("G_10437"));
                 cell.mark(hole->_id == hole_, level > 0, godSkills()->canRaise(hole->_id));
             });
    if (hole_ != 0)
        showHole();
}

// Returns the first hole that can be raised, or else the first of all.
int32_t GodSkillUpGradePanelData::holeToBegin() const
{
    int32_t first = 0;
    for (const int32_t hole : JsonDB::GodSkill_hole_infoDBDict.keys()) {
        // Holes that the server hasn't told about can't be the starting one.
        if (!godSkills()->skills.has(hole))
            continue;
        if (godSkills()->canRaise(hole))
            return hole;
        // Keeps the fallback while the search goes on. If holes 2, 3 and 5 are known and just 5
        // can be raised, the result is 5; if none can, it is 2.
        if (first == 0)
            first = hole;
    }
    return first;
}

void GodSkillUpGradePanelData::showHole()
{
    const auto info = JsonDB::GodSkill_hole_infoDBDict.get(hole_);
    const GodSkills::Skill held = godSkills()->skills.get(hole_);
    const Ref<GodSkillDB> row = godSkills()->rowOf(hole_);
    // Without a row there is nothing to draw, and the details stay as they were.
    if (!row)
        return;
    const Ref<GodSkillDB> next = GodSkills::nextOf(row);
    // A null next means the last level, where neither practice nor a break-through is offered.
    // Otherwise the row's conditions must be met before canGrow holds.
    const bool breaks = godSkills()->needsBreak(hole_), canGrow = next && godSkills()->meets(*row);
    const int32_t experience = held ? int32_t(held->nGodSkillExp) : 0;
    name_lbl->setText(fmt::format("{} {}{}", info->_name, godSkills()->levelOf(hole_),
                                  Global::GetTip("G_10437")));
    // Stores the current level and compares the previous one with it, so the effect plays once for
    // each growth. From 12 to 13 it plays; at the next redraw 13 is compared with 13 and it
    // doesn't.
    if (std::exchange(shownLevel_, godSkills()->levelOf(hole_)) < godSkills()->levelOf(hole_))
        grown_.play("baoshitongyong_effect", centre_spr);
    power_->SetPower(Attributes(row->_t_attack_addition1).fightPower(), false);
    showAttributes(attr_grid, attr_pref,
                   attributeLines(row->_t_attack_addition1,
                                  next ? Attributes(next->_t_attack_addition1) : Attributes()));
    bonus_lbl->setText(Global::GetTip("TIP_GODSKILL_ATTRNAME") + " " + percentWords(row->_param_1));
    bonusGain_lbl->setText(next ? "+" + percentWords(next->_param_1 - row->_param_1) : "");
    // The division is done in float, as whole numbers would give 0 for an unfinished level. 120 of
    // 400 fills 0.3 of the bar, and the last level fills it.
    bar_spr->setFillAmount(next ? float(experience) / float(row->_experience) : 1);
    progress_lbl->setText(next ? fmt::format("{}/{}", experience, row->_experience) : "");
    condition_lbl->setText(next ? Global::GetTip(canGrow ? "G_S_U_G_P_1" : "CONDITION_TITLE") : "");
    demand_lbl->setText(next && !canGrow ? godSkills()->demandOf(*row) : "");
    showCostOf(cost_tf, canGrow ? godSkills()->costOf(hole_) : List<DBVector2>());
    // A pending break-through replaces both practice buttons with its own. All three are hidden
    // when the conditions aren't met or the last level is reached.
    practise_btn->setActive(canGrow && !breaks);
    auto_btn->setActive(canGrow && !breaks);
    break_btn->setActive(canGrow && breaks);
    top_go->setActive(!next);
}

void GodSkillUpGradePanelData::UpGradeClick()
{
    Global::OpenCloseSound();
    // The order matters: hasMaterial() may tell the player where to get more, which should not
    // happen while the automatic practice runs.
    if (!practisesByItself_.isOn() && hasMaterial())
        godSkills()->Send_Msg_C2S_God_Notify_practice(hole_);
}

bool GodSkillUpGradePanelData::hasMaterial() const
{
    const Ref<GodSkillDB> row = godSkills()->rowOf(hole_);
    // Looks at the first cost entry alone, after making sure that there is one. A missing row or
    // an empty cost counts as no material.
    return row && !row->_items.empty() &&
           CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(row->_items[0]._key,
                                                          row->_items[0]._value, true, true);
}

void GodSkillUpGradePanelData::AutoUpGradeClick()
{
    Global::OpenCloseSound();
    // Switching off needs no material, so the check applies just to switching on.
    if (practisesByItself_.isOn() || hasMaterial())
        practisesByItself_.toggle();
}

// A step of the automatic practice. It stops before a break-through, at the last level, and when
// something is missing.
bool GodSkillUpGradePanelData::practiseOnce()
{
    // Asks canRaise() rather than hasMaterial(), so a step that can't be taken ends the practice
    // without a prompt to the player.
    if (!godSkills()->canRaise(hole_) || godSkills()->needsBreak(hole_))
        return false;
    godSkills()->Send_Msg_C2S_God_Notify_practice(hole_);
    return true;
}

void GodSkillUpGradePanelData::showAuto(bool isOn)
{
    autoWord_lbl->setText(Global::GetTip(isOn ? "C_cancel2" : "P&G_S_U_G_P&2"));
    // The grey is for the eye; UpGradeClick() itself ignores clicks while the practice is on.
    Global::SetGreyRecursively(practise_btn, isOn);
}

void GodSkillUpGradePanelData::BreakClick()
{
    Global::OpenCloseSound();
    godSkills()->Send_Msg_C2S_God_Notify_Break(hole_);
}

void GodSkillUpGradePanelData::CloseClick()
{
    UIManager::Close("godskillupgradepanel");
}
