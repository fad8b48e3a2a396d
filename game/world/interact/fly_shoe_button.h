#pragma once

#include "engine/names.h"
#include "engine/scene/node.h"

namespace engine {
class Label;
class Sprite;
}

// The button that offers a flight with fly shoes while the hero has a long way to go. Its template
// is "FlyShoe/FlyButton".
class FlyShoeButton : public Component {
public:
    static constexpr int32_t shoeItem = 19067;

    void ShowFlyButton();
    void HideFlyButton();
    int32_t CountShoeNum();
    void Click_FlyButton();
    void PlayFlyEffect();
    void Fly();

    static Ref<FlyShoeButton> Instance;

    Ref<Node> FirstThreeTips;
    Ref<Label> mFlyShoeNum;

protected:
    void onCreate() override;
};

// The glow that runs around the button.
class FlyButtonEffect : public Component {
public:
    Ref<Sprite> effect;
    List<Text> spriteNames{"feixie0", "feixie1", "feixie2", "feixie3", "feixie4"};
    float div = 0.12f;  // seconds for each picture

protected:
    void onFixedFrame() override;

private:
    int32_t current = 0;
    float time = 0;
};
