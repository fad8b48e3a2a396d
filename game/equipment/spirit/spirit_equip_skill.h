#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

struct spirit_equip_skillDB;

// What the tip of a set skill says.
struct SpiritEquipSkillTipParam : Object {
    Text skillName, iconName, skillDesp, attrDesp;
    bool isActived = false;
};

// A skill that enough pieces of a quality give together.
class SpiritEquipSkillItemData : public Component {
public:
    void InitItem(const Ref<spirit_equip_skillDB>& db);
    void SetState(const List<int32_t>& qualityList);  // the qualities of the worn pieces
    void ItemClick();

    Ref<Sprite> buffIcon_spr;
    Ref<Label> buffName_lbl, condition_lbl;

private:
    static Text GetQualityWorld(int32_t quality);
    static Text attributesOf(const spirit_equip_skillDB& skill);

    int32_t needNum = 0, needQuality = 0;
    Ref<SpiritEquipSkillTipParam> tip = make<SpiritEquipSkillTipParam>();
};

class SpiritEquipSkillTipPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a SpiritEquipSkillTipParam
    void BgClick();

    Ref<Sprite> bg_spr;
    Ref<Sprite> icon_spr, state_spr;
    Ref<Label> skillName_lbl, tip_lbl, state_lbl;
};
