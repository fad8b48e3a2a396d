#pragma once

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"
#include "equipment/common/item_box.h"

// A row with one attribute. It is a slot of the worn piece, named by its number, or an attribute
// that the material can give.
class RefineAttrItemData : public Component {
public:
    void InitData(const Text& attr, bool canSelect, int32_t attrId);
    void SetSelect(bool show);
    int32_t GetAttrId() const;
    void SelectAttr();

    Ref<Label> attrLab;
    Ref<Sprite> selectBg, selectYuan, selectkuang;
    bool canSelect = false;

private:
    int32_t attrId = 0;
};

// One material in the list to choose from.
class RefineCaiLiaoItemData : public Component {
public:
    void SetData(const Ref<InterMsg::InterItem>& item);  // without an item, shows an empty cell
    void Reset();
    Ref<InterMsg::InterItem> BagItem() const;
    void IconBGClick();

    Ref<Sprite> iconQuality_spr;
    Ref<TextureWidget> icon_tex;
    Ref<Node> levelBG_go, numBG_go, select_go, JueBan_go;
    Ref<Label> level_lbl, num_lbl;

private:
    ItemBox box() const;

    Ref<InterMsg::InterItem> bagItem;
};
