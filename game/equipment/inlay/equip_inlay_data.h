#pragma once

#include "equipment/gems/gem_stock.h"
#include "ui/kit/effect_slot.h"
#include "ui/panels/view_logic.h"

namespace engine {
class BoxCollider;
class Grid;
class Label;
class ScrollView;
}
class InlayEquipData;
class InlayGemData;
class InlayHoleData;

// The page on which gems go into worn equipment: positions, their holes, and the bag's gems.
class EquipInlayData : public CustomBehavior, public GemStock {
public:
    void Init(const Value& param) override;  // the position to show first

    void MallBuy_Click();  // puts the best gems into all holes
    void AutoCompose_Click();
    void AutoComposeOk_Click();
    void AutoComposeCancel_Click();
    void AutoComposeDuiHao_Click();
    void InlayTarget_Click();
    void Help_Click();

    Ref<Grid> equietParent;
    Ref<InlayEquipData> equipBlueprint;
    Ref<Node> Slected;
    Ref<Sprite> effectSpr, mPosBG;
    Ref<Label> mPosName, Tips;
    Ref<Node> holeAnchors;  // a child for each hole
    Ref<Node> holeBlueprint;
    Ref<Node> mPowerParent, Go_PubPower;

    Ref<ScrollView> DragPanel;
    Ref<Grid> GemTran;
    Ref<InlayGemData> GemBlueprint;
    Ref<Node> OneKeySetBtn, OneKeyButton;
    Ref<Sprite> OneKeyEffect;
    Ref<Node> targetRedPoint, levelPanel;

    // The dialog that tells which gems composing would give.
    Ref<Node> resultPanel, duiHao;
    Ref<Label> resultTitle, contents;
    Ref<ScrollView> contents_sv;

    EffectSlot forgeGlow{this}, replaceGlow{this};

protected:
    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    void onDisable() override;
};
