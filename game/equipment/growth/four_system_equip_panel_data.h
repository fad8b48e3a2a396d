#pragma once

#include "core/time/answer_slot.h"
#include "equipment/growth/growth_equipment.h"
#include "equipment/growth/growth_rows.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class ScrollView;
class Table;
}
namespace player_sys_eqp {
struct S_C_StrengthenResult;
struct S_C_SuitForgeResult;
}
class AttributeRow;
class FourSysSuitAttrItemData;
class NotEnoughTipsData;
class PubPowerData;
class UI3DModel;
struct ChangedItem;

// The equipment of one growth system, in three tabs: wearing, strengthening by feeding, and suits.
class FourSystemEquipPanelData : public CustomBehavior {
public:
    using Item = growthEquipment::Item;
    enum Tab { BagTab, StrongTab, SuitTab };

    // The parameter is a map with "systemId" and "modelId". It can also have the "tag" to open, and
    // in "clickpos" the worn position to choose there.
    void Init(const Value& param) override;
    void ClickTag(const Ref<Node>& go, int32_t click_pos);
    void Close();

    // bag_tab.cpp
    void SelectOnlyCanUse();
    void GotoGetItem();

    // strengthen_tab.cpp
    void SelectAll();
    void ClickQualitySelect();
    // The name of the option is its quality, and 0 stands for any.
    void SelectQuality(const Ref<Node>& option);
    void ClickStrongBtn();
    void ShowStrongHelp();

    // suit_tab.cpp
    void ClickXianpinBtn();
    void ClickShenpinBtn();
    void ClickMakeBtn();
    void ShowSuitHelp();

    Ref<FourSystemBagItemData> bagItem_pref;
    Ref<GrowthWornSlot> wornSlot_pref;
    Ref<FourStrongEquipItemData> strongItem_pref;
    Ref<FourSuitEquipItemData> suitItem_pref;
    Ref<AttributeRow> attrLine_pref;
    Ref<GrowthCostCell> costCell_pref;
    Ref<FourSysSuitAttrItemData> suitAttr_pref;
    Ref<Node> bgParent_tf, tags_tf;

    Ref<Node> bag_go, bagPower_tf, onlyCanUse_go;
    Ref<Sprite> model_spr;
    Ref<Grid> worn_grid, bag_grid;
    Ref<ScrollView> bag_sv;

    Ref<Node> strong_go, strongDetails_go, strongTips_tf, strongPower_tf, strongItem_tf;
    Ref<Node> strong_btn, maxLevel_go, selectAll_go, qualityList_go, qualityOptions_tf;
    Ref<Node> qualityArrow_go;
    Ref<Grid> strong_grid, attr_grid, feed_grid;
    Ref<ScrollView> feed_sv;
    Ref<Label> level_lbl, nextLevel_lbl, exp_lbl, quality_lbl;
    Ref<Sprite> exp_spr, previewExp_spr, thumb_spr, strongEffect_spr;

    Ref<Node> suit_go, suitDetails_go, suitTips_tf, suitPower_tf, suitItem_tf;
    Ref<Node> xianpinRed_go, shenpinRed_go;
    Ref<Grid> suit_grid, cost_grid;
    Ref<Table> tier_table;
    Ref<ScrollView> tier_sv;
    Ref<Sprite> xianpin_spr, shenpin_spr, make_spr, suitEffect_spr;
    Ref<Label> make_lbl, suitName_lbl;

protected:
    void onCreate() override;
    void onStart() override;
    void onDisable() override;

private:
    void ShowModel(int32_t modelId);
    void GotoShowStrongTag(const Value& position);
    void GotoShowShowSuitTag(const Value& position);
    void FRESH_RED_POINT();
    void Process_Item_Change(const ChangedItem& change);
    void CheckAddBtnState();
    void ClickAddBtn(const Ref<Node>& mark);
    void showNotice(Ref<NotEnoughTipsData>& notice, const Ref<Node>& anchor, const Text& text);
    Tab openTab() const;

    void ShowBagTag();
    void showWorn();
    void LoadBagItem(Tab tag);
    bool isListed(const Item& item, Tab tag) const;
    void bagItemChanged(int32_t position);
    void fillBagRow(const Ref<FourSystemBagItemData>& row, const Item& item, Tab tag);

    void ShowStrongTag(int32_t click_pos);
    void tickFood();
    void SelectStrongItem(const Ref<FourStrongEquipItemData>& row);
    void showStrongPiece(const Item& piece);
    void showAttributes(const Item& piece, int32_t nextLevel);
    void CheckStrongAddExp();
    void SelectBagItem(const Ref<FourSystemBagItemData>& row);
    void offerFood(const Ref<Node>& option);
    void QualityMoveEnd();
    void OnStrengthenResult(const Ref<player_sys_eqp::S_C_StrengthenResult>& result);
    Routine StartAddExp(float target, int32_t level);
    void endStrengthening();
    void strongItemChanged(int32_t position);
    Item strongPiece() const;

    void ShowSuitTag(int32_t click_pos);
    void showSuitRows();
    void SelectSuitItem(const Ref<FourSuitEquipItemData>& row);
    void showGrade(growthEquipment::Grade grade);
    void showTiers(const Item& piece, growthEquipment::Grade grade);
    void showForgingCost(growthEquipment::Grade grade);
    void forgingMaterialsChanged();
    void CheckSuitTagRedPoint();
    void OnSuitForgeResult(const Ref<player_sys_eqp::S_C_SuitForgeResult>& result);
    void suitItemChanged(int32_t position);
    Item suitPiece() const;

    static constexpr int32_t maxBagItem = 120;
    int32_t mSystemID = 0;
    int32_t mLevel = 0;  // the level of the system when the panel opened
    List<int32_t> mCurPos;
    Ref<Node> mLastTagGo;
    Ref<UI3DModel> ui3DModel;
    Ref<PubPowerData> mEquipPowerData, mStrongPowerData, mSuitPowerData;
    List<Ref<FourSystemBagItemData>> mBagEmptyDataList, mStrongEmptyDataList;
    // The rows of the list that was filled last, by bag position.
    Map<int32_t, Ref<FourSystemBagItemData>> mBagItemParentDic;

    List<Ref<FourStrongEquipItemData>> mStrongEqpItemDataList;
    Ref<FourStrongEquipItemData> mSelectStrongItemData;
    int32_t mUpgradeNeedExp = 0;
    bool mIsMaxStrongLv = false;
    float mLastExpValue = 0;  // where the experience bar begins to move
    DeedSlot feeding;
    // The level from which the display counts up after a strengthening. It is -1 while no result is
    // awaited or shown.
    int32_t mLastLevel = -1;
    bool mIsQualityRelease = false;  // whether the list of qualities is closing
    RoutineSlot mSliderCor{this}, qualityMove{this};
    EffectSlot mStrongSucEffect{this}, thumbGlow{this};
    Ref<NotEnoughTipsData> mStrongTipsGo;

    List<Ref<FourSuitEquipItemData>> mSuitEqpItemDataList;
    Ref<FourSuitEquipItemData> mSelectSuitEqpItem;
    int32_t mShowSuitTag = -1;  // 0 xianpin, 1 shenpin
    DeedSlot forging;
    EffectSlot mSuitMakeSucEffect{this};
    Ref<NotEnoughTipsData> mSuitTipsGo;
};
