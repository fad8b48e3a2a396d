#pragma once

#include "engine/names.h"

// The camps of the battles between servers, as team ids.
struct Player3DData {
    static constexpr int32_t CROSS_SERVER_TEAMID_MO = 100000001;
    static constexpr int32_t CROSS_SERVER_TEAMID_YAO = 100000002;
    static constexpr int32_t CROSS_SERVER_TEAMID_SHENG = 100000003;
    static constexpr int32_t CROSS_SERVER_TEAMID_SHEN = 100000004;
};

// Stands on a body that shows an effect when it dies.
class Player3DDieEffect : public Component {
public:
    Ref<Node> dieEffect;  // hidden until the figure dies
};
