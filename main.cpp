#include "engine/base/files.h"
#include "engine/platform/device.h"
#include "engine/platform/other_accounts.h"
#include "engine/platform/window.h"
#include "engine/scene/scene.h"
#include "engine/templates/template.h"
#include "net/message_watch.h"
#include "sandbox/tour/shot.h"
#include "sandbox/tour/tour.h"
#include "sandbox/world.h"
#include "sandbox/world_keeper.h"

#include <fmt/format.h>

namespace Tour = sandbox::Tour;
using sandbox::World;

namespace {

int explain()
{
    fmt::print(
        stderr,
        R"(client                               plays, in the local world unless the deployment names another
client --as ACCOUNT                  plays as somebody else, with settings and files of their own
client --as veteran                  plays a character of a high level, with a full purse and bag
client --as companion                plays another one of that kind
client --tour DIR [ROAD]             plays all roads or one by itself, and leaves pictures in DIR
client --shot FILE.png TEMPLATE      draws a template, or a .glb or .gltf file, into a picture

Each also takes --headless, to do without a window, --size WIDTHxHEIGHT, and --delay SECONDS from each
request to its answer: 0.1 for players, none for tours, unless told otherwise. With --messages the log
names each request, and each reply with the classes that hear it.
Roads: {}
)",
        fmt::join(Tour::roads().view(), ", "));
    return 2;
}

// Takes "--size WIDTHxHEIGHT" out of the program's words and sets that size. Returns false if it
// isn't written so.
bool takeSize(std::vector<Text>& words)
{
    const auto option = std::ranges::find(words, "--size");
    if (option == words.end())
        return true;
    int width = 0, height = 0, end = 0;
    if (option + 1 == words.end() ||
        std::sscanf(option[1].c_str(), "%5dx%5d%n", &width, &height, &end) != 2 ||
        size_t(end) != option[1].size() || width < 1 || height < 1)
        return false;
    Device::setup().screenWidth = width;
    Device::setup().screenHeight = height;
    words.erase(option, option + 2);
    return true;
}

// Takes "--delay SECONDS" out of the program's words and sets the time from each request to its
// answer. Returns false if it isn't written so.
bool takeDelay(std::vector<Text>& words)
{
    const auto option = std::ranges::find(words, "--delay");
    if (option == words.end())
        return true;
    double seconds = 0;
    if (option + 1 == words.end() || std::sscanf(option[1].c_str(), "%lf", &seconds) != 1 ||
        seconds < 0)
        return false;
    World::lineDelay = seconds;
    words.erase(option, option + 2);
    return true;
}

int play(bool headless)
{
    World::openForDeployment();
    App::useScene(readScene);
    if (!headless)
        Window::open(Device::productName());
    App::run();
    Window::close();
    return 0;
}

int playAs(const Text& account, bool headless)
{
    if (!staysInside(account))
        return explain();
    World::signInAs(account);
    Device::setup().dataPath += "/accounts/" + account;
    return play(headless);
}

int tour(bool headless, const std::function<bool()>& play)
{
    if (!headless)
        Window::open(Device::productName());
    const bool hasArrived = play();
    Window::close();
    return hasArrived ? 0 : 1;
}

}

// libdbus keeps a buffer until the program ends. Without this function, leak detection would report
// a fault for every tour with a window.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libdbus-1";
}

int main(int argc, char** argv)
try {
    std::vector<Text> words(argv + 1, argv + argc);
    const bool headless = std::erase(words, "--headless") > 0;
    MessageWatch::isOn = std::erase(words, "--messages") > 0;
    if (!takeSize(words) || !takeDelay(words))
        return explain();
    engine::closeDataFolder();
    if (words.empty())
        return play(headless);
    if (words[0] == "--as" && words.size() == 2)
        return playAs(words[1], headless);
    // The first player's client starts this program, which holds the local world.
    if (words[0] == "--world" && words.size() == 2)
        return sandbox::WorldKeeper::holdWorld(std::stoi(words[1]));
    if (words[0] == "--tour" && words.size() == 2)
        return Tour::playAll(words[1], headless) ? 0 : 1;
    if (words[0] == "--tour" && words.size() == 3)
        return tour(headless, [&] { return Tour::play(words[2], words[1]); });
    // A tour starts this program for each further player of a shared road.
    if (words[0] == "--accompany" && words.size() == 6)
        return tour(headless, [&] {
            return Tour::accompany(words[2], words[1], words[3], std::stoi(words[4]),
                                   std::stoi(words[5]));
        });
    if (words[0] == "--shot" && words.size() == 3)
        return sandbox::drawWithoutErrors(words[2], words[1]) ? 0 : 1;
    return explain();
} catch (const std::exception& problem) {
    fmt::print(stderr, "{}\n", problem.what());
    return 1;
}
