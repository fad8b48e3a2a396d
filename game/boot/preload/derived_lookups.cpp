/*
 * Turns the loaded tables into lookups with the keys that other code asks for, such as a skill
 * with its grade or a map with a birth place. SetDBGlobalDic runs the builders one after another
 * inside a guard, so the tables must have been loaded before it is called. Most builders empty
 * their lookup and fill it from one table, either with the rows themselves or with objects made
 * from them. The growth stages differ: two tables add to the same objects, and stages already
 * present are kept.
 */
#include "boot/preload/net_loader_master.h"
#include "combat/skills/job_skill_def.h"
#include "combat/skills/union_skill_def.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "growth/god_skills/god_skill_data.h"
#include "growth/runes/rune_system_attribute.h"
#include "growth/stages/player_system_def.h"
#include "net/client_state.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/bqwindow_panelDB.h"
#include "tables/bufftriggerDB.h"
#include "tables/fb_find_wayDB.h"
#include "tables/godSkill_appearanceDB.h"
#include "tables/itemdefDB.h"
#include "tables/plant_posDB.h"
#include "tables/skilldefDB.h"
#include "tables/skilldef_descDB.h"
#include "tables/slave_awakeDB.h"
#include "tables/talentsystemattriDB.h"
#include "tables/ui_model_settingDB.h"
#include "ui/tips/tips_panel_def.h"
#include "ui/windows/bq_window.h"
#include "world/scene/display_ground.h"
#include "world/scene/map_light_ring_def.h"

#include <fmt/format.h>

namespace InterSource {

namespace {

using Ground = DisplayGround;
using Client = ClientState;

// Fills a lookup anew. `entryOf` gets each key and row of a table, and returns the key and value
// for the lookup. If two entries have the same key, the later one stays.
template<class Lookup, class Table, class EntryOf>
void rebuild(const Lookup& lookup, const Table& table, EntryOf entryOf)
{
    // Without this, a second run would leave entries whose rows are no longer in the table.
    lookup.clear();
    for (const auto& [key, row, removed] : table) {
        auto [entryKey, value] = entryOf(key, row);
        lookup.set(std::move(entryKey), std::move(value));
    }
}

void buildGrowthStages()
{
    const auto stage = [](int32_t key) {
        // A reference into the lookup, so the assignment below also stores the new stage there.
        // The assignment belongs to the last branch alone: a stage that exists is returned as it
        // is.
        Ref<PlayerSystemDef>& stage = Ground::playerSystemDefDic[key];
        return stage ? stage : stage = make<PlayerSystemDef>(key);
    };
    // Both loops find or make the stage by its key, so the two tables may hold different keys. A
    // key found in one table gives a stage with just that table's part.
    for (const auto& [key, row, removed] : JsonDB::playersystem_lua_jsonDBDict)
        stage(key)->SetJsonData(row);
    for (const auto& [key, row, removed] : JsonDB::playersystem_attri_csv_jsonDBDict)
        stage(key)->SetPlayerSystemDef2(row);
}

void buildSkills()
{
    rebuild(Client::skillDefDicString, JsonDB::skilldefDBDict, [](int32_t, const auto& row) {
        // Skill 1203 with grade 2 and type 1 gets the key "1203_2_1". The underscores keep numbers
        // apart that would otherwise run together, such as 12 and 3 against 1 and 23.
        return std::pair(fmt::format("{}_{}_{}", row->_skill_id, row->_t_grade, row->_t_pro_type),
                         row);
    });
    rebuild(Client::skillDescDic, JsonDB::skilldef_descDBDict,
            [](int32_t, const auto& row) { return std::pair(row->_skill_id, row->_desc); });
    rebuild(Client::jobSkillDefDic, JsonDB::jobskilldefDBDict,
            [](int32_t job, const auto& row) { return std::pair(job, make<JobSkillDef>(row)); });
    rebuild(Client::unionSkillDefDic, JsonDB::guildskilldefDBDict,
            [](int32_t key, const auto& row) { return std::pair(key, make<UnionSkillDef>(row)); });
}

void buildRunes()
{
    // The key is the row's own _id, not the key of the table.
    rebuild(Ground::runeAttributeDic, JsonDB::talentsystemattriDBDict,
            [](int32_t, const auto& row) {
                return std::pair(row->_id, make<RuneSystemAttribute>(row));
            });
}

void buildLightRings()
{
    rebuild(Ground::mapLightRingDefDic, JsonDB::MapLightRingDBDict,
            [](int32_t key, const auto& row) {
                return std::pair(key, make<MapLightRingDef>(key, row));
            });
}

// Returns a menu as JSON. The table writes other marks in place of JSON's brackets and quotes.
Text menuJson(Text text)
{
    // A mark and its replacement have the same position in the two strings, so their order must
    // match. For example, (@id@:$1,2%) becomes {"id":[1,2]}. The five marks can't be used as
    // ordinary characters in a menu, because they are replaced inside captions too.
    constexpr std::string_view marks = "()$%@", punctuation = "{}[]\"";
    for (char& c : text)
        if (const size_t mark = marks.find(c); mark != marks.npos)
            c = punctuation[mark];
    return text;
}

void buildMenus()
{
    Ground::bqwindowPanelJsonDic.clear();
    SystemOpenUtil::ClearBqWindowPanelNameDic();
    for (const auto& [key, row, removed] : JsonDB::bqwindow_panelDBDict) {
        Ground::bqwindowPanelJsonDic.set(row->_json_key, menuJson(row->_json_value));
        SystemOpenUtil::SetSpecialBqWindowPanelNameDic(row->_json_key, row->_belong_id);
    }
    // A second pass, made when the JSON and the special names of all rows are in place. It goes by
    // the lookup's keys, so a file named by several rows is read once, with the text of the last
    // of them.
    for (const Text& file : Ground::bqwindowPanelJsonDic.keys())
        SystemOpenUtil::SetBqWindowPanelNameDic(file, BqWindow::ReadJson(file));
    LoggerHelper::Debug("menu json 初始化完成----------------->>>>");
}

void buildItems()
{
    // Features find an item by its _item_id, while the definition also receives the key of the
    // table's row.
    rebuild(Client::mItemDesp2, JsonDB::itemdefDBDict, [](int32_t key, const auto& row) {
        return std::pair(row->_item_id, make<InterMsg::InterItemDef>(key, row));
    });
}

void buildBuffs()
{
    constexpr int32_t innateSkills = 4;
    Ground::buffsDic.clear();
    Ground::InnateSkillsDic.clear();
    Ground::InnateSkillsTypeList.clear();
    for (const auto& [id, row, removed] : JsonDB::bufftriggerDBDict) {
        // Type and level together form the key, so a buff is found for one particular level. The
        // innate skills use the same key in their own lookup.
        const int32_t key = Ground::bufftriggerKey(row->_buff_type_id, row->_buff_level);
        Ground::buffsDic.set(key, row);
        if (row->_model_id != innateSkills)
            continue;
        Ground::InnateSkillsDic.set(key, row);
        // The list holds types, not levels. If type 30 has rows for levels 1, 2 and 3, the number
        // 30 is added once.
        if (!Ground::InnateSkillsTypeList.contains(row->_buff_type_id))
            Ground::InnateSkillsTypeList.add(row->_buff_type_id);
    }
}

void buildModelSettings()
{
    Ground::systemModelSettingDic.clear();
    // The lookup has two levels, first the system and then the model. The index operator makes the
    // inner lookup when a system appears for the first time.
    for (const auto& [key, row, removed] : JsonDB::ui_model_settingDBDict)
        Ground::systemModelSettingDic[row->_systemID].set(row->_modelID, row);
}

void buildTipPanels()
{
    rebuild(Ground::tipsPanelDefDic, JsonDB::Tips_PanelDBDict, [](int32_t key, const auto& row) {
        return std::pair(key, make<TipsPanelDef>(key, row));
    });
}

void buildPlantPlaces()
{
    Ground::plantPosDefDic.clear();
    // _name is a number in this table, but the lookup has text keys: 501 is found under "501".
    for (const auto& [key, row, removed] : JsonDB::plant_posDBDict)
        Ground::plantPosDefDic.add(std::to_string(row->_name), row);
}

void buildDungeonWays()
{
    Ground::mapFindMonsterDic.clear();
    // The outer key is the map and the inner one is made from the birth coordinates. The value is
    // the list of points where the row's monsters stand, already converted.
    for (const auto& [key, row, removed] : JsonDB::fb_find_wayDBDict)
        Ground::mapFindMonsterDic[row->_map_id].set(
            Ground::GetMapFindMonsterKey(row->_born_coord._key, row->_born_coord._value),
            NetLoaderMaster::MakeMapPointList(row));
}

// The table has several stages of each kind of god skill. The first one gives the kind's look.
void buildGodSkillLooks()
{
    Client::GodSkillDataDic.clear();
    for (const auto& [key, row, removed] : JsonDB::godSkill_appearanceDBDict)
        if (!Client::GodSkillDataDic.has(row->_type))
            Client::GodSkillDataDic.add(
                row->_type,
                make<GodSkillData>(row->_name, row->_avatar_id, row->_icon, row->_godskill_id));
}

void buildPetAwakenings()
{
    rebuild(Client::slaveAwakeDataByIdAndLvDic, JsonDB::slave_awakeDBDict,
            [](int32_t, const auto& row) {
                // Level 3 of pet 12 is found under "12_3".
                return std::pair(fmt::format("{}_{}", row->_slave_id, row->_level), row);
            });
}

}

// A damaged table ends the making of lookups, but not the start of the client.
void NetLoaderMaster::SetDBGlobalDic()
{
    guard("the lookups of the tables", [] {
        Ground::taskPublicDef = JsonDB::Get_taskpublicdefDB(1);
        buildGrowthStages();
        buildSkills();
        buildRunes();
        buildLightRings();
        buildMenus();
        buildItems();
        buildBuffs();
        buildModelSettings();
        buildTipPanels();
        buildPlantPlaces();
        buildDungeonWays();
        buildGodSkillLooks();
        buildPetAwakenings();
    });
}

// Reads each cell's _key as x and its _value as y, and keeps the order of the row. A row without
// cells gives an empty list.
List<Vec2> NetLoaderMaster::MakeMapPointList(const Ref<fb_find_wayDB>& row)
{
    List<Vec2> points;
    for (const DBVector2& cell : row->_mon_pos)
        points.add({float(cell._key), float(cell._value)});
    return points;
}

}
