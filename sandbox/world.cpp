#include "sandbox/world.h"

#include "engine/device.h"

namespace sandbox {

World::World(int webPort) : web(accounts, webPort)
{
    const Ref<Node> node = Node::create("LocalWorld");
    keepOnReload(node);
    game = node->add<GameServer>();
    game->open(accounts);
    web.setGamePort(game->port());
    initUrlBefore_ = std::exchange(Device::setup().channel.initUrl, web.url() + "/init");
}

World::~World()
{
    Device::setup().channel.initUrl = initUrlBefore_;
    if (game)
        destroyNow(game->node());
}

}
