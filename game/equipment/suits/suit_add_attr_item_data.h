#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

// One stage of a suit: how many pieces it needs, what it gives, and whether it is active.
class SuitAddAttrItemData : public Component {
public:
    void Init(int32_t pieces, const Text& attributes, int32_t state);
    void ChangeType(int32_t state);

    Ref<Sprite> typeBg_spr;
    Ref<Label> type_lbl, desp_lbl, title_lbl;

    int32_t title = 0;  // how many pieces the stage needs
    Text desp;
    int32_t type = 0;  // 0 until the player has activated the stage

private:
    void ShowPanel();
};
