#pragma once

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"

// A rune or glyph on the page. The id of a locked one is negative.
class RuneItemData : public Component {
public:
    void show(int32_t talent, bool isChosen, bool canRise);
    void OnItemClick();

    Ref<Sprite> spriteIcon;
    Ref<Label> labelTip;  // the rune's name, or why it is locked
    Ref<Node> objBgRuneSelected, objCanTip, objSuo;
    Ref<Sprite> effect_spr;
    int32_t itemID = 0;
    Callback<Ref<RuneItemData>> chosen;  // not set for the one beside the ring

private:
    static Text reasonOf(int32_t talent);
};
