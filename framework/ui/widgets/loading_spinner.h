#pragma once

#include "engine/names.h"

// A picture that turns while the player waits.
class BQLoading : public Component {
public:
    int32_t depth = 0;  // the depth of the picture, if the node has none yet
    Vec3 v3{0, 0, -8};  // degrees for each step

protected:
    void onCreate() override;
    void onFrame() override;

private:
    float time = 0;
};
