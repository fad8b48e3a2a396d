/*
 * Fills a dark tip panel for a skill or a buff from a SkillTipParam. Init picks a layout from the
 * type and level, then ShowSkillData or ShowBuffData writes the texts and may switch to the
 * MaxLevel layout, and the conditions come last. SetUIStatus applies a layout from the shapes
 * table, and can therefore run twice for one Init. The param is kept, because the later steps and
 * the use button read it.
 */
#include "combat/skill_tip/pub_skill_tip_panel_data.h"

#include "combat/skill_tip_param.h"
#include "combat/skills/skill_util.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "tables/bufftriggerDB.h"
#include "tables/skilldefDB.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

namespace {

using InterMsg::InterSkill;

// The measures of one layout. SetUIStatus indexes the table below with the ESkillStatus value, so
// its rows must stay in the order of that enum.
struct Shape {
    float panelY;
    int32_t height;
    bool hasNextLevel;
    std::optional<float> conditionY, buttonY;  // if there is none, the part is hidden
};
// clang-format off
constexpr Shape shapes[] = {
    {-55,  424, false, -66,  {}},    // UnactiveSkill
    {22,   588, true,  -220, {}},    // ActiveSkill
    {-55,  424, false, -66,  -115},  // UnactiveBuff
    {0,    588, true,  -220, -269},  // ActiveBuff
    {-106, 320, false, {},   {}},    // MaxLevel
};
// clang-format on

// Changes the colours of a description. Those of the tables are meant for light paper, but this
// panel is dark.
Text onDark(const Text& desc, std::initializer_list<ColorReplace> colors)
{
    // The replacements run one after another over the same text, so a later pair also sees what an
    // earlier one has put in. No target colour here is the old colour of another pair, which keeps
    // their order irrelevant.
    Text text = Global::ChangeWhiteToMyColor(desc, "");
    for (const ColorReplace& color : colors)
        text = replaceAll(text, color.oldColor, color.targetColor);
    return text;
}

Text skillText(int32_t id, const skilldefDB& row)
{
    return onDark(Global::GetSkillDesc(id, row._t_dec),
                  {{"[078707]", "[43ba27]"}, {"[633a14]", "[fefbe4]"}, {"[E88B00]", "[fefbe4]"}});
}

Text buffText(int32_t id, const bufftriggerDB& row)
{
    return onDark(Global::GetBuffDesc(id, row._desc),
                  {{"[66FF00]", "[43ba27]"}, {"[078707]", "[43ba27]"}, {"[E88B00]", "[fefbe4]"}});
}

Text nameOf(InterSkill::ESkillType type)
{
    // Serves the log line only; other types appear as their number.
    return type == InterSkill::Active ? "Active"
           : type == InterSkill::Buff ? "Buff"
                                      : std::to_string(type);
}

}

void PubSkillTipPanelData::onCreate()
{
    Reset();
}

void PubSkillTipPanelData::Init(const Value& param)
{
    // A param of another type leaves this null, which ends Init here and turns UseClick into a
    // no-op.
    skillTipParam = param.is<Ref<SkillTipParam>>() ? param.to<Ref<SkillTipParam>>() : nullptr;
    if (!skillTipParam)
        return LoggerHelper::Debug("PubSkillTipPanelData.Init，初始化参数类型不对，param:" +
                                   textOf(param));
    const SkillTipParam& tip = *skillTipParam;
    LoggerHelper::Debug(fmt::format("技能tips==skillType-->{}==skillID-->{}==skillLevel-->{}",
                                    nameOf(tip.skillType), tip.skillID, tip.skillLevel));
    // This has to come before SetUIStatus, which can hide the button but never shows it. A button
    // thus needs both a callback and a layout with a place for it, which only the two buff layouts
    // have.
    use_btn->node()->setActive(bool(tip.callBack));
    if (tip.qualityBgName)
        quality_spr->setSpriteName(*tip.qualityBgName);

    // Level 0 means not active yet. A buff at level 0 gets UnactiveBuff, and one at level 2 gets
    // ActiveBuff.
    const bool isActive = tip.skillLevel != 0;
    if (tip.skillType == InterSkill::Buff) {
        SetUIStatus(isActive ? ESkillStatus::ActiveBuff : ESkillStatus::UnactiveBuff);
        ShowBuffData(tip.skillID, tip.skillLevel);
    } else if (tip.skillType == InterSkill::Active) {
        SetUIStatus(isActive ? ESkillStatus::ActiveSkill : ESkillStatus::UnactiveSkill);
        ShowSkillData(tip.skillID, tip.skillLevel);
    }
    ShowConditionData();
}

void PubSkillTipPanelData::Reset()
{
    // Clears the panel on creation, so that it starts out blank until Init has texts for it.
    maxLevel_go->setActive(false);
    condition_tf->setActive(false);
    icon_spr->setSpriteName("null");
    for (const Ref<Label>& label : {name_lbl, level_lbl, desc_lbl, nextDesc_lbl, condition1_lbl,
                                    condition2_lbl, condition3_lbl})
        label->setText("");
}

void PubSkillTipPanelData::SetUIStatus(ESkillStatus status)
{
    const Shape& shape = shapes[int(status)];
    node()->setLocalPosition({0, shape.panelY});
    bg_spr->setHeight(shape.height);
    // The collider has to follow the new height, so it is fitted after the background is resized.
    bg_spr->fitCollider();
    // The MaxLevel layout also serves tips that merely leave out the next level. The mark for the
    // highest level is withheld from those, as showIsNextLvDesc is false for them. This is also
    // why skillTipParam must be set before MaxLevel is applied.
    maxLevel_go->setActive(status == ESkillStatus::MaxLevel && skillTipParam->showIsNextLvDesc);
    nextDesc_lbl->node()->setActive(shape.hasNextLevel);
    condition_tf->setActive(shape.conditionY.has_value());
    if (shape.conditionY)
        condition_tf->setLocalPosition({0, *shape.conditionY});
    if (shape.buttonY)
        use_btn->node()->setLocalPosition({0, *shape.buttonY});
    else
        use_btn->node()->setActive(false);
}

// A skill that isn't active yet is shown at its first level.
void PubSkillTipPanelData::ShowSkillData(int32_t id, int32_t level)
{
    if (const Ref<skilldefDB> row = SkillUtil::GetDefByIDAndLevel(id, level == 0 ? 1 : level)) {
        showHead(row->_t_name, row->_t_icon, level);
        desc_lbl->setText(fmt::format("[D57222][Lv.{}][-]{}", level > 0 ? level : level + 1,
                                      skillText(id, *row)));
    }
    // At level 3 this finds the row of level 4. At level 0 it finds level 1 again, but the label
    // it fills is hidden in the UnactiveSkill layout.
    const Ref<skilldefDB> next = SkillUtil::GetDefByIDAndLevel(id, level + 1);
    if (next && skillTipParam->showIsNextLvDesc)
        nextDesc_lbl->setText(fmt::format("[D57222][Lv.{}][-]{}", level + 1, skillText(id, *next)));
    else if (level > 0)
        SetUIStatus(ESkillStatus::MaxLevel);
}

void PubSkillTipPanelData::ShowBuffData(int32_t id, int32_t level)
{
    if (const Ref<bufftriggerDB> row =
            DisplayGround::GetBufftriggerDB(id, level == 0 ? 1 : level)) {
        showHead(row->_name, row->_icon, level);
        desc_lbl->setText(fmt::format("[fefbe4][D57222][Lv.{}][-]{}", level, buffText(id, *row)));
    }
    // A buff at level 5 without a row for level 6 changes to the MaxLevel layout, which also hides
    // the use button that Init may have shown.
    if (const Ref<bufftriggerDB> next = DisplayGround::GetBufftriggerDB(id, level + 1))
        nextDesc_lbl->setText(
            fmt::format("[fefbe4][FF5501][Lv.{}][-]{}", level + 1, buffText(id, *next)));
    else if (level > 0)
        SetUIStatus(ESkillStatus::MaxLevel);
}

void PubSkillTipPanelData::showHead(const Text& name, const Text& icon, int32_t level)
{
    name_lbl->setText(name);
    icon_spr->setSpriteName(icon);
    // At level 0 a tip text takes the place of the number, in the colour used for something that
    // isn't enough.
    level_lbl->setText(level != 0 ? fmt::format("LV{}[-]", level)
                                  : ColorFormatHelper::GetEnoughColorHex(false) +
                                        Global::GetTip("W_S_T_D_11566"));
}

void PubSkillTipPanelData::ShowConditionData()
{
    const auto show = [](const Ref<Label>& line, const Text& text) {
        line->setText(text);
        // An empty condition hides its line instead of leaving a blank one.
        line->node()->setActive(!text.empty());
    };
    title_lbl->setText(skillTipParam->titleText);
    show(condition1_lbl, skillTipParam->condition1Text);
    show(condition2_lbl, skillTipParam->condition2Text);
    show(condition3_lbl, skillTipParam->condition3Text);
    // Must follow the three calls above, since they settle which lines are active.
    condition_grid->reposition();
}

void PubSkillTipPanelData::UseClick()
{
    if (skillTipParam)
        skillTipParam->callBack();
}

void PubSkillTipPanelData::MaskClick()
{
    UIManager::Close(panelName);
}

void PubSkillTipPanelData::CloseClick()
{
    UIManager::Close(panelName);
}
