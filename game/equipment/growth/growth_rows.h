#pragma once

#include "core/custom_behavior.h"
#include "items/cells/item_param.h"

namespace engine {
class Label;
class Sprite;
}

// A cell of a growth system's bag. As food it has a tick.
class FourSystemBagItemData : public Component {
public:
    void Init(const Ref<InterMsg::InterItem>& it, PubItemUIType ui_type, bool can_select);
    void Clear();
    void ClickSelect();
    void Select();
    void UnSelect();
    bool isTicked() const;

    Ref<Node> item_tf, frontBox_go, select_go;
    int32_t mPos = 0;  // 0: empty
};

// One of a system's six places. Its node is named by its number.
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

// Beside the system's model.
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

// The icon of whatever lies at a position, for scripts.
class SystemEquipStrongItemData : public Component {
public:
    void InitPos(int32_t pos, const Text& default_tip);

    Ref<Node> item_tf;
};

// The holder's icon shows that piece, or hides for none.
Ref<PubItemInitData> showGrowthPiece(const Ref<Node>& holder, const Ref<InterMsg::InterItem>& piece,
                                     PubItemUIType panel);
