#pragma once

#include "core/events/event_bus.h"
#include "equipment/polish/equip_gem_logic.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
}
class AttrButeTipData;
class EquipGemPolishHoleItemData;
class EquipGemPolishPosItemData;
class PubItemInitData;
class PubPowerData;
struct ChangedItem;

// The page on which inlaid gems are polished.
class EquipGemPolishPanelData : public Component, public Listener, public GemStock {
public:
    void OperateClick();
    void AutoClick();
    void GemTargetClick();
    void HelpClick();
    void OpenInlayPanel();
    void PlaySound();

    Ref<Grid> equipsPosParent_grid;
    Ref<EquipGemPolishPosItemData> posItem_pref;
    Ref<Node> selectPosEffect_tf, selectHoleEffectParent_tf;
    Ref<Sprite> effectSpr, curEquipPos_spr;
    Ref<Label> curEquipPosName_lbl, tips_lbl;
    Ref<Node> holeAnchors;  // a child for each hole
    Ref<Node> holeItem_pref;
    Ref<Node> powerPaent_tf, power_pref;
    Ref<Node> targetRedPoint, target_pref;

    Ref<Node> attrMsg_go;
    Ref<Label> curLevel_lbl, curAttr_lbl, curAttrNum_lbl, deltaAttr_lbl;
    Ref<Label> nextLevel_lbl, nextAttr_lbl, nextAttrNum_lbl;
    Ref<Node> polishOperate_go, materialItemParent_tf, maxLevelTip_go;
    Ref<Label> canPolishNum_lbl, autoBuy_lbl;
    Ref<Node> operate_btn, btnRedPoint_go, selectAuto_go;
    Ref<Node> unableOperateTip_go;
    Text EffectName;  // on the material, after each attempt

protected:
    void onCreate() override;
    void onStart() override;

private:
    using HoleRow = EquipGemPolishHoleItemData;

    void UpdateMainInfo(const Ref<gems::Record>& record);
    void UpdatePolishResult(const Ref<LogicLibrary::EquipGemLogic::Result>& result);
    void Process_Item_Change(const ChangedItem& change);
    void OnRefreshRedPoint();
    void OnClickPosItem(const Ref<EquipGemPolishPosItemData>& row);
    void OnClickHoleItem(const Ref<HoleRow>& row);

    void polish(const gems::Piece& piece, const gems::Hole& hole);
    void showHoles();
    Ref<HoleRow> likeliestHole() const;
    void selectHole(const Ref<HoleRow>& row);
    void showPolishing();
    void showNoGem();
    void showAttributes(int32_t stoneType, int32_t level);
    void showGains(const StoneBurnishDB& reached);

    Ref<LogicLibrary::EquipGemLogic> mLogic;
    Map<int32_t, Ref<EquipGemPolishPosItemData>> cachedPosItems;
    List<Ref<HoleRow>> cachedHoleItems;
    int32_t curPos = 0;
    Ref<EquipGemPolishPosItemData> curPosItem;
    Ref<HoleRow> curHoleItem;
    int32_t lastClickInlayHoleIndex = -1;  // this hole is selected when its gem has come
    bool curHoleIsMaxLevel = false;
    int32_t curHoleCanPolishNum = 0;
    Map<int32_t, int32_t> cachedAttrDic;  // of the level that is shown
    Vec3 deltaStartLocalPos;

    Ref<PubItemInitData> itemData;
    Ref<PubPowerData> mPowerData;
    Ref<AttrButeTipData> tipData;
    Ref<Node> noTipsGo;
    EffectSlot forgeGlow{this};
};
