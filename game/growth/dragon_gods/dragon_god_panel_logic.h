#pragma once

#include "core/model_manager.h"

namespace DragonGod {
struct DragonGodData;
}
namespace InterMsg {
struct InterItem;
}
struct DragonGodBallBestAttrDB;

namespace LogicLibrary {

// Of dragon gods, so far only the balls that they wear.
class DragonGodPanelLogic : public ModelBase {
public:
    Ref<DragonGodBallBestAttrDB> GetDragonGodBallBestAttrDB(int32_t typeId);
    Ref<InterMsg::InterItem>
    GetGetDragonGodPositionDressItem(int32_t subType);  // of the chosen god

    void RequestDressDragonGodBall(int32_t dragonGodId, int32_t ballPos);
    void RequestUnDressDragonBall(int32_t dragonGodId, int32_t dressPos);
    void RequestDecomposeBall(const List<int32_t>& positions);

    Ref<DragonGod::DragonGodData> GetBallPanelCurSelectDragonGodData;  // the chosen god, or none
};

}
