#pragma once

#include "core/model_manager.h"

namespace LogicLibrary {

// Where the player goes when he has cleared a dungeon's floor.
class FuBenWinLogic : public ModelBase {
public:
    int32_t CheckNextNeedLevel(int32_t typeId, int32_t configId);  // -1 without a next floor
    void ChallengeNext(int32_t typeId, int32_t configId);  // leaves if the player may not go on
    void Leave();
};

}
