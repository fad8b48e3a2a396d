#pragma once

#include "core/model_manager.h"

namespace CommonSpace {
struct PlayerFacadeInfo;
}
namespace FlowerSystem {
struct S_C_GivePlayerInfo;
struct S_C_Send_Flower_Val;
}

namespace LogicLibrary {

// Somebody who can get flowers.
struct FlowerMember : Object {
    int64_t role() const;

    Ref<CommonSpace::PlayerFacadeInfo> facade;
    bool isOnline = true;
    int32_t intimacy = 0;
    int32_t title = 0;  // his office in the guild
};

// Keeps what outlasts the flower window: who got flowers lately, whether the player is still asked
// before he gives some, and the rain of petals that everybody sees.
class FlowerSystemLogic : public ModelBase {
public:
    static constexpr const char* UPDATE_FLOWER_VALUE = "FlowerSystemLogic_UPDATE_FLOWER_VALUE";

    void UpdateGivenMemData(const Ref<FlowerSystem::S_C_GivePlayerInfo>& receiver);
    void OnReceiveFlowerValue(const Ref<FlowerSystem::S_C_Send_Flower_Val>& value);

    void AddRecentMember(const Ref<FlowerMember>& member);
    void OnFlowerResult(const Text& effect);

    List<Ref<FlowerMember>> givenMemData;  // who got flowers lately, the newest first
    bool isPopWindow = true;               // the player is asked before a gift to a stranger
    bool asksForDiamonds = true;           // the player is asked before he pays diamonds

private:
    bool isPlayFlowerEffect = false;
};

}
