/*
 * Plays the equipment page of the mount on its three tabs: 0 wears pieces, 1 feeds pieces to a
 * worn one for levels, 2 forges suit grades. Pieces and levels are laid into the sandbox and reach
 * the client over the following frames; taps then send requests whose content and effect are
 * checked. Worn pieces have negative positions and those in the bag start at 10000. The expected
 * points follow one price list: 100, 150, 200, 250 and 300 for the levels from 1 to 5.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "equipment/growth/four_system_equip_panel_data.h"
#include "items/cells/item_face.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/player_sys_eqp.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/itemdefDB.h"
#include "tables/player_sys_eqp_strengthenDB.h"
#include "tests/kit/pages.h"
#include "ui/kit/show_rows.h"

using namespace player_sys_eqp;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

struct GrowthEquipment : Playing {
    static constexpr int32_t reins = -3602, saddle = -3604;
    static constexpr int32_t plainReins = 300101, fineReins = 300102, plainSaddle = 300201,
                             fineSaddle = 300202;
    static constexpr int32_t xianStone = 7601, shenStone = 7602;
    static constexpr const char* manager = "PlayerSystemEqpMgr";

    GrowthEquipment() : Playing(Beginner) { setMountLevel(3); }

    // The level is written on both sides, since the page judges by the hero's copy and the server
    // by the role's. If they differed, a piece offered by the page could be refused.
    void setMountLevel(int32_t level) const
    {
        session().role->state<sandbox::Growth>().reach(200, level);
        hero().mPlayerSystemLevelDic.set(200, level);
    }
    // Puts a finished piece on the server's side and waits for the client to receive it. Laying at
    // a taken position replaces the piece there, which is how tests raise a level behind an open
    // page.
    void lay(int32_t position, int32_t type, int32_t level = 0, int32_t experience = 0,
             int32_t grade = 0) const
    {
        const auto piece = sandbox::Belongings::makeItem(type);
        piece->strongData->upgradeCount = level;
        piece->strongData->subUpgradeCount = experience;
        sandbox::ItemDetail::suitGrade.set(*piece, grade);
        part<sandbox::BelongingsServer>().put(session(), position, piece);
        frames();
    }
    // Position 0 names no piece, which leaves the choice to the page.
    static Ref<FourSystemEquipPanelData> openAt(int32_t tab, int32_t position = 0)
    {
        return open<FourSystemEquipPanelData>(
            "foursystemequippanel",
            ValueMap{{"systemId", 200}, {"tag", tab}, {"clickpos", position}});
    }
};

TEST_F(GrowthEquipment, APieceThatHasGainedNothingYetShowsWhatTheFirstLevelAdds)
{
    lay(reins, plainReins);
    lay(10000, plainSaddle);
    openAt(1);
    EXPECT_EQ(readAll("attr_grid/value_lbl"), (Lines{"0", "0"}));
    EXPECT_EQ(readAll("attr_grid/add_lbl"), (Lines{"+200", "+12"}));
}

TEST_F(GrowthEquipment, AnAddMarkWearsTheBestPieceThatTheLevelAllows)
{
    lay(10000, plainReins);
    lay(10001, fineReins);
    lay(10002, fineSaddle);
    // At level 2 the fine pieces are out of reach. The mark must pass over the better reins for
    // the plain ones, and the saddle's place shows no mark because only a fine saddle is in the
    // bag.
    setMountLevel(2);
    const auto panel = openAt(0);
    EXPECT_FALSE(shown("worn_grid/1/add_go"));
    tap("worn_grid/0/add_go");
    frames();
    EXPECT_EQ(hero().mItems.at(reins)->mTypeID, plainReins);
    EXPECT_FALSE(shown("worn_grid/0/add_go"));

    panel->Close();
    setMountLevel(3);
    // A plain saddle now competes with the fine one that level 3 allows, so wearing just the first
    // that fits would fail.
    lay(10000, plainSaddle);
    openAt(1);
    tap("strong_grid/1/add_go");
    frames();
    EXPECT_EQ(hero().mItems.at(saddle)->mTypeID, fineSaddle);
    EXPECT_EQ(read("levels/level_lbl"), "+0");
}

TEST_F(GrowthEquipment, MountAndSoulRingWearTheSamePiecesAndOneOfThemIsEnough)
{
    constexpr int32_t soulRing = 410;
    lay(10000, fineReins);
    const auto verdictAt = [&](int32_t mountLevel, int32_t ringLevel) {
        hero().mPlayerSystemLevelDic.set(200, mountLevel);
        hero().mPlayerSystemLevelDic.set(soulRing, ringLevel);
        return itemFace::judge(fineReins, 0, hero().mItems.at(10000));
    };
    // The two levels are not added up: 2 and 2 don't satisfy a piece that asks for 3, while a
    // single 3 on either side does.
    EXPECT_EQ(verdictAt(2, 2), itemFace::Verdict::Forbidden);
    EXPECT_EQ(verdictAt(3, 0), itemFace::Verdict::Better);
    EXPECT_EQ(verdictAt(0, 3), itemFace::Verdict::Better);
}

TEST_F(GrowthEquipment, AMountOfTheThirdGradeWearsWhatAsksForItWithoutAnyStar)
{
    // The fixture has already set level 3. It must be wiped on both sides, or the reins would be
    // allowed by that and not by the mount's own grade.
    session().role->state<sandbox::Growth>().systems.clear();
    hero().mPlayerSystemLevelDic.clear();
    part<sandbox::MountServer>().reach(session(), 3);
    lay(10000, fineReins);
    openAt(0);
    tap("worn_grid/0/add_go");
    frames();
    ASSERT_TRUE(hero().mItems.has(reins));
    EXPECT_EQ(hero().mItems.at(reins)->mTypeID, fineReins);
}

TEST_F(GrowthEquipment, ItsPagesAndItsWindowKnowTheSameSource)
{
    // Replaced before the tap, so that the arguments are recorded and no other window opens.
    const Ref<Calls> opened = replace("Global", "OpenSystemEquipSourceUI");
    openAt(0);
    tap("get_btn");
    EXPECT_THAT(opened->made, ElementsAre("0 2000"));
}

TEST_F(GrowthEquipment, FeedsOnlyTheTickedPiecesToTheChosenOne)
{
    lay(reins, fineReins);
    // The saddle starts at level 1 with 30 points, which is why the page asks for 150, the price
    // of level 2.
    lay(saddle, fineSaddle, 1, 30);
    lay(10003, plainReins, 0, 50);
    // At level 2 this piece has taken in 100 + 150 = 250 points. With its own 100 and the 7 left
    // over that makes 357, of which 0.8 is 285.6; the total drops the fraction.
    lay(10005, plainSaddle, 2, 7);
    lay(10007, fineReins);  // its quality is too high to be ticked
    const auto panel = openAt(1, saddle);
    EXPECT_EQ(read("exp_lbl"), "465/150") << "30 + 150 + 0.8 of (7 + 100 + 250)";
    // Level 3 is 150 + 200 = 350 points away and 465 cover it; level 4 would take 600.
    EXPECT_EQ(read("nextLevel_lbl"), "+3");
    for (const auto& food : shownRows<FourSystemBagItemData>(panel->feed_grid))
        if (food->mPos == 10005)
            tap(food->frontBox_go);
    EXPECT_EQ(read("exp_lbl"), "180/150");

    tap("strong_btn");
    pass(1);
    const auto request = sent<C_S_Strengthen>(manager, 100);
    EXPECT_EQ(request->iSystemID, 200);
    EXPECT_EQ(request->iEqpPos, saddle);
    EXPECT_THAT(request->iConsumeEqpPos.view(), ElementsAre(10003));
    // 180 points pay the 150 for level 2 and leave 30 towards the next 200.
    EXPECT_EQ(read("levels/level_lbl"), "+2");
    EXPECT_EQ(read("exp_lbl"), "30/200");
}

TEST_F(GrowthEquipment, OpensWithoutATickAtWhatHeWouldRatherWear)
{
    constexpr int32_t chain = 300301, lamp = 300401, fineLamp = 300402;
    Global::uiMsgReceive->fourSysEquipSelectQuality = 0;  // any
    row(JsonDB::itemdefDBDict, fineLamp)._need_param = 4;
    lay(reins, plainReins);
    lay(10001, fineReins);
    lay(10002, plainReins);   // the worn one is as good
    lay(10003, plainSaddle);  // nothing is worn there
    lay(10004, plainSaddle);
    lay(10005, chain);
    lay(10006, chain, 2);  // the strengthened one is worth more
    lay(10007, lamp);
    lay(10008, fineLamp);  // for the mount's next grade
    const auto panel = openAt(1);
    const auto ticked = [&] {
        std::vector<int32_t> positions;
        for (const auto& food : shownRows<FourSystemBagItemData>(panel->feed_grid))
            if (food->isTicked())
                positions.push_back(food->mPos);
        return positions;
    };
    EXPECT_THAT(ticked(), UnorderedElementsAre(10002, 10004, 10005));
    // Three plain pieces without any level, at 100 points each.
    EXPECT_EQ(read("exp_lbl"), "300/100");
    // Choosing the quality anew ticks by the same rule and must not sweep in the pieces held back.
    // Only the button for all of them, tapped below, does that.
    tap("quality_box");
    pass(0.5);
    tap("全部品质");
    pass(0.5);
    EXPECT_THAT(ticked(), UnorderedElementsAre(10002, 10004, 10005));
    tap("全选");
    EXPECT_THAT(ticked(),
                UnorderedElementsAre(10001, 10002, 10003, 10004, 10005, 10006, 10007, 10008));
}

TEST_F(GrowthEquipment, EatsNoMoreThanTheTopTakes)
{
    lay(reins, plainReins, 3);
    // With a saddle already worn, none of the ten in the bag is held back for wearing, so all are
    // ticked.
    lay(saddle, plainSaddle);
    for (int32_t food = 0; food < 10; ++food)
        lay(10000 + food, plainSaddle);
    openAt(1, reins);
    EXPECT_EQ(read("exp_lbl"), "1000/250");
    tap("strong_btn");
    pass(1);
    EXPECT_EQ(hero().mItems.at(reins)->mUpgradeCount, 5);
    // Levels 4 and 5 cost 250 + 300 = 550 points. Six saddles of 100 cover that, and four of the
    // ten remain.
    EXPECT_EQ(client->FourSysEquipInBag.size(), 4) << "550 points were missing";
}

TEST_F(GrowthEquipment, TheReachedLevelEndsAtTheTop)
{
    lay(reins, plainReins, 1);
    // The result is the level to aim for, so even 0 points give the next one, 2. From level 1 it
    // takes 150 + 200 = 350 points to reach 3, hence the pair 349 and 350, and no amount goes
    // beyond 5.
    const std::pair<int64_t, int32_t> cases[] = {{0, 2}, {349, 2}, {350, 3}, {99999, 5}};
    for (const auto& [experience, level] : cases)
        EXPECT_EQ(growthEquipment::levelReached(hero().mItems.at(reins), experience), level);
    lay(reins, plainReins, 5);
    openAt(1);
    EXPECT_FALSE(shown("strong_btn"));
    EXPECT_TRUE(shown("maxLevel_go"));
}

TEST_F(GrowthEquipment, TheDetailsFollowThePieceAfterAnEmptyPressOrARefusal)
{
    lay(reins, fineReins);
    openAt(1);
    // Nothing can be fed yet. This press must not leave the page waiting for an answer, or it
    // would miss the new level laid next.
    tap("strong_btn");
    lay(reins, fineReins, 2);
    EXPECT_EQ(read("levels/level_lbl"), "+2");

    lay(10000, plainReins);
    tap("strong_btn");
    frames();
    EXPECT_TRUE(requests(manager, 100).empty()) << "what arrives later isn't ticked";
    // Ticks the late arrival by hand, so that the next press really sends a request that can be
    // refused.
    tap("frontBox_go");
    silenceServer();
    tap("strong_btn");
    // An answer with nothing filled in plays the refusal. The page must go on following the piece
    // afterwards.
    replyToWindow(2015, 1, make<S_C_StrengthenResult>());
    lay(reins, fineReins, 3);
    EXPECT_EQ(read("levels/level_lbl"), "+3");
}

TEST_F(GrowthEquipment, ForgingAsksForTheStepFromThePresentGrade)
{
    // The forging number names the step: 1 from grade 0 to 1, 2 from 0 straight to 2, 3 from 1 to
    // 2. A grade already reached offers nothing. The plain reins get step 1 even under the second
    // tab.
    const struct {
        int32_t type, grade;
        const char *tab, *firstCost;
        int32_t forging;  // 0: nothing is sent
    } cases[] = {
        {fineReins, 0, "xianpin_spr", "0/10", 1}, {fineReins, 0, "shenpin_spr", "0/25", 2},
        {fineReins, 1, "shenpin_spr", "0/15", 3}, {fineReins, 1, "xianpin_spr", "(not shown)", 0},
        {plainReins, 0, "shenpin_spr", "0/4", 1}, {fineReins, 2, "xianpin_spr", "(not shown)", 0},
    };
    openAt(2);
    for (const auto& [type, grade, tab, firstCost, forging] : cases) {
        SCOPED_TRACE(testing::Message() << type << " " << grade << " " << tab);
        lay(reins, type, 0, 0, grade);
        tap(tab);
        EXPECT_EQ(read("cost_grid/num_lbl"), firstCost);
        tap("make_spr");
        frames();
        const auto asked = requests(manager, 101);
        // The request goes out although none of the material is owned, so the page leaves that
        // check to the server. The bool counts as 1 or 0 requests.
        ASSERT_EQ(asked.size(), forging != 0);
        if (forging != 0) {
            EXPECT_EQ(asked[0].message<C_S_SuitForge>()->iForgeType, forging);
        }
    }
}

TEST_F(GrowthEquipment, OpensAtWhatCanBeForgedAndCountsTheSuit)
{
    // The reins already have the first grade, so the ten stones can only serve the saddle, and the
    // page must open there although the reins come first.
    lay(reins, fineReins, 0, 0, 1);
    lay(saddle, fineSaddle);
    lay(-3606, 300301, 0, 0, 1);  // this piece belongs to another phase
    give(xianStone, 10);
    const auto panel = openAt(2);
    EXPECT_TRUE(panel->xianpinRed_go->active());
    EXPECT_FALSE(panel->shenpinRed_go->active());
    tap("make_spr");
    frames();
    EXPECT_EQ(sent<C_S_SuitForge>(manager, 101)->iEqpPos, saddle);
    // The reins and the freshly forged saddle make 2. The third piece has the grade as well but
    // counts for its own phase.
    EXPECT_EQ(read("suitName_lbl"), "5阶仙品套装(2/6)");
    EXPECT_FALSE(panel->xianpinRed_go->active());
}

TEST_F(GrowthEquipment, MaterialsThatComeMeanwhileCountForTheForging)
{
    lay(reins, fineReins);
    // Opened before the stones are given, so both the count and the red mark have to change on a
    // page that is already showing.
    const auto panel = openAt(2);
    EXPECT_EQ(read("cost_grid/num_lbl"), "0/10");
    give(xianStone, 10);
    frames();
    EXPECT_EQ(read("cost_grid/num_lbl"), "10/10");
    EXPECT_TRUE(panel->xianpinRed_go->active());
}

TEST_F(GrowthEquipment, APieceWithoutASuitOffersNoForging)
{
    lay(reins, fineReins);
    lay(saddle, plainSaddle);
    // Takes away the suit that the plain saddle belongs to; the fine reins are there so that the
    // page doesn't open on the saddle by necessity.
    JsonDB::player_sys_eqp_suitDBDict.remove(360003);
    openAt(2);
    tap("suit_grid/1/bg_spr");
    EXPECT_FALSE(shown("make_spr"));
    EXPECT_EQ(read("suitTips_tf/tips_lbl"), "该装备没有套装属性");
}

}
