#include "sandbox/world.h"

#include "assets/cache/assets_manager.h"
#include "core/deployment.h"
#include "engine/assets/bundle.h"
#include "engine/base/files.h"
#include "engine/platform/device.h"
#include "sandbox/players_world.h"

#include <nlohmann/json.hpp>

#include <cstdio>

namespace sandbox {

// A world with a port of its own has its game servers at the next two ports. So guests find the
// next world where they have left the last one.
World::World(int webPort) : web(accounts, webPort)
{
    const auto beside = [&](int place) { return webPort == 0 ? 0 : webPort + place; };
    const Ref<Node> node = Node::create("LocalWorld");
    keepOnReload(node);
    game = node->add<GameServer>();
    sharedGame = Node::create("SharedServer", node)->add<GameServer>();
    try {
        game->open(accounts, beside(1));
        sharedGame->open(accounts, beside(2));
    } catch (const Fault&) {
        destroyNow(node);
        throw;
    }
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

// Players on this machine need no other network, so loopback counts as one.
static void countLoopbackAsNetwork()
{
    Device::setup().network = [detect = Device::setup().network] {
        const engine::Network found = detect();
        return found == engine::Network::None ? engine::Network::Local : found;
    };
}

void World::openForDeployment()
{
    int port = 0;
    if (std::sscanf(Device::setup().channel.initUrl.c_str(), "http://127.0.0.1:%5d", &port) != 1)
        return;
    countLoopbackAsNetwork();
    const Ref<Node> node = Node::create("PlayersWorld");
    keepOnReload(node);
    node->add<PlayersWorld>()->lookFrom(port);
}

// The second address is the same one: all host names that end with "localhost" are this machine.
void World::playAt(const Text& url)
{
    Device::setup().channel.initUrl = url + "/init,localhost" + url.substr(url.rfind(':'));
    if (Text& reports = deployment().kestrelReportUrl; reports.starts_with("http://127.0.0.1:"))
        reports = url + "/dot?";
    payThere();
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
    playAt(web.url());
    const Text path = AssetsManager::GetJsondb();
    const Bytes packaged = readFile(Device::packagePath() + "/and/" + path).value_or(Bytes());
    std::vector<ResourceFile> files = Bundle::read(packaged, path)->files();
    files.push_back({"edition.txt", {'2'}});
    web.publish(path, Bundle::write(files));
}

}
