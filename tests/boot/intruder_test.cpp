#include "assets/net_load_data.h"
#include "core/global.h"
#include "core/scripts/lua_manager.h"
#include "core/text/format_text.h"
#include "core/text/md5.h"
#include "core/text/preload_text.h"
#include "engine/assets/bundle.h"
#include "engine/platform/web.h"
#include "engine/widgets/widget.h"
#include "net/socket/tcp_socket.h"
#include "tests/kit/program_start.h"
#include "tests/kit/web_server.h"
#include "ui/panels/ui_manager.h"

#include <httplib.h>
#include <sys/fsuid.h>

#include <thread>

namespace {

// Somebody sits between the client and the operator's servers, or on the same machine.
struct Intruder : ProgramStart {
    static constexpr char panel[] = "ab/giftpanel.assetbundle";

    Text start()
    {
        launch();
        return run();
    }
    static Bytes panelOf(const Text& name, const Text& keys, const Text& script = {})
    {
        const auto file = [](const Text& name, std::string_view content) {
            return ResourceFile{name, Bytes(content.begin(), content.end())};
        };
        return Bundle::write(std::vector{
            file(name + ".template", ""),
            file(name + ".yaml", name + ": " + keys),
            file("gift.lua", script),
        });
    }
    // Returns a panel whose script leaves a mark when it runs.
    static Bytes giftPanel()
    {
        return panelOf("giftpanel", "{view: LuaBehaviour, luaAsset: gift.lua, chunkName: gift}",
                       "client.Global.serverkey = 'taken over'");
    }
    void vouchFor(const Text& list)
    {
        web.changeInit(R"({"version_info": {"assets_info": {"list_sha256": ")" +
                       NewLuaManager::DigestOf(list) + "\"}}}");
    }
    // Returns an answer that leads on to `place`, or to the same path there if that is a server.
    static auto redirectTo(const Text& place)
    {
        const bool isServer = place.find('/', Text("https://").size()) == Text::npos;
        return [=](const httplib::Request& request, httplib::Response& response) {
            response.set_redirect(isServer ? place + request.target : place);
        };
    }
    bool runsItsScript()
    {
        EXPECT_EQ(start(), "login");
        return opensGift();
    }
    static bool opensGift()
    {
        UIManager::Open("giftpanel");
        pass(0.5);
        return std::exchange(Global::serverkey, "") == "taken over";
    }
};

TEST_F(Intruder, OnTheLineToTheResourcesRunsNoScript)
{
    web.publish(panel, giftPanel(), false);
    EXPECT_FALSE(runsItsScript());
    vouchFor(web.fileList());
    EXPECT_TRUE(runsItsScript()) << "the panel is the operator's";

    // The client takes this address for any other host, which it reaches without encryption.
    Device::setup().channel.initUrl = replaceAll(web.url(), "127.0.0.1", "127.1") + "/init";
    EXPECT_FALSE(runsItsScript());
}

// A panel without a script may still hold any component and fill its fields. So it tries to make
// the client trust all downloads.
TEST_F(Intruder, OnTheLineToTheResourcesVouchesForNoScriptOfHisOwn)
{
    for (const char* keys : {
             "{components: {NewLuaManager: {trustsDownloads: true}}}",
             "{view: GameHttpManager, isListSafe: true, door: {type: Sprite, size: [900, 600], "
             "click: Get_Http_AssetsUpdateFile}}",
         }) {
        web.publish("ab/doorpanel.assetbundle", panelOf("doorpanel", keys), false);
        web.publish(panel, giftPanel(), false);
        ASSERT_EQ(start(), "login");
        UIManager::Open("doorpanel");
        pass(0.5);
        if (const Ref<Node> door = shown("door"))
            tap(door);
        pass(2);
        EXPECT_FALSE(opensGift()) << keys;
    }
}

// The package's own icons are SVG drawings, and the reader of drawings can fail at a hostile one.
// So a downloaded drawing is shown only if the operator vouches for it.
TEST_F(Intruder, OnTheLineToTheResourcesDrawsNothing)
{
    publish("data/i/99999.bytes", R"(<svg width="9" height="9"></svg>)", false);
    const auto showsIcon = [&] {
        EXPECT_EQ(start(), "login");
        std::optional<bool> comes;
        Global::netload->LoadTexture(
            "data/i/99999", [&](const Value&) { comes = true; }, {}, {}, [&] { comes = false; });
        EXPECT_TRUE(until([&] { return comes.has_value(); }));
        return comes == true;
    };
    EXPECT_FALSE(showsIcon());
    vouchFor(web.fileList());
    EXPECT_TRUE(showsIcon());
}

// The package's own drawings are shown, also when a downloaded panel names them.
TEST_F(Intruder, OnTheLineToTheResourcesLeavesANewerPanelThePackagesPictures)
{
    web.publish(panel, panelOf("giftpanel", "{ring: {type: TextureWidget, mainTexture: "
                                            "Effects/ring}}"));
    ASSERT_EQ(start(), "login");
    UIManager::Open("giftpanel");
    pass(0.5);
    ASSERT_TRUE(shown("ring"));
    EXPECT_TRUE(shown("ring")->component<TextureWidget>()->mainTexture());

    bool comes = false;
    Global::netload->LoadTextureNoBytes(Device::packagePath() + "/builtin/Effects/beam.svg",
                                        [&] { comes = true; });
    EXPECT_TRUE(until([&] { return comes; }));
    EXPECT_THAT(errors(), testing::IsEmpty());
}

TEST_F(Intruder, LosesTheListThatHeHasSlippedIn)
{
    web.changeInit(R"({"version_info": {"assets_info": {"version": "20270101000000"}}})");
    ASSERT_EQ(start(), "login");
    const Text stored = device.read("unpackServer.json"), failed = "Resource_File_Update_Failed";
    web.publish(panel, giftPanel(), false);
    vouchFor(web.fileList());
    EXPECT_EQ(start(), "login");
    EXPECT_EQ(device.read("unpackServer.json"), web.fileList());

    vouchFor("another list");
    EXPECT_EQ(start(), preloadText(failed));
    web.changeInit(R"({"version_info": {"assets_info": {"list_sha256": null}},
                       "param_list": {"update_url": "https://127.0.0.1:1/"}})");
    device.write("unpackServer.json", stored);
    EXPECT_EQ(start(), preloadText(failed)) << "it came before there was encryption";
}

TEST_F(Intruder, CannotBeInThePackageWhoseScriptsAlwaysRun)
{
    Device::setup().packagePath = device.path + "/package";
    std::filesystem::copy(package, Device::packagePath(), std::filesystem::copy_options::recursive);
    device.write("package/and/" + Text(panel), asText(giftPanel()));
    EXPECT_TRUE(runsItsScript());
}

// The cache names a saved download by the digest of its address. The intruder gives his file the
// name that the next init query would have there.
TEST_F(Intruder, OnTheLineToTheResourcesAnswersNoLaterQuery)
{
    const Text version = "20270101000000";
    const Text query =
        "/init?plat=1&pkg=1.0.0&asset=" + version + "&device=" + Device::id() + "&os=android";
    web.changeInit(R"({"version_info": {"assets_info": {"version": ")" + version + "\"}}}");
    publish(std::to_string(std::stoul(md5(web.url() + query).substr(0, 8), nullptr, 16)),
            "HttpError:换个服务器吧");
    ASSERT_EQ(start(), "login");
    EXPECT_EQ(start(), "login");
    EXPECT_EQ(web.requests("/init").back().target, query);
}

// Another account of this machine listens where the player's own world would listen.
TEST_F(Intruder, WithAnAccountOfHisOwnOnTheSameMachineRunsNoScript)
{
    if (geteuid() != 0)
        GTEST_SKIP() << "only the administrator can listen under another account";
    constexpr uid_t nobody = 65534;
    setfsuid(nobody);  // sockets that this thread opens now belong to that account
    sandbox::WebService his(accounts);
    setfsuid(0);
    his.publish(panel, giftPanel(), false);
    his.changeInit(R"({"version_info": {"assets_info": {"list_sha256": ")" +
                   NewLuaManager::DigestOf(his.fileList()) + "\"}}}");
    Device::setup().channel.initUrl = his.url() + "/init";
    EXPECT_FALSE(runsItsScript());
}

// Another account's program listens where the player's own program is going to. When it gives up
// the port, it keeps the client's connection.
struct Squatter {
    int port;
    sandbox::Accounts accounts;
    std::unique_ptr<sandbox::WebService> playersOwn;  // runs from the first answer on

    // Answers query number `lyingAt` with the lie, and any other query with a complaint.
    Squatter(int lyingAt, Text lie) : lyingAt_(lyingAt), lie_(std::move(lie))
    {
        setfsuid(65534);
        door_ = std::make_unique<TcpListener>("127.0.0.1");
        setfsuid(0);
        port = door_->port();
        thread_ = std::jthread([this](const std::stop_token& stop) { serve(stop); });
    }

private:
    void serve(const std::stop_token& stop)
    {
        std::unique_ptr<TcpSocket> line;
        Text heard;
        for (int query = 1; !stop.stop_requested(); std::this_thread::yield()) {
            if (!line && !(line = door_->accept()))
                continue;
            heard += asText(line->receive());
            if (!heard.ends_with("\r\n\r\n"))
                continue;
            heard.clear();
            door_.reset();
            if (!playersOwn)
                playersOwn = std::make_unique<sandbox::WebService>(accounts, port);
            const Text answer = query++ == lyingAt_ ? lie_ : "HttpError:换个世界吧";
            const Text whole =
                "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(answer.size()) + "\r\n\r\n" +
                answer;
            line->send({whole.begin(), whole.end()});
        }
    }

    int lyingAt_;
    Text lie_;
    std::unique_ptr<TcpListener> door_;
    std::jthread thread_;
};

TEST_F(Intruder, WithAnOldLineIsNotThePlayersOwnProgram)
{
    if (geteuid() != 0)
        GTEST_SKIP() << "only the administrator can listen under another account";
    web.publish(panel, giftPanel(), false);
    vouchFor(web.fileList());
    const auto told = WebRequest::get(web.url() + "/init");
    ASSERT_TRUE(until([&] { return told->done(); }));

    for (const int lyingAt : {1, 2}) {
        Squatter squatter(lyingAt, told->text());
        Device::setup().channel.initUrl =
            "http://127.0.0.1:" + std::to_string(squatter.port) + "/init";
        for (Text shown = start(); shown != "login"; shown = run()) {
            ASSERT_EQ(shown, "换个世界吧");
            squatter.playersOwn->publish(panel, giftPanel(), false);
            pressButton();
        }
        EXPECT_FALSE(opensGift()) << "lying at query " << lyingAt;
    }
}

TEST_F(Intruder, WithAWebPageInThePlayersBrowserGetsNoAnswer)
{
    httplib::Client browser(web.url());
    const auto status = [&](const httplib::Headers& headers) {
        const httplib::Result answer = browser.Post("/till", headers);
        return answer ? answer->status : 0;
    };
    for (const httplib::Headers& headers : std::vector<httplib::Headers>{
             {{"Host", "evil.example"}},
             {{"Host", "localhost.evil.example:80"}},
             {{"Origin", "null"}},
             {{"Origin", web.url()}},
             {{"Sec-Fetch-Site", "cross-site"}},
             {{"Sec-Fetch-Site", "same-origin"}},
         })
        EXPECT_EQ(status(headers), 403) << headers.begin()->first << headers.begin()->second;
    EXPECT_EQ(status({{"Host", "localhost"}, {"Sec-Fetch-Site", "none"}}), 200);

    const Text port = web.url().substr(web.url().rfind(':'));
    const auto report = WebRequest::post("http://report.localhost" + port + "/report.php", {});
    ASSERT_TRUE(until([&] { return report->done(); }));
    EXPECT_EQ(report->status(), 200) << "the client's own";
}

TEST_F(Intruder, ToWhomAProgramOfThePlayersLeadsRunsNoScript)
{
    web.publish(panel, giftPanel(), false);
    vouchFor(web.fileList());
    // The client takes this address for any other host, which it reaches without encryption.
    const Text elsewhere = replaceAll(web.url(), "127.0.0.1", "127.1");
    WebServer players;
    players.server.Get("/init", redirectTo(elsewhere));
    Device::setup().channel.initUrl = players.url("/init");
    EXPECT_FALSE(runsItsScript());
}

// The operator's servers lead on to one another, with encryption. The files may come from a server
// without it, since the list has their digests.
TEST_F(Intruder, FindsNoPlaceOnAnEncryptedWayWhereverItLeads)
{
    const Text certificateFile = device.path + "/certificate.pem";
    const Certificate certificate(certificateFile);
    const Variable trusted("SSL_CERT_FILE", certificateFile);
    WebServer<httplib::SSLServer> operators(certificate.words.get(), certificate.key.get());
    const auto answer = [this](const httplib::Request& request, httplib::Response& response) {
        response.set_content(httplib::Client(web.url()).Get(request.target)->body, "text/plain");
    };
    std::atomic<bool> leadsListAway = false;
    operators.server.Get("/query", redirectTo(operators.url("/init")))
        .Get("/init", answer)
        .Get("/files/unpackServer.json",
             [&](const httplib::Request& request, httplib::Response& response) {
                 leadsListAway ? redirectTo(web.url())(request, response)
                               : answer(request, response);
             })
        .Get("/files/.*", redirectTo(web.url()));
    Device::setup().channel.initUrl = operators.url("/query");
    const Text files = '"' + operators.url("/files/") + '"';
    web.changeInit(R"({"param_list": {"update_url": )" + files + R"(, "update_url2": )" + files +
                   "}}");
    web.publish(panel, giftPanel(), false);
    EXPECT_TRUE(runsItsScript());

    leadsListAway = true;
    publish("data/a.bytes", "new");
    EXPECT_EQ(start(), preloadText("Resource_File_Update_Failed"));
}

TEST_F(Intruder, OnTheSameMachineChangesNoAnswerOfTheLocalWorld)
{
    const Text lie = "HttpError:换个世界吧";
    for (const char* path : {"/init", "/verify", "/files/unpackServer.json"}) {
        const auto put = WebRequest::put(web.url() + path, Bytes(lie.begin(), lie.end()));
        ASSERT_TRUE(until([&] { return put->done(); }));
        EXPECT_GE(put->status(), 400) << path;
    }
    EXPECT_EQ(start(), "login");
}

TEST_F(Intruder, OnTheSameMachineFillsNoMemory)
{
    const auto status = [&](const Ref<WebRequest>& request) {
        EXPECT_TRUE(until([&] { return request->done(); }));
        return request->status();
    };
    const auto voice = [&](int number) { return web.url() + "/voice/" + std::to_string(number); };
    EXPECT_GE(status(WebRequest::put(voice(0), Bytes(11 << 20))), 400) << "none is so long";
    constexpr int kept = 50;
    for (int i = 0; i <= kept; ++i)
        EXPECT_EQ(status(WebRequest::put(voice(i), Bytes(9))), 200);
    EXPECT_EQ(status(WebRequest::get(voice(0))), 404);
    EXPECT_EQ(status(WebRequest::get(voice(kept))), 200);
}

}
