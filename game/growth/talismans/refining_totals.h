#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
}
class AttributeRow;

// All that spirit refining gives.
class WingLianLingTipPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the server's answer
    void MaskCloseClick();

    Ref<Label> attr1_lbl, attr2_lbl;  // of the array, of the chains
    Ref<Grid> attr3_grid;
    Ref<AttributeRow> attrItem;
};
