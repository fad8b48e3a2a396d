/*
 * Mixes a dark colour with just enough white to reach a least brightness.
 */
#include "engine/widgets/light_ink.h"

namespace engine {

Color LightInk::lightened(Color ink)
{
    constexpr float leastBrightness = 0.52f;
    const float brightness = 0.299f * ink.r + 0.587f * ink.g + 0.114f * ink.b;
    if (brightness >= leastBrightness)
        return ink;
    // The weights add up to 1, so the result is exact: brightness 0.04 needs 0.48 / 0.96 = 0.5
    // white.
    const float white = (leastBrightness - brightness) / (1 - brightness);
    return {std::lerp(ink.r, 1.f, white), std::lerp(ink.g, 1.f, white),
            std::lerp(ink.b, 1.f, white), ink.a};
}

}
