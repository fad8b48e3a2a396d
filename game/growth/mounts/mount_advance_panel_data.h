#pragma once

#include "core/time/answer_slot.h"
#include "growth/mounts/mount_page.h"
#include "tables/DBVector2.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
namespace Mount {
struct attrKeyValue;
struct S_C_CultivateResult;
struct S_C_UpGradePanel;
}
struct MountAdvancedCfgDB;

// A row for an attribute: its value at the present grade and at the next one.
class MountAdvanceRow : public Component {
public:
    Ref<Label> type_lbl, num_lbl, add_lbl;
    Ref<Node> arrow_go;
};

// The page on which the mount advances from grade to grade and gets new looks.
class MountAdvancePanelData : public MountPage {
public:
    void AdvanceClick();
    void AutoClick();
    void AutoBuyClick();
    void OfferClick();  // opens an offer that costs money
    void HelpClick();

    Ref<Grid> attribute_grid;
    Ref<MountAdvanceRow> attribute_pref;
    Ref<Sprite> bar_spr;
    Ref<Label> barNum_lbl, anim_go, auto_lbl;
    Ref<Node> item_tf, upGo_go, full_go;
    Ref<Node> gouSpr_go;  // the tick that buys missing material
    Ref<Node> upRp_go, autoRp_go;

protected:
    void onCreate() override;

private:
    using Values = List<Ref<Mount::attrKeyValue>>;

    void UpdateOpenInfo(const Ref<Mount::S_C_UpGradePanel>& info);
    void ResultUpInfo(const Ref<Mount::S_C_CultivateResult>& result);
    void showGrade(int32_t grade);
    void SetPanelAttri(const Values& before, const Values& after);
    void SetBar(int32_t experience);
    void SetUpInfo();
    void SetRedPoint();
    void showGain();

    bool advanceByItself();
    void showAuto(bool isOn);

    Ref<MountAdvancedCfgDB> advacedDB;  // none if the table doesn't know the grade
    int32_t mGrade = 0;
    DBVector2 cost;
    DeedSlot advance, nextAdvance;  // for a tap, and for the automatic advances
    AutoSlot advances{this, &MountAdvancePanelData::advanceByItself, 0.1,
                      &MountAdvancePanelData::showAuto};
};
