#pragma once

#include "engine/names.h"

namespace engine {
class Panel;
class ScrollBar;
}

// A row of a QuillInfiniteScroll.
class QuillScrollItemBase : public Component {
public:
    virtual void DataConfig(int32_t index);  // fills it with that entry of the data
};

// A list of any length that has only the rows in view and two lines more. A line that leaves the
// view comes back at the other end, with new data. It stands on the node of its scroll view.
class QuillInfiniteScroll : public Component {
public:
    int32_t mRow = 1;  // entries in a line
    float ItemHight = 100, ItemWight = 100;

    // Below `parent`, which is in the view, stand the rows and nothing else. The line of
    // `_startIndex` is the first in view.
    void InitCellData(int32_t dataCount, const Ref<Node>& itemGo, const Ref<Node>& parent,
                      int32_t _startIndex);
    void UpdateDataCount(int32_t dataCount);    // shown when the player gets there
    void StartRolling();                        // moves one line at most to each end
    Routine ResetBar();                         // for scripts, like the next one
    void SpecifiedStopPosition(int32_t index);  // does nothing by itself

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
    float edgeOf(float line) const;  // where the view stands when that line is its first

    float ScrollViewHitht = 0;
    Ref<Node> Item, mItemParent;
    int32_t MaxItemNum = 0;     // rows, in the order of their data
    int32_t NextIndex = 0;      // the data behind the last row
    int32_t lastIndex = -1;     // where the last row that moved has come from or gone to
    float InitPanelOffect = 0;  // edgeOf(0)
    float mItemOffect = 0;
    float SmoothOffextY = 1;  // 1 and the lines above the view
    Ref<Panel> mUIPanel;      // none before the first list
    int32_t MaxDataCount = 0;
    Vec3 mTarget_V3;  // of the last row that moved
    bool isCanUpdate = false;
    Ref<ScrollBar> scrollBar;  // not seen
    int32_t startIndex = 0;
};
