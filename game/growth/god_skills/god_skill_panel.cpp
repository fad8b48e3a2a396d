/*
 * Runs the main god skill panel: the list of skills, the chosen one with its cost, the sum of
 * attributes, the worn look and the red points of the two panels behind it. Init() only stores a
 * number. onStart() draws the page, then offers the guide and last opens the panel that the number
 * stands for. A click on a cell changes skill_ and calls refresh(), which redraws from the logic
 * model. Raising a skill goes through learn() of the base, and the answer comes back as an event
 * that draws the panel again.
 */
#include "growth/god_skills/god_skill_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/god_skills/god_skill_data.h"
#include "growth/god_skills/god_skill_panel_logic.h"
#include "guides/guide_to.h"
#include "items/tips/mat_tip_goto_item_data.h"
#include "messages/GodSkill.h"
#include "net/inter_client.h"
#include "tables/GodSkillDB.h"
#include "tables/GodSkill_InfoDB.h"
#include "tables/GodSkill_hole_infoDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/rows/pub_power.h"

using GodSkills = LogicLibrary::GodSkillPanelLogic;

void GodSkillPanelData::onCreate()
{
    // The base subscribes to the events that redraw the panel, so leaving this call out would
    // freeze it at its first drawing.
    GodSkillPage::onCreate();
    power_ = InterfaceRoot::current()->AddPubPower(power_tf, 0);
}

void GodSkillPanelData::onStart()
{
    GodSkillPage::onStart();
    offerGuide();
    openWanted();
}

// The first guide leads the player on to the holes, where he practises once.
void GodSkillPanelData::offerGuide()
{
    if (isLedHere(GuideIdentify::GuideGodSkillBtn, GuideIdentify::GuideGodSkillPanel))
        guideTo(GuideIdentify::GuideGodSkillGotoOperateBtn, operate_btn,
                {Ref(this),
                 [this] {
                     // The holes are opened before this panel closes.
                     ClickBtnOperate();
                     CloseClick();
                 }},
                After::Pause);
}

void GodSkillPanelData::Init(const Value& param)
{
    wanted_ = numberIn(param);
}

// Opens the panel that was asked for. This panel has its layer by now, so the other one comes in
// front of it.
void GodSkillPanelData::openWanted()
{
    constexpr int32_t holes = 2001, looks = 1303;
    // 2001 leads to the holes and 1303 to the looks with none named. A number that has a row of
    // stage 1 among the looks opens that look. Other numbers open nothing more.
    if (wanted_ == holes)
        ClickBtnOperate();
    else if (wanted_ == looks || GodSkills::lookRow(wanted_, 1))
        UIManager::Open("godskillmodelpanel", wanted_ == looks ? 0 : wanted_, 1000);
}

void GodSkillPanelData::choose(int32_t skill)
{
    skill_ = skill;
    refresh();
}

void GodSkillPanelData::refresh()
{
    constexpr int32_t lastShownKind = 1;
    const List<Ref<GodSkill_InfoDB>> skills;
    // Kind 0 is the main skill and kind 1 the passive ones. Higher kinds are left out of this
    // list.
    for (const auto& [id, info, _] : JsonDB::GodSkill_InfoDBDict)
        if (info->_skill_type <= lastShownKind)
            skills.add(info);
    // 0 means that nothing is chosen yet. This must come before the rows are drawn, since they
    // compare their id with skill_, and a choice made earlier is kept.
    if (skill_ == 0 && !skills.empty())
        skill_ = skills[0]->_id;
    showRows(skill_grid, skill_pref, skills,
             [this](GodSkillItemData& cell, const Ref<GodSkill_InfoDB>& info) {
                 const int32_t level = godSkills()->levelOf(info->_id);
                 const bool isMain = info->_skill_type == 0;
                 cell.choose = {this, &GodSkillPanelData::choose};
                 cell.show(info->_id, info->_icon, info->_skill_name,
                           level > 0 ? "Lv." + std::to_string(level) : "");
                 // The main skill is never grey and never bears a red point, whatever its level.
                 cell.mark(info->_id == skill_, isMain || level > 0,
                           !isMain && godSkills()->canRaise(info->_id));
             });
    // The lines and the fighting power are made from the same sum, so they agree.
    const Map<int32_t, int64_t> attributes = godSkills()->attributes();
    showAttributes(attr_grid, attr_pref, attributeLines(attributes));
    power_->SetPower(Global::ComputeFightByAttri(attributes), false);
    bonus_lbl->setText(Global::GetTip("TIP_GODSKILL_ATTRNAME") + " " +
                       percentWords(godSkills()->bonus()));
    showRedPoints();
    showLook();
    showSkill();
}

void GodSkillPanelData::showRedPoints()
{
    const auto canRaise = [](int32_t skill) { return godSkills()->canRaise(skill); };
    const auto holes = JsonDB::GodSkill_hole_infoDBDict.keys();
    // Either a hole that can be raised or a waiting goal lights the mark on the way to the holes.
    operateRp_go->setActive(std::ranges::any_of(holes.view(), canRaise) ||
                            RedPointTipsData::HasRedPoint(GodSkills::GodSkillTargetRedPointID));
    bool looksWait = false;
    // Only looks that the server has listed are asked, and those without data of their own are
    // passed over. One look is enough: either its own flag is 1, or its skill can be raised.
    for (const auto& [type, look, _] : godSkills()->looks)
        if (const auto data = InterClient::GodSkillDataDic.get(type))
            looksWait |= look->redpoint == 1 || canRaise(data->nGodSkillId);
    lookRp_go->setActive(looksWait);
}

void GodSkillPanelData::showLook()
{
    // When no look is known as worn, type 1 stands in. Its stage is raised to at least 1 as well,
    // so a look that the server hasn't listed reads as stage 1 and not 0.
    const int32_t worn = std::max(Global::mInterClient->godSkillAppearanceType, 1);
    if (const auto look = InterClient::GodSkillDataDic.get(worn)) {
        look_lbl->setText(look->nName + " " +
                          Global::GetTip("G_S_P_D_11459", std::max(godSkills()->stageOf(worn), 1)));
        showFigure(model_spr, UI3DModelMgr::GodSkillPanelSystem, look->nAvatarId);
    }
}

void GodSkillPanelData::showSkill()
{
    const Ref<GodSkill_InfoDB> info = JsonDB::GodSkill_InfoDBDict.get(skill_);
    const Ref<GodSkillDB> row = godSkills()->rowOf(skill_);
    if (!info || !row)
        return;
    const bool isMain = info->_skill_type == 0, isLearnt = godSkills()->levelOf(skill_) > 0;
    // An _experience of 0 marks the last level. A passive skill there loses its button and cost
    // and gets top_go instead, while the main skill shows none of these.
    const bool canGrow = !isMain && row->_experience > 0, canRaise = godSkills()->canRaise(skill_);
    showCosts(canGrow ? godSkills()->costOf(skill_) : List<DBVector2>());
    up_btn->node()->setActive(canGrow);
    upWord_lbl->setText(Global::GetTip(isLearnt ? "G_S_P_4" : "G_S_P_D_11457"));
    // A grey button means that there is a level to gain, but the demand or the material is
    // lacking.
    Global::SetGreyRecursively(up_btn->node(), !canRaise);
    upRp_go->setActive(canRaise);
    top_go->setActive(!isMain && !canGrow);
    // The main skill leaves here, after the parts that both kinds share, because its texts don't
    // come from its GodSkillDB row.
    if (isMain)
        return describeMainSkill(*info);
    skillName_lbl->setText(info->_skill_name + " " +
                           (isLearnt ? "Lv." + std::to_string(godSkills()->levelOf(skill_))
                                     : Global::GetTip("P_S_T_P_1")));
    effect_lbl->setText(row->_effect);
    demand_lbl->setText(canGrow ? godSkills()->shortDemandOf(*row) : "");
    // Green once the demand is met, red until then.
    demand_lbl->setColor(Color::fromHex(godSkills()->meets(*row) ? 0x2A7138 : 0xCB0A05));
}

// The main skill is the one that the player fights with. It grows by all the others.
void GodSkillPanelData::describeMainSkill(const GodSkill_InfoDB& info)
{
    skillName_lbl->setText(info._skill_name);
    effect_lbl->setText(InterClient::skillDescDic.has(info._id) ? Global::GetSkillDesc(info._id, 1)
                                                                : "");
    demand_lbl->setText(Global::GetTip("G_S_P_D_11454", ""));
    demand_lbl->setColor(Color::fromHex(0x633A14));
}

// Shows what the next level takes, and the places where the player gets it.
void GodSkillPanelData::showCosts(const List<DBVector2>& cost)
{
    // Only the first entry of the cost is looked at. If the item table doesn't know it, the
    // sources are hidden, but the cost itself is still shown.
    const Ref<itemdefDB> item = cost.empty() ? nullptr : JsonDB::Get_itemdefDB(cost[0]._key);
    showCostOf(cost_tf, cost);
    source_grid->node()->setActive(bool(item));
    if (!item)
        return;
    for (const auto& source : showItemSources(source_grid, source_pref, *item))
        source->closesAll = true;
}

void GodSkillPanelData::ClickUpSkill()
{
    Global::OpenCloseSound();
    learn(skill_);
}

void GodSkillPanelData::ClickBtnOperate()
{
    Global::OpenCloseSound();
    UIManager::Open("godskillupgradepanel", {}, 1000);
}

void GodSkillPanelData::HuanhuaClick()
{
    Global::OpenCloseSound();
    UIManager::Open("godskillmodelpanel", {}, 1000);
}

void GodSkillPanelData::CloseClick()
{
    UIManager::Close("godskillpanel");
}
