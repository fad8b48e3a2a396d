#pragma once

#include "net/features.h"

// The kinds of repeated task that functions and activities start, as the task list numbers them.
enum class RepeatedTask { Reward = 2, Border = 3, Guild = 4 };

inline void startFirstTask(RepeatedTask kind)
{
    if (const Ref<Object> list = featureInstance("MiniTaskPanelData", "Intance"))
        callFeature(list, "ClickFirstTask", kind);
}
