/*
 * Lets two or three client programs play one road in step. Each counts the meeting places that it
 * has reached, onFrame exchanges the counts through the companions, and meet() holds travel() back
 * until the others have caught up. The account follows from the player's place, and the choice
 * between lead() and accompany() from who holds the world.
 */
#include "sandbox/tour/shared_road.h"

#include "actors/actor/player3d.h"
#include "engine/scene/scene.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "sandbox/boot/login_server.h"
#include "world/map/current_map.h"

namespace sandbox {

void SharedRoad::begin(World* world, const Text& pathStart, std::list<Companion>& others, int place)
{
    others_ = &others;
    place_ = place;
    Road::begin(world, pathStart);
}

Routine SharedRoad::travel()
{
    constexpr const char* accounts[] = {LoginServer::veteranAccount, LoginServer::companionAccount,
                                        LoginServer::thirdAccount};
    co_await enterAsVeteran(accounts[place_ - 1]);
    co_await meet();
    if (holdsWorld())
        co_await lead();
    else
        co_await accompany();
    co_await meet();
}

Routine SharedRoad::meet()
{
    ++reached_;
    // Without told_, the first player could end his road right after the last meeting, and onFrame
    // would stop before the others learn of it.
    co_await expect(
        "the other player", [&] { return told_ >= reached_ && heard_ >= reached_; }, 4 * patience);
}

Ref<InterMsg::InterGhost> SharedRoad::otherPlayer() const
{
    return playerInSight(holdsWorld() ? LoginServer::companionName : LoginServer::veteranName);
}

Ref<InterMsg::InterGhost> SharedRoad::playerInSight(const Text& name) const
{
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

// The first player's program hears from all others, and tells each of them how many meeting places
// all have reached.
void SharedRoad::onFrame()
{
    if (hasEnded())
        return;
    try {
        // Uses heard_ of the frame before. If the first player has reached 2 and the others 2 and
        // 1, he tells them 1, and nobody goes on. When the third reports 2, he tells them 2 a
        // frame later.
        told_ = holdsWorld() ? std::min(reached_, heard_) : reached_;
        heard_ = std::numeric_limits<uint8_t>::max();
        for (Companion& other : *others_)
            heard_ = std::min(heard_, other.step(told_));
    } catch (const Fault&) {
        App::quit();  // The other player's program reports the reason.
    }
}

}
