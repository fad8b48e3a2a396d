#pragma once

#include "core/custom_behavior.h"

// What the server's notices marked "<HDTS>" go by.
class HDTSData : public CustomBehavior {
public:
    static inline int32_t HDTSSeed = -1;
    static inline bool RecPKHDTS = true;  // a marked talk becomes a question
};
