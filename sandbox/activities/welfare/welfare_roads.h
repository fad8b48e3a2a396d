#pragma once

#include "sandbox/tour/road.h"

// The player claims gifts for his days in the game, for signing in, and for levels. Then a new day
// begins, and the open window shows it.
struct WelfareGiftsRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine takeDayGift();
    Routine signIn();
    Routine takeLevelGift();
    Routine seeTheNextDay();
};

// On his first day, a new player finds a gift on each page, and has missed nothing.
struct FirstWelfareRoad : sandbox::Road {
    Routine travel() override;
};

// A gift for the time online can be claimed, in the window and on the main screen.
struct OnlineRewardsRoad : sandbox::Road {
    Routine travel() override;
};

// The player gets back what he has missed: one activity for silver, and then all others for
// diamonds.
struct FindBackRoad : sandbox::Road {
    Routine travel() override;
};

struct GiftCodeRoad : sandbox::Road {
    Routine travel() override;
};
