/*
 * Leads a player from the village to the field and into a cave, checking the name plates and the
 * maps on the way. Each stage starts where the one before it ended, so their order in travel
 * matters. Some events are sent by the road itself, such as titles, the countdown and the wolf
 * king, and it then waits until the screen shows them.
 */
#include "sandbox/main_screen/area_map_road.h"

#include "actors/hero/player3d_main.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/scene/camera.h"
#include "engine/widgets/widget.h"
#include "protocol/records/ghost.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "sandbox/world.h"
#include "sandbox/world/guest.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "world/camera/camera_manager.h"
#include "world/interact/fly_shoe_button.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace sandbox {

Routine AreaMapRoad::travel()
{
    co_await enterAsVeteran();
    co_await readPlates();
    co_await changeLine();
    co_await walkByMap();
    co_await gather();
    co_await useFlyShoes();
    co_await visitCave();
}

Routine AreaMapRoad::readPlates()
{
    constexpr int16_t title = 1001, none = 0;
    // The guest is a local object, so it exists only until this stage ends.
    Guest guest(*world().game, {.account = "guest", .name = "阿青", .job = 101, .gender = 201});
    co_await see("sceneUIPanel/阿青/name_lbl", "阿青");
    // Six steps along one row, from x = 29 to 34, with a pause after each so that the walk can be
    // seen.
    for (int32_t x = 29; x <= 34; ++x) {
        guest.step(x, 29);
        co_await seconds(0.2);
    }
    player().reply(Id::cNotifyTitleUsed, guest.object(), title, none, none, Text("初出茅庐"),
                   Text(), Text());
    // The id of the village head isn't known beforehand, so he is searched for by name among the
    // things of this land.
    for (const auto& [id, thing] : part<MapServer>().landOf(player()).things)
        if (thing.name == "村长")
            player().reply(Id::cNotifyNpcShowFlags, id, 10);
    co_await see("titleName_lbl", "初出茅庐");
    co_await see("sceneTalkUIPanel/铁匠/word_lbl", "好剑");
    co_await picture("plates");
}

Routine AreaMapRoad::changeLine()
{
    co_await see("Label_MapName", "新手村");
    co_await tap("LineButton");
    co_await picture("lines");
    co_await tap("mLineParent/2/Row");
    co_await see("mCurLineData", "2线");
    // After the change the player has to arrive anew before the next stage can use the map.
    co_await arrive();
}

Routine AreaMapRoad::walkByMap()
{
    co_await tap("MapButton");
    co_await see("ItemMyTransform/npc");
    co_await picture("village");
    co_await tapOnMap(55, 49);
    co_await see("mEndPoint/mNameLab", "(55, 49)");
    co_await see("LineTransform/Dot");
    co_await picture("way");
    // Being near isn't enough: the search for the way must also have ended. One cell of distance
    // is allowed.
    co_await expect("the end of the way", [] {
        return DisplayMap::mTarget->isWithin(1, 55, 49) && !DisplayMap::mTarget->mFinding;
    });
    co_await seeGone("LineTransform/Dot");
    co_await tap("npcmappanel/close_btn");
}

Routine AreaMapRoad::gather()
{
    co_await tap("采集");
    co_await see("labelPercent", "%");
    // The id is copied while the gathering runs, so the check below keeps to this plant even if
    // the last target changes.
    const uint32_t plant = DisplayMap::mLastFindTargetID;
    co_await picture("gathering");
    co_await expect("the end of the plant", [plant] { return !world::object(plant); });
}

// Offers the fly shoes for a goal on another map, as scripts do.
Routine AreaMapRoad::useFlyShoes()
{
    part<BelongingsServer>().put(player(), 0, Belongings::makeItem(FlyShoeButton::shoeItem, 12));
    // Leaves time for the shoes to reach the client before the button is asked for.
    co_await seconds(0.2);
    // The goal is complete before the message goes out, so whoever handles it finds the map and
    // both coordinates.
    DisplayMap::CouldUseFeiXie = true;
    DisplayMap::mLastFindMap = "field";
    DisplayMap::mLastFindMapX = 24;
    DisplayMap::mLastFindMapY = 24;
    MsgDispatch::SendMsg(LocalMsgType::FLYSHOESTATE, 1);
    co_await see("mFlyShoeNum", "x12");
    co_await picture("fly-shoes");
    co_await tap("ShoeButton");
    co_await enter("field");
    co_await see("sceneUIPanel/山猪");
    co_await tap("MapButton");
    co_await see("ItemMyTransform/monster");
    // The area map stays open here, as the next stage taps the world map on it.
    co_await picture("field");
}

Routine AreaMapRoad::visitCave()
{
    constexpr int32_t wolfKing = 2002;
    co_await tap("世界地图");
    co_await picture("world");
    co_await tap("cave_狼王洞/mIconSpr");
    co_await enter("cave");
    player().reply(Id::cNotifyFBCountDown, 0, 600, Text());
    // From 600 seconds the clock soon falls below ten minutes. "09:5" fits every reading from
    // 09:59 to 09:50, so the check doesn't depend on the exact second.
    co_await see("fubenTime", "09:5");
    part<MapServer>().add(part<MapServer>().landOf(player()), monsterAt(wolfKing, 16, 13));
    co_await see("sceneUIPanel/赤目狼王/name_lbl", "Lv12");
    co_await picture("dungeon");
    co_await tap("mLeaveButton");
    co_await tap("确定");
    co_await enter("field");
}

// Needs the area map on the screen, and takes a cell of the logical map.
Routine AreaMapRoad::tapOnMap(int32_t x, int32_t y)
{
    const Ref<Node> picture = Finger::shown("mNpcMap");
    const auto widget = picture->component<Widget>();
    // Half a cell is added to hit its middle, and y is negated because rows count downwards. With
    // 100 cells across a width of 400, x = 55 gives 55.5 / 100 * 400 = 222.
    const Vec3 place{(float(x) + 0.5f) / float(DisplayMap::mLogicWidth) * float(widget->width()),
                     -(float(y) + 0.5f) / float(DisplayMap::mLogicHeight) *
                         float(widget->height())};
    const Vec2 pixel(CameraManager::QuillCamera()->worldToScreen(picture->toWorld(place)));
    // Press and release are fed in separate frames, so that each is seen as a step of its own.
    for (const Phase phase : {Phase::Began, Phase::Ended}) {
        Input::feed(Touch{0, phase, pixel});
        co_await nextFrame();
    }
}

}
