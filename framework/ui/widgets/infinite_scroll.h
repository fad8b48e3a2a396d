#pragma once

#include "engine/names.h"

namespace engine {
class Panel;
class ScrollBar;
}

// A row of a QuillInfiniteScroll.
class QuillScrollItemBase : public Component {
public:
    virtual void DataConfig(int32_t index);  // fills the row with this entry of the data
};

// A list of any length that has only the rows in view and two lines more. A line that leaves the
// view comes back at the other end, with new data. It stands on the node of its scroll view.
class QuillInfiniteScroll : public Component {
public:
    int32_t mRow = 1;  // entries in a line
    float ItemHight = 100, ItemWight = 100;

    // Fills the list. `parent` lies in the view, and holds the rows and nothing else. The line of
    // `_startIndex` is the first in view.
    void InitCellData(int32_t dataCount, const Ref<Node>& itemGo, const Ref<Node>& parent,
                      int32_t _startIndex);
    void UpdateDataCount(int32_t dataCount);    // new entries are seen when the player gets there
    void StartRolling();                        // moves one line at most to each end
    Routine ResetBar();                         // for scripts
    void SpecifiedStopPosition(int32_t index);  // does nothing; scripts may replace it

private:
    void InitData();
    void ResetCell();
    int32_t rowsNeeded() const;
    void place(const Ref<Node>& row, int32_t index);
    void showStart();
    void followView();
    void skipUnseen();
    void rollForward();
    void rollBack();
    // Returns where the view's node stands when this line is the first in view.
    float edgeOf(float line) const;

    float ScrollViewHitht = 0;
    Ref<Node> Item, mItemParent;
    int32_t MaxItemNum = 0;     // how many rows there are; they stand in the order of their data
    int32_t NextIndex = 0;      // the entry behind the last row
    int32_t lastIndex = -1;     // what NextIndex was before the last row moved
    float InitPanelOffect = 0;  // edgeOf(0)
    float mItemOffect = 0;
    float SmoothOffextY = 1;  // the number of lines above the view, plus 1
    Ref<Panel> mUIPanel;      // none before the first list
    int32_t MaxDataCount = 0;
    Vec3 mTarget_V3;  // the place of the last row that moved
    bool isCanUpdate = false;
    Ref<ScrollBar> scrollBar;  // an invisible bar
    int32_t startIndex = 0;
};
