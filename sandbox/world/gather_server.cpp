/*
 * Runs the gathering of plants, from the request to the regrowth. A request stores the plant and a
 * countdown in the role's Gathering state, and each tick checks that the plant is still in reach
 * before it counts down. At zero the plant leaves the land, the player may get an item, and a Seed
 * waits to put the plant back. Moving away, cancelling and harvesting all go through end, which
 * clears the stored plant.
 */
#include "sandbox/world/gather_server.h"

#include "protocol/records/ghost.h"
#include "sandbox/world/map_server.h"

namespace sandbox {

void GatherServer::onOpen()
{
    answer(Id::cReqCollectPlant, &GatherServer::begin);
    answer(Id::cReqCancelCollect, &GatherServer::end);
}

void GatherServer::begin(Session& session, uint32_t plant)
{
    // Seconds more than the client's progress bar takes, so that it is full before the plant goes.
    constexpr double barGoesFirst = 0.2;
    // A plant id of 0 in this state means that the role isn't gathering.
    Gathering& work = session.role->state<Gathering>();
    // Asking again for the same plant doesn't restart the countdown, while another plant replaces
    // the current one.
    if (const Thing* const found = plantInReach(session, plant); found && work.plant != plant) {
        // A plant with a full health of 2 takes 2.2 seconds.
        work = {plant, double(found->fullHealth) + barGoesFirst};
        const uint32_t id = session.role->object();
        part<MapServer>().tellAround(id, message(Id::cResPlayerStatusCollecting, id, plant));
    }
}

void GatherServer::end(Session& session)
{
    const uint32_t id = session.role->object();
    // The exchange clears the plant and tests the old value in one go, so the message goes out
    // once although onTick calls this for idle players too.
    if (std::exchange(session.role->state<Gathering>().plant, 0) != 0)
        part<MapServer>().tellAround(id, message(Id::cResPPlayerStatusEndCollect, id));
}

void GatherServer::onTick(double seconds)
{
    for (Session* const player : server().players()) {
        Gathering& work = player->role->state<Gathering>();
        // Looking the plant up anew on each tick ends the work of a player who walked away, or
        // whose plant somebody else harvested first.
        const Thing* const plant = work.plant != 0 ? plantInReach(*player, work.plant) : nullptr;
        if (!plant)
            end(*player);
        else if ((work.secondsLeft -= seconds) <= 0)
            harvest(*player, *plant);
    }
    for (Seed& seed : seeds_)
        if ((seed.secondsLeft -= seconds) <= 0)
            part<MapServer>().add(*seed.land, seed.plant);
    // The condition is the same as in the loop above, so a seed that has just grown is dropped
    // before the next tick could add it again.
    std::erase_if(seeds_, [](const Seed& seed) { return seed.secondsLeft <= 0; });
}

// The plant comes as a copy because the caller's pointer leads into land.things, from which the
// plant is removed here, while the seed and the kill still need its data.
void GatherServer::harvest(Session& session, Thing plant)
{
    constexpr double growingSeconds = 3;
    constexpr int32_t herb = 2004, salve = 2001;
    Land& land = part<MapServer>().landOf(session);
    end(session);
    part<MapServer>().remove(land, plant.id);
    // The seed points to its land, which therefore has to stay at its address until the plant is
    // back.
    seeds_.push_back({&land, plant, growingSeconds});
    if (plant.kind == herb)
        give(session, salve, 1);
    server().tellKill(session, plant);
}

const Thing* GatherServer::plantInReach(Session& session, uint32_t id)
{
    constexpr int32_t reach = 2;
    const Land& land = part<MapServer>().landOf(session);
    const auto found = land.things.find(id);
    if (found == land.things.end() || found->second.type != InterMsg::InterGhost::GHOST_TYPE_PLANT)
        return nullptr;
    const Thing& plant = found->second;
    return cellsBetween(session.role->x, session.role->y, plant.x, plant.y) <= reach ? &plant
                                                                                     : nullptr;
}

}
