/*
 * Opens the panels for links of the form "local_NAME_panel". LocalActionParse gets the parts from
 * Link_local, for actions that aren't in its table, and from the "openui" link. A number as the
 * name is opened directly as a function. Other names go to openNamedPanel, which searches
 * functionsByName and then deedsByName, the latter for what takes more than opening a fixed
 * function.
 */
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "economy/recharge/open_recharge.h"
#include "net/inter_client.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tasks/control/link.h"
#include "tasks/xml_data_parse.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

namespace {

// clang-format off
constexpr std::pair<std::string_view, int32_t> functionsByName[] = {
    {"ActivityWindows", 1072}, {"baozang",      1032}, {"border",       1111}, {"boss",         1009},
    {"bsxq",            1054}, {"depot",        1042}, {"djlb",         1117}, {"fenjie",       1045},
    {"fyboss",          1009}, {"grab",         1019}, {"grboss",       1009}, {"guild",        1058},
    {"jyboss",          1009}, {"mount",        1038}, {"mwmk",         1018},
    {"peakedness",      1020}, {"petaptitude",  1088}, {"petattribute", 1087}, {"petcompose",   1091},
    {"pettrain",        1090}, {"qrhl",         1119}, {"rank",         1059}, {"role",         1034},
    {"sjboss",          1009}, {"skill",        1036}, {"sqsj",         1097}, {"takeawayshop", 1044},
    {"upgrade",         1048}, {"vip",          1108}, {"vipboss",      1009}, {"wing",         1037},
    {"zbxl",            1049}, {"zdtz",         1003},
};
// clang-format on

void openGuildCityWar()
{
    // The player is told that he is already there if the id of his map contains "ghz".
    if (holds(world::mapId(), "ghz"))
        Global::Alert("TIP_DAILYPANEL_INSCENE", true);
    else
        SystemOpenUtil::OpenPanel(1017);
}

// Opens the daily signing in. If it isn't open as a function of its own, the player finds it as a
// page of the welfare window.
void openSigningIn()
{
    constexpr int32_t signingIn = 1297, welfare = 1031;
    SystemOpenUtil::OpenPanel(isFunctionOpen(signingIn) ? signingIn : welfare);
}

// clang-format off
constexpr std::pair<std::string_view, void (*)()> deedsByName[] = {
    {"chongzhi",     &openRecharge},
    {"countdown",    [] { MsgDispatch::SendMsg(LocalMsgType::SHOW_FULI_PANEL, 2); }},
    {"gcz",          openGuildCityWar},
    {"guildtree",    [] { Global::SendLuaMsg("guildtree", 200); }},
    {"kingkneel",    [] { openFeaturePanel("kingworship"); }},
    {"lxmk",         [] { SystemOpenUtil::EnterActivity(1023); }},
    {"meiriqiandao", openSigningIn},
    {"zysx",         [] { Global::SendLuaMsg("jobfirst", 300, nullptr); }},
};
// clang-format on

void openNamedPanel(const Text& wanted)
{
    // Names must match exactly, including their case. The first match ends the search, so a name
    // put into both tables would use its function and not its deed.
    for (const auto& [name, function] : functionsByName)
        if (name == wanted)
            return SystemOpenUtil::OpenPanel(function);
    for (const auto& [name, deed] : deedsByName)
        if (name == wanted)
            return deed();
    // An unknown name is only logged, and LocalActionParse goes on after it.
    LoggerHelper::Error("could`t open panel " + wanted);
}

}

void XmlDataParse::LocalActionParse(const List<Text>& parts, bool openfromdetect)
{
    // The third part must be exactly "panel". All other links end here without a message.
    if (parts.size() < 3 || parts[2] != "panel")
        return;
    // "local_1034_panel_2" closes all panels and opens function 1034 with the value 2. Without a
    // fourth part the value is empty.
    if (isInteger(parts[1])) {
        UIManager::CloseAll();
        return SystemOpenUtil::OpenPanel(BQUtil::ParseInt(parts[1]),
                                         parts.size() > 3 ? Value(BQUtil::ParseInt(parts[3]))
                                                          : Value());
    }
    // Only the name is passed on, so a fourth part has no effect on the panel, and the open panels
    // aren't closed here first.
    openNamedPanel(parts[1]);
    HotluaAddLocalActionParse(parts, openfromdetect);
}

void XmlDataParse::HotluaAddLocalActionParse(const List<Text>&, bool) {}
