/*
 * Turns the server's messages about a growth system into events, and works out from the tables and
 * the bag whether a skill can rise or a break-through can start. Of what passes through, a logic
 * keeps the stage and the attributes, and it stores them before it tells the event, so a listener
 * that reads them back finds the new values. CheckCanUpgrade depends on that stored stage. The
 * break checks of the subclasses don't: they get the stage as dbKey and look up its row at each
 * call.
 */
#include "growth/systems/growth_system_logic.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "growth/skills/growth_skill.h"
#include "growth/stages/player_system_def.h"
#include "growth/systems/growth_system.h"
#include "messages/funcsystem.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "tables/collect_fairyismDB.h"
#include "tables/playersystem_lua_jsonDB.h"
#include "world/scene/display_ground.h"

using InterMsg::InterItemDef;

Map<int32_t, int64_t> attributesOf(const funcsystem::SystemAttNtfy& notice)
{
    Map<int32_t, int64_t> values;
    const List<Ref<funcsystem::singleAttribe>>& told = notice.SystemAttr;
    // The smaller of the two counts bounds the loop: a Size of 5 with 3 entries reads 3, and a
    // Size of 2 with 3 entries reads 2.
    for (int32_t i = 0; i < std::min(notice.Size, told.size()); ++i) {
        // With the codes 1, 2, 1, 3 the result holds the first value of 1 and the value of 2. The
        // entry for 3 isn't reached.
        if (values.has(told[i]->attribeCode))
            break;
        values.set(told[i]->attribeCode, told[i]->attribeValue);
    }
    return values;
}

namespace LogicLibrary {

Ref<GrowthSystemLogic> GrowthSystemLogic::of(int32_t system)
{
    const GrowthSystem& known = GrowthSystem::of(system);
    // A record with id 0 stands for no system, so no model is looked up for it.
    return known.id == 0
               ? nullptr
               : ModelManager::Get(Text("LogicLibrary.") + known.logic).as<GrowthSystemLogic>();
}

void GrowthSystemLogic::UpdateSystemDate(const Ref<funcsystem::funcsystem>& data)
{
    // A message without parameters leaves the last stage in place, yet its event still goes out.
    if (!data->windowparam.empty())
        playerSystemDef = DisplayGround::playerSystemDefDic.get(data->windowparam[0]);
    tell("SYSTEM_DATE", data);
}

void GrowthSystemLogic::UpdateMedicalInfo(const Ref<funcsystem::SysMedicalInfo>& info)
{
    tell("UPDATE_MEDICAL_INFO", info);
}

void GrowthSystemLogic::OnMedicalResult(const Ref<funcsystem::SysMedicalResult>& result)
{
    tell("MEDICAL_RESULT", result);
}

void GrowthSystemLogic::UpdateAutoStatus()
{
    tell("AUTO_JJ_STATUS");
}

void GrowthSystemLogic::UpdateRightDate(const Ref<funcsystem::SystemAttNtfy>& notice)
{
    attriDict = attributesOf(*notice);
    tell("RIGHT_DATE", notice);
}

void GrowthSystemLogic::UpdateAvatar(const Ref<funcsystem::SysAvatar>& avatar)
{
    tell("AVATAR", avatar);
}

void GrowthSystemLogic::UpdateSkillList(const Ref<funcsystem::S_C_SystemSkillInfo>& skills)
{
    tell("UPDATE_SKILL_LIST", skills);
}

void GrowthSystemLogic::UpdateTime()
{
    tell("UPDATE_TIME");
}

void GrowthSystemLogic::tell(const char* news, const Value& param) const
{
    MsgDispatch::SendMsg(Text(name_) + "_" + news, param);
}

bool GrowthSystemLogic::CheckCanUpgrade(int32_t skillID, int32_t skillLevel,
                                        InterMsg::InterSkill::ESkillType skillType) const
{
    const auto step = GrowthSkillStep::after(skillID, skillLevel, skillType);
    // Until a stage has been told, the grade counts as 0, so a step that needs grade 1 or more is
    // refused.
    if (!step || (playerSystemDef ? playerSystemDef->grade : 0) < step->grade)
        return false;
    // The bag isn't counted for a cost without an entry here. The flag decides alone, and
    // WingSystemLogic sets it to true.
    if (!InterClient::mItemDesp2.has(step->cost._key))
        return unknownItemIsEnough;
    return InterItemDef::GetItemNumInBag(step->cost._key) >= step->cost._value;
}

// Takes the value of the first pair and ignores its key and any further pairs. A missing row and
// an empty list both give 0, which the layer checks treat as a requirement of 0 layers and
// breakRow as no row.
int32_t GrowthSystemLogic::breakCondition(int32_t stage)
{
    const Ref<playersystem_lua_jsonDB> row = JsonDB::Get_playersystem_lua_jsonDB(stage);
    const List<DBVector2> conditions =
        row ? TableText::pairs(row->_upgrade_lv_condition) : List<DBVector2>();
    return conditions.empty() ? 0 : conditions[0]._value;
}

static Vec2 firstPair(const Text& list)
{
    const List<DBVector2> pairs = TableText::pairs(list);
    return pairs.empty() ? Vec2() : Vec2{float(pairs[0]._key), float(pairs[0]._value)};
}

FaZhenSystemLogic::EBreakFailType FaZhenSystemLogic::CheckCanBreak(int32_t layerNum,
                                                                   int32_t dbKey) const
{
    // The layer is tested before the items, so a player who lacks both gets DupNumFail.
    if (layerNum < GetBreakLayerNum(dbKey))
        return EBreakFailType::DupNumFail;
    // x is the item and y the count. If y is 5, then 4 in the bag give ItemNumFail and 5 give
    // None.
    const Vec2 cost = GetBreakItem(dbKey);
    return InterItemDef::GetItemNumInBag(int32_t(cost.x)) < int32_t(cost.y)
               ? EBreakFailType::ItemNumFail
               : EBreakFailType::None;
}

int32_t FaZhenSystemLogic::GetBreakLayerNum(int32_t dbKey) const
{
    return breakCondition(dbKey);
}

Vec2 FaZhenSystemLogic::GetBreakItem(int32_t dbKey) const
{
    const Ref<playersystem_lua_jsonDB> row = JsonDB::Get_playersystem_lua_jsonDB(dbKey);
    return row ? firstPair(row->_upgrade_lv_material) : Vec2();
}

Vec2 TraceSystemLogic::GetBreakItem(int32_t dbKey) const
{
    const Ref<collect_fairyismDB> row = breakRow(dbKey);
    return row ? firstPair(row->_consume) : Vec2();
}

int32_t TraceSystemLogic::GetMaxBless(int32_t dbKey) const
{
    const Ref<collect_fairyismDB> row = breakRow(dbKey);
    return row ? row->_max_bless : 0;
}

int32_t TraceSystemLogic::GetCollectFairyismID(int32_t dbKey) const
{
    return breakCondition(dbKey);
}

// Goes through two tables: the number in the stage's break condition is the key of the row that
// holds the cost and the most points.
Ref<collect_fairyismDB> TraceSystemLogic::breakRow(int32_t stage) const
{
    const int32_t key = GetCollectFairyismID(stage);
    return key == 0 ? nullptr : JsonDB::Get_collect_fairyismDB(key);
}

// Tests the layer alone, with no item cost as in FaZhenSystemLogic. Reaching the number exactly is
// enough.
bool WingSystemLogic::CheckCanBreak(int32_t layerNum, int32_t dbKey) const
{
    return layerNum >= GetBreakLayerNum(dbKey);
}

int32_t WingSystemLogic::GetBreakLayerNum(int32_t dbKey) const
{
    return breakCondition(dbKey);
}

}
