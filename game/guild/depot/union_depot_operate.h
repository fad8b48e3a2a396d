#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "items/chosen_piece.h"
#include "ui/kit/count_picker.h"

namespace InterMsg {
struct InterItem;
}

// Asks how many of an item to put into the guild's depot or to take out of it, and tells the points
// for them.
class UnionDepotOperatePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // {"type": UnionBagItemData::OperateType, "interItem"}
    void OperateClick();
    void Close();

    Ref<Label> title, operate_lbl;
    Ref<Label> itemName_lbl, countName_lbl, price_lbl;
    Ref<Node> item_tf;
    Ref<CountPicker> number;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    bool isThere() const;
    void offerCount();
    void ShowTotalPrice(int32_t count);

    int32_t operateType = 0;
    Ref<InterMsg::InterItem> currentItem;
    ChosenPiece chosen;
    int32_t singlePrice = 1;
};
