#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class ScrollView;
}

// Tells of a mount's present suit and the next one, in the words of its layout.
class SuitPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void CloseClick();

    Ref<ScrollView> panel_sv;
    Ref<Label> suitName_lbl, attrDesp_lbl;
    Ref<Node> nextSuit_go;
    Ref<Label> nextSuitName_lbl, nextAttrDesp_lbl;
    Ref<Node> close_btn;
    Text panelName;
};

class QualitySuitPanelData : public SuitPanelData {};

// The panel for the suit of strengthened pieces. Its methods are empty, for scripts that fill it.
class HardenSuitPanelData : public SuitPanelData {
public:
    void AddListeners();
    void InitSuitDBData();
    void RemoveListeners();

protected:
    void onCreate() override;
    void onDestroy() override;
};
