#pragma once

#include "engine/names.h"

// Of meditation, so far only its two requests.
class SittingData : public Object {
public:
    static Ref<SittingData> Instance();

    void GoSitting(bool needAlert);
    void CanelSitting();
};
