#pragma once

#include "core/custom_behavior.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Label;
class Sprite;
}
namespace funcsystem {
struct S_C_SystemSkill;
}
struct ChangedItem;

// The cell of a growth system's skill. It is grey until the skill is learned, and has a red point
// while a passive skill can be learned or raised. It is named after the wings, which had skills
// first.
class WingSkillItemData : public BQBaseData {
public:
    using Skill = Ref<funcsystem::S_C_SystemSkill>;

    // The system (systemID) decides whether its skill can be raised. With 0 the cell never has a
    // red point.
    void SetData(int32_t systemID, const Skill& systemSkill, const Callback<Skill>& callback,
                 bool isShowPhase, bool isUpLevel);
    void OnBgClick();

    Ref<Sprite> itemIcon_sprite;
    Ref<Node> phase_go;
    Ref<Label> phase_label;
    Ref<Node> canUpgrade_go;
    Ref<Sprite> effectSpr;
    Text effectName;

protected:
    void onCreate() override;

private:
    void Process_Item_Change(const ChangedItem& change);
    void CheckCanUpgrade();

    int32_t systemID = 0;
    Skill systemSkill;
    Callback<Skill> callback;
    EffectSlot risen{this};
};
