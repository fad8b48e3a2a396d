#include "sandbox/world.h"

#include "assets/cache/assets_manager.h"
#include "engine/assets/bundle.h"
#include "engine/base/files.h"
#include "engine/base/log.h"
#include "engine/platform/device.h"
#include "sandbox/visitor.h"
#include "sandbox/world_keeper.h"

#include <nlohmann/json.hpp>

#include <cstdio>

namespace sandbox {

// A world on a port of its own has its game servers beside it, so that guests find the next one
// where they left the last.
World::World(int webPort) : web(accounts, webPort)
{
    const auto beside = [&](int place) { return webPort == 0 ? 0 : webPort + place; };
    const Ref<Node> node = Node::create("LocalWorld");
    keepOnReload(node);
    game = node->add<GameServer>();
    game->open(accounts, beside(1));
    sharedGame = Node::create("SharedServer", node)->add<GameServer>();
    sharedGame->open(accounts, beside(2));
    game->latency = sharedGame->latency = lineDelay.value_or(0);
    web.setGamePort(game->port(), sharedGame->port());
    initUrlBefore_ = std::exchange(Device::setup().channel.initUrl, web.url() + "/init");
    payThere();
}

World::~World()
{
    Device::setup().channel.initUrl = initUrlBefore_;
    if (game)
        destroyNow(game->node());
}

// Who plays on this machine needs no other network.
static void countLoopbackAsNetwork()
{
    Device::setup().network = [detect = Device::setup().network] {
        const engine::Network found = detect();
        return found == engine::Network::None ? engine::Network::Local : found;
    };
}

std::unique_ptr<World> World::openForDeployment()
{
    int port = 0;
    if (std::sscanf(Device::setup().channel.initUrl.c_str(), "http://127.0.0.1:%5d", &port) != 1)
        return nullptr;
    countLoopbackAsNetwork();
    try {
        auto world = std::make_unique<World>(port);
        world->prepareForPlayers();
        world->game->node()->add<WorldKeeper>();
        return world;
    } catch (const Fault& problem) {
        engine::Log::plain(Text("Joining the world that runs already: ") + problem.what());
        payThere();
        const Ref<Node> node = Node::create("Visitor");
        keepOnReload(node);
        node->add<Visitor>()->port = port + 1;
        return nullptr;
    }
}

void World::payThere()
{
    Device::Channel& channel = Device::setup().channel;
    channel.info.set("till", channel.initUrl.substr(0, channel.initUrl.find("/init")) + "/till");
}

void World::signInAs(const Text& account)
{
    Device::setup().channel.account = nlohmann::json{{"user", account}}.dump();
}

void World::prepareForPlayers()
{
    // All hosts below "localhost" are this machine.
    Device::setup().channel.initUrl += ",localhost" + web.url().substr(web.url().rfind(':'));

    const Text path = AssetsManager::GetJsondb();
    const Bytes packaged = readFile(Device::packagePath() + "/and/" + path).value_or(Bytes());
    std::vector<ResourceFile> files = Bundle::read(packaged, path)->files();
    files.push_back({"edition.txt", {'2'}});
    web.publish(path, Bundle::write(files));
}

}
