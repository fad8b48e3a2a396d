#pragma once

#include "core/events/event_bus.h"
#include "engine/widgets/widget.h"

namespace WeddingParty {
struct S_C_LeftRankPanel;
}

// Sends the hero to a table of the banquet. After a drink, a shade covers the button until he may
// have the next one.
class DrinkButton : public Component, public Listener {
public:
    // The event's parameter is the ranking of the guests.
    static constexpr const char* refreshed = "S_C_LeftRankPanelRefresh";

    void DrinkClick();

    Ref<Sprite> cdTime_spr;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void OnRefreshDrink(const Ref<WeddingParty::S_C_LeftRankPanel>& ranking);
    float secondsLeft() const;

    int32_t weddingKind = 0;  // counted from 1; 0 until the server has told it
    int32_t gap = 1;          // seconds between two drinks; while he waits, the server tells fewer
    double nextDrink = 0;
};
