#include "ui/framework/ui_size.h"

#include "engine/camera.h"

void AutoAdjustScaleOnEnable::onEnable()
{
    AdjustScreen();
}

void AutoAdjustScaleOnEnable::AdjustScreen()
{
    static constexpr float normalSize = 150;
    const Ref<Camera> camera = Camera::forLayer(layerNumber("Quill"));
    const float zoom = camera ? camera->orthographicSize / normalSize : 1;
    node()->setLocalScale({zoom, zoom, zoom});
}
