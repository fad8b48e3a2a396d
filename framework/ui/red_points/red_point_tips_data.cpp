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

constexpr int32_t anyId = -1;  // the key in ancestorDic of the points that may change with any id

bool anyOf(const Map<int32_t, List<int32_t>>& tree, int32_t parent, bool (*isRed)(int32_t))
{
    const List<int32_t>* children = tree.find(parent);
    return children && std::ranges::any_of(children->view(), isRed);
}

int32_t countChildren(const Map<int32_t, List<int32_t>>& tree)
{
    int32_t count = 0;
    for (const auto& parent : tree)
        count += parent.value.size();
    return count;
}

}

bool RedPointTipsData::HasRedPoint(int32_t id)
{
    InitDic();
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
    return (!own || own->heedsServer) && client->mRedPointDic.get(id) > 0;
}

bool RedPointTipsData::IsAffected(int32_t id, const Value& changed)
{
    if (!changed.is<int32_t>() || changed.exact<int32_t>() <= 0)
        return true;
    const auto lightsUpWith = [id](int32_t other) {
        const List<int32_t>* ancestors = ancestorDic.find(other);
        return id == other || (ancestors && ancestors->contains(id));
    };
    return lightsUpWith(changed.exact<int32_t>()) || lightsUpWith(anyId);
}

void RedPointTipsData::indexAncestors()
{
    ancestorDic.clear();
    const auto addLeaves = [](int32_t ancestor, int32_t sub) {
        for (const int32_t leaf : subDic.get(sub))
            ancestorDic[leaf].add(ancestor);
    };
    for (const int32_t sub : subDic.keys())
        addLeaves(sub, sub);
    for (const auto& [main, subs, _] : mainDic)
        for (const int32_t sub : subs) {
            ancestorDic[sub].add(main);
            addLeaves(main, sub);
        }

    // A red point that the client works out by itself may change with any id.
    const List<int32_t> always;
    for (const OwnRedPoint& own : OwnRedPoint::all()) {
        always.add(own.id);
        always.addAll(ancestorDic.get(own.id));
    }
    ancestorDic.set(anyId, always);
}

void RedPointTipsData::InitDic()
{
    if (mainDic.empty() && subDic.empty())
        LoadJsonInitDic();
    if (!std::exchange(isInitRedPoint, true))
        RegisterClientRedPoint();
    LuaAddDic();

    // Scripts may have added ids to the tree. Then it has another number of links, and the
    // ancestors are indexed anew.
    const int32_t links = countChildren(mainDic) + countChildren(subDic);
    if (std::exchange(indexedLinks, links) != links)
        indexAncestors();
}

void RedPointTipsData::LoadJsonInitDic()
{
    enum { Main, Sub };
    for (const auto& [key, row, _] : JsonDB::client_redPoint_configDBDict)
        if (!row->_value.empty() && (row->_type == Main || row->_type == Sub))
            (row->_type == Main ? mainDic : subDic).set(row->_id, row->_value.clone());
    InitDailyPageRedPointInfo();
    indexedLinks = -1;
}

// The page of daily activities is red when one of them is.
void RedPointTipsData::InitDailyPageRedPointInfo()
{
    constexpr int32_t dailyPage = 1093;
    const List<int32_t> activities;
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
