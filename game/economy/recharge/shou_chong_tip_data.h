#pragma once

#include "core/time/slots.h"
#include "engine/widgets/label.h"

// The bubble below the icon of the first recharge. It goes after ten seconds.
class ShouChongTipData : public Component {
public:
    void InitObj();

    Ref<Label> time_lbl;

private:
    void expire();

    CountdownSlot timeLeft{this};
};
