/*
 * Checks the layouts that place children in cells and the scroll views that move them under a
 * finger, a wheel or a bar. Layout tests fill a node, call reposition and compare local places.
 * Scroll tests share a window of 200 x 300 units over rows of 100, and read the list's place from
 * the y of the panel's own node, which grows as the list moves up. Since gestures run through real
 * frames, the tests wait between steps for throws and springs to end.
 */
#include "engine/widgets/controls.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "tests/engine/interface.h"

namespace engine {
namespace {

struct ListTest : Interface {
    static List<Vec3> places(const Ref<Node>& parent)
    {
        List<Vec3> places;
        for (const Ref<Node>& child : parent->children())
            places.add(child->localPosition());
        return places;
    }
    // Compares in the order of the children, hidden ones included, with a tolerance of 0.001. The
    // ASSERT leaves only this helper, so the calling test goes on after a wrong count.
    static void expectPlaces(const Ref<Node>& parent, std::initializer_list<Vec3> expected)
    {
        const List<Vec3> found = places(parent);
        ASSERT_EQ(found.size(), int(expected.size()));
        for (int i = 0; i < found.size(); ++i)
            EXPECT_LT(distance(found[i], std::data(expected)[i]), 1e-3f)
                << i << ": " << found[i].x << ", " << found[i].y;
    }
};

struct GridTest : ListTest {
    // Made before the constructor's body runs, which then sets cells of 100 x 50, two to a line.
    Ref<Grid> grid = makePanel("panel", 0)->node()->add<Grid>();

    GridTest()
    {
        grid->cellWidth = 100;
        grid->cellHeight = 50;
        grid->perLine = 2;
    }
    void fill(std::initializer_list<const char*> names)
    {
        for (const char* name : names)
            Node::create(name, grid->node());
    }
};

TEST_F(GridTest, PlacesChildrenByItsSettings)
{
    fill({"a", "b", "c"});
    grid->reposition();
    expectPlaces(grid->node(), {{0, 0}, {100, 0}, {0, -50}});
    grid->arrangement = Grid::Arrangement::Vertical;
    grid->reposition();
    // `perLine` now counts downwards: the second child goes below the first, and the third begins
    // a new column.
    expectPlaces(grid->node(), {{0, 0}, {0, -50}, {100, 0}});
    grid->arrangement = Grid::Arrangement::Horizontal;
    grid->rowsUp = true;
    grid->reposition();
    expectPlaces(grid->node(), {{0, 0}, {100, 0}, {0, 50}});
    grid->rowsUp = false;
    grid->pivot = Pivot::Centre;
    grid->reposition();
    // The cells span 100 by 50 from first to last, so centring shifts them by -50 and +25. The
    // empty fourth cell still counts.
    expectPlaces(grid->node(), {{-50, 25}, {50, 25}, {-50, -25}});

    grid->pivot = Pivot::TopLeft;
    grid->arrangement = Grid::Arrangement::SnapToCells;
    grid->node()->child(0)->setLocalPosition({149, -80});
    grid->node()->child(1)->setLocalPosition({250, 0});
    grid->node()->child(2)->setLocalPosition({-150, 24});
    grid->reposition();
    // Each place goes to the nearest cell: 149 / 100 gives column 1 and -80 / 50 gives row -2.
    // Halves go neither up nor away from zero both times: 2.5 becomes 2, and -1.5 becomes -2.
    expectPlaces(grid->node(), {{100, -100}, {200, 0}, {-200, 0}});
}

TEST_F(GridTest, DrawsMoreCellsThanHaveRoomSmaller)
{
    const auto size = [&] {
        grid->reposition();
        return grid->node()->localScale().x;
    };
    // With 0 there is no limit to a line, so all cells stand in one row, of which four have room.
    grid->perLine = 0;
    grid->room = 4;
    grid->node()->setLocalScale({0.5f, 0.5f, 0.5f});
    fill({"a", "b", "c", "d"});
    EXPECT_FLOAT_EQ(size(), 0.5f);
    fill({"e"});
    // From the middle of the first cell to the far edge of the fifth are 4.5 cells, where four
    // took 3.5. The scale falls from 0.5 to 0.5 * 3.5 / 4.5, about 0.39.
    EXPECT_FLOAT_EQ(size() * 4.5f, 0.5f * 3.5f) << "the fifth ends where the fourth has ended";
    // Each call lays out again. The scale must be worked out from the one the node had at first,
    // or it would shrink further every time.
    EXPECT_FLOAT_EQ(size() * 4.5f, 0.5f * 3.5f) << "and stays there";
    grid->node()->child(0)->setActive(false);
    // Only four are visible now, so the scale from the start returns.
    EXPECT_FLOAT_EQ(size(), 0.5f);

    grid->perLine = 2;
    fill({"f"});
    // Five visible children, two to a line, make three lines, while a room of 4 is two lines. The
    // scale is 0.5 * 1.5 / 2.5 = 0.3.
    EXPECT_FLOAT_EQ(size() * 2.5f, 0.5f * 1.5f) << "three lines where two have room";
}

TEST_F(GridTest, GivesHiddenChildrenNoCell)
{
    fill({"a", "b", "c"});
    grid->node()->child(1)->setActive(false);
    grid->reposition();
    // The third child moves up into cell 1, and `indexOf` counts in the same way, with -1 for a
    // child without a cell.
    EXPECT_EQ(grid->node()->child(2)->localPosition(), Vec3(100, 0));
    EXPECT_EQ(grid->indexOf(grid->node()->child(2)), 1);
    EXPECT_EQ(grid->indexOf(grid->node()->child(1)), -1);
}

TEST_F(GridTest, SortsByNameAsTheIconsOfTheMainScreenNeed)
{
    fill({"0010_1", "0007_1300", "9999_5"});
    grid->sorting = ChildLayout::Sorting::Name;
    grid->reposition();
    // The expected places are in the order of the children, which sorting leaves alone: 0007_1300
    // is the second child but gets the first cell.
    expectPlaces(grid->node(), {{100, 0}, {0, 0}, {0, -50}});
}

TEST_F(GridTest, RowsCanBeDestroyedRemadeAndPlacedInOneCall)
{
    fill({"old 1", "old 2", "old 3"});
    grid->reposition();
    // Destroyed rows must leave the list of children at once. If they stayed until the end of the
    // frame, the new rows would get cells 3 and 4.
    for (const Ref<Node>& row : grid->node()->children())
        destroy(row);
    fill({"new 1", "new 2"});
    grid->reposition();
    expectPlaces(grid->node(), {{0, 0}, {100, 0}});
}

TEST_F(GridTest, LaysOutLaterOnceBeforeTheFrameIsDrawn)
{
    // The counter is added after these frames, so a layout that happens in them isn't counted.
    frames(2);
    int times = 0;
    grid->repositioned.add([&] { ++times; });
    fill({"a", "b"});
    grid->repositionLater();
    grid->repositionLater();
    // Two requests have done nothing yet; the next frame answers both with one layout.
    EXPECT_EQ(times, 0);
    frames(1);
    EXPECT_EQ(times, 1);
    expectPlaces(grid->node(), {{0, 0}, {100, 0}});

    grid->setEnabled(false);
    fill({"c"});
    grid->reposition();
    // A disabled grid ignores even a direct call, so nobody is told of a layout.
    EXPECT_EQ(times, 1);
}

TEST_F(ListTest, ATableGivesEachRowTheRoomOfItsTallestCell)
{
    const auto table = makePanel("panel", 0)->node()->add<Table>();
    table->columns = 2;
    table->padding = {5, 10};
    makeButton(table->node(), "a", {}, 100, 20);
    makeButton(table->node(), "b", {}, 50, 40);
    makeButton(table->node(), "c", {}, 60, 30);
    table->reposition();
    // The padding lies on both sides of a cell. Column 0 starts at x 5 and is 100 wide, so column
    // 1 starts at 5 + 100 + 5 + 5 = 115, and b, 50 wide, has its middle at 140. Row 0 is 40 high
    // because of b, so row 1 starts at -70, and c, 30 high, stands at -85.
    expectPlaces(table->node(), {{55, -20}, {140, -30}, {35, -85}});
    table->cellAlignment = Pivot::BottomRight;
    table->reposition();
    // Within its cell, a goes down by 20, the difference between its height and b's. In column 0,
    // c goes right by 40.
    expectPlaces(table->node(), {{55, -40}, {140, -30}, {75, -85}});
    table->cellAlignment = Pivot::TopLeft;
    table->upwards = true;
    table->reposition();
    // Rows now go up from 0, but each cell is still aligned to its top: row 0 spans 10 to 50, so a
    // stands at 40.
    expectPlaces(table->node(), {{55, 40}, {140, 30}, {35, 85}});

    table->upwards = false;
    // The names of the players are hidden like this during a talk.
    table->node()->parent()->setLocalScale({});
    // In the world all sizes are nothing now, so the cells must be measured in the table's own
    // space to get the same places.
    table->reposition();
    expectPlaces(table->node(), {{55, -20}, {140, -30}, {35, -85}});
}

// The window spans y from -150 to 150. Row 0 stands at the top with its middle at 100, so row 1 is
// in the middle of the screen, where many of these tests put the finger.
struct ScrollTest : ListTest {
    Ref<Panel> panel = makeClippedPanel("list", 1, {200, 300});
    Ref<ScrollView> view = panel->node()->add<ScrollView>();

    // Adds rows of 100 units each, from the top of the view down.
    void fill(int rows)
    {
        for (int i = 0; i < rows; ++i)
            makeButton(panel->node(), std::to_string(i), {0, 100 - 100 * float(i)}, 200, 100);
    }
    float y() const { return panel->node()->localPosition().y; }
};

TEST_F(ScrollTest, MovesItsNodeAndKeepsItsWindowInPlace)
{
    fill(10);
    view->setOffset({0, 1});
    // Ten rows are 1000 high and the window shows 300, so the end is reached at 700.
    EXPECT_FLOAT_EQ(y(), 700);
    // The clip offset goes the other way by as much, which is why the window's lower edge stays at
    // -150 in the world.
    EXPECT_FLOAT_EQ(panel->clipOffset().y, -700);
    EXPECT_NEAR(panel->worldCorners()[0].y, -150, 1e-3);
    view->setOffset({0, 0.5f});
    EXPECT_FLOAT_EQ(y(), 350);
    view->resetPosition();
    EXPECT_FLOAT_EQ(y(), 0);
    view->overflowPivot = Pivot::BottomLeft;  // a chat begins at its last line like this
    view->resetPosition();
    EXPECT_FLOAT_EQ(y(), 700);
}

TEST_F(ScrollTest, BringsBackWhatWasMovedTooFar)
{
    struct Case {
        int rows;
        float moved, confined;
    };
    // Ten rows may move from 0 to 700. Two rows are shorter than the window, so 0 is their only
    // place.
    for (const Case c : {Case{10, 250, 250}, {10, -80, 0}, {10, 900, 700}, {2, 60, 0}}) {
        SCOPED_TRACE(c.moved);
        for (const Ref<Node>& row : panel->node()->children())
            destroyNow(row);
        // The node and its clip offset are reset together, as the window's place in the world is
        // the sum of both.
        panel->node()->setLocalPosition({});
        panel->setClipOffset({});
        fill(c.rows);
        view->moveBy({55, c.moved});
        view->confine(true);
        EXPECT_FLOAT_EQ(y(), c.confined);
        EXPECT_FLOAT_EQ(panel->node()->localPosition().x, 0);  // the list moves up and down only
    }
}

TEST_F(ScrollTest, OneThatGetsShorterWhileItSpringsBackStillShowsItsRows)
{
    fill(10);
    view->moveBy({0, 900});
    view->confine(false);
    // Only 0.04 seconds, so the spring from 900 back to 700 is still under way when the rows go.
    frames(2);
    for (int row = 4; row < 10; ++row)
        destroyNow(panel->node()->find(std::to_string(row)));
    view->confine(true);
    frames(60);
    // Four rows are 400 high, so the end is now at 100. A spring that kept its old target would
    // stop at 700 and show an empty window.
    EXPECT_FLOAT_EQ(y(), 100);
}

TEST_F(ScrollTest, AnEmptyOneStaysInPlaceForWhatComesLater)
{
    view->resetPosition();
    EXPECT_FLOAT_EQ(y(), 0);
    // Without rows there is nothing to measure, yet the list must come back to 0, so that rows
    // added later appear in the window.
    view->moveBy({0, 70});
    view->confine(true);
    EXPECT_FLOAT_EQ(y(), 0);
}

TEST_F(ScrollTest, AFingerOnARowMovesItAndItSpringsBack)
{
    fill(10);
    frames(1);
    Text told;
    view->dragStarted.add([&] { told += "started "; });
    view->dragFinished.add([&] { told += "finished "; });
    view->stopped.add([&] { told += "stopped "; });

    touch(Phase::Began, {0, 0});
    for (int i = 1; i <= 10; ++i)
        touch(Phase::Moved, {0, float(i) * 10});
    // The list follows the finger, with a unit of tolerance for the start of the drag.
    EXPECT_NEAR(y(), 100, 1);
    EXPECT_EQ(told, "started ");
    frames(30);  // the finger rests, so the list isn't thrown
    touch(Phase::Ended, {0, 100});
    frames(5);
    EXPECT_NEAR(y(), 100, 1);
    EXPECT_EQ(told, "started finished stopped ");

    // Pulls the list 240 down from 100, far beyond its first row, so it must spring back to 0.
    drag({0, 100}, {0, -140});
    frames(150);
    EXPECT_FLOAT_EQ(y(), 0);
    EXPECT_EQ(told, "started finished stopped started finished stopped ");
}

TEST_F(ScrollTest, ATapLeavesAListWhereItsLayoutHasPutIt)
{
    const auto grid = Node::create("grid", panel->node())->add<Grid>();
    grid->arrangement = Grid::Arrangement::Vertical;
    grid->cellHeight = 80;  // 10 units more than a row, as a margin
    // A row of 70 at 110 reaches up to 145, 5 units below the window's edge. A tap must not make
    // the view pull the list up by this margin. From the fourth row on the list also reaches below
    // the window, so both short and long lists are tried.
    grid->node()->setLocalPosition({0, 110});
    for (int rows = 1; rows < 8; ++rows) {
        makeButton(grid->node(), "row", {}, 180, 70);
        grid->reposition();
        click({0, 110});
        frames(30);
        EXPECT_FLOAT_EQ(y(), 0) << rows;
    }
}

// A tap on a rolling list only stops it. On a list that stands still, a tap opens the row that it
// hits, and so does the next tap after the one that stopped the list.
TEST_F(ScrollTest, ATapOpensARowUnlessItStopsTheList)
{
    // `way` is the path of the drag before the tap, `framesLater` the wait between them, and
    // `opens` whether that first tap opens a row.
    struct Case {
        const char* name;
        Vec2 way;
        int framesLater;
        bool opens;
    };
    const Case cases[] = {
        {"rolling", {0, 150}, 5, false},
        {"all but stopped", {0, 150}, 50, true},
        {"after a slow drag", {0, 5}, 0, true},
        {"flicked aside, where it can't move", {150, 0}, 5, true},
    };
    // So many rows that a throw has plenty of room before the end of the list.
    fill(100);
    int opened = 0;
    for (const Ref<Node>& row : panel->node()->children())
        row->events().click = [&](Ref<Node>) { ++opened; };
    frames(1);
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        drag({0, -75}, Vec2{0, -75} + c.way);
        frames(c.framesLater);
        opened = 0;
        click({0, 0});
        // `opens` turns into 0 or 1, so a row that opens twice fails as well.
        EXPECT_EQ(opened, c.opens);
        const float place = y();
        frames(5);
        // Whether or not the tap opened a row, the list must stand still after it.
        EXPECT_FLOAT_EQ(y(), place);
        opened = 0;
        click({0, 0});
        EXPECT_EQ(opened, 1);
        frames(50);
    }
}

// The list in the row holds awards, as in a list of tasks.
TEST_F(ScrollTest, ATapOnAListInARowStopsTheListAround)
{
    fill(100);
    // Row 3 starts at -200, below the window, and the drag by 150 brings it into view.
    const Ref<Node> row = panel->node()->find("3");
    const auto inner = makeClippedPanel("inner", 2, {200, 100});
    inner->node()->setParent(row);
    inner->node()->setLocalPosition({});
    inner->node()->add<ScrollView>();
    // The award fills the inner window exactly, so the inner list has nothing to scroll.
    const Ref<Node> award = makeButton(inner->node(), "award", {}, 200, 100);
    int opened = 0;
    award->events().click = [&](Ref<Node>) { ++opened; };
    frames(1);
    drag({0, -75}, {0, 75});
    frames(3);
    // A unit is a pixel here and places count from the middle, so a place in the world can be
    // touched directly. It is read anew for each tap, as the list has moved.
    click(Vec2(award->position()));
    EXPECT_EQ(opened, 0);
    const float stopped = y();
    frames(5);
    EXPECT_FLOAT_EQ(y(), stopped);
    click(Vec2(award->position()));
    EXPECT_EQ(opened, 1);
}

// A row of a list that holds a list itself, like the awards in a row of tasks. Its icons stand side
// by side, or one above the other.
struct ListInARow : ScrollTest {
    // On the first icon in either arrangement: side by side it spans x from -100 to 0, and one
    // above the other it covers the whole inner window.
    static constexpr Vec2 onIcon{-20, 0};
    Ref<ScrollView> inner;

    ListInARow() { fill(10); }
    void fillRow(ScrollView::Movement movement, int icons)
    {
        const auto clip = makeClippedPanel("inner", 2, {200, 100});
        clip->node()->setParent(panel->node()->find("1"));
        clip->node()->setLocalPosition({});
        inner = clip->node()->add<ScrollView>();
        inner->movement = movement;
        // Two icons of 100 fit side by side, but only one upright. A single icon therefore leaves
        // nothing to scroll in either direction.
        const Vec2 first = inner->canMoveX() ? Vec2{-50, 0} : Vec2{},
                   step = inner->canMoveX() ? Vec2{100, 0} : Vec2{0, -100};
        for (int i = 0; i < icons; ++i)
            makeButton(clip->node(), "icon", Vec3(first + step * float(i)), 100, 100);
        frames(1);
    }
    // The offset goes against the movement, so its length is used, which holds for both
    // directions.
    float innerWay() const { return length(inner->node()->component<Panel>()->clipOffset()); }
};

TEST_F(ListInARow, TheInnermostMovesThatHasMoreToShowThatWay)
{
    using enum ScrollView::Movement;
    struct Case {
        const char* name;
        ScrollView::Movement movement;
        int icons;
        Vec2 way;
        bool movesInner, movesOuter;
    };
    // The slanted finger goes further sideways than up, but neither list can move sideways, so the
    // outer one takes the 60 units upwards.
    const Case cases[] = {
        {"sideways, along it", Horizontal, 5, {-60, 0}, true, false},
        {"sideways, across it", Horizontal, 5, {10, 60}, false, true},
        {"sideways, but all is in view", Horizontal, 1, {10, 60}, false, true},
        {"the same, and the finger begins aslant", Horizontal, 1, {70, 60}, false, true},
        {"upright, with more", Vertical, 5, {0, 60}, true, false},
        {"upright, but all is in view", Vertical, 1, {0, 60}, false, true},
    };
    // With DragScroll on the icons the drag reaches the lists by another path, and the same list
    // must move.
    for (const bool isOnIcons : {false, true})
        for (const Case& c : cases) {
            SCOPED_TRACE(Text(c.name) + (isOnIcons ? ", on an icon" : ""));
            fillRow(c.movement, c.icons);
            if (isOnIcons)
                for (const Ref<Node>& icon : inner->node()->children())
                    icon->add<DragScroll>();
            touch(Phase::Began, onIcon);
            touch(Phase::Moved, onIcon + c.way);
            EXPECT_NEAR(innerWay(), c.movesInner ? 60 : 0, 0.1);
            EXPECT_NEAR(y(), c.movesOuter ? 60 : 0, 0.1);
            touch(Phase::Ended, onIcon + c.way);
            // Each case builds its own inner list in row 1, so the old one goes and the row
            // returns to the middle.
            destroyNow(inner->node());
            view->resetPosition();
        }
}

TEST_F(ListInARow, WhatItHidesDoesNotMakeTheListAroundLonger)
{
    fillRow(ScrollView::Movement::Vertical, 20);
    view->setOffset({0, 1});
    // The icons are 2000 units high, but the inner window cuts them to the row, so the ten rows
    // still count as 1000.
    EXPECT_FLOAT_EQ(y(), 700);
}

TEST_F(ListInARow, AnIconThatNamesTheListAroundMovesItOnce)
{
    fillRow(ScrollView::Movement::Horizontal, 1);
    const Ref<Node> icon = inner->node()->child(0);
    icon->add<DragScroll>();
    // The first DragScroll has to find a list itself and ends at the outer one too, as the inner
    // has nothing to show. If both moved it, y would be 120.
    icon->add<DragScroll>()->view = view;
    touch(Phase::Began, onIcon);
    touch(Phase::Moved, onIcon + Vec2{0, 60});
    EXPECT_NEAR(y(), 60, 0.1);
}

TEST_F(ListInARow, TheWheelTurnsTheInnermostWithMoreToShow)
{
    for (const int icons : {1, 5}) {
        SCOPED_TRACE(icons);
        fillRow(ScrollView::Movement::Horizontal, icons);
        // The middle of the screen in pixels, over the inner list in row 1. The wheel goes to what
        // lies under the pointer.
        Input::feed(PointerMove{{640, 360}});
        Input::feed(WheelTurn{-1});
        frames(1);
        EXPECT_EQ(innerWay() > 0, icons == 5);
        EXPECT_EQ(y() > 0, icons == 1);
        destroyNow(inner->node());
        view->resetPosition();
    }
}

TEST_F(ScrollTest, ARowWithDragsOfItsOwnKeepsThem)
{
    fill(10);
    panel->node()->find("1")->events().drag = [](Ref<Node>, Vec2) {};
    frames(1);
    drag({0, 0}, {0, 100});
    // The finger began on row 1, whose own handler takes the drag. The next drag begins on row 0,
    // which has none, and moves the list.
    EXPECT_FLOAT_EQ(y(), 0);
    drag({0, 100}, {0, 140});
    EXPECT_GT(y(), 20);
}

TEST_F(ScrollTest, BarAndViewFollowEachOther)
{
    fill(10);
    const auto bar =
        makeButton(makePanel("bars", 2)->node(), "bar", {200, 0}, 20, 300)->add<ScrollBar>();
    view->setVerticalBar(bar);
    view->setOffset({0, 0.25f});
    EXPECT_NEAR(bar->value(), 0.25f, 1e-4);
    // The window shows 300 of 1000 units.
    EXPECT_NEAR(bar->barSize(), 0.3f, 1e-4);
    bar->setValue(1);
    EXPECT_NEAR(y(), 700, 1e-2);
    // Leaves two rows, which fit into the window. The bars are then updated by hand.
    for (int i = 2; i < 10; ++i)
        destroyNow(panel->node()->find(std::to_string(i)));
    view->updateBars();
    EXPECT_FALSE(bar->node()->active());  // hidden, as there is nothing to scroll
}

TEST_F(ScrollTest, AfterADragTheNearestChildComesToTheMiddle)
{
    fill(10);
    const auto centre = panel->node()->add<CentreOnChild>();
    Ref<Node> arrived;
    centre->finished.add([&](Ref<Node> child) { arrived = child; });
    centre->centreOn(panel->node()->find("4"));
    frames(150);
    EXPECT_EQ(arrived, panel->node()->find("4"));
    // Row 4 stands at 100 - 400 = -300, so the list must move up by 300.
    EXPECT_NEAR(y(), 300, 0.1);

    touch(Phase::Began, {0, 0});
    touch(Phase::Moved, {0, 130});
    // The finger rests, so that the list isn't thrown. At 430 it is 30 from the place of row 5 and
    // 70 from that of row 6, so row 5 wins.
    frames(40);
    touch(Phase::Ended, {0, 130});
    frames(150);
    EXPECT_EQ(centre->centred(), panel->node()->find("5"));
    EXPECT_NEAR(y(), 400, 0.1);
}

TEST_F(ScrollTest, TenThousandRowsNeedOnlyTheVisibleOnes)
{
    const auto list = Node::create("rows", panel->node());
    list->setLocalPosition({0, 100});
    for (int i = 0; i < 5; ++i)
        makeButton(list, std::to_string(i), {}, 200, 100);
    const auto wrap = list->add<WrapList>();
    wrap->itemSize = 100;
    // Indices fall as the rows go down, so this makes 10,000 rows, from 0 to -9999, shown by five
    // nodes.
    wrap->minIndex = -9999;
    Map<Ref<Node>, int> shown;
    int binds = 0;
    wrap->bind = [&](Ref<Node> row, int, int index) {
        shown.set(row, index);
        ++binds;
    };
    frames(1);
    EXPECT_EQ(binds, 5);

    // `shown` is keyed by node, so it holds the latest index of each. Every node must stand at its
    // index times 100, or a row would show the entry of another.
    const auto expectShown = [&](int first, int last) {
        List<int> indices = shown.values();
        indices.sort();
        EXPECT_LE(indices.front(), first);
        EXPECT_GE(indices.back(), last);
        for (const auto& entry : shown)
            EXPECT_FLOAT_EQ(entry.key->localPosition().y, float(entry.value) * 100);
    };
    view->moveBy({0, 250});
    // Five binds at the start and at most three more, for the nodes that went from the top to the
    // bottom.
    EXPECT_LE(binds, 8);
    expectShown(-5, -3);
    binds = 0;
    view->setOffset({0, 1});  // jumps to the end over all rows between
    EXPECT_NEAR(y(), 999700, 1);
    // At most one bind for each node, however many rows the jump passes over.
    EXPECT_LE(binds, 5);
    expectShown(-9999, -9997);
    view->moveBy({0, 500});
    view->confine(true);
    // The list ends at 1,000,000 - 300, though only five nodes exist to measure.
    EXPECT_NEAR(y(), 999700, 1);
}

TEST_F(ScrollTest, RowsWithoutAnEntryAreHidden)
{
    const auto list = Node::create("rows", panel->node());
    for (int i = 0; i < 5; ++i)
        makeButton(list, std::to_string(i), {}, 200, 100);
    // Entries 0, -1 and -2 exist, so the first three nodes are shown and the other two are left
    // over.
    list->add<WrapList>()->minIndex = -2;
    frames(1);
    EXPECT_TRUE(list->child(2)->active());
    EXPECT_FALSE(list->child(3)->active());
}

}
}
