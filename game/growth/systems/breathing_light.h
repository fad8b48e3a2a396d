#pragma once

#include "engine/names.h"
#include "engine/render/particles.h"

// Lets the light of a magic array breathe: it is shown, fades, is gone, and comes back. The array's
// layout lists what fades, and beside each list how bright each thing gets, from 0 to 255.
class FaZhenAlphaEffect : public Component {
public:
    void ChangeAlpha(float alpha);  // 0 none, 1 as bright as each gets

    List<Ref<ParticleSystem>> startColorArray, particleSystems;  // by first colour, by all colours
    List<int32_t> maxValueArrayForStartColor, maxValueArray;
    List<Ref<MeshRenderer>> renderers, renderersMat1;  // by their first material, by their second
    List<int32_t> maxValueArrayForRenderer, maxValueArrayForRendererMat1;

    enum State { Hidden, Rising, Shown, Falling };
    int32_t state = Shown;
    float time = 0;                                                // spent in it
    int32_t timeHide = 5, timeUp = 1, timeShow = 3, timeDown = 1;  // seconds of each

protected:
    void onFrame() override;
};
