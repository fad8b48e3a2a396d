#include "engine/render/surroundings.h"

namespace engine {

// The next map may be there before the last one has gone.
static const Atmosphere* ruling = nullptr;

Surroundings& surroundings()
{
    static Surroundings present;
    return present;
}

void Atmosphere::onEnable()
{
    ruling = this;
    surroundings() = {.fog = fogEnd > 0,
                      .fogColor = horizon,
                      .fogMode = FogMode::Linear,
                      .fogStart = fogStart,
                      .fogEnd = fogEnd,
                      .ambientLight = skyLight,
                      .ambientEquator = lerp(skyLight, groundLight, 0.5f),
                      .ambientGround = groundLight,
                      .sunDirection = sunDirection,
                      .sunColor = sunColor,
                      .sky = true,
                      .zenith = zenith,
                      .horizon = horizon,
                      .lightmaps = lightmaps.clone()};
}

void Atmosphere::onDisable()
{
    if (ruling != this)
        return;
    ruling = nullptr;
    surroundings() = {};
}

}
