#pragma once

#include "engine/names.h"

// For scripts: the values of DisplayMap::mAutoFightState.
struct AutoFightState {
    static constexpr int32_t AUTO_NONE = 0, AUTO_HOOKING = 1, AUTO_FIGHTING = 2;
};

// For scripts: tells the server of steps, unless they play a scene of their own.
class OperationMsgSender : public Object {
public:
    enum class GameMode { Online, Offline, PlayAnimation };

    void SendMoveMsg(int32_t dir, int32_t newLogicX, int32_t newLogicY);
    void Init();
    void SendAttack();
    void SendUseSkillMsg();

    static inline GameMode gameMode = GameMode::Online;
};
