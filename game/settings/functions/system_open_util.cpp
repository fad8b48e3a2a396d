/*
 * Decides whether a function is open to the player, what he reads if it isn't, and which window
 * and tab show it. CheckUIDOpen is the centre: forced ids, bars, big events, gathered icons, the
 * server's states and the table's level rule are tried in that order until one settles the answer.
 * The names of menu files must be registered through the setters at the end before
 * GetBqWindowPanelName finds them.
 */
#include "settings/functions/system_open_util.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/GameActivity.h"
#include "messages/OnLineSendRechargeCard.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "protocol/records/map.h"
#include "protocol/records/social.h"
#include "settings/functions/open_feature.h"
#include "tables/itemdefDB.h"
#include "tables/main_btn_configDB.h"
#include "tables/mapinfoDB.h"
#include "tables/system_openDB.h"
#include "tables/words_configDB.h"
#include "ui/windows/menu.h"

#include <fmt/format.h>

namespace {

// Functions without a tab of their own, listed behind the tab that shows them.
const struct {
    // GetBqWindowPanelId gives this instead of a listed function, so 1041 leads to tab "1071". A
    // function listed twice would get the first tab.
    int32_t tab;
    std::vector<int32_t> functions;
} sharedTabs[] = {
    {1026, {1100, 1157, 1158, 1159}},
    {1033, {1101, 1102, 1144, 1145, 1151, 1200, 1226, 1310}},
    {1039, {1247, 1248, 1249}},
    {1054, {1287, 1288}},
    {1071, {1041, 1042, 1044, 1045}},
    {1075, {1049, 1289}},
    {1079, {1006}},
    {1089, {1090}},
    {1146, {1250, 1251, 1252}},
    {1184, {1003, 1015, 1106, 1172, 1174}},
    {1187, {1001, 1002, 1004, 1169, 1170, 1171}},
    {1189, {1290, 1291, 1292}},
    {1203, {1190}},
    {1224, {1223}},
    {1234, {1244, 1245, 1246}},
    {1235, {1241, 1242, 1243}},
    {1236, {1103, 1104, 1107, 1179}},
    {1237, {1016, 1105, 1238, 123800, 123801, 123802, 123803, 123804, 123805, 123806, 123807}},
    {1258, {1265, 1266, 1267}},
    {1270, {1259, 1260, 1261, 1306}},
    {1271, {1262, 1263, 1264}},
    {1296, {1055}},
    {102601, {134303}},
    {102901, {102902, 102904}},
    {134301, {1343}},
};

bool opensByLevel(const system_openDB& function)
{
    // Both columns must be 1; for other rows the player's level alone opens nothing.
    return function._t_type == 1 && function._t_active_way == 1;
}

bool isMarried(const InterMsg::InterCharacter& player)
{
    return player.GetMarriageStatus() == 3 || player.GetMarriageStatus() == 4;
}

// Asked before the server's states, so that a state of 1 can't open a barred function.
bool isBarred(int32_t uid, const InterMsg::InterCharacter& player)
{
    switch (uid) {
    case FunctionId::downloads: return true;
    case FunctionId::findTeam: return InterMsg::InterGroupMember::hasTeam();
    case FunctionId::ownTeam: return !InterMsg::InterGroupMember::hasTeam();
    case FunctionId::marriage: return !isMarried(player);
    default: return false;
    }
}

// Some icons of the main screen gather others. This returns the row of the icons that `uid`
// gathers, or 0 for any other function.
int32_t gatheredRow(const InterClient& client, int32_t uid)
{
    const std::pair<int32_t, int32_t> rows[] = {
        {client.HDUID, 4}, {client.MergeUid1, 6}, {client.MergeUid2, 7}, {client.MergeUid3, 8}};
    const auto* const found = std::ranges::find(rows, uid, &std::pair<int32_t, int32_t>::first);
    return found == std::end(rows) ? 0 : found->second;
}

bool hasIcon(const InterClient& client, int32_t row)
{
    for (const auto& [uid, icon, _] : client.mSubIcons) {
        const Ref<main_btn_configDB> button = JsonDB::main_btn_configDBDict.get(uid);
        // Counts an icon only if its nPos is 0, it stands in that row and it is itself open, which
        // asks CheckUIDOpen again.
        if (icon->nPos == 0 && button && button->_row == row && isFunctionOpen(uid))
            return true;
    }
    return false;
}

}

bool isFunctionOpen(int32_t function)
{
    return SystemOpenUtil::CheckUIDOpen(std::to_string(function));
}

bool SystemOpenUtil::CheckUIDOpen(const Text& uid)
{
    const int32_t key = BQUtil::ParseInt(uid);
    // Comes before the client is looked at, so these are open even without one.
    if (uid.empty() || uid == "0" || CheckSpecialForceOpenID(key))
        return true;
    const Ref<InterClient> client = Global::mInterClient;
    if (!client || !client->mMainCharacter || isBarred(key, *client->mMainCharacter))
        return false;

    if (key == 994 || key == 995)  // big events
        return client->BigNewStateDic.get(key);
    // If neither holds, it is treated like the other gathering icons, by row 8.
    if (key == client->MergeUid3 &&
        ((client->rechargeCardMsg && client->rechargeCardMsg->nHide == 0) ||
         isFunctionOpen(FunctionId::tools)))
        return true;
    if (const int32_t row = gatheredRow(*client, key); row != 0)
        return hasIcon(*client, row);

    // The server overrules the table both ways: a state other than 1 closes the function, even at
    // a sufficient level.
    if (const int32_t* state = client->serverSystemOpenDic.find(key))
        return *state == 1;
    const Ref<system_openDB> function = JsonDB::system_openDBDict.get(key);
    // With a rule for level 30, level 29 stays closed and 30 opens, provided the client's version
    // suffices.
    return function && opensByLevel(*function) &&
           client->mMainCharacter->mLevel >= function->_t_level_active && CheckSystemOpen(key);
}

bool SystemOpenUtil::CheckSystemOpen(int32_t uid)
{
    const Ref<system_openDB> function = JsonDB::system_openDBDict.get(uid);
    // Without a client the version counts as 0, so only ids with no row or a version of 0 or less
    // pass.
    const int32_t version = Global::mInterClient ? Global::mInterClient->nVersion : 0;
    return !function || version >= function->_version;
}

bool SystemOpenUtil::CheckSpecialForceOpenID(int32_t key)
{
    // 994 and 995 are left out because CheckUIDOpen reads a state of their own for them.
    return key == 992 || key == 993 || (key >= 996 && key <= 999);
}

bool SystemOpenUtil::CheckOpenEffect(int32_t uid)
{
    const Ref<InterClient> client = Global::mInterClient;
    if (uid == 0 || !client || uid == 994 || uid == 995)
        return uid == 0;
    if (uid == client->HDUID) {
        for (const auto& [member, icon, _] : client->mSubIcons)
            if (icon->nPos == 0 && member != uid && CheckOpenEffect(member))
                return true;
        return false;
    }
    // The server's mark goes before the table's, so a 0 hides one that the table would show.
    if (const int32_t* mark = client->serverOpenEffectDic.find(uid))
        return *mark == 1;
    const Ref<system_openDB> function = JsonDB::system_openDBDict.get(uid);
    return function && function->_circles == "1";
}

int32_t SystemOpenUtil::GetUIDOPenLevel(int32_t uid)
{
    // Amulets share this lookup by their item ids, and take the level from the item table.
    if (InterMsg::InterItemDef::isAmulet(uid)) {
        const Ref<itemdefDB> amulet = JsonDB::itemdefDBDict.get(uid);
        return amulet ? amulet->_need_level : 0;
    }
    const Ref<system_openDB> function = JsonDB::system_openDBDict.get(uid);
    return function ? function->_t_level_active : 0;
}

Text SystemOpenUtil::GetUIDErrorText(int32_t uid)
{
    // A text written for the id wins; for 1210 the key is TIP_OPEN_PANEL_FAILED_1210.
    if (const auto own = JsonDB::Get_words_configDB(fmt::format("TIP_OPEN_PANEL_FAILED_{}", uid)))
        return own->_content;
    const Ref<system_openDB> function = JsonDB::Get_system_openDB(uid);
    // tellWhyClosed turns an empty answer into the general notice.
    if (!function)
        return {};
    const Ref<InterMsg::InterCharacter> player =
        Global::mInterClient ? Global::mInterClient->mMainCharacter : nullptr;
    const bool opensWithLevel = opensByLevel(*function);
    if (!player || player->mLevel < function->_t_level_active)
        return Global::GetTotalLevelString(function->_t_level_active, true) +
               Global::GetTip(opensWithLevel ? "S_O_U_11142" : "S_O_U_11143");
    if (!opensWithLevel)
        return Global::GetTip("TIP_CHANGESTRONG_OPENTIPS");
    if (uid == FunctionId::marriage)
        return isMarried(*player) ? Text() : Global::GetTip("ALERT_BAG_USE_ITEM_NOT_MARRY");
    return functionIsNotOpen;
}

Ref<system_openDB> SystemOpenUtil::GetSystemOpenDef(const Text& uid)
{
    const int32_t key = BQUtil::ParseInt(uid);
    return key == 0 ? nullptr : JsonDB::system_openDBDict.get(key);
}

bool SystemOpenUtil::IsThirdPartSkipAddrPanelID(int32_t uid)
{
    return uid >= 30000 && uid <= 31000;
}

bool SystemOpenUtil::CheckBigNewEventCanOpen()
{
    constexpr int32_t openGround = 2;  // such a map has a button to leave, but is no dungeon
    // Needs a client. On the way through OpenPanel that holds, since 995 counts as closed without
    // one.
    const Ref<InterMsg::InterMap> map = Global::mInterClient->mMap;
    const Ref<mapinfoDB> info = map ? JsonDB::mapinfoDBDict.get(map->mMap_ID) : nullptr;
    // Values below 1 and the value 2 let the tip open, while 1 and values above 2 hold it back. An
    // unknown map lets it open.
    return !info || info->_show_leave < 1 || info->_show_leave == openGround;
}

bool SystemOpenUtil::CheckOpenTeam(int32_t uid, const Value& param, bool skipzhiyin,
                                   const Callback<Value>& closeCallack)
{
    if (uid != FunctionId::findTeam && uid != FunctionId::ownTeam)
        return true;
    const int32_t fitting =
        InterMsg::InterGroupMember::hasTeam() ? FunctionId::ownTeam : FunctionId::findTeam;
    // The fitting function is opened here, and false then stops the caller. The second call finds
    // its id fitting, so it goes no deeper.
    if (uid != fitting)
        OpenPanel(fitting, param, skipzhiyin, closeCallack);
    return uid == fitting;
}

Text SystemOpenUtil::GetBqWindowPanelName(int32_t uid)
{
    return bqWindowPanelNameDic.get(uid);
}

Text SystemOpenUtil::GetBqWindowPanelId(int32_t uid)
{
    for (const auto& [tab, functions] : sharedTabs)
        if (std::ranges::count(functions, uid))
            return std::to_string(tab);
    return std::to_string(uid);
}

void SystemOpenUtil::ClearBqWindowPanelNameDic()
{
    bqWindowPanelNameDic.clear();
}

void SystemOpenUtil::SetSpecialBqWindowPanelNameDic(const Text& key, const List<int32_t>& ids)
{
    for (const int32_t uid : ids)
        bqWindowPanelNameDic.set(uid, key);
}

void SystemOpenUtil::SetBqWindowPanelNameDic(const Text& key, const Ref<Menu>& menu)
{
    // Left out so that its tabs keep an empty name, for which openFeatureTab falls back to this
    // same file.
    if (key == "menu_nolist" || !menu)
        return;
    // Tabs without a number, or with OpenOther set, are passed over, and SubMenus aren't looked
    // at.
    for (const Ref<BqMenuItem>& tab : menu->menus)
        if (const int32_t uid = tab ? BQUtil::ParseInt(tab->UID) : 0; uid && tab->OpenOther.empty())
            bqWindowPanelNameDic.set(uid, key);
}
