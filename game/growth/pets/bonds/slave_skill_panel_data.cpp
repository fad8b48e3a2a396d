/*
 * Lists the soul skills and, for the chosen one, shows what it does, what its next level needs and
 * the button that raises it. The page asks for the skills whenever it is enabled; showSkills
 * builds the cells from the reply, and later changes go through refresh. Cells and
 * curSelectSkillData point to the same records, so a level written through a cell is also seen by
 * the details. A raise goes from UpLevelClick to the server and comes back in showRaised.
 */
#include "growth/pets/bonds/slave_skill_panel_data.h"

#include "combat/skills/skill_util.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "engine/widgets/list.h"
#include "growth/pets/bonds/slave_skill_logic.h"
#include "growth/pets/bonds/soul_skill_needs.h"
#include "growth/pets/pet_system_logic.h"
#include "items/cells/item_cells.h"
#include "messages/SlaveSoulSkill.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/skilldefDB.h"
#include "tables/slave_soul_skillDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"

using LogicLibrary::PetSystemLogic;
using LogicLibrary::SlaveSkillLogic;

// A skill not yet learnt has level 0 and is looked up at level 1, so that it still gets a name and
// an icon.
static Ref<skilldefDB> definitionOf(const SlaveSoulSkill::SkillData& skill, int32_t level)
{
    return SkillUtil::GetDefByIDAndLevel(skill.nSkillId, std::max(level, 1));
}

void SlaveSkillItemData::SetInfoData(const Skill& skill)
{
    skillData = skill;
    const Ref<skilldefDB> definition = definitionOf(*skill, skill->nSkillLv);
    if (!definition)
        return LoggerHelper::Error("技能表找不到id" + std::to_string(skill->nSkillId));
    name_lbl->setText(definition->_t_name);
    icon_spr->setSpriteName(definition->_t_icon);
    level_lbl->setText(std::to_string(skill->nSkillLv));
    Global::SetGrey(icon_spr, skill->nSkillLv < 1);
}

void SlaveSkillItemData::UpdateLv(int32_t lv)
{
    // The record is shared with the panel's selection, so the details have the new level as soon
    // as refresh reads them.
    skillData->nSkillLv = lv;
    SetInfoData(skillData);
    flash.play("baoshitongyong_effect", upEffect_spr);
}

void SlaveSkillItemData::showChosen(bool isChosen)
{
    select_go->setActive(isChosen);
}

void SlaveSkillItemData::ClickClick()
{
    chosen(skillData);
}

void SlaveSkillPanelData::onCreate()
{
    using Self = SlaveSkillPanelData;
    listen(SlaveSkillLogic::ResSoulSkillPanel, &Self::showSkills);
    listen(SlaveSkillLogic::ResSoulSkillUpLevelResult, &Self::showRaised);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::redrawSoon);
    listen(PetSystemLogic::INIT_ALL_PETS, &Self::redrawSoon);
    details_go->setActive(false);
}

void SlaveSkillPanelData::onEnable()
{
    Global::SendLuaMsg("SlaveSoulSkill", 100);
}

void SlaveSkillPanelData::redrawSoon()
{
    redraw.request();
}

void SlaveSkillPanelData::showSkills(const Ref<SlaveSoulSkill::S_C_SoulSkillPanel>& skills)
{
    skills->list.sort(
        [](const Skill& one, const Skill& other) { return one->nSkillId < other->nSkillId; });
    // A reply brings new records, so the choice is carried over by id. If 9 was chosen and the
    // reply holds 5, 3 and 9, they are sorted to 3, 5, 9 and 9 stays chosen. If the old choice is
    // gone, or there was none, the first skill is taken; an empty list leaves no choice.
    const int32_t chosen = curSelectSkillData ? curSelectSkillData->nSkillId : 0;
    curSelectSkillData = skills->list.empty() ? nullptr : skills->list[0];
    for (const Skill& skill : skills->list)
        if (skill->nSkillId == chosen)
            curSelectSkillData = skill;
    showRows(skills_grid, SlaveSkillItem_pref, skills->list,
             [this](SlaveSkillItemData& cell, const Skill& skill) {
                 cell.chosen = {this, &SlaveSkillPanelData::choose};
                 cell.SetInfoData(skill);
             });
    refresh();
}

void SlaveSkillPanelData::showRaised(const Ref<SlaveSoulSkill::S_C_SoulSkillUpLevelResult>& raised)
{
    // The slot is freed before the cells are searched, so the button can ask again even if the
    // reply matches no cell.
    raising.answered();
    for (const Skill& skill : raised->list)
        for (const auto& cell : shownRows<SlaveSkillItemData>(skills_grid))
            if (cell->skillData->nSkillId == skill->nSkillId)
                cell->UpdateLv(skill->nSkillLv);
    // Has to follow the loop, because the red points and conditions depend on the levels just
    // written.
    refresh();
}

void SlaveSkillPanelData::choose(const Skill& skill)
{
    Global::OpenCloseSound();
    curSelectSkillData = skill;
    refresh();
}

void SlaveSkillPanelData::refresh()
{
    for (const auto& cell : shownRows<SlaveSkillItemData>(skills_grid)) {
        // Compares the records themselves, not their ids. This works because showSkills takes the
        // selection from the same list that fills the cells.
        cell->showChosen(cell->skillData == curSelectSkillData);
        cell->redPoint_go->setActive(SoulSkillNeeds::canRise(*cell->skillData));
    }
    const Ref<slave_soul_skillDB> row =
        curSelectSkillData ? SoulSkillNeeds::rowOf(*curSelectSkillData) : nullptr;
    // Without a chosen skill, or without a table row for it, the whole right side is hidden and
    // its old contents are left alone.
    details_go->setActive(bool(row));
    if (!row)
        return;
    describe(*row);
    // A next level below 1 marks the last level: only the tip about it shows, and no needs are
    // worked out.
    const bool isTop = row->_skill_next_level < 1, isLearnt = curSelectSkillData->nSkillLv > 0;
    maxLvTip_go->setActive(isTop);
    upPanel_go->setActive(!isTop);
    if (isTop)
        return;
    const SoulSkillNeeds needs(*row);
    showConditions(needs);
    conditionTitle_lbl->setText(Global::GetTip(isLearnt ? "P&S_S_P_D&1" : "I_S_P_D_11472"));
    upLvPanel_go->setActive(isLearnt);
    unLockPanel_go->setActive(!isLearnt);
    // The materials and the raise button belong to learnt skills; for the others the conditions
    // above are all there is to show.
    if (!isLearnt)
        return;
    const List<DBVector2> materials = TableText::pairs(row->_consume);
    showRows<PubItemInitData>(needItemParent_grid, PubItemInitData::blueprint(), materials,
                              [this](PubItemInitData& icon, const DBVector2& material) {
                                  const auto param = ItemParam::BuildItemParam(
                                      needItemParent_grid->node(), material._key, material._value);
                                  param->ShowNumInBag = true;
                                  icon.Create(param);
                              });
    // These are the tests that UpLevelClick makes as well. The grey button still takes taps there,
    // so that the player learns what is lacking.
    const bool canRise = needs.hasPets() && needs.hasMaterial;
    upLvRP_go->setActive(canRise);
    Global::SetGreyRecursively(upLevel_btn, !canRise);
}

// Shows what the skill does now and at its next level. The bright greens of the text are darkened,
// so that they can be read on paper.
void SlaveSkillPanelData::describe(const slave_soul_skillDB& row)
{
    const SlaveSoulSkill::SkillData& skill = *curSelectSkillData;
    // A level without a definition gives no words, just the colour code.
    const auto textOf = [&](int32_t level) {
        const Ref<skilldefDB> definition = definitionOf(skill, level);
        const Text text =
            definition ? Global::GetSkillDesc(skill.nSkillId, definition->_t_dec) : Text();
        return ColorFormatHelper::GetDefaultColorHex() +
               replaceAll(replaceAll(text, "[66FF00]", "[078707]"), "[23F323]", "[078707]");
    };
    const Text lacking = ColorFormatHelper::GetEnoughColorHex(false, false);
    if (const Ref<skilldefDB> definition = definitionOf(skill, skill.nSkillLv))
        skillName_lbl->setText(definition->_t_name);
    skillDesc_lbl->setText(skill.nSkillLv > 0 ? textOf(skill.nSkillLv)
                                              : lacking + Global::GetTip("P&S_S_P_D&4"));
    // An unlearnt skill shows level 1 as its next, whatever the row says. At level 3 with a next
    // level of 4, the text of level 4 is shown; with a next level of 0, a tip in the colour for
    // unmet needs takes its place.
    nextLvDesc_lbl->setText(skill.nSkillLv == 0         ? textOf(1)
                            : row._skill_next_level > 0 ? textOf(row._skill_next_level)
                                                        : lacking + Global::GetTip("P&S_S_P_D&11"));
}

static Text raceName(int32_t race)
{
    static constexpr const char* names[] = {"P&S_S_P_D&8", "P&S_S_P_D&9", "P&S_S_P_D&10"};
    // Races count from 1, so race 2 takes names[1]. A number outside 1 to 3 gives an empty name.
    return race >= 1 && race <= std::ssize(names) ? Global::GetTip(names[race - 1]) : Text();
}

void SlaveSkillPanelData::showConditions(const SoulSkillNeeds& needs)
{
    const auto colorFor = [](bool isMet) {
        return ColorFormatHelper::GetEnoughColorHex(isMet, true);
    };
    const Text ink = ColorFormatHelper::GetDefaultColorHex();
    const Text pets = colorFor(needs.pets >= needs.neededPets);
    // A condition that asks for nothing is hidden. Race 0 stands for no certain race, so its text
    // leaves out the race's name.
    condition1_lbl->node()->setActive(needs.neededPets > 0);
    condition1_lbl->setText(
        ink + (needs.race == 0 ? Global::GetTip("P&S_S_P_D&6", pets, needs.pets, needs.neededPets)
                               : Global::GetTip("P&S_S_P_D&5", raceName(needs.race), pets,
                                                needs.pets, needs.neededPets)));
    condition2_lbl->node()->setActive(needs.neededStars > 0);
    condition2_lbl->setText(ink + Global::GetTip("P&S_S_P_D&7",
                                                 colorFor(needs.stars >= needs.neededStars),
                                                 needs.stars, needs.neededStars));
    // Closes the gap that a hidden condition would leave.
    condition_grid->reposition();
}

void SlaveSkillPanelData::UpLevelClick()
{
    Global::OpenCloseSound();
    const Ref<slave_soul_skillDB> row =
        curSelectSkillData ? SoulSkillNeeds::rowOf(*curSelectSkillData) : nullptr;
    if (!row)
        return;
    // Counted anew at the tap instead of relying on what the last refresh showed.
    const SoulSkillNeeds needs(*row);
    // Lacking pets are reported first, with an offer to go to the pets' page, and lacking material
    // second. The slot is asked last, so that a refused tap doesn't occupy it while no reply is on
    // its way.
    if (!needs.hasPets())
        ask(Global::GetTip("P&S_S_P_D&12"), {this, &SlaveSkillPanelData::GotoSlaveClick});
    else if (!needs.hasMaterial)
        Global::Alert("ALERT_EQUIP_MERGE_MATERIAL_NOT_ENOUGH", true);
    else if (raising.ask()) {
        const auto request = make<SlaveSoulSkill::C_S_SoulSkillUpLevel>();
        request->nSkillId = curSelectSkillData->nSkillId;
        Global::SendLuaMsg("SlaveSoulSkill", 101, request);
    }
}

void SlaveSkillPanelData::GotoSlaveClick()
{
    SystemOpenUtil::OpenPanel(FunctionId::pets);
}
