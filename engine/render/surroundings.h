#pragma once

#include "engine/render/graphics.h"
#include "engine/scene/component.h"

namespace engine {

enum class FogMode { Linear = 1, Exponential = 2, ExponentialSquared = 3 };

// Light and air of the present map.
struct Surroundings {
    bool fog = false;
    Color fogColor{0.5f, 0.5f, 0.5f, 1};
    FogMode fogMode = FogMode::ExponentialSquared;
    float fogStart = 0, fogEnd = 300, fogDensity = 0.01f;
    // 1 means three colours, from above, the side and below. Anything else means the first colour
    // only.
    int ambientMode = 1;
    Color ambientLight{0.62f, 0.66f, 0.74f, 1}, ambientEquator{0.56f, 0.56f, 0.57f, 1},
        ambientGround{0.5f, 0.46f, 0.4f, 1};
    Vec3 sunDirection{-0.5f, -0.8f, 0.4f};  // the direction in which the light travels
    Color sunColor{0.55f, 0.5f, 0.41f, 1};
    bool sky = false;  // without one, the camera's background shows
    Color zenith, horizon;
    List<Ref<Texture>> lightmaps;
};
Surroundings& surroundings();

// Stands on a map's scene. Its light, sky and fog are the surroundings while it is enabled.
class Atmosphere : public Component {
public:
    Vec3 sunDirection = Surroundings().sunDirection;
    Color sunColor = Surroundings().sunColor;
    Color skyLight = Surroundings().ambientLight, groundLight = Surroundings().ambientGround;
    Color zenith{0.36f, 0.61f, 0.88f, 1}, horizon{0.84f, 0.9f, 0.93f, 1};
    float fogStart = 0, fogEnd = 0;  // an end of 0 means clear air
    List<Ref<Texture>> lightmaps;

protected:
    void onEnable() override;
    void onDisable() override;
};

}
