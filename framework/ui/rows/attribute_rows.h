#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
}

// An attribute with its value, or a free text in its place.
struct CommonAttrData : Object {
    CommonAttrData(int32_t key = 0, int64_t value = 0);
    explicit CommonAttrData(const Text& desc);

    void SetAttrData(int32_t key, int64_t value);
    void SetSpecialDesc(const Text& desc);

    int32_t attrKey = 0;
    int64_t attrValue = 0;
    Text specialDesc;
};

// The row of an attribute, with what the attribute is about to gain.
class CommonSingleAttrItemData : public CustomBehavior {
public:
    Ref<Label> attr_lbl, addAttr_lbl;
    Ref<Node> line_go;

    // With `isPercent`, `addValue` counts hundredths of a percent. If `widthLimit` is 0, the row is
    // as wide as its text.
    void InitData(const Ref<CommonAttrData>& data, bool showLine = false, int64_t addValue = 0,
                  int32_t widthLimit = 0, bool isPercent = false, const Text& addColor = {});
};

// A row with two attributes side by side.
class CommonAttrItemData : public CustomBehavior {
public:
    Ref<Label> attrLeft_lbl, attrLeftValue_lbl, attrRight_lbl, attrRightValue_lbl;

    // `showLine` does nothing here: this row has no line.
    void InitData(const Ref<CommonAttrData>& left, const Ref<CommonAttrData>& right,
                  bool showLine = false);
};
