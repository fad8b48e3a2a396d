/*
 * Copies what a fight needs to know of a player or a monster into one shape, so that the rules of
 * combat can treat both alike.
 */
#include "sandbox/combat/fighter.h"

#include "config/json_db.h"
#include "protocol/records/ghost.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/strength.h"
#include "tables/mondefDB.h"

namespace sandbox {

// Health is what the wounds leave: 500 with 120 wounds gives 380.
Fighter::Fighter(Session& player)
    : player(&player),
      id(player.role->object()),
      type(InterMsg::InterGhost::GHOST_TYPE_PLAYER),
      name(player.role->name),
      x(player.role->x),
      y(player.role->y),
      health(Strength::fullHealth(*player.role) - player.role->state<Character>().wounds),
      attack(Strength::attack(*player.role)),
      defence(Strength::defence(*player.role))
{
}

// The monster's kind must have a row in mondefDB, which supplies attack and defence.
Fighter::Fighter(Thing& monster)
    : monster(&monster),
      id(monster.id),
      type(monster.type),
      name(monster.name),
      x(monster.x),
      y(monster.y),
      health(monster.health),
      attack(JsonDB::Get_mondefDB(monster.kind)->_power),
      defence(JsonDB::Get_mondefDB(monster.kind)->_defence)
{
}

int32_t Fighter::cellsTo(const Fighter& other) const
{
    return cellsBetween(x, y, other.x, other.y);
}

}
