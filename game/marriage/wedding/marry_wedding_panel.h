#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"

namespace MarrySystem {
struct S_C_WeddingPanel;
}
namespace engine {
class TextureWidget;
}
struct wedding_bookDB;

// One kind of wedding: what it costs, and what it brings the couple.
class MarryWeddingItemData : public Component {
public:
    void SetData(const Ref<wedding_bookDB>& grade);
    void BookClick();

    List<Ref<Node>> backgrounds;  // one for each kind of wedding
    Ref<Label> name_lbl;
    Ref<Node> reward1_tf, reward2_tf;
    Ref<TextureWidget> titleReward_tex;
    Ref<Label> titleName_lbl;
    Ref<Sprite> moneyIcon_spr;
    Ref<Label> moneyNum_lbl;

private:
    Ref<wedding_bookDB> weddingDB;
};

// The kinds of weddings that a couple may book.
class MarryWeddingPanelData : public CustomBehavior {
public:
    void WenhaoClick();

    Ref<Node> tip_go;     // shown while the money of an earlier booking is on its way back
    Ref<Label> time_lbl;  // how long the money still takes
    Ref<Sprite> effect_spr;
    Ref<Grid> item_grid;
    Ref<MarryWeddingItemData> marryWeddingItem_pref;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void awaitRefund(const Ref<MarrySystem::S_C_WeddingPanel>& state);
    void endRefund();

    CountdownSlot refund{this};
    EffectSlot petals{this};
};
