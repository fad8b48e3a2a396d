/*
 * Runs a small HTTP server on a thread of its own and checks that two calls of StartApp send it a
 * single report with the expected fields. The main thread steps the program meanwhile and reads
 * the records only after it has joined the server's thread.
 */
#include "boot/config.h"
#include "boot/reports/game_http_reported_manager.h"
#include "core/encodings.h"
#include "engine/scene.h"
#include "tests/engine/temporary_folder.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <thread>

namespace {

TEST(StartReport, GoesToTheOperatorOnceARun)
{
    std::vector<Text> records;
    std::atomic<int> count = 0;
    httplib::Server server;
    server.Post("/report.php", [&](const httplib::Request& request, httplib::Response&) {
        records.push_back(request.get_param_value("data"));
        ++count;
    });
    server.set_keep_alive_max_count(1);
    const int port = server.bind_to_any_port("127.0.0.1");
    std::thread thread([&] { server.listen_after_bind(); });

    const TemporaryFolder device;
    Device::setup().channel.id = "dev";
    Device::setup().model = "Phone 5";
    // The report goes to the address after the comma, so that one carries the port bound above.
    Device::setup().channel.initUrl = "http://init,localhost:" + std::to_string(port);
    const Ref<GameHttpReportedManager> reports = GameHttpReportedManager::_instance();
    reports->StartApp();
    reports->StartApp();
    // Waits up to 500 rounds for the first report, but makes at least 20, so that a second one
    // would have time to arrive and be counted.
    for (int i = 0; i < 500 && (count == 0 || i < 20); ++i) {
        App::step(0.01);
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    server.stop();
    thread.join();
    config::configDomainName.clear();
    destroyNow(reports->node());

    ASSERT_EQ(records.size(), 1u);
    // The false keeps each "+" as it is. Turned into a blank, it would spoil the Base64.
    const Text record = Base64::DecodeBase64(httplib::detail::decode_url(records[0], false));
    EXPECT_TRUE(record.starts_with("10000\tdev\t")) << record;
    EXPECT_EQ(std::ranges::count(record, '\t'), 10);
    EXPECT_NE(record.find("\tandroid\t"), Text::npos);
    EXPECT_NE(record.find("\tPhone 5\t"), Text::npos);
}

}
