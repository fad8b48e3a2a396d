/*
 * Plays the steps of a login and of a role's life, and compares each report that reaches the
 * loopback service with its exact text. The fixture gives the device, versions, server and hero
 * known values; reporting() runs an action and waits for its requests, records() decodes those for
 * the operator, and the other addresses are compared as they were asked. Much of this state is
 * global, so the destructor sets it back. The last tests look at what the channel is told and what
 * it tells the server.
 */
#include "boot/sdk/interface_pc_sdk.h"
#include "core/text/encodings.h"
#include "core/text/md5.h"
#include "tests/boot/channel_test.h"

#include <httplib.h>

using namespace GamePCSDK;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::UnorderedElementsAre;

namespace {

struct Reports : ChannelTest {
    Reports()
    {
        Device::setup().hostName = "127.0.0.1";
        Device::setup().osText = "OS 9";
        Device::setup().model = "Phone 5";
        // The two versions differ so that a record shows which one it took: most carry "new",
        // while 10030 and 10040 carry "old" and end with "new".
        config::baseAssetsVersion = "old";
        config::assetsVersion = "new";
        Global::serverIP = "10.0.0.1";
        Global::serverPort = 9000;
        self->mJob = 100;
        self->mGhostGender = 201;
        tip("G_10431", "Mage");
    }
    ~Reports() override
    {
        config::baseAssetsVersion = config::assetsVersion = "0";
        Global::serverIP = "";
        Global::serverPort = 0;
        InterfacePCsdk::InitSDK();
        // Cleared after InitSDK, so that the next test starts with an SDK that isn't ready,
        // whatever that call leaves in the flag.
        InterfacePCsdk::sdkInitSucceed = false;
        InterfaceKestrelsdk::argumentsDic.clear();
    }

    // Runs the action, and waits until so many requests have come in and none is under way.
    void reporting(size_t requests, const std::function<void()>& action)
    {
        // Both counts are taken before the action, as earlier requests stay in the service's list.
        // Waiting for the routines as well lets a surplus request arrive and spoil the comparison,
        // instead of coming in unseen after it. With 0 requests, only the routines are waited for.
        const int routines = countLiveObjects().routines;
        requests += web.requests().size();
        action();
        waitFor([&] {
            return web.requests().size() >= requests && countLiveObjects().routines <= routines;
        });
    }
    // Returns the records that were reported, decoded, with "|" in the place of their tabs.
    std::vector<Text> records() const
    {
        std::vector<Text> all;
        for (auto& request : web.requests("/report.php")) {
            const Text data = request.values["data"];
            // The false keeps a "+" as it is. Base64 uses that character, and turning it into a
            // space would damage the text.
            const Text base64 = httplib::detail::decode_url(data, false);
            // Encoding the decoded text again must give the same data, so the sender has escaped
            // it just as percentEncode does.
            EXPECT_EQ(data, percentEncode(base64));
            all.push_back(replaceAll(Base64::DecodeBase64(base64), "\t", "|"));
        }
        return all;
    }
    void playARole()
    {
        // The new role's ID, job and sex differ from the hero's, so a record shows whose values it
        // took: 10110 has 77 and 101, the later ones have 1234567.
        reports->ReportedCreateRoleLogEnd(
            {{"resname", "Ann"}, {"ullRoleID", int64_t(77)}, {"job", 101}, {"gender", 200}});
        reports->ReportedRoleLoginLog();
        reports->ReportedRoleDataUpdateLog();
        // The tab would split a record and the "&" would split a query if the message went out
        // unencoded.
        reports->ChatLog("5", "hi\t&", "88", "Bob");
        reports->ChatLog("7", "yo", "88", "");
        // Chat of the kinds 6 and 0 must not be reported. That leaves five records: the creation,
        // the login, the update and two chats.
        reports->ChatLog("6", "unheard", "", "");
        reports->ChatLog("0", "unheard", "", "");
    }
    void runOnKestrel()
    {
        InterfacePCsdk::PCSdkType = PCSdkTypeEnum::PcKestrelSDk;
        // The "&" shows whether the user's ID is escaped: it has to arrive as u%261.
        InterfaceKestrelsdk::argumentsDic.set("uid", "u&1");
        deployment().kestrelReportUrl = web.url() + "/dot?";
        deployment().kestrelAppId = "qgame";
    }

    const Text head = "|7|phone 1|2.1.0|new|wifi|1700000000";
};

TEST_F(Reports, EachStepIntoTheGameIsToldOnceARun)
{
    // The second round repeats all eleven calls but expects one more request, which makes the
    // twelve records below. 10090 is the one that stands there twice; each of the others is sent
    // once a run.
    for (const size_t requests : {11, 1})  // for the first login and for the second
        reporting(requests, [&] {
            reports->StartApp();
            reports->ReportedFirstPHPLogBegin();
            reports->ReportedFirstPHPLogEnd();
            reports->ReportedUpdateAssPHPLogBeging();
            reports->ReportedUpdateAssPHPLogEnd();
            reports->ReportedVerifyPHPLogBeging();
            reports->ReportedVerifyPHPLogEnd();
            reports->ReportedLoginGameServerLogBegin();
            reports->ReportedLoginGameServerLogEnd();
            reports->ReportedCreateRoleLogBegin();
            reports->ReportedJoinSceneLog();
        });

    const Text update = "|7|phone 1|2.1.0|old|wifi|1700000000|new";
    EXPECT_THAT(records(), UnorderedElementsAre(
                               "10000" + head + "|android|OS 9|Phone 5|phone 1", "10010" + head,
                               "10020" + head, "10030" + update, "10040" + update, "10050" + head,
                               "10060" + head + "|ann", "10070" + head + "|ann|12|10.0.0.1|9000",
                               "10080" + head + "|ann|12|10.0.0.1|9000", "10090" + head + "|ann|12",
                               "10090" + head + "|ann|12", "10120" + head + "|ann|12|1234567"));
    // This message isn't held back in the second round, unlike most of the records.
    EXPECT_THAT(seen->toServer, ElementsAre("misc 104 android", "misc 104 android"));
}

TEST_F(Reports, RolesAndChatGoWithTheirTextsEncoded)
{
    reporting(5, [&] { playARole(); });

    // Names and messages travel as Base64 that is then percent-encoded, so no character of theirs
    // can be taken for a record's separator.
    const Text hero = percentEncode("KDEyKUhlcm8=");
    const Text chat = "20100" + head + "|ann|1012|1234567|" + hero + "|30|50|";
    EXPECT_THAT(records(),
                UnorderedElementsAre(
                    "10110" + head + "|ann|12|77|" + percentEncode("QW5u") + "|101",
                    "30100|12|ann|1234567|30",
                    "30200|12|ann|1234567|30|" + hero + "|201|" + percentEncode("TWFnZQ=="),
                    chat + "5|" + percentEncode("aGkJJg==") + "|88|" + percentEncode("Qm9i"),
                    chat + "7|" + percentEncode("eW8=") + "||"));
    // Just one of the requests carries the channel and the server as parameters of their own,
    // beside the encoded data.
    EXPECT_EQ(std::ranges::count_if(web.requests(),
                                    [](auto request) {
                                        return request.values["channelid"] == "7" &&
                                               request.values["serverid"] == "12";
                                    }),
              1);
}

TEST_F(Reports, ThePcPlatformGetsItsDotsOnceItsSdkIsReady)
{
    allowError("sdk 未初始化成功");
    runOnKestrel();
    // Nothing is expected here, so this waits only until no routine of the call is left. An empty
    // list before that would prove nothing.
    reporting(0, [&] { sdk->ReportLogoutRole(); });
    EXPECT_THAT(asked("/dot"), IsEmpty());
    EXPECT_THAT(seen->log, HasSubstr("SendKestrelLogDot sdk 未初始化成功！"));

    InterfacePCsdk::sdkInitSucceed = true;
    GameConfigManager::SET_BQ_DEMO(true);
    // Eleven requests are the five records of playARole and the six dots below: creation, login,
    // player and two chats, and then the logout.
    reporting(11, [&] {
        playARole();
        sdk->ReportLogoutRole();
    });

    // The user's ID has only its special characters escaped, while names and messages have each
    // byte escaped, letters too: "Ann" goes out as %41%6e%6e.
    const Text who = "&gkey=qgame&uid=u%261&server_id=1012";
    const Text name = "&name=" + percentEncode("(12)Hero");
    const Text session =
        who + "&oldsid=12&roleid=1234567&time=1700000000&level=30&ip=127.0.0.1&map_id=";
    EXPECT_THAT(
        asked("/dot"),
        UnorderedElementsAre(
            "/dot?push_type=log&interface=create_role" + who +
                "&oldsid=12&roleid=77&time=1700000000&rolename=%41%6e%6e&ip=127.0.0.1&prof=",
            "/dot?push_type=log&interface=login" + session,
            "/dot?push_type=log&interface=logout" + session,
            "/dot?push_type=player" + who + "&playid=1234567&level=30" + name +
                "&toptype=&topvalue=&gender=w&head=&marry=&job=%4d%61%67%65&rank=",
            "/dot?push_type=chat" + who + name +
                "&type=1&touid=88&toname=%42%6f%62&content=%68%69%09%26&time=1700000000&ip=127.0.0."
                "1",
            "/dot?push_type=chat" + who + name +
                "&type=2&touid=&toname=&content=%79%6f&time=1700000000&ip=127.0.0.1"));
    EXPECT_THAT(seen->log, HasSubstr("SendKestrelLogDot-->"));
    // The log may tell that a dot was sent, but neither the app's ID nor the chat's text may
    // appear in it.
    for (const char* secret : {"qgame", "%68%69%09%26"})
        EXPECT_THAT(seen->log, Not(HasSubstr(secret)));
}

TEST_F(Reports, TheRebateIsToldOnlyWhereTheOperatorAsksForIt)
{
    // The two calls have different amounts to tell them apart: only 43 is found below, so the call
    // before the setting sent nothing.
    reporting(0, [&] { sdk->ReportRebateEvent(42); });
    start->param_listJson = parseJson(R"({"event_url": "on"})");
    reporting(1, [&] { sdk->ReportRebateEvent(43); });

    // The signature is the MD5 of the query's values joined in their order: 1, 7, ann, 43, 12 and
    // 1700000000.
    EXPECT_THAT(asked("report_event"),
                ElementsAre("/api/plov/report_event.php?type=1&spid=7&user_id=ann&role_id=43"
                            "&server_id=12&time=1700000000&sign=" +
                            md5("17ann43121700000000")));
}

TEST_F(Reports, TheOperatorsHostsStandBelowItsDomain)
{
    deployment().reportHost = "log.";
    // With no domain name stored, it is taken from the part of the init text after the comma. The
    // report host goes right in front of it and so has to bring its own dot.
    config::configDomainName.clear();
    Device::setup().channel.initUrl = "https://init.example/query,game.example";
    EXPECT_EQ(config::GetLogReportDataUrl(), "https://log.game.example/report.php");
    config::useHttps = false;
}

TEST_F(Reports, TheChannelLearnsOfANewRoleWithoutItsServerTag)
{
    client->mMainCharacter = nullptr;
    // A server tag is a pair of parentheses at the very start with digits and nothing else inside.
    // At the end, empty, with a letter or left open, it belongs to the name and stays.
    const std::pair<const char*, const char*> names[] = {{"(3)Ann", "Ann"},
                                                         {"Ann(3)", "Ann(3)"},
                                                         {"()Ann", "()Ann"},
                                                         {"(3a)n", "(3a)n"},
                                                         {"(33", "(33"}};
    for (const auto& [name, told] : names) {
        sdk->ReportCreateRole(name, 9);
        EXPECT_THAT(channel.take("reportCreateRole").at(0)[0].to<Text>(),
                    HasSubstr(Text(R"("RoleID": 9, "RoleName": ")") + told + '"'));
    }
    // A role ID of 0, a zone entered without a main character and an empty text must not reach the
    // channel, so nothing but the two calls of its setup is left.
    sdk->ReportCreateRole("Ann", 0);
    sdk->ReportEnterZone(false);
    sdk->ExtrasCallback("");
    EXPECT_THAT(channel.methods(), ElementsAre("getInstance", "setEventListener"));
}

TEST_F(Reports, TheChannelsAgeCheckReachesTheServerWhenItIsWhole)
{
    allowError("two numbers expected");
    // Two of these values are whole: "1|0", and "0||1", whose empty middle part is passed over.
    // The others lack a number or have a letter in its place, and send nothing.
    for (const char* value : {"1|0", "1", "a|0", "0||1", ""})
        Orvel::ChannelAgent::ChannelListener::onCommonSToU("CheckAge", value);
    // The value is a good one, but it comes under another event's name and so must not be sent as
    // an age check.
    Orvel::ChannelAgent::ChannelListener::onCommonSToU("Other", "1|1");
    App::step(0.02);
    EXPECT_THAT(seen->toServer, ElementsAre("misc 110 [8,1,16,0]", "misc 110 [8,0,16,1]"));
}

}
