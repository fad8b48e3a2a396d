#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class ScrollView;
}

// The frame for a character's strengthening suit and the next one. Scripts fill it, in the place of
// the empty methods.
class HardenSuitPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void AddUIListeners();
    void AddListeners();
    void InitSuitDBData();
    void RemoveListeners();
    void CloseClick();
    void PlaySound();

    Ref<ScrollView> panel_sv;
    Ref<Label> suitName_lbl, attrDesp_lbl;
    Ref<Node> nextSuit_go;
    Ref<Label> nextSuitName_lbl, nextAttrDesp_lbl;
    Ref<Node> close_btn;
    Text panelName = "hardensuitpanel";

protected:
    void onCreate() override;
    void onDestroy() override;
};
