/*
 * Moves a player between the village, the field and the cave and checks what a change of map
 * loads, shows, keeps and clears away. Some tests let the sandbox's server answer; others silence
 * it and send a leave message and then an enter message by hand, to choose what is named and when.
 * The ground, the marker pools and the map tables are shared by the whole client, so a row is
 * altered before its map is entered.
 */
#include "actors/events/game_msg_receive.h"
#include "assets/loader/loader.h"
#include "assets/pools/object_pool.h"
#include "assets/pools/pool_manager.h"
#include "engine/platform/window.h"
#include "engine/render/surroundings.h"
#include "tables/mapinfoDB.h"
#include "tests/kit/on_the_map.h"
#include "world/interact/map_block_item_data.h"
#include "world/map/display_layer.h"
#include "world/math_cast_helper.h"
#include "world/scene/display_ground.h"

namespace {

struct MapEntry : OnTheMap {
    static List<Ref<Node>> terrains() { return DisplayMap::mGround->mMapItem->children(); }
    static int32_t markers(const Text& pool)
    {
        return PoolManager::Instance()->ObjectPools.at(pool)->UsingCount();
    }
    static mapinfoDB& mapRow(const Text& id) { return row(JsonDB::mapinfoDBDict, id); }
};

TEST_F(MapEntry, SetsTheVillageUp)
{
    EXPECT_EQ(std::pair(DisplayMap::mLogicWidth, DisplayMap::mLogicHeight), std::pair(72, 60));
    EXPECT_EQ(terrains().size(), 1);
    EXPECT_TRUE(body().isWithin(0, 30, 30));
    EXPECT_EQ(world::object(hero().mID), DisplayMap::mTarget);
    EXPECT_EQ(requests(Id::cReqMail).size(), 1);

    ASSERT_EQ(client->mMap->mConn.size(), 2);  // the second portal leads to the guild war
    const InterMsg::InterMapConn& portal = *client->mMap->mConn[0];
    EXPECT_EQ(
        std::tie(portal.mDesMapName, portal.mFromX, portal.mFromY, portal.mDesX, portal.mDesY),
        std::tuple("落霞原", 66, 44, 15, 30));
    EXPECT_TRUE(DisplayMap::IsLeapPoint(40, 30));
    EXPECT_EQ(markers("MapSafePool"), 18);
}

TEST_F(MapEntry, PutsWhoCameBeforeTheGroundOnIt)
{
    travel("field", 44, 16);
    const float hill = MathCastHelper::ParsePixelPositionToLogic(44, 16).y;
    // A body left at height 0 would pass the next check on flat ground, so the hill has to be well
    // above it.
    EXPECT_GT(hill, 50);
    EXPECT_NEAR(body().GetTransformY(), hill, 1);
    EXPECT_EQ(markers("MapSafePool"), 0);
}

TEST_F(MapEntry, ShowsNoChangeOfBodyOrSpeed)
{
    setting("WALK_SPEED", "500");
    const ValueList changes = hear(LocalMsgType::RES_BODY_CHANGE);
    travel("field", 10, 30);
    EXPECT_EQ(body().moveSpeed, 110 * 500 / hero().mWalkSpeed);
    EXPECT_TRUE(changes.empty());

    // After a login no map is known yet, and the combat pad waits for the change of body.
    client->mMap->mMap_ID.clear();
    travel("village", 30, 30);
    EXPECT_EQ(changes.size(), 1);
}

TEST_F(MapEntry, KeepsTheTerrainForAnotherLine)
{
    const Ref<Node> terrain = terrains()[0];
    const Ref<Player3DMain> before = DisplayMap::mTarget;
    const ValueList covers = hear(LocalMsgType::OPENMAPLOADING);
    client->ReqChangeMapLine(2);
    // A Ref turns false once its object is destroyed, so !before waits until the player's old
    // figure is gone; the line and the readiness alone could be met too early.
    ASSERT_TRUE(until([&] { return client->mMap->mLine == 2 && !before && isReady(); }));
    // 1 announces a change that keeps the terrain, 0 one that brings another. taken() also empties
    // the list, so the next check sees new events only.
    EXPECT_EQ(taken<int32_t>(covers), std::vector{1});
    EXPECT_TRUE(terrain);
    EXPECT_TRUE(world::isSafe(30, 30));
    EXPECT_EQ(DisplayMap::GetBlockLogic(30, 17), DisplayMap::terrainBlock);

    travel("field", 10, 30);
    EXPECT_EQ(taken<int32_t>(covers), std::vector{0});
    EXPECT_FALSE(terrain);
    EXPECT_EQ(terrains().size(), 1);
}

TEST_F(MapEntry, AsksAgainForWhatHasComeBetweenTwoLines)
{
    silenceServer();
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    const auto enter = [&](int32_t line) {
        session().reply(Id::cNotifyMapEnter, "field#" + std::to_string(line), 10, 30, 0, 1, "field",
                        "落霞原", 0, 0);
    };
    const auto leave = [&] { session().reply(Id::cNotifyMapLeave); };
    leave();
    enter(1);
    leave();
    frames(10);  // until the map's data have come

    // From here on requests are recorded and nothing is loaded, so the test itself decides when
    // the terrain arrives.
    const auto loads = replace("InterSource.NetLoadData", "LoadGameAsset");
    const auto terrainAsked = [&] {
        frames(10);
        return loads->arguments.indexOf(Text("map_field"));
    };
    enter(2);
    const int32_t asked = terrainAsked();
    ASSERT_GE(asked, 0);
    leave();
    frames();
    // The arguments of a call lie one after the other, so the callback follows the name it was
    // asked with.
    const auto arrived = loads->arguments[asked + 1].to<BrindleEngine::LoadCallback>();
    loads->arguments.clear();
    arrived(Node::createTemplate("map_field"), Text("map_field"));
    enter(3);
    EXPECT_GE(terrainAsked(), 0);
    EXPECT_TRUE(alerts.empty());
}

TEST_F(MapEntry, StaysCoveredUntilTheTerrainHasCome)
{
    replace("CameraEffect", "GetMapNpcAvatarList", List<int32_t>{30002});
    replace("DisplayGround", "loadTerrain");
    part<sandbox::MapServer>().travel(session(), "field", 10, 30);
    pass(3);
    EXPECT_FALSE(isReady());
    DisplayMap::mGround->CloseLoading(false);
    EXPECT_TRUE(until(isReady));
}

TEST_F(MapEntry, CoversANewTerrainThatIsNamedLate)
{
    silenceServer();
    const ValueList covers = hear(LocalMsgType::OPENMAPLOADING);
    reply(Id::cNotifyMapLeave);
    reply(Id::cNotifyMapEnter, "field#1", 10, 30, 0, 1, "field", "落霞原", 0, 0);
    // A leave message that names no map is first announced like a change of line, with 1; the 0
    // follows when the enter message names another terrain.
    EXPECT_EQ(taken<int32_t>(covers), (std::vector{1, 0}));
    EXPECT_TRUE(until(isReady));
}

TEST_F(MapEntry, TellsThePlayerOfWhatIsMissingAndTriesAgainNextTime)
{
    allowError();
    silenceServer();
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    const auto enterField = [&](const char* file) {
        session().reply(Id::cNotifyMapLeave);
        reply(Id::cNotifyMapEnter, "field#1", 10, 30, 0, 1, file, "落霞原", 0, 0);
        // A map that failed to load must become ready too, or the player would sit before the
        // loading cover for good.
        EXPECT_TRUE(until(isReady)) << file;
        return texts(alerts);
    };
    for (const char* file : {"nowhere", "../../version.txt"}) {
        EXPECT_THAT(enterField(file), testing::Contains("地图加载失败，请稍后重新进入"));
        // texts() leaves the list as it is, so an old alert would satisfy the next round and fail
        // the last check.
        alerts.clear();
    }
    for (const char* terrain : {"map_nowhere", "audio_900"}) {
        mapRow("field")._kilnname = terrain;
        EXPECT_THAT(enterField("field"), testing::Contains("地图加载失败，请稍后重新进入"));
        EXPECT_TRUE(terrains().empty());
        alerts.clear();
    }
    // The row is mended without anything else being reset, which shows that a failure isn't
    // remembered.
    mapRow("field")._kilnname = "map_field";
    EXPECT_THAT(enterField("field"), testing::IsEmpty());
    EXPECT_EQ(terrains().size(), 1);
}

TEST_F(MapEntry, LetsNoLateTerrainOfALeftMapIn)
{
    // The gaps are frames between two journeys, so that maps are left at different stages of
    // loading. Field and cave come twice each: a terrain asked for on the first visit may arrive
    // during the second and must not be added to it.
    for (const int gap : {0, 1, 2, 3, 4, 6}) {
        SCOPED_TRACE(gap);
        for (const char* map : {"field", "cave", "field", "village", "cave"}) {
            part<sandbox::MapServer>().travel(session(), map, 12, 12);
            frames(gap);
        }
        ASSERT_TRUE(until(isReady));
        pass(2);
        ASSERT_EQ(terrains().size(), 1);
        ASSERT_THAT(terrains()[0]->name(), testing::StartsWith("map_cave"));
        ASSERT_EQ(DisplayMap::mLogicWidth, 48);
        ASSERT_EQ(DisplayGround::mBlockList.size(), 1);
        ASSERT_EQ(markers("MapconnPool"), 1);
        travel("village", 30, 30);
    }
}

TEST_F(MapEntry, OpensABarrierByItsKey)
{
    travel("cave", 16, 40);
    ASSERT_EQ(DisplayGround::mBlockList.size(), 1);
    const Ref<Node> wall = DisplayGround::mBlockList[0]->m_animationBlock;
    EXPECT_TRUE(wall->active());
    // The first number opens or closes, and the second tells how many keys follow. Key 7 has no
    // barrier here and must not keep key 1 from opening the wall.
    reply(Id::S_C_Map_DBlock_Key_Change, 1, 2, 7, 1);
    EXPECT_FALSE(wall->active());
    reply(Id::S_C_Map_DBlock_Key_Change, 0, 1, 1);
    EXPECT_TRUE(wall->active());
}

TEST_F(MapEntry, LaysBordersAndArrowsAsItsRowSays)
{
    // Entries are parted by #, fields by | and coordinates by a semicolon. The first border covers
    // five cells of 48, that is 240, and steps of 60 give its 4 markers; the second is only 48
    // long, less than one step.
    mapRow("field")._safe_effect = "10;30|15;30|60#10;30|11;30|60#10;30|20;30|0#x#10;30|2";
    mapRow("field")._arrow_pos = "10;30|19;30#10;30|11;40#10;30";
    mapRow("field")._arrow_direction = "90";
    travel("field", 10, 30);
    EXPECT_EQ(markers("MapSafePool"), 4 + 18);
    DisplayMap::mGround->ShowNormalRoadEffect();
    EXPECT_EQ(markers("MapRoadArrowPool"), 3);
    travel("village", 30, 30);
    EXPECT_EQ(markers("MapRoadArrowPool"), 0);
}

TEST_F(MapEntry, StartsAutoCombatWhereTheMapWantsIt)
{
    const ValueList hooks = hear("hook");
    travel("field", 10, 30);
    EXPECT_TRUE(hooks.empty());
    mapRow("cave")._automatic_fighting = 1;
    travel("cave", 10, 10);
    EXPECT_EQ(taken<bool>(hooks), std::vector{true});
}

TEST_F(MapEntry, PingsOnceASecond)
{
    const Ref<Calls> pings = replace("InterClient", "Ping");
    pass(5);
    EXPECT_EQ(pings->made.size(), 5);
}

TEST_F(MapEntry, LeavesNothingBehindInAHundredChanges)
{
    // Nobody strolls, because one more figure in sight would rightly leave one more name plate in
    // the pool. And an idle player gets no suggestions, which would leave their panel.
    replace("sandbox.StrollServer", "onTick");
    for (const Text map : {"field", "village"})
        row(JsonDB::mapinfoDBDict, map)._auto_push = 0;
    const auto thereAndBack = [&] {
        travel("field", 10, 30);
        Window::drawUnseen();
        body().setAttackTarget(DisplayMap::mLayerMid->mObjs.back());
        travel("village", 30, 30);
        Window::drawUnseen();
    };
    int routines = 0;
    const auto census = [&] {
        pass(12);  // until greetings and other things have ended by themselves
        const LiveObjects live = countLiveObjects();
        const DrawCounts card = Window::drawUnseen();
        routines = live.routines;
        return std::tuple(live.nodes, live.components, card.textures, card.buffers,
                          MsgDispatch::instance()->listenerCount(), client->mMap->mGhosts.size(),
                          DisplayMap::mLayerMid->mObjs.size(), surroundings().lightmaps.size());
    };
    thereAndBack();
    thereAndBack();  // by now each portal of the pool has been seen
    const auto afterOne = census();
    const int routinesAfterOne = routines;
    // One round is two changes, so fifty rounds make the hundred.
    for (int changes = 0; changes < 100; changes += 2)
        thereAndBack();
    EXPECT_EQ(census(), afterOne);
    EXPECT_LE(routines, routinesAfterOne);  // some routines that began with the game end meanwhile
    // Objects of the field were targeted and then went away with it; the ring must not have gone
    // with them.
    EXPECT_TRUE(Global::mGameMsgReceive->TargetRingObj);
}

}
