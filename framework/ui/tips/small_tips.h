#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// A notice in the place of an empty list.
class NotEnoughTipsData : public Component {
public:
    void SetTips(const Text& tips, const Text& tipsColor = {});

    Ref<Sprite> back;
    Ref<Label> tips_lbl;
};

// Words that sway between their place and a target.
class WordsTipsPanelData : public Component {
public:
    void Init(const Text& text, Vec3 target, float duration, int32_t depth);

    Ref<Node> tween_tf;
    Ref<Sprite> bg_spr;
    Ref<Label> tips_lbl;

private:
    Routine fitBackground();
};

// A hint that bobs until the player closes it.
class FlyShowTipAnim : public Component {
public:
    void OnCloseClick();

    float offset = 0;  // how far the hint is above its lowest place
    int32_t dir = 1;
    Ref<Node> close;

    static constexpr float distance = 10;

protected:
    void onEnable() override;
    void onStart() override;
    void onFrame() override;
};
