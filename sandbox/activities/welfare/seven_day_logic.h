#pragma once

#include "engine/names.h"

// In the place of the logic that scripts supply in the game.
namespace LogicLibrary {

class SevenDayTargetLogic : public Object {};

class SevenDayItemLogic : public Object {
public:
    void OnAwake(const Value& cell) { said.add("OnAwake"); }
    void OnStart() { said.add("OnStart"); }
    void OnUpdate() {}
    void On_Click() { said.add("On_Click"); }

    List<Text> said;
};

}
