#pragma once

#include <cstdint>

// The events of marriage, by the ids that barrages, the list of activities and the side panel use.
struct ActivityID {
    static constexpr int32_t ACTIVITY_SAUAN = 14;    // the hot spring
    static constexpr int32_t ACTIVITY_WEDDING = 18;  // the wedding party
};
