#pragma once

#include "engine/names.h"

namespace engine {
class Label;
class Sprite;
}
class UI3DModel;
struct WingDB;

// A step of the wing: its number, its name and its look.
class WingStep : public Component {
public:
    void show(const WingDB& row, int32_t systemUId);

    Ref<Label> stepNum_lbl, wingName_lbl;
    Ref<Sprite> mModTran_tf;

private:
    Ref<UI3DModel> uI3DModel;
    int32_t modeId = 0;
};

// A row with an attribute: its present value and that after the next star, such as "2;100". Both
// are shown with what spirit refining adds.
class WingAttrItemData : public Component {
public:
    void InitShowInfo(const Text& curAttr, const Text& nextAttr, const Text& curAttrMax,
                      const Text& nextAttrMax);

    Ref<Label> attrName_lbl, attrValueCur_lbl, attrValueNext_lbl;
};
