#pragma once

#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

// The bubble below the icon of the first recharge. It disappears after ten seconds.
class ShouChongTipData : public Component {
public:
    void InitObj();

    Ref<Label> time_lbl;
    Ref<Sprite> EffectParent;

private:
    void expire();

    CountdownSlot timeLeft{this};
    EffectSlot weapon{this};
};
