#pragma once

#include "equipment/fusion/fusion_bench.h"

// The page on which three pieces of pets' equipment are fused into one of a higher grade.
class PetEquipUpPhasePanelData : public FusionBenchData {
public:
    PetEquipUpPhasePanelData();
    void HelpClick();

protected:
    void readFormulas() override;
    int32_t positionOf(int32_t typeId) const override;
    bool isPiece(int32_t typeId) const override;
    bool uses(const FusionSystemDB& formula, const InterMsg::InterItem& piece) const override;
    List<Item> candidates() const override;
    bool canFuse(const FusionSystemDB& formula) const override;
    Text lackOf(const FusionSystemDB& formula) const override;
    bool isReady() const override;
};
