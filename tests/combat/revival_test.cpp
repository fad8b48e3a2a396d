/*
 * Plays the hero's death and what surrounds it: the revival panel, the red glow at low health, and
 * the calls for help. A death runs through the sandbox server, which wounds the hero, and the
 * client answers by opening the panel; the tests then tap its buttons and compare the cReqRelive
 * requests that went out. The glow and the calls are driven by replies written by hand instead.
 * Several tests count seconds against a 60-second limit, so the order and length of their waits
 * matter.
 */
#include "actors/animation/player3d_animator.h"
#include "combat/revival/dead_help_panel.h"
#include "combat/revival/less_life_warn.h"
#include "combat/revival/revival.h"
#include "engine/widgets/list.h"
#include "engine/widgets/panel.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/DeadHelpSysSpace.h"
#include "sandbox/combat/fight_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/tour/finger.h"
#include "settings/functions/system_open_util.h"
#include "tests/combat/fighting.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window.h"
#include "ui/windows/bq_window_mgr.h"

namespace {

struct Revival : Fighting {
    static constexpr int32_t pill = 1240;

    // INT32_MAX as damage kills whatever health the hero has. The panel arrives some frames after
    // the blow, hence the wait, and the extra frames let its labels fill before a test reads them.
    void fall()
    {
        const uint32_t killer = spawn(wolf, 40, 40)->mID;
        auto& fights = part<sandbox::FightServer>();
        fights.wound(land(), sandbox::Fighter(session()), *fights.find(land(), killer), INT32_MAX);
        ASSERT_TRUE(until([] { return bool(shown("fuhuopanel")); }));
        frames();
    }

    std::vector<std::tuple<int32_t, int32_t>> revivals()
    {
        std::vector<std::tuple<int32_t, int32_t>> asked;
        // Reading takes the requests out of the log, so a second call returns just what was sent
        // since the first.
        for (const auto& request : requests(Id::cReqRelive))
            asked.push_back(request.as<int32_t, int32_t>());
        return asked;
    }
};

TEST_F(Revival, InPlaceTakesAPillAndNeedsItsLevel)
{
    give(pill, 150);
    fall();
    // The label stops at 99 although at least 150 pills are held.
    EXPECT_EQ(read("fuhuoNum"), "99");
    // The refusal at 16 and the success at 15 pin the limit as inclusive: a hero of exactly the
    // required level may rise.
    reply(Id::cNotifyInPositionReliveLevel, 16);
    tap("原地复活");
    frames();
    EXPECT_TRUE(revivals().empty());
    ASSERT_EQ(read("TaskLabel"), "达到16级才能原地复活");
    EXPECT_EQ(shown("TaskLabel")->layer(), layerNumber("DIE")) << "no other layer is drawn";

    reply(Id::cNotifyInPositionReliveLevel, 15);
    tap("原地复活");
    frames(10);
    EXPECT_EQ(revivals(), (std::vector{std::tuple(101, 100)}));
    EXPECT_FALSE(shown("fuhuopanel"));
    EXPECT_FALSE(me().isDie);
    // One second more than the count-down lasts; a timer that outlived its panel would send a
    // second request here.
    pass(61);
    EXPECT_TRUE(revivals().empty()) << "the count-down ended with the panel";
}

TEST_F(Revival, WhoIsMovedToAnotherMapLiesThereToo)
{
    fall();
    travel("field", 50, 30);
    // The new map has to put the body back into the dying state, since the hero arrives there
    // still dead.
    EXPECT_TRUE(until([] { return me().IsState(Player3DAnimator::STATE_DIE); }));
    tap("原地复活");
    frames(10);
    EXPECT_FALSE(me().isDie);
}

TEST_F(Revival, StaysOpenWhateverOpensMeanwhileUntilTheServerCloses)
{
    fall();
    // Neither closing all panels nor opening another may take the revival button away, or a dead
    // hero could not rise.
    UIManager::CloseAll();
    UIManager::Open("chatpanel", {}, 0, {}, {}, true);
    frames();
    EXPECT_TRUE(sandbox::Finger::reachable("原地复活"));
    MsgDispatch::SendMsg(Id::cNotifySessionClosed, "1#维护");
    frames();
    EXPECT_FALSE(shown("fuhuopanel")) << "it would cover the reason";
}

TEST_F(Revival, InTheSameMomentClosesNothing)
{
    UIManager::Open("chatpanel");
    frames();
    auto& fights = part<sandbox::FightServer>();
    const uint32_t killer = spawn(wolf, 40, 40)->mID;
    // Blow and revival follow without a frame between them, so fall() is no use here: it would
    // wait for a panel. The chat panel opened before must survive the pair.
    fights.wound(land(), sandbox::Fighter(session()), *fights.find(land(), killer), INT32_MAX);
    part<sandbox::HealthServer>().revive(session(), sandbox::HealthServer::AtRevivalPoint);
    frames(5);
    EXPECT_FALSE(me().isDie);
    EXPECT_TRUE(shown("chatpanel"));
}

TEST_F(Revival, TheCountDownAsksOnceForTheCity)
{
    part<sandbox::BelongingsServer>().subtract(
        session(), pill, session().role->state<sandbox::Belongings>().count(pill));
    fall();
    // With every pill taken away the label reads 10 and CostType appears, unlike the count shown
    // when pills are held.
    EXPECT_EQ(read("fuhuoNum"), "10");
    EXPECT_TRUE(shown("CostType"));
    EXPECT_EQ(read("countdownFont"), "(60)");
    // The count must not slow down with the game: even at half speed the request falls between 59
    // and 62 seconds.
    Clock::setTimeScale(0.5f);
    pass(59);
    EXPECT_TRUE(revivals().empty());
    pass(3);
    // The time scale is global, so it is put back before anything else is checked.
    Clock::setTimeScale(1);
    EXPECT_EQ(revivals(), (std::vector{std::tuple(100, 0)}));
    EXPECT_FALSE(shown("fuhuopanel"));
}

TEST_F(Revival, AShortcutsWindowWaitsUntilHeHasRisen)
{
    fall();
    tap("fuhuopanel/103600");
    pass(1);
    tap("回城复活");
    pass(1);
    EXPECT_FALSE(me().isDie);
    // This button belongs to the window that shortcut 103600 opens, so the tap finds it just if
    // the window came up after the revival.
    tap("btn_Practice");
}

TEST_F(Revival, NamesTheKiller)
{
    const auto panel = open<FuHuoData>("fuhuopanel", "");
    for (const auto& [told, name] :
         {std::pair("狼||王?12", "狼王"), {"冷月", "冷月"}, {"?12", "神秘人"}, {"||", ""}}) {
        panel->Init(told);
        EXPECT_EQ(panel->killName->text(), name) << told;
        EXPECT_EQ(bool(shown("击败你的是")), !Text(name).empty()) << told;
    }
}

struct RedShine : Fighting {
    static float alpha()
    {
        return Global::uiMsgReceive->_LessLifeWarn->mLessLifeWarnPanel->alpha();
    }

    // Health after the blow and the loss are sent as separate values that must agree, so both
    // derive from the same loss.
    void strike(int32_t attackerType, int64_t loss)
    {
        constexpr int32_t none = 0;
        constexpr int64_t nothing = 0;
        const uint32_t attacker = dummy(32, 30, attackerType)->mID;
        reply(Id::cNotifyInjury, hero().mID, hero().mHp - loss, -loss, none, attacker, none,
              nothing, attackerType, nothing, nothing, nothing);
        frames();
    }
};

TEST_F(RedShine, PulsesFasterTheLessHealthIsLeft)
{
    silenceServer();
    // After 20 frames, 0.4 s, the glow has reached 0.4 times its speed: 0.4 at 30 percent, 0.6 at
    // 15 and 0.8 at 10. Above 30 percent and at 0 it stays dark.
    for (const auto& [percent, speed] : {std::pair(31, 0.f), {30, 1}, {15, 1.5}, {10, 2}, {0, 0}}) {
        hero().mHp = hero().mMaxHp;
        // Full health has to let the last pulse fade to 0 first, or the next case would start from
        // a leftover glow.
        pass(2.1);
        ASSERT_EQ(alpha(), 0);
        hero().mHp = hero().mMaxHp * percent / 100;
        frames(20);
        EXPECT_NEAR(alpha(), 0.4 * speed, 0.03) << percent;
    }
}

TEST_F(RedShine, TellsOfAPlayersBlowOnlyBehindAWindow)
{
    silenceServer();
    strike(Ghost::GHOST_TYPE_PLAYER, 5);
    EXPECT_EQ(alpha(), 0);
    SystemOpenUtil::OpenPanel(1036);
    pass(0.5);
    strike(Ghost::GHOST_TYPE_MONSTER, 5);
    EXPECT_EQ(alpha(), 0);
    strike(Ghost::GHOST_TYPE_PLAYER, 5);
    EXPECT_GT(alpha(), 0);
    // The glow must be drawn in front of each panel of the window, or the window would hide the
    // warning.
    for (const Ref<Panel>& ofWindow : BqWindowMgr::Instance->curWindow->node()->allBelow<Panel>())
        EXPECT_LT(ofWindow->depth(), shown<LessLifeWarn>()->mLessLifeWarnPanel->depth());
    pass(2.1);
    EXPECT_EQ(alpha(), 0);
}

struct CallsForHelp : Playing {
    static Ref<DeadHelpSysSpace::DeadHelpData> call(int32_t index, const Text& words)
    {
        const auto data = make<DeadHelpSysSpace::DeadHelpData>();
        data->nIndex = index;
        data->playerInfo = make<DeadHelpSysSpace::HelpPlayerData>();
        data->playerInfo->strContent = words;
        data->playerInfo->nJob = 101;
        data->playerInfo->nGender = 201;
        // Each call lives for 60 seconds from the moment it is made.
        data->playerInfo->nOsEndTime = int32_t(Clock::unixSeconds()) + 60;
        return data;
    }

    static Lines calls()
    {
        Lines words;
        for (const auto& line : findNode("UI")->allBelow<DeadHelpItem>())
            words.push_back(line->labelWord->text());
        return words;
    }
};

TEST_F(CallsForHelp, HaveOneRowEachUntilTheirTimeIsOver)
{
    // Call 3 ends at second 60, call 4 at 100 and call 5, made at 61, at 121. By then the first is
    // over and has to be gone from msgDic too.
    replyToWindow(81, 2, call(3, "past"));
    pass(40);
    replyToWindow(81, 2, call(4, "early"));
    pass(21);
    UIManager::Open("deadhelppanel");
    // Added before the panel has had a frame, so it must not get lost between opening and the
    // first fill.
    DeadHelpPanel::AddParam(call(5, "while it opens"));
    frames();
    EXPECT_THAT(calls(), testing::UnorderedElementsAre("early", "while it opens"));
    EXPECT_FALSE(DeadHelpPanel::msgDic.has(3));
    EXPECT_EQ(shown<DeadHelpPanel>()->rewardItemTran->cells().size(), 2);

    pass(10);
    // The same index at second 71 replaces the old row and moves its end from 100 to 131. At 123
    // call 5 has run out and the renewed one remains.
    replyToWindow(81, 2, call(4, "again"));
    pass(52);
    EXPECT_EQ(calls(), Lines{"again"});
    silenceServer();
    tap("go_btn");
    EXPECT_THAT(sent(), testing::Contains("DeadHelpSys 101 4"));
    // Second 132 is past the last end, which closes the panel itself.
    pass(9);
    EXPECT_FALSE(shown("deadhelppanel"));
    EXPECT_TRUE(DeadHelpPanel::msgDic.empty());
}

TEST_F(CallsForHelp, WithoutACallerAreDropped)
{
    const auto nobodys = call(3, "");
    nobodys->playerInfo = nullptr;
    replyToWindow(81, 2, nobodys);
    frames();
    EXPECT_TRUE(DeadHelpPanel::msgDic.empty());
}

}
