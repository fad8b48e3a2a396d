#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// An item and how many of it there are.
class ResultObj : public Component {
public:
    Ref<Label> mCount;  // the item
    Ref<Label> mNum;

    void SetParam(const Text& msg);  // "item_amount"; a row of none is hidden
};

// What an action on many things at once has brought.
class OneKeyResult : public Component {
public:
    Ref<Label> mYBCount;  // the money
    Ref<Grid> mGrid;
    Ref<Node> ObjTran, ObjBlueprint;
    List<Ref<ResultObj>> AllObjs;

    void ShowResuilt(const Text& msg);  // "money#item_amount;item_amount?ignored"
    void Close_Click();
    void HideObjs();
    void ReGrid();

private:
    Ref<ResultObj> addRow();
    int32_t fillRows(const List<Text>& rows);  // returns how many are shown
    void layOut(int32_t shown);
};
