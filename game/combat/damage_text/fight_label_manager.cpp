/*
 * Hands out the rising texts of fights and takes them back for reuse. Get prefers an idle label of
 * the type and makes a new one only below the limit; Recycle shrinks a label to nothing and puts
 * it on its type's idle list. Labels destroyed elsewhere are dropped from both lists before these
 * are used.
 */
#include "combat/damage_text/fight_label_manager.h"

#include "combat/damage_text/rising_text.h"

namespace {

bool isGoneLabel(const Ref<RisingText>& label)
{
    return !label || label->node()->dying();
}

}

Ref<FightLabelManager> FightLabelManager::Instance;

void FightLabelManager::onCreate()
{
    Instance = this;
}

Ref<RisingText> FightLabelManager::Get(LabelType type)
{
    if (const Ref<RisingText> idle = GetFromCache(type))
        return idle;
    // Get returns null at the limit or when the type has no blueprint, so callers must check it.
    return IsMaxLimit(type) ? nullptr : NewLabel(type);
}

void FightLabelManager::Recycle(const Ref<RisingText>& label)
{
    label->node()->setLocalScale({});
    // A label recycled twice is listed once, or two callers could get the same one.
    if (const auto& idle = cacheDic[int32_t(label->labelType)]; !idle.contains(label))
        idle.add(label);
}

Ref<RisingText> FightLabelManager::GetFromCache(LabelType type)
{
    const List<Ref<RisingText>>& idle = cacheDic[int32_t(type)];
    idle.removeIf(isGoneLabel);
    if (idle.empty())
        return nullptr;
    const Ref<RisingText> label = idle.back();
    idle.removeAt(idle.size() - 1);
    label->node()->setActive(true);
    return label;
}

bool FightLabelManager::IsMaxLimit(LabelType type)
{
    constexpr int most = 10;
    const List<Ref<RisingText>>& made = madeLabels[int32_t(type)];
    made.removeIf(isGoneLabel);
    // Counts idle and shown labels alike, but Get only asks when none is idle.
    return made.size() >= most;
}

Ref<RisingText> FightLabelManager::NewLabel(LabelType type)
{
    const Ref<Node> blueprint = GetBlueprint(type);
    if (!blueprint)
        return nullptr;
    const Ref<RisingText> label = instantiate(blueprint)->component<RisingText>();
    // Recycle finds the right idle list by this type.
    label->labelType = type;
    madeLabels[int32_t(type)].add(label);
    return label;
}

Ref<Node> FightLabelManager::GetBlueprint(LabelType type) const
{
    switch (type) {
    case LabelType::addExp: return AddExp;
    case LabelType::mainCutHp: return MainCutHpBlueprint;
    case LabelType::otherCutHp: return TextBlueprint;
    case LabelType::miss: return MissBlueprint;
    case LabelType::addHp: return AddHPTextBlueprint;
    case LabelType::crit: return CritBlueprint;
    case LabelType::poJia: return PoJiaBlueprint;
    case LabelType::shenSheng: return ShenShengBlueprint;
    case LabelType::FlyQuillSkillPicture: return godWeaponSkillBlueprint;
    case LabelType::FlyCombatSkillPicture: return buffBlueprint;
    case LabelType::slave: return slaveBlueprint;
    // These three share a blueprint, yet each has its own lists and its own limit of ten.
    case LabelType::soulQieGeDmg:
    case LabelType::soulDuanHunDmg:
    case LabelType::soulLongYin: return soulBlueprint;
    }
    return nullptr;
}
