#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace InterMsg {
struct InterTask;
}

// Asks the player whether to pay for all guild tasks that are left, and shows what they bring.
class UnionTaskRewardPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // `param` is the task under way
    void ConfirmClick();
    void CancelClick();

    Ref<Label> moneyNum_lbl;
    Ref<Grid> item_grid;

private:
    Ref<InterMsg::InterTask> currentTask;
};
