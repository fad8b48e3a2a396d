#pragma once

#include "engine/names.h"
#include "engine/render/particles.h"

// Lets the light of a magic array breathe: it is shown, fades, is gone, and comes back. The array's
// layout lists the parts that fade, and beside each list the full brightness of each part, from 0
// to 255.
class FaZhenAlphaEffect : public Component {
public:
    void ChangeAlpha(float alpha);  // 0 is dark, 1 is the full brightness of each part

    // The systems in startColorArray fade by their start colour, the others by their colours over
    // time.
    List<Ref<ParticleSystem>> startColorArray, particleSystems;
    List<int32_t> maxValueArrayForStartColor, maxValueArray;
    // The first list fades by the first material, the other by the second.
    List<Ref<MeshRenderer>> renderers, renderersMat1;
    List<int32_t> maxValueArrayForRenderer, maxValueArrayForRendererMat1;

    enum State { Hidden, Rising, Shown, Falling };
    int32_t state = Shown;
    float time = 0;  // seconds spent in the present state
    // The length of each state in seconds.
    int32_t timeHide = 5, timeUp = 1, timeShow = 3, timeDown = 1;

protected:
    void onFrame() override;
};
