#pragma once

#include "engine/names.h"

struct MapBlockItemData;

// The ground of the map on show.
class DisplayGround : public Component {
public:
    static inline List<int32_t> mBlockKeyList;  // of the barriers that the server has opened
    static inline List<Ref<MapBlockItemData>> mBlockList;  // all barriers
};
