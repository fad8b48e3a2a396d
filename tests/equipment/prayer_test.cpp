/*
 * Plays through the prayer page, where the lines of a worn piece are raised one by one or by an
 * automatic run, and where a wash rerolls the lines that are not locked. The fixture writes lines
 * onto the sword before it is worn, and the tests then press buttons and look at the requests.
 * Reading requests also uses them up, so a count covers what came since the previous reading.
 * Where the server is silenced, the test sends the answers itself.
 */
#include "equipment/prayer/pray_attr_data.h"
#include "sandbox/equipment/prayer/prayer_server.h"
#include "tables/shop_itemDB.h"
#include "tests/equipment/at_the_smith.h"

namespace {

struct Prayer : AtTheSmith {
    static constexpr int32_t praying = 1053, stone = 5003, charm = 1220;

    void setLines(int32_t level, int32_t bestLine = 0)
    {
        for (int32_t line = 1; line <= 4; ++line)
            sandbox::PrayerServer::setLine(sword, line, line, line == bestLine, level);
        put(weapon, sword);
    }
    void tellState(int32_t level, int32_t rate)
    {
        const auto state = make<equippray::praysystem>();
        state->level = level;
        state->successrate = rate;
        replyToWindow(12, 1, state);
    }
    void tellOutcome(int32_t line)
    {
        const auto result = make<equippray::praysystemresult>();
        result->useflag = line;
        replyToWindow(12, 3, result);
    }
    size_t prayers() { return requests(Id::cReqPrayerEquip).size(); }
};

TEST_F(Prayer, RaisesTheLowestLineForItsCost)
{
    setLines(1);
    sandbox::PrayerServer::setLine(sword, 1, 1, true, 10);
    put(weapon, sword);
    give(stone, 5);
    visit(praying);
    EXPECT_EQ(read("PrayGrid/1/lv_lbl"), "极品满级");
    EXPECT_EQ(read("CostNum") + ' ' + read("XhLabel"), "5/1 1000");
    EXPECT_TRUE(shown("PrayGrid/5/mLock"));

    press("洗炼一次");
    EXPECT_EQ((requests(Id::cReqPrayerEquip).at(0).as<int32_t, int32_t>()), std::tuple(weapon, 7));
    EXPECT_EQ(read("PrayGrid/2/Label1") + ' ' + read("PrayGrid/2/lv_lbl"), "物理防御+24 2级");
    EXPECT_EQ(read("CostNum"), "4/1");
    EXPECT_EQ(read("powerParent_tf/powerLabel"), std::to_string(sword->baseData->ce));

    // Each bound belongs to the lower grade: 200 is still low and 800 still middle.
    for (const auto& [rate, grade] :
         {std::pair(200, "低"), {201, "中"}, {800, "中"}, {801, "高"}}) {
        tellState(2, rate);
        EXPECT_EQ(read("Success"), Text("成功率：") + grade);
    }
}

TEST_F(Prayer, GoesOnByItselfUntilSomethingEndsIt)
{
    put(robe, 30304);
    visit(praying);
    silenceServer();
    const std::function<void()> ends[] = {
        [] { tap("AutoBtn"); },
        [] { tap(shown("mGrid")->child(1)); },
        [this] {
            give(stone, 9);
            tellOutcome(0);
        },
        [this] {
            tellState(11, 0);
            EXPECT_TRUE(shown("MaxLvSp"));
            // Going back to level 1 takes the page out of its full state, so that the next entry
            // can start a run.
            tellState(1, 0);
        },
        [] { tap("宝石"); },
    };
    for (const auto& end : ends) {
        tap("自动洗炼");
        for (int i = 0; i < 3; ++i) {
            pass(0.5);
            // The next attempt follows an answer within half a second, and never two at once.
            // Three rounds show a chain and not a single shot.
            EXPECT_EQ(prayers(), 1) << "its answer is awaited";
            tellOutcome(1);
        }
        end();
        pass(0.1);
        // An attempt that was already due may still go out around the ending. It is dropped here,
        // and the ten seconds after it must bring none.
        requests();
        pass(10);
        EXPECT_EQ(prayers(), 0);
    }
}

TEST_F(Prayer, AWashSparesLockedLinesAndWarnsOfLosingABestOne)
{
    setLines(3, 2);
    give(charm, 3);
    visit(praying);
    for (const char* line : {"1", "3", "4", "2"})
        press(Text("PrayGrid/") + line + "/ChooseLock");
    EXPECT_EQ(read("ResetXhLable"), "50 )");
    press("PrayGrid/4/ChooseLock");
    press("重置属性");
    press("取消");
    EXPECT_TRUE(requests("pray", 100).empty());

    silenceServer();
    press("重置属性");
    press("确定");
    const auto wash = sent<equippray::Msg_C2S_Pary_Reset>("pray", 100);
    EXPECT_THAT(wash->useflagList.view(), testing::ElementsAre(2, 4));
    EXPECT_EQ(std::pair(wash->nPos, wash->bDiamond), std::pair(weapon, false));

    hero().mDiamond = 19;
    press("重置属性");
    press("取消");
    EXPECT_TRUE(requests("pray", 100).empty());
}

TEST_F(Prayer, TheShopMayKnowTheWashingMaterialByItsNameAlone)
{
    // The row is changed before the page opens, so the 35 shown there comes from this shop row.
    row(JsonDB::shop_itemDBDict, 221)._itemid = stone;
    row(JsonDB::shop_itemDBDict, 221)._price = 35;
    setLines(1);
    give(stone, 1);
    visit(praying);
    EXPECT_EQ(read("xyPrice"), "35");
    silenceServer();
    const ValueList sources = hear("MatItemTip_Show_Tip");
    press("重置属性");
    EXPECT_EQ(requests("pray", 100).size(), 1);
    EXPECT_TRUE(sources.empty()) << "he has it";
}

TEST_F(Prayer, ALineThatRisesStaysLocked)
{
    setLines(1);
    give(stone, 5);
    visit(praying);
    press("PrayGrid/1/ChooseLock");
    press("洗炼一次");
    EXPECT_EQ(read("PrayGrid/1/lv_lbl") + ' ' + read("ResetXhLable"), "2级 10 )");
    // One lock costs 10. Starting the automatic run brings that price down to 0.
    tap("自动洗炼");
    EXPECT_EQ(read("ResetXhLable"), "0 )");
}

TEST_F(Prayer, AWashIsAskedAboutAnewWhenItsLinesOrItsPriceHaveChanged)
{
    setLines(3, 2);
    give(charm, 3);
    visit(praying);
    press("重置属性");
    shown("PrayGrid/1")->component<PrayAttrData>()->ChooseLock_Click();
    press("确定");
    EXPECT_TRUE(requests("pray", 100).empty());
    press("确定");
    EXPECT_THAT(sent<equippray::Msg_C2S_Pary_Reset>("pray", 100)->useflagList.view(),
                testing::ElementsAre(2, 3, 4));
}

TEST_F(Prayer, FollowsWhatIsPutOnAndTakenOff)
{
    put(robe, 30101);
    visit(praying);
    put(weapon, nullptr);
    EXPECT_FALSE(shown("洗炼一次"));
    // No button is pressed here: the page itself must notice the new robe and send a request for
    // it.
    put(robe, 30304);
    pass(0.2);
    EXPECT_EQ((requests(Id::cReqPrayerEquip).at(0).as<int32_t, int32_t>()), std::tuple(robe, 0));
    EXPECT_TRUE(shown("PrayGrid/4/mLock"));
    EXPECT_EQ(read("PrayGrid/3/Label1"), "尚未洗炼");
}

TEST_F(Prayer, WhatWasMeantForOnePieceIsNotDoneToTheOneThatTakesItsPlace)
{
    constexpr int32_t otherSword = 20304;
    setLines(3, 2);
    give(charm, 3);
    visit(praying);
    press("重置属性");
    put(weapon, otherSword);
    press("确定");
    EXPECT_TRUE(requests("pray", 100).empty());
    EXPECT_EQ(read("PrayGrid/2/Label1"), "尚未洗炼");

    // With 99 stones the run cannot end for want of material, so only the change of sword can stop
    // it.
    give(stone, 99);
    tap("自动洗炼");
    put(weapon, sword);
    pass(0.1);
    requests();
    pass(1);
    EXPECT_EQ(prayers(), 0);
}

TEST_F(Prayer, TellsAPieceFromAnotherOneOfItsType)
{
    setLines(3, 2);
    give(charm, 3);
    visit(praying);
    press("重置属性");
    const auto twin = sandbox::Belongings::makeItem(fineSword);
    sandbox::PrayerServer::setLine(twin, 2, 5, true, 7);
    put(weapon, twin);
    EXPECT_EQ(read("PrayGrid/2/lv_lbl") + ' ' + read("PrayGrid/1/Label1"), "7级 尚未洗炼");
    press("确定");
    EXPECT_TRUE(requests("pray", 100).empty());
}

}
