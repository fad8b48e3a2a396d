#pragma once

#include "core/time/slots.h"
#include "engine/names.h"
#include "engine/scene/node.h"

namespace engine {
class Label;
}

// Shows below the little map how long the offer of the first recharge lasts.
class FirstChargeTimerPanelData : public Component {
public:
    void InitData(int32_t _timer);  // seconds

    Ref<Label> timer_lbl;

private:
    CountdownSlot count{this};
};

// A card with the same countdown. It leads to the offer and can be closed.
class FirstChargePopupPanelData : public FirstChargeTimerPanelData {
public:
    void ShowPanel();
    void CloseClick();
    void BgClick();

    Ref<Node> Icon_spr;

private:
    RoutineSlot shaking{this};
};
