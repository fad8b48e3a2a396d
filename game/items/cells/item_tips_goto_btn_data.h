#pragma once

#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
}

// The button that leads to a place where an item can be had.
class ItemTipsGotoBtnData : public Component {
public:
    // `btn_name` is one of the sources of the item `target_id`, as ItemSource reads them.
    void InitData(const Text& btn_name, int32_t target_id);
    void BgClick();
    int32_t GetBuyLimit(const Text& buyData);

    Ref<Sprite> bg_btn, icon_spr;
    Ref<Label> name_lbl;

    Text btnName, param, buyDate;
    int32_t panelUid = 0;
    int32_t itemID = 0;  // the column `_t_type` of the source's function; only scripts read it
};
