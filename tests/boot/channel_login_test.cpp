/*
 * Checks the login through a channel: the channel names an account, the web service verifies it,
 * and the manager then knows the user, his servers with roles, and whether an update is due. The
 * channel, the dialogs and the log are watched by the fixture underneath, so tests compare what
 * was asked, shown and written down. Since the verification is a real request on loopback, tests
 * wait for its outcome and do not count frames.
 */
#include "assets/cache/assets_manager.h"
#include "core/text/encodings.h"
#include "core/text/md5.h"
#include "tests/boot/channel_test.h"

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

struct ChannelLogin : ChannelTest {
    ChannelLogin()
    {
        // Dialogs and notices are compared by these names in angle brackets, as in <N_L_L_10831>.
        tips({"A_U_G_P_L_10119", "N_L_L_10831", "UIM_R_10502", "LOGINING_TIPS", "G_S_M_10376",
              "G_S_M_10377", "C_cancel2", "Sure_tip2"});
        // Replaces the user whom the fixture had already named ann, so that the name must come
        // from the login itself.
        sdk->login_user = make<LoginUser>();
    }

    // Only for logins that are meant to succeed: after a refusal the wait runs out and fails the
    // test.
    void logIn()
    {
        sdk->SDK_Login();
        waitFor([&] { return sdk->LoginVerifySucceed; });
    }
    bool verify()
    {
        std::optional<bool> verdict;
        sdk->LoginVerify([&](bool isVerified) { verdict = isVerified; });
        // The flag must be up as soon as the request is made, and down again once the verdict is
        // in.
        EXPECT_TRUE(sdk->LoginVerifying);
        waitFor([&] { return verdict.has_value(); });
        EXPECT_FALSE(sdk->LoginVerifying);
        return verdict.value_or(false);
    }
};

TEST_F(ChannelLogin, VerifiesTheDesktopsAccountAndLearnsWhereItHasRoles)
{
    accounts.add({.account = "ann", .name = "Hero", .server = 4});
    start->server_record_url = web.url() + "/roles";
    logIn();
    waitFor([&] { return !start->roleServerIdList.empty(); });

    const LoginUser& user = *sdk->login_user;
    EXPECT_TRUE(sdk->mLoginSucceed);
    EXPECT_EQ(user.user_id, "ann");
    EXPECT_EQ(user.channelId, "7");
    EXPECT_EQ(user.login_sign, accounts.signature("ann", user.login_time));
    EXPECT_THAT(start->roleServerIdList.view(), ElementsAre(4));
    // The data goes into a query, so its closing equals signs must be encoded, just as the space
    // in the device's name becomes %20.
    const Text data = percentEncode("eyJ1c2VyIjogImFubiIsICJ0b2tlbiI6ICJ0MHBzM2NyZXQifQ==");
    EXPECT_THAT(asked("/verify"),
                ElementsAre("/verify?plat_id=7&data=" + data + "&device_id=phone%201"));
    // The signature is the MD5 of channel, user and salt written without separators: 7, ann and
    // the-salt.
    EXPECT_THAT(asked("/roles"), ElementsAre("/roles?spid=7&uid=ann&sign=" + md5("7annthe-salt")));
    EXPECT_THAT(seen->dialogs, IsEmpty());
}

TEST_F(ChannelLogin, AnyAnswerButZeroRefusesAndOffersANewLogin)
{
    allowError("VerifyLogin");
    logIn();
    // An empty answer, a page, and JSON that is no object are refused before any code is read. A
    // missing code counts as 1, and false is not taken for zero. Several refusals carry another
    // user's id, which must not replace ann.
    const std::pair<const char*, const char*> refusals[] = {
        {"", "]failed: "},
        {"<html>Welcome to our hotel</html>", "]json format failed"},
        {"[0]", "]json format failed"},
        {R"({"ret": 3, "msg": "banned", "data": {"user_id": "eve"}})", "code: 3 msg:banned"},
        {R"({"data": {"user_id": "eve"}})", "code: 1 msg:"},
        {R"({"ret": "error", "data": {"user_id": "eve"}})", "code: error msg:"},
        {R"({"ret": false})", "code: False msg:"},
    };
    for (const auto& [reply, line] : refusals) {
        SCOPED_TRACE(reply);
        seen->log.clear();
        seen->dialogs.clear();
        web.answer("/verify", reply);
        EXPECT_FALSE(verify());
        EXPECT_FALSE(sdk->LoginVerifySucceed);
        EXPECT_EQ(sdk->login_user->user_id, "ann");
        EXPECT_THAT(seen->log, HasSubstr(line));
        ASSERT_EQ(seen->dialogs.size(), 1);
        EXPECT_EQ(seen->dialogs[0]->Text, "<N_L_L_10831>");
    }

    // Zero may also come as text, and so may the user's type.
    web.answer("/verify", R"({"ret": "0", "data": {"user_id": "bob", "user_type": "2"}})");
    // The dialog's button drops the old login at once, and then a new one runs by itself with the
    // better answer.
    seen->dialogs[0]->MCallBack();
    EXPECT_FALSE(sdk->mLoginSucceed);
    waitFor([&] { return sdk->LoginVerifySucceed; });
    EXPECT_EQ(sdk->GetUserID(), "bob");
    EXPECT_EQ(sdk->GetUserType(), 2);
    EXPECT_EQ(seen->returnsToLogin, 1);
}

TEST_F(ChannelLogin, KeepsItsSecretsOutOfTheLog)
{
    allowError();
    start->server_record_url = web.url() + "/roles";
    // Failing requests are the likeliest to write their address into the log, so roles,
    // verification and gift are each made to fail once.
    web.spoil("/roles", Trouble::Fails);
    web.answer("/verify", R"({"ret": 0, "data": {"user_id": "ann", "login_sign": "s1gn3d"}})");
    logIn();
    web.spoil("/verify", Trouble::Fails);
    EXPECT_FALSE(verify());
    GameConfigManager::SET_BQ_DEMO(true);  // debug lines come into the log as well
    logIn();
    web.spoil("/gift", Trouble::Fails);
    tips({"p_10200"});
    sdk->GetGiftBag("VIP888");
    waitFor([&] { return !seen->notices.empty(); });

    // The masked lines must be there, or a log that says nothing at all would pass the checks
    // below.
    EXPECT_THAT(seen->log,
                AllOf(HasSubstr("Request http://***/verify?plat_id=7&data=***&device_id="),
                      HasSubstr("login_sign=***"), HasSubstr("SDK登陆成功！***")));
    // The signatures are computed by the client, so they are taken from the requests that arrived.
    // The service's own address counts as a secret as well.
    const Text secrets[] = {"t0ps3cret",
                            "s1gn3d",
                            "the-salt",
                            "the-gift-key",
                            "VIP888",
                            percentEncode("VIP888"),
                            percentEncode("eyJ1c2Vy"),
                            web.url(),
                            web.requests("/roles").at(0).values["sign"],
                            web.requests("/gift").at(0).values["sign"]};
    for (const Text& secret : secrets)
        EXPECT_THAT(seen->log, Not(HasSubstr(secret)));
}

TEST_F(ChannelLogin, TakesOnlyAGoodListOfServersWithRoles)
{
    // Each reply meets a list that already holds 9. An empty answer leaves it alone, while a
    // refusal, data that is no list, or text that is no JSON clears it. A number written as text
    // becomes 0 and keeps its place.
    const std::pair<const char*, std::vector<int32_t>> replies[] = {
        {R"({"code": 0, "data": [101, "102"]})", {101, 0}},
        {"", {9}},
        {R"({"code": 1, "data": [101]})", {}},
        {R"({"code": 0, "data": 101})", {}},
        {"busy", {}},
    };
    for (const auto& [reply, servers] : replies) {
        start->roleServerIdList = {9};
        // Hands the reply straight to the callback by its name, so no request is needed.
        Registry::call(*sdk, "http_server_record_call_back", std::array{Value(reply)});
        EXPECT_THAT(start->roleServerIdList.view(), testing::ElementsAreArray(servers)) << reply;
    }
}

TEST_F(ChannelLogin, ANewerPackageGoesBeforeNewerResources)
{
    start->switch_listJson = parseJson(R"({"update_package": true, "update_assets": true})");
    // The device has version 2.1.0, so 2.2.0 asks for a new package, and the newer resources are
    // not mentioned while that is due.
    web.answer("/verify", R"({"ret": 0, "data": {"version": "2.2.0", "res_version": "9"}})");
    logIn();
    EXPECT_TRUE(sdk->LoginVerifyNeedUpdateApk);
    EXPECT_FALSE(sdk->LoginVerifyNeedUpdateGameRes);
    EXPECT_EQ(seen->dialogs.size(), 1);

    // With equal versions the resources get their turn; without a resource version nothing is left
    // to update.
    sdk->login_user->version = "2.1.0";
    EXPECT_TRUE(sdk->CheckNeedUpdate());
    EXPECT_TRUE(sdk->LoginVerifyNeedUpdateGameRes);
    sdk->login_user->res_version = "";
    EXPECT_FALSE(sdk->CheckNeedUpdate());
}

TEST_F(ChannelLogin, ADemoBuildIsWhoeverWasTypedIn)
{
    // A demo build's first line in the log makes GameConfigManager, which starts the loader again.
    allowError("Loader Init");
    GameConfigManager::SET_BQ_DEMO(true);
    Device::setup().channel.id = "";
    DisplayMap::mLoginName = "tester";
    // The channel has no id here, and the user comes from the typed name with dev_ before it.
    // Logging out does not end such a login.
    EXPECT_TRUE(verify());
    EXPECT_EQ(sdk->login_user->user_id, "dev_tester");
    sdk->SDK_Logout();
    EXPECT_TRUE(sdk->mLoginSucceed);
}

TEST_F(ChannelLogin, TheEnterButtonWaitsForTheUpdateAndLogsInOnce)
{
    const bool before = std::exchange(AssetsManager::FinishUpdateProcess, false);
    const auto letSecondsPass = [] {
        // Eight frames of 0.3 seconds make 2.4 seconds, in which a login that did not wait for the
        // update would show itself.
        for (int i = 0; i < 8; ++i)
            App::step(0.3);
    };
    sdk->ToWaitAndTryLogin();
    sdk->ToWaitAndTryLogin();
    letSecondsPass();
    EXPECT_THAT(channel.take("login"), IsEmpty());

    AssetsManager::FinishUpdateProcess = true;
    letSecondsPass();
    waitFor([&] { return sdk->LoginVerifySucceed; });
    // The third press comes after the login has succeeded. All three together make one request to
    // the channel and one notice.
    sdk->ToWaitAndTryLogin();
    letSecondsPass();
    EXPECT_EQ(channel.take("login").size(), 1);
    EXPECT_THAT(seen->notices, ElementsAre("<LOGINING_TIPS>"));
    // The flag is static, so it is put back for the tests that follow.
    AssetsManager::FinishUpdateProcess = before;
}

TEST_F(ChannelLogin, WhoCancelsItCanAskAgainAndAgain)
{
    const bool before = std::exchange(AssetsManager::FinishUpdateProcess, true);
    // Without an account the channel's login comes to nothing, as when the player cancels. Each
    // press must then reach the channel again instead of being held off as a login under way.
    Device::setup().channel.account = "";
    for (int press = 0; press < 3; ++press) {
        sdk->ToWaitAndTryLogin();
        frames();
    }
    EXPECT_EQ(channel.take("login").size(), 3);
    EXPECT_THAT(seen->notices, IsEmpty());
    AssetsManager::FinishUpdateProcess = before;
}

TEST_F(ChannelLogin, ALoginWithoutDataIsNone)
{
    Device::setup().channel.account = "";
    sdk->SDK_Login();
    App::step(0.02);
    EXPECT_FALSE(sdk->mLoginSucceed);
    EXPECT_FALSE(sdk->LoginVerifying);
}

TEST_F(ChannelLogin, OnlyTheChannelsOwnLogoutReturnsToTheLogin)
{
    logIn();
    Orvel::ChannelAgent::ChannelListener::onLogout();
    App::step(0.02);
    EXPECT_EQ(seen->returnsToLogin, 1);

    // The client's own logout is reported to the channel as well, making two reports, but the
    // count of returns stays at one.
    sdk->SDK_Logout();
    App::step(0.02);
    EXPECT_EQ(seen->returnsToLogin, 1);
    EXPECT_EQ(channel.take("reportLogoutRole").size(), 2);
}

TEST_F(ChannelLogin, LeavingAsksFirstAndTellsTheChannel)
{
    const DeviceSpy device("com.orvel.android.DeviceTool", false);
    Orvel::ChannelAgent::ChannelListener::onExit();
    waitFor([&] { return !seen->dialogs.empty(); });
    const Ref<TipParam> dialog = seen->dialogs.at(0);
    EXPECT_FALSE(dialog->isOneButton);
    // The left button only closes the question; the right one tells the channel and then finishes
    // the app.
    dialog->LCallBack();
    EXPECT_THAT(device.methods(), IsEmpty());

    dialog->RCallBack();
    EXPECT_EQ(channel.take("extrascallback").at(0)[1], Value("exit"));
    EXPECT_THAT(device.methods(), ElementsAre("finish"));
}

TEST_F(ChannelLogin, CrashReportsNameThePlayerAndNeverStopTheStart)
{
    sdk->SDK_Initialize();
    sdk->SetCrashReportUserId("ann");
    // The fault is caught and logged, not passed on, and the report is written when the log is
    // delivered. Only its beginning is compared, because a stack follows.
    guard("a panel", [] { throw Fault("no such row"); });
    Log::deliver();
    EXPECT_THAT(package.folder.read("last_crash.txt"),
                testing::StartsWith(
                    "version: 2.1.0\nchannel: 7\nuser: ann\nno such row in a panel\n    at "));

    // Made before the bridge is given a class that throws at each call, so that it is still there
    // to restore the entry when the test ends.
    const DeviceSpy restoring("com.orvel.android.CrashReport", false);
    Bridge::add(
        "com.orvel.android.CrashReport",
        Bridge::proxy("", [](const Text&, const ValueList&) -> Value { throw Fault("gone"); }));
    sdk->SDK_Initialize();
    EXPECT_EQ(sdk->CrashReportAppID, "");
    // The second start has logged the failure of the crash reporter and gone on without it.
    EXPECT_THAT(errors(), testing::ElementsAre("no such row", HasSubstr("gone")));
}

}
