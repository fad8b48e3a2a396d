#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

namespace engine {
class Sprite;
}

// The panel of the keeper of the fairies' tower. It shows how many floors the player has cleared,
// and lets him in.
class SpriteTower : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a map: "srcid" is the keeper, "msg" what he says
    void GotoTheFb();
    static void ClosePublicPanel();  // closes the window with the tabs
    void CloseSpriteTower();

    static constexpr int32_t floors = 50;

    Ref<Label> mTongguanLabel, mSpriteLabel;
    Ref<Sprite> floorProcess_spr;
    Ref<Node> mProcessLine;  // marks the end of the filled part of the bar

protected:
    void onFrame() override;

private:
    void ShowSpriteTower(uint32_t keeper, const Text& words);

    uint32_t mSrcid = 0;
};

// The name of a floor, which fades when it has come to rest below its anchor.
class ShenShiZhiTaLevel : public Component {
public:
    void MoveOver();

    Ref<Node> Anchor;
    Ref<Label> _Label;

protected:
    void onStart() override;
};
