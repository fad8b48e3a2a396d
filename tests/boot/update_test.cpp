/*
 * Plays whole starts of the program against a web service whose answers a test can change, hold
 * back or spoil. A start queries /init, fetches the list of files if the device lacks the
 * announced version, downloads what differs into the cache, loads the tables and opens the login.
 * A start ends with "login" or with the text of the dialog that stopped it, and retry() goes on
 * from that dialog. The device's folder outlives a start, so a second start() in a test is the
 * next run of the same installation. downloads() hands over the requests since its last call; a
 * bare call discards them.
 */
#include "assets/config.h"
#include "assets/net_load_data.h"
#include "boot/loading/loading_panel.h"
#include "boot/loading/running_dots.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/scripts/lua_manager.h"
#include "core/text/format_text.h"
#include "core/text/md5.h"
#include "core/text/preload_text.h"
#include "device/channel_agent.h"
#include "engine/base/log.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/client_state.h"
#include "social/voice/voice_controller.h"
#include "tests/boot/device_spy.h"
#include "tests/kit/program_start.h"
#include "ui/dialog/comm_tip_data.h"
#include "ui/panels/ui_manager.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using Trouble = sandbox::WebService::Trouble;

namespace {

constexpr const char* list = "/files/unpackServer.json";
constexpr const char* noFile = "(no file)";
constexpr const char* channelAgent = "com.orvel.channel.ChannelAgent";

struct Update : ProgramStart {
    // Changes to the package, the device's files or the service have to come before this if the
    // start is to meet them.
    Text start()
    {
        launch();
        return run();
    }
    // Copies the package into the device's folder, so that the test can change it.
    void useOwnPackage()
    {
        // The copy below goes to Device::packagePath(), so the new path must be set first.
        // Afterwards device.read and device.write reach the package under "package/".
        Device::setup().packagePath = device.path + "/package";
        std::filesystem::copy(package, Device::packagePath(),
                              std::filesystem::copy_options::recursive);
    }
    static Text retry()
    {
        pressButton();
        return run();
    }
    // Gives an empty text while the loading panel is missing or hidden. It goes through
    // Global::uiMsgReceive, so the program must have been launched.
    static Text lineOnScreen()
    {
        const auto panel = Global::uiMsgReceive->Windows->below<LoadingPanel>();
        return panel && panel->ActiveSelf() ? panel->ProgressTextAutoPoint->label->text() : "";
    }
};

TEST_F(Update, LeadsFromTheFirstFrameToTheLoginWithoutAnError)
{
    // The table is static, so entries from an earlier test could satisfy the check at the end
    // without this start having filled it.
    ClientState::mItemDesp2.clear();
    // While the answer is held back the program stays in this step, which gives time to read its
    // line on the screen.
    web.spoil("/init", Trouble::Stalls);
    launch();
    ASSERT_TRUE(until([&] { return !web.requests("/init").empty(); }));
    EXPECT_THAT(lineOnScreen(), HasSubstr(preloadText("Get_Version_Info")));
    EXPECT_THAT(web.requests("/init")[0].target,
                "/init?plat=1&pkg=1.0.0&asset=20261226000000&device=" + Device::id() +
                    "&os=android");

    web.mend();
    ASSERT_EQ(run(), "login");
    EXPECT_FALSE(UIManager::IsPanelDisplay("loadingpanel"));
    EXPECT_TRUE(Global::uiMsgReceive->mMainPanel);
    EXPECT_TRUE(ClientState::mItemDesp2.has(4001)) << "the lookups are made of the tables";
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(Update, DownloadsOnceAndLaterOnlyWhatChanged)
{
    publish("data/a.bytes", "first a");
    publish("data/b.bytes", "");
    // With false the file is in the list but isn't fetched at the start, so it is absent from the
    // downloads below.
    publish("data/on_demand.bytes", "later", false);
    ASSERT_EQ(start(), "login");
    EXPECT_THAT(downloads(), ElementsAre(list, "/files/data/a.bytes", "/files/data/b.bytes"));
    EXPECT_EQ(device.read("cache/data/a.bytes"), "first a");
    EXPECT_EQ(device.read("version.txt"), web.resourceVersion());

    // The stored version equals the announced one, so not even the list is requested.
    ASSERT_EQ(start(), "login");
    EXPECT_THAT(downloads(), IsEmpty());

    publish("data/b.bytes", "second b");
    ASSERT_EQ(start(), "login");
    EXPECT_THAT(downloads(), ElementsAre(list, "/files/data/b.bytes"));
    EXPECT_EQ(device.read("cache/data/b.bytes"), "second b");

    // The version still matches and the list on the device is used again. Only the file that is
    // gone is fetched.
    std::filesystem::remove(device.path + "/cache/data/a.bytes");
    ASSERT_EQ(start(), "login");
    EXPECT_THAT(downloads(), ElementsAre("/files/data/a.bytes")) << "a cleaner took it away";
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(Update, TellsHowMuchHasCome)
{
    publish("data/a.bytes", Text(1 << 20, 'a'));
    publish("data/b.bytes", Text(2 << 20, 'b'));
    // With b held back the count rests at the 1 << 20 bytes of a, which is 1.00 of 3.00 MB, until
    // the line has been seen.
    web.spoil("b.bytes", Trouble::Stalls);
    launch();
    EXPECT_TRUE(until([] { return lineOnScreen().ends_with("1.00 / 3.00 MB"); }));
}

TEST_F(Update, GoesOnAtTheNextStartWhereItWasCut)
{
    publish("data/b.bytes", "old b");
    ASSERT_EQ(start(), "login");
    const Text oldVersion = web.resourceVersion();

    for (const Text name : {"a", "b", "c"})
        publish("data/" + name + ".bytes", "new " + name + Text(5000, '.'));
    // Five cuts use up the five tries that a file gets in one round, so the start gives up and the
    // next one meets no more trouble.
    web.spoil("b.bytes", Trouble::Cut, 5);
    EXPECT_THAT(start(), HasSubstr("资源下载失败，请检查网络"));
    // A partial download must not replace the old file, and the old version must stay, or the next
    // start would take the update for complete.
    EXPECT_EQ(device.read("cache/data/b.bytes"), "old b");
    EXPECT_EQ(device.read("version.txt"), oldVersion);

    downloads();
    ASSERT_EQ(start(), "login");
    // a was finished before the cut and isn't fetched again. c had not been fetched when the start
    // gave up.
    EXPECT_THAT(downloads(), ElementsAre(list, "/files/data/b.bytes", "/files/data/c.bytes"));
    EXPECT_EQ(device.read("cache/data/b.bytes"), "new b" + Text(5000, '.'));
}

TEST_F(Update, TriesBothServersInTurnBeforeItAsksAndAgainAfterwards)
{
    publish("a.bytes", "content");
    // These are six spoiled answers. The first round uses five, alternating between /files and
    // /mirror, and then shows the dialog. After the button the sixth spoils /files once more, and
    // /mirror delivers the content.
    web.spoil("a.bytes", Trouble::WrongFile, 3);
    web.spoil("a.bytes", Trouble::Fails, 3);
    const Text first = "/files/a.bytes", second = "/mirror/a.bytes";
    ASSERT_THAT(start(), HasSubstr("资源下载失败，请检查网络"));
    EXPECT_THAT(downloads(), ElementsAre(list, first, second, first, second, first));
    EXPECT_EQ(device.read("cache/a.bytes"), noFile);

    EXPECT_EQ(retry(), "login");
    EXPECT_THAT(downloads(), ElementsAre(list, first, second));
    EXPECT_EQ(device.read("cache/a.bytes"), "content");
}

TEST_F(Update, FetchesTheNewFileWhereOneWasReplacedDuringTheDownload)
{
    publish("a.bytes", "a");
    publish("b.bytes", "old b");
    web.spoil("b.bytes", Trouble::Stalls);
    launch();
    ASSERT_TRUE(until([&] { return !web.requests("b.bytes").empty(); }));
    // The list that the program holds describes the old b, so no repetition with that list can
    // succeed. The retry has to fetch the list anew, and then needs only b, since a is already
    // there.
    publish("b.bytes", "new b");
    web.mend();
    ASSERT_THAT(run(), HasSubstr("资源下载失败，请检查网络"));
    downloads();
    EXPECT_EQ(retry(), "login");
    EXPECT_THAT(downloads(), ElementsAre(list, "/files/b.bytes"));
    EXPECT_EQ(device.read("cache/b.bytes"), "new b");
}

TEST_F(Update, AddsTheFinalSlashThatAnAddressLacks)
{
    publish("a.bytes", "content");
    web.spoil("a.bytes", Trouble::Fails);
    web.changeInit(replaceAll(R"({"param_list": {
        "update_url": "HOST/files", "update_url2": "HOST/mirror",
        "gm_issue_url": "HOST/support", "upload_url": "HOST/voice-"}})",
                              "HOST", web.url()));
    ASSERT_EQ(start(), "login");
    EXPECT_THAT(downloads(), ElementsAre(list, "/files/a.bytes", "/mirror/a.bytes"));
    EXPECT_EQ(config::gmActIssueUrl, web.url() + "/support/gm_issue");
    // upload_url is a prefix to which a name is joined, so "/voice-" must gain no slash, unlike
    // the other addresses.
    EXPECT_EQ(config::uploadUrl, web.url() + "/voice-");
}

TEST_F(Update, CountsAFileThatCannotBeWrittenAsNotDownloaded)
{
    publish("data/a.bytes", "content");
    const Text obstacle = device.write("cache/data", "a file in the place of the folder");
    ASSERT_THAT(start(), HasSubstr("资源下载失败，请检查网络"));
    // If the record named the file, later starts would take it for present and never fetch it.
    EXPECT_THAT(device.read("unpackCache.json"), Not(HasSubstr("a.bytes")));

    std::filesystem::remove(obstacle);
    EXPECT_EQ(retry(), "login");
    EXPECT_EQ(device.read("cache/data/a.bytes"), "content");
}

TEST_F(Update, StoresNoVersionWithoutItsList)
{
    // A folder that isn't empty has the list's name, so the list can't be stored. The start goes
    // on, but without a stored version, so that a later one doesn't rely on a list that isn't
    // there.
    std::filesystem::create_directories(device.path + "/unpackServer.json/in the way");
    ASSERT_EQ(start(), "login");
    EXPECT_EQ(device.read("version.txt"), noFile);
}

TEST_F(Update, FetchesNothingThatWouldLeaveTheCache)
{
    publish("../version.txt", "overwritten");
    // This path begins inside the cache, but cache/data/../../escaped is a file beside it, so a
    // look at its beginning would not be enough.
    publish("data/../../escaped", "outside");
    ASSERT_EQ(start(), "login");
    EXPECT_THAT(downloads(), ElementsAre(list));
    EXPECT_EQ(device.read("escaped"), noFile);
}

TEST_F(Update, SaysWhatWentWrongWithAnAnswerAndTriesAgain)
{
    const struct {
        const char* path;
        Trouble trouble;
        const char* text;
    } cases[] = {
        {"/init", Trouble::Fails, "Failed_To_Get_Server_List"},
        {"/init", Trouble::Cut, "Failed_To_Get_Server_List"},
        {"/init", Trouble::WrongFile, "Server_List_Data_Format_Error"},
        {list, Trouble::Fails, "Resource_File_Update_Failed"},
        {list, Trouble::WrongFile, "Resource_File_Update_Failed"},
    };
    for (const auto& [path, trouble, text] : cases) {
        SCOPED_TRACE(path + Text(" ") + text);
        // With the version of the previous case still stored, the list would not be requested and
        // the cases about it would meet no trouble.
        std::filesystem::remove(device.path + "/version.txt");
        // One spoiled answer is enough for the dialog, as the query and the list aren't repeated
        // unasked like the files are.
        web.spoil(path, trouble);
        const Text shown = start();
        ASSERT_EQ(shown, preloadText(text));
        EXPECT_EQ(retry(), "login");
    }
}

TEST_F(Update, ShowsTheComplaintOfTheService)
{
    web.answer("/init", "HttpError:停服维护中");
    EXPECT_EQ(start(), "停服维护中");
    // The text after "HttpError:" is shown as it came. The retry must query again to get the new
    // one, not repeat the old.
    web.answer("/init", "HttpError:即将开服");
    EXPECT_EQ(retry(), "即将开服");
}

TEST_F(Update, WhoStaysGetsBackTheDialogThatTheQuitQuestionCovered)
{
    web.answer("/init", "HttpError:停服维护中");
    ASSERT_EQ(start(), "停服维护中");
    // Two requests to quit must give one question. A second one on top would appear below in place
    // of the covered dialog.
    const auto quit = [] {
        Orvel::ChannelAgent::ChannelListener::onExit();
        Orvel::ChannelAgent::ChannelListener::onExit();
        frames();
    };
    quit();
    ASSERT_EQ(run(), "确定要离开游戏吗？") << "there are no tables yet";
    EXPECT_EQ(CommTipData::current()->Title, "退出游戏");
    EXPECT_EQ(read("LButton_btn") + read("RButton_btn"), "取消确定");
    dialog()->LButton_Click();
    EXPECT_EQ(run(), "停服维护中");

    quit();
    // This closes the covered dialog along with the question, so there is nothing left to bring
    // back.
    MsgDispatch::SendMsg(LocalMsgType::CLOSE_PUBCONFIRMWINDOWS, {}, true);
    frames();
    EXPECT_FALSE(dialog()) << "it was closed meanwhile";
}

TEST_F(Update, FetchesAMissingListWithoutTroublingThePlayer)
{
    web.changeInit(R"({"version_info": {"assets_info": {"version": "20261226000000"}}})");
    ASSERT_EQ(start(), "login") << "a new installation of the newest version";
    EXPECT_THAT(downloads(), ElementsAre(list));

    // A list cut off in the middle is treated like a missing one: it is fetched again although the
    // version matches, and the start after that finds it whole.
    device.write("unpackServer.json", "[{\"n\":");
    ASSERT_EQ(start(), "login");
    EXPECT_THAT(downloads(), ElementsAre(list));
    ASSERT_EQ(start(), "login");
    EXPECT_THAT(downloads(), IsEmpty());
}

TEST_F(Update, WaitsForTheExpansionFileAndThenReadsFromIt)
{
    const Text tables = "json/jsondb.assetbundle";
    useOwnPackage();
    device.write("obb/" + tables, device.read("package/and/" + tables));
    std::filesystem::remove(device.path + "/package/and/" + tables);
    const Text packageList = device.read("package/and/unpack.json");
    // The list of the expansion file is the package's original one and names the tables. The
    // package's own list must no longer name them, or they would be looked for where they have
    // been removed.
    device.write("package/and/obbunpack.json", packageList);
    device.write("package/and/unpack.json", replaceAll(packageList, tables, "another file"));

    const DeviceSpy channel(channelAgent, true);
    channel.answer("checkUseObb", true);
    channel.answer("getObbDecoPath", device.path + "/obb/");
    // Nothing has reported the expansion file as ready, so even after 20 frames no list of
    // packaged files may have been read.
    launch();
    for (int frame = 0; frame < 20; ++frame)
        App::step(0.02);
    EXPECT_THAT(AssetsManager::_instance()->StreamingAssetsDataDic.keys().view(), IsEmpty());

    GameSdkManager::_instance()->ObbCheckFinish("1");
    EXPECT_EQ(run(), "login");
    EXPECT_THAT(downloads(), ElementsAre(list));
    EXPECT_THAT(errors(), IsEmpty());
    // This is static and would send the next test to an expansion file that it doesn't have.
    GameConfigManager::isUseObb = false;
}

TEST_F(Update, GoesOnThoughTheChannelsRecordsAreDamaged)
{
    useOwnPackage();
    device.write("package/channelassets/assetsconfig.json", "[{");
    device.write("package/channelassets/pre_load_configuration.json", "[]");
    device.write("unpackCache.json", "{}");
    EXPECT_EQ(start(), "login");
    // One error for each file: the first is cut off, the other two are valid JSON with the wrong
    // outermost type, a list for an object and an object for a list.
    EXPECT_THAT(errors(), Contains(HasSubstr("解析文件失败")).Times(3));
}

TEST_F(Update, NamesNoHostInTheLog)
{
    useOwnPackage();  // The package makes this a demo build, which writes all lines into the log.
    device.write("package/channelassets/assetsconfig.json", R"([{"name":"BQ_DEMO","path":"1"}])");
    Text log;
    const Callback<Text, Text, LogType> collect = [&](const Text& line) { log += line + "\n"; };
    engine::Log::received().add(collect);

    publish("a.bytes", "content");
    // Nobody answers at this address.
    web.changeInit(R"({"param_list": {"update_url2": "http://127.0.0.1:1/"}})");
    // The first try fails at /files, the second finds nobody at the other address, and the third
    // gets the file from /files. Both failures are chances for an address to slip into the log.
    web.spoil("a.bytes", Trouble::Fails);
    EXPECT_EQ(start(), "login");
    web.changeInit(R"({"server_info": "no list"})");
    EXPECT_NE(start(), "login");

    // Lines that are still waiting must reach the collector before it is removed.
    engine::Log::deliver();
    engine::Log::received().remove(collect);
    GameConfigManager::SET_BQ_DEMO(false);
    // Shows that lines about addresses were collected at all. With an empty log the next check
    // would prove nothing.
    EXPECT_THAT(log, HasSubstr("服务器地址"));
    EXPECT_THAT(log, Not(HasSubstr("127.0.0.1")));
}

TEST_F(Update, LeavesItsRecordAndNoVoicesBehindWhenThePlayerQuits)
{
    const DeviceSpy channel(channelAgent, true);
    publish("data/vdm/map.vdm", "cells", false);
    ASSERT_EQ(start(), "login");
    bool hasCome = false;
    Global::netload->LoadMapVdm("map.vdm", [&] { hasCome = true; });
    ASSERT_TRUE(until([&] { return hasCome; }));
    device.write("cache/sound/voice.amr", "hello");
    VoiceController::record_download_list.add("voice.amr");
    // The file has been loaded, but the record on the disk doesn't name it yet, so its entry below
    // can only come from quitting.
    ASSERT_EQ(device.read("unpackCache.json"), "[]");

    App::quit();
    App::step(0.02);
    EXPECT_THAT(device.read("unpackCache.json"), HasSubstr("data/vdm/map.vdm"));
    EXPECT_EQ(channel.take("reportLogoutRole").size(), 1);
    EXPECT_EQ(device.read("cache/sound/voice.amr"), noFile);
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(Update, KeepsItsVersionWhenTheServiceAnnouncesNone)
{
    ASSERT_EQ(start(), "login");
    web.changeInit(R"({"param_list": {"switch_list": null}})");
    ASSERT_EQ(start(), "login");
    EXPECT_EQ(device.read("version.txt"), web.resourceVersion());
    EXPECT_EQ(config::assetsVersion, web.resourceVersion());
}

TEST_F(Update, FetchesWhatWasAnnouncedWhileUpdatesWereOff)
{
    // The digest is taken from the list as it is at the call, so files have to be published before
    // they are announced.
    const auto announce = [&](bool isOffered) {
        web.changeInit(fmt::format(R"({{"param_list": {{"switch_list": {{"update_assets": {}}}}},
                                        "version_info": {{"assets_info": {{"list_sha256": "{}"}}}}}})",
                                   isOffered, NewLuaManager::DigestOf(web.fileList())));
        EXPECT_EQ(start(), "login");
    };
    announce(true);
    const Text installed = web.resourceVersion();
    downloads();
    publish("data/a.bytes", "new");
    announce(false);
    // If this start had stored the new version, the next one would see no difference and never
    // fetch a.bytes.
    EXPECT_EQ(device.read("version.txt"), installed);
    EXPECT_THAT(downloads(), IsEmpty());

    announce(true);
    EXPECT_EQ(device.read("cache/data/a.bytes"), "new");

    publish("data/a.bytes", "newer");
    std::filesystem::remove(device.path + "/unpackServer.json");
    announce(false);
    // A missing list is fetched even with updates off. It is asked for by the service's version,
    // to which the announced digest belongs, not by the older installed one.
    EXPECT_EQ(web.requests(list).back().target, list + ("?" + web.resourceVersion()));
}

TEST_F(Update, FetchesAFileWithABlankInItsName)
{
    // A blank can't stand as it is in the address of a request, but the file in the cache must
    // keep it.
    publish("data/night scene.bytes", "dark");
    ASSERT_EQ(start(), "login");
    EXPECT_EQ(device.read("cache/data/night scene.bytes"), "dark");
}

TEST_F(Update, ComplaintOfALaterQueryRepeatsOnlyThatQuery)
{
    ASSERT_EQ(start(), "login");
    downloads();
    web.answer("/init", "HttpError:停服维护中");
    GameHttpManager::_instance()->Get_Http_InitInfoAgain();
    ASSERT_TRUE(until([] { return bool(dialog()); }));
    const size_t asked = web.requests("/init").size();
    pressButton();
    ASSERT_TRUE(until([] { return bool(dialog()); }));
    // Exactly one more query: the button must not set off a whole new start, and a second
    // complaint brings the dialog back.
    EXPECT_EQ(web.requests("/init").size(), asked + 1);

    web.answer("/init", "{}");
    int finished = 0;
    const EventHandler count(Callback<Value>([&] { ++finished; }));
    MsgDispatch::AddListener("GameHttpManager_UpdateFinish", count);
    pressButton();
    pass(2);
    // The handler holds a reference to finished, so it must go before that variable does.
    MsgDispatch::RemoveListener("GameHttpManager_UpdateFinish", count);
    EXPECT_EQ(finished, 0) << "the program has started already";
}

TEST_F(Update, LetsNoStoredVersionChangeTheQuery)
{
    // Put into the address as it is, this text would add a second "os" parameter. It has to arrive
    // as the value of "asset" alone, with its line break.
    device.write("version.txt", "7&os=ios\n");
    ASSERT_EQ(start(), "login");
    EXPECT_EQ(web.requests("/init")[0].values["asset"], "7&os=ios\n");
    EXPECT_EQ(web.requests("/init")[0].values["os"], "android");
}

TEST_F(Update, SendsThePlayerToANewerPackageAndGoesNoFurther)
{
    Text opened;
    Device::setup().openExternal = [&](const Text& url) { return opened = url, true; };
    web.changeInit(R"({"version_info": {"package_info":
        {"version": "1.0.1", "msg": "新版本来了", "url": "https://example.org/new"}}})");
    ASSERT_EQ(start(), "新版本来了");
    pressButton();
    EXPECT_EQ(opened, "https://example.org/new");
    // The program stays at this line after the button, without asking even for the list of files.
    EXPECT_TRUE(until([] { return lineOnScreen() == preloadText("Hard_Download_Update_Res"); }));
    EXPECT_THAT(downloads(), IsEmpty());

    web.changeInit(R"({"param_list": {"switch_list": {"update_package": false}}})");
    EXPECT_EQ(start(), "login");
}

TEST_F(Update, AsksBeforeItDownloadsWhileUnderReview)
{
    publish("a.bytes", Text(3 << 19, 'a'));
    web.changeInit(R"({"param_list": {"switch_list":
        {"audit_version": true, "audit_version_confirm": true}}})");
    // 3 << 19 bytes are 1.5 MB. The size comes from the list, which is why the list is fetched
    // before the question and the file only after it.
    ASSERT_THAT(start(), HasSubstr(" 1.5 MB"));
    EXPECT_THAT(downloads(), ElementsAre(list));
    EXPECT_EQ(retry(), "login");
    EXPECT_THAT(downloads(), ElementsAre("/files/a.bytes"));
}

TEST_F(Update, ReplacesDamagedTablesAtTheNextStart)
{
    // These are the rows of the package. But the bundle has one more field, which nobody knows, so
    // its digest differs and it is downloaded.
    Bytes tables = readFile(package + "/and/json/jsondb.assetbundle").value();
    tables.insert(tables.end(), {0x78, 0x01});
    web.publish("json/jsondb.assetbundle", tables);
    ASSERT_EQ(start(), "login");

    // The damaged copy stops this start with a message. The next one fetches that file alone,
    // without the list, because the version still matches.
    device.write("cache/json/jsondb.assetbundle", "what a failing disk has left");
    const Text shown = start();
    ASSERT_EQ(shown, preloadText("Config_Error"));
    downloads();
    EXPECT_EQ(start(), "login");
    EXPECT_THAT(downloads(), ElementsAre("/files/json/jsondb.assetbundle"));
}

TEST_F(Update, OpensTheLoginThoughADependencyIsMissing)
{
    // The file isn't part of the start's downloads, and its content can't be read as a bundle.
    // Neither may keep the login from opening.
    publish("ab/common_dependency.assetbundle", "no bundle", false);
    EXPECT_EQ(start(), "login");
}

struct Patch : Update {
    // Returns whether the patch has run by the time the login opens.
    bool runs(const Text& code, const Text& announced)
    {
        publish("patch/patch_p1.lua.txt", code);
        // The service announces the digest of this text, not of the published code, so a test
        // passes two different texts to have the patch refused.
        Text digest = NewLuaManager::DigestOf(announced);
        // Some tools write digests in capitals.
        std::ranges::transform(digest, digest.begin(), ::toupper);
        web.changeInit(R"({"version_info": {"assets_info": {"patch_sha256": ")" + digest + "\"}}}");
        EXPECT_EQ(start(), "login");
        // The patch leaves its trace in Global::serverkey. The exchange clears it, so that the
        // next call doesn't see the trace of this one.
        return std::exchange(Global::serverkey, "") == "patched";
    }
    // The blank at the end lets a test append more Lua to it.
    const Text mark = "client.Global.serverkey = 'patched' ";
};

TEST_F(Patch, RunsOnlyWhenTheServiceVouchesForIt)
{
    EXPECT_TRUE(runs(mark, mark));
    // The added comment changes only the digest. Had this code run, it would have left its mark as
    // before.
    EXPECT_FALSE(runs(mark + "-- changed on the way", mark));
    EXPECT_THAT(errors(), Contains(HasSubstr("isn't the one that the service announced")));

    // The client takes this address for any other host, which it reaches without encryption.
    Device::setup().channel.initUrl = replaceAll(web.url(), "127.0.0.1", "127.1") + "/init";
    // Code and digest agree as in the first call. Only the way the digest reached the client has
    // changed, and that alone is enough to refuse the patch.
    EXPECT_FALSE(runs(mark, mark));
    EXPECT_THAT(errors(), Contains(HasSubstr("over HTTPS")));
}

TEST_F(Patch, OfThePackageNeedsNobodyToVouchForIt)
{
    const Text path = "patch/patch_p1.lua.txt";
    useOwnPackage();
    device.write("package/and/" + path, mark);
    // The package's list holds the digest of an empty patch file. It has to be exchanged along
    // with the file, so that the list describes the new content.
    device.write("package/and/unpack.json",
                 replaceAll(device.read("package/and/unpack.json"), md5(""), md5(mark)));
    // The service publishes the same content as the package, so nothing but the list is
    // downloaded, and the digest of "another patch" doesn't matter.
    EXPECT_TRUE(runs(mark, "another patch"));
    EXPECT_THAT(downloads(), ElementsAre(list));
    // Now the content differs and is downloaded, so the announced digest counts. The package's
    // patch doesn't step in either, as it would have left the mark.
    EXPECT_FALSE(runs(mark + "-- a download", "another patch"));
}

TEST_F(Patch, CanKeepFilesOfItsOwn)
{
    // The mark is set in the last line, so a failing assert or an error from the second DeleteFile
    // of the same path would keep it from being set.
    const Text code = R"(
        local files = client.InterSource.NetLoaderMaster()
        local path = client.GameConfigManager.APP_PATH_D .. 'notes/first'
        assert(files:RemoveFileHead(files:AddFileHead(path)) == path)
        files:SaveFile(path, files:String2Byte('你好'))
        assert(files:FileExists(path) and files:Byte2String(files:GetFileByte(path)) == '你好')
        files:DeleteFile(path)
        files:DeleteFile(path)
        assert(not files:FileExists(path) and files:GetFileByte(path) == nil)
    )" + mark;
    EXPECT_TRUE(runs(code, code));
}

TEST_F(Patch, ThatFailsDoesNotStopTheStart)
{
    // The mark comes before the error, which shows that the patch really ran up to that point.
    const Text code = mark + "error('a slip of the pen')";
    EXPECT_TRUE(runs(code, code));
    EXPECT_THAT(errors(), Contains(HasSubstr("a slip of the pen")));
}

TEST_F(Update, EndsTheProgramWhenTheAccountsServerWantsOtherVersions)
{
    ASSERT_EQ(start(), "login");
    GameHttpManager& manager = *GameHttpManager::_instance();
    EXPECT_FALSE(manager.CheckResVersionUpdateByVerifyLogin(""));
    EXPECT_FALSE(manager.CheckResVersionUpdateByVerifyLogin(web.resourceVersion()));
    // The installed package is 1.0.0. An equal, an older, an empty and an unreadable version all
    // let the player stay.
    for (const char* notNewer : {"", "1.0.0", "0.9.9", "beta"})
        EXPECT_FALSE(manager.CheckApkVersionUpdateByVerifyLogin(notNewer)) << notNewer;

    EXPECT_TRUE(manager.CheckApkVersionUpdateByVerifyLogin("1.0.1"));
    EXPECT_THAT(run(), HasSubstr("请退出后下载安装"));
    // For resources a different version is enough, even an earlier one, whereas the package must
    // be older than the one asked for.
    EXPECT_TRUE(manager.CheckResVersionUpdateByVerifyLogin("an earlier one"));
    EXPECT_EQ(run(), preloadText("Download_Res"));
    pressButton();
    EXPECT_FALSE(Global::uiMsgReceive) << "the scene has ended";
}

}
