#pragma once

#include "core/time/slots.h"

class Cutscene;

// The couple's bows before heaven and earth, for all guests to see.
class WeddingCeremony : public Object {
public:
    // `done` runs when it is over, also where it can't be shown.
    void StartWeddingTasklet(const Callback<>& done);
    void StopPlayWedding();  // without `done`

private:
    Routine WaitForPlay();
    void StopPlay();

    Ref<Cutscene> cutscene;  // while one is to be played
    bool isPlaying = false;
    RoutineSlot WeddingTasklet{this};
    Callback<> onPlayWeddingDone;
};
