/*
 * Plays the login screen as a player would, by tapping named nodes and reading labels, sprites and
 * dialogs, while a sandbox web service and game server answer. A test first arranges the server
 * list, roles, settings or web answers, then calls arrive() or launch(), and from there works on
 * the live panel. Much of what it checks arrives some frames later, so until(), opens() and pass()
 * run the client in between. Where the account has no character, reaching characterpanel counts as
 * a successful login. PcLogin replaces a few platform functions from Lua and so covers the entry
 * that needs no tap.
 */
#include "boot/login/login_controller.h"
#include "boot/login/select_list_panel_data.h"
#include "boot/login/server_item_data.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "engine/platform/input.h"
#include "engine/scene/scene.h"
#include "engine/script/lua.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "tables/global_configDB.h"
#include "tests/kit/at_the_login.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct LoginPanel : AtTheLogin {
    // Gives the names of the grid's active children in their order. Inactive rows are skipped, so
    // the exact comparisons in the tests fail on a row too many, a missing one or a wrong order.
    static std::vector<Text> rowsOf(const Text& grid)
    {
        std::vector<Text> names;
        for (const Ref<Node>& row : shown(grid)->children())
            if (row->active())
                names.push_back(row->name());
        return names;
    }
    static Text markOf(const Ref<Node>& node) { return node->component<Sprite>()->spriteName(); }
    // Walks the whole tree below top, with top itself included, and counts inactive nodes too. A
    // name needs only to begin with the given text, so copies that carry a suffix are found as
    // well.
    static int count(const Ref<Node>& top, const Text& name)
    {
        int found = top->name().starts_with(name);
        for (const Ref<Node>& child : top->children())
            found += count(child, name);
        return found;
    }
};

TEST_F(LoginPanel, TheListShowsEachServerWhereItBelongsAndATapChoosesIt)
{
    // Ids 1 to 4 go to the page "old" and 5 to 9 to "young"; these become the rows of leftGrid
    // below the fixed first one.
    web.changeInit(R"({"page_server_info": [{"page_name": "old", "start_id": 1, "end_id": 4},
                                            {"page_name": "young", "start_id": 5, "end_id": 9}]})");
    // The flags decide where a server turns up: 1 with flag 4 appears in no grid, 3 with flag 5
    // keeps its row but gets another mark, and 4 with flag 3 is recommended. The number after the
    // list is the server the panel proposes, here 5, hence its name in CurServer.
    listServers({R"("id": 1, "flag": 4)", R"("id": 2, "flag": 2, "show_id": 22, "name": "碧海")",
                 R"("id": 3, "flag": 5)", R"("id": 4, "flag": 3, "change_name": 1)",
                 R"("id": 5, "flag": 0, "name": "桃源")"},
                5);
    // One role is on the hidden server 1 and one on server 3, so lastServer_grid must show
    // server_3 alone.
    addRole("隐者", 1);
    addRole("老兵", 3);
    arrive();
    // The roles come from the web after the panel is up. Opening the list before they are there
    // could leave lastServer_grid without its row.
    ASSERT_TRUE(until([] { return !GameHttpManager::_instance()->roleServerIdList.empty(); }));
    EXPECT_EQ(read("CurServer"), "桃源");

    tap("changeServer_tf");
    // Fills the list by hand although the panel is already open; rows left over from an earlier
    // filling would break the exact comparisons that follow.
    shown("recommendPanel")->above<SelectListPanelData>()->FindServerList();
    EXPECT_THAT(rowsOf("leftGrid"), ElementsAre("推荐", "old", "young"));
    EXPECT_THAT(rowsOf("lastServer_grid"), ElementsAre("server_3"));
    EXPECT_THAT(rowsOf("recommedGird"), ElementsAre("server_4"));
    ASSERT_TRUE(until([] { return bool(shown("ui_fuwuqiguanming")); }));
    // The effect is loaded with a delay. Once the first copy is there, this pause gives a second
    // one time to appear before the count.
    pass(0.2);
    EXPECT_EQ(count(shown("server_4"), "ui_fuwuqiguanming"), 1);

    tap("old");
    EXPECT_THAT(rowsOf("rightGrid"), ElementsAre("server_2", "server_3", "server_4"));
    EXPECT_TRUE(shown("IsNew"));
    EXPECT_EQ(markOf(shown("server_3")->find("m_stateBg")), "img_ddlhse");
    tap("young");
    EXPECT_THAT(rowsOf("rightGrid"), ElementsAre("server_5"));
    EXPECT_FALSE(shown("IsNew"));
    // server_2 has its row on the page "old", so that page must be open again before the tap.
    tap("old");
    tap("server_2");
    EXPECT_FALSE(UIManager::IsPanelDisplay("serverlistpanel"));
    // The area shows the show_id 22 and not the id 2 that names the row.
    EXPECT_EQ(read("mArea") + read("CurServer"), "22区碧海");
    EXPECT_EQ(markOf(shown("statePoint")), "img_ddlhs");
    EXPECT_FALSE(Settings::has("savedip"));
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(LoginPanel, AServerThatHasMovedIsReachedAfterItsMaintenance)
{
    // The first list sends the client to port 1, where the sandbox game doesn't listen, and marks
    // the server as closed. The second list gives the same id without either entry.
    listServers({R"("id": 3, "flag": 5, "port": 1)"}, 3);
    arrive();
    EXPECT_EQ(markOf(shown("statePoint")), "img_ddlhse");
    listServers({R"("id": 3)"}, 3);
    // The panel learns of the new list through this tap, which changes the mark; the second tap
    // then enters at the new port.
    tap("start_btn");
    EXPECT_TRUE(until([] { return markOf(shown("statePoint")) == "img_ddllvse"; }));
    tap("start_btn");
    EXPECT_TRUE(opens("characterpanel"));
}

TEST_F(LoginPanel, WhereTheProposedServerHasGoneTheFirstOneIsChosen)
{
    // The proposed 9 isn't in the list and 1 is hidden by its flag 4, so the first server left to
    // choose is 2.
    listServers({R"("id": 1, "flag": 4)", R"("id": 2)", R"("id": 3)"}, 9);
    arrive();
    tap("start_btn");
    EXPECT_TRUE(opens("characterpanel"));
    EXPECT_EQ(DisplayMap::mGameArea, "2");
}

TEST_F(LoginPanel, TheServerOfAnotherPlatformIsChosenAgainThoughTheirNumbersAreAlike)
{
    // Both platforms have a server with id 2, but only the one of "b" gets the sandbox game's
    // port. The doubled braces are for fmt, which turns them into single ones.
    web.changeInit(fmt::format(R"({{"server_info": [
        {{"plat_id": "a", "last_server": 2, "server_list": [
            {{"id": 2, "name": "碧海", "flag": 5, "ip": "127.0.0.1", "port": 1}}]}},
        {{"plat_id": "b", "last_server": 2, "server_list": [
            {{"id": 2, "name": "桃源", "flag": 3, "ip": "127.0.0.1", "port": {}}}]}}]}})",
                               game->port()));
    arrive();
    EXPECT_EQ(read("CurServer"), "碧海");
    tap("changeServer_tf");
    // With flag 3 the server of "b" stands among the recommended ones, so this row is 桃源. After
    // the next arrival the panel must show it again, which an id alone couldn't bring about, as 碧海
    // has the same.
    tap("server_2");
    tap("start_btn");
    EXPECT_TRUE(opens("characterpanel"));
    arrive();
    EXPECT_EQ(read("CurServer"), "桃源");
}

TEST_F(LoginPanel, NothingStartsWithoutAgreementOpenServerAndVerification)
{
    Settings::set("lastserver_id", "3");  // this server is in maintenance
    arrive();
    JsonDB::Get_global_configDB("AGREEMENT_IN_LOGIN_OPEN")->_var = "1";
    // The tick box is built by hand under the names the panel looks for; inactive, it stands for a
    // player who hasn't agreed.
    const Ref<Node> tick =
        Node::create("agreementSel|go|lua", Node::create("agreement|go|lua", shown("loginPanel")));
    tick->setActive(false);
    tap("start_btn");
    EXPECT_EQ(dialogText(), Global::GetTip("LOGIN_AGREEMENT_9"));
    pressButton();
    // Without this reset the next tap would end at the agreement again and never get to the check
    // of the server's state.
    JsonDB::Get_global_configDB("AGREEMENT_IN_LOGIN_OPEN")->_var = "0";

    tap("start_btn");
    EXPECT_EQ(read("TaskLabel"), Global::GetTip("G_H_M_10375"));
    pass(3);
    EXPECT_FALSE(shown("TaskLabel"));

    tap("changeServer_tf");
    tap("server_5");
    GameSdkManager::_instance()->LoginVerifySucceed = false;
    tap("start_btn");
    EXPECT_EQ(dialogText(), Global::GetTip("N_L_L_10831"));
    // The right button repeats the verification but doesn't go on to the server; the player has to
    // tap start_btn once more.
    tap("RButton_btn");
    ASSERT_TRUE(until([] { return GameSdkManager::_instance()->LoginVerifySucceed; }));
    EXPECT_THAT(requests, IsEmpty());
    tap("start_btn");
    EXPECT_TRUE(opens("characterpanel"));
}

TEST_F(LoginPanel, ADemoBuildTakesOnlySoundNamesAndAddresses)
{
    arrive();
    EXPECT_FALSE(shown("IDInput"));
    GameConfigManager::SET_BQ_DEMO(true);
    // The open panel was built before the switch was set and has no IDInput. Going back to the
    // login brings up one that has.
    Global::uiMsgReceive->BackToLogin(true);
    ASSERT_TRUE(opens("login"));

    for (const auto& [name, key] : {std::pair("", "N_L_L_10832"), {"a:b", "N_L_L_10833"}}) {
        type("IDInput", name);
        tap("start_btn");
        pass(0.3);
        EXPECT_EQ(read("TaskLabel"), Global::GetTip(key));
    }
    // The sound address comes first, so the next one also shows that a bad entry clears savedip
    // and puts serverIP back to 127.0.0.1. The others fail by a part above 255, a fifth part, an
    // empty part and a negative one.
    for (const auto& [address, isSound] : {std::pair("10.0.0.255", true),
                                           {"10.0.0.256", false},
                                           {"1.2.3.4.5", false},
                                           {"1.2.3.", false},
                                           {"1.2.3.-4", false}}) {
        type("mIPInput", address);
        Input::feed(KeyChange{Key::Return, true});
        // A frame has to run between press and release, or the panel would never see the key go
        // down.
        App::step(0.02);
        Input::feed(KeyChange{Key::Return, false});
        EXPECT_EQ(Settings::getText("savedip"), isSound ? address : "");
        EXPECT_EQ(Global::serverIP, isSound ? address : "127.0.0.1");
    }
    type("IDInput", "tester");
    tap("start_btn");
    EXPECT_TRUE(opens("characterpanel"));
    EXPECT_EQ(Settings::getText("login_name"), "tester");
}

TEST_F(LoginPanel, ADemoBuildNeedsNoChannelAccountAndPlaysUnderTheTypedName)
{
    Device::setup().channel.account.clear();
    launch();
    ASSERT_TRUE(until([] { return UIManager::IsPanelDisplay("loadingpanel"); }));
    GameConfigManager::SET_BQ_DEMO(true);  // only now, as the package's own switches have been read
    ASSERT_EQ(run(), "login");
    // The second name shows that the account follows what is typed now and not what was used in
    // the round before.
    for (const char* name : {"anna", "bert"}) {
        ASSERT_TRUE(opens("login"));
        type("IDInput", name);
        tap("start_btn");
        ASSERT_TRUE(opens("characterpanel"));
        EXPECT_THAT(game->sessions.back().account, testing::EndsWith(name));
        tap("back_btn");
    }
    EXPECT_THAT(errors(), IsEmpty());
}

// A PC build differs from others only by its script, which connects it with the platform's SDK.
struct PcLogin : AtTheLogin {
    // The patches must be in place before launch(), since the client asks for the platform while
    // it starts. They act on the program's own classes, not just on this Lua environment, which is
    // why the destructor has to take them back.
    PcLogin()
    {
        script(R"(
            Pc = client.GamePCSDK.InterfacePCsdk
            patch(Pc, 'InitSDK', function() Pc.PCSdkType = 1 end)
            patch(Pc, 'GetSDKServerID', function() return '2' end)
            patch(client.GameConfigManager, 'IsMarlSDK', function() return true end)
        )");
    }
    ~PcLogin() override
    {
        // Pc is still known here because both scripts share the globals. Unpatching returns the
        // functions but not PCSdkType, which the patch has set to 1, so the real InitSDK runs once
        // it is back in place.
        script(R"(
            unpatch(Pc, 'InitSDK')
            unpatch(Pc, 'GetSDKServerID')
            unpatch(client.GameConfigManager, 'IsMarlSDK')
            Pc.InitSDK()
        )");
    }
    void script(const char* code) { lua->run(code, "platform", lua->globals()); }

    const Ref<reflect::LuaEnvironment> lua =
        make<reflect::LuaEnvironment>([](const Text&) { return std::nullopt; });
};

TEST_F(PcLogin, ThePlatformChoosesTheServerAndThePlayerEntersWithoutATap)
{
    // The list proposes server 1 while the platform names 2; the role's server in the session
    // shows that the platform wins.
    listServers({R"("id": 1)", R"("id": 2)"}, 1);
    addRole("沈听潮", 2);
    launch();
    ASSERT_EQ(run(), "login");
    EXPECT_TRUE(GameSdkManager::_instance()->LoginVerifySucceed);
    ASSERT_TRUE(entersTheGame());
    EXPECT_EQ(game->sessions.back().role->server, 2);
    EXPECT_THAT(web.requests("/notices"), IsEmpty());

    GameSdkManager::_instance()->LoginVerifySucceed = false;
    MsgDispatch::SendMsg(LocalMsgType::BACKLOGIN, false);
    EXPECT_EQ(dialogText(), Global::GetTip("N_L_L_10831"));
    // Unlike in LoginPanel, a repeated verification leads straight into the game here, without a
    // tap on start_btn.
    tap("RButton_btn");
    ASSERT_TRUE(entersTheGame());

    LoginController::limitCreateCharAutoEnter = true;
    // The list goes on filling after hear() returns, so it must be made before the message that
    // sets off the login. Five seconds leave room for a second start, which would make the size 2.
    const ValueList starts = hear(LocalMsgType::CONNECTSERVER);
    MsgDispatch::SendMsg(LocalMsgType::BACKLOGIN, false);
    pass(5);
    EXPECT_EQ(starts.size(), 1);
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(PcLogin, WhoIsRefusedSeesTheStartButton)
{
    listServers({R"("id": 2, "flag": 5)"}, 2);
    launch();
    ASSERT_EQ(run(), "login");
    pass(0.2);
    // A node can be active and still be invisible through its panel, so the tests look at alpha
    // and not just at shown().
    const auto alpha = [] { return shown("start_btn")->above<Panel>()->alpha(); };
    EXPECT_EQ(alpha(), 1);
    listServers({R"("id": 2)"}, 2);
    tap("start_btn");
    pass(0.5);
    tap("start_btn");
    ASSERT_TRUE(opens("characterpanel"));

    GameSdkManager::_instance()->LoginVerifySucceed = false;
    tap("back_btn");
    ASSERT_EQ(dialogText(), Global::GetTip("N_L_L_10831"));
    EXPECT_EQ(alpha(), 1) << "he may close the question";
}

TEST_F(LoginPanel, TheBulletinComesByItselfOnceAndLaterOnRequest)
{
    // The second notice has no content, so after its row is tapped the title "二" must stand alone,
    // with nothing left of "甲".
    web.answer("/notices", R"({"data": [{"title": "一", "content": "甲"}, {"title": "二"}]})");
    arrive();
    ASSERT_TRUE(opens("bullentinpanel"));
    EXPECT_EQ(web.requests("/notices")[0].target, "/notices?spid=1&server=1&type=1&vip_level=0");
    EXPECT_EQ(read("title") + read("mContent"), "一甲");
    // The row gets a name of its own so that tap() can find it.
    shown("mLeftItemGrid")->child(1)->setName("second row");
    tap("second row");
    EXPECT_EQ(read("title") + read("mContent"), "二");
    tap("ok_btn");

    Global::uiMsgReceive->BackToLogin(false);
    ASSERT_TRUE(opens("login"));
    // A network's sign-in page, an array, data that is no list and an object without data: none
    // may open the panel or leave an error.
    for (const char* useless : {"<html>请先登录酒店网络</html>", "[1]", R"({"data": 3})", "{}"})
        Global::uiMsgReceive->loginController->InitBullentin(useless);
    EXPECT_FALSE(UIManager::IsPanelDisplay("bullentinpanel"));
    tap("bulletin");
    EXPECT_TRUE(opens("bullentinpanel"));
    // One request came by itself and one from the button. Returning to the login has added none,
    // and the useless answers were handed over directly.
    EXPECT_EQ(web.requests("/notices").size(), 2);
    tap("ok_btn");

    web.spoil("/notices", sandbox::WebService::Trouble::Stalls);
    tap("bulletin");
    ASSERT_TRUE(until([&] { return web.requests("/notices").size() == 3; }));
    tap("start_btn");
    ASSERT_TRUE(opens("characterpanel"));
    // The held answer can arrive now, when the player has already left the login.
    web.mend();
    pass(1);
    EXPECT_FALSE(UIManager::IsPanelDisplay("bullentinpanel")) << "he has gone on meanwhile";
    MsgDispatch::SendMsg(LocalMsgType::OPENMAINBULLENTIN);
    EXPECT_TRUE(opens("bullentinpanel")) << "a script may ask for it at any time";
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(LoginPanel, ItsPictureCoversAWindowOfAnyShape)
{
    arrive();
    const Ref<Node> picture = Global::uiMsgReceive->loginController->StaticBG->node();
    // Both directions need enlarging: 1680 / 1280 = 1.3125 for the wide window and 1280 / 960 =
    // 4/3 for the narrow one. The point after 1280 prevents an integer division, which would give
    // 1.
    for (const auto& [width, scale] : {std::pair(1680, 1680 / 1280.), {960, 4. / 3}, {1280, 1}}) {
        Device::setup().screenWidth = width;
        frames();
        EXPECT_NEAR(picture->localScale().x, scale, 0.001) << width;
    }
}

TEST_F(LoginPanel, TheBackdropHasOneEffectWithFiveBirdsHoweverItIsSwitched)
{
    arrive();
    const Ref<Node> backdrop = shown("mBg");
    ASSERT_TRUE(until([&] { return count(backdrop, "animalParent") == 5; }));
    // Taken when the five birds are there, as the measure for the end: switching the backdrop on
    // and off must not leave routines running beside the new ones.
    const int routines = countLiveObjects().routines;
    // The 1 is a wish that isn't a boolean, and two wishes to show follow each other; neither may
    // add a second effect.
    for (const Value& wish : {Value(false), Value(true), Value(1), Value(true)})
        MsgDispatch::SendMsg(LocalMsgType::SHOWBG, wish, true);
    ASSERT_TRUE(until([&] { return count(backdrop, "animalParent") == 5; }));
    pass(6);
    EXPECT_EQ(count(backdrop, "login_effect"), 1);
    EXPECT_LE(countLiveObjects().routines, routines);

    MsgDispatch::SendMsg(LocalMsgType::HIDEBG, {}, true);
    pass(11);
    EXPECT_EQ(count(backdrop, "login_effect"), 0);
    EXPECT_THAT(errors(), IsEmpty());
}

}
