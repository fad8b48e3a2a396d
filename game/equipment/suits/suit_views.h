#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/scroll.h"

// One stage of a suit: how many pieces it needs, what it gives, and whether it is active.
class SuitAddAttrItemData : public Component {
public:
    void Init(int32_t pieces, const Text& attributes, int32_t state);
    void ChangeType(int32_t state);
    void PlaySound();

    Ref<Sprite> typeBg_spr;
    Ref<Label> type_lbl, desp_lbl, title_lbl;

    int32_t title = 0;
    Text desp;
    int32_t type = 0;  // 0: not active

private:
    void ShowPanel();
};

// Tells of the suits of a mount's equipment, in the words of its layout.
class QualitySuitPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void CloseClick();
    void PlaySound();

    Ref<ScrollView> panel_sv;
    Ref<Label> suitName_lbl, attrDesp_lbl;
    Ref<Node> nextSuit_go;
    Ref<Label> nextSuitName_lbl, nextAttrDesp_lbl;
    Ref<Node> close_btn;
};
