#pragma once

#include "core/model_manager.h"

namespace GodsSystem {
struct BattleData;
}

namespace LogicLibrary {

// Of the gods, so far only the slots of those that go into battle.
class GodsSystemPanelLogic : public ModelBase {
public:
    List<Ref<GodsSystem::BattleData>> allBattleDataList;
};

}
