#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
namespace Wing {
struct S_C_RefineSpiritAllAttr;
}
class PubPowerData;
class TrigramSlot;
class WingLianLingRItemData;

// The wing's page for spirit refining: the array of eight trigrams, and the talismans in the bag.
class WingLianLingMainPanelData : public CustomBehavior {
public:
    void UpLvGwClick();    // opens the levels of the trigrams
    void MiddleClick();    // shows all that refining gives
    void OneKeyFJClick();  // opens the window that decomposes talismans by quality
    void HelpClick();

    List<Ref<TrigramSlot>> slots;
    Ref<Node> active_go;  // shown while all trigrams are open
    Ref<Label> lv_lbl;
    Ref<Sprite> middleEffect_spr;
    Ref<Node> upLvGwRp_go, power_tf, none_tf;
    Ref<Grid> rItem_grid;
    Ref<WingLianLingRItemData> rItem;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void RefineSpiritAllAttr(const Ref<Wing::S_C_RefineSpiritAllAttr>& totals);
    void belongingsChanged();
    void levelChanged();
    void refresh();
    void showArray();

    Ref<PubPowerData> mPubPowerData;
    EffectSlot resting{this}, awake{this};
    RefreshSlot redraw{this, &WingLianLingMainPanelData::refresh};
};
