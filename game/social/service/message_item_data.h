/*
 * Holds a support ticket and the row that shows it, with the row's widgets apart from the logic
 * that fills them.
 */
#pragma once

#include "core/custom_behavior.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Label;
class Sprite;
}
class CustomerServicePanelData;

// A ticket to the support.
struct EmailItemParam : Object {
    static constexpr int32_t waiting = 1, answered = 2;

    Text id, title, content, reply;
    // time counts seconds since 1970.
    int32_t type = 0, time = 0, status = 0;
};

// A row of the list of tickets.
class MessageItemData : public BQBaseData {
public:
    // The row must already be in target's ItemList.
    void SetData(int32_t index, const Ref<CustomerServicePanelData>& target,
                 const Ref<EmailItemParam>& ticket);
    void SeletItem();

    Ref<Node> Effect;  // shown while the row is the chosen one
    Ref<Sprite> State_Icon;
    Ref<Label> state_lbl, Date, Text;
    // The type needs its namespace, because the label named Text hides it here. DeleteItem finds
    // the row by this id.
    engine::Text mId;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class MessageItemLogic : public ViewLogic<MessageItemData> {
public:
    MessageItemLogic();

    void SetData(const ValueMap& given);
    void SeletItem();

private:
    void bind() override;
    void OnDestroy();

    Ref<CustomerServicePanelData> mTarget;
    Ref<EmailItemParam> ticket;
};

}
