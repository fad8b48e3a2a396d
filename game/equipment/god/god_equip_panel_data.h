/*
 * Adapts the shared fusion page to god equipment. The overrides supply the formulas, the placing
 * and choice of pieces, the candidates, the materials and the test for whether a fusion can go
 * ahead, and FusionBenchData is the base they plug into. The tip, the red point and the success
 * rate label are fields that this page adds.
 */
#pragma once

#include "equipment/fusion/fusion_bench.h"

class AttrButeTipData;

// The page on which pieces and materials become god equipment. More pieces give a better chance.
class GodEquipPanelData : public FusionBenchData {
public:
    GodEquipPanelData();
    void OpenTargetPanelClick();
    void HelpClick();

    Ref<Node> attrButeTip_pref, targetEquipStar_go, targetRedpoint;
    Ref<Label> successRate_lbl;

protected:
    void onCreate() override;
    void onEnable() override;

    void readFormulas() override;
    int32_t positionOf(int32_t typeId) const override;
    bool isPiece(int32_t typeId) const override;
    bool uses(const FusionSystemDB& formula, const InterMsg::InterItem& piece) const override;
    List<Item> candidates() const override;
    bool canFuse(const FusionSystemDB& formula) const override;
    Text lackOf(const FusionSystemDB& formula) const override;
    List<DBVector2> materials() const override;
    void ShowEquipTargetData() override;
    void ShowSuccessRate() override;

private:
    void OnFreshRedPoint();

    Ref<AttrButeTipData> attriButeTip;
};
