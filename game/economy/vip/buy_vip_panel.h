#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// Asks the player to become a VIP when he uses something that is free for VIPs.
class BuyVIPPanel : public Component {
public:
    void Init(int32_t state);  // 1 or 2 chooses the question
    void Click();  // opens the recharge window, or says how many diamonds are needed for that
    void Cancel();

    static Ref<BuyVIPPanel> Instance;

    Ref<Label> mLabel, mButtonFont;
    Ref<Node> mVIP;

private:
    bool isRefused = false;  // the player has too few diamonds, so the button only closes the panel
};
