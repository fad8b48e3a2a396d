#pragma once

#include "core/time/slots.h"

class Cutscene;

// The couple's bows before heaven and earth, for all guests to see.
class WeddingCeremony : public Object {
public:
    // Calls `done` when the ceremony is over, also if it can't be shown.
    void StartWeddingTasklet(const Callback<>& done);
    void StopPlayWedding();  // doesn't call `done`

private:
    Routine WaitForPlay();
    void StopPlay();

    Ref<Cutscene> cutscene;  // none unless a ceremony is to be played
    bool isPlaying = false;
    RoutineSlot WeddingTasklet{this};
    Callback<> onPlayWeddingDone;
};
