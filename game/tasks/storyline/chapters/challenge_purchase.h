#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

#include <map>

// The dialog in which the player buys one more challenge. Both the chapter's map and the page of a
// section have it.
class ChallengePurchase : public BQBaseData {
public:
    void Open();
    void RefreshLabel();
    void OnClickBuy();
    void OnClickCancel();

    Ref<Label> tips1, tips2, tips3;  // the price, purchases left, what a higher VIP level allows

protected:
    void onEnable() override;
    void onDisable() override;

private:
    std::map<int32_t, DeedSlot> buying;  // by the number of purchases made before
};
