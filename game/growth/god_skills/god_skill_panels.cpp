#include "growth/god_skills/god_skill_panels.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/god_skills/god_skill_data.h"
#include "growth/god_skills/god_skill_panel_logic.h"
#include "items/cells/costs.h"
#include "items/cells/item_cells.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/GodSkill.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/GodSkillAdvanceNoticeDB.h"
#include "tables/GodSkillDB.h"
#include "tables/GodSkill_InfoDB.h"
#include "tables/GodSkill_hole_infoDB.h"
#include "tables/copy_common_configDB.h"
#include "tables/godSkill_appearanceDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using GodSkills = LogicLibrary::GodSkillPanelLogic;

static Ref<GodSkills> godSkills()
{
    return ModelManager::Get<GodSkills>();
}

static int32_t levelOf(int32_t skill)
{
    const GodSkills::Skill held = godSkills()->skills.get(skill);
    return held ? int32_t(held->nGodSkillLevel) : 0;
}

static void showFigure(const Ref<UI3DModel>& figure, const Ref<Sprite>& centre, int32_t system,
                       int32_t model, int32_t& shown)
{
    if (std::exchange(shown, model) == model)
        return;
    const auto look = make<PlayerSculptParam>();
    look->systemUId = system;
    look->instanceID = model;
    look->centerSprite = centre;
    figure->LoadOtherModel(look);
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
    figure_ = UI3DModelMgr::instance()->Pool(model_spr->node());
    power_ = Global::uiMsgReceive->AddPubPower(power_tf, 0);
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
    lookRp_go->setActive(looksWait);
    showLook();
    showSkill();
}

void GodSkillPanelData::showLook()
{
    const int32_t worn = std::max(Global::mInterClient->godSkillAppearanceType, 1);
    if (const auto look = InterClient::GodSkillDataDic.get(worn)) {
        look_lbl->setText(look->nName);
        showFigure(figure_, model_spr, UI3DModelMgr::GodSkillPanelSystem, look->nAvatarId,
                   shownModel_);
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
    const Ref<GodSkillDB> row = godSkills()->rowOf(skill_);
    if (!row)
        return;
    if (!godSkills()->meets(*row))
        return Global::Alert(godSkills()->demandOf(*row), false);
    if (!GodSkills::isHeld(row->_items))
        return Global::Alert("GodSkill_NoMaterial", true);
    godSkills()->Send_Learn_Passivekill(skill_);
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
}

void GodSkillUpGradePanelData::stopAuto()
{
    practisesByItself_.stop();
}

void GodSkillUpGradePanelData::choose(int32_t hole)
{
    practisesByItself_.stop();
    hole_ = hole;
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
    name_lbl->setText(info->_name);
    big_spr->setSpriteName(info->_icon);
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
    practisesByItself_.stop();
    if (godSkills()->canRaise(hole_))
        godSkills()->Send_Msg_C2S_God_Notify_practice(hole_);
    else
        Global::Alert("GodSkill_NoMaterial", true);
}

void GodSkillUpGradePanelData::AutoUpGradeClick()
{
    Global::OpenCloseSound();
    if (godSkills()->canRaise(hole_))
        return practisesByItself_.toggle();
    practisesByItself_.stop();
    Global::Alert("GodSkill_NoMaterial", true);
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

void GodSkillModelPanelData::onCreate()
{
    GodSkillPage::onCreate();
    figure_ = UI3DModelMgr::instance()->Pool(model_spr->node());
}

void GodSkillModelPanelData::Init(const Value& param)
{
    look_ = param ? BQUtil::ParseInt(textOf(param)) : 0;
}

void GodSkillModelPanelData::choose(int32_t look)
{
    look_ = look;
    refresh();
}

void GodSkillModelPanelData::refresh()
{
    constexpr int32_t plainOne = 1;
    const List<int32_t> looks;
    for (const int32_t type : InterClient::GodSkillDataDic.keys())
        if (type != plainOne)
            looks.add(type);
    if (looks.empty())
        return;
    const int32_t worn = Global::mInterClient->godSkillAppearanceType;
    if (!looks.contains(look_))
        look_ = looks.contains(worn) ? worn : looks[0];
    showRows(look_grid, look_pref, looks, [this](GodSkillItemData& cell, int32_t type) {
        const auto data = InterClient::GodSkillDataDic.get(type);
        const int32_t stage = godSkills()->stageOf(type);
        const GodSkills::Look held = godSkills()->looks.get(type);
        cell.choose = {this, &GodSkillModelPanelData::choose};
        cell.show(type, data->nIconId, data->nName,
                  stage > 0 ? Global::GetTip("GodSkill_Stage", stage)
                            : Global::GetTip("G_S_M_L_I_D_1"));
        cell.mark(type == look_, stage > 0, held && held->redpoint == 1);
    });

    const int32_t stage = godSkills()->stageOf(look_);
    const auto row = GodSkills::lookRow(look_, std::max(stage, 1));
    const auto next = GodSkills::lookRow(look_, stage + 1);
    if (!row)
        return;
    name_lbl->setText(row->_name);
    stage_lbl->setText(Global::GetTip("GodSkill_Stage", row->_stage));
    showFigure(figure_, model_spr, UI3DModelMgr::GodSkillModelPanelSystem, row->_avatar_id,
               shownModel_);
    showAttributes(
        attr_grid, attr_pref,
        attributeLines(row->_attr, stage > 0 && next ? Attributes(next->_attr) : Attributes()));
    const Ref<GodSkillDB> skill = godSkills()->rowOf(row->_godskill_id);
    effect_lbl->setText(skill ? skill->_effect : "");
    showCosts(cost_grid, next ? next->_cost_item : List<DBVector2>());
    wear_btn->setActive(stage > 0);
    up_btn->setActive(next != nullptr);
    top_go->setActive(!next);
    wearWord_lbl->setText(Global::GetTip(worn == look_ ? "G_S_M_L_I_D_4" : "G_S_M_L_I_D_3"));
    upWord_lbl->setText(Global::GetTip(stage > 0 ? "G_S_M_L_I_D_6" : "G_S_M_L_I_D_5"));
}

void GodSkillModelPanelData::LvUpClick()
{
    Global::OpenCloseSound();
    godSkills()->Send_Msg_C2S_GodSkill_Appearance_Upgrade(look_);
}

// The worn one is taken off: then the plain look is back.
void GodSkillModelPanelData::HuanhuaClick()
{
    Global::OpenCloseSound();
    const bool isWorn = Global::mInterClient->godSkillAppearanceType == look_;
    godSkills()->Send_Msg_C2S_GodSkill_Appearance_Wear(isWorn ? 1 : look_);
}

void GodSkillModelPanelData::CloseClick()
{
    UIManager::Close("godskillmodelpanel");
}

void GodSkillNoticeItemData::SetInfo(const Ref<GodSkill::sGodSkillAdvanceNotice>& step)
{
    constexpr int32_t finished = 1;
    const auto row = JsonDB::GodSkillAdvanceNoticeDBDict.get(step->nKey);
    const auto dungeon = row ? JsonDB::copy_common_configDBDict.get(row->_copy_id) : nullptr;
    const int32_t wanted = dungeon ? dungeon->_limit_level : 0;
    const bool isDone = step->nState == finished;
    step_ = row ? row->_id : 0;
    canEnter_ = row && !isDone && Global::mInterClient->mMainCharacter->mLevel >= wanted;
    picture_spr->setSpriteName(row ? row->_icon : "");
    name_lbl->setText(dungeon ? dungeon->_copy_name : "");
    state_lbl->setText(isDone      ? Global::GetTip("GodSkill_StepDone")
                       : canEnter_ ? Global::GetTip("GodSkill_StepOpen")
                                   : std::to_string(wanted) + Global::GetTip("G_10437"));
    finger_go->setActive(false);
}

void GodSkillNoticeItemData::IconClick()
{
    Global::OpenCloseSound();
    if (step_ > 0)
        godSkills()->Send_EnterNotifyCopy(step_);
}

void GodSkillNoticePanelData::onCreate()
{
    listen(GodSkills::NotifyAdvancePanel_Data, &GodSkillNoticePanelData::showSteps);
    listen(InterMsg::InterProtocol::cNotifyMapEnter, &GodSkillNoticePanelData::CloseClick);
}

void GodSkillNoticePanelData::onStart()
{
    Global::LoadEffect("effect_godskilltext", textEffect_spr);
    OnStart();
}

void GodSkillNoticePanelData::OnStart()
{
    godSkills()->Send_Request_NotifyAdvancePanelData();
}

// The finger points to the first step that can be gone.
void GodSkillNoticePanelData::showSteps(
    const Ref<GodSkill::Msg_S2C_God_Notify_AdvanceNotice>& steps)
{
    const auto list = steps->list.clone();
    std::ranges::sort(list.view(), {}, [](const auto& step) { return int32_t(step->nKey); });
    showRows(step_grid, step_pref, list, &GodSkillNoticeItemData::SetInfo);
    for (const auto& row : shownRows<GodSkillNoticeItemData>(step_grid))
        if (row->canEnter())
            return row->finger_go->setActive(true);
}

void GodSkillNoticePanelData::CloseClick()
{
    UIManager::Close("godskillnoticepanel");
}
