#pragma once

#include "engine/names.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}

// What a threshold limits. The key of its setting is the number of the category plus 1.
enum class EquipShopCategory {
    Phase = 1,
    Quality,
    Star,
    PhaseSpiritEquip,
    PetMaterial,
    Awakening,
    GodPowerEquip,
};
int32_t settingKeyOf(EquipShopCategory category);
inline constexpr int32_t noThreshold = -1;

// One value in the list of a ThresholdSelector. A tap posts "EquipShopLogic_CLICK_SELECT_ITEM".
class EquipShopSettingItemData : public Component {
public:
    void SetData(EquipShopCategory ofCategory, int32_t value);
    void SetBgSize(bool isRecycle);
    void Reset();
    void BgClick();

    Ref<Sprite> bg_btn;
    Ref<Label> name_lbl;
    EquipShopCategory category = EquipShopCategory::Phase;
    int32_t level = noThreshold;
};

// Shows up to which phase, quality or number of stars items are chosen automatically, and drops
// down a list of other values. The pages for decomposing and for recycling have several of them.
class ThresholdSelector : public Component {
public:
    // Reads the range of the category. With `offersNone` the list ends with a row for no threshold.
    void setUp(EquipShopCategory ofCategory, bool offersNone);
    void show(int32_t value);

    void open();
    void close();

    EquipShopCategory category = EquipShopCategory::Phase;
    Ref<Label> value_lbl;
    Ref<Sprite> arrow_spr;
    Ref<Node> selector_go;
    Ref<ScrollView> item_sv;
    Ref<Grid> item_grid;
    Ref<EquipShopSettingItemData> equipShopSettingItem_blueprint;

private:
    void fitPaper();

    List<int32_t> values;  // the highest first
};
