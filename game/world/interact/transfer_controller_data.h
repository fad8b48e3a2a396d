#pragma once

#include "core/custom_behavior.h"
#include "ui/panels/view_logic.h"

// A menu of destinations. A button's name is "word_target"; the target becomes a task link.
class TransferControllerData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // 0 when an NPC offers it, 1 when an item does
    void ClickToFly(const Ref<Node>& button);

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    void tell(EventId id, const Value& param);
};

namespace LogicLibrary {

class TransferControllerLogic : public ViewLogic<TransferControllerData> {
public:
    TransferControllerLogic();
    void Init(const ValueMap& event);
    void ClickToFly(const ValueMap& event);
    void Close();

private:
    void bind() override;
    void OnDestroy();
    Text linkPrefix() const;

    int32_t mState = -1;
};

}

// What a transfer costs, and what it leads to for each job.
struct TransferSystem : Object {
    explicit TransferSystem(const Value& json);

    int32_t id = 0;
    int32_t need_item_id = 0, need_item_num = 0;
    int32_t warrior_id = 0, wizard_id = 0, archer_id = 0, taoist_id = 0;
};
