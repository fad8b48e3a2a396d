#pragma once

#include "engine/names.h"

// How long the player stays a VIP, in seconds.
class VIPData : public Component {
public:
    static int32_t timeLeft();  // of what was granted, now

    static inline int32_t VIPTIME = 0;       // left; 0 or less for none
    static inline int32_t VIPTIMELIMIT = 0;  // granted
};
