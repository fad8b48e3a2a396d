#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
namespace Mount {
struct attrKeyValue;
struct S_C_MountData;
}
class MountSkillItemData;
class PubPowerData;

// A row for an attribute of a mount: its value, how much it grows with each level, and what share
// of it the rider gets.
class MountAttributeRow : public Component {
public:
    Ref<Label> type_lbl, attriNum_lbl, up_lbl, rateNum_lbl;
};

// The level, power, attributes, stars and skills of a mount, the player's own or another's.
class MountSheet : public BQBaseData {
public:
    static constexpr int32_t skillSlots = 5;

    void show(const Mount::S_C_MountData& mount, bool isOwn);
    void SetPower(int64_t power);
    void offerSkill(int32_t slot);  // marks a slot where the mount could learn a skill

    Ref<Node> power_tf;
    Ref<Label> lv_lbl, speed_lbl, blood_lbl;
    Ref<Grid> attribute_grid, skill_tf, growth_grid;
    Ref<MountAttributeRow> attribute_pref;
    Ref<MountSkillItemData> MountSkillItem_pref;
    List<Ref<Sprite>> rateStar_tf, growUpStar_tf;

private:
    void showAttributes(const Mount::S_C_MountData& mount);
    void showStars(const Mount::S_C_MountData& mount);

    Ref<PubPowerData> mPubPowerData;
};

// Lights as many of the stars as the mount's conversion rates are worth.
void showRateStars(const List<Ref<Sprite>>& stars, const List<Ref<Mount::attrKeyValue>>& rates);
