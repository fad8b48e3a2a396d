/*
 * Supplies the texts and settings that the rest of the program asks for by key. Nearly all wording
 * goes through GetTip, which looks a key up in the table of words and fills in the arguments.
 * JsonSetGlobalText copies frequently used texts into static fields, so it has to run once that
 * table is loaded and again whenever the fields should follow a new table. The newJson getters
 * build on one another, from table to row to cell, and the branch checks read one entry of the
 * global configuration.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/preload_text.h"
#include "engine/reflection/registry.h"
#include "messages/Misc.h"
#include "tables/client_configDB.h"
#include "tables/global_configDB.h"
#include "tables/words_configDB.h"

List<Text> Global::WIFITip = {"20ms", "21ms", "22ms", "23ms", "24ms", "25ms",
                              "26ms", "27ms", "28ms", "29ms", "30ms"};

// Texts that features keep in static fields. They are filled as soon as the table of texts has
// loaded.
struct FeatureText {
    const char *className, *field, *key;
};
static constexpr FeatureText featureTexts[] = {
    {"LoadingPanel", "CREATE_WORLD_TEXT", "L_P_11505"},
    {"LoadingPanel", "CROSS_SERVER_TEXT", "L_P_11506"},
    {"LoadingPanel", "RETURN_SERVER_TEXT", "L_P_11507"},
    {"LogicLibrary.ExperiencePanelLogic", "UNIT_DEFAULT", "E_P_L_11341"},
    {"LogicLibrary.ExperiencePanelLogic", "UNIT_PALACE", "S_DN_L_I_4"},
    {"LogicLibrary.ExperiencePanelLogic", "UNIT_DREAM", "S_DN_L_I_4"},
};

// Numbers from 0 to this one have a text of their own, so the filled list of numerals holds 31
// entries.
static constexpr int32_t greatestNumeral = 30;

// The keys come in two series: 0 to 20 give G_10396 to G_10416, and from 21 on the number itself
// is in the key, as in NumToChar_21.
static Text numeralInTable(int64_t number)
{
    return Global::GetTip(number <= 20 ? "G_" + std::to_string(10396 + number)
                                       : "NumToChar_" + std::to_string(number));
}

// Lists are cleared before they are filled, so a repeated call replaces the texts instead of
// adding to them. An exception skips the steps that are left and is only logged; what was set
// before it stays.
void Global::JsonSetGlobalText()
try {
    // The pairs hold references, so the loop below assigns to the fields themselves.
    const std::pair<Text&, const char*> texts[] = {
        {qdcode1, "G_10389"},         {qdcode2, "G_10389"},       {FindRoadTips1, "G_10390"},
        {FindRoadTips2, "G_10391"},   {FindRoadTips3, "G_10392"}, {FindRoadTips4, "G_10393"},
        {FindRoadTips5, "G_10394"},   {FindRoadTips6, "G_10395"}, {TIP_ERROE, "C_J_H_11299"},
        {TIP_ALREADY, "C_J_H_11300"},
    };
    for (const auto& [text, key] : texts)
        text = GetTip(key);

    static constexpr const char* drops[] = {
        "G_10417", "G_10418", "P_S_10297", "E_materials", "T_gem",
        "C_equip", "G_10419", "G_10420",   "G_10421",     "G_10422",
        "G_10423", "G_10424", "G_10425",   "G_10426",     "G_10427",
    };
    dic_DropTips.clear();
    // The size before insertion plus one makes the keys run from 1 in the order of the array:
    // G_10417 is 1 and G_10427 is 15. Changing the order renumbers the drops.
    for (const char* key : drops)
        dic_DropTips.set(dic_DropTips.size() + 1, GetTip(key));

    numerals.clear();
    // The position in the list must equal the number, because NumberToCharacter uses the number as
    // index.
    for (int32_t number = 0; number <= greatestNumeral; ++number)
        numerals.add(numeralInTable(number));

    InitPromptString();
    for (const FeatureText& text : featureTexts)
        Registry::setStatic(text.className, text.field, GetTip(text.key));
} catch (const std::exception& problem) {
    Log::error(Text("JsonSetGlobalText error!") + problem.what());
}

// Numbers outside 0 to 30 come back as digits, so 31 gives "31". While the list is not yet filled,
// a number within the range is looked up in the table directly.
Text Global::NumberToCharacter(int64_t number)
{
    if (number < 0 || number > greatestNumeral)
        return std::to_string(number);
    return number < numerals.size() ? numerals[int32_t(number)] : numeralInTable(number);
}

void Global::InitPromptString()
{
    Registry::setStatic("InterMsg.PromptString", "cColorValueBaseNew", "fcebc6");
    Registry::setStatic("InterMsg.PromptString", "cColorValueAdv", "d80bd6");
    Registry::setStatic("InterMsg.PromptString", "cColorEquipMentTips", "ffcc00");
}

Text Global::GetTip(const Text& key, const ValueList& args)
{
    // The lookup ignores carriage returns in the key, which would otherwise keep it from matching.
    Text plainKey = key;
    std::erase(plainKey, '\r');
    if (const Ref<words_configDB> row = JsonDB::Get_words_configDB(plainKey))
        return formatText(row->_content, args.view());
    Log::error("------------------->>>(db is null)" + key);
    // The preloaded texts stand in only while the whole table is empty. Once it has rows, an
    // unknown key gives an empty text.
    return JsonDB::words_configDBDict.empty() ? formatText(preloadText(key), args.view()) : Text();
}

// Unlike GetTip, a missing key is not logged and simply gives an empty text.
Text Global::GetGlobalConfig(const Text& key, const ValueList& args)
{
    const Ref<global_configDB> row = JsonDB::Get_global_configDB(key);
    return row ? formatText(row->_var, args.view()) : Text();
}

// The arguments count only if msg is a key; otherwise msg is shown as it stands.
void Global::Alert(Text msg, bool isKey, const ValueList& args)
{
    if (isKey)
        msg = GetTip(msg, args);
    const Text unwanted = GetTip("p_10209");
    // A message that contains the unwanted text is dropped. The test for an empty one is needed
    // because an empty text is found in every message, which would silence them all.
    if (!msg.empty() && (unwanted.empty() || msg.find(unwanted) == msg.npos))
        MsgDispatch::SendMsg(LocalMsgType::ADDTASKTIPS, msg);
}

void Global::FindRoadTip(const Text& alert)
{
    Alert(alert, false);
}

Text Global::Get_newJsonDB_dbName(const Text& configName)
{
    return configName.empty() ? Text() : configName + "DB";
}

Map<Text, Map<int32_t, Text>> Global::Get_newJsonDB_DBValue(const Text& configName)
{
    return JsonDB::newJson.get(Get_newJsonDB_dbName(configName), nullptr);
}

Map<int32_t, Text> Global::Get_newJsonDB_itemValue(const Text& configName, const Text& key)
{
    return Get_newJsonDB_DBValue(configName).get(key, nullptr);
}

std::optional<Text> Global::Get_newJsonDB_value_byItemValue(const Map<int32_t, Text>& row,
                                                            const Text& keyName)
{
    // An unknown column name becomes -1. A row without that column gives nullopt, which keeps a
    // missing cell apart from an empty one.
    const Text* cell = row.find(JsonDB::newJsonKeys.get(keyName, -1));
    return cell ? std::optional(*cell) : std::nullopt;
}

std::optional<Text> Global::Get_newJsondb_value_byConfigName(const Text& configName,
                                                             const Text& key, const Text& keyName)
{
    return Get_newJsonDB_value_byItemValue(Get_newJsonDB_itemValue(configName, key), keyName);
}

Map<Text, Text> Global::Get_newJsondb_GetAllValueTb_byConfigName(const Text& configName,
                                                                 const Text& keyName)
{
    Map<Text, Text> values;
    for (const auto& row : Get_newJsonDB_DBValue(configName))
        if (row.value)
            values.set(keyName, Get_newJsonDB_value_byItemValue(row.value, keyName).value_or(""));
    return values;
}

void Global::DebugLog(int32_t logType, const Text& log)
{
    if (log.empty())
        return;
    switch (logType) {
    case 2: return LoggerHelper::Error(log);
    case 1: return LoggerHelper::Warning(log);
    default: return LoggerHelper::Debug(log);
    }
}

void Global::BQDebug(const Text&) {}

bool Global::IsDemo()
{
    return GameConfigManager::IS_BQ_DEMO();
}

bool Global::IsBQ_APPSTORE()
{
    return false;
}

// Compares the whole entry, while GetBranchiEnvironment looks for one name among those separated
// by semicolons. For "A;Vietnam" this returns false and the other finds "Vietnam".
bool Global::IsVietnam()
{
    return GetGlobalConfig("CURRENT_BRANCH_ENVIRONMENT") == "Vietnam";
}

bool Global::GetBranchiEnvironment(const Text& branch)
{
    return TableText::entries(GetGlobalConfig("CURRENT_BRANCH_ENVIRONMENT"), ';').contains(branch);
}

int32_t Global::GetHitOutLevel()
{
    // -1 means not read yet. After the first read the level is kept, so later changes to the table
    // have no effect.
    if (hitOutLevel == -1)
        hitOutLevel = JsonDB::Get_client_configDB(1)->_hit_out_lv;
    return hitOutLevel;
}

void Global::FirstChargeZ()
{
    firstcharge_type = 0;
}

Text Global::GetOpenFirstCharge()
{
    return std::to_string(firstcharge_type);
}

void Global::SendPlayerLimitInfo(int32_t realName, int32_t adult)
{
    const auto info = make<Misc::c_s_player_limit_info>();
    info->realName = realName;
    info->adult = adult;
    SendLuaMsg("misc", 110, info);
}

bool Global::IsNull(const Ref<Object>& object)
{
    return !object;
}

// Returns the value itself, not a converted copy, if it is a map or a boxed object whose type
// counts as one. Anything else gives an empty value.
Value Global::GetIDictionary(const Value& object)
{
    if (object.kind() == Kind::Map)
        return object;
    const auto boxed = object.is<Ref<AnyBoxed>>() ? object.exact<Ref<AnyBoxed>>() : nullptr;
    return boxed && boxed->type().map ? object : Value();
}
