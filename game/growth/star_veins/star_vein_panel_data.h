#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/list.h"
#include "growth/star_veins/star_vein_rows.h"
#include "tables/DBVector2.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class ScrollView;
class TextureWidget;
}
namespace StarPulse {
struct S_C_ClickButton;
struct S_C_OpenPanel;
struct rPageInfo;
}
class AttributeRow;
class PubPowerData;

// The panel of the star veins. Its chapters consist of pages, each with a picture made of stars.
// The player lights a star with one of several materials. A page with all stars lit can be broken
// through, which raises its attributes.
class StarVeinPanelData : public CustomBehavior {
public:
    // star_vein_panel_data.cpp: what the page shows.
    void WenHao_Fun();
    void OnClickTotalAttr();
    void OnCloseTotalAttrPanel();
    void TMDK_Fun();
    void TMDK_Close_Fun();

    // star_vein_raising.cpp: lighting stars and breaking through.
    void Up_Click();
    void Autoup_Click();
    void Topo_Click();

    Ref<ScrollView> chapters_sv, icon_sv;
    Ref<Grid> topbtngrid_grid, icon_grid;
    Ref<StarVeinTopBtnData> TopBtnPre;
    Ref<StarVeinXingIconData> YuanBtnPre;
    Ref<Node> yuan_EffectParent;  // the mark of the chosen page

    Ref<TextureWidget> meinv_tex;  // the picture of the chapter, behind its stars
    Ref<Node> starMobj, line_tf;   // the stars, and the lines behind them
    Ref<StarVeinPointData> pointPre;
    Ref<Node> line;
    Ref<Sprite> lightselect;  // the mark of the chosen star
    Ref<Sprite> yuan_bao_effect, effect_spr;

    Ref<Label> attrTitleLbl;
    Ref<Grid> attr_grid;
    Ref<AttributeRow> attrLine_pref;
    Ref<Node> pubpower, powerParent_tf;

    Ref<Node> shengji_obj, shengji_redpoint, up_btn;
    Ref<Grid> upLvlItemsParent_grid;
    Ref<StarVeinUpLvlItemData> material_pref;
    Ref<Node> selectMaterialEffect_tf;
    Ref<Label> level_lbl, chenggonglv_lbl, AutoSJFont;

    Ref<Node> tupo_obj, tupo_redpoint, topo_btn;
    Ref<Label> baifenbi_lbl, maxTuPoLbl;
    Ref<Grid> breakItemsParent_grid;

    Ref<Node> totalAttrPanel, totalPower_tf, tmdk;
    Ref<Grid> total_grid, bonus_grid;

protected:
    void onCreate() override;

private:
    using PageInfo = Ref<StarPulse::rPageInfo>;

    void ShowState(const Ref<StarPulse::S_C_OpenPanel>& state);
    void ShowOutcome(const Ref<StarPulse::S_C_ClickButton>& outcome);

    // Returns none for a page that the player hasn't reached.
    PageInfo recordOf(const StarPlace& page) const;
    bool isReached(const StarPlace& page) const;
    bool isWorthARedPoint(const StarPlace& page) const;
    StarPlace current() const;  // the page where the next star can be lit
    void goTo(StarPlace page);
    void scrollToChapter();
    void scrollToPage();
    void redrawSoon();
    void showOffers();  // shows again what the materials in the bag allow
    void ClickTopBtn(int32_t chapter);
    void ClickDibuBtn(int32_t page);
    void showChapters();
    void showPages();
    void LoadStarIcon();
    void showLines();
    void ClickPointBtn(int32_t level);
    void showAttributes(int32_t nextLevel);
    void GetZongShuXing();

    Ref<StarPulseDB> rowToRaise() const;  // the row of the page's last lit star
    void showRaising();
    void showUpButton(bool isRisingByItself);
    void showBreak(const StarPulse::rPageInfo& page);
    void MakeUpLvlMaterialItems(int32_t level);  // of the last lit star
    void AutoClickMaterial();
    void OnClickMaterial(const Ref<StarVeinUpLvlItemData>& material);
    void select(const Ref<StarVeinUpLvlItemData>& material);
    bool SendMsg101(int32_t type);
    bool raiseByItself();
    void ChangeAutoState(bool isOn);

    Ref<StarPulse::S_C_OpenPanel> Info;
    StarPlace shown;  // the page on the screen; its level isn't used
    // The player has chosen the page himself, so the server's replies don't turn it.
    bool isBrowsing = false;
    // The player breaks the page through, so the next reply doesn't turn it either.
    bool IsClickTupo = false;
    // If the star that is being lit succeeds, the page is complete, and an effect celebrates it.
    bool IsShowBaoEff = false;
    int32_t lastCachedItemId = 0;  // the material that the player chose or used last
    Ref<StarVeinUpLvlItemData> curUpLvlItem;
    Ref<PubPowerData> mPubPowerData, totalPower;
    DeedSlot lighting;
    AutoSlot raising{this, &StarVeinPanelData::raiseByItself, 0.5,
                     &StarVeinPanelData::ChangeAutoState};
    EffectSlot burst{this}, sky{this}, starMark{this};
    RefreshSlot redraw{this, &StarVeinPanelData::showOffers};
};
