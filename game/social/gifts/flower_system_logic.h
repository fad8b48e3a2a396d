#pragma once

#include "core/model_manager.h"

namespace CommonSpace {
struct PlayerFacadeInfo;
}
namespace FlowerSystem {
struct S_C_FlowerLanguagePanel;
struct S_C_GivePlayerInfo;
struct S_C_ReceiveFlowerPanel;
struct S_C_SendFlowerPanel;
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

// Passes on to the flower pages what the server tells. It keeps what outlasts them: who got flowers
// lately, whether the player is still asked before he gives some, and the rain of petals that
// everybody sees.
class FlowerSystemLogic : public ModelBase {
public:
    static constexpr const char* UPDATE_GIVEN_EVENT = "FlowerSystemLogic_UPDATE_GIVEN_EVENT";
    static constexpr const char* UPDATE_FLORAL_MONEY = "FlowerSystemLogic_UPDATE_FLORAL_MONEY";
    static constexpr const char* UPDATE_ACCEPT_RECORD = "FlowerSystemLogic_UPDATE_ACCEPT_RECORD";
    static constexpr const char* UPDATE_FLOWER_VALUE = "FlowerSystemLogic_UPDATE_FLOWER_VALUE";

    void UpdateGivenRecord(const Ref<FlowerSystem::S_C_SendFlowerPanel>& events);
    void UpdateFloralMoney(const Ref<FlowerSystem::S_C_FlowerLanguagePanel>& state);
    void UpdateAcceptRecord(const Ref<FlowerSystem::S_C_ReceiveFlowerPanel>& gifts);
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
