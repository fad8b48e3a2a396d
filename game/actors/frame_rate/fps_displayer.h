#pragma once

#include "engine/names.h"

class Player3D;

namespace engine {
class Label;
}

// Measures the frame rate. While the game runs too slowly, it hides effects, and after a while one
// figure after the other. They come back when the game runs faster.
class FPSDisplayer : public Component {
public:
    Ref<Label> _fpsText;          // shows the rate in demo builds
    float updateInterval = 0.5f;  // seconds of a measurement

    static inline bool lowFPS = false;  // the game runs slowly, so hidden figures stay hidden
    // The figures to be shown when the game runs faster.
    static inline List<Ref<Player3D>> hidden;

protected:
    void onFrame() override;

private:
    void showRate(float rate);
    void ranSlowly(float seconds);
    void ranFast(float seconds);
    void hideOneFigure();
    void showHiddenFigures();

    // The running measurement.
    float accum = 0;  // the sum of its frames' rates
    int32_t frames = 0;
    float timeleft = 0;

    // Seconds of slow and of fast measurements in a row.
    float checkFPSLowTime = 0, checkFPSHighTime = 0;
};
