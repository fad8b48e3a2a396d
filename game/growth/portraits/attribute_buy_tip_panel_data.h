#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

namespace headIcon {
struct S_C_ActHeadIconResult;
}
struct HeadIconParam;

// The dialog in which the player buys a portrait. He wears it at once.
class AttributeBuyTipPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a HeadIconParam
    void BuyClick();
    void CancelClick();

    Ref<Label> contentsLable_lbl;
    Ref<Node> item_tf;

protected:
    void onCreate() override;

private:
    void GetAttributeActiveResult(const Ref<headIcon::S_C_ActHeadIconResult>& result);
    void succeed();
    void tellShortage();

    Ref<HeadIconParam> mParam;
    Text priceName;
    DeedSlot purchase;
};
