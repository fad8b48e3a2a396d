/*
 * Checks the loader against a local web server and a temporary package folder: order of answers,
 * sharing of fetches, kept results, retries, clearing, pausing and the cache on disk. The fixture
 * builds requests whose callbacks write down a name and a result, and the tests then step the
 * application until the answers they need have come. Server trouble is arranged before a request
 * is made, so that the loader meets it on its first try. The last part is built only with
 * AddressSanitizer, whose runtime reports allocations, and limits the memory that large files
 * take.
 */
#include "assets/loader/game_kiln_web_request.h"
#include "tests/boot/resource_server.h"

#include <httplib.h>

using BrindleEngine::Loader;
using BrindleEngine::LoadInfo;
using BrindleEngine::WWWEnum;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Requests made by request() fill both lists together, so equal positions belong to the same
// answer. A test that sets a Callback of its own bypasses this.
struct Loading : ResourceServer {
    // The names of the answered requests, with "!" behind those that failed.
    std::vector<Text> heard;
    std::vector<Value> results;

    // Nothing is loaded yet: the caller may still change the request before handing it to the
    // loader. Category 3 is the queue that most tests share.
    Ref<LoadInfo> request(const Text& name, const Text& url, WWWEnum type = WWWEnum::TEXT,
                          int category = 3)
    {
        const auto info = make<LoadInfo>(url, type, category);
        info->Callback = [this, name](const Value& result) {
            heard.push_back(result ? name : name + "!");
            results.push_back(result);
        };
        return info;
    }
    // Takes the flag as a pointer to member, so that one helper can set any switch of a request
    // and pass the same object on.
    Ref<LoadInfo> with(bool LoadInfo::* flag, const Ref<LoadInfo>& info)
    {
        (*info).*flag = true;
        return info;
    }
    // The content of the file is its own name, so a result tells which file it came from.
    Text file(const Text& name) { return package.folder.write("and/" + name, name); }
    Text remote(const Text& name, const Bytes& content = {'x'})
    {
        server.publish(name, content);
        return config::assetsURL + name;
    }
    Value load(const Ref<LoadInfo>& info)
    {
        // Counted before Load(), since an urgent request may be answered within that call. The
        // wait ends with the next answer, whoever asked for it, so a test with several open
        // requests has to wait for the right one itself.
        const size_t before = results.size();
        loader.Load(info);
        runUntil([&] { return results.size() > before; });
        return results.back();
    }
    // Begins a download that hangs until the server is mended, and returns its address.
    Text stalled(const Text& name)
    {
        server.spoil(name, Trouble::Stalls);
        const Text url = remote(name);
        loader.Load(request(name, url));
        // Once the server has seen the request, the download is surely under way and not merely
        // queued.
        runUntil([&] { return !server.requests(name).empty(); });
        return url;
    }
};

TEST_F(Loading, ServesLocalFilesInTheNextFrameAndUrgentOnesFirst)
{
    const auto first = request("a", file("a"));
    // The first callback asks for another file and then fails. Neither may keep the others from
    // their answers, and the new request is still served in this frame, after all the rest.
    first->Callback = [&] {
        heard.push_back("a");
        loader.Load(request("asked by a", Loader::FileUrl(file("e"))));
        throw Fault("a broken panel");
    };
    for (const auto& info :
         {first, request("a again", file("a")), request("b", file("b")), request("empty", ""),
          request("missing", "/no/such/file"), request("c", file("c")),
          with(&LoadInfo::InsertQueue, request("urgent", file("d"))),
          with(&LoadInfo::InsertQueue, request("c urgently", file("c")))})
        loader.Load(info);
    // Load() only queues these requests; no callback runs inside it.
    EXPECT_THAT(heard, IsEmpty());

    App::step(0.02);
    // The last urgent request goes first. It also pulls forward the ordinary request for the same
    // file, and those who share a file are answered in the order they asked: "c" before "c
    // urgently".
    EXPECT_THAT(heard, ElementsAre("c", "c urgently", "urgent", "a", "a again", "b", "empty!",
                                   "missing!", "asked by a"));
    EXPECT_EQ(results.back(), Value("e"));
}

TEST_F(Loading, EndsTheFrameThoughAFailedLoadIsAskedForAgainAndAgain)
{
    int tries = 0;
    const auto info = request("", "");
    info->Callback = [&] {
        // Each failure asks again at once, so a frame that worked until its queue was empty would
        // reach 1000 tries. The limit lets the test fail instead of hanging.
        if (++tries < 1000)
            loader.Load(info);
    };
    loader.Load(info);
    App::step(0.02);
    EXPECT_THAT(tries, testing::AllOf(testing::Gt(0), testing::Lt(1000)));
    // The loader may still hold the request, whose callback refers to locals of this test.
    info->Callback = {};
}

TEST_F(Loading, FetchesOnceForAllWhoAskAndAreStillThere)
{
    const Text url = remote("ab/x", bundleOf("x"));
    const Ref<Node> panel = Node::create("closed meanwhile");
    const auto orphan = request("orphan", url, WWWEnum::MAIN_ASSET);
    // The request belongs to this node. Once the node is destroyed, its callback must stay silent,
    // though the fetch goes on for the others.
    orphan->Param = panel;
    loader.Load(request("first", url, WWWEnum::MAIN_ASSET));
    loader.Load(orphan);
    destroyNow(panel);
    // Neither the doubled slash nor the other category makes this a different file, so the server
    // is asked only once.
    load(request("other category", config::assetsURL + "ab//x", WWWEnum::MAIN_ASSET, 7));

    EXPECT_THAT(heard, ElementsAre("first", "other category"));
    EXPECT_EQ(results[0], results[1]);
    EXPECT_EQ(server.requests().size(), 1);
}

TEST_F(Loading, KeepsTaggedResultsUntilTheyAreReleased)
{
    const auto keep = [&](const Text& name, const Text& tag, bool forGood) {
        const auto info = request(name, file(name));
        info->ManageTag = tag;
        info->DontDestroy = forGood;
        load(info);
    };
    const auto kept = [&] {
        Text names;
        // Load() returns something only for a result that is kept. The other probes are merely
        // queued, and clearing the queues keeps them from loading anything.
        for (const Text name : {"a", "b", "c", "d"})
            names += loader.Load(request(name, file(name))) ? name : "";
        loader.ClearAllQueues();
        return names;
    };
    keep("a", "map", false);
    keep("b", "map", true);
    keep("c", "panel", false);
    keep("d", "", true);
    heard.clear();
    // "d" is missing: without a tag a result is not kept, even with DontDestroy.
    EXPECT_EQ(kept(), "abc");
    loader.Load(with(&LoadInfo::DownloadNow, request("at once", file("a"))));
    // The kept text does not serve a request for bytes of the same file, so this one is not
    // answered at once.
    loader.Load(with(&LoadInfo::DownloadNow, request("other kind", file("a"), WWWEnum::BYTES)));
    EXPECT_THAT(heard, ElementsAre("at once"));

    // Without force, "b" survives both clearings because of DontDestroy; only the call with true
    // removes it.
    loader.ClearManagedByTag("map", false);
    EXPECT_EQ(kept(), "bc");
    loader.ClearAllManaged(false);
    EXPECT_EQ(kept(), "b");
    loader.ClearAllManaged(true);
    EXPECT_EQ(kept(), "");
}

TEST_F(Loading, GoesOnBesideASlowDownload)
{
    load(with(&LoadInfo::IsSaveFile, request("saved", remote("saved"))));
    // From here on category 3 has a download that hangs. Local files, saved copies, other
    // categories and urgent downloads have to get past it.
    stalled("slow");
    load(request("local", file("local")));
    load(request("saved copy", remote("saved")));
    load(request("other category", remote("other"), WWWEnum::TEXT, 4));
    load(with(&LoadInfo::DownloadNow, request("now", remote("now"))));
    server.mend();
    runUntil([&] { return heard.size() == 6; });
    EXPECT_THAT(heard,
                ElementsAre("saved", "local", "saved copy", "other category", "now", "slow"));
    // The second request was served from the saved file.
    EXPECT_EQ(server.requests("saved").size(), 1);
}

TEST_F(Loading, TriesResourcesAgainOnBothServersInTurn)
{
    config::assetsURL2 = server.url() + "/mirror/";
    // The loader learns of the second address only through this call.
    GameConfigManager::SetServerPath();
    const auto tries = [&](const Text& name, int failures, int triesLeft) {
        server.spoil(name, Trouble::Fails, failures);
        const auto info = request(name, remote(name));
        info->TriesLeft = triesLeft;
        load(info);
        Text servers;
        for (const auto& request : server.requests(name))
            servers += request.path.starts_with("/mirror/") ? "2" : "1";
        return servers;
    };
    // Three failures use up servers 1, 2 and 1, and the fourth try succeeds on 2. Four tries left
    // mean five requests in all, hence "12121" for the lost file; with none left, a single failure
    // is final.
    EXPECT_EQ(tries("resource", 3, 4), "1212");
    EXPECT_EQ(tries("lost", 9, 4), "12121");
    EXPECT_EQ(tries("query", 1, 0), "1");
    EXPECT_THAT(heard, ElementsAre("resource", "lost!", "query!"));
    // The setting is global and would reach the tests that follow.
    config::assetsURL2.clear();
}

TEST_F(Loading, AnswersOnlyThoseWhoSurviveAClearingAndThoseAfterIt)
{
    const auto survivor = [&](const Text& name, const Text& url) {
        loader.Load(with(&LoadInfo::ClearStillCallback, request(name, url)));
    };
    const Text slow = stalled("slow");
    loader.Load(request("waits for slow", slow));
    survivor("survives with slow", slow);
    survivor("1", remote("1"));
    survivor("2", remote("2"));
    loader.Load(request("dropped", remote("3")));
    survivor("waits for dropped", remote("3"));
    survivor("waits too", remote("3"));

    // Drops the requests without ClearStillCallback, also where they share a file with a survivor.
    // The download under way goes on for "survives with slow", and "later" can still join it.
    loader.ClearQueue(3);
    loader.Load(request("later", slow));
    server.mend();
    load(request("last", remote("4")));
    // The load() above already returns at the first answer of any request, so the end needs a wait
    // of its own.
    runUntil([&] { return heard.back() == "last"; });
    // Among the survivors 2 comes before 1, and file 3, whose first asker was dropped, comes after
    // both. Those who wait for the same file keep their order.
    EXPECT_THAT(heard, ElementsAre("survives with slow", "later", "2", "1", "waits for dropped",
                                   "waits too", "last"));
}

TEST_F(Loading, DropsTheFetchUnderWayInAPauseAndThenGoesOn)
{
    stalled("slow");
    // The pause gives up the hanging download, and its request is never answered. The server is
    // not mended in this test, so "next" can only arrive if nothing waits for the old download any
    // more.
    loader.SetQueuePauseState(3, true);
    loader.Load(request("next", remote("next")));
    TestPackage::load();
    EXPECT_THAT(server.requests("next"), IsEmpty());
    loader.SetQueuePauseState(3, false);
    runUntil([&] { return !heard.empty(); });
    EXPECT_THAT(heard, ElementsAre("next"));
}

TEST_F(Loading, SavesAScrambledBundleAsItCameAndOpensItAgain)
{
    const Text content(1000, 'c');
    Bytes scrambled = bundleOf(content);
    Loader::EncryptDataNoAlloc(scrambled);
    // If scrambling changed nothing, the rest of the test would prove nothing.
    ASSERT_NE(scrambled, bundleOf(content));
    Device::setup().network = [] { return Network::Carrier; };
    const Text url = remote("ab/s", scrambled);

    // The first round downloads and saves, the second opens the saved file. That file stays
    // scrambled both times, so unscrambling has to happen on each opening.
    for (int i = 0; i < 2; ++i) {
        const Value note = load(with(&LoadInfo::IsSaveFile, request("", url, WWWEnum::MAIN_ASSET)));
        EXPECT_EQ(note.to<Ref<TextAsset>>()->text(), content);
        EXPECT_EQ(package.folder.read("cache/ab/s"), asText(scrambled));
    }
    EXPECT_EQ(server.requests().size(), 1);
    // Bytes are not opened as a bundle, so here the flag asks for the unscrambling.
    const Value bytes = load(with(&LoadInfo::NeedDecode, request("", url, WWWEnum::BYTES)));
    EXPECT_EQ(bytes.to<Ref<Stream>>()->bytes, bundleOf(content));
}

TEST_F(Loading, SavesNothingThatDoesNotOpenEvenWithoutADigest)
{
    Bytes half = bundleOf(Text(100, 'x'));
    half.resize(60);
    const Bytes portal{'<', 'h', 't', 'm', 'l', '>'};
    // A web page in place of the file, a bundle cut off at 60 bytes, one too short for any header,
    // and an empty one: each has to fail and leave no file behind.
    const std::pair<WWWEnum, Bytes> cases[] = {
        {WWWEnum::MAIN_ASSET, portal},     {WWWEnum::MAIN_ASSET, half},
        {WWWEnum::MAIN_ASSET, {'A', 's'}}, {WWWEnum::ASSETBUNDLE, {}},
        {WWWEnum::TEXTURE, portal},
    };
    for (const Network network : {Network::Local, Network::Carrier})
        for (const auto& [type, body] : cases) {
            Device::setup().network = [=] { return network; };
            EXPECT_FALSE(load(with(&LoadInfo::IsSaveFile, request("", remote("x", body), type))));
            EXPECT_THAT(written(), IsEmpty());
        }
}

TEST_F(Loading, NeitherWritesNorReadsOutsideTheCache)
{
    package.folder.write("cache/ab/keep", "");
    package.folder.write("secret", "old");
    server.answer("/secret", "new");
    server.answer("/files/../secret", "new");
    // The second path climbs out through a folder that exists, the third hides the dots and the
    // slash behind percent signs, and the last carries a query.
    for (const Text path : {"../secret", "ab/../../secret", "%2E%2e%2fsecret", "../secret?1"}) {
        const Text url = config::assetsURL + path;
        // The download itself succeeds. "new" also shows that the old file outside the cache was
        // not taken for a saved copy.
        EXPECT_EQ(load(with(&LoadInfo::IsSaveFile, request("", url))), Value("new")) << path;
        EXPECT_THAT(written(), ElementsAre("cache/ab/keep", "secret"));
        EXPECT_EQ(package.folder.read("secret"), "old");
    }
    EXPECT_THAT(log, HasSubstr("leave the cache"));
}

TEST_F(Loading, PostsFormsAndKeepsQueriesOutOfTheLog)
{
    Form form;
    // An unescaped "&" would split the value into two fields.
    form.add("code", "a&b");
    bool isAnswered = false;
    Global::netload->LoadWWWForm(server.url() + "/nowhere?sign=hush", form, [&](const Value& text) {
        isAnswered = true;
        EXPECT_FALSE(text);
    });
    runUntil([&] { return isAnswered; });
    EXPECT_EQ(server.requests().at(0).values.at("code"), "a&b");
    // The address in the log ends before the "?", so the sign is not written down.
    EXPECT_THAT(log, HasSubstr("/nowhere: the server answered with 404"));
}

TEST_F(Loading, TellsARefusedUploadFromAReplyThatCame)
{
    httplib::Server voices;
    // Each connection ends after one request, so none stays idle when the server is stopped.
    voices.set_keep_alive_max_count(1);
    voices.Put("/ok", [](const httplib::Request& request, httplib::Response& response) {
        response.status = request.body == "hi" ? 200 : 400;
    });
    const Text url = "http://127.0.0.1:" + std::to_string(voices.bind_to_any_port("127.0.0.1"));
    // Declared after the server, so that the thread is joined before the server is destroyed.
    const std::jthread thread([&] { voices.listen_after_bind(); });

    std::map<Text, Value> answers;
    const auto note = [&](const Value& answer, const Value& key) {
        answers[key.to<Text>()] = answer;
    };
    const auto transfers = GameKilnWebRequest::_instance();
    transfers->UploadFile(url + "/ok", note, {'h', 'i'});
    // No handler exists for this path, so the server answers 404, which counts as failure for an
    // upload.
    transfers->UploadFile(url + "/refused", note, {'h', 'i'});
    // A download hands over its request even after a 404, because a reply came. Only the
    // unreachable address gives an empty answer.
    transfers->DownloadFile(url + "/missing", note, "missing");
    transfers->DownloadFile("http://127.0.0.1:1/", note, "unreachable");
    runUntil([&] { return answers.size() == 4; });
    // The callbacks write into a local map, so the object that calls them goes first.
    destroyNow(transfers->node());
    EXPECT_EQ(answers[url + "/ok"], Value("succeed"));
    EXPECT_FALSE(answers[url + "/refused"]);
    EXPECT_TRUE(answers["missing"].is<Ref<WebRequest>>());
    EXPECT_FALSE(answers["unreachable"]);
    // Without this the thread would go on listening, and joining it would never end.
    voices.stop();
}

}

#ifdef __SANITIZE_ADDRESS__

// The sanitizer's runtime provides these two functions; they are declared here by hand.
extern "C" size_t __sanitizer_get_current_allocated_bytes();
extern "C" int __sanitizer_install_malloc_and_free_hooks(void (*)(const volatile void*, size_t),
                                                         void (*)(const volatile void*));

namespace {

constexpr size_t fileSize = 12 << 20;
// Atomic, because the hook runs on whichever thread allocates, the web server's included.
std::atomic<int> largeBlocks = 0;

// Starts a new count, so it has to be called right before the step that is measured. The hook
// itself is installed only once per process. Blocks from a quarter of the file up are counted,
// that is 3 of 12 MiB, so a buffer that grows by doubling would be counted several times.
void countLargeBlocks()
{
    [[maybe_unused]] static const int installed = __sanitizer_install_malloc_and_free_hooks(
        [](const volatile void*, size_t size) { largeBlocks += size >= fileSize / 4; },
        [](const volatile void*) {});
    largeBlocks = 0;
}

TEST_F(Loading, MakesRoomForADownloadOnce)
{
    httplib::Server source;  // makes the file piece by piece, without a large block
    source.set_keep_alive_max_count(1);
    source.Get("/big", [](const httplib::Request&, httplib::Response& response) {
        // The server calls this until 12 MiB are sent, which takes 192 pieces of 64 KiB. The piece
        // is static and far below the counted size.
        response.set_content_provider(fileSize, "text/plain", [](size_t, size_t, auto& sink) {
            static const Text piece(1 << 16, 'x');
            return sink.write(piece.data(), piece.size());
        });
    });
    const Text url = "http://127.0.0.1:" + std::to_string(source.bind_to_any_port("127.0.0.1"));
    const std::jthread thread([&] { source.listen_after_bind(); });
    countLargeBlocks();

    loader.SetServerPath(url, "");
    const Value big = load(with(&LoadInfo::IsSaveFile, request("", url + "/big", WWWEnum::BYTES)));
    source.stop();
    // The one block is the room for the download. Saving the file and handing over its bytes may
    // not add another.
    EXPECT_EQ(largeBlocks, 1);
    EXPECT_EQ(big.to<Ref<Stream>>()->bytes.size(), fileSize);
    EXPECT_EQ(std::filesystem::file_size(package.folder.path + "/cache/big"), fileSize);
}

TEST_F(Loading, OpensABundleInTheRoomOfItsFile)
{
    // The small files on both sides of the large one show that each content is cut out at the
    // right place.
    const std::vector<ResourceFile> files{
        {"before.txt", {'b'}}, {"big.txt", Bytes(fileSize, 'x')}, {"after.txt", {'a'}}};
    const Text path = package.folder.write("and/big", asText(Bundle::write(files)));
    // Counting starts only now, since writing the bundle needs large blocks of its own.
    countLargeBlocks();
    const auto bundle = load(request("", path, WWWEnum::ASSETBUNDLE)).to<Ref<Bundle>>();
    EXPECT_EQ(largeBlocks, 1);
    // Compares the contents alone, in their order, and not the names.
    EXPECT_TRUE(std::ranges::equal(bundle->files(), files, {}, &ResourceFile::content,
                                   &ResourceFile::content));
}

TEST_F(Loading, HoldsOnlyTheAssetWhenItsBundleAnswers)
{
    const Text path = package.folder.write("and/big", asText(bundleOf(Text(fileSize, 'x'))));
    const auto info = request("", path, WWWEnum::MAIN_ASSET);
    // Taken after the file is written and the request is made, so that only the loading adds to
    // the difference.
    const size_t before = __sanitizer_get_current_allocated_bytes();
    size_t held = 0;
    // Measured inside the callback, the moment when the asset and the bytes of its bundle could
    // both be in memory. That would give about 2 instead of 1.
    info->Callback = [&] { held = __sanitizer_get_current_allocated_bytes() - before; };
    loader.Load(info);
    App::step(0.02);
    EXPECT_NEAR(double(held) / fileSize, 1, 0.1);
}

}

#endif
