/*
 * Scrolls through long data with a few rows that are used again and again. InitCellData makes the
 * rows and moves the view to the first line; after that each move of the panel's clip region calls
 * followView. It first jumps over lines that nobody would see, then rolls line by line, moving
 * rows from one end to the other and filling them anew. The order of the rows under their parent,
 * NextIndex and SmoothOffextY must change together, as the rows are found by their place among the
 * children.
 */
#include "ui/widgets/infinite_scroll.h"

#include "core/diagnostics/log.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"

void QuillScrollItemBase::DataConfig(int32_t index)
{
    LoggerHelper::Info("index--> " + std::to_string(index), nullptr, true);
}

void QuillInfiniteScroll::InitCellData(int32_t dataCount, const Ref<Node>& itemGo,
                                       const Ref<Node>& parent, int32_t _startIndex)
{
    Item = itemGo;
    mItemParent = parent;
    MaxDataCount = dataCount;
    // The start is rounded down to the beginning of its line: with 3 entries in a line, 7 becomes
    // 6.
    startIndex = _startIndex - _startIndex % mRow;
    // The view moves while the rows are made, and they must not follow it yet.
    isCanUpdate = false;
    // The panel is set only by InitData, so it tells whether the bar and the handler exist
    // already. A second handler would follow each move twice.
    if (mUIPanel)
        ResetCell();
    else
        InitData();

    MaxItemNum = rowsNeeded();
    for (int32_t index = startIndex; index < startIndex + MaxItemNum; ++index) {
        const Ref<Node> row = instantiate(Item, mItemParent);
        row->setActive(true);
        row->setName(std::to_string(index));
        place(row, index);
    }
    showStart();
    isCanUpdate = MaxItemNum > 0;
}

void QuillInfiniteScroll::InitData()
{
    mUIPanel = node()->component<Panel>();
    InitPanelOffect = node()->localPosition().y;
    ScrollViewHitht = mUIPanel->finalClipRegion().w;
    mItemOffect = -ItemHight;
    // The rows are placed by their index here, and a working grid would arrange them its own way.
    if (const auto grid = mItemParent->component<Grid>())
        grid->setEnabled(false);

    const Ref<Node> bar = Node::create("Scroll Bar", node());
    scrollBar = bar->add<ScrollBar>();
    node()->component<ScrollView>()->setVerticalBar(scrollBar);
    mUIPanel->clipMoved.add({this, &QuillInfiniteScroll::followView});
}

void QuillInfiniteScroll::ResetCell()
{
    for (const Ref<Node>& row : mItemParent->children())
        destroy(row);
    node()->component<ScrollView>()->stop();
}

int32_t QuillInfiniteScroll::rowsNeeded() const
{
    // A view of 450 with lines of 100 gets 4 + 2 = 6 lines, enough to cover it when the first and
    // last are cut off.
    const float lines = std::floor(ScrollViewHitht / ItemHight) + 2;
    return int32_t(std::min(float(MaxDataCount), float(mRow) * lines));
}

void QuillInfiniteScroll::place(const Ref<Node>& row, int32_t index)
{
    mTarget_V3 = {ItemWight * float(index % mRow), mItemOffect * float(index / mRow)};
    row->setLocalPosition(mTarget_V3);
    guard("a list's row", [&] { row->component<QuillScrollItemBase>()->DataConfig(index); });
}

void QuillInfiniteScroll::showStart()
{
    const auto line = float(startIndex / mRow);
    const auto view = node()->component<ScrollView>();
    view->moveBy({0, edgeOf(line) - node()->localPosition().y});
    scrollBar->setValue(0);
    SmoothOffextY = line + 1;
    NextIndex = startIndex + MaxItemNum;
    lastIndex = startIndex - 1;
}

float QuillInfiniteScroll::edgeOf(float line) const
{
    return InitPanelOffect + ItemHight * line;
}

void QuillInfiniteScroll::UpdateDataCount(int32_t dataCount)
{
    MaxDataCount = dataCount;
}

// Moves lines until the view is covered, because a fast finger passes several in a frame.
void QuillInfiniteScroll::followView()
{
    if (!isCanUpdate)
        return;
    skipUnseen();
    float before;
    do {
        before = SmoothOffextY;
        StartRolling();
    } while (SmoothOffextY != before);
}

// When the view has moved a long way, skips the lines in between, so that only the rows at its end
// are filled.
void QuillInfiniteScroll::skipUnseen()
{
    const float away = std::floor((node()->localPosition().y - InitPanelOffect) / ItemHight);
    const int32_t way = std::max(int32_t(away), 0) - int32_t(SmoothOffextY - 1);
    const int32_t left = (MaxDataCount - NextIndex) / mRow;
    // One line more than there are is left to roll, so that every row gets new data. With 6 rows,
    // one to a line, and 100 entries, a jump of 20 lines skips 20 - 7 = 13, and the loop rolls the
    // other 7.
    const int32_t filled = MaxItemNum / mRow + 1;
    const int32_t skipped =
        way > 0 ? std::max(std::min(way, left) - filled, 0) : std::min(way + filled, 0);
    SmoothOffextY += float(skipped);
    NextIndex += skipped * mRow;
}

void QuillInfiniteScroll::StartRolling()
{
    if (!isCanUpdate)
        return;
    const float y = node()->localPosition().y;
    if (y >= edgeOf(SmoothOffextY) && NextIndex != lastIndex && NextIndex < MaxDataCount)
        rollForward();
    if (y <= edgeOf(SmoothOffextY - 1) && SmoothOffextY >= 2 && NextIndex != lastIndex)
        rollBack();
}

void QuillInfiniteScroll::rollForward()
{
    SmoothOffextY += 1;
    for (int32_t i = 0; i < mRow && NextIndex < MaxDataCount; ++i) {
        const Ref<Node> row = mItemParent->child(0);
        row->moveLast();
        place(row, NextIndex);
        lastIndex = NextIndex++;
        LoggerHelper::Debug("侠客索引==1==NextIndex-->" + std::to_string(NextIndex));
    }
}

// Moves the rows of the last line to the beginning. The last line may be a short one.
void QuillInfiniteScroll::rollBack()
{
    SmoothOffextY -= 1;
    // With 3 entries in a line and NextIndex at 8, the last line has 7 % 3 + 1 = 2 rows, and only
    // these move. The second condition keeps the index from going below 0.
    for (int32_t left = (NextIndex - 1) % mRow + 1; left > 0 && NextIndex > MaxItemNum; --left) {
        const Ref<Node> row = mItemParent->child(MaxItemNum - 1);
        row->moveFirst();
        place(row, NextIndex - MaxItemNum - 1);
        lastIndex = NextIndex--;
    }
}

Routine QuillInfiniteScroll::ResetBar()
{
    co_await seconds(0.5);
    scrollBar->setValue(0);
}

void QuillInfiniteScroll::SpecifiedStopPosition(int32_t) {}
