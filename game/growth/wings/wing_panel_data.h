#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
namespace Wing {
struct S_C_OpenPanel;
}
class AttributeAddItemUsedPanelData;
class PubPowerData;
class WinPanelLogic;
class WingAttrItemData;
class WingCost;
class WingStep;
struct WingDB;

// The page on which the player cultivates the wing. It grows from star to star, and breaks through
// to the next step.
class WingPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // param: the id of the page

    void PeiyangBtnClick();  // cultivates once
    void AutoBtnClick();     // cultivates again and again
    void QuxiaoBtnClick();   // ends automatic cultivation
    void TuPoBtnClick();     // breaks through
    void HideWingClick();
    void HuanhuaClick();     // opens the fashions
    void ShuxingDanClick();  // opens the elixirs
    void WenhaoClick();

    bool IsNeedTuPo() const;  // whether the step is full, so that only a break-through leads on
    static int32_t GetNextStepKey(const Ref<WingDB>& row);
    // Returns the growth that all rows up to the key need together.
    static int64_t GetCurrentNextGrowthValue(int32_t key);

    Ref<WingStep> current, nextStep_go;
    Ref<Node> bestStepTip_go;  // shown in the place of the next step if there is none
    List<Ref<Sprite>> stars;
    Ref<Grid> star_grid, attrItem_grid;
    Ref<WingAttrItemData> wingAttrItem;
    Ref<Label> curExp_lbl;
    Ref<Sprite> curExp_spr;
    Ref<Node> power_tf, top_go;

    Ref<WingCost> peiYangEmpty_go, tupoEmpty_go;  // the costs of cultivating and of a break-through
    Ref<Node> autoBtn_btn, quxiaoBtn_btn, tuPoBtn_btn;
    Ref<Label> tuPoTips2_lbl;  // the level that a break-through needs
    Ref<Node> hideTick_go, huanhua_btn;
    Ref<Node> elixir_tf;
    Ref<AttributeAddItemUsedPanelData> AttributeAddItemUsedPanel_pref;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void ReceivePanelDataInfo(const Ref<Wing::S_C_OpenPanel>& info);
    void askForWings();
    void showGrowth(int32_t value);
    void showAttributes();
    void showStars();
    void showWhatIsNext();
    void showBreakThrough();
    void CloseAttrItemUsedPanel();

    bool WingCultivate();
    bool WingTuPo();
    bool request();
    void showAuto(bool isOn);

    static Ref<WinPanelLogic> panelLogic();
    bool isOfWing() const;  // false on the page of the shield, which only looks alike

    int32_t paneltypeID = 123401;
    // The wing's present stage and the next one. Both are none until the server has told them, and
    // the last stage has no next one.
    Ref<WingDB> curWingDbL, nextWingDbR;
    int32_t lastShowXxNum = 0;  // how many stars were lit last
    bool firstIntoPanel = true;
    Ref<PubPowerData> mPubPowerData;
    Ref<AttributeAddItemUsedPanelData> attrUsedPanel;
    DeedSlot answer;
    AutoSlot cultivations{this, &WingPanelData::WingCultivate, 0.5, &WingPanelData::showAuto};
    EffectSlot starUp{this};
};
