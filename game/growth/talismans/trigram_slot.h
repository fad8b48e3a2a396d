#pragma once

#include "growth/talismans/refining_logic.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Label;
}
class WingLianLingRItemData;

// One trigram of the array, with the talisman that hangs in it.
class TrigramSlot : public Component {
public:
    void show(int32_t trigram);
    void AddClick();   // opens the choice of a talisman for the trigram
    void IconClick();  // opens the levels of the trigrams

    Ref<Sprite> frame_spr, glow_spr, icon_btn;
    Ref<Node> add_btn, lock_spr, redPoint_go;
    Ref<Label> attr_lbl;  // what the trigram gives the wing, or the player's level that opens it
    Ref<WingLianLingRItemData> talisman;

private:
    void showTalisman(const Ref<LianLingItemData>& worn);

    int32_t gua = 0;
    EffectSlot quality{this}, chain{this};
};
