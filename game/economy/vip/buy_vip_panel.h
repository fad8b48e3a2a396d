#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// Asks the player to become a VIP.
class BuyVIPPanel : public Component {
public:
    void Init(int32_t state);  // 1 or 2, each with its own words

    static Ref<BuyVIPPanel> Instance;

    Ref<Label> tips_lbl;
};
