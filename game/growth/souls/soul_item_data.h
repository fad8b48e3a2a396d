#pragma once

#include "core/time/slots.h"
#include "engine/widgets/label.h"

namespace funcsystem {
struct SoulDiscountNode;
}

// A soul's row; so far only that of a discount, on the main screen.
class SoulItemData : public Component {
public:
    void SetDiscountData(const Ref<funcsystem::SoulDiscountNode>& discount);

    Ref<Label> discount_lbl, time_lbl;

private:
    CountdownSlot timeLeft{this};
};
