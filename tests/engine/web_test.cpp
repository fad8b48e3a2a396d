#include "engine/platform/web.h"

#include "engine/scene/scene.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>
#include <httplib.h>

#include <thread>

using namespace engine;
using namespace std::chrono_literals;
using testing::HasSubstr;

namespace {

// A real server on a port of its own.
class WebServer {
public:
    WebServer()
        : port_(server.bind_to_any_port("127.0.0.1")),
          thread_([this] { server.listen_after_bind(); })
    {
        server.set_keep_alive_max_count(1);
        while (!server.is_running())
            std::this_thread::sleep_for(1ms);
    }
    ~WebServer()
    {
        server.stop();
        thread_.join();
    }
    Text url(const Text& path) const { return "http://127.0.0.1:" + std::to_string(port_) + path; }

    httplib::Server server;

private:
    int port_;
    std::thread thread_;
};

void finish(const Ref<WebRequest>& request)
{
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
    const Text file = folder.write("a b%20c.txt", "kept");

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
        // Answers only once all four are there.
        for (++inside; inside < 4;)
            std::this_thread::sleep_for(1ms);
    });
    List<Ref<WebRequest>> requests;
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

    const auto tooLong = WebRequest::get(web.url("/endless"), {.bytes = 20'000});
    finish(tooLong);
    EXPECT_THAT(tooLong->transportError(), HasSubstr("longer than 20000 bytes"));
    EXPECT_LE(tooLong->bytes().size(), 20'000);

    const auto tooSlow = WebRequest::get(web.url("/endless"), {.seconds = 0.1});
    finish(tooSlow);
    EXPECT_THAT(tooSlow->transportError(), HasSubstr("imeout"));
}

TEST(Web, StopsWithTheRoutineThatAwaitsIt)
{
    WebServer web;
    std::atomic<bool> began = false, gaveUp = false;
    web.server.Get("/endless", [&](const httplib::Request&, httplib::Response& answer) {
        answer.set_chunked_content_provider(
            "text/plain",
            [&](size_t, httplib::DataSink& sink) {
                began = true;
                std::this_thread::sleep_for(1ms);
                return sink.write("x", 1);
            },
            [&](bool) { gaveUp = true; });
    });
    const auto comesTrue = [](const std::atomic<bool>& flag) {
        for (int i = 0; i < 10'000 && !flag; ++i)
            std::this_thread::sleep_for(1ms);
        return flag.load();
    };

    const auto host = Node::create("host")->add<Component>();
    host->startRoutine([](Text url) -> Routine {
        const Ref<WebRequest> download = WebRequest::get(url);
        co_await request(download);
    }(web.url("/endless")));
    EXPECT_TRUE(comesTrue(began));
    EXPECT_FALSE(gaveUp);
    host->stopRoutines();
    EXPECT_TRUE(comesTrue(gaveUp));
    destroyNow(host->node());
}
