#pragma once

#include "engine/names.h"

// Sizes of icons and what surrounds them, in interface units.
struct UISize {
    static constexpr int32_t ICON_SIZE = 62;
    static constexpr int32_t ICON_BG_SIZE = 68;
    static constexpr int32_t ICON_EFFECT_SIZE = 80;
    static constexpr int32_t HEADICON_SIZE = 62;
    static constexpr int32_t HEADICON_BG_SIZE = 80;
};

// Scales its node by the zoom that the player has chosen for the interface.
class AutoAdjustScaleOnEnable : public Component {
public:
    void AdjustScreen();

protected:
    void onEnable() override;
};

class WindowSizeChange : public Component {};
