#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Toggle;
}

struct ChangedItem;

// Decomposes all talismans of the ticked qualities.
class WingLianLingOneKeyFjPanelData : public CustomBehavior {
public:
    void ConfirmClick();
    void ClosePanel();

    List<Ref<Toggle>> qualities;  // from 1 on
};

// Decomposes one, and shows beforehand what that gives.
class WingFenJiePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // its position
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
