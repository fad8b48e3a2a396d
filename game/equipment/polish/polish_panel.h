#pragma once

#include "equipment/gems/gem_craft_page.h"

class PubItemInitData;

// The page on which inlaid gems are polished.
class EquipGemPolishPanelData : public GemCraftPage {
public:
    EquipGemPolishPanelData();

    void OpenInlayPanel();

    Ref<Node> materialItemParent_tf;
    Ref<Label> canPolishNum_lbl, autoBuy_lbl;
    Text EffectName;  // plays on the material after each attempt

protected:
    void onCreate() override;

private:
    bool showPrice(const gems::Piece& piece, const gems::Hole& hole) override;
    void raiseGem(const gems::Piece& piece, const gems::Hole& hole) override;
    void showOutcome(const Result& result, bool isOfShownGem) override;

    int32_t curHoleCanPolishNum = 0;
    Ref<PubItemInitData> itemData;
};
