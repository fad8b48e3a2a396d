/*
 * Declares the panel that feeds the ring's souls; its clicks choose a soul or send a request, and
 * its drawing rests on the ring record and soul number kept here.
 */
#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/list.h"

namespace MarriageRing {
struct S_C_Ring_Panel;
}
class AttributeRow;
struct ChangedItem;

// Feeds the souls of the marriage ring, one soul item at a time.
class MarryRingFosterPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // a LogicLibrary::MarryRingParam

    void PowerClick();
    void DefenceClick();
    void HpClick();
    void UseClick();
    void Close();

    List<Ref<Sprite>> tabs;
    List<Ref<Node>> redPointList;
    Ref<Node> consumeItem_tf;
    Ref<Label> consumeName_lbl, consumeNum_lbl, useStatus_lbl;
    Ref<Grid> attribute_grid;
    Ref<AttributeRow> attribute_pref;
    // Just one of the two shows, by whether the soul is full.
    Ref<Node> noFullLevel_go, fullLevel_go;

protected:
    void onCreate() override;

private:
    void UpdateRingData(const Ref<MarriageRing::S_C_Ring_Panel>& record);
    void Process_Item_Change(const ChangedItem& change);
    void ShowRingSoulData(int32_t soul);
    void refresh();

    // None until Init or a ring record brings it.
    Ref<MarriageRing::S_C_Ring_Panel> ring;
    // A MarryRingParam::Soul value, which also serves as the index into the ring's soul list.
    int32_t currentRingTypeID = 0;
    DeedSlot feeding;
};
