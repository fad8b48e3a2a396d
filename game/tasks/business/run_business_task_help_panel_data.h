#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// Asks the player whether he will load goods for another player's run, and shows what he earns by
// it.
class RunBusinessTaskHelpPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the server's terms
    void UseClick();
    void ClickClose();

    Ref<Label> title, content_lbl;
    Ref<Grid> itemsParent_grid;

private:
    void Fresh();

    int32_t mTaskId = 0;  // the key of the task's row
    int32_t mAidCnt = 0;
    Text helpRoleId;
};
