#pragma once

#include "engine/names.h"

namespace engine {
class Label;
}

// Measures the frame rate. While the game runs too slowly it takes effects away, and after a while
// one figure after the other.
class FPSDisplayer : public Component {
public:
    Ref<Label> _fpsText;          // shows the rate in demo builds
    float updateInterval = 0.5f;  // seconds of a measurement

    static inline bool lowFPS = false;  // hidden figures stay hidden meanwhile

protected:
    void onFrame() override;

private:
    void showRate(float rate);
    void ranSlowly(float seconds);
    void ranFast(float seconds);

    // The running measurement.
    float accum = 0;  // the sum of its frames' rates
    int32_t frames = 0;
    float timeleft = 0;

    // Seconds of slow and of fast measurements in a row.
    float checkFPSLowTime = 0, checkFPSHighTime = 0;
};
