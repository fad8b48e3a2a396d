#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class Sprite;
}
namespace Wing {
struct S_C_SpiritSymbolFusionTransform;
}
class WingCost;
struct ChangedItem;
class WingLianLingRItemData;
struct LianLingItemData;

// A row with one of a talisman's two auxiliary attributes, which the player can mark.
class FusedAttribute : public Component {
public:
    void show(const LianLingItemData& talisman, int32_t place);
    void MarkClick();

    Ref<Label> name_lbl;
    Ref<Sprite> guaIcon_spr, mark_btn;
    Callback<> marked;
};

// The window that fuses a talisman of the bag into another talisman. The other talisman gets one of
// its attributes. The player can lock an attribute that must not be replaced, which costs more.
class WingLingFuRhPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // param: the position of the talisman that stays
    void AddIconBgClick();                   // opens the choice of talismans from the bag
    void SelectLingFuRefreshShow(int32_t position);  // takes the chosen talisman as material
    void AutoBuyGouClick();
    void RongHeClick();
    void HelpClick();
    void ClosePanel();

    Ref<WingLianLingRItemData> item1, item2;
    Ref<Node> addIconBg_btn;
    Ref<Label> nameItem2_lbl;  // shown while the second talisman is missing
    List<Ref<FusedAttribute>> own, offered;
    Ref<WingCost> fusionCost, lockCost;

protected:
    void onCreate() override;

private:
    void OperateBackRefresh(const Ref<Wing::S_C_SpiritSymbolFusionTransform>& result);
    void itemChanged(const ChangedItem& change);
    void lock(int32_t attribute);
    void take(int32_t attribute);
    void readTarget();
    void showTarget();
    void showMaterial();
    void forgetMaterial();
    void showMarks();

    int32_t mPosition = 0;
    Ref<LianLingItemData> target, material;
    int32_t locked = 0, taken = 0;  // the marked attributes, counted from 1; 0 for none
};
