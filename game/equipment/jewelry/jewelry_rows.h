#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"
#include "tables/DBVector2.h"

namespace InterMsg {
struct InterItem;
}

// A row for one position of jewelry or guards, with the piece that is worn there.
class jewelryItemData : public Component {
public:
    void InitPos(int32_t pos);
    void SetRp(bool showRp);
    void BgClick();

    Ref<Sprite> bg_btn, iconBg_spr, icon_spr;
    Ref<Label> name_lbl;
    Ref<Node> undress_go, item_tf, rp_go;

    int32_t mPosition = 0;
    int32_t itemId = 0;  // 0 if nothing is worn
    Ref<InterMsg::InterItem> mInterItem;
};

// One thing that a step uses up: the piece itself, or a material.
class jewelryConsumeItemData : public Component {
public:
    void SetInfo(const DBVector2& info);  // a type and its count; type 0 empties it
    void SetPos(int32_t Pos);
    void BgClick();

    Ref<Sprite> bg_btn;
    Ref<Node> add_go;  // shown if another piece can be chosen
    Ref<Node> lock_go, item_tf;

    int32_t itemID = 0, mPos = 0;

private:
    void showFilled(bool isFilled);
};
