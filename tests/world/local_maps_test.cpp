/*
 * Checks the sandbox's maps together with a client that walks on them: ground, gates, barriers,
 * neighbours and monsters. A test changes the server's side through MapServer or lets the client
 * ask, then runs frames until the answer shows. The server's view is read from the session's role
 * and the client's from the hero's body, and the two can differ until the messages between them
 * have passed. The hero starts on (30, 30) in the village.
 */
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/guest.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_grid.h"
#include "sandbox/world/stroll_server.h"
#include "tables/mapconnectDB.h"
#include "tables/mapinfoDB.h"
#include "tests/kit/on_the_map.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_layer.h"

using sandbox::MapGrid;

namespace {

struct LocalMaps : OnTheMap {
    // The low level matters: the cave has to turn him away until a test calls reachLevel(10).
    LocalMaps() : OnTheMap(Beginner) {}

    static Lines namesInSight()
    {
        // Being a set, this holds a name once, however many things in sight share it.
        std::set<Text> names;
        for (const Ref<DisplayPixesObject>& object : DisplayMap::mLayerMid->mObjs)
            if (!object->mIsMain)
                names.insert(world::record(object->mParam)->mName);
        return {names.begin(), names.end()};
    }
};

TEST_F(LocalMaps, HaveGroundUnderEverybodyAndEveryPortal)
{
    for (const auto& map : JsonDB::mapinfoDBDict)
        for (const sandbox::Thing& thing : sandbox::inhabitantsOf(map.key))
            EXPECT_TRUE(MapGrid::of(map.value->_vdm).isDry(thing.x, thing.y)) << thing.name;
    const auto groundOf = [](const Text& map) -> const MapGrid& {
        return MapGrid::of(JsonDB::Get_mapinfoDB(map)->_vdm);
    };
    // Both ends need ground: he must be able to step onto the portal and to stand where it puts
    // him down.
    for (const Ref<mapconnectDB>& portal : JsonDB::mapconnectDBDict.values()) {
        EXPECT_TRUE(groundOf(portal->_srcmapid).isDry(portal->_srcmapx, portal->_srcmapy));
        EXPECT_TRUE(groundOf(portal->_tomapid).isDry(portal->_tomapx, portal->_tomapy));
    }
}

// On a slow client he walks on before he knows that he is through the gate. The server gets these
// steps when he is on the other side.
TEST_F(LocalMaps, AGateLeadsToItsOwnPlaceWhateverHeWalksMeanwhile)
{
    travel("village", 64, 44);
    client->SlowWalk(2, 65, 44);
    client->SlowWalk(2, 66, 44);
    ASSERT_TRUE(until([] { return Global::GetMapID() == "field"; }));
    // (15, 30) is where the gate leads. The steps to x = 65 and 66 were meant for the village and
    // must not move him in the field.
    EXPECT_EQ(std::pair(session().role->x, session().role->y), std::pair(15, 30));
}

TEST_F(LocalMaps, SetWhoFliesToAVillagerDownBeforeHim)
{
    const auto& villagers = sandbox::inhabitantsOf("village");
    const auto elder = std::ranges::find(villagers, "村长", &sandbox::Thing::name);
    // Has to end the test on failure, because the lines below read through the iterator and end()
    // cannot be read.
    ASSERT_NE(elder, villagers.end());
    client->Fly("village", elder->x, elder->y, 1, "", 15);
    frames();
    // He lands one row below the elder, whose own cell is taken.
    EXPECT_TRUE(body().isWithin(0, elder->x, elder->y + 1));
}

TEST_F(LocalMaps, LetNobodyThroughAGateWhileHeReads)
{
    travel("village", 62, 44);
    body().AutoGotoLogic(66, 44, 0);
    // This panel holds him at the gate although he has walked up to it. With npcmappanel open he
    // passes, so an open panel alone does not stop him.
    UIManager::Open("friendapplypanel");
    pass(3);
    EXPECT_TRUE(UIManager::IsPanelDisplay("friendapplypanel"));
    EXPECT_TRUE(body().isWithin(2, 66, 44));
    UIManager::Close("friendapplypanel");
    UIManager::Open("npcmappanel");
    EXPECT_TRUE(until([] { return world::mapId() == "field"; }, 2));
}

TEST_F(LocalMaps, ShowWhatIsNearAndHideWhatIsFar)
{
    // The match is exact, so a name too many fails just as a missing one does.
    EXPECT_THAT(namesInSight(),
                testing::UnorderedElementsAre("村长", "铁匠", "药师", "货郎", "篝火", "酒坛"));
    part<sandbox::MapServer>().place(session(), 60, 45);
    pass(1);
    EXPECT_THAT(namesInSight(), testing::UnorderedElementsAre("货郎", "酒坛", "守卫", "止血草"));
}

TEST_F(LocalMaps, LetTwoPlayersOfOneLineSeeEachOtherWalk)
{
    sandbox::Guest guest(*server, {.account = "guest", .name = "阿青", .job = 101, .gender = 201});
    ASSERT_TRUE(until([&] { return bool(world::model(guest.object())); }));
    guest.step(31, 29);
    body().AutoGotoLogic(28, 32, 0);
    pass(2);
    EXPECT_TRUE(world::model(guest.object())->isWithin(0, 31, 29));
    // A reading must give only the steps seen since the one before, or the empty list further down
    // could not follow this one.
    EXPECT_THAT(guest.stepsSeenOf(hero().mID), testing::Contains(Vec2(28, 32)));

    travel("village", 28, 32, 2);
    body().AutoGotoLogic(30, 32, 0);
    pass(2);
    EXPECT_FALSE(world::model(guest.object()));
    EXPECT_THAT(guest.stepsSeenOf(hero().mID), testing::IsEmpty());
}

TEST_F(LocalMaps, LetNobodyArriveWhereAnotherPlayerStands)
{
    sandbox::Guest guest(*server, {.account = "guest", .name = "阿青", .job = 101, .gender = 201});
    ASSERT_TRUE(until([&] { return bool(world::model(guest.object())); }));
    // The guest joined last, so his session is at the back of the list. The wait above makes sure
    // that he has arrived.
    sandbox::Session& newcomer = *server->players().back();
    part<sandbox::MapServer>().travel(newcomer, "village", 30, 30);
    // The hero stands on (30, 30), so the newcomer is put three cells aside.
    EXPECT_EQ(std::pair(newcomer.role->x, newcomer.role->y), std::pair(33, 30));
}

TEST_F(LocalMaps, KeepPlayersAndMonstersOutOfEachOther)
{
    constexpr int32_t wolfKing = 2002;
    travel("field", 30, 30);
    sandbox::MapServer& maps = part<sandbox::MapServer>();
    const sandbox::Role& role = *session().role;
    const sandbox::Thing& king =
        maps.add(maps.landOf(session()), sandbox::monsterAt(wolfKing, role.x, role.y));
    // king and role are references, so each call compares the places of that moment and the check
    // can be repeated after the travel.
    const auto areApart = [&] {
        return sandbox::cellsBetween(king.x, king.y, role.x, role.y) >= sandbox::girthOf(king);
    };
    EXPECT_TRUE(areApart()) << "it has appeared";
    // Now the other way round: he is sent onto the king's own cell.
    maps.travel(session(), "field", king.x, king.y);
    EXPECT_TRUE(areApart()) << "he has arrived";
}

TEST_F(LocalMaps, LetMonstersStrollNearTheirHomes)
{
    travel("field", 24, 24);
    std::map<uint32_t, sandbox::Thing>& things =
        part<sandbox::MapServer>().landOf(session()).things;
    pass(20);
    int32_t away = 0;
    for (auto& [id, thing] : things) {
        const int32_t fromHome = sandbox::cellsBetween(thing.x, thing.y, thing.homeX, thing.homeY);
        EXPECT_LE(fromHome, thing.type == Ghost::GHOST_TYPE_MONSTER ? 3 : 0);
        away += fromHome > 0;
        // Keeps this one from strolling on, so that its place is final when the models are
        // compared at the end.
        thing.isBusy = true;
        for (const auto& [otherId, other] : things)
            if (id != otherId && thing.type == other.type &&
                thing.type == Ghost::GHOST_TYPE_MONSTER) {
                EXPECT_GE(sandbox::cellsBetween(thing.x, thing.y, other.x, other.y), 3);
            }
    }
    // Without this check, monsters that never left home would pass as well.
    EXPECT_GT(away, 10);
    // Gives the models time to finish their last walk. A thing out of sight has no model and is
    // skipped below.
    pass(2);
    for (const auto& [id, thing] : things)
        EXPECT_TRUE(!world::model(id) || world::model(id)->isWithin(0, thing.x, thing.y))
            << thing.name;
}

TEST_F(LocalMaps, TurnBackWhoWalksIntoAHouseOrIsTooWeakForTheCave)
{
    client->SlowWalk(0, 30, 17);
    frames();
    // The server keeps him on row 30, and the client, which has asked for the step, must show him
    // there again.
    EXPECT_EQ(session().role->y, 30);
    EXPECT_TRUE(body().isWithin(0, 30, 30));

    travel("field", 72, 18);
    body().AutoGotoLogic(74, 14, 0);
    // Four seconds at the gate change nothing for a beginner. At level 10 the cave opens within
    // the same time.
    pass(4);
    EXPECT_EQ(world::mapId(), "field");
    reachLevel(10);
    body().AutoGotoLogic(74, 15, 0);
    EXPECT_TRUE(until([] { return world::mapId() == "cave"; }, 4));
}

TEST_F(LocalMaps, TakeAShoeOnlyFromWhoFlies)
{
    constexpr int32_t shoe = 19067, withShoe = 0;
    give(shoe, 2);
    // The flight to the cave does not take place and costs nothing, while the one to the field
    // uses one of the two shoes.
    for (const auto& [map, left] : {std::pair("cave", 2), {"field", 1}}) {
        client->Fly(map, 24, 25, 1, "", withShoe);
        frames();
        EXPECT_EQ(session().role->state<sandbox::Belongings>().count(shoe), left) << map;
    }
}

TEST_F(LocalMaps, OpenABarrierWhereverTheGroundHasIt)
{
    for (const char* const map : {"cave", "shijie2", "trial"}) {
        // The walk is ten cells along row 42, from 16 to 26. A barrier that stayed shut would keep
        // him from the last cell.
        travel(map, 16, 42);
        body().AutoGotoLogic(26, 42, 0);
        EXPECT_TRUE(until([this] { return body().isWithin(0, 26, 42); }, 10)) << map;
    }
}

}
