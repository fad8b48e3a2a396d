/*
 * Holds the player's god skills, looks and reached goal, sends the requests about them, and works
 * out levels, demands, costs and attributes for the panels. A request that changes something
 * passes through ask() and is refused while its slot awaits an answer. News of skills and looks is
 * stored, frees the slot it answers, and is then announced by an event on which panels redraw. The
 * server names a row of GodSkillDB, while the map is keyed by skill, so keep() looks up the one to
 * find the other.
 */
#include "growth/god_skills/god_skill_panel_logic.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "growth/god_skills/god_skill_data.h"
#include "messages/GodSkill.h"
#include "net/inter_client.h"
#include "protocol/records/item_def.h"
#include "tables/GodSkillDB.h"
#include "tables/GodSkill_hole_infoDB.h"
#include "tables/TargetAttriDB.h"
#include "tables/godSkill_appearanceDB.h"
#include "ui/kit/attribute_sum.h"

namespace LogicLibrary {

// A demand names a hole by its number, and a look by its number + 1000.
constexpr int32_t looksFrom = 1000;

// Sends a request that carries a single number. The pointer to a member tells both the type of the
// request and the field to fill, so one body serves messages whose fields differ in name. The slot
// is asked first, and if it refuses, nothing is built or sent.
template<class Request, class Field>
bool GodSkillPanelLogic::ask(DeedSlot& deed, int32_t number, Field Request::* field, int32_t value)
{
    if (!deed.ask())
        return false;
    const auto request = make<Request>();
    (*request).*field = value;
    Global::SendLuaMsg(ProtoName, number, request);
    return true;
}

void GodSkillPanelLogic::Send_Get_All_GodSkillInfo()
{
    // It changes nothing, so no slot guards it, and it can be sent at each start of a page.
    Global::SendLuaMsg(ProtoName, 100, nullptr);
}

bool GodSkillPanelLogic::Send_Msg_C2S_God_Notify_practice(int32_t skill)
{
    // Practice, learning and break-through share one slot, so while one of them awaits its answer
    // the other two are refused as well.
    return ask(raising, 101, &GodSkill::Msg_C2S_God_Notify_practice::nGodSkillID, skill);
}

bool GodSkillPanelLogic::Send_Learn_Passivekill(int32_t skill)
{
    return ask(raising, 103, &GodSkill::Msg_C2S_God_Notify_LearnPassivekill::nGodSkillID, skill);
}

bool GodSkillPanelLogic::Send_Msg_C2S_God_Notify_Break(int32_t skill)
{
    return ask(raising, 106, &GodSkill::Msg_C2S_God_Notify_Break::nGodSkillID, skill);
}

bool GodSkillPanelLogic::Send_Msg_C2S_GodSkill_Appearance_Upgrade(int32_t look)
{
    // Raising a look and wearing one have separate slots, so neither holds up the other.
    return ask(raisingLook, 107, &GodSkill::C2S_GodSkill_Appearance_Upgrade::type, look);
}

bool GodSkillPanelLogic::Send_Msg_C2S_GodSkill_Appearance_Wear(int32_t look)
{
    return ask(changingLook, 108, &GodSkill::C2S_GodSkill_Appearance_Wear::type, look);
}

void GodSkillPanelLogic::Send_Request_NotifyAdvancePanelData()
{
    Global::SendLuaMsg(ProtoName, 104, Text());
}

void GodSkillPanelLogic::Send_EnterNotifyCopy(int32_t step)
{
    Global::SendLuaMsg(ProtoName, 105, std::to_string(step));
}

// The server may answer a practice with the state of all skills. But it also sends that state for
// other reasons, so only a change ends the wait.
void GodSkillPanelLogic::keep(const Skill& skill)
{
    // Without its row the skill's id can't be found, so an empty skill or an unknown row is
    // dropped and the old state stays.
    const auto row = skill ? JsonDB::GodSkillDBDict.get(skill->nGodSkillID) : nullptr;
    if (!row)
        return;
    // The row changes with the level, so a new level shows as another nGodSkillID, a practice as
    // other experience, and a break-through that falls due or is done as another nNeedBreak. A
    // skill seen for the first time counts as changed too. The old state must be read before set()
    // replaces it.
    const Skill before = skills.get(row->_godskill_id);
    if (!before || before->nGodSkillID != skill->nGodSkillID ||
        before->nGodSkillExp != skill->nGodSkillExp || before->nNeedBreak != skill->nNeedBreak)
        raising.answered();
    skills.set(row->_godskill_id, skill);
}

// Keeps the whole state before any panel is told, since skills demand levels of one another and of
// looks.
void GodSkillPanelLogic::UpdateAllGodSkillData(
    const Ref<GodSkill::Msg_S2C_God_Notify_SendGodSkillAllInfo>& all)
{
    for (const Skill& skill : all->godSkillInfo)
        keep(skill);
    for (const Look& look : all->appearanceList) {
        // stageOf() still reads the old stage here, so this must come before looks.set(). With
        // stage 2 held, a message with 3 ends the wait, and one with 2 leaves it.
        if (look->level != stageOf(look->type))
            raisingLook.answered();
        looks.set(look->type, look);
    }
    goal = all->godSkillTargetAttrId;
    // A type of 0 names no look, and the one worn so far is kept.
    if (all->appearType > 0) {
        if (all->appearType != Global::mInterClient->godSkillAppearanceType)
            changingLook.answered();
        Global::mInterClient->godSkillAppearanceType = all->appearType;
    }
    MsgDispatch::SendMsg(All_GodSkill_Data, all);
}

void GodSkillPanelLogic::UpdateUpGradeGodSkillData(
    const Ref<GodSkill::Msg_S2C_God_Notify_UpGodSkillSingleInfo>& one)
{
    // News of a single skill ends the wait by itself, even if keep() finds nothing changed.
    raising.answered();
    keep(one->godSkillInfo);
    goal = one->godSkillTargetAttrId;
    MsgDispatch::SendMsg(UpGradeGodSkill_Data, one);
}

void GodSkillPanelLogic::UpdateNotifyAdvancePanelData(
    const Ref<GodSkill::Msg_S2C_God_Notify_AdvanceNotice>& steps)
{
    MsgDispatch::SendMsg(NotifyAdvancePanel_Data, steps);
}

void GodSkillPanelLogic::UpdateSendTaskBarActiveNotice(
    const Ref<GodSkill::Msg_S2C_SendTaskBarActiveNotice>& notice)
{
    MsgDispatch::SendMsg("GodSkillPanelLogic_SendTaskBarActiveNotice", notice);
}

void GodSkillPanelLogic::UpdateAutoUpGradeState()
{
    // The slot is freed before the event goes out, so a listener may already ask again.
    raising.answered();
    MsgDispatch::SendMsg(Auto_UpGrade_State);
}

void GodSkillPanelLogic::UpdateCurGodSkillAppearanceType(
    const Ref<GodSkill::Msg_S_C_GodSkill_Appearance_Type>& worn)
{
    changingLook.answered();
    Global::mInterClient->godSkillAppearanceType = worn->appearType;
    MsgDispatch::SendMsg(Update_Appear_Type, {}, true);
}

int32_t GodSkillPanelLogic::levelOf(int32_t skill) const
{
    const Skill held = skills.get(skill);
    return held ? int32_t(held->nGodSkillLevel) : 0;
}

Ref<GodSkillDB> GodSkillPanelLogic::rowOf(int32_t skill) const
{
    // A held skill names its row directly. For others the table is searched, and the first row of
    // that skill in table order is taken.
    if (const Skill held = skills.get(skill))
        return JsonDB::GodSkillDBDict.get(held->nGodSkillID);
    for (const auto& [key, row, _] : JsonDB::GodSkillDBDict)
        if (row->_godskill_id == skill)
            return row;
    return nullptr;
}

Ref<GodSkillDB> GodSkillPanelLogic::nextOf(const Ref<GodSkillDB>& row)
{
    // Levels of a skill follow one another by id, and an _experience of 0 marks the last. The
    // second check keeps the step within the skill: if rows 301 to 303 belonged to one skill and
    // 304 to another, 303 would have no next row.
    const auto next = row->_experience > 0 ? JsonDB::GodSkillDBDict.get(row->_id + 1) : nullptr;
    return next && next->_godskill_id == row->_godskill_id ? next : nullptr;
}

// "1002;1" asks for the first stage of look 2, "3;5" for level 5 of the skill in hole 3.
static std::optional<DBVector2> demandIn(const GodSkillDB& row)
{
    // Only a single pair counts as a demand. No pair, or several, is treated as none.
    const List<DBVector2> demands = TableText::pairs(row._uplevel);
    return demands.size() == 1 ? std::optional(demands[0]) : std::nullopt;
}

bool GodSkillPanelLogic::meets(const GodSkillDB& row) const
{
    const auto demand = demandIn(row);
    // A row without a demand is open if it belongs to a hole, but counts as not met for other
    // skills.
    if (!demand)
        return JsonDB::GodSkill_hole_infoDBDict.has(row._godskill_id);
    // For "1002;1" the key is above 1000 and leaves 2, so the stage of look 2 must be at least 1.
    // For "3;5" the level of skill 3 must be at least 5.
    if (demand->_key > looksFrom)
        return stageOf(demand->_key % looksFrom) >= demand->_value;
    return levelOf(demand->_key) >= demand->_value;
}

Text GodSkillPanelLogic::demandOf(const GodSkillDB& row) const
{
    const auto demand = demandIn(row);
    if (!demand || demand->_value == 0)
        return "";
    if (demand->_key > looksFrom) {
        const auto look = InterClient::GodSkillDataDic.get(demand->_key % looksFrom);
        return look ? Global::GetTip("TIP_UPGODSKILL_TIP2", look->nName, demand->_value) : "";
    }
    const auto hole = JsonDB::GodSkill_hole_infoDBDict.get(demand->_key);
    // The wording depends on whose row makes the demand, a hole's or another skill's, and not on
    // what is demanded.
    const bool isOfHole = JsonDB::GodSkill_hole_infoDBDict.has(row._godskill_id);
    return hole ? Global::GetTip(isOfHole ? "CONDITION_TEXT" : "TIP_UPGODSKILL_TIP", hole->_name,
                                 demand->_value)
                : "";
}

Text GodSkillPanelLogic::shortDemandOf(const GodSkillDB& row) const
{
    const auto demand = demandIn(row);
    if (!demand || demand->_value == 0)
        return "";
    if (demand->_key > looksFrom) {
        const auto look = InterClient::GodSkillDataDic.get(demand->_key % looksFrom);
        return look ? look->nName + Global::GetTip("G_S_M_L_I_D_2", demand->_value) : "";
    }
    const auto hole = JsonDB::GodSkill_hole_infoDBDict.get(demand->_key);
    return hole ? hole->_name + std::to_string(demand->_value) + Global::GetTip("G_10437") : "";
}

bool GodSkillPanelLogic::needsBreak(int32_t skill) const
{
    const Skill held = skills.get(skill);
    return held && held->nNeedBreak == 1;
}

List<DBVector2> GodSkillPanelLogic::costOf(int32_t skill) const
{
    const Ref<GodSkillDB> row = rowOf(skill);
    // While a break-through is due it has a price of its own. A skill without a row gets an empty
    // list, which canRaise() takes as a no.
    return !row ? List<DBVector2>() : needsBreak(skill) ? row->_break_consume : row->_items;
}

bool GodSkillPanelLogic::canRaise(int32_t skill) const
{
    const Ref<GodSkillDB> row = rowOf(skill);
    const List<DBVector2> cost = costOf(skill);
    // The order matters: meets() needs a row, and cost[0] may be read only once the list is known
    // to hold something. Only the first entry is counted, so a price of 5 is met by 5 in the bag
    // but not by 4.
    return row && row->_experience > 0 && meets(*row) && !cost.empty() &&
           InterMsg::InterItemDef::GetItemNumInBag(cost[0]._key) >= cost[0]._value;
}

int32_t GodSkillPanelLogic::stageOf(int32_t look) const
{
    const Look held = looks.get(look);
    return held ? int32_t(held->level) : 0;
}

Ref<godSkill_appearanceDB> GodSkillPanelLogic::lookRow(int32_t look, int32_t stage)
{
    for (const auto& [key, row, _] : JsonDB::godSkill_appearanceDBDict)
        if (row->_type == look && row->_stage == stage)
            return row;
    return nullptr;
}

Ref<godSkill_appearanceDB> GodSkillPanelLogic::nextStage(int32_t look, int32_t stage)
{
    Ref<godSkill_appearanceDB> next;
    // Stages 0 and 1 both look for a stage above 1, so a locked look gets the row of stage 2. The
    // lowest of the higher stages wins, whatever the order of the table or its gaps: with stages
    // 1, 2 and 4, a look at 2 gets 4.
    for (const auto& [key, row, _] : JsonDB::godSkill_appearanceDBDict)
        if (row->_type == look && row->_stage > std::max(stage, 1) &&
            (!next || row->_stage < next->_stage))
            next = row;
    return next;
}

Map<int32_t, int64_t> GodSkillPanelLogic::attributes() const
{
    AttributeSum all;
    // rowOf() gives a first row even for a hole that the server hasn't listed, so has() must be
    // asked before, or the player would be credited with attributes he doesn't have.
    for (const int32_t hole : JsonDB::GodSkill_hole_infoDBDict.keys())
        if (const auto row = skills.has(hole) ? rowOf(hole) : nullptr)
            all.add(row->_t_attack_addition1);
    for (const auto& [type, look, _] : looks)
        if (const auto row = lookRow(type, look->level))
            all.add(row->_attr);
    if (const auto row = JsonDB::TargetAttriDBDict.get(goal))
        all.add(row->_attributecolumn);
    // The entry under code 0 is taken out, so it reaches neither the shown lines nor the fighting
    // power.
    const Map<int32_t, int64_t> sum = all.byCode();
    sum.remove(0);
    return sum;
}

int32_t GodSkillPanelLogic::bonus() const
{
    int32_t sum = 0;
    // Holes that aren't held are left out as in attributes(). Two holes with 150 and 250 give 400,
    // which is 4 percent.
    for (const int32_t hole : JsonDB::GodSkill_hole_infoDBDict.keys())
        if (const auto row = skills.has(hole) ? rowOf(hole) : nullptr)
            sum += row->_param_1;
    return sum;
}

}
