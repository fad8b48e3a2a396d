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

// The cell of a growth system's skill: grey until it is learned, and marked while a passive one can
// be learned or raised. It began with the wings.
class WingSkillItemData : public BQBaseData {
public:
    using Skill = Ref<funcsystem::S_C_SystemSkill>;

    // The system, 0 for none, says whether it can be raised.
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
