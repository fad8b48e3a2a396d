#pragma once

#include "engine/names.h"

namespace engine {
class Camera;
class CommandList;
class Renderer;
}

// On a panel that covers the whole screen: the world is not drawn behind it.
class HideGameCamera : public Component {
protected:
    void onEnable() override;
    void onDisable() override;
};

// Starts its node anew whenever it comes into view.
class CheckIfInCamera : public Component {
public:
    bool isInCamera = false;

protected:
    void onVisible(bool visible) override;
};

// Draws the models below it after a camera's image effects, which so leave them alone.
class RenderAfterPostEffect : public Component {
public:
    void StartRender(const Ref<Camera>& camera);
    void EndRender();

protected:
    void onDestroy() override;

private:
    Ref<CommandList> commandBuffer;
    List<Ref<Renderer>> targetRenderers;
    Ref<Camera> cachedCamera;
};
