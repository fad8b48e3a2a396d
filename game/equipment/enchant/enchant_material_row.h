#pragma once

#include "core/events/event_bus.h"
#include "engine/names.h"

namespace engine {
class Label;
}
class PubItemInitData;
struct DBVector3;

// One of the materials that an enchantment may take, with its chance.
class EquipGemEnchantMaterialData : public Component, public Listener {
public:
    // The index is the number of the entry in the table's row, counted from 1.
    void SetInfo(const DBVector3& entry, int32_t index);
    void MaterialClick();

    bool isHeld() const;  // whether the bag holds as many as an attempt takes

    Ref<Node> item_tf;
    Ref<Label> rate_lbl;
    Text effectName;                       // the effect that plays when the material is spent
    int32_t mItemID = 0, mNeedNum = 0;     // the item and the count that one attempt takes
    int32_t mSuccessRate = 0, mIndex = 0;  // the rate in hundredths of a percent

protected:
    void onCreate() override;

private:
    void OnRequestFuMo(int32_t spentIndex);
    void showTip();

    Ref<PubItemInitData> initData;
};
