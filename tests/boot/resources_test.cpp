/*
 * Loads resources through the real loader from a resource server on loopback and checks where they
 * come from, what is saved and what is recorded. A test publishes a file on the server and in the
 * client's list, whose digest decides whether a copy is current; load() then asks for the bundle
 * and steps the program until an answer comes. Damaged downloads, full disks and odd paths are
 * tried along the way. The last test looks up JSON tables in memory and needs no server.
 */
#include "assets/loader/bq_json_loader.h"
#include "boot/update/game_http_manager.h"
#include "core/text/json.h"
#include "tests/boot/resource_server.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Resources : ResourceServer {
    static constexpr char path[] = "ab/note.assetbundle";
    static constexpr char cached[] = "cache/ab/note.assetbundle";

    // Loads the bundle "note" and returns its text, or "failed".
    Text load()
    {
        // Empty stands for "no answer yet", so the bundles of these tests need a text that isn't
        // empty. The callbacks write here by reference, which is why load() has to wait for one of
        // them.
        Text answer;
        Global::netload->LoadGameAsset(
            "note", [&](const Value& note) { answer = note.to<Ref<TextAsset>>()->text(); }, {}, {},
            false, true, InterSource::StaticData::SourceLoderType::BQASSET,
            [&] { answer = "failed"; });
        // If no answer comes in time, the assertion leaves only runUntil, and load() returns an
        // empty text.
        runUntil([&] { return !answer.empty(); });
        return answer;
    }
    static AssetsManager::FileList listed(const Text& json)
    {
        return UnpackAssetsData::ParseList(json);
    }
};

TEST_F(Resources, AreDownloadedOnFirstUseAndThenFoundInTheCacheOfTheirVersion)
{
    AssetsManager::SetAssetsCacheDir("20240101120007");
    const auto entry = publish(path, bundleOf("new"));
    EXPECT_EQ(load(), "new");
    EXPECT_THAT(written(), ElementsAre("cache7/ab/note.assetbundle"));

    App::setPause(true);  // writes the record, which the next start reads
    App::setPause(false);
    // Forgetting the list in memory and reading the saved one stands in for a restart.
    assets.ClearLocalUnpackAssetsDic();
    assets.AddLocalUnpackAssetsDic(listed(package.folder.read("unpackCache.json")));
    EXPECT_EQ(load(), "new");
    // Two loads but one request: the second found its file through the record that was read back.
    ASSERT_EQ(server.requests().size(), 1);
    // The digest is the address's query, so a changed file is asked for under a new address.
    EXPECT_EQ(server.requests()[0].target, "/files/ab/note.assetbundle?" + entry->m);
    // The folder is set for the whole process, so it is set back for the tests that follow.
    AssetsManager::SetAssetsCacheDir("");
}

TEST_F(Resources, StayAsTheyWereWhenADownloadGoesWrong)
{
    const auto old = publish(path, bundleOf("old"));
    ASSERT_EQ(load(), "old");
    // Each case spoils one thing after the new version was published: the answer is what load()
    // gives, and the message has to be in the log. The first case changes the file on the server
    // alone, so the digest in the client's list no longer fits it.
    const struct {
        std::function<void()> spoil;
        const char *answer, *message;
    } cases[] = {
        {[&] { server.publish(path, bundleOf("forged")); }, "failed", "wrong digest"},
        {[&] { server.spoil(path, Trouble::WrongFile, 5); }, "failed", "wrong digest"},
        {[&] { server.spoil(path, Trouble::Cut, 5); }, "failed", "can't load"},
        {[&] { server.spoil(path, Trouble::Fails, 5); }, "failed", "answered with 500"},
        // On a full disk nothing is saved, but the player gets what has come.
        {[&] { symlink("/dev/full", (package.folder.path + "/" + cached + ".new").c_str()); },
         "new", "can't write"},
    };
    for (const auto& [spoil, answer, message] : cases) {
        SCOPED_TRACE(message);
        log.clear();
        // Published anew in each round, because an earlier case may have left other content on the
        // server.
        publish(path, bundleOf("new"));
        spoil();
        EXPECT_EQ(load(), answer);
        EXPECT_THAT(log, HasSubstr(message));
        EXPECT_THAT(log, testing::Not(HasSubstr("127.0.0.1")));
        // A download is written beside the old file under the ending ".new". Neither that file nor
        // the link to the full device may be left, or the next save would meet it.
        EXPECT_THAT(written(), ElementsAre(cached));
        EXPECT_EQ(package.folder.read(cached), asText(bundleOf("old")));
        // The record must still be the old entry itself. With the new one, the old file would pass
        // for current and never be replaced.
        EXPECT_EQ(assets.LocalUnpackAssetsDataDic.at(path), old);
    }
    // The old record's digest differs from the list's, so this load asks the server again and now
    // replaces the file.
    EXPECT_EQ(load(), "new");
    EXPECT_EQ(package.folder.read(cached), asText(bundleOf("new")));
}

TEST_F(Resources, LoadWithoutACacheWhereItsFolderCannotBeMade)
{
    package.folder.write("cache", "a file in its place");
    publish(path, bundleOf("new"));
    EXPECT_EQ(load(), "new");
    // Without a saved file there must be no record either, as it would lead the next load to a
    // copy that doesn't exist.
    EXPECT_TRUE(assets.LocalUnpackAssetsDataDic.empty());
}

TEST_F(Resources, AreFetchedAgainOnceTheirSavedCopyWasFoundDamaged)
{
    publish(path, bundleOf("new"));
    load();
    package.folder.write(cached, asText(bundleOf("wen")));
    // The record still fits the list, so this load takes the saved copy and fails on it. That
    // failure makes the next load go to the server.
    EXPECT_EQ(load(), "failed");
    EXPECT_EQ(load(), "new");
}

TEST_F(Resources, ComeAtOnceWhenTheirDownloadWasKept)
{
    publish(path, bundleOf("new"));
    int answers = 0;
    const auto ask = [&] {
        return Global::netload->LoadGameAsset("note", [&] { ++answers; }, {}, "tag");
    };
    // False means that the answer comes later. The second call returns true and has already run
    // its callback, with no frame between.
    EXPECT_FALSE(ask());
    runUntil([&] { return answers == 1; });
    EXPECT_TRUE(ask());
    EXPECT_EQ(answers, 2);
}

TEST_F(Resources, NeverLeaveTheStartWaitingForADependency)
{
    package.add("good", {});
    package.addFile("ab/damaged.assetbundle", "");
    std::vector<bool> answers;
    // "unknown" is in no list, and the file of "damaged" is empty. "good" comes twice because a
    // bundle that is already loaded has to answer as well.
    for (const Text name : {"unknown", "good", "damaged", "good"}) {
        Global::netload->LoadABDependencyPre("ab/" + name + ".assetbundle",
                                             [&](bool came) { answers.push_back(came); });
        TestPackage::load();
    }
    EXPECT_THAT(answers, ElementsAre(false, true, false, true));
}

TEST_F(Resources, AreReadFromWhereTheirNewestVersionLies)
{
    const Text root = package.folder.path + "/", obb = "/obb/";
    // Only addresses are compared, so the folder needn't exist.
    const Text obbBefore = std::exchange(GameConfigManager::OBB_PLATFORM_PATH_D, obb);
    package.folder.write("cache/x", "");
    const Text inPackage = root + "and/x", inObb = "file:///" + obb + "x",
               inCache = "file:///" + root + "cache/x", onServer = config::assetsURL + "x?2";
    // The package is looked at first, and the OBB only if the package doesn't list the file. That
    // copy is taken if its digest is the server's or the server lists none; otherwise a cached
    // copy with the server's digest, and at last the server. So 2, 1, 2, 1 leads to the server
    // although the OBB has 2, and a file that only the cache lists has no place.
    const struct {
        Text server, package, obb, cache;  // the file's digest in each of the four lists
        Text place;
    } cases[] = {
        {"2", "2", "2", "2", inPackage}, {"2", "", "2", "2", inObb},
        {"2", "1", "2", "2", inCache},   {"2", "1", "2", "1", onServer},
        {"2", "", "1", "", onServer},    {"", "1", "2", "2", inPackage},
        {"", "", "1", "2", inObb},       {"", "", "", "2", ""},
    };
    const auto list = [](const Map<Text, Ref<UnpackAssetsData>>& files, const Text& digest) {
        // An empty digest leaves the file out of the list, which differs from listing it with an
        // old one.
        files.clear();
        if (!digest.empty())
            files.set("x", listed(R"([{"p": "x", "a": null, "m": ")" + digest + "\"}]")[0]);
    };
    Text place;
    bool isSave = false;
    for (const auto& one : cases) {
        list(assets.ServerUnpackAssetsDataDic, one.server);
        list(assets.StreamingAssetsDataDic, one.package);
        list(assets.ObbUnpackAssetsDataDic, one.obb);
        list(assets.LocalUnpackAssetsDataDic, one.cache);
        EXPECT_EQ(bool(assets.CheckAssetUrl("x", place, isSave)), !one.place.empty());
        EXPECT_EQ(place, one.place);
        EXPECT_EQ(assets.UrlOf("x"), place);
        // Only what comes from the server is to be saved.
        EXPECT_EQ(isSave, place == onServer);
    }
    // Of two entries with the same path the later one counts, and its alias is the name that the
    // file has in the package.
    assets.AddStreamingAssetsUnpackAssetsDic(listed(R"([{"p": "x"}, {"p": "x", "a": "alias"}])"));
    assets.CheckAssetUrl("x", place, isSave);
    EXPECT_EQ(place, root + "and/alias");
    GameConfigManager::OBB_PLATFORM_PATH_D = obbBefore;
}

TEST_F(Resources, HaveNoPathsThatLeaveTheirFolder)
{
    package.folder.write("cache/other", "");
    package.folder.write("secret", "");
    // Each entry but the last is turned down: a step upwards, an absolute path, a backslash, no
    // path, a null character, and an alias that leads out. Two dots inside a name are no step
    // upwards, so the last one stays.
    const auto entries = listed(R"([{"p": "../secret"}, {"p": "/etc/passwd"}, {"p": "a\\b"}, {},
        {"p": "a\u0000b"}, {"p": "x", "a": "../y"}, {"p": "ab/fine..name"}])");
    assets.AddServerUnpackAssetsDic(entries);
    EXPECT_EQ(writeJson(assets.ServerUnpackAssetsDataDic.keys()), R"(["ab/fine..name"])");
    // Deleting gets the same list. Seen from the cache folder, "../secret" is the file written
    // above, and it has to survive.
    assets.DeleteUnnecessaryAssets(entries);
    EXPECT_THAT(written(), ElementsAre("cache/other", "secret"));
}

TEST_F(Resources, HaveACacheFolderThatTheirVersionNumbers)
{
    // The 13th and 14th characters give the number, without a leading zero: "07" in the second
    // version makes cache7, and its 15th character is ignored. Zero, letters, and versions of 13
    // or 16 characters lead to the plain folder.
    const std::pair<Text, Text> cases[] = {
        {"20240101120012", "cache12/"}, {"202401011200079", "cache7/"},
        {"20240101120000", "cache/"},   {"2024010112000777", "cache/"},
        {"2024010112007", "cache/"},    {"202401011200xy", "cache/"},
    };
    for (const auto& [version, folder] : cases) {
        AssetsManager::SetAssetsCacheDir(version);
        EXPECT_EQ(loader.SavePath(), package.folder.path + "/" + folder) << version;
    }
}

TEST_F(Resources, AreRecordedOnMapEntriesEveryThreeMinutesAtMost)
{
    const auto enterMapAfter = [&](int seconds) {
        // Four steps of a quarter second make a second, and as 0.25 is exact in binary, no
        // rounding shifts the limit.
        for (int i = 0; i < seconds * 4; ++i)
            App::step(0.25);
        assets.SaveCacheByTime();
        return package.folder.read("unpackCache.json");
    };
    EXPECT_EQ(enterMapAfter(0), "[]");
    assets.SetLocalUnpackAssetsData(listed(R"([{"s": 9, "p": "x", "m": "1", "f": 1}])")[0]);
    // 179 seconds are too few, so the file keeps its old content. The try must not start the time
    // anew either: two seconds later, at 181, the record is written.
    EXPECT_EQ(enterMapAfter(179), "[]");
    EXPECT_EQ(enterMapAfter(2), R"([{"n":"","m":"1","p":"x","a":"","f":1,"s":9}])");
}

TEST_F(Resources, ShowTheirSizeInTheUnitOfTheWholeOrInPercent)
{
    EXPECT_EQ(assets.ConvertToFileSizeString(512, 1000), "512 / 1000 B");
    // The whole chooses the unit for both numbers. 2048 makes it KB, where 1536 bytes are 1.5 and
    // lose their fraction; MB keeps two decimals.
    EXPECT_EQ(assets.ConvertToFileSizeString(1536, 2048), "1 / 2 KB");
    EXPECT_EQ(assets.ConvertToFileSizeString(524288, 1048576), "0.50 / 1.00 MB");

    const auto driver = GameHttpManager::_instance();
    driver->switch_listJson =
        parseJson(R"({"audit_version": true, "audit_version_percent": true})");
    EXPECT_EQ(assets.ConvertToFileSizeString(2, 3), "67%");
    // A whole of 0 must give a text too, not a division by zero.
    EXPECT_EQ(assets.ConvertToFileSizeString(0, 0), "0%");
    // The switches belong to this instance and go with it, so later tests see sizes again.
    destroyNow(driver->node());
}

TEST(JsonTables, AreFoundByTheEndOfTheirPath)
{
    // A row that is a text and not an object has to come out as null.
    BQJsonUtil::otherJson.set("maps", {{"7", parseJson(R"({"size": 64})")}, {"8", "no row"}});
    const auto load = [](const Text& path) {
        // This text would stay if the callback weren't run before BeginLoadJson returns.
        Text table = "no answer";
        const auto param = make<BQJsonLoader::InitParam>();
        param->resourcesPath = path;
        param->loadJsonDone = [&](const Value& result) { table = writeJson(result); };
        make<BQJsonLoader>()->BeginLoadJson(param);
        return table;
    };
    EXPECT_EQ(load("Json/more/maps"), R"({"7":{"size":64},"8":null})");
    // The part after the last slash names the table. Here it is empty, so nothing is found, just
    // as for a table that doesn't exist.
    EXPECT_EQ(load("Json/maps/"), "null");
    EXPECT_EQ(load("Json/items"), "null");
    BQJsonUtil::otherJson.clear();
}

}
