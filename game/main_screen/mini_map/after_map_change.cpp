/*
 * Finishes what the player set out to do before he changed maps or servers. CheckCrossDo reads a
 * code from uiMsgReceive and turns it into a task click, an entry of the errands table or a
 * flight; if no code matches, it flies to a boss waiting in flyBossId. The two flights that have
 * to wait first are routines started through Data. CheckLastMapNeedOpenPanel does not use the
 * code: it compares the current map with the last one and may open that one's panel.
 */
#include "actors/events/game_msg_receive.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/platform/device.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/mini_map/little_map_logic.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/mapinfoDB.h"
#include "tasks/xml_data_parse.h"
#include "world/map/current_map.h"

namespace LogicLibrary {

namespace {

// What opens when the player has come to another server, by the code that the server has named.
struct Errand {
    // The search stops at the first entry with a matching code, so codes must be unique here.
    int32_t code;
    // Zero, like a null panel, means that the entry names nothing of this kind.
    int32_t function = 0, activity = 0;
    const char* panel = nullptr;
};

// clang-format off
constexpr Errand errands[] = {
    {.code = 1002, .panel = "unioncreatunion"},
    {.code = 1003, .function = FunctionId::guildHall},
    {.code = 1004, .function = FunctionId::guildHall},
    {.code = 1005, .function = FunctionId::guildInfo},
    {.code = 1006, .panel = "unioneditnotice"},
    {.code = 1007, .function = 1077},
    {.code = 1008, .panel = "unionreqsetting"},
    {.code = 1012, .panel = "unionreqsetting"},
    {.code = 1013, .panel = "unionreqsetting"},
    {.code = 1016, .function = 1006},
    {.code = 1017, .function = FunctionId::guildPrayer},
    {.code = 1018, .function = FunctionId::guildInfo},
    {.code = 1019, .function = 1017},
    {.code = 1100, .function = FunctionId::artifactBuilding},
    {.code = 1102, .function = FunctionId::worldBosses},
    {.code = 1103, .function = 1046},
    {.code = 1104, .function = 10001},
    {.code = 1200, .function = 1003},
    {.code = 1202, .function = 1004},
    {.code = 1203, .function = FunctionId::vipBosses},
    {.code = 1204, .function = FunctionId::arena},
    {.code = 1205, .activity = 1018},
    {.code = 1206, .function = 1020},
    {.code = 1207, .function = 1021},
    {.code = 1208, .function = 1023},
    {.code = 1209, .function = 1019},
    {.code = 1210, .activity = 3},
    {.code = 1211, .activity = 2},
    {.code = 3000},
    {.code = 3002, .function = FunctionId::petMines},
    {.code = 3003, .function = 1138},
};
// clang-format on

void run(const Errand& errand)
{
    // The first target that is set wins. An entry without a target, such as 3000, opens nothing,
    // but because it is found, CheckCrossDo does not go on to the boss.
    if (errand.panel)
        openFeaturePanel(errand.panel);
    else if (errand.function != 0)
        SystemOpenUtil::OpenPanel(errand.function);
    else if (errand.activity != 0)
        SystemOpenUtil::EnterActivity(errand.activity, {});
}

// Flies to the place of the link that the player has tapped. The link ends in "_map_x_y".
void flyToLinkedPlace()
{
    XmlDataParse& links = *XmlDataParse::mInstance;
    const List<Text> parts = TableText::entries(links.mGPSPosMsg, '_');
    // Two parts come before the map: "a_b_city_120_80" gives the map "city", x 120 and y 80. A
    // shorter link leaves the stored target untouched.
    if (parts.size() < 5)
        return;
    // GotoGPSPos takes no arguments, so the target has to be in these fields before the call.
    links.mMapName = parts[2];
    links.mX = BQUtil::ParseInt(parts[3]);
    links.mY = BQUtil::ParseInt(parts[4]);
    links.mFlyLevel = 1;
    MsgDispatch::SendMsg(LocalMsgType::FLYSHOESTATE, 0);
    links.GotoGPSPos();
}

// Returns whether this character has left such a map before, and notes that he has now.
bool hasLeftBefore(const mapinfoDB& group)
{
    constexpr int32_t never = -1, before = 1;
    // The role is part of the key, so characters that share these settings are noted apart: role
    // 42 and prefix "ab" give "42ab".
    const Text key = std::to_string(world::self()->roleID) + group._prefix;
    const int32_t left = Settings::getInt(key, never);
    if (left == never)
        Settings::set(key, before);
    return left == before;
}

}

// A matching code takes precedence over a waiting boss, which then stays in flyBossId for a later
// call. The code is read but not reset here.
void LittleMapLogic::CheckCrossDo()
{
    constexpr int32_t firstTask = 10'000'000, lastTask = 19'999'999;
    constexpr int32_t toLinkedPlace = 3001, toCrossServerTasks = 5002;
    const int32_t code = Global::uiMsgReceive->mServerCrossRequestEventID;
    // Task codes carry the task's number as an offset: 10,000,123 clicks task 123.
    if (isWithin(code, firstTask, lastTask))
        Global::mInterClient->TaskClick(code - firstTask, "");
    else if (const auto errand = std::ranges::find(errands, code, &Errand::code);
             errand != std::end(errands))
        run(*errand);
    else if (code == toLinkedPlace)
        flyToLinkedPlace();
    else if (code == toCrossServerTasks)
        Data->startRoutine(FlyInterService());
    else if (Global::mGameMsgReceive->flyBossId >= 1)
        Data->startRoutine(FlyBoss());
}

Routine LittleMapLogic::FlyInterService()
{
    constexpr int32_t acrossServers = 16;
    co_await seconds(0.5);
    if (const Ref<mapinfoDB> map = JsonDB::mapinfoDBDict.get("kfrw"))
        Global::mInterClient->Fly("kfrw", map->_trans_x, map->_trans_y, map->_need_level, "",
                                  acrossServers);
}

Routine LittleMapLogic::FlyBoss()
{
    co_await seconds(2);
    // The boss is read after the wait and cleared in the same step, so if two of these routines
    // overlap, the second finds 0 and sends nothing.
    if (const int32_t boss = std::exchange(Global::mGameMsgReceive->flyBossId, 0); boss >= 1)
        MsgDispatch::SendMsg("SecretBossLeftPanelItemData_Fly", boss);
}

// Opens the panel of the last map if the player has left its group of maps. The maps of a group
// have a part of their ids in common.
void LittleMapLogic::CheckLastMapNeedOpenPanel()
{
    const Text here = world::mapId();
    const Ref<mapinfoDB> last =
        here.empty() ? nullptr : JsonDB::mapinfoDBDict.get(world::map()->mLastMap_ID);
    // Being in the group means that the current id contains the prefix anywhere. An empty prefix
    // is found in every id, so a map with one never opens its panel.
    if (!last || here.find(last->_prefix) != Text::npos || last->_open_panel == 0)
        return;
    // With _first_open at 1 the first departure is merely noted, and the panel opens from the
    // second one on. With other values hasLeftBefore isn't called, so nothing is noted.
    if (last->_first_open != 1 || hasLeftBefore(*last))
        SystemOpenUtil::OpenPanel(last->_open_panel);
}

}
