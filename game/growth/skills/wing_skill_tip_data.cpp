/*
 * Shows one skill of a growth system with its present level, its next level and what the step
 * between them takes. SetData does all the drawing: it looks up the level and the step once, and
 * the marks, the button and the conditions follow from these. UpdateSkillList runs it again when a
 * list brings the same skill, so a raised level appears without opening the tip anew.
 * OnLevelUpClick only sends the request and changes nothing on the tip itself.
 */
#include "growth/skills/wing_skill_tip_data.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/skills/growth_skill.h"
#include "growth/stages/player_system_def.h"
#include "growth/systems/growth_system.h"
#include "growth/systems/growth_system_logic.h"
#include "items/tips/item_tip.h"
#include "messages/funcsystem.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/color_format_helper.h"

#include <fmt/format.h>

using InterMsg::InterSkill;

// Picks the text for the grade condition; systems not named here share the default one.
static const char* gradeTextOf(int32_t system)
{
    switch (system) {
    case 100: return "ID_WING_SKILL_INFO";
    case 300: return "ID_FAZHEN_SKILL_INFO";
    case 401: return "ID_TRACE_SKILL_INFO";
    default: return "ID_HunHuan_SKILL_INFO";
    }
}

static Text describeLevel(const std::optional<GrowthSkillLevel>& skill, int32_t level)
{
    // A level that isn't in the tables gives an empty text, so the label is cleared instead of
    // keeping the former skill's words.
    return skill ? fmt::format("[ffd36b]Lv.{}[-] {}", level, skill->description) : Text();
}

void WingSkillTipData::onCreate()
{
    // SetData draws into this cell without a test, so it must exist before the first call.
    skillItemData =
        Global::AddWidget<WingSkillItemData>(skillItem_transform, skillItem_blueprint->node());
    // WingSystemLogic hears the replies for all systems with skills.
    listen("WingSystemLogic_UPDATE_SKILL_LIST", &WingSkillTipData::UpdateSkillList);
}

void WingSkillTipData::SetData(int32_t systemID, const Skill& systemSkill)
{
    this->systemID = systemID;
    this->systemSkill = systemSkill;
    const int32_t id = systemSkill->nSkillTypeID, type = systemSkill->nType;
    const bool isLearned = systemSkill->nLevel > 0;
    // For a skill not yet learned, the tip describes level 1, which is what learning it would
    // give.
    const int32_t level = std::max(systemSkill->nLevel, 1);
    const auto present = GrowthSkillLevel::find(id, level, type);
    // The step needs the true level, not the one lifted to 1: level 0 asks what learning takes,
    // whereas 1 would ask what the step to level 2 takes.
    const auto step = GrowthSkillStep::after(id, systemSkill->nLevel, type);

    // System 0 keeps the red point off this cell, and the empty callback means that a tap on it
    // leads nowhere.
    skillItemData->SetData(0, systemSkill, {}, false, false);
    skillName_label->setText(present ? present->name : "");
    skillLevel_label->setText(isLearned ? fmt::format("[8fe388]Lv.{}[-]", level)
                                        : "[e8705c]" + Global::GetTip("W_S_T_D_11566") + "[-]");
    currentSkillDesc_label->setText(describeLevel(present, level));
    // At level 3 the tip describes levels 3 and 4. Before learning, the present text already
    // previews level 1, so no next level is shown.
    next_go->setActive(isLearned && step);
    if (next_go->active())
        nextSkillDesc_label->setText(
            describeLevel(GrowthSkillLevel::find(id, level + 1, type), level + 1));
    // Only a missing step means the highest level; a step that asks for nothing still counts as
    // one.
    maxLevel_go->setActive(!step);
    conditionTitle_label->setText(Global::GetTip(isLearned ? "G_S_P_2" : "W_S_T_D_11567"));
    // Active skills come with their grade, so only buffs have a button to learn or raise them.
    levelUp_tf->setActive(step && type == InterSkill::Buff);
    levelUpButton_label->setText(Global::GetTip(isLearned ? "I_R_upgrade" : "W_S_T_D_11571"));
    showStep(step);
    // This comes last, because the height depends on the texts and on which parts are visible.
    layOut();
}

void WingSkillTipData::showStep(const std::optional<GrowthSkillStep>& step)
{
    const bool needsGrade = step && step->grade > 0;
    // An item counts as needed only if its definition is known. materialCondition relies on this,
    // since it looks the definition up with at().
    const bool needsItem = step && InterClient::mItemDesp2.has(step->cost._key);
    // Remembered for OnItemClick, where 0 means that there is no item to describe.
    material = needsItem ? step->cost._key : 0;
    conditionTitle_label->node()->setActive(needsGrade || needsItem);
    condition1_label->node()->setActive(needsGrade);
    condition2_label->node()->setActive(needsItem);
    if (needsGrade)
        condition1_label->setText(gradeCondition(step->grade));
    if (needsItem)
        condition2_label->setText(materialCondition(step->cost));
}

Text WingSkillTipData::gradeCondition(int32_t grade) const
{
    const auto logic = LogicLibrary::GrowthSystemLogic::of(systemID);
    const Ref<PlayerSystemDef> stage = logic ? logic->playerSystemDef : nullptr;
    // If the system has no logic or no stage, its grade counts as 0. With grade 5 needed, a system
    // at 3 gets the colour and words for an unmet condition, and one at 5 those for a met one.
    const bool isMet = (stage ? stage->grade : 0) >= grade;
    return ColorFormatHelper::GetEnoughColorHex(isMet) +
           Global::GetTip(gradeTextOf(systemID), grade,
                          Global::GetTip(isMet ? "W_S_T_D_11569" : "W_S_T_D_11570")) +
           "[-]";
}

Text WingSkillTipData::materialCondition(const DBVector2& cost) const
{
    const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(cost._key);
    // With 3 held and 5 needed, the item's name is followed by 3/5 in the colour for too few.
    return fmt::format("{}{}（{}/{}）[-]",
                       ColorFormatHelper::GetEnoughColorHex(held >= cost._value),
                       InterClient::mItemDesp2.at(cost._key)->DB->_name, held, cost._value);
}

void WingSkillTipData::layOut()
{
    constexpr float margin = 24;
    // The sections must be put in place before they are measured, or the background would take the
    // height of the former content.
    sections_table->reposition();
    const Bounds sections = widgetBounds(bg_sprite->node(), sections_table->node());
    // The lower edge of the sections lies below the background's origin, so its y is negative:
    // -300 gives a height of 24 + 300 = 324.
    bg_sprite->setHeight(int(margin - sections.least.y));
}

// Shows the skill's new level if the list holds the skill of this tip.
void WingSkillTipData::UpdateSkillList(const Ref<funcsystem::S_C_SystemSkillInfo>& list)
{
    // Stops at the first match. After OnCloseClick there is no skill to match, so a later list
    // leaves the closed tip alone.
    for (const Skill& skill : list->skillList)
        if (systemSkill && skill->nSkillTypeID == systemSkill->nSkillTypeID)
            return SetData(systemID, skill);
}

void WingSkillTipData::OnCloseClick()
{
    systemSkill = nullptr;
    node()->setActive(false);
}

void WingSkillTipData::OnLevelUpClick()
{
    constexpr int32_t raiseSkill = 108;
    // If the slot refuses, no request goes out for this tap.
    if (!raising.ask())
        return;
    const auto request = make<funcsystem::C_S_UpgradeSkill>();
    request->nSkillTypeID = systemSkill->nSkillTypeID;
    // The request itself names only the skill; the system it belongs to is given by the name under
    // which it is sent.
    Global::SendLuaMsg(GrowthSystem::of(systemID).luaName, raiseSkill, request);
}

void WingSkillTipData::OnItemClick()
{
    if (material != 0)
        ItemTip{.type = material}.showNext();
}

const WingSkillTipData::Skill& WingSkillTipData::SystemSkill() const
{
    // Null before the first SetData and again after the tip is closed.
    return systemSkill;
}
