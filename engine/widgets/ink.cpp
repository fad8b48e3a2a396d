/*
 * Shifts a text colour towards dark or light until it can be read on its ground. inkOn() measures
 * the luminance and hands a colour beyond the ground's limit to darkened() or lightened(), which
 * return either a plain ink or the colour moved by a computed part. Alpha is kept on each path.
 */
#include "engine/widgets/ink.h"

namespace engine {

namespace {

constexpr uint32_t paperInk = 0x633A14, lightInk = 0xFFF3D6;

// Returns how bright a colour looks to the eye, from 0 to 1.
float luminance(Color color)
{
    return 0.2126f * color.r * color.r + 0.7152f * color.g * color.g + 0.0722f * color.b * color.b;
}

Color withAlphaOf(Color from, uint32_t ink)
{
    Color color = Color::fromHex(ink);
    color.a = from.a;
    return color;
}

Color darkened(Color color, float luminance, float wanted)
{
    const float most = std::max({color.r, color.g, color.b});
    const float least = std::min({color.r, color.g, color.b});
    if (most - least < 0.35f * most)
        return withAlphaOf(color, paperInk);
    // Luminance grows with the square of the channels, hence the root. Pure red has 0.2126, so on
    // paper its red becomes sqrt(0.14 / 0.2126) = 0.81.
    const float part = std::sqrt(wanted / luminance);
    return {color.r * part, color.g * part, color.b * part, color.a};
}

Color lightened(Color color, float luminance, float wanted)
{
    // Browns and navies as dark as this count as plain ink.
    constexpr float darkest = 0.08f, navy = 0.5f, bluer = 1.5f;
    // Black counts as brown here, since its equal channels pass both comparisons.
    const bool isBrown = luminance < darkest && color.r >= color.g && color.g >= color.b;
    const bool isNavy = color.b < navy && color.b >= color.g && color.b > bluer * color.r;
    if (isBrown || isNavy)
        return withAlphaOf(color, lightInk);
    const float brightness = std::sqrt(luminance);
    // For a grey this lands on the wanted luminance: 0.09 has brightness 0.3, so white is (0.548 -
    // 0.3) / 0.7 = 0.35.
    const float white = (std::sqrt(wanted) - brightness) / (1 - brightness);
    return {std::lerp(color.r, 1.f, white), std::lerp(color.g, 1.f, white),
            std::lerp(color.b, 1.f, white), color.a};
}

}

Ground groundFor(Color ink)
{
    const float light = luminance(ink);
    return light < 0.2f ? Ground::Paper : light > 0.35f ? Ground::Dark : Ground::Any;
}

// The two limits in here leave a contrast of about 4.5 to 1 with the ground.
Color inkOn(Ground ground, Color color)
{
    constexpr float mostOnPaper = 0.14f, leastOnDark = 0.3f;
    const float light = luminance(color);
    if (ground == Ground::Paper && light > mostOnPaper)
        return darkened(color, light, mostOnPaper);
    if (ground == Ground::Dark && light < leastOnDark)
        return lightened(color, light, leastOnDark);
    return color;
}

}
