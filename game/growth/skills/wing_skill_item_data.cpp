/*
 * Shows a skill's icon, level and red point, and passes a tap on to its owner. SetData stores the
 * system, the skill and the callback and draws everything. After that, item changes and system
 * messages only run CheckCanUpgrade, so the icon and level change only with a new SetData.
 */
#include "growth/skills/wing_skill_item_data.h"

#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/skills/growth_skill.h"
#include "growth/systems/growth_system_logic.h"
#include "messages/funcsystem.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"

#include <fmt/format.h>

using InterMsg::InterSkill;

void WingSkillItemData::onCreate()
{
    // Until SetData stores a skill, CheckCanUpgrade keeps the red point off, even if a message
    // arrives first.
    canUpgrade_go->setActive(false);
    phase_go->setActive(false);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &WingSkillItemData::Process_Item_Change);
    // WingSystemLogic hears the replies for all systems with skills.
    listen("WingSystemLogic_SYSTEM_DATE", &WingSkillItemData::CheckCanUpgrade);
}

void WingSkillItemData::SetData(int32_t systemID, const Skill& systemSkill,
                                const Callback<Skill>& callback, bool isShowPhase, bool isUpLevel)
{
    this->systemID = systemID;
    this->systemSkill = systemSkill;
    this->callback = callback;
    if (isUpLevel && !effectName.empty())
        risen.play(effectName, effectSpr);

    const int32_t level = systemSkill->nLevel;
    // A skill not yet learned has level 0, so its icon is taken from level 1 and then greyed.
    const auto shown =
        GrowthSkillLevel::find(systemSkill->nSkillTypeID, std::max(level, 1), systemSkill->nType);
    itemIcon_sprite->setSpriteName(shown ? shown->icon : "");
    Global::SetGrey(itemIcon_sprite, level == 0);
    phase_go->setActive(isShowPhase && level > 0);
    phase_label->setText(fmt::format("Lv.{}", level));
    CheckCanUpgrade();
}

void WingSkillItemData::OnBgClick()
{
    Global::OpenCloseSound();
    // The callback is optional: the cell inside the skill tip is given an empty one.
    if (callback && systemSkill)
        callback(systemSkill);
}

void WingSkillItemData::Process_Item_Change(const ChangedItem& change)
{
    // Changes that don't come from the server leave the red point as it is.
    if (change.fromServer)
        CheckCanUpgrade();
}

void WingSkillItemData::CheckCanUpgrade()
{
    using LogicLibrary::GrowthSystemLogic;
    const Ref<GrowthSystemLogic> logic = GrowthSystemLogic::of(systemID);
    // Without a skill or a logic for the system the red point goes off. Active skills never get
    // one; for buffs the system's logic decides.
    canUpgrade_go->setActive(
        systemSkill && logic && systemSkill->nType == InterSkill::Buff &&
        logic->CheckCanUpgrade(systemSkill->nSkillTypeID, systemSkill->nLevel, InterSkill::Buff));
}
