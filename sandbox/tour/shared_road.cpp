#include "sandbox/tour/shared_road.h"

#include "actors/actor/player3d.h"
#include "engine/scene/scene.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "sandbox/boot/login_server.h"
#include "world/map/current_map.h"

namespace sandbox {

void SharedRoad::begin(World* world, const Text& pathStart, Companion& other)
{
    other_ = &other;
    Road::begin(world, pathStart);
}

Routine SharedRoad::travel()
{
    if (holdsWorld()) {
        co_await enterAsVeteran();
        co_await meet();
        co_await lead();
    } else {
        co_await enterAsVeteran(LoginServer::companionAccount);
        co_await meet();
        co_await accompany();
    }
    co_await meet();
}

Routine SharedRoad::meet()
{
    ++reached_;
    co_await expect(
        "the other player", [&] { return told_ >= reached_ && others_ >= reached_; }, 4 * patience);
}

Ref<InterMsg::InterGhost> SharedRoad::otherPlayer() const
{
    const Text name = holdsWorld() ? LoginServer::companionName : LoginServer::veteranName;
    for (const auto& [id, record, _] : world::map()->mGhosts)
        if (record->mName == name)
            return record;
    return nullptr;
}

Ref<Player3D> SharedRoad::otherFigure() const
{
    const Ref<InterMsg::InterGhost> record = otherPlayer();
    return record ? world::model(record->mID) : nullptr;
}

void SharedRoad::onFrame()
{
    if (hasEnded())
        return;
    try {
        others_ = other_->step(reached_);
        told_ = reached_;
    } catch (const Fault&) {
        App::quit();  // he tells why
    }
}

}
