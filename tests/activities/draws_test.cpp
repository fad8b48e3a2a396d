/*
 * Tests three prize draws: golden eggs, a diamond turntable and a cornucopia with a needle. They
 * share one pattern: a tap sends a request, further taps are held off until the answer, and the
 * result shows only when its animation has ended. Most tests open the panel while the local server
 * still answers, then silence it and play the answers themselves, moving time on with pass(). The
 * others leave the server running and look at its stored state for the session.
 */
#include "activities/cornucopia/cornucopia.h"
#include "activities/eggs/egg_break_panel_data.h"
#include "activities/turntable/diamond_turntable.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "engine/platform/device.h"
#include "messages/Cornucopia.h"
#include "messages/DiamondTurnTable.h"
#include "messages/GameActivity.h"
#include "sandbox/activities/eggs/egg_server.h"
#include "sandbox/activities/turntable/diamond_turntable_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "tables/DiamondTurnTablePoolDB.h"
#include "tests/kit/playing.h"

namespace {

struct GoldenEggs : Playing {
    // The prize is the same for every egg; only the number matters to the tests.
    void answerSmash(int32_t number)
    {
        const auto result = make<GameActivity::S_2_C_SmashGoldEgg_Action_Res>();
        result->nIndex = number;
        result->award = make<CommonSpace::ItemNode>();
        result->award->nItemID = 8001;
        replyToWindow(61, 22, result);
    }
    // Reading the requests also removes them, so each call lists the smashes since the one before.
    std::vector<int32_t> smashes()
    {
        std::vector<int32_t> numbers;
        for (const auto& request : requests("GameActivity", 911))
            numbers.push_back(request.message<GameActivity::C_S_SmashGoldEgg_Action>()->nIndex);
        return numbers;
    }
};

TEST_F(GoldenEggs, OneEggAtATimeIsBrokenAndShowsWhatWasInside)
{
    openPanel("eggbreakpanel");
    pass(0.5);
    // Silenced only after the panel has had its first data; from here on a smash stays unanswered
    // until answerSmash() is called.
    silenceServer();
    // Removes the stored setting, so that a value left from an earlier run can't change what the
    // taps bring up. The test needs the dialog with 取消 and 确定.
    Settings::remove("EggBreakDate");
    tap("egg_grid/2/egg_spr");
    frames();
    tap("取消");
    frames();
    EXPECT_THAT(smashes(), testing::IsEmpty());

    tap("egg_grid/2/egg_spr");
    frames();
    tap("确定");
    frames();
    tap("egg_grid/3/egg_spr");
    frames();
    EXPECT_THAT(smashes(), testing::ElementsAre(2)) << "an answer is awaited";
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    pass(0.6);
    tap("egg_grid/3/egg_spr");
    EXPECT_EQ(notices.size(), 1) << "he is told to wait";

    // No egg has the number 99; such an answer must not disturb the one for egg 2 that follows.
    answerSmash(99);
    answerSmash(2);
    EXPECT_EQ(read("needGetDia_lbl"), "无需再充值");
    EXPECT_FALSE(shown("need1_lbl")) << "no amount to be recharged";
    pass(2.5);
    EXPECT_TRUE(shown("egg_grid/2/award_tf"));
    EXPECT_FALSE(shown("egg_grid/3/award_tf"));

    // Both answers come in the same moment. One opening takes up to 2.5 seconds here, so 5 seconds
    // cover the two in turn.
    answerSmash(3);
    answerSmash(5);
    pass(5);
    EXPECT_TRUE(shown("egg_grid/3/award_tf")) << "two late answers: one after the other";
    EXPECT_TRUE(shown("egg_grid/5/award_tf"));
}

TEST_F(GoldenEggs, AreWholeAgainOnceTheSixthWasSeen)
{
    auto& basket = session().role->state<sandbox::EggServer::Basket>();
    // Set in the server's own state before the panel opens, so that six smashes are at hand
    // without any recharge.
    basket.smashes = 6;
    openPanel("eggbreakpanel");
    pass(0.5);
    for (int32_t number = 1; number <= 6; ++number) {
        const auto wish = make<GameActivity::C_S_SmashGoldEgg_Action>();
        wish->nIndex = number;
        // Sent directly, without taps or dialogs, which the panel would allow only one by one. The
        // running server answers all six.
        Global::SendLuaMsg("GameActivity", 911, wish);
    }
    // Counts anew on each call in the server's live basket, where an nState of 1 marks a broken
    // egg.
    const auto brokenEggs = [&] {
        return std::ranges::count(basket.eggs.view(), 1,
                                  [](const auto& egg) { return egg->nState; });
    };
    // After 3 seconds all six are still broken, after 5 none is: the basket is renewed only when
    // the openings have been played.
    pass(3);
    EXPECT_EQ(brokenEggs(), 6);
    pass(2);
    EXPECT_EQ(brokenEggs(), 0);
}

TEST_F(GoldenEggs, CountTheDaysThatAreLeft)
{
    openPanel("eggbreakpanel");
    silenceServer();
    const auto state = make<GameActivity::S_2_C_SmashGoldEgg_Base_Data>();
    // One day, 7 hours, 7 minutes and 23 seconds. The expected text stops after the tens digit of
    // the seconds, so it still holds when up to three seconds have gone by.
    state->nRemainTime = 86400 + 7 * 3600 + 7 * 60 + 23;
    replyToWindow(61, 21, state);
    EXPECT_THAT(read("countTime_lbl"), testing::HasSubstr("1天07:07:2"));
}

TEST_F(GoldenEggs, TheTwelfthIsBrokenLikeTheFirst)
{
    openPanel("eggbreakpanel");
    pass(0.5);
    silenceServer();
    Settings::remove("EggBreakDate");
    const auto state = make<GameActivity::S_2_C_SmashGoldEgg_Base_Data>();
    for (int32_t number = 1; number <= 12; ++number) {
        state->eggList.add(make<GameActivity::GoldEggInfo>());
        state->eggList.back()->nIndex = number;
    }
    replyToWindow(61, 21, state);
    // 12 goes before 1 because its name begins with the same digit; a lookup that mixes the two up
    // would smash or open the wrong egg. The answer and the wait free the panel for the next
    // round.
    for (const int32_t number : {12, 1}) {
        tap("egg_grid/" + std::to_string(number) + "/egg_spr");
        frames();
        tap("确定");
        frames();
        EXPECT_THAT(smashes(), testing::ElementsAre(number));
        answerSmash(number);
        pass(2.5);
    }
    tap("eggbreakpanel/前往充值");
    EXPECT_FALSE(shown("eggbreakpanel"));
}

struct DiamondTurntable : Playing {
    // Plays the server's answer to a draw. Ids and amounts are parallel lists, so slot 3 comes
    // with an amount of 30; an empty list tells of a pool without a prize. The pool sum is always
    // 500 and there is one history entry, which gives the tests fixed texts to look for.
    void tell(std::initializer_list<int32_t> won, int32_t pool = 1)
    {
        const auto state = make<DiamondTurnTable::OpenPanel>();
        state->nPoolId = pool;
        state->nPoolNum = 500;
        state->history.add(make<DiamondTurnTable::DrawNode>());
        state->history.back()->nItemId = 1170;
        state->history.back()->sName = "沈清秋";
        for (const int32_t slot : won) {
            state->nGetId.add(slot);
            state->nGetNum.add(slot * 10);
        }
        replyToWindow(1021, 1, state);
    }
    // Counts the draws since the last call, because reading the requests removes them.
    size_t draws() { return requests("DiamondTurnTable", 200).size(); }
    // Slots are stored from 0 but named from 1, as in tell().
    std::vector<int32_t> lit()
    {
        std::vector<int32_t> slots;
        const auto panel = shown<XyzpPanelData>();
        for (int32_t i = 0; i < panel->slots.size(); ++i)
            if (panel->slots[i]->find("select")->active())
                slots.push_back(i + 1);
        return slots;
    }
};

TEST_F(DiamondTurntable, EachDrawIsPaidShownAndToldOnce)
{
    openPanel("xyzppanel");
    pass(0.5);
    silenceServer();
    tap("转1次");
    pass(1);
    const ValueList notices = hear(LocalMsgType::ADDTASKTIPS);
    // The first draw has no answer yet, so this tap must give a notice and not a second request.
    tap("转1次");
    EXPECT_EQ(draws(), 1);
    EXPECT_EQ(notices.size(), 1);
    // Read before the answer, to prove that the sum of 500 stays hidden while the light runs.
    const Text poolBefore = read("xyPoolNum_lbl");
    tell({3});
    pass(1);
    EXPECT_EQ(read("xyPoolNum_lbl"), poolBefore) << "a smaller one would tell the grand prize";
    tap("转10次");
    EXPECT_EQ(draws(), 0) << "the light runs";
    EXPECT_EQ(read("record_lbl"), "");
    pass(6);
    EXPECT_EQ(read("record_lbl"), "沈清秋获得了强化石");
    EXPECT_THAT(read("xyPoolNum_lbl"), testing::HasSubstr("500"));
    EXPECT_THAT(lit(), testing::ElementsAre(3));

    // Slot 99 isn't on the wheel, so no run is started: a few frames later slot 4 is already lit
    // and the next draw is allowed.
    tell({99, 4});
    frames();
    EXPECT_THAT(lit(), testing::ElementsAre(4)) << "no place on the wheel to stop at";
    tap("转10次");
    EXPECT_EQ(draws(), 1);
}

TEST_F(DiamondTurntable, TellsOfEachPrizeFromThePoolThatItWasDrawnFrom)
{
    row(JsonDB::DiamondTurnTablePoolDBDict, 1)._reward_pool = "1;8001;5;0;0;0;0;0";
    row(JsonDB::DiamondTurnTablePoolDBDict, 2)._reward_pool = "1;1170;5;0;0;0;0;0";
    openPanel("xyzppanel");
    pass(0.5);
    silenceServer();
    const ValueList gains = hear(LocalMsgType::CLIENT_GET_ITEM_CHATMESSAGE);
    // Pool 1 is shown when this arrives, so slot 1 means item 8001 although the message names pool
    // 2. The next answer is then read against pool 2 and gives 1170.
    tell({1}, 2);  // the answer already shows the pool of the next draw
    frames();
    tell({1}, 1);
    // Long enough for both runs, since the second answer arrived during the first.
    pass(8);
    std::vector<int32_t> types;
    for (const auto& gain : taken<ValueMap>(gains))
        types.push_back(gain.at("typeId").to<int32_t>());
    EXPECT_THAT(types, testing::ElementsAre(8001, 1170));
}

TEST_F(DiamondTurntable, KeepsNothingOfTheLastPool)
{
    // Pool 1 has two entries, the second with a flag that brings up the 大奖 mark; pool 2 has one
    // entry without it. Going from 1 to 2 thus shows whether anything of the fuller pool is left
    // behind.
    row(JsonDB::DiamondTurnTablePoolDBDict, 1)._reward_pool =
        "1;8001;5;0;0;0;0;0|2;8001;5;0;0;1;0;0";
    row(JsonDB::DiamondTurnTablePoolDBDict, 2)._reward_pool = "1;1170;5;0;0;0;0;0";
    openPanel("xyzppanel");
    pass(0.5);
    silenceServer();
    for (const int32_t pool : {1, 2}) {
        tell({}, pool);
        EXPECT_EQ(bool(shown("awardItem_tf/1/item_tf/mQua")), pool == 1);
        EXPECT_EQ(bool(shown("大奖")), pool == 1);
    }
}

TEST_F(DiamondTurntable, TheGrandPrizeBringsTheWholePool)
{
    auto& mails = session().role->state<sandbox::MailServer::Mailbox>().mails;
    // The box is emptied so that the single mail found later can only be the prize.
    mails.clear();
    give(19008, 100);
    // With 79 draws behind him, the one sent here brings the grand prize, so the test doesn't hang
    // on chance.
    session().role->state<sandbox::DiamondTurntableServer::Play>().sinceGrand = 79;
    const auto wish = make<DiamondTurnTable::C_S_ReqDrawReward>();
    wish->nType = 1;
    Global::SendLuaMsg("DiamondTurnTable", 200, wish);
    frames();
    ASSERT_EQ(mails.size(), 1);
    const auto& diamonds = mails.begin()->second.items[0];
    EXPECT_EQ(std::pair(diamonds.type, diamonds.count), std::pair(19008, 505));
}

struct CornucopiaPanel : Playing {
    void tellState(int32_t button, int32_t times)
    {
        const auto state = make<Cornucopia::mainPanel>();
        state->nButtonState = button;
        state->nRemainTimes = times;
        // 86400 + 3600 + 60 + 1: one day, one hour, one minute and one second, of which the panel
        // shows just the first two.
        state->nCountDown = 90061;
        replyToWindow(85, 1, state);
    }
    void tellResult(int32_t segment)
    {
        const auto result = make<Cornucopia::Result>();
        result->nId = segment;
        replyToWindow(85, 2, result);
    }
    void tellRecord(const Text& words)
    {
        const auto records = make<Cornucopia::RecodePanel>();
        records->listRecode.add(make<Cornucopia::disRecode>());
        records->listRecode.back()->strDisInfo = words;
        replyToWindow(85, 3, records);
    }
};

TEST_F(CornucopiaPanel, TheNewStateIsShownOnceTheNeedleHasRested)
{
    openPanel("jbppanel");
    pass(0.5);
    silenceServer();
    tellState(1, 4);
    EXPECT_EQ(read("lefttime_lbl"), "剩余时间：1天1小时");
    tap("cq_Btn_btn");
    // Arrives during the draw and has to wait: the label stays at 4 until the needle rests, as an
    // early 3 would run ahead of the result.
    tellState(1, 3);
    EXPECT_EQ(read("num_lbl"), "剩余次数：4");
    tellResult(3);
    tellRecord("老江湖获得了28钻石");
    pass(4);
    EXPECT_FALSE(shown("老江湖获得了28钻石")) << "the needle still turns";
    // A second result in mid-turn. At 5.2 seconds after the first one the needle must stand at 270
    // degrees, give or take one.
    tellResult(5);
    pass(1.2);
    EXPECT_NEAR(shown<JbppanelData>()->zhizhen_tex->localEuler().z, 270, 1);
    pass(3);
    EXPECT_EQ(read("num_lbl"), "剩余次数：3");
    EXPECT_TRUE(shown("老江湖获得了28钻石"));

    // This draw never gets a result. After 5.5 seconds the panel must have stopped waiting, so the
    // next state shows at once.
    tap("cq_Btn_btn");
    pass(5.5);
    EXPECT_EQ(requests("Cornucopia", 200).size(), 2);
    tellState(0, 2);
    EXPECT_EQ(read("num_lbl"), "剩余次数：2") << "a lost answer holds nothing back";
}

TEST_F(CornucopiaPanel, WhoSkipsTheNeedleWaitsForNothing)
{
    openPanel("jbppanel");
    pass(0.5);
    silenceServer();
    // With the needle skipped, state and record appear without any time passing, which is why no
    // pass() follows the result.
    tap("jbppanel/skip");
    tellState(1, 4);
    tap("cq_Btn_btn");
    tellState(1, 3);
    tellResult(3);
    tellRecord("老江湖获得了58钻石");
    EXPECT_EQ(read("num_lbl"), "剩余次数：3");
    EXPECT_TRUE(shown("老江湖获得了58钻石"));
    const auto lastHour = make<Cornucopia::mainPanel>();
    // Below one hour only the minutes are shown, and the 7 seconds are dropped.
    lastHour->nCountDown = 42 * 60 + 7;
    replyToWindow(85, 1, lastHour);
    EXPECT_EQ(read("lefttime_lbl"), "剩余时间：42分");
}

}
