#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "protocol/records/skill.h"

struct pet_skillDB;

// A skill of a pet, or a buff that the pet gives. It is grey until it is active, and a tap opens
// its tip.
class PetSkillItemData : public Component {
public:
    void SetData(const Ref<pet_skillDB>& row, int32_t level, int32_t petQuality, bool isActive);
    void BgClick();

    Ref<Sprite> quality_spr, icon_spr;
    Ref<Label> name_lbl, level_lbl;

private:
    Ref<pet_skillDB> petSkillDB;
    int32_t skillLevel = 0;
    InterMsg::InterSkill::ESkillType skillType = {};
};
