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

// One attribute, and what it is about to gain.
class CommonSingleAttrItemData : public CustomBehavior {
public:
    Ref<Label> attr_lbl, addAttr_lbl;
    Ref<Node> line_go;

    // A gain in percent is counted in hundredths. A width of 0 is as wide as the text.
    void InitData(const Ref<CommonAttrData>& data, bool showLine = false, int64_t addValue = 0,
                  int32_t widthLimit = 0, bool isPercent = false, const Text& addColor = {});
};

// Two attributes side by side.
class CommonAttrItemData : public CustomBehavior {
public:
    Ref<Label> attrLeft_lbl, attrLeftValue_lbl, attrRight_lbl, attrRightValue_lbl;

    void InitData(const Ref<CommonAttrData>& left, const Ref<CommonAttrData>& right,
                  bool showLine = false);  // it has no line
};
