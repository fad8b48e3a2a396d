/*
 * Checks two ways of filling a scrolled grid: showLongRows(), which makes rows only for the part
 * in view, and showRows(), which makes them all. Rows are looked for by their place in the clip
 * region, so a test sees what a player would see in a certain line. Most tests fill the list,
 * scroll it and fill it again, to tell when the view stays, when it is brought back and when it
 * begins anew.
 */
#include "engine/widgets/panel.h"
#include "engine/widgets/scroll.h"
#include "tests/kit/screen.h"
#include "ui/kit/long_rows.h"

namespace {

// A long list whose view is six rows high.
struct LongRowsInAView : Screen {
    static constexpr float height = 50;

    LongRowsInAView()
    {
        const Ref<Node> window = addNode(panel);
        clip = window->add<Panel>();
        clip->setClipping(Clipping::Soft);
        // Centre -125 and height 300 reach from 25 down to -275, which holds six rows of 50 with
        // the first one centred at 0.
        clip->setBaseClipRegion({0, -125, 400, 300});
        view = window->add<ScrollView>();
        list = addNode(window);
        list->add<Grid>()->cellHeight = height;
        blueprint->add<Sprite>()->setSize(300, int(height));
    }

    void fill(int32_t count)
    {
        List<int32_t> numbers;
        for (int32_t number = 0; number < count; ++number)
            numbers.add(number);
        // Names a row after its number, so that shownIn() can tell it, and counts the calls, so
        // that a test can limit the work.
        showLongRows(list, blueprint, numbers, [this](Node& row, int32_t number) {
            row.setName(std::to_string(number));
            ++fills;
        });
    }

    // Returns the name of the row in a line of the view, which is counted from the top.
    Text shownIn(int32_t line) const
    {
        const Vec4 region = clip->finalClipRegion();
        // This is the centre of the view's first line. It moves along with the scrolling, and a
        // row belongs to a line if its centre is less than half a row away.
        const float top = region.y + region.w / 2 - height / 2;
        for (const Ref<Node>& row : list->children())
            if (row->component<Sprite>() && row->active() &&
                std::abs(row->localPosition().y - (top - height * float(line))) < height / 2)
                return row->name();
        return "nothing";
    }

    Ref<Panel> clip;
    Ref<ScrollView> view;
    Ref<Node> list;
    const Ref<Node> blueprint = Node::createTemplate("row");
    int fills = 0;
};

TEST_F(LongRowsInAView, FollowAnyWayWithTheRowsInViewAlone)
{
    fill(500);
    // Six rows in view and two to spare are filled, however long the list is.
    EXPECT_EQ(fills, 8);
    EXPECT_EQ(shownIn(0), "0");

    // The ways add up: 0 + 7 = 7, then 307, then 307 - 299 = 8. Even the far jumps may fill no
    // more than eight rows each.
    for (const auto& [way, first] : {std::pair(7.f, "7"), {300.f, "307"}, {-299.f, "8"}}) {
        view->moveBy({0, way * height});
        EXPECT_EQ(shownIn(0), first);
        EXPECT_EQ(shownIn(5), std::to_string(std::stoi(first) + 5));
    }
    EXPECT_LE(fills, 8 + 3 * 8);

    // Goes far beyond the end; confine() must then bring the view back to the last six rows.
    view->moveBy({0, 1000 * height});
    view->confine(true);
    EXPECT_EQ(shownIn(5), "499");
    view->resetPosition();
    EXPECT_EQ(shownIn(0), "0");
}

TEST_F(LongRowsInAView, AreInSightAfterAShorterListAlsoWhenAllAreMade)
{
    list->component<Grid>()->perLine = 1;
    const auto rows = [this](int32_t count) {
        for (const auto& row : showRows(list, blueprint, count))
            row->setName("row");
    };
    rows(20);
    view->moveBy({0, 14 * height});
    EXPECT_EQ(shownIn(5), "row");
    // The view stood 14 rows down, past the end of each of these lists. Eight and seven rows still
    // fill all six lines, so both the first and the last line must show one.
    for (const int32_t fewer : {8, 0, 7}) {
        rows(fewer);
        EXPECT_EQ(shownIn(0), fewer > 0 ? "row" : "nothing");
        EXPECT_EQ(shownIn(5), fewer > 0 ? "row" : "nothing");
    }
}

TEST_F(LongRowsInAView, StandBehindTheListsThatTheyHold)
{
    // The panel inside the blueprint starts at depth 3, below the window's 40, so its copies must
    // be raised by both ways of making rows.
    Node::create("rewards", blueprint)->add<Panel>()->setDepth(3);
    clip->setDepth(40);  // the window has got its depth before its rows come
    fill(2);
    for (const Ref<Panel>& rewards : list->allBelow<Panel>(true))
        EXPECT_GT(rewards->depth(), 40);
    for (const auto& row : showRows(list, blueprint, 2))
        EXPECT_GT(row->below<Panel>()->depth(), 40);
}

TEST_F(LongRowsInAView, StayAtTheirBeginningWhileTheyComeAndGo)
{
    list->component<Grid>()->perLine = 1;
    for (const int32_t count : {20, 0, 3, 20}) {
        showRows(list, blueprint, count);
        EXPECT_EQ(clip->clipOffset(), Vec2()) << count;
    }
}

TEST_F(LongRowsInAView, BeginAtTheirStartWhereNoneStood)
{
    list->component<Grid>()->perLine = 1;
    showRows(list, blueprint, 20);
    view->moveBy({0, 8 * height});
    showRows(list, blueprint, 20);
    EXPECT_EQ(clip->clipOffset(), Vec2(0, -8 * height)) << "an answer has come again";
    // An empty list forgets the place: the next twenty rows begin at their start, while the same
    // twenty shown again before had kept the offset of eight rows.
    showRows(list, blueprint, 0);
    showRows(list, blueprint, 20);
    EXPECT_EQ(clip->clipOffset(), Vec2());
}

TEST_F(LongRowsInAView, StayWhereTheyAreWhenTheListChangesAsFarAsItReaches)
{
    fill(100);
    view->moveBy({0, 40 * height});
    fill(90);
    EXPECT_EQ(shownIn(0), "40");
    fill(20);
    EXPECT_EQ(shownIn(5), "19");
    fill(3);
    EXPECT_EQ(shownIn(0), "0");
    EXPECT_EQ(shownIn(2), "2");
    EXPECT_EQ(shownIn(3), "nothing");
    fill(0);
    EXPECT_EQ(shownIn(0), "nothing");
}

}
