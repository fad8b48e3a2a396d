#pragma once

#include "core/time/slots.h"

// On a button out of which a card grows. The card hides it, until a tap beside the card sends that
// back into the button:
//
//   attr_btn: {style: smallButton, text: 属性, components: {GrowingCard: {card: attrPanel_tf,
//   outside: attrPanel_tf/attrBg_btn}}}
class GrowingCard : public Component {
public:
    void Open();
    void Close();

    Ref<Node> card, outside;

protected:
    void onCreate() override;

private:
    void move(bool opens);

    RoutineSlot movement{this};
};
