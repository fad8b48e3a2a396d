/*
 * Checks the web client against servers that run inside the test program. A test registers
 * handlers, starts requests and calls finish(), which steps the application until a request is
 * done. The handlers run on threads of the server while the test goes on, so the counters and
 * flags they share with it are atomic.
 */
#include "engine/platform/web.h"

#include "engine/scene/scene.h"
#include "tests/kit/temporary_folder.h"
#include "tests/kit/web_server.h"

#include <gmock/gmock.h>

using namespace engine;
using namespace std::chrono_literals;
using testing::HasSubstr;

namespace {

void finish(const Ref<WebRequest>& request)
{
    // Waits for 5000 rounds of at least a millisecond, so a request that hangs fails after some
    // five seconds or more instead of blocking the run.
    for (int i = 0; i < 5000 && !request->done(); ++i) {
        App::step(0.001);
        std::this_thread::sleep_for(1ms);
    }
    ASSERT_TRUE(request->done());
}

}

TEST(Web, KeepsFormFieldsInOrderAndEncodesAllOfThem)
{
    Form form;
    form.add("data", "a%2f b&c=d");
    form.add("name", "张三");
    form.add("empty", "");
    // The percent sign is itself encoded, so "a%2f" travels as "a%252f" and arrives as it was, not
    // as "a/". A space becomes %20, the name becomes its UTF-8 bytes, and an empty field keeps its
    // name and equals sign.
    EXPECT_EQ(form.encoded(), "data=a%252f%20b%26c%3Dd&name=%E5%BC%A0%E4%B8%89&empty=");

    WebServer web;
    web.server.Post("/report", [](const httplib::Request& request, httplib::Response& answer) {
        answer.set_content(request.get_param_value("data") + "|" + request.get_param_value("name"),
                           "text/plain");
    });
    const auto request = WebRequest::post(web.url("/report"), form);
    finish(request);
    EXPECT_EQ(request->text(), "a%2f b&c=d|张三");
}

TEST(Web, TellsTransportFailuresFromAnswersWithABadStatus)
{
    WebServer web;
    web.server.Put("/sound", [](const httplib::Request& request, httplib::Response& answer) {
        answer.set_content(std::to_string(request.body.size()), "text/plain");
    });
    TemporaryFolder folder;
    // The name holds a space and a literal "%20". A client that decoded file addresses would look
    // for "a b c.txt" and miss it.
    const Text file = folder.write("a b%20c.txt", "kept");

    // A bad status such as 404 sets error() but not transportError(). Without an answer, as for a
    // refused connection, an unknown scheme or an empty address, both are set and the status is 0.
    // Files have status 0 too, even when they are read well, so the status alone can't tell
    // success.
    struct {
        Ref<WebRequest> request;
        int status;
        bool transportFails, fails;
        Text text;
    } cases[] = {
        {WebRequest::put(web.url("/sound"), Bytes(300'000)), 200, false, false, "300000"},
        {WebRequest::get(web.url("/missing")), 404, false, true, ""},
        {WebRequest::get("http://127.0.0.1:1/"), 0, true, true, ""},
        {WebRequest::get("gopher://127.0.0.1/"), 0, true, true, ""},
        {WebRequest::get(""), 0, true, true, ""},
        {WebRequest::get("file://" + file), 0, false, false, "kept"},
        {WebRequest::get("file:///" + file), 0, false, false, "kept"},
        {WebRequest::get(file), 0, false, false, "kept"},
        {WebRequest::get("file:///missing"), 0, true, true, ""},
        {WebRequest::get("file://" + folder.path), 0, true, true, ""},
    };
    for (const auto& [request, status, transportFails, fails, text] : cases) {
        finish(request);
        EXPECT_EQ(request->status(), status);
        EXPECT_EQ(!request->transportError().empty(), transportFails) << request->transportError();
        EXPECT_EQ(!request->error().empty(), fails) << request->error();
        EXPECT_EQ(request->text(), text);
    }
}

TEST(Web, RunsRequestsSideBySideWhileFramesGoOn)
{
    WebServer web;
    std::atomic<int> inside = 0;
    web.server.Get("/slow", [&](const httplib::Request&, httplib::Response&) {
        // Each request is answered only when all four have arrived.
        for (++inside; inside < 4;)
            std::this_thread::sleep_for(1ms);
    });
    List<Ref<WebRequest>> requests;
    // Were the requests sent one after the other, the first would wait in vain for the rest and
    // run into its limit of 5 seconds.
    for (int i = 0; i < 4; ++i)
        requests.add(WebRequest::get(web.url("/slow"), {.seconds = 5}));
    for (const auto& request : requests) {
        finish(request);
        EXPECT_EQ(request->error(), "");
    }
}

TEST(Web, KeepsToItsLimits)
{
    WebServer web;
    web.server.Get("/endless", [&](const httplib::Request&, httplib::Response& answer) {
        answer.set_chunked_content_provider("text/plain", [&](size_t, httplib::DataSink& sink) {
            std::this_thread::sleep_for(1ms);
            const std::string block(1000, 'x');
            return sink.write(block.data(), block.size());
        });
    });

    // The answer grows by 1000 bytes at a time and has no end, so the client has to break off by
    // itself after about twenty blocks. What it keeps must not exceed the limit either.
    const auto tooLong = WebRequest::get(web.url("/endless"), {.bytes = 20'000});
    finish(tooLong);
    EXPECT_THAT(tooLong->transportError(), HasSubstr("longer than 20000 bytes"));
    EXPECT_LE(tooLong->bytes().size(), 20'000);

    const auto tooSlow = WebRequest::get(web.url("/endless"), {.seconds = 0.1});
    finish(tooSlow);
    // The first letter is left out, so the message may begin with a capital or a small one.
    EXPECT_THAT(tooSlow->transportError(), HasSubstr("imeout"));
}

// An encrypted address may redirect the client to an open one. Whoever sits on the way could change
// that answer, so the client doesn't follow.
TEST(Web, LeavesNoEncryptedWay)
{
    const TemporaryFolder folder;
    const Certificate certificate(folder.path + "/certificate.pem");
    // OpenSSL takes the certificates it accepts from this file. Without it the encrypted server
    // would be refused, and neither request would get as far as the redirect.
    const Variable trusted("SSL_CERT_FILE", folder.path + "/certificate.pem");
    WebServer open;
    WebServer<httplib::SSLServer> encrypted(certificate.words.get(), certificate.key.get());
    const auto answer = [](const httplib::Request&, httplib::Response& response) {
        response.set_content("scripts", "text/plain");
    };
    open.server.Get("/answer", answer);
    encrypted.server.Get("/answer", answer);
    // Both addresses lie on the encrypted server, and both targets give the same text. The
    // requests thus differ in nothing but whether the redirect leaves encryption. The target is
    // copied into the handler, which runs after the loop is over.
    for (const auto& [path, target] :
         {std::pair("/there", open.url("/answer")), std::pair("/here", encrypted.url("/answer"))})
        encrypted.server.Get(path, [target](const httplib::Request&, httplib::Response& response) {
            response.set_redirect(target);
        });
    const auto here = WebRequest::get(encrypted.url("/here")),
               there = WebRequest::get(encrypted.url("/there"));
    finish(here);
    finish(there);
    EXPECT_EQ(here->text(), "scripts") << here->error();
    EXPECT_TRUE(here->isRedirected());
    // The open server would have answered "scripts", so an empty text shows that it wasn't asked.
    EXPECT_EQ(there->text(), "");
}

TEST(Web, AsksNoProxyAboutThisMachine)
{
    WebServer web;
    web.server.Get("/init", [](const httplib::Request&, httplib::Response& answer) {
        answer.set_content("the world", "text/plain");
    });
    // A request sent through this proxy would fail, and the list of exceptions names another host.
    // The client has to leave out the proxy for this machine on its own account.
    const Variable proxy("http_proxy", "http://127.0.0.1:1"), hosts("no_proxy", "example.org");
    for (const char* host : {"127.0.0.1", "localhost"}) {
        const auto request = WebRequest::get(Text(web.url("/init")).replace(7, 9, host));
        finish(request);
        EXPECT_EQ(request->text(), "the world") << host << ": " << request->error();
    }
}

TEST(Web, StopsWithTheRoutineThatAwaitsIt)
{
    WebServer web;
    std::atomic<bool> began = false, gaveUp = false;
    web.server.Get("/endless", [&](const httplib::Request&, httplib::Response& answer) {
        answer.set_chunked_content_provider(
            "text/plain",
            [&](size_t, httplib::DataSink& sink) {
                // Tells that the transfer is under way, so the routine isn't stopped before there
                // is anything to break off.
                began = true;
                std::this_thread::sleep_for(1ms);
                return sink.write("x", 1);
            },
            [&](bool) { gaveUp = true; });
    });
    // Waits for ten seconds or more without stepping the application, so the download has to
    // begin, and later to end, without the help of frames.
    const auto comesTrue = [](const std::atomic<bool>& flag) {
        for (int i = 0; i < 10'000 && !flag; ++i)
            std::this_thread::sleep_for(1ms);
        return flag.load();
    };

    const auto host = Node::create("host")->add<Component>();
    // The address is a parameter and not a capture. A coroutine keeps copies of its parameters,
    // but the function object is gone after this statement, and its captures with it.
    host->startRoutine([](Text url) -> Routine {
        const Ref<WebRequest> download = WebRequest::get(url);
        co_await request(download);
    }(web.url("/endless")));
    EXPECT_TRUE(comesTrue(began));
    // Makes sure that the connection hasn't ended by itself, so that its end below is due to
    // stopRoutines().
    EXPECT_FALSE(gaveUp);
    host->stopRoutines();
    EXPECT_TRUE(comesTrue(gaveUp));
    destroyNow(host->node());
}
