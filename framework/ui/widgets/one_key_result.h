#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// A row with an item and how many of it there are.
class ResultObj : public Component {
public:
    Ref<Label> mCount;  // the name of the item
    Ref<Label> mNum;

    void SetParam(const Text& msg);  // `msg` is "item_amount". A row with the amount 0 is hidden.
};

// Shows what an action on many things at once has cost and brought.
class OneKeyResult : public Component {
public:
    Ref<Label> mYBCount;  // the ingots that it has cost
    Ref<Grid> mGrid;
    Ref<Node> ObjTran, ObjBlueprint;
    List<Ref<ResultObj>> AllObjs;

    void ShowResuilt(const Text& msg);  // `msg` is "money#item_amount;item_amount?ignored".
    void Close_Click();
    void HideObjs();
    void ReGrid();

private:
    Ref<ResultObj> addRow();
    int32_t fillRows(const List<Text>& rows);  // returns how many are shown
    void layOut(int32_t shown);
};
