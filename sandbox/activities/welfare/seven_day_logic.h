#pragma once

#include "engine/names.h"

// In the game, scripts supply these classes. The ones here stand in for them, and note which
// methods were called.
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
