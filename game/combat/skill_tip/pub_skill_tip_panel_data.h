#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

struct SkillTipParam;

// Describes a skill or a buff at its level and at the next one, with what it takes to get there.
class PubSkillTipPanelData : public CustomBehavior {
public:
    enum class ESkillStatus { UnactiveSkill, ActiveSkill, UnactiveBuff, ActiveBuff, MaxLevel };

    void Init(const Value& param) override;  // a SkillTipParam
    void Reset();
    void SetUIStatus(ESkillStatus status);
    void ShowSkillData(int32_t id, int32_t level);
    void ShowBuffData(int32_t id, int32_t level);
    void ShowConditionData();

    void UseClick();
    void MaskClick();
    void CloseClick();

    Ref<Sprite> mask_btn, bg_spr, close_btn, use_btn;
    Ref<Sprite> quality_spr, icon_spr;
    Ref<Label> name_lbl, level_lbl, desc_lbl, nextDesc_lbl;
    Ref<Node> maxLevel_go;
    Ref<Node> condition_tf;
    Ref<Label> title_lbl;
    Ref<Grid> condition_grid;
    Ref<Label> condition1_lbl, condition2_lbl, condition3_lbl;

    static constexpr const char* panelName = "pubskilltippanel";

protected:
    void onCreate() override;

private:
    void showHead(const Text& name, const Text& icon, int32_t level);

    Ref<SkillTipParam> skillTipParam;
};
