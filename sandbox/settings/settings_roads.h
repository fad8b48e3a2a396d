#pragma once

#include "sandbox/tour/road.h"

// The player changes something on every page of the settings. He leaves, comes back, and finds his
// choices kept.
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

// A beginner sees the preview of a function, opens the function, and claims its reward. Then he
// follows the guide to more strength, and a big event begins and ends.
struct FunctionsRoad : sandbox::Road {
    Routine travel() override;

private:
    Routine unlockPet();
    Routine claimReward();
    Routine followGuide();
    Routine joinBigEvent();
};
