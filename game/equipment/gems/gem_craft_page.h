#pragma once

#include "core/events/event_bus.h"
#include "core/time/answer_slot.h"
#include "equipment/gems/equip_gem_logic.h"
#include "equipment/gems/gem_craft.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
}
class AttrButeTipData;
class GemHoleRow;
class GemPositionRow;
class PubPowerData;
struct ChangedItem;

// A page that raises inlaid gems: the worn positions, the holes of the chosen one, and what the
// next level gives the chosen gem. Each craft adds its price.
class GemCraftPage : public Component, public Listener, public GemStock {
public:
    void OperateClick();
    void AutoClick();
    void GemTargetClick();
    void HelpClick();

    Ref<Grid> equipsPosParent_grid;
    Ref<GemPositionRow> posItem_pref;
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
    Ref<Node> operate_go, maxLevelTip_go;
    Ref<Node> operate_btn, btnRedPoint_go, selectAuto_go;
    Ref<Node> unableOperateTip_go;

protected:
    using Result = LogicLibrary::EquipGemLogic::Result;

    void onCreate() override;
    void onStart() override;

    // Shows what the next level costs. Returns false if the table has no such step.
    virtual bool showPrice(const gems::Piece& piece, const gems::Hole& hole) = 0;
    virtual void raiseGem(const gems::Piece& piece, const gems::Hole& hole) = 0;
    virtual void showOutcome(const Result& result, bool isOfShownGem) = 0;

    static void markRow(const Ref<Node>& marker, const Ref<Node>& row, Vec3 offset = {});

    const GemCraft* craft = nullptr;  // each page's constructor sets it
    Ref<LogicLibrary::EquipGemLogic> mLogic;
    int32_t curPos = 0;
    bool curHoleIsMaxLevel = false;
    DeedSlot working;  // waits for the record that the server sends after each deed

private:
    void askForGems();
    void UpdateMainInfo(const Ref<gems::Record>& record);
    void UpdateResult(const Ref<Result>& result);
    void Process_Item_Change(const ChangedItem& change);
    void OnRefreshRedPoint();
    void OnClickPosItem(const Ref<GemPositionRow>& row);
    void OnClickHoleItem(const Ref<GemHoleRow>& row);

    Ref<GemPositionRow> rowToShow(int32_t position) const;
    void showHoles();
    Ref<GemHoleRow> likeliestHole() const;
    void selectHole(const Ref<GemHoleRow>& row);
    void showGem();
    void showAttributes(int32_t stoneType, int32_t level);
    void showGains(const List<DBVector2>& reached);

    Map<int32_t, Ref<GemPositionRow>> cachedPosItems;
    List<Ref<GemHoleRow>> cachedHoleItems;
    Ref<GemPositionRow> curPosItem;
    Ref<GemHoleRow> curHoleItem;
    // The number of the hole that is selected when its gem has come, or -1.
    int32_t lastClickInlayHoleIndex = -1;
    bool hasNextStep = false;
    Map<int32_t, int32_t> cachedAttrDic;  // the attributes of the level that is shown
    Vec3 deltaStartLocalPos;

    Ref<PubPowerData> mPowerData;
    Ref<AttrButeTipData> tipData;
    Ref<Node> noTipsGo;
    EffectSlot forgeGlow{this};
};
