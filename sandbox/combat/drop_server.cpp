/*
 * Draws from a dead monster's drop list and lays what is won on the killer's land as things that
 * others see too. Beside the thing on the map, drops_ keeps its land, owner, count and remaining
 * seconds under the same id. A drop ends by being picked up or by running out of time, and either
 * way it must leave both the land and drops_.
 */
#include "sandbox/combat/drop_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "protocol/records/ghost.h"
#include "sandbox/bosses/boss_server.h"
#include "sandbox/equipment/decompose/decompose_server.h"
#include "sandbox/world/map_server.h"
#include "tables/itemdefDB.h"
#include "tables/mondefDB.h"

namespace sandbox {

namespace {

constexpr int32_t scatterCells = 2, armCells = 3;

// Returns a free cell near the source, or the source's own cell if all around it are taken.
std::pair<int32_t, int32_t> freeCellNear(const Land& land, const Thing& source)
{
    // The search widens ring by ring and takes the first free cell, from the highest y down and
    // from left to right. Around (10, 10) it tries (9, 11) first and gets no farther than two
    // cells.
    for (int32_t reach = 1; reach <= scatterCells; ++reach)
        for (int32_t y = source.y + reach; y >= source.y - reach; --y)
            for (int32_t x = source.x - reach; x <= source.x + reach; ++x)
                if (land.isFree(x, y))
                    return {x, y};
    return {source.x, source.y};
}

}

void DropServer::onOpen()
{
    answer(Id::cReqPickUp, &DropServer::pickUp);
}

void DropServer::onKill(Session& session, const Thing& monster)
{
    const int32_t times = BossServer::timesToDrop(session, monster);
    for (const Text& entry :
         StringHelper::SplitString(JsonDB::Get_mondefDB(monster.kind)->_drop_id, '|')) {
        // An entry holds type, count and percent: "10045;2;30" would lay two of item 10045 in 30
        // of 100 draws. Each draw is made anew, so 100 percent and three draws lay three separate
        // things.
        const List<Text> fields = StringHelper::SplitString(entry, ';');
        for (int32_t draw = 0; draw < times; ++draw)
            if (std::uniform_int_distribution(1, 100)(chance_) <= BQUtil::ParseInt(fields[2]))
                drop(session, monster, BQUtil::ParseInt(fields[0]), BQUtil::ParseInt(fields[1]));
    }
}

void DropServer::onTick(double seconds)
{
    // The stored land is used, as the owner may have gone to another map by now. The entries are
    // erased after the loop, because erasing inside it would break the iteration.
    for (auto& [id, drop] : drops_)
        if ((drop.seconds -= seconds) <= 0)
            part<MapServer>().remove(*drop.land, id);
    std::erase_if(drops_, [](const auto& entry) { return entry.second.seconds <= 0; });
}

void DropServer::drop(Session& owner, const Thing& source, int32_t type, int32_t count)
{
    Land& land = part<MapServer>().landOf(owner);
    const auto [x, y] = freeCellNear(land, source);
    Thing& item = part<MapServer>().add(land, {.type = InterMsg::InterGhost::GHOST_TYPE_MAP_ITEM,
                                               .name = JsonDB::Get_itemdefDB(type)->_name,
                                               .cloth = type,
                                               .x = x,
                                               .y = y});
    // The details name the thing's own id, which is known only after it has been added to the
    // land.
    item.details =
        message(Id::cNotifyMapItemOwner, item.id, owner.role->object(), type, source.id, count);
    drops_[item.id] = {&land, owner.role->object(), count};
}

void DropServer::pickUp(Session& session, uint32_t id)
{
    const Role& role = *session.role;
    Land& land = part<MapServer>().landOf(session);
    // The id comes from the client, so it must belong to a drop and lie on the land where the
    // player is now. Otherwise the request ends without an answer.
    if (!drops_.contains(id) || !land.things.contains(id))
        return;
    const Drop drop = drops_.at(id);
    const Thing& item = land.things.at(id);
    // Only the owner may take it, from three cells away at most.
    if (drop.owner != role.object() || cellsBetween(role.x, role.y, item.x, item.y) > armCells)
        return;
    for (const DBVector2& gain : part<DecomposeServer>().pickedUp(role, item.cloth, drop.count))
        give(session, gain._key, gain._value);
    // The effect is told by the thing's id, so it goes out while the thing still lies there. The
    // item is a reference into the land and must not be read after the removal.
    part<MapServer>().tellWatchers(id, message(Id::cNtyPickUpEffect, id, role.object()));
    part<MapServer>().remove(land, id);
    drops_.erase(id);
}

}
