/*
 * Opens the functions of a table one by one and checks the scrolling lists in their windows. One
 * test drags on the things in a list and turns the wheel over them, and expects the list to move.
 * The other presses and releases each list without a drag and expects it to stay. Both judge by
 * the position of the list's node, so a list must be at rest, and in the first test at its start,
 * when that is read.
 */
#include "engine/platform/input.h"
#include "engine/scene/collider.h"
#include "engine/widgets/events.h"
#include "engine/widgets/scroll.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

#include <set>

namespace {

// Each instance takes every fourth function by its position in the table: parameter 1 gets
// positions 1, 5, 9 and so on.
constexpr int parts = 4;

// A player moves a list by dragging anything that lies in it, or with the mouse's wheel.
struct Lists : Playing, testing::WithParamInterface<int> {
    Lists() { allowError(); }

    static Vec3 placeOf(const ScrollView& list) { return list.node()->localPosition(); }
    // Measures by scrolling to the end and back, and so leaves the list at its start. If a
    // vertical list goes from y 0 to y 300, the way is 300 and counts; one of 30 doesn't.
    static bool isLongerThanItsView(ScrollView& list)
    {
        constexpr float worthMoving = 40;
        list.setOffset({1, 1});
        const Vec3 end = placeOf(list);
        list.resetPosition();
        // The way points in the other direction if the list is shorter than its view.
        const Vec3 way = end - placeOf(list);
        return list.canMoveY() ? way.y > worthMoving : -way.x > worthMoving;
    }
    // Returns what the finger can land on in a list, one thing of each name.
    static std::map<Text, Ref<Node>> thingsIn(const ScrollView& list)
    {
        std::map<Text, Ref<Node>> things;
        // A thing counts only if a touch on its middle lands on it. If the first of a name is
        // covered, a later one can still stand for that name.
        for (const Ref<Collider>& collider : list.node()->allBelow<Collider>())
            if (const Ref<Node> thing = collider->node();
                !things.contains(thing->name()) &&
                Ui::nodeAt(sandbox::Finger::middleOf(thing)) == thing)
                things.emplace(thing->name(), thing);
        return things;
    }
    static void drag(Vec2 from, Vec2 way)
    {
        constexpr int finger = 77, steps = 4;
        engine::Input::feed(engine::Touch{finger, Phase::Began, from});
        frames(1);
        // A way of 60 is reported as 15, 30, 45 and 60, with a frame after each.
        for (int step = 1; step <= steps; ++step) {
            engine::Input::feed(
                engine::Touch{finger, Phase::Moved, from + way * (float(step) / steps)});
            frames(1);
        }
        engine::Input::feed(engine::Touch{finger, Phase::Ended, from + way});
        frames(1);
    }
    static List<Ref<ScrollView>> shownLists()
    {
        const List<Ref<ScrollView>> lists;
        for (const Text top : {"UI/Windows", "UI/BqWindowMgr"})
            lists.addAll(findNode(top)->allBelow<ScrollView>());
        return lists;
    }
    static void turnWheel(Vec2 at)
    {
        // The wheel's event carries no place, so the pointer has to be there first.
        engine::Input::feed(engine::PointerMove{at});
        engine::Input::feed(engine::WheelTurn{-1});
        frames(2);
    }
};

TEST_P(Lists, MoveByDragsOnWhatTheyShowAndByTheWheel)
{
    std::set<Text> tried;
    int number = 0;
    for (const int32_t function : JsonDB::system_openDBDict.keys()) {
        if (number++ % parts != GetParam())
            continue;
        SystemOpenUtil::OpenPanel(function);
        frames(30);
        for (const Ref<ScrollView>& list : shownLists()) {
            if (!isLongerThanItsView(*list))
                continue;
            for (const auto& [name, thing] : thingsIn(*list)) {
                // The names are kept across all windows of this instance, so a pair seen in an
                // earlier window isn't tried again.
                if (!tried.insert(list->node()->name() + "/" + name).second)
                    continue;
                SCOPED_TRACE(fmt::format("{} {}/{}", function, list->node()->name(), name));
                const Vec2 at = sandbox::Finger::middleOf(thing);
                const Vec3 before = placeOf(*list);
                // From its start a list has room only towards its end, which means dragging up or
                // to the left.
                drag(at, list->canMoveY() ? Vec2{0, 60} : Vec2{-60, 0});
                EXPECT_NE(placeOf(*list), before) << "by a drag";
                // Without this the list would still be away from its start after the drag, and the
                // wheel's check would pass even if the wheel did nothing.
                list->resetPosition();
                turnWheel(at);
                EXPECT_NE(placeOf(*list), before) << "by the wheel";
                list->resetPosition();
            }
        }
        UIManager::CloseAll();
        frames(5);
    }
    // Fails if hardly any list was found, as the loop would then have checked next to nothing.
    EXPECT_GT(tried.size(), 5u);
}

TEST_P(Lists, LieStillUnderATap)
{
    int number = 0;
    for (const int32_t function : JsonDB::system_openDBDict.keys()) {
        if (number++ % parts != GetParam())
            continue;
        SystemOpenUtil::OpenPanel(function);
        frames(60);
        std::vector<std::pair<Ref<ScrollView>, Vec3>> places;
        for (const Ref<ScrollView>& list : shownLists()) {
            places.emplace_back(list, placeOf(*list));
            list->press(true);
            list->press(false);
        }
        frames(40);
        // A list that has gone in the meantime is passed over.
        for (const auto& [list, before] : places)
            if (list) {
                EXPECT_NEAR(distance(placeOf(*list), before), 0, 0.5)
                    << function << " " << list->node()->name();
            }
        UIManager::CloseAll();
        frames(5);
    }
}

INSTANTIATE_TEST_SUITE_P(Part, Lists, testing::Range(0, parts), testing::PrintToStringParamName());

}
