#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

namespace engine {
class Sprite;
}

// What the keeper of the fairies' tower shows to who asks him: how far up he has come, and the way
// in.
class SpriteTower : public CustomBehavior {
public:
    void Init(const Value& param) override;  // "srcid", the keeper, and "msg", what he says
    void GotoTheFb();
    static void ClosePublicPanel();  // the window with the tabs
    void CloseSpriteTower();

    static constexpr int32_t floors = 50;

    Ref<Label> mTongguanLabel, mSpriteLabel;
    Ref<Sprite> floorProcess_spr;
    Ref<Node> mProcessLine;  // at the end of the bar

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
