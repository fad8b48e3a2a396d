/*
 * Finds the roads among the subclasses of Road and plays them by name. play() makes a world and
 * adds a companion for each further player, accompany() plays such a player's part in the first
 * one's world, and playAll() gives each road a program of its own. The first two go through
 * playAfresh, which sets up an empty data folder and the clock, and then through travel, which
 * drives the frames until the road's node is gone. A road has arrived only if the list of failures
 * that comes back is empty.
 */
#include "sandbox/tour/tour.h"

#include "engine/platform/device.h"
#include "engine/platform/window.h"
#include "engine/render/sprite_book.h"
#include "engine/scene/scene.h"
#include "engine/templates/template.h"
#include "sandbox/subclasses.h"
#include "sandbox/tour/client_program.h"
#include "sandbox/tour/held_clock.h"
#include "sandbox/tour/shared_road.h"
#include "sandbox/world.h"

#include <fmt/format.h>

#include <filesystem>
#include <mutex>

namespace sandbox::Tour {

// Returns the name of a road's class as it is typed: "sandbox.FlyShoesRoad" becomes "fly-shoes".
static Text roadName(const Class& type)
{
    std::string_view words = type.name;
    // Without a dot, rfind gives npos, and npos + 1 is 0, so nothing is cut off.
    words.remove_prefix(words.rfind('.') + 1);
    words = words.substr(0, words.rfind("Road"));
    Text name;
    for (const char letter : words) {
        if (std::isupper(letter) && !name.empty())
            name += '-';
        name += char(std::tolower(letter));
    }
    return name;
}

List<Text> roads()
{
    const List<Text> names;
    for (const Class* type : subclassesOf(typeid(Road)))
        names.add(roadName(*type));
    names.sort();
    return names;
}

static Ref<Road> makeRoad(const Text& name)
{
    for (const Class* type : subclassesOf(typeid(Road)))
        if (roadName(*type) == name) {
            const Ref<Node> node = Node::create("Road");
            keepOnReload(node);
            return node->add(type->name).as<Road>();
        }
    throw NameFault(
        fmt::format("There is no road \"{}\", but {}.", name, fmt::join(roads().view(), ", ")));
}

// Plays the road to its end, and returns what has gone wrong.
static std::vector<Text> travel(const Ref<Road>& road, const std::function<void()>& begin)
{
    // Stays the result if the scene ends before the road does, as when SharedRoad::onFrame quits
    // because another player is lost.
    std::vector<Text> failures{"it was broken off"};
    // A coroutine lambda doesn't copy its captures into its frame, so `watch` must outlive the
    // routine and can't be a temporary.
    const auto watch = [&]() -> Routine {
        co_await until([&] { return road->hasEnded(); });
        failures = road->failures();
        App::quit();
    };

    App::useScene(readScene);
    begin();
    road->startRoutine(watch());
    if (Window::isOpen())
        App::run();
    while (road)  // The road's node is destroyed with the scene.
        HeldClock::step(1.0 / 30);
    for (const Text& sprite : engine::SpriteBook::standard().missing())
        failures.push_back("there is no sprite \"" + sprite + "\"");
    return failures;
}

// Plays the road with new settings and no files, as on a first start, and prints how it has ended.
static bool playAfresh(const Text& name, const std::function<std::vector<Text>()>& travel)
{
    Text data = std::filesystem::temp_directory_path() / "client-tour-XXXXXX";
    // mkdtemp writes the new name over the X's, so `data` names the real folder from here on.
    if (!mkdtemp(data.data()))
        throw Fault("There is no room for " + data);
    Device::setup().dataPath = data;
    // Declared outside the branch so that the clock is still held during travel().
    std::optional<HeldClock> clock;
    if (!Window::isOpen())
        clock.emplace();
    const std::vector<Text> failures = travel();
    std::filesystem::remove_all(data);

    for (const Text& failure : failures)
        fmt::print("Road {} fails: {}\n", name, failure);
    if (failures.empty())
        fmt::print("Road {} has arrived.\n", name);
    return failures.empty();
}

bool play(const Text& name, const Text& folder)
{
    std::filesystem::create_directories(folder);
    return playAfresh(name, [&] {
        World world;
        world.prepareForPlayers();
        const Ref<Road> road = makeRoad(name);
        const Text pathStart = folder + "/" + name;
        const auto shared = road.as<SharedRoad>();
        if (!shared)
            return travel(road, [&] { road->begin(&world, pathStart); });

        // The road keeps a pointer to this list, so the list must outlive travel().
        std::list<Companion> others;
        for (int place = 2; place <= shared->players(); ++place)
            others.emplace_back(name, folder, place, !Window::isOpen());
        std::vector<Text> failures =
            travel(road, [&] { shared->begin(&world, pathStart, others, 1); });
        // Their output is printed only now, and a status other than 0 fails this player's road
        // too.
        for (Companion& other : others) {
            const ClientProgram program = other.end();
            fmt::print("{}", program.output);
            if (program.status != 0)
                failures.push_back("so does another player's way");
        }
        return failures;
    });
}

bool accompany(const Text& name, const Text& folder, const Text& initUrl, int port, int place)
{
    // A name of his own keeps his pictures from overwriting those of the first player, who saves
    // into the same folder.
    const Text hisName = name + (place == 2 ? "-second" : "-third");
    return playAfresh(hisName, [&] {
        Device::setup().channel.initUrl = initUrl;
        // Derives the till's address from initUrl, so that must be set first.
        World::payThere();
        std::list<Companion> first;
        first.emplace_back(port);
        const auto road = makeRoad(name).as<SharedRoad>();
        return travel(road, [&] { road->begin(nullptr, folder + "/" + hisName, first, place); });
    });
}

bool playAll(const Text& folder, bool headless)
{
    std::mutex printing;
    std::vector<Text> failed;
    const List<Text> names = roads();
    const auto playOne = [&](const Text& road) {
        const ClientProgram run({"--tour", folder, road}, headless);
        // Taken only after the road has ended, so that roads can run at the same time, and only
        // the printing and `failed` wait for each other.
        const std::lock_guard lock(printing);
        if (run.status == 0)
            return fmt::print("Road {} has arrived.\n", road);
        fmt::print("{}Road {} has ended with {}.\n", run.output, road, run.status);
        failed.push_back(road);
    };
    if (headless)
        sideBySide(names.view(), playOne);
    else
        std::ranges::for_each(names.view(), playOne);
    if (!failed.empty())
        fmt::print("Failed: {}\n", fmt::join(failed, ", "));
    return failed.empty();
}

}
