#pragma once

#include "core/custom_behavior.h"
#include "items/cells/item_param.h"

namespace engine {
class Label;
class Sprite;
}

// A cell in the bag of a growth system. On the tab for strengthening it has a box to tick, which
// makes the piece food.
class FourSystemBagItemData : public Component {
public:
    void Init(const Ref<InterMsg::InterItem>& it, PubItemUIType ui_type, bool can_select);
    void Clear();
    void ClickSelect();
    void Select();
    void UnSelect();
    bool isTicked() const;

    Ref<Node> item_tf, frontBox_go, select_go;
    int32_t mPos = 0;  // 0 if the cell is empty
};

// A slot for one of the six pieces that a growth system wears. Its node is named by its number.
class GrowthSlotView : public BQBaseData {
public:
    virtual void ShowAdd(bool show);  // the mark that offers to wear the bag's best piece
    virtual void Select();
    void ClickAddBtn();
    void ShowItemTips();
    void ChangeSelectBg(bool select);

    Ref<Sprite> bg_spr;
    Ref<Label> name_lbl;
    Ref<Node> item_tf, add_go;
    Ref<InterMsg::InterItem> mIt;
    int32_t mPos = 0;

protected:
    void hold(int32_t position, const Ref<InterMsg::InterItem>& item, PubItemUIType panel);

private:
    Ref<PubItemInitData> icon;
};

// A slot beside the model of the growth system.
class GrowthWornSlot : public GrowthSlotView {
public:
    void Init(int32_t pos, PubItemUIType panel);
    void ShowAdd(bool show) override;
};

class FourStrongEquipItemData : public GrowthSlotView {
public:
    void Init(int32_t pos, const Ref<InterMsg::InterItem>& it);
    void Select() override;

    Ref<Node> max_go;
};

class FourSuitEquipItemData : public GrowthSlotView {
public:
    void Init(const Ref<InterMsg::InterItem>& it, int32_t system_id);
    void InitEmpty(int32_t pos);
    void RefreshRedPoint();
    void Select() override;

    Ref<Node> redPoint_go;

private:
    Text suitState(int32_t systemId) const;
};

// A material of forging.
class GrowthCostCell : public Component {
public:
    void show(int32_t typeId, int32_t needed);

    Ref<Node> item_tf;
    Ref<Label> num_lbl;
};

// A cell with the item that lies at a position. Only scripts use it.
class SystemEquipStrongItemData : public Component {
public:
    void InitPos(int32_t pos, const Text& default_tip);

    Ref<Node> item_tf;
};

// Shows the piece in the holder's icon. Without a piece the icon is hidden.
Ref<PubItemInitData> showGrowthPiece(const Ref<Node>& holder, const Ref<InterMsg::InterItem>& piece,
                                     PubItemUIType panel);
