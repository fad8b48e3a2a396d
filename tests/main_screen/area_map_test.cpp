/*
 * Opens the map window over a running game and checks what it marks, where it sends the hero and
 * what it refuses. The fixture's openMap stores the window and its picture, so the other helpers
 * work only after it, and it has to be called again once the window was closed. Taps enter as
 * touches on screen pixels or by the name of a button. Results are read back from the nodes of the
 * picture, from the static fields of DisplayMap and from recorded messages and requests. Table
 * rows are altered before the window opens.
 */
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/widgets/label.h"
#include "main_screen/area_map/area_map.h"
#include "main_screen/area_map/display_object_npc_map.h"
#include "main_screen/area_map/mini_map_npc_point_data.h"
#include "main_screen/area_map/npc_name_data.h"
#include "messages/BossStateDis.h"
#include "tables/handbook_seedeDB.h"
#include "tables/mapinfoDB.h"
#include "tests/kit/on_the_map.h"
#include "ui/panels/ui_manager.h"
#include "world/camera/camera_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

namespace {

struct AreaMap : OnTheMap {
    explicit AreaMap(Player player = Veteran) : OnTheMap(player) {}

    void openMap()
    {
        panel = open<NpcMapDataData>("npcmappanel");
        picture = panel->mDisplayNpcMap;
        pass(0.5);
    }
    // Taps a cell on the village's map, which draws 9 pixels for a cell, at a scale of 1.25.
    void tapCell(int32_t x, int32_t y) const
    {
        // The halves aim at the middle of the cell, and y is negated because rows count downwards
        // while the interface counts upwards. Cell (29, 19) becomes (29.5, -19.5) and, times
        // 11.25, the place (331.875, -219.375).
        const Vec3 place = Vec3{float(x) + 0.5f, -float(y) - 0.5f} * 11.25f;
        const Vec2 pixel(
            CameraManager::QuillCamera()->worldToScreen(picture->node()->toWorld(place)));
        // Press and release get a frame each, so that they arrive as two separate events at the
        // same pixel.
        for (const Phase phase : {Phase::Began, Phase::Ended}) {
            Input::feed(Touch{0, phase, pixel});
            frames(1);
        }
    }
    Lines pointNames() const
    {
        Lines names;
        for (const auto& point : picture->ItemMyTransform->allBelow<MiniMapNpcPointData>())
            names.push_back(point->m_NameLab->text());
        return names;
    }
    int32_t dots() const { return picture->LineTransform->childCount(); }

    Ref<NpcMapDataData> panel;
    Ref<DisplayObjectNpcMap> picture;
};

TEST_F(AreaMap, MarksWhatItsTabListsOnceWithinTheMargin)
{
    row(JsonDB::mapinfoDBDict, "field")._littlemap_scale = 0.5f;
    // The last two numbers come back below as the shift of the picture, 42 to the right and 30
    // down.
    row(JsonDB::mapinfoDBDict, "field")._littlemap_output = {2, 42, 30};
    empty(JsonDB::handbook_seedeDBDict);
    handbook_seedeDB& boss = row(JsonDB::handbook_seedeDBDict, 1);
    std::tie(boss._name, boss._type, boss._map_show_type) = std::tuple("王", 2, 1);
    // Only the first and the last entry can become points: the second names another map and the
    // third lacks a coordinate. Hence the boss appears twice in the names below.
    boss._pos = "field_42_20;cave_1_1;field_3;field_80_30";
    row(JsonDB::handbook_seedeDBDict, 2)._name = "不列";
    row(JsonDB::handbook_seedeDBDict, 2)._pos = "field_30_30";
    travel("field", 21, 30);
    openMap();

    const Lines monsters{"新手村", "狼王洞", "王(Boss)", "王(Boss)", "不列"};
    EXPECT_EQ(pointNames(), monsters);
    // The list beside the picture has two rows against five points, since the two exits at the
    // head of the names are marked without being listed here.
    EXPECT_EQ(panel->node()->allBelow<NpcNameData>().size(), 2);
    EXPECT_EQ(picture->offsetTf->localPosition(), Vec3(42, -30));
    // Here a cell takes 8 pixels: column 21 gives 168, and row 30 gives 240 downwards.
    EXPECT_EQ(picture->playerTranParent->localPosition(), Vec3(168, -240, -5));
    const auto points = picture->ItemMyTransform->allBelow<MiniMapNpcPointData>();
    // The side from which a name hangs depends on how near its point is to an edge. At column 42
    // it is centred, while at column 80 it is held by its right end and grows inwards.
    EXPECT_EQ(points[0]->m_NameLab->pivot(), Pivot::Left);
    EXPECT_EQ(points[2]->m_NameLab->pivot(), Pivot::Centre);
    EXPECT_EQ(points[3]->m_NameLab->pivot(), Pivot::Right);

    // Going to the world map and back draws the points again. The same five names must result,
    // neither doubled nor lost.
    tap("世界地图");
    tap("当前地图");
    frames();
    EXPECT_EQ(pointNames(), monsters);
    // Another tab exchanges the points that follow the exits, while the exits themselves stay in
    // each of the three tabs.
    tap("NpcTab/_btnSprite");
    EXPECT_EQ(pointNames(), (Lines{"新手村", "狼王洞", "守卫"}));
    tap("ExitTab/_btnSprite");
    EXPECT_EQ(pointNames(), (Lines{"新手村", "狼王洞"}));
}

TEST_F(AreaMap, WritesAnExitsNameBelowItWhereSomebodyStandsBeside)
{
    openMap();
    const auto heightOfName = [this](const Text& name) {
        for (const auto& point : picture->ItemMyTransform->allBelow<MiniMapNpcPointData>())
            if (point->m_NameLab->text() == name)
                return point->m_NameLab->node()->localPosition().y;
        // Zero for a name that is not found fails both comparisons below, so a missing point can't
        // pass unnoticed.
        return 0.f;
    };
    EXPECT_LT(heightOfName("落霞原"), 0) << "it lies on the guard";
    EXPECT_GT(heightOfName("帮会争霸"), 0);
}

TEST_F(AreaMap, SendsTheHeroToATappedCellAndKeepsHisWayWhileClosed)
{
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    openMap();
    tapCell(29, 19);  // a house
    // Notices are read only after some frames, because they don't reach the listener within the
    // tap itself.
    frames();
    EXPECT_EQ(texts(alerts), Lines{Global::FindRoadTips4});
    EXPECT_FALSE(body().mFinding);

    tapCell(55, 49);
    pass(0.4);
    EXPECT_EQ(read("mEndPoint/mNameLab"), "(55, 49)");
    const int32_t atFirst = dots();
    ASSERT_GT(atFirst, 8);
    // The last dot lies at the far end of the way. As the hero eats up the way from its beginning,
    // this dot must keep its place after the window has been closed and opened again.
    const Vec3 last = picture->LineTransform->child(atFirst - 1)->localPosition();

    UIManager::Close("npcmappanel");
    pass(0.6);
    openMap();
    ASSERT_TRUE(isWithin(dots(), 2, atFirst - 1)) << dots();
    EXPECT_EQ(picture->LineTransform->child(dots() - 1)->localPosition(), last);
    EXPECT_TRUE(picture->mEndPoint->active());

    // The drawing ends first and the arrival is awaited separately, because the last dot may
    // vanish while the hero still has a step to go.
    EXPECT_TRUE(until([&] { return dots() == 0 && !picture->mEndPoint->active(); }));
    EXPECT_TRUE(until([] { return body().isWithin(1, 55, 49); }));
}

TEST_F(AreaMap, ShowsNoWayThatTheHeroHasLeft)
{
    openMap();
    tapCell(55, 49);
    pass(0.4);
    ASSERT_GT(dots(), 8);
    // Auto combat takes the hero off his way, and the open window has to notice this by itself,
    // without another tap.
    MsgDispatch::SendMsg("hook", true, true);
    pass(1.3);
    EXPECT_EQ(dots(), 0);
    EXPECT_FALSE(picture->mEndPoint->active());
}

TEST_F(AreaMap, TellsAFollowerThatHeCannotGoElsewhere)
{
    DisplayMap::mFollowTargetID = 77;
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    // Expects exactly one notice and no walk, then empties the record so that the next refusal is
    // counted afresh. Without the clearing, the second call would find two notices.
    const auto expectRefused = [&] {
        frames();
        EXPECT_EQ(texts(alerts), Lines{Global::GetTip("UIJ_11420")});
        alerts.clear();
        EXPECT_FALSE(body().mFinding);
    };
    reply(Id::S_C_Scene_Line_Map_Info, 2, 1, 1);
    // Called for its effect alone: what was sent before this point must not count in the checks
    // for silence at the end.
    requests();
    openMap();
    tapCell(55, 49);
    expectRefused();
    tap("mNpcNameGrid/mBg");
    expectRefused();
    tap("世界地图");
    tap("field_落霞原/mIconSpr");
    expectRefused();
    // The change of line is offered outside the map window, so that window goes first. The same
    // refusal is expected there.
    UIManager::Close("npcmappanel");
    frames();
    tap("LineButton");
    pass(0.4);
    tap("mLineParent/2/Row");
    expectRefused();
    EXPECT_TRUE(requests("ClientOperThroughServer", 300).empty());
    EXPECT_TRUE(requests(Id::C_S_Scene_Change_Line_Map).empty());
}

TEST_F(AreaMap, DrawsTheWayOverAJump)
{
    // The hero can jump over the stream anywhere.
    for (int32_t y = 0; y < DisplayMap::mLogicHeight; ++y)
        DisplayMap::mLeapRouteData(46, y) = 1;
    openMap();
    tapCell(55, 40);
    pass(0.3);
    ASSERT_FALSE(body().mAStarStacks.empty());
    const std::span way = DisplayMap::mNpcMapLinePosList.view();
    // The stream lies around column 46, so cells 42 to 50 belong to the crossing. At least three
    // dots there show that the way is drawn through the jump instead of breaking off at the bank.
    EXPECT_GE(std::ranges::count_if(way, [](Vec2 cell) { return cell.x > 41 && cell.x < 51; }), 3);
    EXPECT_TRUE(std::ranges::none_of(way, [](Vec2 cell) { return cell.y > 41; })) << "the bridge";
}

TEST_F(AreaMap, LeadsToAnNpcAndStopsShortOfAnExit)
{
    openMap();
    EXPECT_EQ(panel->_mapTagBtns[2]->node()->localPosition().x, 91) << "there are no monsters";
    tap("mNpcNameGrid/mBg");
    EXPECT_TRUE(until([&] { return !requests(Id::cReqNPCTalk).empty(); }, 10));
    EXPECT_TRUE(body().isWithin(2, 27, 24));

    UIManager::CloseAll();
    frames();
    openMap();
    tap("ExitTab/_btnSprite");
    tap("mNpcNameGrid/mBg");
    frames();
    // The walk ends four cells before the exit on both axes, 66 - 4 = 62 and 44 - 4 = 40, whereas
    // the text at the goal still gives the exit's own cell.
    EXPECT_EQ(std::pair(DisplayMap::mLastFindMapX, DisplayMap::mLastFindMapY), std::pair(62, 40));
    EXPECT_EQ(DisplayMap::mNpcPosShowText, "(66, 44)");
}

TEST_F(AreaMap, CountsDownToABossAtOneSpeed)
{
    travel("cave", 10, 10);
    // The sandbox would answer the window's question about bosses itself. Silenced, it leaves the
    // news to the replies made by hand below.
    silenceServer();
    openMap();
    EXPECT_EQ(requests("BossStateDis", 100).size(), 1);
    const Ref<NpcNameData> king = panel->node()->allBelow<NpcNameData>().back();
    const auto news = make<BossStateDis::MapBoss>();
    news->listInfo.add(make<BossStateDis::BossReliveInfo>());
    // The reference points into the message, so the loop changes one and the same message and
    // sends it again each time.
    BossStateDis::BossReliveInfo& boss = *news->listInfo[0];
    boss.strBossName = "狼王";

    // Only the largest units are told: 3725 seconds are 1 hour, 2 minutes and 5 seconds, of which
    // the 5 are dropped, and 3599 give 59 minutes. The last entry is repeated on purpose, as a
    // second count started beside the first would run at double speed. After 4 seconds 9 must have
    // become 5.
    for (const auto& [state, seconds, text] : {std::tuple(1, 50, ""),
                                               {0, 0, ""},
                                               {0, 3725, "1小时2分钟"},
                                               {0, 3599, "59分钟"},
                                               {0, 9, "9秒"},
                                               {0, 9, "9秒"}}) {
        boss.nReliveState = state;
        boss.nReliveTime = seconds;
        replyToWindow(64, 1, news);
        EXPECT_EQ(Label::strip(king->mRefreshTimeLab->text()), text);
    }
    pass(4);
    EXPECT_EQ(Label::strip(king->mRefreshTimeLab->text()), "5秒");
    pass(5);
    EXPECT_EQ(king->_mRefreshLable->text(), "已刷新");

    // Starts the count once more, so that the row is busy with a boss when it is handed to
    // something else.
    replyToWindow(64, 1, news);
    king->InitData({{"type", 1}, {"name", "铁匠"}});
    EXPECT_EQ(king->mNameLab->node()->localPosition().y, -9) << "another tab takes the row over";

    // The news must be passed on exactly once even when no map window is there to show it.
    UIManager::Close("npcmappanel");
    const ValueList heard = hear("SERVER_UPDATE_MAP_BOSS_INFO");
    replyToWindow(64, 1, news);
    EXPECT_EQ(heard.size(), 1);
}

struct WorldMap : AreaMap {
    WorldMap() : AreaMap(Beginner) {}
};

TEST_F(WorldMap, TakesTheHeroWhereHisLevelAllows)
{
    UIManager::CloseAll();
    openMap();
    tap("世界地图");
    EXPECT_TRUE(shown("village_新手村/select_spr"));
    EXPECT_FALSE(shown("field_落霞原/select_spr"));
    const ValueList alerts = hear(LocalMsgType::ADDTASKTIPS);
    tap("cave_狼王洞/mIconSpr");
    frames();
    EXPECT_EQ(alerts.size(), 1);
    EXPECT_TRUE(requests("ClientOperThroughServer", 300).empty());

    tap("field_落霞原/mIconSpr");
    EXPECT_TRUE(until([] { return world::mapId() == "field"; }));
    // The reference turns false when the window is gone, so this checks that the journey closed
    // it.
    EXPECT_FALSE(panel);
    EXPECT_EQ(requests("ClientOperThroughServer", 200).at(0).text(), "field");
}

}
