#pragma once

#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

class SkillPanel3DData;
struct skilldefDB;

// One skill on the skill page.
class SkillPanelItem3DData : public Component {
public:
    void Init(const Ref<SkillPanel3DData>& page, int32_t skill);
    void Fresh();
    void ClickSkill();

    bool IsLock() const;  // whether the skill isn't learnt
    bool IsMaxLevel() const;
    int32_t GetSkillID() const;

    Ref<Sprite> effectParent_tf, sprite_icon;
    Ref<Label> label_skillLevel, label_skillName;
    Ref<Sprite> redPoint;
    Ref<skilldefDB> skillDefDB;  // of the level that is shown, or none

private:
    bool canRise() const;

    Ref<SkillPanel3DData> panelData;
    int32_t skillId = 0;
    int32_t saveLevel = -1;
    bool isLock = false;
    EffectSlot upEffect{this};
};
