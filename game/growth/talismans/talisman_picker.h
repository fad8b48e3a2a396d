#pragma once

#include "core/custom_behavior.h"
#include "growth/talismans/talisman_cells.h"

namespace engine {
class Grid;
}

// What the picker is opened with.
struct WingLianLingSelectPanelData : Object {
    int32_t selectPos = 0;     // this talisman isn't offered
    Callback<int32_t> chosen;  // hears the position of the one that was taken
};

// One talisman to choose.
class WingSelectLingFuItemData : public WingLianLingRItemData {
public:
    void SelectClick();

    Callback<> choose;
};

// Offers the talismans of the bag.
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
