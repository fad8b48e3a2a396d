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

// An attribute of a mount: how much of it grows with each level, and how much of that the rider
// gets.
class MountAttributeRow : public Component {
public:
    Ref<Label> type_lbl, attriNum_lbl, up_lbl, rateNum_lbl;
};

// What a mount can do, the player's own or another's.
class MountSheet : public BQBaseData {
public:
    static constexpr int32_t skillSlots = 5;

    void show(const Mount::S_C_MountData& mount, bool isOwn);
    void SetPower(int64_t power);
    void offerSkill(int32_t slot);  // one could be learned there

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

// As many of the stars as the mount's conversion rates deserve.
void showRateStars(const List<Ref<Sprite>>& stars, const List<Ref<Mount::attrKeyValue>>& rates);
