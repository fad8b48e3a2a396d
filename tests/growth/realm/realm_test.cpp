/*
 * Checks the page where essence is spent on the next realm level and missed essence is bought
 * back, and at the end how the sandbox server carries essence over to a new day. For the page the
 * server is silent, and the test plays its two messages: one with level and essence only, one that
 * lists the sources too. A request blocks its button until such a message comes, so the tests tell
 * a state between taps.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "growth/realm/realm_panel_data.h"
#include "messages/Realm.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/growth/realm/cultivation_server.h"
#include "sandbox/server/calendar_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/realmDB.h"
#include "tables/zhenyuanDB.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The veteran's page of realms, before a server that says only what the test says.
struct Realms : Playing {
    Realms()
    {
        // Silenced before the page opens, so that no real state gets in ahead of the test's own.
        silenceServer();
        SystemOpenUtil::OpenPanel(1176);
        frames();
    }
    static Ref<::Realm::sRealmInfo> state(int32_t level, int32_t essence)
    {
        const auto info = make<::Realm::sRealmInfo>();
        info->nCfgId = level;
        info->nZhenYuanNum = essence;
        return info;
    }
    // Says nothing of the sources, so the page has to ask for them again afterwards.
    void tell(int32_t level, int32_t essence) const
    {
        const auto risen = make<::Realm::Msg_S2C_Realm_Notify_Uplevel_Info>();
        risen->realmInfo = state(level, essence);
        replyToWindow(2005, 2, risen);
    }
    // Gives each source the same numbers, and sets the level back to 3 with no essence whatever
    // was told before.
    void tellSources(const List<int32_t>& ids, int32_t runs, int32_t missed) const
    {
        const auto all = make<::Realm::Msg_S2C_All_RealmInfo>();
        all->realmInfo = state(3, 0);
        for (const int32_t id : ids) {
            all->zhenYuanList.add(make<::Realm::sGetZhenYuanInfo>());
            all->zhenYuanList.back()->nZhenYuanId = id;
            all->zhenYuanList.back()->nZhenYuanGetTimes = runs;
            all->zhenYuanList.back()->nCanFindNum = missed;
        }
        replyToWindow(2005, 1, all);
    }
    void tellSource(int32_t id, int32_t runs, int32_t missed) const
    {
        tellSources({id}, runs, missed);
    }
};

}

TEST_F(Realms, TellWhatTheNextLevelTakesAndGives)
{
    // The price stands in the row of the level to be reached: the changed row 10 shows at level 9,
    // while level 10 shows the price of row 11. Level 30 is the last and has none.
    row(JsonDB::realmDBDict, 10)._number = 500;
    for (const auto& [level, name, points] : {std::tuple{0, "尚未踏入境界", "70/20"},
                                              {9, "炼气  九阶", "70/500"},
                                              {10, "炼气  十阶", "70/150"},
                                              {30, "金丹  十阶", "已达到最高等级"}}) {
        tell(level, 70);
        EXPECT_EQ(read("label_upLevel_lbl"), name);
        EXPECT_EQ(read("mPoint"), points);
    }
}

TEST_F(Realms, RiseOnceForEachAnswerAndOnlyWithEnoughEssence)
{
    // From level 3 the next costs 50, so 49 is one short.
    tell(3, 49);
    tap("btnUpLevel_spr");
    EXPECT_THAT(requests("Realm", 101), IsEmpty());
    tell(3, 50);
    tap("btnUpLevel_spr");
    tap("btnUpLevel_spr");
    // Reading the requests also takes them out, so the check below sees only what level 30 sends.
    EXPECT_EQ(requests("Realm", 101).size(), 1);
    tell(30, 99999);
    tap("btnUpLevel_spr");
    EXPECT_THAT(requests("Realm", 101), IsEmpty());
}

TEST_F(Realms, MissedEssenceCostsDiamondsOfBothKinds)
{
    // Each missed run costs 7 and brings 8 essence, so four cost 28 for 32. With 20 + 7 = 27
    // diamonds he is one short; the eighth bound one makes it enough.
    row(JsonDB::zhenyuanDBDict, 103)._money = 7;
    const auto hero = Global::mInterClient->mMainCharacter;
    tellSource(103, 1, 4);
    tap("找回真元");

    hero->mDiamond = 20;
    hero->mDiamondBind = 7;
    tap("realmitem/btn_find");
    frames();
    EXPECT_TRUE(shown("找回32点真元需要28元宝，元宝不足，是否前往充值？"));
    tap("取消");

    hero->mDiamondBind = 8;
    tap("realmitem/btn_find");
    frames();
    // The open question still speaks of four runs. Confirming it must send nothing and ask again
    // with two, for 14 diamonds and 16 essence.
    tellSource(103, 1, 2);  // he has found some of the missed essence meanwhile
    tap("确定");
    frames();
    EXPECT_THAT(requests("Realm", 102), IsEmpty());
    EXPECT_TRUE(shown("是否花费14元宝（不足时以钻石补足），找回16点真元？"));
    tap("确定");
    EXPECT_EQ(sent<::Realm::Msg_C2S_Real_Notify_FindZhenYuan>("Realm", 102)->nZhenYuanTaskID, 103);

    requests();
    tell(3, 16);  // this answer doesn't tell the sources, so the page asks for them
    EXPECT_EQ(requests("Realm", 100).size(), 1);
    // The notice has also ended the wait for the first purchase, so a second one can go out.
    pass(0.5);
    tap("realmitem/btn_find");
    frames();
    tap("确定");
    EXPECT_EQ(requests("Realm", 102).size(), 1);
}

TEST_F(Realms, ASourceIsFinishedWithItsLastRun)
{
    // This source counts five runs, so the fourth leaves it open.
    tellSource(104, 4, 0);
    EXPECT_FALSE(shown("realmitem/Go_Finish"));
    tellSource(104, 5, 0);
    EXPECT_TRUE(shown("realmitem/Go_Finish"));
    tellSource(9999, 1, 1);
    EXPECT_FALSE(shown("realmitem")) << "an unknown source is left out";
}

TEST_F(Realms, TheSourcesBeginAtTheTopWhateverCameBeforeThem)
{
    tell(3, 0);
    tellSources({102, 103, 104, 101}, 0, 0);
    frames();
    // The tap is the whole check: it needs the entry within reach without scrolling.
    tap("野外历练");
}

TEST_F(Realms, TheWayToASourceLeavesTheWindow)
{
    for (const char* way : {"realmitem/btn_go", "storyline_btn"}) {
        // The fixture and the first way leave windows behind, so each way starts with none.
        UIManager::CloseAll();
        for (const int32_t function : {1041, 1176}) {  // he comes to the page from the bag
            SystemOpenUtil::OpenPanel(function);
            frames();
        }
        tellSource(102, 0, 0);
        tap(way);
        frames();
        EXPECT_FALSE(shown("realmpanel")) << way;
        EXPECT_FALSE(shown("equipbagsystem")) << way;
    }
}

struct Cultivation : Playing {};

TEST_F(Cultivation, OfADayOutlastsIt)
{
    const sandbox::Role& role = *session().role;
    role.state<sandbox::Cultivation>() = {.spent = 15};
    // Four runs bring 20 essence, of which 15 are spent.
    role.state<sandbox::DailyServer::Day>().done = {{102, 4}};
    EXPECT_EQ(sandbox::CultivationServer::essence(role), 5);
    part<sandbox::CalendarServer>().beginDay(session());
    // The new day clears the count of runs, so what they earned must have been moved into the
    // lasting state. The six runs left of ten become missed ones.
    EXPECT_EQ(sandbox::CultivationServer::essence(role), 5);
    EXPECT_EQ(role.state<sandbox::Cultivation>().missed[102], 6);
}
