#pragma once

#include "core/custom_behavior.h"
#include "growth/talismans/talisman_cells.h"

namespace engine {
class Grid;
}

// The parameter with which WingLingFuSelectPanelData opens.
struct WingLianLingSelectPanelData : Object {
    int32_t selectPos = 0;     // the position of a talisman that isn't offered
    Callback<int32_t> chosen;  // gets the position of the chosen talisman
};

// A row of the picker, with the button that chooses its talisman.
class WingSelectLingFuItemData : public WingLianLingRItemData {
public:
    void SelectClick();

    Callback<> choose;
};

// The picker, a window in which the player chooses a talisman from his bag.
class WingLingFuSelectPanelData : public CustomBehavior {
public:
    static void open(int32_t selectPos, const Callback<int32_t>& chosen);

    void Init(const Value& param) override;
    void MaskCloseClick();

    Ref<Grid> selectItem_grid;
    Ref<WingSelectLingFuItemData> selectItem;
    Ref<Node> none_tf;

protected:
    void onCreate() override;

private:
    void refresh();

    Ref<WingLianLingSelectPanelData> options;
};
