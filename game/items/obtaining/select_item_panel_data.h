#pragma once

#include "core/custom_behavior.h"
#include "core/model_manager.h"

namespace CommonSpace {
struct AwardItemNode;
}
namespace DisItem {
struct Msg_S2C_DisItem_Optional_Award;
}
namespace engine {
class Grid;
class Label;
class ScrollView;
}

namespace LogicLibrary {

// Opens the panel of choices when the server says that a box lets the player choose.
class SelectItemPanelLogic : public ModelBase {
public:
    static constexpr char ProtoName[] = "DisItem";

    void UpdatePanelInfo(const Ref<DisItem::Msg_S2C_DisItem_Optional_Award>& offer);
};

}

// One reward that the player can choose.
class SelectItemPanelItemData : public Component {
public:
    void SetInfo(const Ref<CommonSpace::AwardItemNode>& info, int32_t index);
    void ClickItem();
    void LuaCall();  // called when the row is filled; empty, for scripts

    Ref<Label> name_lbl, arr_lbl;
    Ref<Node> itemParent_tf;
    int32_t mIndex = -1;  // the reward's number, from 1
    Ref<CommonSpace::AwardItemNode> mInfo;
};

// The rewards of a box, of which the player takes one.
class SelectItemPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void ClickOperate();
    void ClickClose();

    Ref<Node> bgParent_tf;
    Ref<ScrollView> scrollView_sv;
    Ref<Grid> itemParent_grid;
    Ref<SelectItemPanelItemData> Go_Item;
    Ref<Node> selectEffect_tf;
    Ref<Label> tip_lbl;
    Ref<SelectItemPanelItemData> curItemData;

protected:
    void onCreate() override;

private:
    void choose(const Value& row);
};
