#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Toggle;
}

struct ChangedItem;

// The window that decomposes all talismans of the ticked qualities.
class WingLianLingOneKeyFjPanelData : public CustomBehavior {
public:
    void ConfirmClick();
    void ClosePanel();

    List<Ref<Toggle>> qualities;  // the first one is for quality 1
};

// The window that decomposes a single talisman, and shows beforehand what the player gets for it.
class WingFenJiePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // param: the talisman's position
    void ConfirmClick();
    void CancleClick();
    void ClosePanel();

    Ref<Grid> getItem_grid;

protected:
    void onCreate() override;

private:
    void itemChanged(const ChangedItem& change);

    int32_t mPosition = 0;
};
