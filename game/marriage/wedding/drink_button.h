#pragma once

#include "core/events/event_bus.h"
#include "engine/widgets/widget.h"

namespace WeddingParty {
struct S_C_LeftRankPanel;
}

// Sends the hero to a table of the banquet. After a drink it fills up until he may have the next.
class DrinkButton : public Component, public Listener {
public:
    static constexpr const char* refreshed = "S_C_LeftRankPanelRefresh";  // with the ranking

    void DrinkClick();

    Ref<Sprite> cdTime_spr;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void OnRefreshDrink(const Ref<WeddingParty::S_C_LeftRankPanel>& ranking);
    float secondsLeft() const;

    int32_t weddingKind = 0;  // from 1; 0 until the server has told
    int32_t gap = 1;          // seconds from one drink to the next; news on the way tell fewer
    double nextDrink = 0;
};
