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

// One of a talisman's two auxiliary attributes, which can be marked.
class FusedAttribute : public Component {
public:
    void show(const LianLingItemData& talisman, int32_t place);
    void MarkClick();

    Ref<Label> name_lbl;
    Ref<Sprite> guaIcon_spr, mark_btn;
    Callback<> marked;
};

// Fuses a talisman of the bag into another one, which takes an attribute from it. One of its own
// can be locked, which costs more.
class WingLingFuRhPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;          // the position of the talisman that stays
    void AddIconBgClick();                           // offers those of the bag,
    void SelectLingFuRefreshShow(int32_t position);  // of which this one was taken
    void AutoBuyGouClick();
    void RongHeClick();
    void HelpClick();
    void ClosePanel();

    Ref<WingLianLingRItemData> item1, item2;
    Ref<Node> addIconBg_btn;
    Ref<Label> nameItem2_lbl;  // while the other one is missing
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
    int32_t locked = 0, taken = 0;  // attributes, from 1; 0: none
};
