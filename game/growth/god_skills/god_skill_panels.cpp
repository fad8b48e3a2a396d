/*
 * Draws the main god skill panel and the panel of the holes, both on a page that listens for news,
 * shows the figure and learns skills. Each panel listens once it is created, draws what is known
 * on start, asks for the fresh state and then offers its guide. Answers are stored by the logic
 * model, whose event leads back to refresh(). The panel of the holes also remembers the chosen
 * hole, the level it showed last and whether it practises by itself, and choose() sets these three
 * together before it redraws.
 */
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
#include "items/tips/mat_tip_goto_item_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/GodSkill.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/GodSkillDB.h"
#include "tables/GodSkill_InfoDB.h"
#include "tables/GodSkill_hole_infoDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/common_picture.h"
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

// A skill that the server hasn't listed has level 0, which the panels take as not learnt.
static int32_t levelOf(int32_t skill)
{
    const GodSkills::Skill held = godSkills()->skills.get(skill);
    return held ? int32_t(held->nGodSkillLevel) : 0;
}

static Text percent(int32_t hundredths)
{
    // The argument counts hundredths of a percent: 75 becomes 0.75 before the sign is added.
    return decimalText(float(hundredths) / 100, 2, 2) + "%";
}

void GodSkillPage::showFigure(const Ref<Sprite>& centre, int32_t system, int32_t model)
{
    // Each refresh comes through here, so a model that is already shown must not be loaded anew.
    if (std::exchange(shownModel_, model) == model)
        return;
    // Done once for the page: the figure is taken from the pool, its rotation is switched off, and
    // it is kept for later models.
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
    // The row is that of the present level, and its _items are the price of the next. Without a
    // price there is nothing to learn.
    if (!row || row->_items.empty())
        return;
    // An unmet demand ends the attempt with a message, before the bag is looked at.
    if (!godSkills()->meets(*row))
        return Global::Alert(godSkills()->demandOf(*row), false);
    const DBVector2 cost = row->_items[0];
    // The result of sending is dropped: a false only means that an earlier request still awaits
    // its answer.
    if (CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(cost._key, cost._value, true, true))
        godSkills()->Send_Learn_Passivekill(skill);
}

void GodSkillItemData::show(int32_t id, const Text& icon, const Text& name, const Text& level)
{
    // Kept for the click, which hands it to `choose`.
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
    // The whole state is drawn as soon as it comes, while changes of the bag and of red points
    // only ask the redraw slot.
    listen(GodSkills::All_GodSkill_Data, &GodSkillPage::draw);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &GodSkillPage::itemsChanged);
    listen(LocalMsgType::FRESH_RED_POINT, &GodSkillPage::redPointsChanged);
}

void GodSkillPage::onStart()
{
    // Drawing first fills the panel with what is known while the answer is on its way.
    refresh();
    godSkills()->Send_Get_All_GodSkillInfo();
}

void GodSkillPage::itemsChanged(const ChangedItem& change)
{
    if (change.fromServer)
        redraw_.request();
}

void GodSkillPage::redPointsChanged()
{
    redraw_.request();
}

void GodSkillPage::ClickHelp()
{
    Global::ShowHelp(118);
}

void GodSkillPanelData::onCreate()
{
    // Subscribes to the news of the page. The panel would otherwise not follow the server's
    // answers.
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
    // Either check is enough to go on, and if both fail the panel is left without a guide.
    if (!guide->CheckLastStepIsOpenPanel(int32_t(GuideIdentify::GuideGodSkillPanel)) &&
        !guide->CheckIsGuideInPanel(GuideIdentify::GuideGodSkillBtn))
        return;
    guide->AddGuideAllBtnDic(int32_t(GuideIdentify::GuideGodSkillGotoOperateBtn), operate_btn,
                             {Ref(this),
                              [this] {
                                  // The holes are opened before this panel closes.
                                  ClickBtnOperate();
                                  CloseClick();
                              }},
                             false);
    // The button is registered before the guide moves on, so that the next step can use it.
    guide->DoNextGuideStep();
}

void GodSkillPanelData::Init(const Value& param)
{
    constexpr int32_t holes = 2001, looks = 1303;
    // A missing parameter counts as 0.
    const int32_t wanted = param ? BQUtil::ParseInt(textOf(param)) : 0;
    // 2001 opens the holes, and 1303 the looks with 0 for none in particular. Otherwise the number
    // is taken as a look if the table has its first stage, and is passed on.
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
    // Keeps the main skill, kind 0, and the passive ones, kind 1.
    for (const auto& [id, info, _] : JsonDB::GodSkill_InfoDBDict)
        if (info->_skill_type <= lastShownKind)
            skills.add(info);
    // Takes the first skill as long as none is chosen. The rows below are marked by skill_, so it
    // has to be settled before them.
    if (skill_ == 0 && !skills.empty())
        skill_ = skills[0]->_id;
    showRows(skill_grid, skill_pref, skills,
             [this](GodSkillItemData& cell, const Ref<GodSkill_InfoDB>& info) {
                 const int32_t level = levelOf(info->_id);
                 const bool isMain = info->_skill_type == 0;
                 cell.choose = {this, &GodSkillPanelData::choose};
                 cell.show(info->_id, info->_icon, info->_skill_name,
                           level > 0 ? "Lv." + std::to_string(level) : "");
                 // The main skill can't be learnt or raised here, so it is shown in colour at any
                 // level and without a red point.
                 cell.mark(info->_id == skill_, isMain || level > 0,
                           !isMain && godSkills()->canRaise(info->_id));
             });
    // One sum feeds both the lines and the fighting power.
    const Map<int32_t, int64_t> attributes = godSkills()->attributes();
    showAttributes(attr_grid, attr_pref, attributeLines(attributes));
    power_->SetPower(Global::ComputeFightByAttri(attributes), false);
    bonus_lbl->setText(Global::GetTip("TIP_GODSKILL_ATTRNAME") + " " +
                       percent(godSkills()->bonus()));

    const auto canRaise = [](int32_t skill) { return godSkills()->canRaise(skill); };
    const auto holes = JsonDB::GodSkill_hole_infoDBDict.keys();
    // Lit by a hole that can be raised or by the red point of the goals.
    operateRp_go->setActive(std::ranges::any_of(holes.view(), canRaise) ||
                            RedPointTipsData::HasRedPoint(GodSkills::GodSkillTargetRedPointID));
    bool looksWait = false;
    // Walks the looks that the server has listed. A look waits if its flag is 1 or if the skill
    // that belongs to it can be raised.
    for (const auto& [type, look, _] : godSkills()->looks)
        if (const auto data = InterClient::GodSkillDataDic.get(type))
            looksWait |= look->redpoint == 1 || canRaise(data->nGodSkillId);
    lookRp_go->setActive(looksWait);
    showLook();
    showSkill();
}

void GodSkillPanelData::showLook()
{
    // Type 1 is used while no worn look is known, and the stage below is likewise shown as 1 at
    // the least.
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
    if (!info || !row)
        return;
    const bool isMain = info->_skill_type == 0, isLearnt = levelOf(skill_) > 0;
    // A level is still to come while _experience is above 0. The main skill never grows by this
    // button.
    const bool canGrow = !isMain && row->_experience > 0, canRaise = godSkills()->canRaise(skill_);
    // An empty list hides the cost and its sources together.
    showCosts(canGrow ? godSkills()->costOf(skill_) : List<DBVector2>());
    up_btn->node()->setActive(canGrow);
    upWord_lbl->setText(Global::GetTip(isLearnt ? "G_S_P_4" : "G_S_P_D_11457"));
    Global::SetGreyRecursively(up_btn->node(), !canRaise);
    upRp_go->setActive(canRaise);
    // Shown for a passive skill at its last level, where the button is gone.
    top_go->setActive(!isMain && !canGrow);
    // The texts below come from the GodSkillDB row, which the main skill doesn't use for them.
    if (isMain)
        return describeMainSkill(*info);
    skillName_lbl->setText(
        info->_skill_name + " " +
        (isLearnt ? "Lv." + std::to_string(levelOf(skill_)) : Global::GetTip("P_S_T_P_1")));
    effect_lbl->setText(row->_effect);
    demand_lbl->setText(canGrow ? godSkills()->demandOf(*row) : "");
    // Green for a demand that is met, red for one that isn't.
    demand_lbl->setColor(Color::fromHex(godSkills()->meets(*row) ? 0x2A7138 : 0xCB0A05));
}

// It is fought with, and grows by all the others.
void GodSkillPanelData::describeMainSkill(const GodSkill_InfoDB& info)
{
    skillName_lbl->setText(info._skill_name);
    // Without a description of the skill the text is left empty.
    effect_lbl->setText(InterClient::skillDescDic.has(info._id) ? Global::GetSkillDesc(info._id, 1)
                                                                : "");
    demand_lbl->setText(Global::GetTip("G_S_P_D_11454", ""));
    demand_lbl->setColor(Color::fromHex(0x633A14));
}

// What the next level takes, and the places where that can be had.
void GodSkillPanelData::showCosts(const List<DBVector2>& cost)
{
    // The first entry decides for both parts: if the cost is empty or the item table doesn't know
    // the item, neither the cost nor the sources are shown.
    const Ref<itemdefDB> item = cost.empty() ? nullptr : JsonDB::Get_itemdefDB(cost[0]._key);
    cost_tf->setActive(bool(item));
    source_grid->node()->setActive(bool(item));
    if (!item)
        return;
    showCost(cost_tf, cost[0]._key, cost[0]._value);
    showItemSources(source_grid, source_pref, *item);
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

void GodSkillUpGradePanelData::onCreate()
{
    GodSkillPage::onCreate();
    // The logic sends this event when the server reports on automatic practice, after it has freed
    // the slot for raising.
    listen(GodSkills::Auto_UpGrade_State, &GodSkillUpGradePanelData::stopAuto);
    power_ = Global::uiMsgReceive->AddPubPower(power_tf, 0);
}

void GodSkillUpGradePanelData::onStart()
{
    // The page is drawn first. That also chooses a hole if one is held, so the guided click below
    // has something to practise.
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
                                  // The practice is asked for before the guide ends.
                                  UpGradeClick();
                                  guide->EndGuide(2);
                              }},
                             false);
    guide->DoNextGuideStep();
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
    // The hole must have a row in this table, for `info` is read without a check. Both callers
    // keep to that: the cells are made from the table's rows, and holeToBegin() walks its keys.
    const auto info = JsonDB::GodSkill_hole_infoDBDict.get(hole);
    // Stopped before hole_ changes, since practiseOnce() works on hole_ and would go on spending
    // material on the newly chosen one.
    practisesByItself_.stop();
    hole_ = hole;
    // Set before the drawing, so that going from a hole of level 3 to one of level 8 isn't taken
    // for growth by showHole().
    shownLevel_ = levelOf(hole);
    showCommonPicture(big_tex, info->_daicon);
    glow_.show(info->_effect, centre_spr, !info->_effect.empty());
    refresh();
}

void GodSkillUpGradePanelData::refresh()
{
    // While no hole is chosen, choose() sets one and calls refresh() again, which then passes this
    // branch, so the outer call returns. If the server has listed no hole yet, the list is drawn
    // without details, and the next refresh tries again.
    if (hole_ == 0)
        if (const int32_t hole = holeToBegin())
            return choose(hole);
    targetRp_go->setActive(RedPointTipsData::HasRedPoint(GodSkills::GodSkillTargetRedPointID));
    // All holes of the table get a row, also those that aren't held. These read level 0 and are
    // grey.
    showRows(hole_grid, hole_pref, JsonDB::GodSkill_hole_infoDBDict.values(),
             [this](GodSkillItemData& cell, const Ref<GodSkill_hole_infoDB>& hole) {
                 const int32_t level = levelOf(hole->_id);
                 cell.choose = {this, &GodSkillUpGradePanelData::choose};
                 cell.show(hole->_id, hole->_icon, hole->_name, "Lv." + std::to_string(level));
                 cell.mark(hole->_id == hole_, level > 0, godSkills()->canRaise(hole->_id));
             });
    if (hole_ != 0)
        showHole();
}

// The first that can be raised, or else the first.
int32_t GodSkillUpGradePanelData::holeToBegin() const
{
    int32_t first = 0;
    // If holes 1, 2 and 3 are held and only 2 can be raised, the result is 2. If none can be
    // raised it is 1, and if none is held it is 0, which refresh() takes as no choice.
    for (const int32_t hole : JsonDB::GodSkill_hole_infoDBDict.keys()) {
        if (!godSkills()->skills.has(hole))
            continue;
        if (godSkills()->canRaise(hole))
            return hole;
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
    if (!row)
        return;
    const Ref<GodSkillDB> next = GodSkills::nextOf(row);
    // The row of the present level holds the demand for the next, so the hole can grow only if
    // there is a next row and this one's demand is met.
    const bool breaks = godSkills()->needsBreak(hole_), canGrow = next && godSkills()->meets(*row);
    const int32_t experience = held ? int32_t(held->nGodSkillExp) : 0;
    name_lbl->setText(fmt::format("{} Lv.{}", info->_name, levelOf(hole_)));
    // Stores the present level and compares it with the one shown before. Going from 4 to 5 plays
    // the effect once, and a further redraw compares 5 with 5 and doesn't.
    if (std::exchange(shownLevel_, levelOf(hole_)) < levelOf(hole_))
        grown_.play("baoshitongyong_effect", centre_spr);
    // The power of this hole alone, whereas the main panel shows that of everything together.
    power_->SetPower(Attributes(row->_t_attack_addition1).fightPower(), false);
    // The second set is what the next level would give. At the top it is empty.
    showAttributes(attr_grid, attr_pref,
                   attributeLines(row->_t_attack_addition1,
                                  next ? Attributes(next->_t_attack_addition1) : Attributes()));
    bonus_lbl->setText(Global::GetTip("TIP_GODSKILL_ATTRNAME") + " " + percent(row->_param_1));
    // Shows the difference between the levels, not the new total: from 150 to 200 is a gain of
    // half a percent.
    bonusGain_lbl->setText(next ? "+" + percent(next->_param_1 - row->_param_1) : "");
    // nextOf() gives a row only if _experience is above 0, so this can't divide by zero. 30 of 120
    // fills a quarter, and a hole at the top has a full bar without figures.
    bar_spr->setFillAmount(next ? float(experience) / float(row->_experience) : 1);
    progress_lbl->setText(next ? fmt::format("{}/{}", experience, row->_experience) : "");
    // Only an unmet demand is put into words. The cost and the buttons are hidden then, so the
    // panel shows either what is demanded or what is to be paid.
    demand_lbl->setText(next && !canGrow ? godSkills()->demandOf(*row) : "");
    const List<DBVector2> cost = canGrow ? godSkills()->costOf(hole_) : List<DBVector2>();
    cost_tf->setActive(!cost.empty());
    if (!cost.empty())
        showCost(cost_tf, cost[0]._key, cost[0]._value);
    // Practice and break-through exclude each other: a due break-through replaces both practice
    // buttons by its own, and costOf() above has changed to its price in the same way. With an
    // unmet demand none of the three is shown.
    practise_btn->setActive(canGrow && !breaks);
    auto_btn->setActive(canGrow && !breaks);
    break_btn->setActive(canGrow && breaks);
    top_go->setActive(!next);
}

void GodSkillUpGradePanelData::UpGradeClick()
{
    Global::OpenCloseSound();
    // A click does nothing while the panel practises by itself, and the material isn't checked
    // then either.
    if (!practisesByItself_.isOn() && hasMaterial())
        godSkills()->Send_Msg_C2S_God_Notify_practice(hole_);
}

bool GodSkillUpGradePanelData::hasMaterial() const
{
    const Ref<GodSkillDB> row = godSkills()->rowOf(hole_);
    // This is the price of a practice. That of a break-through lies elsewhere and isn't looked at
    // here, and while one is due the practice buttons are hidden.
    return row && !row->_items.empty() &&
           CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(row->_items[0]._key,
                                                          row->_items[0]._value, true, true);
}

void GodSkillUpGradePanelData::AutoUpGradeClick()
{
    Global::OpenCloseSound();
    // Starting takes material, but stopping must work without it, so a running practice is
    // switched off unchecked.
    if (practisesByItself_.isOn() || hasMaterial())
        practisesByItself_.toggle();
}

// Until a break-through, the top, or a lack.
bool GodSkillUpGradePanelData::practiseOnce()
{
    // canRaise() covers the top, the demand and the material. It weighs the price of a
    // break-through when one is due and may then be true, so needsBreak() has to be asked
    // separately.
    if (!godSkills()->canRaise(hole_) || godSkills()->needsBreak(hole_))
        return false;
    // The request may be refused while the last answer is awaited. That doesn't end the automatic
    // practice, so the result isn't looked at and true is returned.
    godSkills()->Send_Msg_C2S_God_Notify_practice(hole_);
    return true;
}

void GodSkillUpGradePanelData::showAuto(bool isOn)
{
    // While it is on, the word on the button changes and the button for a single practice turns
    // grey, matching UpGradeClick(), which ignores clicks then.
    autoWord_lbl->setText(Global::GetTip(isOn ? "GodsSystem_Tip_14" : "P&G_S_U_G_P&2"));
    Global::SetGreyRecursively(practise_btn, isOn);
}

void GodSkillUpGradePanelData::BreakClick()
{
    Global::OpenCloseSound();
    // It shares its slot with practice, so nothing is sent while the answer to a practice is
    // awaited.
    godSkills()->Send_Msg_C2S_God_Notify_Break(hole_);
}

void GodSkillUpGradePanelData::CloseClick()
{
    UIManager::Close("godskillupgradepanel");
}
