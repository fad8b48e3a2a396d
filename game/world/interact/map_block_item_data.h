#pragma once

#include "engine/names.h"

// A barrier on the map. Its node is named after the key that opens it.
class MapBlockItemData : public Component {
public:
    void InitData(int32_t length);
    void ShowBlock(bool isClosed);

    Ref<Node> m_animationBlock;
};
