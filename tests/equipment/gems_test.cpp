/*
 * Checks the pages on which gems are set into worn pieces, raised, composed and polished, with the
 * sandbox server holding the true state of the holes. Many cases silence that server and send
 * single answers by hand, because the page has to cope with records that come late, belong to
 * another slot or do not come at all. In the requests to stone_inlay, 101 sets a gem, 102 takes
 * one out, 103 raises one, 104 composes, 105 asks for the preview and 106 polishes.
 */
#include "equipment/gems/equip_gem_logic.h"
#include "equipment/inlay/equip_inlay_logic.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/equipment/gems/gem_server.h"
#include "tables/StoneBurnishDB.h"
#include "tables/StoneEnchantDB.h"
#include "tests/equipment/at_the_smith.h"
#include "tests/kit/double_tap.h"
#include "ui/panels/ui_manager.h"

using namespace StoneInlay;

namespace {

// The number in a gem's name is its level.
constexpr int32_t red1 = 7150, red2 = 7160, red3 = 7170, red4 = 7180, red5 = 7190, red6 = 7200;
constexpr int32_t green1 = 7350, sand = 7101;

// The fixture shares its name with the server's record of the holes, which is therefore written as
// sandbox::Gems throughout.
struct Gems : AtTheSmith {
    static constexpr int32_t inlaying = 1054, polishing = 1287;

    // Here weapon and robe are slots, -4 and -6, not item types. The reference leads into the
    // server's state, so it has to be filled before the page is opened and asks for it.
    auto& holes(int32_t position = weapon) const
    {
        return session().role->state<sandbox::Gems>().holes[position];
    }
    // One entry for each of the five holes of the weapon, with 0 for an empty one.
    std::vector<int32_t> inlaid() const
    {
        std::vector<int32_t> types;
        for (const auto& hole : holes())
            types.push_back(hole.gem);
        return types;
    }
};

TEST_F(Gems, AHoleTakesTheBestGemOfItsFamilyAndRaisesItWithTwoMore)
{
    // The best red gem lies at 8, behind a weaker red stack and a gem of another family, so
    // neither the first position nor the family's first stack is the right answer.
    put(3, red2, 5);
    put(5, 7400);
    put(8, red4, 3);
    visit(inlaying);
    EXPECT_EQ(read("hole5/LockLabel"), "钻石VIP开启");
    press("hole5/socket");
    press("hole2/socket");
    const auto inlay = sent<Msg_C2S_StoneInlay_Notify_Inlay>("stone_inlay", 101);
    EXPECT_EQ(std::tuple(inlay->nPos, inlay->nStonePos, inlay->nBagStonePos), std::tuple(-4, 2, 8));
    // One of the three gems is set and two are left, just what it takes to raise it from 4 to 5.
    // The tip announces that.
    EXPECT_TRUE(shown("hole2/mTip"));

    press("hole2/socket");
    EXPECT_EQ(inlaid(), (std::vector{0, red5, 0, 0, 0}));
    EXPECT_EQ(read("-4/mLevel"), "5级");
    EXPECT_EQ(read("mPowerParent/powerLabel"), "3750");
    // The slot is negative, so subtracting it adds 4 to the key.
    EXPECT_EQ(hero().mEquipGemInfoDic.at(hero().mJob * 100 - weapon)->mHoldItemId2, red5);
}

TEST_F(Gems, AVipGradeOpensItsHoleWhileAPageIsShown)
{
    const auto reach = [&](int32_t grade) {
        // The server's state and the notice to the client are set together, so that a page asking
        // anew gets the same grade.
        session().role->state<sandbox::Character>().vipLevel = grade;
        reply(Id::cNotifyVipChange, grade, grade);
        frames(10);
    };
    for (const auto& [page, piece, lock] : {std::tuple(inlaying, "-6/ground", "hole5/LockLabel"),
                                            {polishing, "-6/bg_btn", "lock_lbl"}}) {
        // Grade 2 again in each pass, because the pass before has left the hero at 3 with the hole
        // open.
        reach(2);
        visit(page);
        press(piece);
        EXPECT_EQ(read(lock), "钻石VIP开启");
        reach(3);
        EXPECT_FALSE(shown(lock));
        if (page == inlaying) {
            // Opening the hole refreshes the page, which must stay on the armour and not jump back
            // to the weapon.
            EXPECT_EQ(read("mPosName"), "铠甲");
        }
    }
}

TEST_F(Gems, ASecondTapRaisesAGemNoFurther)
{
    holes() = {{{red1}}};
    put(0, red1, 20);
    visit(inlaying);
    silenceServer();
    press("hole1/socket");
    press("hole1/socket");
    EXPECT_EQ(requests("stone_inlay", 103).size(), 1);
}

TEST_F(Gems, OneKeyFillsTheOpenHolesStackByStackAndLeavesWhatIsBetter)
{
    // Hole 1 gets the red4 of the first stack, hole 2 the red5, and hole 3 a red4 of the last
    // stack. The red6 is better than what is left, and the fifth hole is still locked.
    holes() = {{{red3}, {}, {red1}, {red6}}};
    put(0, red4);
    put(1, red5);
    put(2, red4, 2);
    visit(inlaying);
    tap("一键镶嵌");
    pass(2);
    EXPECT_EQ(inlaid(), (std::vector{red4, red5, red4, red6, 0}));
    // The two gems that were replaced are back in the bag.
    EXPECT_EQ(belongings().count(red1) + belongings().count(red3), 2);
}

TEST_F(Gems, OneKeyFillsTheHolesAfterAnotherWindowHasCoveredThePage)
{
    put(0, red4);
    visit(inlaying);
    const Ref<Node> page = shown<EquipInlayData>()->node();
    // Switching the page off and on again must not leave it unable to go on with the steps of the
    // plan.
    page->setActive(false);
    frames();
    page->setActive(true);
    frames();
    tap("一键镶嵌");
    pass(2);
    EXPECT_EQ(inlaid(), (std::vector{red4, 0, 0, 0, 0}));
}

TEST_F(Gems, OneKeyEndsOnAFullBagAndOnALostAnswer)
{
    holes() = {{{red1}, {red1}, {red6}, {red6}}};
    put(0, red4, 2);
    visit(inlaying);
    silenceServer();
    press("一键镶嵌");
    // The answer leaves success unset: the gem could not come out. The plan ends there, so hole 2
    // is not tried and only one request is counted.
    const auto full = make<Msg_S2C_StoneInlay_Extract_Res>();
    full->nPos = weapon;
    full->nStonePos = 1;
    replyToWindow(17, 4, full);
    EXPECT_EQ(requests("stone_inlay", 102).size(), 1);

    press("一键镶嵌");
    EXPECT_EQ(requests("stone_inlay", 102).size(), 1);
    // While the plan waits for its answer, the choice of another slot is refused, or the next gem
    // would go into the wrong piece.
    press("-6/ground");
    EXPECT_EQ(read("mPosName"), "武器");
    // After ten seconds the wait is given up. Nothing is set, and slots can be chosen again.
    pass(10);
    EXPECT_TRUE(requests("stone_inlay", 101).empty());
    press("-6/ground");
    EXPECT_EQ(read("mPosName"), "铠甲");
}

TEST_F(Gems, AGemThatComesOutLateGetsItsSuccessorThoughThePageHasClosed)
{
    holes() = {{{red1}, {red1}, {red6}, {red6}}};
    put(0, red4, 2);
    visit(inlaying);
    silenceServer();
    press("一键镶嵌");
    UIManager::CloseAll();
    put(0, nullptr);
    // The stack has moved from 0 to 7 meanwhile, so the position must be looked up when the gem is
    // out, not taken from the time of planning.
    put(7, red4, 2);
    // Shorter than the ten seconds after which a plan is dropped, so this answer still belongs to
    // it.
    pass(4);
    const auto out = make<Msg_S2C_StoneInlay_Extract_Res>();
    out->nPos = weapon;
    out->nStonePos = 1;
    out->success = 1;
    replyToWindow(17, 4, out);
    const auto inlay = sent<Msg_C2S_StoneInlay_Notify_Inlay>("stone_inlay", 101);
    EXPECT_EQ(std::pair(inlay->nStonePos, inlay->nBagStonePos), std::pair(1, 7));
    // The hole that was emptied is filled, but with the page closed the plan does not go on to the
    // red1 in hole 2.
    EXPECT_EQ(requests("stone_inlay", 102).size(), 1) << "no second one comes out";
}

TEST_F(Gems, AGemTakenOutByHandGetsNoSuccessorOfAPlanWhoseAnswerWasLost)
{
    holes() = {{{red1}, {red6}, {red6}, {red6}}};
    put(0, red4);
    visit(inlaying);
    silenceServer();
    press("一键镶嵌");
    // The plan has lapsed. The answer below looks just like the one it waited for, but now belongs
    // to the removal by hand and must not bring the red4 in.
    pass(10);
    press("hole1/socket");
    press("脱下");
    const auto out = make<Msg_S2C_StoneInlay_Extract_Res>();
    out->nPos = weapon;
    out->nStonePos = 1;
    out->success = 1;
    replyToWindow(17, 4, out);
    EXPECT_TRUE(requests("stone_inlay", 101).empty());
}

TEST_F(Gems, ComposesAgainWhicheverStackTheGemsWereTakenFrom)
{
    put(0, red1, 3);
    put(1, red1, 6);
    visit(inlaying);
    silenceServer();
    const auto compose = [&] {
        press("GemQua");
        press("matitemtip/合成");
        return requests("fusion", 100).size();
    };
    EXPECT_EQ(compose(), 1);
    // Nothing is sent while the first request is open.
    EXPECT_EQ(compose(), 0);
    // The gems go from the second stack although the tip was opened on a gem that lies in both.
    // The page has to see the total fall, not the count of one particular stack.
    part<sandbox::BelongingsServer>().subtractAt(session(), 1, 3);
    frames();
    EXPECT_EQ(compose(), 1);
}

TEST_F(Gems, ComposesOnlyWhatThePreviewHasShown)
{
    put(0, red1, 3);
    visit(inlaying);
    press("一键合成");
    // Three more gems make the preview outdated. Confirming it shows the new yield, six gems
    // giving two, and only the next confirmation composes.
    give(red1, 3);
    press("确定");
    EXPECT_EQ(read("contents"), " 二级赤炎石 x2");
    EXPECT_TRUE(requests("stone_inlay", 104).empty());
    press("确定");
    EXPECT_EQ(belongings().count(red2), 2);
}

TEST_F(Gems, ComposingShowsItsYieldFirstUnlessThatWasDeclinedToday)
{
    // Three gems make one of the next level: 13 give four red2 and one left over, and three of
    // those four give one red3, so one red2 remains. The three green ones give one.
    put(0, red1, 13);
    put(1, green1, 3);
    visit(inlaying);
    press("一键合成");
    EXPECT_EQ(read("contents"), " 二级碧灵石 x1    三级赤炎石 x1\n 二级赤炎石 x1");
    press("取消");
    EXPECT_TRUE(requests("stone_inlay", 104).empty());

    press("一键合成");
    press("resultPanel/today");
    press("确定");
    EXPECT_EQ(belongings().count(red3), 1);
    // Two gems join the one left over and make a second red2. The choice made for today means that
    // no preview is asked for.
    give(red1, 2);
    requests();
    press("一键合成");
    EXPECT_TRUE(requests("stone_inlay", 105).empty());
    EXPECT_EQ(belongings().count(red2), 2);
}

TEST_F(Gems, ATapOnABagGemOpensItsTipAndTwoInlayIt)
{
    holes() = {{{red1}}};
    put(4, red2, 2);
    visit(inlaying);
    doubleTap("GemQua");
    // The second tap sets the gem into the first empty hole, and the tip of the first tap must not
    // stay open.
    EXPECT_EQ(inlaid(), (std::vector{red1, red2, 0, 0, 0}));
    EXPECT_FALSE(shown("matitemtip/镶嵌"));

    // Without the pause the next press could count as part of the double tap.
    pass(1);
    press("GemQua");
    press("matitemtip/镶嵌");
    EXPECT_EQ(inlaid(), (std::vector{red1, red2, red2, 0, 0}));
}

TEST_F(Gems, PolishGoesToAGemThatCanTakeItUpToItsCeiling)
{
    // The page must pick hole 3, not simply the first hole with a gem.
    holes() = {{{red1, 2}, {}, {red2, 3}}};
    give(sand, 4);
    visit(polishing);
    EXPECT_EQ(read("canPolishNum_lbl"), "还可打磨 1 次");
    EXPECT_EQ(read("nextAttrNum_lbl"), "32\n12\n");
    press("auto_btn");
    press("operate_btn");
    const auto polish = sent<Msg_C2S_StoneBurnish>("stone_inlay", 106);
    EXPECT_EQ(std::tuple(polish->nPos, polish->nStonePos, polish->nFlag), std::tuple(-4, 3, 1));
    EXPECT_EQ(read("deltaAttr_lbl"), "+8\n+3\n");
    // The red2 went from 3 to 4, its ceiling. The button then no longer polishes but asks, and a
    // yes leads to the inlay page.
    EXPECT_EQ(read("canPolishNum_lbl"), "还可打磨 0 次");

    press("operate_btn");
    EXPECT_TRUE(requests("stone_inlay", 106).empty());
    press("确定");
    EXPECT_TRUE(until([] { return bool(shown("一键镶嵌")); }, 2));
}

TEST_F(Gems, FromItsCeilingAGemLeadsToItsOwnPiece)
{
    holes(robe) = {{{green1, 3}}};
    visit(polishing);
    press("-6/bg_btn");
    press("operate_btn");
    press("确定");
    // The inlay page has to open on the armour, where the gem sits, and not on the weapon with
    // which it otherwise starts.
    EXPECT_TRUE(until([] { return read("mPosName") == "铠甲"; }, 2)) << read("mPosName");
}

TEST_F(Gems, AStepThatNamesNoMaterialIsPolishedAllTheSame)
{
    row(JsonDB::StoneBurnishDBDict, 10000001)._consume = "";
    holes() = {{{red1, 1}}};
    visit(polishing);
    silenceServer();
    press("operate_btn");
    EXPECT_EQ(sent<Msg_C2S_StoneBurnish>("stone_inlay", 106)->nStonePos, 1);
}

TEST_F(Gems, ThePolishPageInlaysOnlyWhatWasTapped)
{
    put(0, red2);
    put(1, green1);
    visit(polishing);
    EXPECT_TRUE(shown("-6/redPoint_go"));
    EXPECT_FALSE(shown("operate_btn"));
    silenceServer();
    press("hole2/hole_btn");
    press("hole2/hole_btn");
    EXPECT_EQ(requests("stone_inlay", 101).size(), 1);
    // The answer shows the weapon with its holes still empty. Neither it nor the change to the
    // armour may turn the second tap into a request of its own.
    replyToWindow(17, 1, sandbox::Gems().record(weapon, 0));
    press("-6/bg_btn");
    EXPECT_TRUE(requests("stone_inlay", 101).empty());

    sandbox::Gems atTheTop;
    atTheTop.holes[robe] = {{{7400, 12}}};
    replyToWindow(17, 1, atTheTop.record(robe, 0));
    EXPECT_EQ(read("canPolishNum_lbl"), "已打磨至最高等级");
    press("operate_btn");
    EXPECT_TRUE(requests("stone_inlay", 106).empty());
}

TEST_F(Gems, AnEnchantmentNeedsAHighGemANextLevelAndOneOfItsMaterials)
{
    for (const int32_t level : {0, 1}) {
        StoneEnchantDB& step = row(JsonDB::StoneEnchantDBDict, 10000000 + level);
        // The materials are alternatives: three of sand are enough, though there is no red1 in the
        // bag.
        step._consume = {DBVector3{red1, 1, 50}, DBVector3{sand, 3, 80}};
        step._next_id = level == 0 ? 10000001 : 0;
    }
    const auto logic = ModelManager::Get<LogicLibrary::EquipGemLogic>();
    give(sand, 2);
    EXPECT_FALSE(logic->CanEnchant(red4, 0, 1000));
    give(sand, 1);
    EXPECT_TRUE(logic->CanEnchant(red4, 0, 1000));
    EXPECT_FALSE(logic->CanEnchant(red3, 0, 1000));
    // The materials are there, but level 1 names no next step.
    EXPECT_FALSE(logic->CanEnchant(red4, 1, 1000));
}

TEST_F(Gems, APositionThatTheRecordLeavesOutOffersNothingOfTheOneBefore)
{
    put(0, red2, 2);
    const auto onlyTheWeapon = sandbox::Gems().record(weapon, 0);
    // Only the weapon remains in the record. The armour has no entry at all, so the page must not
    // go on with the weapon's holes when the armour is chosen.
    onlyTheWeapon->posList.removeIf([](const auto& piece) { return piece->nPos != weapon; });
    visit(inlaying);
    silenceServer();
    replyToWindow(17, 1, onlyTheWeapon);
    press("-6/ground");
    press("hole1/socket");
    press("一键镶嵌");
    EXPECT_TRUE(requests("stone_inlay", 101).empty());

    press("打磨");
    replyToWindow(17, 1, onlyTheWeapon);
    frames();
    EXPECT_TRUE(shown("hole1/hole_btn"));
    press("-6/bg_btn");
    EXPECT_FALSE(shown("hole1/hole_btn"));
}

TEST_F(Gems, ATipTakesNoGemOutOfThePositionThatALateRecordShows)
{
    holes() = holes(robe) = {{{red1}}};
    visit(inlaying);
    press("hole1/socket");
    // The tip was opened for the weapon, but now the page shows the armour, which also has a red1
    // in hole 1. The button must not act on it.
    replyToWindow(17, 1, session().role->state<sandbox::Gems>().record(robe, 0));
    press("脱下");
    EXPECT_TRUE(requests("stone_inlay", 102).empty());
}

}
