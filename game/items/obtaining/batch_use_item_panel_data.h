#pragma once

#include "core/events/event_bus.h"

namespace InterMsg {
struct InterItem;
}
namespace engine {
class Label;
}
struct itemdefDB;

// Asks how many of an item to use. Whoever opens "batchuseitempanel" fills it in his callback.
class BatchUseItemPanelData : public Component, public Listener {
public:
    void SetInfo(int32_t pos, const Ref<InterMsg::InterItem>& item);  // uses them itself
    void SetInfo(int32_t typeID, int32_t useMaxNum, const Callback<int32_t>& usebtnFunc);

    void AddClick();
    void LessClick();
    void MaxClick();
    void NumInputClick();
    void UseClick();
    void CancelClick();

    Ref<Node> bgParent_tf, itemParent_tf, numInput_btn;
    Ref<Label> name_lbl, num_lbl;

    int32_t mPostion = -1, mTypeID = 0;
    Ref<InterMsg::InterItem> mItem;
    Callback<int32_t> useBtnFunc;
    int32_t maxNum = 0, curNum = 0;

protected:
    void onCreate() override;

private:
    void fill(const Ref<itemdefDB>& row, int32_t most);
    void choose(int32_t count);
};
