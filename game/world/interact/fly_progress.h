#pragma once

#include "core/events/event_bus.h"
#include "engine/names.h"
#include "engine/scene/node.h"

namespace engine {
class Sprite;
}
struct FlyParam;

// The bar before a teleport. The server is asked before the bar starts, and again when it is full.
class FlyProgress : public Component, public Listener {
public:
    void Begin(const Ref<FlyParam>& param);
    void OnAfterFlyCheckResult(bool allowed);

    Ref<Node> objContent;
    Ref<Sprite> spriteFg;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void forget();

    float nowTime = 0, flyTime = 0;  // seconds
    Ref<FlyParam> flyParam;
};
