/*
 * Follows the client through whole sessions: entering, losing the line, logging out and coming
 * back, against a sandbox server. The fixtures build on each other: FirstEntry knows how to enter
 * the game, Reconnect is already in it when a test begins, and its loseTheLine and leave bring
 * about the two kinds of ending. After a lost line the same hero returns and his news and choices
 * have to stay; after leaving, nothing of him may remain. Client state is largely static, and the
 * session and the InterClient are replaced on the way, so the tests fetch them afresh after each
 * return.
 */
#include "boot/login/login_controller.h"
#include "boot/update/game_http_manager.h"
#include "bosses/notice/boss_attention_notice.h"
#include "combat/foes/continuous_kill_panel.h"
#include "combat/revival/dead_help_panel.h"
#include "combat/skills/skill_cd_manager.h"
#include "config/json_db.h"
#include "core/time/timers.h"
#include "economy/fashion/super_fashion_logic.h"
#include "economy/recharge/first_charge_prompts.h"
#include "engine/platform/device.h"
#include "engine/scene/scene.h"
#include "main_screen/icons/icons_manager_data.h"
#include "main_screen/mini_map/little_map_data.h"
#include "main_screen/notify/little_chat.h"
#include "main_screen/notify/main_panel_icon_notify.h"
#include "messages/BossAttention.h"
#include "messages/CommonSpace.h"
#include "messages/DeadHelpSysSpace.h"
#include "messages/FlowerSystem.h"
#include "messages/GodSkill.h"
#include "messages/Misc.h"
#include "messages/RedPoint.h"
#include "messages/itemRecycle.h"
#include "sandbox/economy/offers/first_recharge_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "social/mail/email_controller_data.h"
#include "tables/ModulesNameConfigDB.h"
#include "tables/itemdefDB.h"
#include "tasks/list/mini_task_controller_data.h"
#include "tasks/npc_talk/npc_talk_slide_out.h"
#include "tests/kit/at_the_login.h"
#include "tests/kit/holdings.h"
#include "tests/main_screen/controlling.h"
#include "tests/main_screen/counting_modules.h"
#include "ui/dialog/comm_tip_data.h"
#include "world/map/display_map.h"

namespace {

using LogicLibrary::ChaoJiShiZhuangLogic;
using testing::IsEmpty;

// Adds a row to the table from which InitManagersProxy creates its classes. A file type of 0
// stands for a manager and 1 for a proxy; the phase is compared with that function's argument.
void listModule(int32_t key, const Text& name, int32_t fileType, int32_t phase)
{
    const auto module = make<ModulesNameConfigDB>();
    module->_name = name;
    module->_fileType = fileType;
    module->_needInit = phase;
    JsonDB::ModulesNameConfigDBDict.set(key, module);
}

struct Modules : Controlling {
    // Nobody enters the game, and the table is emptied, so only the rows a test lists take effect.
    Modules() : Controlling(Nobody) { JsonDB::ModulesNameConfigDBDict.clear(); }
};

TEST_F(Modules, OfTheLoginGoOnListeningWhileThoseOfACharacterAreReplaced)
{
    listModule(1, "CountingManager", 0, 1);
    listModule(2, "CountingProxy", 1, 0);
    ui.InitManagersProxy(1);
    // The proxy belongs to phase 0 but can already be found after phase 1. It hasn't been started,
    // so it is neither counted as disposed nor allowed to hear anything later.
    const Ref<BaseProxy> unstarted = ui.allProxys.at("CountingProxy");
    ui.InitManagersProxy(0);
    // Holding the old proxies keeps them alive. If they fall silent, it is because they were
    // disposed of and not because they were destroyed.
    const Ref<BaseProxy> heldByAPanel = ui.allProxys.at("CountingProxy");
    ui.InitManagersProxy(0);

    tell("Counting_Manager");
    tell("Counting_Proxy");
    // The manager of phase 1 was left alone by both later calls and hears once. Of the three
    // proxies only the newest hears, and the one it replaced is the single one disposed of.
    EXPECT_EQ(CountingManager::heard, 1);
    EXPECT_EQ(CountingProxy::heard, 1);
    EXPECT_EQ(CountingProxy::disposed, 1);
}

TEST_F(Modules, ARowThatNamesNoFittingClassCostsOnlyThatRow)
{
    listModule(1, "NoSuchManager", 0, 0);
    listModule(2, "CountingManager", 1, 0);  // a manager, listed as a proxy
    listModule(3, "CountingManager", 0, 0);
    // The same manager again, but for phase 1; the call below must not make it listen a second
    // time.
    listModule(4, "CountingManager", 0, 1);
    ui.InitManagersProxy(0);

    tell("Counting_Manager");
    EXPECT_EQ(CountingManager::heard, 1);
    // Looking the wrongly listed manager up among the proxies gives null, so a user of allProxys
    // has to expect that.
    EXPECT_FALSE(ui.allProxys.at("CountingManager"));
    EXPECT_EQ(errors().size(), 1);
}

// Has an account with one role but stays outside the game, so a test can replace functions before
// it calls arrive and enter.
struct FirstEntry : AtTheLogin {
    FirstEntry() { addRole("沈听潮"); }
    // Goes from the login to a main screen that has finished loading. Each step waits for the one
    // before, since the start button and the game exist only some time later. A failed assertion
    // leaves just this function, and the caller goes on unless it asks HasFatalFailure.
    void enter()
    {
        ASSERT_TRUE(opens("login"));
        ASSERT_TRUE(until([] { return bool(shown("start_btn")); }));
        tap("start_btn");
        ASSERT_TRUE(entersTheGame());
        ASSERT_TRUE(until([] { return !Global::uiMsgReceive->isLoading(); }));
        pass(1);
    }
};

TEST_F(FirstEntry, ShowsTheIconsOfFunctionsBeforeTheServerSpeaksOfThem)
{
    // The two functions that take the server's word about icons are replaced, so what is shown can
    // only come from the client's own tables.
    replace("InterClient", "netNotifyWindowIcon");
    replace("LogicLibrary.IconsManagerLogic", "processSevenDayWindown");
    arrive();
    enter();
    const Ref<IconsManagerData> icons = Global::uiMsgReceive->littleMap->iconsManagerData;
    for (const Ref<IconButtonData>& icon : {icons->btnShangCheng, icons->btnFuLi, icons->btnBoss}) {
        EXPECT_TRUE(icon->node()->activeInTree());
        EXPECT_EQ(icon->node()->localPosition().y, 0) << "it isn't folded away";
    }
}

struct Reconnect : FirstEntry {
    Reconnect()
    {
        arrive();
        enter();
    }
    // Requires that the open dialog is the one with this text, then presses the button. The pauses
    // let the dialog come up before the tap and the answer take effect after it.
    static void confirm(const char* key, const char* button = "MButton_btn")
    {
        ASSERT_EQ(dialogText(), Global::GetTip(key));
        pass(0.3);
        tap(button);
        pass(0.3);
    }
    // The newest session. Each return to the game makes another one, so the reference must not be
    // kept across leave or loseTheLine.
    sandbox::Session& player() const { return game->sessions.back(); }
    void put(int32_t position, int32_t type) const  // type 0 empties the position
    {
        game->part<sandbox::BelongingsServer>().put(
            player(), position, type ? sandbox::Belongings::makeItem(type) : nullptr);
        frames();
    }
    // Brings the hero back without the login screen, as after a broken connection. The last
    // argument has the message handled within the call instead of in a later frame.
    static void loseTheLine()
    {
        MsgDispatch::SendMsg(LocalMsgType::CONNECTAGAINTIPS, {}, true);
        ASSERT_TRUE(entersTheGame());
        ASSERT_TRUE(until([] { return !Global::uiMsgReceive->isLoading(); }));
        pass(1);
    }

    // Ends the session, in each round in another way.
    void leave(int round)
    {
        // In turn: the player logs out, the server closes the session without a word, it closes it
        // with a code and a text, or the line breaks and the player confirms the dialog.
        switch (round % 4) {
        case 0: MsgDispatch::SendMsg(LocalMsgType::BACKLOGIN); break;
        case 1: player().reply(Id::cNotifySessionClosed, Text("")); break;
        case 2: player().reply(Id::cNotifySessionClosed, Text("5#再见")); break;
        case 3: MsgDispatch::SendMsg(LocalMsgType::DISCONNECT, 2); confirm("UIM_R_10520");
        }
        // The ways take different times to get out of the game. Entering again before that would
        // meet the old session.
        ASSERT_TRUE(until([] { return !Global::uiMsgReceive->isInGame; }));
        pass(1);
    }
    static auto census()
    {
        pass(15);  // until the tips of the entry have come and gone
        return Holdings::now();
    }
};

TEST_F(Reconnect, TwentyRoundsLeaveAsManyObjectsAndListenersAsOneAndEachEventIsHandledOnce)
{
    // Every entry creates this proxy anew, so one that went on listening after its session would
    // be counted at the end.
    listModule(900, "CountingProxy", 1, 0);
    const auto playOneRound = [&](int round) {
        sandbox::NoticeServer::banner(player(), "狼王现身");
        sandbox::NoticeServer::countDown(player(), 3, 30);
        pass(0.5);
        leave(round);
        enter();
    };
    // The first round comes before the measuring, so that what is loaded once and kept isn't taken
    // for a leak.
    playOneRound(3);
    const auto afterOne = census();
    const auto routines = countLiveObjects().routines;
    // Twenty rounds use each of the four ways five times. The extra condition is needed because a
    // failed assertion inside leave or enter doesn't end this loop.
    for (int round = 0; round < 20 && !HasFatalFailure(); ++round)
        playOneRound(round);
    const Holdings afterAll = census();
    // Counts of objects must be equal. Memory and routines get some room, as they vary even when
    // nothing is left behind.
    EXPECT_EQ(afterAll.counts, afterOne.counts);
    EXPECT_LT(afterAll.megabytes, afterOne.megabytes + 2);
    EXPECT_NEAR(countLiveObjects().routines, routines, 2) << "a few come and go while he idles";

    // The listeners are added only now, so they record the events sent below and not those of the
    // rounds.
    const ValueList redPoints = hear(LocalMsgType::FRESH_RED_POINT);
    const ValueList mailCounts = hear(LocalMsgType::UPDATE_EMAIL_NUM);
    const auto point = make<RedPoint::RedPointInfo>();
    point->windowid = 1048;
    player().replyToWindow(999, 2, point);
    player().reply(Id::cNotifyNewMail, 1, Text("信"), 0);
    MsgDispatch::SendMsg("Counting_Proxy");
    frames();
    // Other ids may be refreshed as well, so only 1048 is counted. A listener left over from an
    // earlier session would raise this number, or the two after it, above 1.
    EXPECT_EQ(std::ranges::count(taken<int32_t>(redPoints), 1048), 1);
    EXPECT_EQ(taken<int32_t>(mailCounts), std::vector{1});
    EXPECT_EQ(CountingProxy::heard, 1);
    // The sessions of the earlier rounds are gone from the server too.
    EXPECT_EQ(game->sessions.size(), 1);
}

TEST_F(Reconnect, HoweverASessionEndsItsOffersListsAndCoolDownsEndWithIt)
{
    constexpr int32_t skill = 13;
    const auto recycling = make<itemRecycle::S_C_NotifyMultRecycle>();
    recycling->nMult = 20000;
    recycling->nMultCountDown = 600;
    for (int way = 0; way < 4 && !HasFatalFailure(); ++way) {
        player().replyToWindow(1011, 100, recycling);
        SkillCDManager::Instance->BeginCD(skill, 600);
        MsgDispatch::SendMsg("littleMap_ShowLines");
        frames();
        // Both parts have to be visible first, otherwise their absence after the return would
        // prove nothing.
        for (const char* part : {"recycleBtnGo", "CloseBj"})
            EXPECT_TRUE(shown(part)) << part << " before way " << way;
        leave(way);
        enter();
        for (const char* part : {"recycleBtnGo", "CloseBj"})
            EXPECT_FALSE(shown(part)) << part << " after way " << way;
        EXPECT_FALSE(SkillCDManager::Instance->IsCDIng(skill)) << "after way " << way;
    }
}

TEST_F(Reconnect, HornsAreHeardAgainThoughSomeWaitedWhenTheLineWasLost)
{
    const auto blow = [&](const Text& words) {
        player().reply(Id::S_C_Cross_Server_Horn_Chat, 0, 1003, words);
        frames();
    };
    blow("一");
    // Comes while the first horn is still on the screen, so it has to wait and is waiting when the
    // session ends.
    blow("二");
    leave(3);
    enter();
    // Neither the horn that was shown nor the one that waited may come back.
    EXPECT_FALSE(shown("mMsgLab"));
    // Would stay unseen if the client still believed that a horn of the last session was running.
    blow("三");
    EXPECT_THAT(read("mMsgLab"), testing::EndsWith("三"));
}

TEST_F(Reconnect, TheFirstRechargeIsOfferedAnew)
{
    const auto isOffered = [] {
        const auto prompt = make<Misc::FirstRechargePrompt>();
        prompt->nCountDown = 600;
        MsgDispatch::SendMsg("FirstChargeTimerPanel_Tips", prompt, true);
        frames();
        // The setting decides which of two panels makes the offer, so either of them counts.
        return shown<FirstChargeTimerPanelData>() || shown<FirstChargePopupPanelData>();
    };
    for (const char* look : {"1|1", "2|1"}) {
        setting("FirstChargePopupLevel", look);
        ASSERT_TRUE(isOffered()) << look;
        leave(0);
        enter();
        EXPECT_TRUE(isOffered()) << look;
    }
}

TEST_F(Reconnect, TheExtraAwardOfTheFirstRechargeIsOfferedForTheTimeThatIsLeft)
{
    Global::SendLuaMsg("CareerFirstRecharge", 100, "");
    // Lets the offer run for a while before he leaves, so that a count begun anew at the entry can
    // be told from one that went on.
    pass(10);
    leave(0);
    enter();
    const int32_t left = ChaoJiShiZhuangLogic::FirstTimer;
    EXPECT_TRUE(isWithin(left, 1700, 1790)) << left;

    // Set in the role's state on the server. The client learns of it at the next entry, which is
    // why he has to leave once more before the time reads 0.
    player().role->state<sandbox::FirstRechargeServer::FirstRecharge>().hasExtra = true;
    leave(0);
    enter();
    EXPECT_EQ(ChaoJiShiZhuangLogic::FirstTimer, 0);
}

TEST_F(Reconnect, ACardOfTheFirstRechargeThatHeClosesStaysClosedUntilHeLeaves)
{
    setting("FirstChargePopupLevel", "2|1");
    const auto isOffered = [] {
        const auto prompt = make<Misc::FirstRechargePrompt>();
        prompt->nCountDown = 600;
        MsgDispatch::SendMsg("FirstChargeTimerPanel_Tips", prompt, true);
        frames();
        return bool(shown<FirstChargePopupPanelData>());
    };
    ASSERT_TRUE(isOffered());
    loseTheLine();
    // The card was open when the line broke, so it may be offered again. Only his closing it makes
    // the difference below.
    ASSERT_TRUE(isOffered());
    shown<FirstChargePopupPanelData>()->CloseClick();
    loseTheLine();
    EXPECT_FALSE(isOffered());
    for (const int way : {0, 2}) {
        leave(way);
        enter();
        EXPECT_TRUE(isOffered()) << way;
        // Closes the card again so that the next way of leaving also starts from a closed one.
        shown<FirstChargePopupPanelData>()->CloseClick();
    }
}

TEST_F(Reconnect, TheMainScreenKeepsNoNewsOfTheLastHero)
{
    constexpr int32_t follows = 2020, godSkills = 2004;
    const auto boss = make<BossAttention::Msg_S_C_Boss_Refresh_Notice>();
    boss->nType = boss->nBossID = 1;
    player().replyToWindow(follows, 3, boss);
    player().replyToWindow(godSkills, 4, make<GodSkill::Msg_S2C_SendTaskBarActiveNotice>());
    player().reply(Id::cNotifyGuildChat, int64_t(8), Text("Bob"), 0, 101, 0, 31, Text("hello"), 0,
                   0, 0, 201);
    player().reply(Id::S_C_GM_Chat_Ntfy, 0, Text("hello"));
    MsgDispatch::SendMsg(LocalMsgType::ADD_CONTINUOUS_KILL, {}, true);
    TimerManager::LXGJTime = 7500;
    Global::LXGJExp = 4321;
    Global::JinJieItemData_Reset_isPopWindow = false;
    frames();
    // The nodes are held here because they are examined again after the logout. The main screen
    // outlives the session, so they stay the same nodes.
    const std::pair<const char*, Ref<Node>> marks[] = {
        {"boss", BossAttertionNoticeTipData::Instance->mObj_go},
        {"god skills", MiniTaskControllerData::Instance->godSkill_btn},
        {"guild", LittleChatPanelData::Instance->chatRedPoint},
        {"kills", shown<ContinuousKillPanel>()->objContent},
    };
    // A reference and not a copy, so the later checks see the list as it is then.
    const ValueList& words = Global::uiMsgReceive->mainPanelIconNotify->mGMChatParam;
    EXPECT_FALSE(words.empty());
    for (const auto& [name, mark] : marks)
        EXPECT_TRUE(mark->active()) << name;

    DeadHelpPanel::msgDic.set(7, make<DeadHelpSysSpace::HelpPlayerData>());
    // The same hero returns, so what he hasn't read stays, and so do the help calls, the counted
    // time and his answer not to be asked again.
    loseTheLine();
    EXPECT_FALSE(words.empty()) << "he comes back himself, and hasn't read them";
    EXPECT_FALSE(DeadHelpPanel::msgDic.empty());
    EXPECT_TRUE(marks[0].second->active() && marks[2].second->active());
    EXPECT_EQ(TimerManager::LXGJTime, 7500);
    EXPECT_FALSE(Global::JinJieItemData_Reset_isPopWindow);

    // Returning to the choice of characters means that another hero may follow, so here everything
    // is reset: marks, texts, calls, both counters and the question that was switched off.
    MsgDispatch::SendMsg(LocalMsgType::BACKSELECTCHAR, {}, true);
    pass(0.2);
    EXPECT_TRUE(words.empty());
    for (const auto& [name, mark] : marks)
        EXPECT_FALSE(mark->active()) << name;
    EXPECT_EQ(TimerManager::LXGJTime, 0);
    EXPECT_EQ(Global::LXGJExp, 0);
    EXPECT_TRUE(Global::JinJieItemData_Reset_isPopWindow) << "the price of a dungeon is asked";
    EXPECT_TRUE(DeadHelpPanel::msgDic.empty());
}

TEST_F(Reconnect, NewsWaitsForAHeroWhoGoesOnOnAnotherServer)
{
    player().reply(Id::S_C_GM_Chat_Ntfy, 0, Text("hello"));
    frames();
    loseTheLine();
    // An id other than 0 tells BackToLogin that the hero is only moving to another server, and
    // then his news is kept.
    LoginController::crossPlayiMasterCrossServerID = 900;
    Global::uiMsgReceive->BackToLogin(false);
    // The id is static and would make later logouts look like moves as well.
    LoginController::crossPlayiMasterCrossServerID = 0;
    EXPECT_FALSE(Global::uiMsgReceive->mainPanelIconNotify->mGMChatParam.empty());
}

TEST_F(Reconnect, UnreadNewsIsOnTheScreenAgainWhicheverWayTheSameHeroComesBack)
{
    player().reply(Id::cNotifyPrivateChat, uint32_t(7), int64_t(77), Text("路人"), 0, 101, 0, 31,
                   Text("在吗"), 0, 0, 0, 201);
    player().replyToWindow(99, 4, make<FlowerSystem::S_C_InformReceIcon>());
    player().replyToWindow(2009, 3);  // somebody has killed the hero
    player().reply(Id::S_C_GM_Chat_Ntfy, 0, Text("hello"));
    player().reply(Id::cNotifyGuildChat, int64_t(8), Text("Bob"), 0, 101, 0, 31, Text("hello"), 0,
                   0, 0, 201);
    // Gives the names of the visible marks in a fixed order, so two results can be compared as
    // they are.
    const auto unread = [] {
        pass(0.2);
        Lines news;
        for (const char* mark :
             {"mPrivateMessageIcon", "mFlowerNotify", "mKillRecord", "mGmBtn", "chatRedPoint"})
            if (shown(mark))
                news.push_back(mark);
        return news;
    };
    const auto comesBack = [] {
        // Waits first until he is out of the game. The old session would otherwise satisfy the
        // later conditions at once.
        return until([] { return !Global::uiMsgReceive->isInGame; }) && entersTheGame() &&
               until([] { return !Global::uiMsgReceive->isLoading(); });
    };
    const Lines all = unread();
    ASSERT_EQ(all.size(), 5);

    // First way: the network message asks him, and his consent takes him back.
    MsgDispatch::SendMsg(LocalMsgType::SHOWNONETWORKTIPS, 0);
    confirm("UIM_R_10516");
    ASSERT_TRUE(comesBack());
    EXPECT_EQ(unread(), all) << "after a lost line";

    player().reply(Id::cNotifySessionClosed, Text("2#稍后"));
    // The number before the # is not shown, only the words after it.
    ASSERT_EQ(dialogText(), "稍后");
    // The second way combines two endings, as the dialog about the closed session is still open
    // when the line breaks. His answer must lead back once and with his news.
    MsgDispatch::SendMsg(LocalMsgType::DISCONNECT, 2);  // the line is lost before he answers
    pass(0.3);
    tap("RButton_btn");
    ASSERT_TRUE(comesBack());
    EXPECT_EQ(unread(), all) << "in the resumed session";

    // Third way: a second server that knows the same accounts. The home server's entry is given
    // its id 900 and its port, so the client finds it when the reply names 900.
    const auto cross = game->node()->add<sandbox::GameServer>();
    cross->open(accounts);
    const Ref<ServerItem> home = GameHttpManager::_instance()->FindServer(5);
    home->cross_id = 900;
    home->cross_ip = "127.0.0.1";
    home->cross_port = cross->port();
    player().reply(Id::cResCrossPlay, 1, Text("沈听潮"), 900);
    // The home server ends its session after announcing the move, and this makes the client go
    // over.
    player().reply(Id::cNotifySessionClosed, Text());
    ASSERT_TRUE(comesBack());
    // Shows that he really arrived on the other server and didn't return to the first.
    ASSERT_EQ(cross->sessions.size(), 1);
    EXPECT_EQ(unread(), all) << "on the other server";

    // A logout by the player himself ends it: even for the same hero, nothing unread is shown
    // after the next login.
    MsgDispatch::SendMsg(LocalMsgType::BACKLOGIN);
    ASSERT_TRUE(until([] { return !Global::uiMsgReceive->isInGame; }));
    enter();
    EXPECT_THAT(unread(), IsEmpty()) << "after a login of his own";
}

TEST_F(Reconnect, ALineThatIsLostInAFlightCostsNoMainScreen)
{
    // The number of the way in leave, the broken line with a dialog.
    constexpr int disconnect = 3;
    const Ref<Node> corner = shown<NpcTalkSlideOut>()->node();
    const Vec3 place = corner->localPosition();
    Global::UISlideOut();
    pass(0.2);
    // The controls have moved away before the line is lost; otherwise their place at the end would
    // say nothing.
    EXPECT_NE(corner->localPosition(), place);
    leave(disconnect);
    enter();
    pass(1);
    // Compares the same node as before, for the main screen isn't built anew. If the slide weren't
    // undone, the controls would stay away in the next session.
    EXPECT_EQ(corner->localPosition(), place);
    EXPECT_TRUE(Global::uiMsgReceive->mIsShowSliderUI);
}

TEST_F(Reconnect, ALostLineLeavesTheMarkOfSpiritsFollowingTheBag)
{
    constexpr int32_t weapon = -4, sword = 20101, spiritStone = 7106, mark = 1289;
    put(weapon, sword);
    // The second round runs after a lost line and shows that the mark is still tied to the bag.
    for (const char* line : {"first", "second"}) {
        for (const int32_t held : {spiritStone, 0}) {
            put(5, held);
            // With the stone in the bag the mark is on, with an empty place it is off. The
            // InterClient is looked up each time because a return replaces it.
            EXPECT_EQ(Global::mInterClient->mRedPointDic.get(mark), held != 0) << line;
        }
        loseTheLine();
    }
}

TEST_F(Reconnect, ALostLineBringsNoDismissedOfferBack)
{
    constexpr int32_t box = 8011;
    const auto isOffered = [] {
        // Waits for the offer up to the limit of 4, so an answer of false takes the whole wait.
        return until([] { return bool(shown("dressequiptip/dismiss")); }, 4);
    };
    // The use type is set in the table before the item is added, since the offer is decided when
    // it arrives.
    row(JsonDB::itemdefDBDict, box)._use_type = 8;
    game->part<sandbox::BelongingsServer>().add(player(), box, 1);
    ASSERT_TRUE(isOffered());
    loseTheLine();
    ASSERT_TRUE(isOffered()) << "he hasn't answered";
    tap("dressequiptip/dismiss");
    loseTheLine();
    // His dismissal has to outlast the reconnect, although the bag still holds the item.
    EXPECT_FALSE(isOffered());
    leave(0);
    enter();
    EXPECT_TRUE(isOffered()) << "once a login";
}

TEST_F(Reconnect, NewsThatIsUnderWayAtTheLogoutMakesNoError)
{
    MsgDispatch::SendMsg(LocalMsgType::BACKLOGIN, {}, true);
    ASSERT_FALSE(Global::mInterClient);
    // Reading discards what the logout itself may have reported, so the check below sees only
    // errors of the late message.
    errors();
    MsgDispatch::SendMsg("FunctionOfForecast", {}, true);
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(Reconnect, WithoutANetworkThePlayerIsHeldInTheGameAndThenTakenStraightBack)
{
    // Takes the network away and keeps the real function for later. A failed assertion in confirm
    // leaves only confirm, so the line that restores it is still reached.
    const auto network = std::exchange(Device::setup().network, [] { return Network::None; });
    MsgDispatch::SendMsg(LocalMsgType::SHOWNONETWORKTIPS, 0);
    // His answer changes nothing without a network: he stays in the game and the same dialog asks
    // again, which is why the same key is confirmed once more below.
    confirm("UIM_R_10516");
    EXPECT_TRUE(Global::uiMsgReceive->isInGame);

    Device::setup().network = network;
    // Holding the old client keeps its address from being used again, so the comparison below
    // really tells the two apart.
    const Ref<InterClient> lost = Global::mInterClient;
    confirm("UIM_R_10516");
    ASSERT_TRUE(entersTheGame());
    EXPECT_NE(Global::mInterClient, lost);
    EXPECT_EQ(game->sessions.size(), 1);
    // He has to land on the main screen without stopping at the start button.
    EXPECT_TRUE(until([] { return shown("ChatButton") && !shown("start_btn"); }));
}

TEST_F(Reconnect, NothingOfOneCharacterIsLeftForTheNextEvenWhenAStepOfTheResetFails)
{
    UIMsgReceive& ui = *Global::uiMsgReceive;
    // From here to the replacement of the story manager, each line sets something that the reset
    // has to clear.
    ui.mAllReqFriendInfoDic.set("7", make<CommonSpace::PlayerFacadeInfo>());
    ui.mainPanelIconNotify->ShowFriendIcon(true);
    ui.OpenRevivalPanel();
    player().reply(Id::cNotifyNewMail, 1, Text("信"), 0);
    sandbox::NoticeServer::banner(player(), "狼王现身");
    sandbox::NoticeServer::countDown(player(), 3, 30);
    sandbox::NoticeServer::countDown(player(), 5, 30);
    frames();
    MsgDispatch::SendMsg(LocalMsgType::PUBCONFIRMWINDOWS, make<TipParam>(), true);
    EXPECT_TRUE(CommTipData::isOpen());
    DisplayMap::mIsCrossAuto = true;
    DisplayMap::mAutoFightState = DisplayMap::hooking;
    replace("StoryManager", "_instance");  // there is no story manager, so its step throws

    ui.BackLogin(true);
    // The failed step is reported once, and the steps after it still run. The checks below would
    // find leftovers if the exception ended the whole reset.
    EXPECT_EQ(errors().size(), 1);
    EXPECT_FALSE(DisplayMap::mTarget);
    EXPECT_FALSE(DisplayMap::mIsCrossAuto);
    EXPECT_EQ(DisplayMap::mAutoFightState, DisplayMap::notFighting);
    EXPECT_FALSE(EmailControllerData::mEmail);
    EXPECT_FALSE(ui.IsDie);
    EXPECT_FALSE(CommTipData::isOpen());
    EXPECT_EQ(ui.worldLevel, 0);

    frames();
    // The main screen is shown again on purpose. While it is hidden its parts are hidden too, and
    // the checks would pass without any having been reset.
    ui.showMainScreen(true);
    for (const char* part :
         {"FriendIcon", "mEmailIcon", "TopTips", "BOOSSPK", "activitytips(Clone)"})
        EXPECT_FALSE(shown(part)) << part;
}

}
