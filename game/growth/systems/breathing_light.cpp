/*
 * Runs an endless cycle of four states and fades particle systems and materials while the light
 * rises or falls. onFrame measures the time in the present state and passes a share from 0 to 1 to
 * ChangeAlpha. The two resting states set no brightness; they keep what the state before them
 * left.
 */
#include "growth/systems/breathing_light.h"

#include "engine/base/clock.h"

// Fades each part that still exists. "most" holds the full brightness of each, from 0 to 255.
template<class T, class Fade>
static void fadeAll(const List<Ref<T>>& parts, const List<int32_t>& most, float alpha, Fade fade)
{
    // A part without a brightness beside it is left alone. A brightness of 51 at an alpha of 0.5
    // gives 0.1.
    for (int32_t i = 0; i < std::min(parts.size(), most.size()); ++i)
        if (parts[i])
            fade(*parts[i], float(most[i]) / 255 * alpha);
}

// A renderer's materials() are copies of its own, so others with the same material stay bright.
static void fadeMaterial(MeshRenderer& renderer, int32_t place, float alpha)
{
    const List<Ref<Material>> own = renderer.materials();
    if (place >= own.size() || !own[place])
        return;
    Color tint = own[place]->color("_TintColor");
    tint.a = alpha;
    own[place]->setColor("_TintColor", tint);
}

void FaZhenAlphaEffect::ChangeAlpha(float alpha)
{
    fadeAll(startColorArray, maxValueArrayForStartColor, alpha,
            [](ParticleSystem& system, float own) { system.startColor.a = own; });
    fadeAll(particleSystems, maxValueArray, alpha, [](ParticleSystem& system, float own) {
        // The single key replaces the former alpha keys, so a particle has the same alpha for its
        // whole life.
        system.colors.alphas = {{Color(1, 1, 1, own), 1}};
    });
    fadeAll(renderers, maxValueArrayForRenderer, alpha,
            [](MeshRenderer& renderer, float own) { fadeMaterial(renderer, 0, own); });
    fadeAll(renderersMat1, maxValueArrayForRendererMat1, alpha,
            [](MeshRenderer& renderer, float own) { fadeMaterial(renderer, 1, own); });
}

void FaZhenAlphaEffect::onFrame()
{
    // The order must match the enum State, whose value is the index.
    const int32_t lengths[] = {timeHide, timeUp, timeShow, timeDown};
    if (state < Hidden || state > Falling)
        return;
    time += Clock::frameTime();
    const auto length = float(lengths[state]);
    const bool isOver = time > length;
    // A finished state counts as exactly 1, so the fade ends at full brightness or at 0 however
    // long the last frame was. The lower limit prevents a division by zero for a length of 0.
    const float share = isOver ? 1 : time / std::max(length, 0.001f);
    if (state == Rising)
        ChangeAlpha(share);
    else if (state == Falling)
        ChangeAlpha(1 - share);
    if (!isOver)
        return;
    time = 0;
    state = (state + 1) % 4;
}
