#pragma once

#include "engine/names.h"

namespace engine {
class AnimationClip;
class Atlas;
}
class PubPowerData;
class UIEffectNode;

// The root of the interface: the nodes that panels and effects are put below, and what all panels
// share. The controller of the main screen is the only one.
class InterfaceRoot : public Component {
public:
    static Ref<InterfaceRoot> current();  // none while there is no controller

    void endUIEffect();

    // These put a widget below a node of a panel: a notice in the place of an empty list, and the
    // fight power.
    virtual Ref<Node> AddNotEnoughTips(const Text& text, const Ref<Node>& parent) = 0;
    virtual Ref<PubPowerData> AddPubPower(const Ref<Node>& parent, int64_t power) = 0;

    Ref<Node> sceneEffectPanel;  // effects above the scene, below the panels
    Ref<Node> Windows;           // the panels
    Ref<Node> uiEffectPanel;     // effects above all panels

    // The effect that plays over the whole screen until a panel closes.
    Ref<UIEffectNode> mUIEffectNode;
    Ref<AnimationClip> mShakeAnimClip;
    // Atlases with the frames of item qualities, of glowing buttons, and of the selection.
    Ref<Atlas> Res_ItemEffect, ButtonEffect, SelectedEffect;

    // Which panels were opened since unused resources were last unloaded, and how often any was.
    Map<Text, int32_t> panelDic;
    int32_t openTimes = 0;
};
