#pragma once

#include "core/time/slots.h"

// Lets a card grow out of the button that has this component. While the card is open, the button is
// hidden. A tap beside the card sends the card back into the button.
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
