#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
class ButtonEffectData;

// Rewards to choose from and a button that claims them; scripts supply its logic.
class SDTDragObjData : public BQBaseData {
public:
    Ref<Label> Label1, Label2, Label3, LQButtonFont, ButtonLabel;
    Ref<Sprite> LQButtonBG, SelectedEffect;
    Ref<ButtonEffectData> mEffect;
    Ref<Node> ItemTran, ItemBlueprint;
    Ref<Node> LQButton, YLQ;  // the button to claim the rewards, and the mark that they are claimed
    Ref<Grid> mGrid;

    void Selected_Click(const Ref<Node>& obj);
    void LingQu_Click();
    void ButtonSound();

protected:
    void onCreate() override;
    void onDestroy() override;
};
