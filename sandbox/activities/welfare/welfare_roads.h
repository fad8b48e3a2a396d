#pragma once

#include "sandbox/tour/road.h"

// The daily gifts: for days, for signing in, for levels. Then a new day comes, and the open window
// shows it.
struct WelfareGiftsRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine takeDayGift();
    Routine signIn();
    Routine takeLevelGift();
    Routine seeTheNextDay();
};

// The first day of a new player: a gift on each page, and nothing missed.
struct FirstWelfareRoad : sandbox::Road {
    Routine travel() override;
};

// A gift for time online comes due, on the main screen and in the window.
struct OnlineRewardsRoad : sandbox::Road {
    Routine travel() override;
};

// What was missed: one activity for silver, the others for diamonds, until nothing is left.
struct FindBackRoad : sandbox::Road {
    Routine travel() override;
};

struct GiftCodeRoad : sandbox::Road {
    Routine travel() override;
};
