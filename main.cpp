#include "engine/platform/device.h"
#include "engine/base/files.h"
#include "engine/scene/scene.h"
#include "engine/templates/template.h"
#include "engine/platform/window.h"
#include "sandbox/shot.h"
#include "sandbox/tour.h"
#include "sandbox/world.h"

#include <fmt/format.h>
#include <nlohmann/json.hpp>

using sandbox::Tour;
using sandbox::World;

namespace {

int explain()
{
    fmt::print(
        stderr,
        R"(client [--headless]                  plays, in the local world unless the deployment names another
client --as ACCOUNT                  plays as somebody else, with settings and files of their own
client --tour DIR [TROUBLE]          plays its way into the game, and leaves pictures in DIR
client --shot FILE.png TEMPLATE      draws a template into a picture

Troubles: {}
)",
        Tour::troubles());
    return 2;
}

void begin(bool headless)
{
    App::useScene(readScene);
    if (!headless)
        Window::open(Device::productName());
}

int play(bool headless)
{
    const std::unique_ptr<World> world = World::openForDeployment();
    begin(headless);
    App::run();
    Window::close();
    return 0;
}

int playAs(const Text& account, bool headless)
{
    if (!staysInside(account))
        return explain();
    Device::setup().channel.account = nlohmann::json{{"user", account}}.dump();
    Device::setup().dataPath += "/accounts/" + account;
    return play(headless);
}

// Always as a first start, in a world of its own.
int tour(const Text& folder, const Text& trouble, bool headless)
{
    Text data = std::filesystem::temp_directory_path() / "client-tour-XXXXXX";
    World world;
    if ((!trouble.empty() && !Tour::cause(trouble, world)) || !mkdtemp(data.data()))
        return explain();
    Device::setup().dataPath = data;
    world.prepareForPlayers();
    begin(headless);
    const bool hasArrived = Tour::play(folder);
    Window::close();
    std::filesystem::remove_all(data);
    return hasArrived ? 0 : 1;
}

}

int main(int argc, char** argv)
try {
    std::vector<Text> words(argv + 1, argv + argc);
    const bool headless = std::erase(words, "--headless") > 0;
    if (words.empty())
        return play(headless);
    if (words[0] == "--as" && words.size() == 2)
        return playAs(words[1], headless);
    if (words[0] == "--tour" && (words.size() == 2 || words.size() == 3))
        return tour(words[1], words.size() == 3 ? words[2] : "", headless);
    if (words[0] == "--shot" && words.size() == 3)
        return sandbox::shoot(words[2], words[1]) ? 0 : 1;
    return explain();
} catch (const std::exception& problem) {
    fmt::print(stderr, "{}\n", problem.what());
    return 1;
}
