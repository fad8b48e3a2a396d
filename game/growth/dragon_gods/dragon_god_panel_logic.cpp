#include "growth/dragon_gods/dragon_god_panel_logic.h"

#include "config/json_db.h"
#include "config/table_keys.h"
#include "core/global.h"
#include "messages/DragonGod.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/DragonGodBallBestAttrDB.h"
#include "tables/DragonGodBallDressDB.h"

namespace LogicLibrary {

Ref<DragonGodBallBestAttrDB> DragonGodPanelLogic::GetDragonGodBallBestAttrDB(int32_t typeId)
{
    return JsonDB::Get_DragonGodBallBestAttrDB(typeId);
}

Ref<InterMsg::InterItem> DragonGodPanelLogic::GetGetDragonGodPositionDressItem(int32_t subType)
{
    if (!GetBallPanelCurSelectDragonGodData)
        return nullptr;
    for (const auto& fitting : JsonDB::DragonGodBallDressDBDict)
        if (fitting.value->_ballSubtype == subType) {
            const auto place = JsonDB::Get_DragonGodBallDressDB(TableKeys::dragonGodBall(
                GetBallPanelCurSelectDragonGodData->nDragonGodId, fitting.value->_ballPosIndex));
            return place ? Global::mInterClient->DragonGodDressBagItemDic.get(place->_dressPos)
                         : nullptr;
        }
    return nullptr;
}

void DragonGodPanelLogic::RequestDressDragonGodBall(int32_t dragonGodId, int32_t ballPos)
{
    const auto request = make<DragonGod::C_S_DressDragonGodBall>();
    request->nDragonGodId = dragonGodId;
    request->nBallPos = ballPos;
    Global::SendLuaMsg("DragonGod", 103, request);
}

void DragonGodPanelLogic::RequestUnDressDragonBall(int32_t dragonGodId, int32_t dressPos)
{
    const auto request = make<DragonGod::C_S_UnDressDragonBall>();
    request->nDragonGodId = dragonGodId;
    request->nDressPos = dressPos;
    Global::SendLuaMsg("DragonGod", 104, request);
}

void DragonGodPanelLogic::RequestDecomposeBall(const List<int32_t>& positions)
{
    const auto request = make<DragonGod::S_C_DecomposeBall>();
    request->nPos = positions;
    Global::SendLuaMsg("DragonGod", 107, request);
}

}
