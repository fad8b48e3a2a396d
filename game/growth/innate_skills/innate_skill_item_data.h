#pragma once

#include "engine/base/callback.h"
#include "engine/widgets/label.h"
#include "growth/innate_skills/innate_skill.h"
#include "ui/kit/effect_slot.h"

// An innate skill in the tree.
class InnateSkillItemData : public Component {
public:
    void SetSkill(const InnateSkill& shown);  // flashes if the skill has risen
    void SetRedPoint(bool isMarked);
    void SetSelect(bool isChosen);
    void ClickItem();

    Ref<Sprite> icon;
    Ref<Label> level, name;
    Ref<Node> redPoint_go, select_go;

    InnateSkill skill;
    Callback<int32_t> clickInnateAction;  // gets the type of the skill

private:
    EffectSlot upEffect{this};
};
