#pragma once

#include "core/custom_behavior.h"

// Settings for the server's notices that are marked "<HDTS>", which tell of big events.
class HDTSData : public CustomBehavior {
public:
    static inline int32_t HDTSSeed = -1;
    static inline bool RecPKHDTS = true;  // whether a marked talk is shown as a question
};
