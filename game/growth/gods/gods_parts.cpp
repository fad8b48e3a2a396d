/*
 * Draws the cells that the gods' panels share, one for a god and one for a skill. showAll collects
 * a god's active and passive skills and hands each to InitInfoShow, which draws the cell and keeps
 * its skill and god. The clicks work from what was kept at the last drawing: the god's cell passes
 * his id to choose, and the skill's cell opens a tip. The active skills take their level from the
 * god's star, the passive ones from the level of his phase.
 */
#include "growth/gods/gods_parts.h"

#include "combat/skill_tip_param.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "messages/GodsSystem.h"
#include "tables/GodsSystemDB.h"
#include "tables/GodsSystem_levelDB.h"
#include "tables/GodsSystem_starDB.h"
#include "tables/skilldefDB.h"
#include "ui/kit/named_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using Gods = LogicLibrary::GodsSystemPanelLogic;

void GodsSystemMainLeftItemView::InitShowInfo(const God& god)
{
    god_ = god->nId;
    const Ref<GodsSystemDB> row = Gods::rowOf(god);
    name_lbl->setText(row->_name);
    showNamedPicture(headIcon_spr, headIcon_tex, row->_headIconName);
    starLvIcon_spr->setSpriteName(Gods::GetGodsItemQualityIconName(row->_headIconQuality));
    // The picture may be shown by either of the two widgets, so both are greyed for a god who
    // isn't won.
    Global::SetGrey(headIcon_spr, !Gods::IsActiveGods(god));
    Global::SetGrey(headIcon_tex, !Gods::IsActiveGods(god));
    starNum_lbl->setText(fmt::format("{}星", int32_t(god->nStar)));
    battleIcon_spr->setActive(ModelManager::Get<Gods>()->GodsDataIsGoBattle(god_));
}

void GodsSystemMainLeftItemView::ClickGodsItemEvent()
{
    Global::OpenCloseSound();
    // Nobody sets choose in the list for a battle slot, so a click there only makes the sound.
    if (choose)
        choose(god_);
}

void GodsSystemMainSkillItemView::showAll(const God& god,
                                          const Ref<GodsSystemMainSkillItemView>& blueprint,
                                          const Ref<Grid>& active, const Ref<Grid>& passive)
{
    const auto showSkill = [&god](GodsSystemMainSkillItemView& cell, const Skill& skill) {
        cell.InitInfoShow(skill.id, skill.level, god);
    };
    showRows(active, blueprint, activeOf(god), showSkill);
    showRows(passive, blueprint, passiveOf(god), showSkill);
}

List<GodsSystemMainSkillItemView::Skill> GodsSystemMainSkillItemView::activeOf(const God& god)
{
    const List<Skill> skills;
    const Ref<GodsSystem_starDB> star = Gods::starOf(god);
    for (const int32_t skill : Gods::rowOf(god)->_initative_id)
        if (Gods::IsInitiativeSkill(skill))
            skills.add({skill, star ? star->_skill_level : 0});
    return skills;
}

List<GodsSystemMainSkillItemView::Skill> GodsSystemMainSkillItemView::passiveOf(const God& god)
{
    const List<Skill> skills;
    // Without a level row the list is empty, so no passive skills are shown.
    if (const Ref<GodsSystem_levelDB> level = Gods::levelOf(god))
        for (const Skill& skill : raisedBy(*level))
            if (Gods::IsPassiveSkill(skill.id))
                skills.add(skill);
    // The order by id keeps the cells in the same places, however a level's text lists its skills.
    std::ranges::sort(skills.view(), {}, &Skill::id);
    return skills;
}

List<GodsSystemMainSkillItemView::Skill>
GodsSystemMainSkillItemView::raisedBy(const GodsSystem_levelDB& level)
{
    const List<Skill> skills;
    for (const DBVector2& skill : TableText::pairs(level._skill_level))
        skills.add({skill._key, skill._value});
    return skills;
}

// The table isn't keyed by the skill's id, so this walks through its rows and takes the first that
// matches. It returns null for an unknown skill, and both callers check for that.
Ref<skilldefDB> GodsSystemMainSkillItemView::Skill::row() const
{
    for (const auto& [key, row, _] : JsonDB::skilldefDBDict)
        if (row->_skill_id == id)
            return row;
    return nullptr;
}

Text GodsSystemMainSkillItemView::Skill::name() const
{
    const Ref<skilldefDB> known = row();
    return known ? known->_t_name : Text();
}

void GodsSystemMainSkillItemView::InitInfoShow(int32_t skill, int32_t level, const God& god)
{
    god_ = god;
    skill_ = {skill, level};
    // A skill without a table row leaves the cell's picture as it was, while its level is still
    // written.
    if (const Ref<skilldefDB> row = skill_.row())
        showNamedPicture(skillIcon_spr, skillIcon_tex, row->_t_icon);
    skillLv_lbl->setText(std::to_string(level));
}

void GodsSystemMainSkillItemView::SkillBgClick()
{
    Global::OpenCloseSound();
    const auto tip = make<SkillTipParam>();
    const bool isActive = Gods::IsActiveGods(god_),
               isInitiative = Gods::IsInitiativeSkill(skill_.id);
    tip->skillType = InterMsg::InterSkill::ESkillType::Active;
    tip->skillID = skill_.id;
    tip->skillLevel = isActive ? skill_.level : 0;
    constexpr const char* unmet = "[cb0a05]";
    // At most one condition is named, and winning the god comes first because the others depend on
    // it. After that, an active skill asks for the highest star and a passive one for the highest
    // phase. When that is reached, the tip has no condition.
    if (!isActive)
        tip->condition1Text = unmet + Global::GetTip("GodsSystem_Tip_16", Gods::rowOf(god_)->_name);
    else if (isInitiative && !Gods::IsMaxStar(god_))
        tip->condition1Text = unmet + Global::GetTip("GodsSystem_Tip_17");
    else if (!isInitiative && !Gods::IsMaxPhase(god_))
        tip->condition1Text = unmet + Global::GetTip("GodsSystem_Tip_18");
    UIManager::Open("pubskilltippanel", tip, 1000);
}
