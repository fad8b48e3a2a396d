#pragma once

#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
}

// One of the places where an item can be had, as its row names them: "uid;item_shop#param", where
// both additions may be missing.
struct ItemSource {
    int32_t function = 0;
    std::optional<Text> buyData, param;

    static ItemSource parse(const Text& entry);
    static int32_t buyLimit(const Text& buyData);  // at one time; 99 where no shop has the item
};

// The button that leads to such a place.
class ItemTipsGotoBtnData : public Component {
public:
    void InitData(const Text& btn_name, int32_t target_id);  // an entry of that item's sources
    void BgClick();
    void PlaySound();
    int32_t GetBuyLimit(const Text& buyData);

    Ref<Sprite> bg_btn, icon_spr;
    Ref<Label> name_lbl;

    Text btnName, param, buyDate;
    int32_t panelUid = 0;
    int32_t itemID = 0;  // the function's kind, for scripts

private:
    Text chapterName() const;
};
