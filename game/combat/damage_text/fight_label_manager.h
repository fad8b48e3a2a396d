#pragma once

#include "engine/names.h"

class RisingText;

// Makes the floating texts of a fight and uses them again. Of each kind there are ten at most.
class FightLabelManager : public Component {
public:
    enum class LabelType {
        addExp,
        mainCutHp,
        otherCutHp,
        miss,
        addHp,
        crit,
        poJia,
        shenSheng,
        FlyQuillSkillPicture,
        FlyCombatSkillPicture,
        slave,
        soulQieGeDmg,
        soulDuanHunDmg,
        soulLongYin,
    };

    Ref<RisingText> Get(LabelType type);  // none while all are in use
    void Recycle(const Ref<RisingText>& label);

    static Ref<FightLabelManager> Instance;

    Ref<Node> AddExp, MainCutHpBlueprint, TextBlueprint, MissBlueprint, AddHPTextBlueprint;
    Ref<Node> CritBlueprint, PoJiaBlueprint, ShenShengBlueprint, buffBlueprint;
    Ref<Node> godWeaponSkillBlueprint, slaveBlueprint, soulBlueprint;

protected:
    void onCreate() override;

private:
    Ref<RisingText> GetFromCache(LabelType type);
    bool IsMaxLimit(LabelType type);
    Ref<RisingText> NewLabel(LabelType type);
    Ref<Node> GetBlueprint(LabelType type) const;

    // The idle texts and all texts, by their type. A destroyed text is none in these lists, and no
    // longer counts.
    Map<int32_t, List<Ref<RisingText>>> cacheDic, madeLabels;
};
