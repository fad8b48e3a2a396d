#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
}

// One of the operator's announcements.
struct BullentinData : Object {
    Text Title;
    Text Content;  // with colour markup
    Text Img_url;
    Text Tpye;  // its kind, "1" to "4"
};

// The panel "bullentinpanel": the announcements under "content" in its parameter, one at a time.
class BullentinControllerData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void Close();

    Ref<Node> bgParent_tf;
    Ref<Grid> mLeftItemGrid;
    Ref<Node> GGBlueprint;  // of a row
    Ref<Label> title, mContent;
    Ref<ScrollView> ContentScrollView;

private:
    void onRowClick(const Ref<Node>& row);
    void show(int index);

    List<Ref<BullentinData>> mDataList;
};
