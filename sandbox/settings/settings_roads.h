#pragma once

#include "sandbox/tour/road.h"

// Every page of the settings; what was chosen holds after the player has left and come back.
struct SettingsRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine openSettings();
    Routine setDisplay();
    Routine setAutoCombat();
    Routine addOfflineTime();
    Routine bindKey();
    Routine comeBack();
};

// A beginner grows: a function is previewed, announced and paid for; the guide to more strength
// leads on, and a big event comes and goes.
struct FunctionsRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine unlockPet();
    Routine claimReward();
    Routine followGuide();
    Routine joinBigEvent();
};
