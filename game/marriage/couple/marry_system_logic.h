#pragma once

#include "core/model_manager.h"

namespace MarrySystem {
struct S_C_MateRoleID;
}

namespace LogicLibrary {

// Of marriage, so far only whether the player is married, and to whom.
class MarrySystemLogic : public ModelBase {
public:
    void C_S_Attention_Somebody(const Text& roleId);  // follows that player
    void UpdateMainCharacterMarriageStatus(const Ref<MarrySystem::S_C_MateRoleID>& status);
};

}
