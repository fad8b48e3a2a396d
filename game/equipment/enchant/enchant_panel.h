#pragma once

#include "equipment/gems/gem_craft_page.h"

namespace engine {
class Tween;
}
class EquipGemEnchantMaterialData;

// The page on which inlaid gems are enchanted. An attempt may fail, and then fills the bar.
class EquipGemEnchantPanelData : public GemCraftPage {
public:
    EquipGemEnchantPanelData();

    Ref<Sprite> progress_spr;
    Ref<Node> progressEffect_go;  // at the end of the bar, while that moves
    Ref<Label> exp_lbl, successRate_lbl;
    Ref<Grid> material_grid;
    Ref<EquipGemEnchantMaterialData> materialItem_pref;
    Ref<Node> selectMaterialEffect_tf;

protected:
    void onCreate() override;

private:
    using MaterialRow = EquipGemEnchantMaterialData;

    bool showPrice(const gems::Piece& piece, const gems::Hole& hole) override;
    void raiseGem(const gems::Piece& piece, const gems::Hole& hole) override;
    void showOutcome(const Result& result, bool isOfShownGem) override;

    void OnClickMaterialItem(const Ref<MaterialRow>& row);
    Ref<MaterialRow> likeliestMaterial() const;
    void selectMaterial(const Ref<MaterialRow>& row);
    void showRate();
    void moveBar(float share);
    void fillBar(float share);
    void stopBar();

    std::pair<int32_t, int32_t> shownHole;  // its position and number
    int32_t gatheredRate = 0;               // by its failures, in hundredths of a percent
    Ref<MaterialRow> curMaterialItem;
    Ref<Tween> proTween;
};
