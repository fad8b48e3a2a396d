#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
namespace Wing {
struct S_C_SpiritSymbolFusionTransform;
}
class WingCost;
struct ChangedItem;
class WingLianLingRItemData;

// The window that remodels a talisman: it then makes a chain with another trigram, or wants another
// type of talisman there.
class WingLingFuGzPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // param: the talisman's position
    void GaiZaoClick();
    void HelpClick();
    void ClosePanel();

    Ref<WingLianLingRItemData> item1;
    Ref<Label> activeCondition1_lbl, activeCondition2_lbl;
    Ref<Sprite> guaIcon_spr;
    Ref<WingCost> material;
    Ref<Sprite> costIcon2_spr;  // the money that remodelling costs beside the material
    Ref<TextureWidget> costIcon2_tex;
    Ref<Label> costNum2_lbl;

protected:
    void onCreate() override;

private:
    void OperateBackRefresh(const Ref<Wing::S_C_SpiritSymbolFusionTransform>& result);
    void itemChanged(const ChangedItem& change);
    void refresh();

    int32_t mPosition = 0;
};
