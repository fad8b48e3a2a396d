#pragma once

#include "engine/base/callback.h"
#include "items/chosen_piece.h"

class CountPicker;
namespace InterMsg {
struct InterItem;
}
namespace engine {
class Label;
}
struct itemdefDB;

// Asks the player how many of an item he wants to use. Features open "batchuseitempanel" and call
// SetInfo in the callback.
class BatchUseItemPanelData : public Component {
public:
    // For an item of the bag, which this panel uses itself.
    void SetInfo(int32_t pos, const Ref<InterMsg::InterItem>& item);
    void SetInfo(int32_t typeID, int32_t useMaxNum, const Callback<int32_t>& usebtnFunc);

    void UseClick();
    void CancelClick();

    Ref<Node> bgParent_tf, itemParent_tf;
    Ref<Label> name_lbl;
    Ref<CountPicker> number;

    int32_t mTypeID = 0;
    ChosenPiece mItem;
    Callback<int32_t> useBtnFunc;

protected:
    void onCreate() override;

private:
    void fill(const Ref<itemdefDB>& row, int32_t most);
};
