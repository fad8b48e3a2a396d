#pragma once

#include "engine/names.h"

// Offers a flight while the hero walks a long way. Template "FlyShoe/FlyButton".
class FlyShoeButton : public Component {
public:
    void ShowFlyButton();
    void HideFlyButton();

    static Ref<FlyShoeButton> Instance;

protected:
    void onCreate() override;
};
