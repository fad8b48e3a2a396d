#pragma once

#include "core/custom_behavior.h"
#include "growth/talismans/refining_logic.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
class TextureWidget;
}

// A trigram with its state.
struct GwUpPanelItemData : Object {
    int32_t guaItemId = 0;
    WingLianLingPanelLogic::Gua data;
};

// A trigram in the list.
class GuaWeiItemData : public Component {
public:
    void RefreshShowInfo(const Ref<GwUpPanelItemData>& dataItem);
    void BgSprOnClick();

    Ref<Sprite> guaIcon_spr, bg_spr;
    Ref<Label> name_lbl, tipLab1_lbl;
    Ref<Node> selectBg_spr, redPoint_spr;

    int32_t gua = 0;
    Callback<int32_t> choose;
};

// A bar for one kind of experience, yang or yin, that the trigram needs for its next level.
class GuaExpInfoItemData : public Component {
public:
    enum Refresh { AtOnce = 1, Runs };

    // If it runs, the bar moves to its new length. If that is shorter, a level was won, and the bar
    // runs to its end first.
    void ShowInfo(int32_t kind, int32_t needed, int32_t held, int32_t expRefreshType);

    Ref<Sprite> qgIcon_spr, jinDuTiao1_spr;
    Ref<Label> qgTipLab_lbl, jinDuTiao1_lbl;
};

// The window in which the player feeds trigrams with materials and raises their levels.
class GwUpLvPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // param: the trigram to begin with, or nothing
    void OneKeySelectClick();                // feeds all materials that the player holds
    void UpLvClick();
    void ClickClose();

    Ref<ScrollView> guaWeiItem_sv;
    Ref<Grid> guaWeiItemL_grid, guaExp_grid, yanFuItem_grid, yinFuItem_grid;
    Ref<GuaWeiItemData> guaWeiItem;
    Ref<GuaExpInfoItemData> guaExpItem;
    Ref<Label> guaTitle_lbl, qgAttrAdd_lbl, nextLv_lbl, costNum_lbl;
    Ref<Node> oneKeySelect_btn, upLvHolder_go, maxIcon_spr;
    Ref<Sprite> costIcon_spr, effect_spr;
    Ref<TextureWidget> costIcon_tex;

protected:
    void onCreate() override;

private:
    using Gua = WingLianLingPanelLogic::Gua;

    void trigramsTold();
    void UpLvBackRefresh(const Ref<Wing::S_C_GossipLevel>& result);
    void choose(int32_t gua);
    void itemsChanged();
    void showList();
    void showChosen(bool runs);
    // Returns whether all needs are met.
    bool showNeeds(const Gua& gua, const GossipArrayDB& row, bool runs);
    void showMaterials(const Ref<Grid>& grid, const Text& materials);
    void feed(int32_t material);

    int32_t chosen = 0;
    EffectSlot raised{this};
    RefreshSlot redraw{this, &GwUpLvPanelData::showList};
};
