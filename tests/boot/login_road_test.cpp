/*
 * Follows a player from the start button into the game and through the ways this can fail. On its
 * way the client is verified over the web, connects, and sends cReqAuthenticate, cReqListCharacter
 * and cReqEnterGame in this order; the tests delay, forge or drop an answer at one of these steps.
 * After a failure they look for the right dialog or tip and then mostly log in again, which shows
 * that no time-out, session or message of the failed attempt has survived. Global, Settings and
 * the event bus carry state from one attempt to the next.
 */
#include "boot/login/login_controller.h"
#include "boot/login/new_login_data.h"
#include "boot/sdk/game_sdk_manager.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/client_configDB.h"
#include "tests/kit/at_the_login.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

using Id = InterMsg::InterProtocol;
using Trouble = sandbox::GameServer::Trouble;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct LoginRoad : AtTheLogin {
    // Created with the fixture and therefore before anything a test adds, which makes it the
    // account's first character.
    const int64_t roleId = addRole("沈听潮");

    // Starts from the login panel, or waits for it. A failed ASSERT leaves just this helper, so
    // the calling test goes on and may report further failures.
    void enter()
    {
        ASSERT_TRUE(opens("login"));
        tap("start_btn");
        ASSERT_TRUE(entersTheGame());
    }
    // Opens a second game server on the same accounts, so a character has the same id on both. It
    // replaces the server list and must be called before arrive().
    Ref<sandbox::GameServer> addCrossServer()
    {
        const auto cross = game->node()->add<sandbox::GameServer>();
        cross->open(accounts);
        // Server 4 leads to the same cross server, but is closed.
        listServers({R"("id": 4, "cross_id": 900, "flag": 5)",
                     R"("id": 5, "cross_id": 900, "cross_ip": "127.0.0.1", "cross_port": )" +
                         std::to_string(cross->port())},
                    5);
        return cross;
    }
    // Sends the reason and then closes the newest session, so one must exist. The text decides
    // what the client does: "1#" and a message give a dialog, "2#" an offer to resume, a message
    // without "#" a tip at the login, and an empty text is the silent hand-over to a cross server.
    void closeSession(const Text& description)
    {
        game->sessions.back().reply(Id::cNotifySessionClosed, description);
        game->sessions.back().close();
    }
    static bool isAtTheStartButton()
    {
        // opens() comes first because it waits; the other conditions are looked at once, when the
        // login panel is up. In another order a dialog about to close would give false.
        return opens("login") && shown("start_btn") && !dialog() && !Global::uiMsgReceive->isInGame;
    }
};

TEST_F(LoginRoad, APlayerEntersWithHisFirstCharacterAndNothingOfTheLoginStays)
{
    addRole("第二个");
    arrive();
    // Has to be set before the map is entered; the ground's isConfigSongShen below shows that it
    // was taken from this row.
    row(JsonDB::client_configDBDict, 1)._is_songshen = 1;
    const ValueList sounds = hear(LocalMsgType::PLAY_SOUND);
    const Ref<Node> start = shown("start_btn");
    tap(start);
    // Uses the node kept from before, and must have no effect: the sound is heard once and one
    // cReqAuthenticate is sent.
    tap(start);  // the player is impatient
    EXPECT_THAT(texts(sounds), ElementsAre("clickloginbutton"));
    EXPECT_TRUE(shown("netloading"));
    start->above<NewLoginData>()->Change_Server();
    EXPECT_FALSE(UIManager::IsPanelDisplay("serverlistpanel")) << "he is on his way to this one";
    EXPECT_TRUE(until([] { return bool(shown("progressUI")); }));
    ASSERT_TRUE(entersTheGame());

    EXPECT_EQ(Global::mInterClient->mMainCharacter->mName, "沈听潮");
    EXPECT_EQ(heard(Id::cReqAuthenticate), 1);
    EXPECT_EQ(Settings::getText("lastserver_id"), "5");
    EXPECT_TRUE(DisplayMap::mGround->isConfigSongShen);
    pass(9);  // long enough for a time-out that was left running
    EXPECT_FALSE(dialog() || shown("netloading") || UIManager::IsPanelDisplay("login"));
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(LoginRoad, AScriptMayHaveThePlayerVerifiedByItself)
{
    arrive();
    // The replaced Connect just records its call, so the login stops there. Handing the verdict to
    // LoginVerifyCompleted must then be enough to reach the game.
    const auto connections = replace("LoginController", "Connect");
    tap("start_btn");
    ASSERT_TRUE(until([&] { return connections->made.size() == 1; }));
    Global::uiMsgReceive->loginController->LoginVerifyCompleted(
        true, GameSdkManager::_instance()->login_user);
    EXPECT_TRUE(entersTheGame());
}

TEST_F(LoginRoad, OnlyTheSameCharacterKeepsItsChat)
{
    arrive();
    // In the first round nobody has played yet, so the entry added before is cleared and the size
    // is 0. In the second the same character returns, and the one entry added then stays.
    for (const bool isSame : {false, true}) {
        Global::ShiJieChatList.add(nullptr);
        enter();
        EXPECT_EQ(Global::ShiJieChatList.size(), isSame ? 1 : 0);
        MsgDispatch::SendMsg(LocalMsgType::BACKLOGIN);
        ASSERT_TRUE(opens("login"));
    }
}

TEST_F(LoginRoad, EachUnansweredRequestEndsAtAWorkingStartButton)
{
    arrive();
    // The requests stand in the order the login sends them, so each round gets one step further. A
    // spoilt answer holds for one request: nothing mends the server, yet enter() succeeds at the
    // end.
    for (const int32_t request : {Id::cReqAuthenticate, Id::cReqListCharacter, Id::cReqEnterGame}) {
        SCOPED_TRACE(request);
        game->spoil(request, Trouble::Late);
        ASSERT_TRUE(opens("login"));
        tap("start_btn");
        EXPECT_EQ(dialogText(), Global::GetTip("UIM_R_10519"));
        pressButton();
        pass(3);  // the late answer would come now
        EXPECT_TRUE(game->sessions.empty());
        EXPECT_FALSE(shown("netloading") || shown("progressUI"));
    }
    enter();
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(LoginRoad, ASilentServiceOfRolesHoldsNobodyUp)
{
    web.spoil("/roles", sandbox::WebService::Trouble::Stalls);
    arrive();
    enter();
    web.mend();
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(LoginRoad, AGrantedEntryWithoutAMapEndsThereToo)
{
    arrive();
    ASSERT_TRUE(opens("login"));
    // The answer 100 grants the entry, but no map follows. The time-out must therefore go on past
    // this answer until the map is there.
    answerTo("start_btn", Id::cReqEnterGame, 100);
    EXPECT_EQ(dialogText(), Global::GetTip("UIM_R_10519"));
    pressButton();
    enter();
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(LoginRoad, AMapThatComesBeforeTheGrantedEntryIsAwaitedNoMore)
{
    arrive();
    // The server ignores the request so that the test can answer in its place and in the reverse
    // order, first the map and then the grant.
    game->spoil(Id::cReqEnterGame, Trouble::Ignored);
    tap("start_btn");
    ASSERT_TRUE(until([&] { return heard(Id::cReqEnterGame) == 1; }));
    sandbox::Session& player = game->sessions.back();
    game->enter(player, accounts.rolesOf(player.account).at(0));
    player.reply(Id::cResEnterGame, 100);
    ASSERT_TRUE(entersTheGame());
    // Outlasts the time-out, which a grant coming last could have started again for a map that is
    // already there.
    pass(9);
    EXPECT_FALSE(dialog());
    EXPECT_TRUE(Global::uiMsgReceive->isInGame);
}

TEST_F(LoginRoad, AVerdictThatComesAfterTheTimeOutOrTwiceIsDropped)
{
    arrive();
    const auto sdk = GameSdkManager::_instance();
    // The stall is made long so that the web's own verdict doesn't arrive during the test; the
    // kept callback delivers it instead.
    web.setStall(60);
    web.spoil("/verify", sandbox::WebService::Trouble::Stalls);
    tap("start_btn");
    ASSERT_TRUE(until([&] { return sdk->LoginVerifying; }));
    // The callback is copied while the verification is still running, as the test wants to call it
    // after the client has given up on it.
    const auto late = sdk->LoginVerifyAction;
    Global::uiMsgReceive->loginController->connectTimeout();
    EXPECT_EQ(dialogText(), Global::GetTip("UIM_R_10519"));
    late(true, sdk->login_user);
    web.mend();
    pressButton();

    enter();
    late(true, sdk->login_user);
    pass(0.5);
    // The single request is the one from enter(). A late verdict that was accepted, before or
    // after it, would have made a second.
    EXPECT_EQ(heard(Id::cReqAuthenticate), 1);
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(LoginRoad, ANewAttemptIgnoresWhatTheLastOneHasLeftOnTheBus)
{
    arrive();
    game->spoil(Id::cReqAuthenticate, Trouble::Late);
    tap("start_btn");
    ASSERT_TRUE(until([&] { return heard(Id::cReqAuthenticate) == 1; }));
    // These two look like answers to the first attempt and may still be waiting when CONNECTSERVER
    // starts the next one, which must not take them for its own.
    MsgDispatch::SendMsg(Id::cResConnetSta, 3);
    MsgDispatch::SendMsg(Id::cResAuthenticate, 101);
    MsgDispatch::SendMsg(LocalMsgType::CONNECTSERVER, {}, true);
    ASSERT_TRUE(entersTheGame());
    EXPECT_FALSE(dialog());
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(LoginRoad, RefusalsSayWhyAndLetThePlayerTryAgain)
{
    arrive();
    // Refused at cReqAuthenticate, the player is back at the login with a tip. The refusals of
    // cReqEnterGame further down open a dialog that has to be closed first.
    for (const auto& [result, key] : {std::pair(102, "L_C_11490"), {106, "L_C_11494"}}) {
        answerTo("start_btn", Id::cReqAuthenticate, result);
        EXPECT_TRUE(until([&] { return read("mTipLabel") == Global::GetTip(key); })) << result;
        EXPECT_TRUE(until([] { return bool(shown("login_effect")); }))
            << "it is the login's picture";
    }
    for (const auto& [result, key] : {std::pair(104, "L_C_11498"), {177, "L_C_11500"}}) {
        ASSERT_TRUE(opens("login"));
        answerTo("start_btn", Id::cReqEnterGame, result);
        EXPECT_EQ(dialogText(), Global::GetTip(key));
        pressButton();
    }
    ASSERT_TRUE(opens("login"));
    // With this answer the server asks for the request once more.
    answerTo("start_btn", Id::cReqEnterGame, 106);
    EXPECT_TRUE(entersTheGame());
    // One request each for 104 and 177, one answered with 106, and its repetition. The refused
    // authentications never got as far as this request.
    EXPECT_EQ(heard(Id::cReqEnterGame), 4);
}

TEST_F(LoginRoad, WithoutServerOrNetworkADialogSaysSo)
{
    listServers({R"("id": 5, "port": 1)"}, 5);
    arrive();
    tap("start_btn");
    EXPECT_EQ(dialogText(), Global::GetTip("UIM_R_10520"));
    pressButton();

    // The port is still 1, so the different text shows that the missing network is noticed before
    // a connection is tried.
    Device::setup().network = [] { return Network::None; };
    tap("start_btn");
    EXPECT_EQ(dialogText(), Global::GetTip("UIM_R_10518"));
}

TEST_F(LoginRoad, ALostConnectionWaitsForTheNetworkAndLeadsToTheLoginPanel)
{
    arrive();
    enter();
    const auto network = std::exchange(Device::setup().network, [] { return Network::None; });
    game->sessions.back().close();
    EXPECT_EQ(dialogText(), Global::GetTip("UIM_R_10516"));
    // The loss itself may log errors. Reading them here empties the list, so that the check at the
    // end covers just what follows.
    errors();

    // Without a network the button leads back to the same question; once it is restored, the next
    // press gets on to the lost connection.
    pressButton();
    EXPECT_EQ(dialogText(), Global::GetTip("UIM_R_10516"));
    Device::setup().network = network;
    pressButton();
    EXPECT_EQ(dialogText(), Global::GetTip("UIM_R_10520"));
    pressButton();
    enter();
    EXPECT_EQ(game->sessions.back().role->id, roleId);
    EXPECT_EQ(game->sessions.size(), 1);
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(LoginRoad, AClosedSessionSaysWhyAndEndsAtTheLoginPanel)
{
    arrive();
    enter();
    closeSession("1#你的账号已在别处登录");
    EXPECT_EQ(dialogText(), "你的账号已在别处登录");
    // These requests fail, but nobody offers the player a new connection.
    for (int request = 0; request < 3; ++request) {
        Global::mInterClient->IconTalk("lxgj", {}, "101");
        pass(1);
    }
    EXPECT_EQ(dialogText(), "你的账号已在别处登录");
    EXPECT_TRUE(isAtTheStartButton());  // the dialog closes when its count-down ends

    enter();
    closeSession("服务器即将维护");
    EXPECT_TRUE(until([] { return read("mTipLabel") == "服务器即将维护"; }));
    EXPECT_TRUE(isAtTheStartButton());

    game->spoil(Id::cReqListCharacter, Trouble::Late);
    tap("start_btn");
    // The two calls of enter() have each asked for the list once, so the third request is the one
    // now left waiting.
    ASSERT_TRUE(until([&] { return heard(Id::cReqListCharacter) == 3; }));
    closeSession("#");
    // Nothing follows the "#", so a dialog opens with an empty text. Were the request's time-out
    // still running, its message would replace it.
    EXPECT_EQ(dialogText(), "");
    pass(8.5);  // the request's time-out has ended with the session
    EXPECT_EQ(dialogText(), "");
    pressButton();
    enter();
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(LoginRoad, ASessionThatTheServerOffersToResumeIsTriedUntilItIsBackOrThePlayerLeaves)
{
    // While an attempt is running the dialog stays open with mBtnLoading_spr in it; the offer
    // stands again when that has gone.
    const auto isOffered = [] { return dialog() && !shown("mBtnLoading_spr"); };
    arrive();
    enter();
    closeSession("2#服务器正在重启#60");
    EXPECT_EQ(dialogText(), "服务器正在重启");
    // Neither a second notice nor a DISCONNECT may replace the offer or throw the player out while
    // the dialog is open.
    MsgDispatch::SendMsg(Id::cNotifySessionClosed, "再见");
    MsgDispatch::SendMsg(LocalMsgType::DISCONNECT, 2);
    pass(1.5);
    EXPECT_TRUE(Global::uiMsgReceive->isInGame);

    Global::serverPort = 1;
    // A host name and a numeric address must both fail back to the offer. The numeric one comes
    // last because serverIP keeps it, and the attempt with the right port needs it to reach the
    // game.
    for (const char* host : {"localhost", "127.0.0.1"}) {
        Global::serverIP = host;
        tap("RButton_btn");
        ASSERT_TRUE(until(isOffered)) << host;
        EXPECT_EQ(dialogText(), "服务器正在重启");
        pass(0.2);
    }
    Global::serverPort = game->port();
    // When the dialog's count-down ends, the client tries again by itself.
    ASSERT_TRUE(until([] { return !Global::uiMsgReceive->isInGame; }));
    ASSERT_TRUE(entersTheGame());
    EXPECT_EQ(game->sessions.size(), 1);
    EXPECT_EQ(game->sessions.back().role->id, roleId);
    EXPECT_FALSE(dialog());

    closeSession("2#服务器正在重启");
    ASSERT_TRUE(until(isOffered));
    pass(0.2);
    // The left button gives up the session and leads to the login, where the right one would have
    // tried again.
    tap("LButton_btn");
    EXPECT_TRUE(isAtTheStartButton());
    enter();
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(LoginRoad, AServerHandsThePlayerOverByClosingWithoutAWord)
{
    const auto cross = addCrossServer();
    arrive();
    enter();
    // 900 is the cross_id of server 5 in the list, from which the client takes the address. This
    // message must come before the close, as the empty reason alone doesn't say where to go.
    game->sessions.back().reply(Id::cResCrossPlay, 1, Text("沈听潮"), 900);
    closeSession("");
    ASSERT_TRUE(until([] { return bool(shown("progressUI")); }));
    ASSERT_TRUE(entersTheGame());
    EXPECT_EQ(cross->sessions.back().role->id, roleId);
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(LoginRoad, ARefusedVerificationAsksTheChannelOnceMore)
{
    arrive();
    const auto verifications = [&] { return web.requests("/verify").size(); };
    web.spoil("/verify", sandbox::WebService::Trouble::WrongFile);
    tap("start_btn");
    EXPECT_EQ(dialogText(), Global::GetTip("N_L_L_10831"));
    web.mend();
    // Counted after the mending and before the press, so the one request more can come only from
    // closing the dialog.
    const size_t before = verifications();
    pressButton();
    ASSERT_TRUE(isAtTheStartButton());
    EXPECT_EQ(verifications(), before + 1);

    Global::uiMsgReceive->BackToLogin(true);
    Global::uiMsgReceive->BackToLogin(true);  // once more, before the channel has answered
    enter();
}

TEST_F(LoginRoad, ACharacterOnACrossServerIsFollowedThere)
{
    const auto cross = addCrossServer();
    arrive();
    // The answer puts the character on 900. Servers 4 and 5 both carry this cross_id, but the
    // address stands with 5.
    answerTo("start_btn", Id::cReqListCharacter, 0, 1, roleId, 1, 100, 200, 0, Text("沈听潮"), 900,
             0, 0, 0, 0, 0, 0, 0);
    ASSERT_TRUE(entersTheGame());

    EXPECT_EQ(cross->sessions.back().role->id, roleId);
    EXPECT_EQ(heard(Id::cReqEnterGame), 0);
    EXPECT_EQ(DisplayMap::mServerId, "900");
    EXPECT_EQ(LoginController::serverType, 1);
    // The home server is remembered and not the cross server, although mServerId is 900 while
    // playing.
    EXPECT_EQ(Settings::getText("lastserver_id"), "5");
}

TEST_F(LoginRoad, AHandOverThatFailsShowsTheLoginPanel)
{
    listServers({R"("id": 5, "cross_id": 900, "cross_ip": "127.0.0.1", "cross_port": 1)"}, 5);
    arrive();
    // The list sends the character to the cross server, but its port is 1, so the hand-over ends
    // in the dialog for a failed connection.
    answerTo("start_btn", Id::cReqListCharacter, 0, 1, roleId, 1, 100, 200, 0, Text("沈听潮"), 900,
             0, 0, 0, 0, 0, 0, 0);
    EXPECT_EQ(dialogText(), Global::GetTip("UIM_R_10520"));
    pressButton();
    tap("changeServer_tf");
    tap("server_5");
    // The player has chosen this server himself, so he isn't led on to the cross server.
    tap("start_btn");
    EXPECT_TRUE(entersTheGame());
    EXPECT_EQ(DisplayMap::mServerId, "5");
}

TEST_F(LoginRoad, AServerThatTakesNoNewCharactersOffersTheRecommendedOne)
{
    listServers({R"("id": 1, "role_limit": 1)", R"("id": 2)"}, 2);
    // The stored choice takes precedence over the proposed server 2, so the login starts at the
    // one with role_limit.
    Settings::set("lastserver_id", "1");
    arrive();
    tap("start_btn");
    EXPECT_EQ(dialogText(), Global::GetTip("TIP_LIMIT_CREATECHARACTER"));
    pass(0.2);
    // Accepting the offer changes to server 2 and goes on without another tap on start_btn.
    tap("RButton_btn");
    EXPECT_TRUE(opens("characterpanel"));
    EXPECT_EQ(DisplayMap::mGameArea, "2");
}

}
