#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
}
class AttributeRow;

// The window with all that spirit refining gives.
class WingLianLingTipPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // param: the server's answer
    void MaskCloseClick();

    Ref<Label> attr1_lbl, attr2_lbl;  // the bonuses of the array and of the chains
    Ref<Grid> attr3_grid;
    Ref<AttributeRow> attrItem;
};
