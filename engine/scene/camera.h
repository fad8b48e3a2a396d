#pragma once

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {

class CommandList;
class RenderTexture;

// Looks along its node's forward axis at the layers of its mask. Pixels count from the lower left
// corner of the screen; z is the depth before the camera. The scale of its node doesn't matter.
class Camera : public Component {
public:
    bool orthographic = false;
    float orthographicSize = 5;  // half the height that the camera sees
    float fieldOfView = 60;      // degrees, from bottom to top
    float nearClip = 0.3f, farClip = 1000;
    uint32_t cullingMask = ~0u;
    int order = 0;  // higher ones are drawn later
    // How far before the camera the figure is that it follows. This figure stands in the middle of
    // the view, and scenery that hides it is drawn with holes. 0 if the camera follows nobody.
    float followed = 0;
    Color background{0.1f, 0.12f, 0.16f, 1};
    Ref<RenderTexture> target;
    List<Ref<CommandList>> commandsAfterEffects;

    float aspect() const;  // width divided by height
    Vec3 worldToScreen(Vec3 point) const;
    Vec3 screenToWorld(Vec3 pixelAndDepth) const;
    Ray screenRay(Vec2 pixel) const;
    bool sees(int layer) const { return cullingMask >> layer & 1; }

    static Ref<Camera> main();  // tagged "MainCamera"
    static Ref<Camera> forLayer(int layer);
    static List<Ref<Camera>> all();  // enabled ones in drawing order

protected:
    void onEnable() override;
    void onDisable() override;
};

}
