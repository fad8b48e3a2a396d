#pragma once

#include "engine/names.h"

// Stands for the logic that scripts supply in the game.
namespace LogicLibrary {

class SDTButtonLogic : public Object {};
class SDTDragObjLogic : public Object {};

}
