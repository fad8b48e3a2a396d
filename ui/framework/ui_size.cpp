/*
 * Scales a node evenly by the camera's size whenever it is enabled.
 */
#include "ui/framework/ui_size.h"

#include "engine/camera.h"

float UISize::zoom()
{
    static constexpr float normalSize = 150;
    const Ref<Camera> camera = Camera::forLayer(layerNumber("Quill"));
    // A size of 300 gives 2; without a camera the scale is 1.
    return camera ? camera->orthographicSize / normalSize : 1;
}

void AutoAdjustScaleOnEnable::onEnable()
{
    AdjustScreen();
}

void AutoAdjustScaleOnEnable::AdjustScreen()
{
    const float zoom = UISize::zoom();
    node()->setLocalScale({zoom, zoom, zoom});
}
