/*
 * Turns taps on the area map into walks and flights, and draws the hero's way with dots and a goal
 * mark. A tap on the picture becomes a cell, the path search runs, and markGoal and ShowLine then
 * draw what the search has left in the hero's lists. Dots, end point and text live in statics of
 * DisplayMap rather than in the panel, so ShowFindingLine can bring the goal back later. A flight
 * takes two steps: ClickWorldMap remembers the map, and only a granting answer from the server
 * leads on to FlyToWorldMap.
 */
#include "actors/animation/player3d_animator.h"
#include "actors/hero/hero_travel.h"
#include "actors/hero/player3d_main.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "main_screen/area_map/display_object_npc_map_logic.h"
#include "messages/ServerOperBackClientSpace.h"
#include "net/inter_client.h"
#include "net/window_reply.h"
#include "protocol/records/map.h"
#include "tables/jumpmapDB.h"
#include "tables/jumpmapdataDB.h"
#include "tables/worldmapDB.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

namespace LogicLibrary {

namespace {

// Adds the cells that the hero flies over in the leap at the end of the way. Returns false if the
// tables don't know the leap.
bool addFlight(const List<Vec2>& way)
{
    // The list is a shared handle, so cells added here reach the caller in spite of the const. It
    // must not be empty, since its last cell is where the leap starts.
    Vec2 from = way.back();
    const Ref<jumpmapDB> jump =
        JsonDB::jumpmapDBDict.get(DisplayMap::GetJumpIdByLeapPos(toInt(from.x), toInt(from.y)));
    if (!jump)
        return false;
    for (const int32_t id : jump->_jumpAniID) {
        const Ref<jumpmapdataDB> leap = JsonDB::jumpmapdataDBDict.get(id);
        if (!leap)
            return false;
        const Vec2 to{leap->_donwplot.x, leap->_donwplot.y};
        const int32_t cells = toInt(length(to - from));
        // The cell next to the start and the landing cell are left out. A jump of 5 cells adds the
        // points at 2/5, 3/5 and 4/5 of it, and one shorter than 3 adds nothing.
        for (int32_t cell = 2; cell < cells; ++cell)
            way.add(lerp(from, to, float(cell) / float(cells)));
        // A leap may consist of several jumps, and each starts where the one before landed.
        from = to;
    }
    return true;
}

List<Vec2> wholeWay(const Player3DMain& hero)
{
    // Works on a clone, as appending to the hero's own list would lengthen the path that he walks.
    const List<Vec2> way = hero.mAStarArray.clone();
    for (const List<Vec2>& leg : hero.mAStarStacks) {
        // Consecutive legs are joined by a leap. If one can't be resolved, the whole way is given
        // up, and with it the cells that addFlight may already have added.
        if (way.empty() || !addFlight(way))
            return {};
        way.addAll(leg);
    }
    return way;
}

}

void DisplayObjectNpcMapLogic::ClickNpcMap()
{
    if (!world::map() || !DisplayMap::mTarget || isLed())
        return;
    const Vec3 finger = Ui::currentCamera()->screenToWorld(Vec3(Ui::currentTouch().position));
    const Vec3 place(Vec2(Data->offsetTf->toLocal(finger)));
    // Scales from picture units to cells. With a picture 500 wide and a map of 200 cells, x = 250
    // gives cell 100. The y is negated because the picture's y grows upwards while the cells count
    // downwards from its top.
    const int32_t x = toInt(place.x / float(GetMiniMapWidth()) * float(DisplayMap::mLogicWidth));
    const int32_t y = toInt(-place.y / float(GetMiniMapHeight()) * float(DisplayMap::mLogicHeight));
    DisplayMap::mLastFindMap = world::mapId();
    // The range is tested first, so that the block lookup only gets cells inside the map.
    if (!DisplayMap::IsValidLogic(x, y) || DisplayMap::GetBlockLogic(x, y) != 0)
        return Global::FindRoadTip(Global::FindRoadTips4);

    DisplayMap::mTarget->dropOrders();
    DisplayMap::mLastFindMapX = x;
    DisplayMap::mLastFindMapY = y;
    DisplayMap::CrossAutoFindRoad(DisplayMap::mLastFindMap, x, y, "", 1, false);
    // Comes after the search because ShowLine reads the way that the hero has by then. The mark
    // stands exactly under the finger, not at the position computed from the rounded cell.
    markGoal({float(x), float(y)}, {place.x, place.y, -2});
}

// Only marks the goal and starts no walk. Rows without a "vector2" are ignored.
void DisplayObjectNpcMapLogic::ClickNPCItem(const ValueMap& row)
{
    if (!row.has("vector2"))
        return;
    const auto cell = row.at("vector2").to<Vec2>();
    markGoal(cell, placeOf(cell, -4));
}

void DisplayObjectNpcMapLogic::markGoal(Vec2 cell, Vec3 place)
{
    // The old dots are forgotten first, so that they can't pass for a part of the way to the new
    // goal.
    DisplayMap::mNpcMapLinePosList.clear();
    DisplayMap::mNpcEndPoint = place;
    DisplayMap::mNpcPosShowText = fmt::format("({}, {})", toInt(cell.x), toInt(cell.y));
    showGoal();
    Data->ShowLine();
}

void DisplayObjectNpcMapLogic::showGoal()
{
    Data->mEndPoint->setLocalPosition(DisplayMap::mNpcEndPoint);
    Data->mEndPoint->setActive(true);
    Data->mNameLab->setText(DisplayMap::mNpcPosShowText);
}

// Marks the way with dots. The hero's own cell gets none, nor a cell too near to the last dot.
void DisplayObjectNpcMapLogic::ShowLine()
{
    constexpr float dotsApart = 20;
    const List<Vec2> way = DisplayMap::mTarget ? wholeWay(*DisplayMap::mTarget) : List<Vec2>();
    if (way.empty())
        return;
    // Remembers for which map the dots are valid. ShowFindingLine compares this name with the
    // current map's file.
    DisplayMap::mNpcMapEndName = mMapFileName;
    const List<Vec2>& dots = DisplayMap::mNpcMapLinePosList;
    dots.clear();
    for (const Vec2 cell : way.view().subspan(1)) {
        // The first cell gets a made-up step of exactly dotsApart, so it passes the test below and
        // is always marked.
        const Vec3 step =
            dots.empty() ? Vec3{dotsApart, 0} : placeOf(cell, 0) - placeOf(dots.back(), 0);
        // The distance is taken per axis in picture units: a step of (15, 15) gets no dot, a step
        // of (20, 0) does.
        if (std::abs(step.x) >= dotsApart || std::abs(step.y) >= dotsApart)
            dots.add(cell);
    }
    drawDots();
    showGoal();
}

void DisplayObjectNpcMapLogic::drawDots()
{
    // The dots of the earlier way must go first, or both ways would be seen at once.
    for (const Ref<Node>& dot : Data->LineTransform->children())
        destroy(dot);
    for (const Vec2 cell : DisplayMap::mNpcMapLinePosList)
        Global::AddWidget(Data->LineTransform, Data->mPlayerPoint)
            ->setLocalPosition(placeOf(cell, -2));
}

// Shows the goal again if the hero is still on the way that he was on when the panel closed.
void DisplayObjectNpcMapLogic::ShowFindingLine()
{
    if (!world::map())
        return;
    // On another map, without a hero or with one who stands still, the stored way is out of date
    // and is wiped along with its name and text.
    if (DisplayMap::mNpcMapEndName != world::map()->mMapFile || !DisplayMap::mTarget ||
        DisplayMap::mTarget->standsStill()) {
        DisplayMap::mNpcMapLinePosList.clear();
        DisplayMap::mNpcPosShowText = DisplayMap::mNpcMapEndName = "";
        Data->mEndPoint->setActive(false);
    } else if (!DisplayMap::mNpcMapLinePosList.empty() && !DisplayMap::mNpcPosShowText.empty())
        showGoal();
}

// Removes the marks of the way when the hero has come to its end.
void DisplayObjectNpcMapLogic::Update()
{
    // The way counts as finished only when both the stored list and the drawn dots are down to one
    // or none. Hence at most one dot is left to destroy below.
    if (!DisplayMap::mTarget || DisplayMap::mNpcMapLinePosList.size() > 1 ||
        Data->LineTransform->childCount() > 1)
        return;
    Data->mEndPoint->setActive(false);
    if (Data->LineTransform->childCount() > 0)
        destroy(Data->LineTransform->child(0));
}

void DisplayObjectNpcMapLogic::ClickWorldMap(const Ref<worldmapDB>& map)
{
    // Nothing is sent here. The choice waits until CommonLuaMsg sees the answer of window 998.
    mFlyWorldMapData = map;
}

void DisplayObjectNpcMapLogic::CommonLuaMsg(const ValueMap& news)
{
    const WindowReply reply = WindowReply::fromValue(news);
    constexpr int32_t window = 998, flight = 1, granted = 1;
    if (!reply.msg || reply.windowid != window || !mFlyWorldMapData)
        return;
    const auto answer = reply.as<ServerOperBackClientSpace::ServerOperBack>(window, 1);
    if (answer && answer->nFunc == flight && answer->nSure == granted) {
        MsgDispatch::SendMsg("npcMap_ShowEffectMask", true);
        // The mask goes up before the flight is asked for, and FlyToWorldMap takes it down once
        // the request is sent.
        MsgDispatch::SendMsg("DisplayObjectNpcMapLogic_FlyToWorldMap", Ref(this), true);
    } else if (answer || !reply.is(window, 1))
        mFlyWorldMapData = nullptr;
}

void DisplayObjectNpcMapLogic::FlyToWorldMap()
{
    // Empties the field while reading it, so a second call finds no map and sends no second
    // flight.
    const Ref<worldmapDB> map = std::exchange(mFlyWorldMapData, nullptr);
    if (!map)
        return;
    if (DisplayMap::mTarget)
        DisplayMap::mTarget->dropOrders();
    Global::mInterClient->Fly(map->_srcmapid, 0, 0, map->_need_level, "", 1);
    MsgDispatch::SendMsg("npcMap_ShowEffectMask", false);
}

}
