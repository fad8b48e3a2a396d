/*
 * Drives long scrolling lists that keep few rows and fill them anew, and checks which entries
 * stand where. The main fixture fills the list, moves its view by lines and compares the row nodes
 * with the entries they claim to show, while a counter of fills limits the cost. Two further tests
 * look at a table whose rows slide to their places and at a scroll bar of fixed thumb size.
 */
#include "engine/widgets/controls.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/tweener.h"
#include "tests/kit/screen.h"
#include "tests/ui/counted_row.h"
#include "ui/widgets/lock_scroll.h"
#include "ui/widgets/table_adapter.h"

#include <random>

namespace {

// A long list whose view is seven and a half lines high.
class LongList : public Screen {
protected:
    // A view of 7.5 lines touches 8 of them, also when it stands up to half a line further on:
    // from 0.4 it reaches to 7.9.
    static constexpr int lineHeight = 48, linesInView = 8;

    LongList()
    {
        row->add<Sprite>()->setSize(100, lineHeight);
        row->add<CountedRow>();
    }

    void fill(int count, int start = 0)
    {
        list->InitCellData(count, row, rows, start);
        frames(1);
    }
    void scrollTo(float line)
    {
        list->node()->component<ScrollView>()->moveBy(
            {0, line * lineHeight - list->node()->localPosition().y});
    }
    // Expects that the rows follow one another, each at the place of its entry, and cover the view.
    void expectShown(int count, int line)
    {
        const int first = rows->child(0)->component<CountedRow>()->entry;
        for (int i = 0; i < rows->childCount(); ++i) {
            const int entry = first + i;
            ASSERT_EQ(rows->child(i)->component<CountedRow>()->entry, entry);
            ASSERT_EQ(rows->child(i)->localPosition(),
                      Vec3(list->ItemWight * float(entry % list->mRow),
                           float(-lineHeight * (entry / list->mRow))));
        }
        const int end = first + rows->childCount();
        ASSERT_GE(first, 0);
        ASSERT_LE(end, count);
        // Spare rows may stand before and behind the view, so these are bounds and not equal
        // numbers. A short list ends at its count.
        ASSERT_LE(first, line * list->mRow);
        ASSERT_GE(end, std::min(count, (line + linesInView) * list->mRow));
    }

    const Ref<QuillInfiniteScroll> list = show<QuillInfiniteScroll>("infinitescroll");
    const Ref<Node> rows = list->node()->find("rows");
    const Ref<Node> row = Node::createTemplate("row");
};

TEST_F(LongList, ShowsTheRightRowsAfterAnyWayAtTheCostOfThoseInView)
{
    // The fixed seed gives the same moves in each run, so a failure can be repeated.
    std::mt19937 random(7);
    for (const auto& [count, perLine] : {std::pair(10'000, 1), {10'000, 3}, {41, 2}, {5, 1}}) {
        list->mRow = perLine;
        fill(count);
        // Nine lines are kept, one more than the view touches, or fewer if the list is shorter.
        ASSERT_EQ(rows->childCount(), std::min(count, 9 * perLine));
        // Rounds up to whole lines and takes off the seven that fit fully: 41 entries by 2 make 21
        // lines, so the last is 14. Five entries would give -2, hence the lower bound of 0.
        const int lastLine = std::max((count + perLine - 1) / perLine - 7, 0);
        int line = 0;
        for (int move = 0; move < 200; ++move) {
            const int far[] = {0, lastLine, int(random() % unsigned(lastLine + 1))};
            // Each fourth move may jump to the start, the end or anywhere; the others go at most
            // three lines either way.
            line = move % 4 == 0 ? far[random() % 3]
                                 : std::clamp(line + int(random() % 7) - 3, 0, lastLine);
            SCOPED_TRACE(testing::Message() << count << " by " << perLine << ", line " << line);
            CountedRow::fills = 0;
            scrollTo(float(line) + float(random() % 2) * 0.4f);
            ASSERT_NO_FATAL_FAILURE(expectShown(count, line));
            // The limit depends on the rows that exist and not on the count: with one in a line, a
            // jump through 10,000 entries may fill 18 rows at most.
            ASSERT_LE(CountedRow::fills, 2 * rows->childCount());
        }
    }
}

TEST_F(LongList, BeginsWhereItIsToldAndGrows)
{
    fill(0);
    scrollTo(3);
    EXPECT_EQ(rows->childCount(), 0);

    fill(30, 20);
    EXPECT_NEAR(list->node()->localPosition().y, 20 * lineHeight, 1);
    expectShown(30, 20);
    scrollTo(23);
    list->UpdateDataCount(60);
    scrollTo(40);
    expectShown(60, 40);
}

TEST_F(LongList, FingerReachesBothEnds)
{
    fill(40, 10);
    const auto view = list->node()->component<ScrollView>();
    // Twelve strokes of five drags by 40 make 2400 units, or 50 lines, more than the list is long.
    // The hundred frames let it come to rest, at 40 - 7.5 = 32.5 lines or at 0.
    const auto swipe = [&](float way) {
        for (int stroke = 0; stroke < 12; ++stroke) {
            view->press(true);
            for (int step = 0; step < 5; ++step, frames(1))
                view->drag({0, way});
            view->press(false);
            frames(10);
        }
        frames(100);
        return list->node()->localPosition().y / lineHeight;
    };
    EXPECT_NEAR(swipe(40), 32.5, 0.05);
    EXPECT_NEAR(swipe(-40), 0, 0.05);
}

using Lists = Screen;

TEST_F(Lists, RowsSlideToTheirPlacesAndBack)
{
    const auto table = add<UITableAdapter>();
    table->columns = 1;
    table->padding = {10, 5};
    for (const int height : {40, 100, 40})
        addNode(table->node())->add<Sprite>()->setSize(200, height);
    const Ref<Node> sliding = table->node()->child(2);
    sliding->add<PositionTween>()->duration = 0.2f;
    table->CustomReposition();
    // A row takes its height and the padding of 5 above and below it, and is placed by its centre:
    // 50 + 5 + 50 = 105 for the second and 50 + 110 + 5 + 20 = 185 for the third. The one with the
    // tween has not moved yet.
    EXPECT_EQ(table->node()->child(1)->localPosition(), Vec3(0, -105));
    EXPECT_EQ(sliding->localPosition(), Vec3());
    frames(15);
    EXPECT_EQ(sliding->localPosition(), Vec3(0, -185));

    table->ResetZero();
    frames(15);
    for (const Ref<Node>& row : table->node()->children())
        EXPECT_EQ(row->localPosition(), Vec3());
}

TEST_F(Lists, LockedThumbKeepsItsSize)
{
    const auto bar = add<ScrollBar>();
    bar->node()->add<LockScroll>();
    frames(1);
    bar->setBarSize(0.9f);
    EXPECT_FLOAT_EQ(bar->barSize(), 0.2f);
}

}
