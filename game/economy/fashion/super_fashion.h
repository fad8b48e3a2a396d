#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"

class UI3DModel;
namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}
struct chaojishizhuangDB;

// A piece of the suit, with a button that leads to where it can be had.
class ChaoJiShiZhuangItemData : public CustomBehavior {
public:
    void InitData(const Ref<chaojishizhuangDB>& row);
    void ClickGoTo();
    bool leadsToLadder() const;

    Ref<Node> item_tf;
    Ref<Label> name_lbl;
    Ref<Sprite> btn_bg;

private:
    Ref<chaojishizhuangDB> row;
};

// The panel of a fashion suit that can be collected for a limited time. The hero wears the whole
// suit, and a list shows its pieces.
class ChaoJiShiZhuangPanelData : public CustomBehavior {
public:
    void ClosePanel();

    Ref<Sprite> model_spr;
    Ref<ScrollView> item_sv;
    Ref<Grid> item_grid;
    Ref<ChaoJiShiZhuangItemData> item_pref;
    Ref<Label> time_lbl, title_lbl;

protected:
    void onStart() override;

private:
    void ModelId(int32_t suit);
    void InitGuide();

    Ref<UI3DModel> figure;
    CountdownSlot count{this};
};
