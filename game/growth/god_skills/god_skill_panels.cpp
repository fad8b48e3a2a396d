#include "growth/god_skills/god_skill_panels.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "equipment/goals/attr_bute_tip_data.h"
#include "growth/god_skills/god_skill_data.h"
#include "growth/god_skills/god_skill_panel_logic.h"
#include "guides/guide_manager_logic.h"
#include "items/cells/item_cells.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/GodSkill.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/GodSkillDB.h"
#include "tables/GodSkill_InfoDB.h"
#include "tables/GodSkill_hole_infoDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using GodSkills = LogicLibrary::GodSkillPanelLogic;

Ref<GodSkills> godSkills()
{
    return ModelManager::Get<GodSkills>();
}

static int32_t levelOf(int32_t skill)
{
    const GodSkills::Skill held = godSkills()->skills.get(skill);
    return held ? int32_t(held->nGodSkillLevel) : 0;
}

static Text bonusWords(int32_t hundredths)
{
    return Global::GetTip("TIP_GODSKILL_ATTRNAME") + " " +
           decimalText(float(hundredths) / 100, 0, 2) + "%";
}

void GodSkillPage::showFigure(const Ref<Sprite>& centre, int32_t system, int32_t model)
{
    if (std::exchange(shownModel_, model) == model)
        return;
    if (!figure_) {
        figure_ = UI3DModelMgr::instance()->Pool(centre->node());
        figure_->SetRotateStatus(false);
    }
    const auto look = make<PlayerSculptParam>();
    look->systemUId = system;
    look->instanceID = model;
    look->centerSprite = centre;
    figure_->LoadOtherModel(look);
}

void GodSkillPage::learn(int32_t skill)
{
    const Ref<GodSkillDB> row = godSkills()->rowOf(skill);
    if (!row || row->_items.empty())
        return;
    if (!godSkills()->meets(*row))
        return Global::Alert(godSkills()->demandOf(*row), false);
    const DBVector2 cost = row->_items[0];
    if (CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(cost._key, cost._value, true, true))
        godSkills()->Send_Learn_Passivekill(skill);
}

void GodSkillItemData::show(int32_t id, const Text& icon, const Text& name, const Text& level)
{
    id_ = id;
    icon_spr->setSpriteName(icon);
    name_lbl->setText(name);
    level_lbl->setText(level);
}

void GodSkillItemData::mark(bool isChosen, bool isLearnt, bool hasRedPoint)
{
    Global::SetGrey(icon_spr, !isLearnt);
    select_go->setActive(isChosen);
    redPoint_go->setActive(hasRedPoint);
}

void GodSkillItemData::ClickSkillIcon()
{
    Global::OpenCloseSound();
    choose(id_);
}

void GodSkillPage::onCreate()
{
    listen(GodSkills::All_GodSkill_Data, &GodSkillPage::draw);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &GodSkillPage::itemsChanged);
}

void GodSkillPage::onStart()
{
    refresh();
    godSkills()->Send_Get_All_GodSkillInfo();
}

void GodSkillPage::itemsChanged(const ChangedItem& change)
{
    if (change.fromServer)
        redraw_.request();
}

void GodSkillPanelData::onCreate()
{
    GodSkillPage::onCreate();
    power_ = Global::uiMsgReceive->AddPubPower(power_tf, 0);
}

void GodSkillPanelData::onStart()
{
    GodSkillPage::onStart();
    offerGuide();
}

// The first guide leads on to the holes, and has him practise there once.
void GodSkillPanelData::offerGuide()
{
    const auto guide = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    if (!guide->CheckLastStepIsOpenPanel(int32_t(GuideIdentify::GuideGodSkillPanel)) &&
        !guide->CheckIsGuideInPanel(GuideIdentify::GuideGodSkillBtn))
        return;
    guide->AddGuideAllBtnDic(int32_t(GuideIdentify::GuideGodSkillGotoOperateBtn), operate_btn,
                             {Ref(this),
                              [this] {
                                  ClickBtnOperate();
                                  CloseClick();
                              }},
                             false);
    guide->DoNextGuideStep();
}

void GodSkillPanelData::Init(const Value& param)
{
    constexpr int32_t holes = 2001, looks = 1303;
    const int32_t wanted = param ? BQUtil::ParseInt(textOf(param)) : 0;
    if (wanted == holes)
        ClickBtnOperate();
    else if (wanted == looks || GodSkills::lookRow(wanted, 1))
        UIManager::Open("godskillmodelpanel", wanted == looks ? 0 : wanted, 1000);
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
    for (const auto& [id, info, _] : JsonDB::GodSkill_InfoDBDict)
        if (info->_skill_type <= lastShownKind)
            skills.add(info);
    if (skill_ == 0 && !skills.empty())
        skill_ = skills[0]->_id;
    showRows(skill_grid, skill_pref, skills,
             [this](GodSkillItemData& cell, const Ref<GodSkill_InfoDB>& info) {
                 const int32_t level = levelOf(info->_id);
                 const bool isMain = info->_skill_type == 0;
                 cell.choose = {this, &GodSkillPanelData::choose};
                 cell.show(info->_id, info->_icon, info->_skill_name,
                           level > 0 ? "Lv." + std::to_string(level) : "");
                 cell.mark(info->_id == skill_, isMain || level > 0,
                           !isMain && godSkills()->canRaise(info->_id));
             });
    const Map<int32_t, int64_t> attributes = godSkills()->attributes();
    showAttributes(attr_grid, attr_pref, attributeLines(attributes));
    power_->SetPower(Global::ComputeFightByAttri(attributes), false);
    const auto holes = JsonDB::GodSkill_hole_infoDBDict.keys();
    operateRp_go->setActive(std::ranges::any_of(
        holes.view(), [](int32_t hole) { return godSkills()->canRaise(hole); }));
    bool looksWait = false;
    for (const auto& [type, look, _] : godSkills()->looks)
        looksWait |= look->redpoint == 1;
    bonus_lbl->setText(bonusWords(godSkills()->bonus()));
    lookRp_go->setActive(looksWait);
    showLook();
    showSkill();
}

void GodSkillPanelData::showLook()
{
    const int32_t worn = std::max(Global::mInterClient->godSkillAppearanceType, 1);
    if (const auto look = InterClient::GodSkillDataDic.get(worn)) {
        look_lbl->setText(
            look->nName + " " +
            Global::GetTip("GodSkill_Stage", std::max(godSkills()->stageOf(worn), 1)));
        showFigure(model_spr, UI3DModelMgr::GodSkillPanelSystem, look->nAvatarId);
    }
}

void GodSkillPanelData::showSkill()
{
    const Ref<GodSkill_InfoDB> info = JsonDB::GodSkill_InfoDBDict.get(skill_);
    const Ref<GodSkillDB> row = godSkills()->rowOf(skill_);
    const bool isMain = !info || info->_skill_type == 0;
    const bool canGrow = !isMain && row && row->_experience > 0;
    skillName_lbl->setText(info ? info->_skill_name : "");
    const Ref<GodSkillDB> promised = canGrow && row->_level < 1 ? GodSkills::nextOf(row) : row;
    effect_lbl->setText(promised ? promised->_effect : "");
    demand_lbl->setText(canGrow ? godSkills()->demandOf(*row) : "");
    demand_lbl->setColor(Color::fromHex(canGrow && godSkills()->meets(*row) ? 0x2A7138 : 0xCB0A05));
    cost_tf->setActive(canGrow && !row->_items.empty());
    if (canGrow && !row->_items.empty())
        showCost(cost_tf, row->_items[0]._key, row->_items[0]._value);
    up_btn->node()->setActive(canGrow);
    top_go->setActive(!isMain && !canGrow);
    upWord_lbl->setText(Global::GetTip(levelOf(skill_) > 0 ? "G_S_P_4" : "G_S_P_D_11457"));
    Global::SetGreyRecursively(up_btn->node(), !godSkills()->canRaise(skill_));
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

void GodSkillPanelData::ClickHelp()
{
    Global::ShowHelp(118);
}

void GodSkillPanelData::CloseClick()
{
    UIManager::Close("godskillpanel");
}

void GodSkillUpGradePanelData::onCreate()
{
    GodSkillPage::onCreate();
    listen(GodSkills::Auto_UpGrade_State, &GodSkillUpGradePanelData::stopAuto);
    listen(LocalMsgType::FRESH_RED_POINT, &GodSkillUpGradePanelData::showTargetRedPoint);
    power_ = Global::uiMsgReceive->AddPubPower(power_tf, 0);
    showTargetRedPoint();
}

void GodSkillUpGradePanelData::onStart()
{
    GodSkillPage::onStart();
    offerGuide();
}

void GodSkillUpGradePanelData::offerGuide()
{
    const auto guide = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    if (!guide->CheckIsGuideInPanel(GuideIdentify::GuideGodSkillGotoOperateBtn))
        return;
    guide->AddGuideAllBtnDic(int32_t(GuideIdentify::GuideGodSkillOperateBtn), practise_btn,
                             {Ref(this),
                              [this, guide] {
                                  UpGradeClick();
                                  guide->EndGuide(2);
                              }},
                             false);
    guide->DoNextGuideStep();
}

void GodSkillUpGradePanelData::showTargetRedPoint()
{
    targetRp_go->setActive(RedPointTipsData::HasRedPoint(GodSkills::GodSkillTargetRedPointID));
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
    practisesByItself_.stop();
    hole_ = hole;
    shownLevel_ = levelOf(hole);
    refresh();
}

void GodSkillUpGradePanelData::refresh()
{
    const List<int32_t> holes = JsonDB::GodSkill_hole_infoDBDict.keys();
    if (holes.empty())
        return;
    if (hole_ == 0) {
        const auto ready = std::ranges::find_if(
            holes.view(), [](int32_t hole) { return godSkills()->canRaise(hole); });
        hole_ = ready == holes.view().end() ? holes[0] : *ready;
        shownLevel_ = levelOf(hole_);
    }
    showRows(hole_grid, hole_pref, holes, [this](GodSkillItemData& cell, int32_t hole) {
        const auto info = JsonDB::GodSkill_hole_infoDBDict.get(hole);
        cell.choose = {this, &GodSkillUpGradePanelData::choose};
        cell.show(hole, info->_icon, info->_name, "Lv." + std::to_string(levelOf(hole)));
        cell.mark(hole == hole_, levelOf(hole) > 0, godSkills()->canRaise(hole));
    });

    const auto info = JsonDB::GodSkill_hole_infoDBDict.get(hole_);
    const GodSkills::Skill held = godSkills()->skills.get(hole_);
    const Ref<GodSkillDB> row = godSkills()->rowOf(hole_);
    if (!row)
        return;
    const Ref<GodSkillDB> next = GodSkills::nextOf(row);
    const bool breaks = held && held->nNeedBreak == 1, isMet = godSkills()->meets(*row);
    const int32_t experience = held ? int32_t(held->nGodSkillExp) : 0;
    name_lbl->setText(fmt::format("{} Lv.{}", info->_name, levelOf(hole_)));
    big_spr->setSpriteName(info->_icon);
    if (std::exchange(shownLevel_, levelOf(hole_)) < levelOf(hole_))
        grown_.play("baoshitongyong_effect", big_spr);
    power_->SetPower(Attributes(row->_t_attack_addition1).fightPower(), false);
    bonus_lbl->setText(bonusWords(row->_param_1));
    showAttributes(attr_grid, attr_pref,
                   attributeLines(row->_t_attack_addition1,
                                  next ? Attributes(next->_t_attack_addition1) : Attributes()));
    bar_spr->setFillAmount(next ? float(experience) / float(row->_experience) : 1);
    progress_lbl->setText(next ? fmt::format("{}/{}", experience, row->_experience) : "");
    demand_lbl->setText(next && !isMet ? godSkills()->demandOf(*row) : "");
    const List<DBVector2> cost = breaks ? row->_break_consume : row->_items;
    cost_tf->setActive(next && isMet && !cost.empty());
    if (next && isMet && !cost.empty())
        showCost(cost_tf, cost[0]._key, cost[0]._value);
    practise_btn->setActive(next && isMet && !breaks);
    auto_btn->setActive(next && isMet && !breaks);
    break_btn->setActive(next && isMet && breaks);
    top_go->setActive(!next);
}

void GodSkillUpGradePanelData::UpGradeClick()
{
    Global::OpenCloseSound();
    if (!practisesByItself_.isOn() && hasMaterial())
        godSkills()->Send_Msg_C2S_God_Notify_practice(hole_);
}

bool GodSkillUpGradePanelData::hasMaterial() const
{
    const Ref<GodSkillDB> row = godSkills()->rowOf(hole_);
    return row && !row->_items.empty() &&
           CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(row->_items[0]._key,
                                                          row->_items[0]._value, true, true);
}

void GodSkillUpGradePanelData::AutoUpGradeClick()
{
    Global::OpenCloseSound();
    if (practisesByItself_.isOn() || hasMaterial())
        practisesByItself_.toggle();
}

// Until a break-through, the top, or a lack.
bool GodSkillUpGradePanelData::practiseOnce()
{
    const GodSkills::Skill held = godSkills()->skills.get(hole_);
    if (!godSkills()->canRaise(hole_) || (held && held->nNeedBreak == 1))
        return false;
    godSkills()->Send_Msg_C2S_God_Notify_practice(hole_);
    return true;
}

void GodSkillUpGradePanelData::showAuto(bool isOn)
{
    autoWord_lbl->setText(Global::GetTip(isOn ? "GodsSystem_Tip_14" : "P&G_S_U_G_P&2"));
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
