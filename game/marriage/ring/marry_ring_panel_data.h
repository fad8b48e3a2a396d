#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/list.h"
#include "ui/kit/attribute_lines.h"

namespace MarriageRing {
struct S_C_Ring_Panel;
struct S_C_Upgrade_Result;
}
namespace engine {
class TextureWidget;
}
class PubPowerData;
struct ChangedItem;
struct RingAttribute;
struct marriage_ring_attri_csv_jsonDB;

namespace LogicLibrary {

// Which soul is to be fed, and the ring that it belongs to.
struct MarryRingParam : Object {
    enum Soul : int32_t { Attack, Defence, Vitality };
    int32_t typeID = Attack;
    Ref<MarriageRing::S_C_Ring_Panel> S_C_Ring_Panel;
};

}

// An attribute of the ring, with what love and souls add to it.
class RingAttributeRow : public AttributeRow {
public:
    void showRing(const RingAttribute& attribute);

    Ref<Label> love_lbl, foster_lbl;
};

// The page of the marriage ring. Stones raise its level, and soul items feed its three souls.
class MarryRingPanelData : public CustomBehavior {
public:
    void HelpClick();
    void ChangeRingClick();
    void PowerRingClick();
    void DeferenceRingClick();
    void HpRingClick();
    void AutoLevelUpClick();  // starts or stops the automatic levelling

    Ref<Label> ringName_lbl, ringLevel_lbl, levelProgress_lbl, autoStatus_lbl;
    Ref<TextureWidget> ring_tex;
    Ref<Sprite> levelSlider_sd;
    Ref<Node> power_tf, consumeItem_tf;
    // What the next level takes, or the sign that the ring has reached the last one.
    Ref<Node> noFullLevel_go, fullLevel_go;
    Ref<Node> autoRedPoint_go;
    List<Ref<Label>> soulLabels;  // how much each soul was fed, and how much it takes
    List<Ref<Node>> fosterRedPointList;
    Ref<Grid> attribute_grid;
    Ref<RingAttributeRow> attribute_pref;

protected:
    void onCreate() override;

private:
    void UpdateRingData(const Ref<MarriageRing::S_C_Ring_Panel>& record);
    void UpdateRingLevelUpStatus(const Ref<MarriageRing::S_C_Upgrade_Result>& result);
    void OnRingItemSelect(int32_t item);
    void Process_Item_Change(const ChangedItem& change);
    void showLevel(const marriage_ring_attri_csv_jsonDB& level);
    void CheckRedPoint();
    void foster(int32_t soul);
    bool levelUp();
    void showAuto(bool isOn);

    Ref<MarriageRing::S_C_Ring_Panel> ring;  // none until the server has told it
    Ref<PubPowerData> pubPowerData;
    DeedSlot answer;
    AutoSlot levelsUp{this, &MarryRingPanelData::levelUp, 0.1, &MarryRingPanelData::showAuto};
};
