#pragma once

#include "equipment/gems/gem_craft_page.h"

namespace engine {
class Tween;
}
class EquipGemEnchantMaterialData;

// The page on which inlaid gems are enchanted. A failed attempt fills a part of the bar.
class EquipGemEnchantPanelData : public GemCraftPage {
public:
    EquipGemEnchantPanelData();

    Ref<Sprite> progress_spr;
    // The light at the end of the bar. It is shown while the bar moves.
    Ref<Node> progressEffect_go;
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

    std::pair<int32_t, int32_t> shownHole;  // the position and the number of the hole that is shown
    int32_t gatheredRate = 0;  // the chance that earlier failures add, in hundredths of a percent
    Ref<MaterialRow> curMaterialItem;
    Ref<Tween> proTween;
};
