#pragma once

#include "engine/names.h"

namespace engine {
class AnimationClip;
class Atlas;
}
class PubPowerData;
class UIEffectNode;

// Where panels are put, and what they all share. The in-game controller is the one there is.
class InterfaceRoot : public Component {
public:
    static Ref<InterfaceRoot> current();  // none without a controller

    void endUIEffect();

    // What panels put below a node of theirs: a notice in the place of an empty list, fight power.
    virtual Ref<Node> AddNotEnoughTips(const Text& text, const Ref<Node>& parent) = 0;
    virtual Ref<PubPowerData> AddPubPower(const Ref<Node>& parent, int64_t power) = 0;

    Ref<Node> sceneEffectPanel;  // effects above the scene, below the panels
    Ref<Node> Windows;           // the panels
    Ref<Node> uiEffectPanel;     // effects above all panels

    Ref<UIEffectNode> mUIEffectNode;  // plays over the whole screen until a panel closes
    Ref<AnimationClip> mShakeAnimClip;
    Ref<Atlas> Res_ItemEffect, ButtonEffect, SelectedEffect;  // frames: quality, glow, selection

    // The panels that were opened since unused resources were last let go.
    Map<Text, int32_t> panelDic;
    int32_t openTimes = 0;
};
