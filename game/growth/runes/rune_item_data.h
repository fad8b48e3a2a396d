#pragma once

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"

// A rune or glyph. A negative id is that of a locked one.
class RuneItemData : public Component {
public:
    void show(int32_t talent, bool isChosen, bool canRise);
    void OnItemClick();

    Ref<Sprite> spriteIcon;
    Ref<Label> labelTip;  // its name, or why it is locked
    Ref<Node> objBgRuneSelected, objCanTip, objSuo;
    Ref<Sprite> effect_spr;
    Callback<int32_t> chosen;  // by its id; none beside the ring

private:
    static Text reasonOf(int32_t talent);

    int32_t itemID = 0;
};
