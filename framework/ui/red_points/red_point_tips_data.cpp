/*
 * Decides whether a red point is lit, from the client's own checks and the marks in mRedPointDic.
 * mainDic leads from a main id to sub ids, subDic from a sub id to single points. HasRedPoint
 * fills both before it asks; the Check methods rely on that.
 */
#include "ui/red_points/red_point_tips_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/model_manager.h"
#include "net/features.h"
#include "net/inter_client.h"
#include "tables/ActivitywindowDB.h"
#include "tables/client_redPoint_configDB.h"
#include "ui/red_points/own_red_points.h"

namespace {

bool anyOf(const Map<int32_t, List<int32_t>>& tree, int32_t parent, bool (*isRed)(int32_t))
{
    const List<int32_t>* children = tree.find(parent);
    return children && std::ranges::any_of(children->view(), isRed);
}

}

bool RedPointTipsData::HasRedPoint(int32_t id)
{
    InitDic();
    // The id may stand at any level: CheckMain covers main ids and single points, the second test
    // covers sub ids.
    return CheckMain(id) || anyOf(subDic, id, CheckRedPoint);
}

bool RedPointTipsData::CheckMain(int32_t id)
{
    return anyOf(mainDic, id, CheckSub) || CheckRedPoint(id);
}

bool RedPointTipsData::CheckSub(int32_t id)
{
    return anyOf(subDic, id, CheckRedPoint) || CheckRedPoint(id);
}

bool RedPointTipsData::CheckRedPoint(int32_t id)
{
    const Ref<InterClient> client = Global::mInterClient;
    if (!client)
        return false;
    const OwnRedPoint* own = OwnRedPoint::find(id);
    if (own && own->isRed())
        return true;
    // The server's mark counts for points without an own check, and for those with heedsServer.
    return (!own || own->heedsServer) && client->mRedPointDic.get(id) > 0;
}

void RedPointTipsData::InitDic()
{
    if (mainDic.empty() && subDic.empty())
        LoadJsonInitDic();
    // The flag is set before the call, so registration runs once.
    if (!std::exchange(isInitRedPoint, true))
        RegisterClientRedPoint();
    LuaAddDic();
}

void RedPointTipsData::LoadJsonInitDic()
{
    enum { Main, Sub };
    // Rows with an empty list or another type are skipped. The clone keeps later changes out of
    // the table.
    for (const auto& [key, row, _] : JsonDB::client_redPoint_configDBDict)
        if (!row->_value.empty() && (row->_type == Main || row->_type == Sub))
            (row->_type == Main ? mainDic : subDic).set(row->_id, row->_value.clone());
    InitDailyPageRedPointInfo();
}

// The page of daily activities is red when one of them is.
void RedPointTipsData::InitDailyPageRedPointInfo()
{
    constexpr int32_t dailyPage = 1093;
    const List<int32_t> activities;
    // Both ends count: 100 and 299 are included.
    for (const auto& [key, row, _] : JsonDB::ActivitywindowDBDict)
        if (row->_id >= 100 && row->_id <= 299)
            activities.add(row->_RedUid);
    subDic.set(dailyPage, activities);
}

// The logic of the equipment window enters its red point among those of the server.
void RedPointTipsData::RegisterClientRedPoint()
{
    callFeature(ModelManager::Get("LogicLibrary.EquipSystemLogic"),
                "CheckEquipAppendSpiritRedPoint", false);
}

void RedPointTipsData::LuaAddDic() {}
