#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Table;
}

// One of the operator's announcements.
struct BullentinData : Object {
    Text Title;
    Text Content;  // with colour markup
    Text Img_url;
    Text Tpye;  // its kind, "1" to "4"
};

// The row of one announcement.
class BullebtinBlueprint : public Component {
public:
    void SetData(const Ref<Node>& board, const Ref<BullentinData>& data, int32_t index);
    void CheckDetail_Click();
    static Text TipStringHander(const Text& text);  // turns "[br]" into line breaks
    static Text GetFileName(const Text& path);

    Ref<Node> mBg, mSelect;  // the backgrounds of a row that isn't chosen, and of the chosen one
    Ref<Label> mName, mStateLab;
    Ref<BullentinData> mData;
    int32_t mId = 0;
};

// The panel "bullentinpanel". It shows the announcements that stand under "content" in its
// parameter, one at a time.
class BullentinControllerData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void ShowDetail_Click(const ValueMap& choice);
    void DestroyBlueprints();
    void Close();
    // These only send events, which scripts may hear.
    void GongGao_Click();
    void FAQ_Click();
    void About_Click();

    Ref<Grid> mLeftItemGrid;
    Ref<BullebtinBlueprint> GGBlueprint;
    Ref<Label> title;
    Ref<ScrollView> ContentScrollView;
    Ref<Label> mContent;
    Ref<Table> mContentTable;  // holds the pages of a long text
    Ref<Node> LabelBlueprint;

protected:
    void onDestroy() override;
};
