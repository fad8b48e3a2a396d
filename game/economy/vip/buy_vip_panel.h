#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// Asks the player to become a VIP, or to renew that, when he needs a privilege of the VIPs.
class BuyVIPPanel : public Component {
public:
    void Init(int32_t state);  // 1 to become a VIP, 2 to renew
    void Click();  // opens the recharge window, or says how many diamonds are needed for that
    void Cancel();

    static Ref<BuyVIPPanel> Instance;

    Ref<Label> mLabel, mButtonFont;
    Ref<Node> mVIP;

private:
    bool isRefused = false;  // the player has too few diamonds, so the button only closes the panel
};
