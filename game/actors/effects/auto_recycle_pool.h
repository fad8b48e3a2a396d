#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// Gives its node back to a pool after a while.
class AutoRecyclePool : public Component {
public:
    void SetAutoRecycle(const Text& pool, float delay, const Callback<>& recycled = {});
    void Recycle();

    float delayRecycleTime = 1;  // seconds
    Text poolName;
    Callback<> recyComepleCallback;

protected:
    void onDisable() override;
};
