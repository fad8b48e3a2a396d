#pragma once

#include "ui/panels/view_logic.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}

// The cell of one held item, in the bag, the depot or a warehouse. The cell doesn't notice when the
// item changes; its panel has to fill it again.
class EQItemData : public Component {
public:
    void InitPos(int32_t pos, bool inDecompose);  // hides the cell if no known item lies there
    void FreshTag();

    void On_Click();
    void Double_Click();
    void On_DragStart();
    void On_DragEnd();
    bool isPairedWith(const Object* logic) const { return Logic == logic; }

    Ref<Sprite> mQuaBG, mQuaEffect;  // the frame and its glow
    Ref<TextureWidget> mIcon;
    Ref<Node> mBind;
    Ref<Sprite> mTag;  // marks the item as better, worse or forbidden
    Ref<Node> mNumObj, mLevelObj;
    Ref<Label> mNumLabel, mLevelLabel, fashiontype_lbl;
    Ref<Node> mStarObj;         // its children are the stars
    Ref<Node> DecomposeSelect;  // marks an item that is chosen for decomposing or recycling
    Ref<Node> DecomposeEffect;  // the parent of the effect `sucessEffName`, if the layout names one
    Text sucessEffName;

    int32_t shownType = 0;
    Ref<Object> Logic;
    Callback<int32_t, bool> LogicInitPos;
    DataCallLogic LogicOnDestroy, LogicOn_Click, LogicDouble_Click, LogicOn_DragStart,
        LogicOn_DragEnd, LogicOn_FreshTag;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    void pairWithLogic();
};
