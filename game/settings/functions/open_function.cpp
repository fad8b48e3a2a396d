/*
 * Opens and closes functions by id. OpenPanel is the gate: it checks version, team and openness,
 * and then openById searches the tables in a fixed order, where the first hit wins. What no table
 * knows goes to openWithoutRow, which looks in the menu files and in hotluasys. An Opening carries
 * the caller's arguments through these steps, and a row takes from it what it needs. OpenSystem
 * picks a tab of a whole window and may call OpenPanel again. Closing has a table of its own.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "protocol/records/social.h"
#include "settings/functions/first_task.h"
#include "settings/functions/function_table.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/hotluasysDB.h"
#include "tables/system_openDB.h"
#include "ui/panels/interface_root.h"
#include "ui/windows/bq_window.h"
#include "world/map/guild_util.h"

#include <fmt/format.h>

namespace {

using namespace FunctionTable;
using Numbers = Map<Text, int32_t>;

struct Opening {
    int32_t uid;
    Value param = {};
    // Matters only on the way to OpenSystem; the rows ignore it.
    bool skipsGuide = false;
    // Handed on only when the tab is guildInfo.
    Callback<Value> closed = {};
    // Read by rows that ask for callersModelZ and by openCrossServerPage.
    int32_t modelZ = 0;
};

Value valueOf(const Argument& parameter, const Opening& opening)
{
    // Numbers and texts of the row's own are taken first, because std::get below throws unless a
    // Passed is held.
    if (const auto* number = std::get_if<int32_t>(&parameter))
        return *number;
    if (const auto* text = std::get_if<const char*>(&parameter))
        return Text(*text);
    switch (std::get<Passed>(parameter)) {
    case callersParam: return opening.param;
    case callersParamOrId: return opening.param ? opening.param : Value(opening.uid);
    case theId: return opening.uid;
    // The division drops the last two digits, so 134303 gives 1343.
    case theIdOver100: return opening.uid / 100;
    case theIdAsText: return std::to_string(opening.uid);
    // The tab may be shared, so 1103 gives "1236".
    case theTabAsText: return SystemOpenUtil::GetBqWindowPanelId(opening.uid);
    default: return {};
    }
}

void openRow(const PanelRow& row, const Opening& opening)
{
    openFeaturePanel(row.panel, valueOf(row.parameter, opening),
                     row.modelZ == callersModelZ ? opening.modelZ : row.modelZ, row.layer);
}

void openRow(const TabRow& row, const Opening& opening)
{
    openFeatureTab(row.windowOf ? row.windowOf : opening.uid, row.titleKey,
                   row.tabOf ? row.tabOf : opening.uid, valueOf(row.parameter, opening),
                   opening.uid == FunctionId::guildInfo ? opening.closed : nullptr);
}

bool isMemberElseListGuilds()
{
    if (GuildUtil::IsInGuild())
        return true;
    // The row is used without a test, so tabs() must contain guildList. openRow goes past
    // OpenPanel and its checks.
    openRow(*find(tabs(), FunctionId::guildList), {FunctionId::guildList});
    return false;
}

void openForMembers(const char* panel)
{
    if (isMemberElseListGuilds())
        openFeaturePanel(panel);
}

void enterForMembers(const Opening& opening)
{
    if (isMemberElseListGuilds())
        SystemOpenUtil::EnterActivity(opening.uid);
}

void openRewards(const Opening& opening)
{
    MsgDispatch::SendMsg(LocalMsgType::CLOSE_PUBCONFIRMWINDOWS);
    openFeaturePanel("activityrewardpanel", opening.param);
}

void openBigEventTip(const Opening& opening)
{
    // In an unfit map the tip is dropped without a word to the player.
    if (SystemOpenUtil::CheckBigNewEventCanOpen())
        openFeaturePanel("bignewtippanel", opening.param);
}

// Starts a task. If the activity has no NPC, its page opens instead.
void startTask(RepeatedTask kind, int32_t activity, int32_t page)
{
    // A missing row also gives an empty text, so it leads to the page too, after an error in the
    // log.
    if (SystemOpenUtil::GetNPCPos(activity).empty())
        SystemOpenUtil::OpenPanel(page);
    else
        startFirstTask(kind);
}

void openRanking(int32_t ranking, const Opening& opening)
{
    openFeaturePanel("ranking3dpanel",
                     Numbers{{"UID", ranking}, {"subID", numberIn(opening.param)}}, roomForModel,
                     UILayerType::Default);
}

void openBosses(const Opening& opening)
{
    // For 1103 with param 2 the panel gets "1103;2", and without a param the number 1103.
    openFeaturePanel("thisserverbosspanel",
                     opening.param ? Value(fmt::format("{};{}", opening.uid, textOf(opening.param)))
                                   : Value(opening.uid));
}

// Opens the bosses across servers. If the page is 0, or there is no layer, the panel chooses it.
void openCrossServerBosses(int32_t page, const Value& layer = {}, int32_t modelZ = 0)
{
    const Numbers choice;
    if (page)
        choice.set("panelUID", page);
    if (layer)
        choice.set("panelLayer", numberIn(layer));
    openFeaturePanel("crossserverpagebosspanel", choice, modelZ, UILayerType::Default);
}

void openCrossServerPage(const Opening& opening)
{
    openCrossServerBosses(opening.uid, opening.param, opening.modelZ);
}

void openFirstRecharge(const Opening& opening)
{
    // The panel gets no parameter, so the type must be in Global before it opens.
    Global::firstcharge_type = numberIn(opening.param);
    openFeaturePanel("schlpanel");
}

void enterOwnActivity(const Opening& opening)
{
    // 1018 and 1021 are activity ids as well, so EnterActivity knows them. The caller's param
    // isn't passed on.
    SystemOpenUtil::EnterActivity(opening.uid);
}

// Keeps an id in the table without an effect; without its row the id would go on to the later
// steps of openById.
void openNothing(const Opening&) {}

// Ids whose opening needs code. The handlers are plain function pointers, so lambdas in the table
// can't capture. find returns the first row that has the id, so a range mustn't cover the id of a
// later row.
struct SpecialRow {
    Ids ids;
    void (*open)(const Opening&);
};

// clang-format off
constexpr SpecialRow specialRows[] = {
    {FunctionId::settlement,          openRewards},
    {FunctionId::bigEvent,            openBigEventTip},
    {998,                             [](auto&) { InterMsg::InterGroupMember::OpenTeam(); }},
    {1007,                            enterForMembers},
    {1011,                            [](auto&) { startTask(RepeatedTask::Reward, 205, FunctionId::rewardTasks); }},
    {1012,                            [](auto&) { startTask(RepeatedTask::Border, 207, FunctionId::borderTasks); }},
    {1013,                            [](auto&) { startTask(RepeatedTask::Guild, 202, FunctionId::guildTasks); }},
    {1016,                            [](auto&) { openCrossServerBosses(FunctionId::bossesAcrossServers); }},
    {1018,                            enterOwnActivity},
    {1021,                            enterOwnActivity},
    {1022,                            openNothing},
    {1024,                            [](auto&) { SystemOpenUtil::OpenPanel(1290); }},
    {1043,                            openNothing},
    {FunctionId::guildHall,           [](auto&) { openForMembers("unionhallpanel"); }},
    {1059,                            [](auto& it) { openRanking(1080, it); }},
    {{1080, 1082},                    [](auto& it) { openRanking(it.uid, it); }},
    {{1103, 1104},                    openBosses},
    {FunctionId::bossesAcrossServers, [](auto&) { openCrossServerBosses(FunctionId::bossesAcrossServers); }},
    {FunctionId::vipBosses,           openBosses},
    {FunctionId::downloads,           [](auto&) { LoggerHelper::Warning("没有分包下载界面!"); }},
    {1129,                            openNothing},
    {FunctionId::guildPrayer,         [](auto&) { openForMembers("unionpray"); }},
    {FunctionId::guildDonation,       [](auto&) { openForMembers("uniondonate"); }},
    {1179,                            openBosses},
    {FunctionId::ownTeam,             [](auto& it) { openFeatureTab(it.uid, "C_troop", it.uid, it.param); }},
    {1237,                            [](auto& it) { openCrossServerBosses(0, it.param); }},
    {1238,                            openCrossServerPage},
    {1283,                            [](auto&) { openFeaturePanel("chatpanel", ValueMap{{"way", "2"}}); }},
    {1302,                            openBosses},
    {FunctionId::firstRecharge,       openFirstRecharge},
    {123602,                          openBosses},
    {{123800, 123807},                openCrossServerPage},
};

// Names the panel that closes with an id, apart from how it was opened. Several ids may share a
// panel, as 1237, 1238 and 123800 to 123807 do.
constexpr struct ClosingRow {
    Ids ids;
    const char* panel;
} closingRows[] = {
    {993,                        "shizhuangvip"},
    {FunctionId::bigEvent,       "bignewtippanel"},
    {1113,                       "offlinehookpanel"},
    {FunctionId::awakening,      "awakepanel"},
    {1142,                       "answerpanel"},
    {FunctionId::spiritRefining, "spiritequiprefinepanel"},
    {1186,                       "unlockpanel"},
    {1232,                       "godskillnoticepanel"},
    {1236,                       "thisserverbosspanel"},
    {{1237, 1238},               "crossserverpagebosspanel"},
    {1272,                       "commercialtaskpanel"},
    {FunctionId::strongerGuide,  "changestrongerpanel"},
    {FunctionId::storyline,      "storylinepanel"},
    {{123800, 123807},           "crossserverpagebosspanel"},
};
// clang-format on

bool isWholeWindow(int32_t uid)
{
    return std::ranges::count(wholeWindows(), uid) > 0;
}

// Opens a function that has no row: a web page, a panel of the scripts, or a window that only a
// menu file knows.
void openWithoutRow(const Opening& opening)
{
    const int32_t uid = opening.uid;
    // The ids from 30000 to 31000 share one panel, which isn't told the id.
    if (SystemOpenUtil::IsThirdPartSkipAddrPanelID(uid))
        return openFeaturePanel("thirdpartskipaddrpanel");
    const Text file = SystemOpenUtil::GetBqWindowPanelName(uid);
    // A row in hotluasys goes before a menu file that lists the same id.
    if (file.empty() || JsonDB::hotluasysDBDict.has(uid))
        return SystemOpenUtil::OpenHotluaPanel(uid, opening.param);
    const Ref<Menu> menu = BqWindow::ReadJson(file);
    if (menu && menu->Contain(SystemOpenUtil::GetBqWindowPanelId(uid)))
        openFeatureTab(uid, "", uid, opening.param);
    else
        SystemOpenUtil::OpenSystem(file, uid, opening.param, opening.skipsGuide);
}

void openById(const Opening& opening)
{
    const int32_t uid = opening.uid;
    // The order decides for an id found in two tables: panels, tabs, guild tabs, special rows,
    // whole windows. Changing it can change what such an id opens.
    if (const PanelRow* panel = find(panels(), uid))
        openRow(*panel, opening);
    else if (const TabRow* tab = find(tabs(), uid))
        openRow(*tab, opening);
    else if (const TabRow* guildTab = find(guildTabs(), uid)) {
        // Players without a guild have already been shown the list of guilds here, so nothing else
        // is tried.
        if (isMemberElseListGuilds())
            openRow(*guildTab, opening);
    } else if (const SpecialRow* special = find<SpecialRow>(specialRows, uid))
        special->open(opening);
    else if (isWholeWindow(uid))
        SystemOpenUtil::OpenSystem(SystemOpenUtil::GetBqWindowPanelName(uid), uid, opening.param,
                                   opening.skipsGuide);
    else
        openWithoutRow(opening);
}

}

void SystemOpenUtil::OpenPanel(int32_t uid, const Value& param, bool skipzhiyin,
                               const Callback<Value>& closeCallack, int32_t model_z)
{
    if (!CheckSystemOpen(uid))
        return tellFunctionIsNotOpen();
    // Must precede isFunctionOpen, which counts the unfit team function as closed. With a team,
    // 1182 would otherwise end in a notice instead of opening 1183. When this returns false,
    // CheckOpenTeam has already called for the right one itself.
    if (!CheckOpenTeam(uid))
        return;
    if (!isFunctionOpen(uid))
        return tellWhyClosed(uid);
    LoggerHelper::Debug(fmt::format("uid------------------->{}", uid));
    // Id 0 opens nothing, yet the step below still ends the running effect.
    if (uid != 0)
        openById({uid, param, skipzhiyin, closeCallack, model_z});
    SetUIEffectNode(uid);
}

void SystemOpenUtil::OpenSystem(const Text& jsonName, int32_t uid, const Value& param,
                                bool skipzhiyin, const Callback<Value>& closeCallBack)
{
    // Opens the first tab that is open to the player. A missing menu is told to the player, an
    // empty one only to the log, and if no tab is open nothing happens.
    const Ref<Menu> menu = jsonName.empty() ? nullptr : BqWindow::ReadJson(jsonName);
    if (!menu)
        return tellFunctionIsNotOpen();
    if (menu->menus.empty())
        return LoggerHelper::Error(fmt::format("SystemId {} 找不到页签配置！！！", uid));
    for (const Ref<BqMenuItem>& tab : menu->menus) {
        if (!tab || !CheckUIDOpen(tab->UID))
            continue;
        const int32_t first = BQUtil::ParseInt(tab->UID);
        // If the first tab is uid itself, OpenPanel could lead back here with the same id without
        // end, so the tab is opened directly. The same goes for a whole window of this file, which
        // could only read the menu again.
        const bool leadsBackHere =
            first == uid || (isWholeWindow(first) && GetBqWindowPanelName(first) == jsonName);
        return leadsBackHere ? openFeatureTab(first, "", first, param)
                             : OpenPanel(first, param, skipzhiyin, closeCallBack);
    }
}

void SystemOpenUtil::OpenHotluaPanel(int32_t uid, const Value& param)
{
    const Ref<hotluasysDB> row = JsonDB::Get_hotluasysDB(uid);
    if (!row)
        return tellFunctionIsNotOpen();
    if (row->_Name.empty())
        return LoggerHelper::Error(fmt::format("hotluasys.json has no key: {}", uid));
    // This panel gets the id as text and the caller's param is dropped; for id 2000 that is
    // "2000".
    const Value passed = row->_Name == "huodongpanel" ? Value(std::to_string(uid)) : param;
    guard(row->_Name, [&] { openFeaturePanel(row->_Name, passed); });
}

void SystemOpenUtil::SetUIEffectNode(int32_t uid)
{
    // Comes first, so an effect of the function opened before ends even if the new one has none.
    InterfaceRoot::current()->endUIEffect();
    const Ref<system_openDB> function = JsonDB::system_openDBDict.get(uid);
    if (!function || function->_effect_t_uiid.empty())
        return;
    const List<Text> effect = TableText::entries(function->_effect_t_uiid);
    // Parts beyond the third are ignored; the second and third are read as decimals.
    if (effect.size() < 3)
        return LoggerHelper::Error(
            fmt::format("the effect of function {} is not name|duration|interval", uid));
    const auto forget = [] { InterfaceRoot::current()->mUIEffectNode = nullptr; };
    InterfaceRoot::current()->mUIEffectNode = Global::ShowUIEffectPanel(
        effect[0], BQUtil::ParseFloat(effect[1]), BQUtil::ParseFloat(effect[2]), 0, false, forget);
}

void SystemOpenUtil::ClosePanel(int32_t uid)
{
    // 0 closes everything; ids without a closing row go to HotluaClosePanel.
    if (uid == 0)
        UIManager::CloseAll();
    else if (const ClosingRow* row = find<ClosingRow>(closingRows, uid))
        UIManager::Close(row->panel);
    else
        HotluaClosePanel(uid);
}

void SystemOpenUtil::HotluaClosePanel(int32_t) {}
