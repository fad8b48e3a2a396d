#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// Asks the player to become a VIP, where a feature would need it.
class BuyVIPPanel : public Component {
public:
    void Init(int32_t state);  // 1 or 2, each with its own words
    void Click();              // to the recharge window, or a word on what that takes
    void Cancel();

    static Ref<BuyVIPPanel> Instance;

    Ref<Label> mLabel, mButtonFont;
    Ref<Node> mVIP;

private:
    bool isRefused = false;  // he has too little, and the button only closes
};
