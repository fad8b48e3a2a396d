#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

// A bubble beside the slot of a mount's or a beauty's skill. Global::OpenSkillTips opens it.
class SkillTipsData : public CustomBehavior {
public:
    static constexpr const char* panelName = "skilltips";

    void Init(const Value& param) override;
    // If an item has the id `_skillId`, the item gives the name, the description and the icon.
    // `_skillCount` is the slot.
    void SetPanel(int32_t _skillId, int32_t _lv, const Value& _value, int32_t _skillType,
                  int32_t _skillCount, const Text& _skillName, const Text& _skillDesc);
    void MaskCloseClick();

    Ref<Node> mObj_go;
    Ref<TextureWidget> skillIcon_tex;
    Ref<Label> skillName_lbl, skillLv_lbl, skillDes_lbl;
};

enum class CommonSkillType { Skill, Buff };

struct CommonSkillTipsData : Object {
    CommonSkillType skillType = CommonSkillType::Skill;
    int32_t skillTypeID = 0;  // the id of the skill or the buff
    int32_t skillLevel = 0;
};

// Describes one level of a skill or a buff.
class CommonSkillDescPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a CommonSkillTipsData
    void CloseClick();

    Ref<Sprite> skillIcon_spr;
    Ref<Label> skillName_lbl, skillDes_lbl;

private:
    void show(const Text& name, const Text& description, const Text& icon);
};
