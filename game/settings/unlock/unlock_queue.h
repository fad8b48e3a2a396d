#pragma once

#include "core/model_manager.h"
#include "core/time/slots.h"

struct UnlockParam;

// The announcements that wait until the unlock panel is free.
class UnlockQueue : public ModelBase {
public:
    void add(const Ref<UnlockParam>& param);
    void Dipsose() override;

private:
    Routine announceAll();

    List<Ref<UnlockParam>> waiting;
    RoutineSlot announcing{this};
};
