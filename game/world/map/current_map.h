#pragma once

#include "engine/names.h"

namespace InterMsg {
struct InterCharacter;
struct InterGhost;
struct InterMap;
}

class DisplayPixesObject;
class Player3D;
struct mapinfoDB;

// Short ways to what is on the current map. Each gives none, or an empty text, where there is no
// such thing, also outside the game.
namespace world {

Ref<InterMsg::InterMap> map();
Text mapId();
Ref<mapinfoDB> mapRow();
Ref<InterMsg::InterCharacter> self();  // the player's own record
bool isSelf(uint32_t id);
bool isSafe(int32_t x, int32_t y);

// These find an entity by its id: what the server has told of it, the object that stands for it on
// the map, and the same object as a figure.
Ref<InterMsg::InterGhost> record(uint32_t id);
Ref<DisplayPixesObject> object(uint32_t id);
Ref<Player3D> model(uint32_t id);

}
