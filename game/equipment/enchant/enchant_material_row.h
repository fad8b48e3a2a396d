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
    void SetInfo(const DBVector3& entry, int32_t index);  // its number in the table's row, from 1
    void MaterialClick();

    bool isHeld() const;  // as many as an attempt takes

    Ref<Node> item_tf;
    Ref<Label> rate_lbl;
    Text effectName;                       // when it is spent
    int32_t mItemID = 0, mNeedNum = 0;     // of one attempt
    int32_t mSuccessRate = 0, mIndex = 0;  // the rate in hundredths of a percent

protected:
    void onCreate() override;

private:
    void OnRequestFuMo(int32_t spentIndex);
    void showTip();

    Ref<PubItemInitData> initData;
};
