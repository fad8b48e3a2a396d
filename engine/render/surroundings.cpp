#include "engine/render/surroundings.h"

namespace engine {

// The atmospheres that are enabled; the last one counts. There may be several, because the next map
// may come before the last one has gone, and a cutscene brings its own for a while.
static std::vector<Atmosphere*> shownAtmospheres;

Surroundings& surroundings()
{
    static Surroundings present;
    return present;
}

void Atmosphere::onEnable()
{
    std::erase(shownAtmospheres, this);
    shownAtmospheres.push_back(this);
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
    const bool hasRuled = !shownAtmospheres.empty() && shownAtmospheres.back() == this;
    std::erase(shownAtmospheres, this);
    if (shownAtmospheres.empty())
        surroundings() = {};
    else if (hasRuled)
        shownAtmospheres.back()->onEnable();
}

}
