#pragma once

#include "engine/names.h"

namespace engine {
class Camera;
class CommandList;
class Renderer;
}

// For a panel that covers the whole screen: while it is shown, the world behind it isn't drawn.
class HideGameCamera : public Component {
protected:
    void onEnable() override;
    void onDisable() override;
};

// Starts its node anew whenever the node comes into view.
class CheckIfInCamera : public Component {
public:
    bool isInCamera = false;

protected:
    void onVisible(bool visible) override;
};

// Draws the models below its node after a camera's image effects, so that the effects don't change
// them.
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
