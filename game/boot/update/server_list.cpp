/*
 * Turns the stored JSON answers into pages, platforms, servers and package data, and answers what
 * the start needs to know about a server: which one to propose, whether to list it and whether the
 * player may enter. ParseServerArea sorts servers into serverPageDic while it reads them, so
 * readPages has to fill that map first. The lookups then work on ServerInfoList, which a failed
 * reading leaves as it was. FindServer also reads and writes the setting last_plat_id, so one
 * lookup can influence the next.
 */
#include "boot/update/server_list.h"

#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/date_text.h"
#include "core/text/time_format.h"
#include "core/time/timers.h"
#include "engine/platform/device.h"

namespace {

using Json = BQJsonUtil;

Ref<ServerItem> readServer(const JsonData& json)
{
    const auto server = make<ServerItem>();
    server->id = Json::GetInt(json, "id");
    server->show_id = Json::GetInt(json, "show_id");
    server->name = Json::GetString(json, "name");
    server->open_time = Json::GetLong(json, "open_time");
    server->flag = Json::GetInt(json, "flag");
    server->role_limit = Json::GetInt(json, "role_limit");
    server->ip = Json::GetString(json, "ip");
    server->port = Json::GetInt(json, "port");
    server->cross_id = Json::GetInt(json, "cross_id");
    server->cross_ip = Json::GetString(json, "cross_ip");
    server->cross_port = Json::GetInt(json, "cross_port");
    // The JSON calls this field change_name; the other fields have the same name on both sides.
    server->serverIssGuanMing = Json::GetInt(json, "change_name");
    return server;
}

Ref<ServerInfo> readPlatform(const JsonData& json)
{
    const auto platform = make<ServerInfo>();
    platform->last_server = Json::GetInt(json, "last_server");
    platform->plat_id = Json::GetString(json, "plat_id");
    platform->plat_name = Json::GetString(json, "plat_name");
    platform->server_time = Json::GetLong(json, "server_time");
    // A Fault thrown while a server is read passes through here to ParseServerArea, which then
    // gives up the whole list.
    for (const JsonData& server : json.exact<ValueMap>().get("server_list").to<ValueList>())
        platform->server_list.add(readServer(server));
    return platform;
}

// Both ends belong to a page: with pages 1 to 100 and 101 to 200, server 100 goes to the first.
// Where ranges overlap, the first page in the map's order wins. A server that fits no page stays
// in its platform's list but gets no tab.
void putOnFirstFittingPage(const Ref<ServerItem>& server,
                           const Map<Text, Ref<ServerPageData>>& pages)
{
    for (const auto& [name, page, removed] : pages)
        if (page->startId <= server->id && server->id <= page->endId)
            return page->serverList.add(server);
}

Ref<ServerItem> findOn(const ServerInfo& platform, int32_t id)
{
    // While an address is saved, a server with the right number but another ip is passed over in
    // both rounds.
    const Text savedIp = Settings::getText("savedip");
    // The first round goes through the whole platform by id before the second tries cross_id. For
    // 7, a server with id 7 at the end of the list therefore beats an earlier one that has 7 as
    // its cross_id.
    for (const auto number : {&ServerItem::id, &ServerItem::cross_id})
        for (const Ref<ServerItem>& server : platform.server_list)
            if ((*server).*number == id && (savedIp.empty() || server->ip == savedIp))
                return server;
    return nullptr;
}

// The operator's own accounts see and enter every server.
bool isTester()
{
    return GameSdkManager::_instance()->GetUserType() == 1;
}

}

void GameHttpManager::readPages()
{
    // ParseServerArea adds to the pages without emptying them, so they are made anew here;
    // otherwise a second reading would enter the servers twice.
    serverPageDic = Map<Text, Ref<ServerPageData>>();
    for (const JsonData& json : page_server_infoJson.to<ValueList>()) {
        const auto page = make<ServerPageData>();
        page->pageName = Json::GetString(json, "page_name");
        page->startId = Json::GetInt(json, "start_id");
        page->endId = Json::GetInt(json, "end_id");
        // If two pages have the same name, the first stays and the later one is dropped with its
        // range.
        if (!serverPageDic.has(page->pageName))
            serverPageDic.add(page->pageName, page);
    }
}

// If the new list can't be read, the player keeps the old one.
bool GameHttpManager::ParseServerListInfo()
{
    const List<Ref<ServerInfo>> platforms = ParseServerArea();
    if (platforms)
        ServerInfoList = platforms;
    return bool(platforms);
}

List<Ref<ServerInfo>> GameHttpManager::ParseServerArea()
try {
    List<Ref<ServerInfo>> platforms;
    for (const JsonData& json : server_infoJson.exact<ValueList>()) {
        platforms.add(readPlatform(json));
        for (const Ref<ServerItem>& server : platforms.back()->server_list)
            putOnFirstFittingPage(server, serverPageDic);
    }
    return platforms;
} catch (const Fault& problem) {
    // The try block spans the whole body, so a Fault in one record also discards the platforms
    // read before it. Null tells ParseServerListInfo to leave ServerInfoList alone.
    LoggerHelper::Debug(Text("parse server list failed:") + problem.what());
    return nullptr;
}

bool GameHttpManager::ParsePackageInfoInfo()
{
    // Unlike the server list, the former value is not kept: after a failure packageInfo is null,
    // and CheckApkVersionUpdate offers nothing.
    packageInfo = ParsePackageInfo();
    return bool(packageInfo);
}

Ref<GamePackageInfo> GameHttpManager::ParsePackageInfo()
{
    if (!package_infoJson) {  // an empty list passes: PHP writes empty records like that
        LoggerHelper::Debug("parse package info failed:it is null");
        return nullptr;
    }
    const auto package = make<GamePackageInfo>();
    package->version = Json::GetString(package_infoJson, "version");
    package->name = Json::GetString(package_infoJson, "name");
    package->desc = Json::GetString(package_infoJson, "desc");
    package->url = Json::GetString(package_infoJson, "url");
    package->size = Json::GetLong(package_infoJson, "size");
    package->md5 = Json::GetString(package_infoJson, "md5");
    package->msg = Json::GetString(package_infoJson, "msg");
    return package;
}

Ref<ServerItem> GameHttpManager::FindRecommendServer()
{
    // The proposal comes from the first platform alone, but its id goes through FindServer, so the
    // result can be a server of the platform played last.
    return ServerInfoList.empty() ? nullptr : FindServer(ServerInfoList.front()->last_server);
}

// Servers of different platforms may have the same id, so the platform that the player used last is
// searched first.
Ref<ServerItem> GameHttpManager::FindServer(int32_t serverid)
{
    if (const Text last = Settings::getText("last_plat_id"); !last.empty())
        for (const Ref<ServerInfo>& platform : ServerInfoList)
            if (platform->plat_id == last)
                if (const Ref<ServerItem> server = findOn(*platform, serverid))
                    return server;

    for (const Ref<ServerInfo>& platform : ServerInfoList)
        if (const Ref<ServerItem> server = findOn(*platform, serverid)) {
            // The next lookup begins with this platform. The setting changes just here, when the
            // remembered platform did not have the server or none was remembered.
            Settings::set("last_plat_id", platform->plat_id);
            return server;
        }
    return nullptr;
}

bool GameHttpManager::CheckShowServerItem(const Ref<ServerItem>& item)
{
    // A server in maintenance stays visible, although CheckNeedOpen refuses it.
    return item && (item->flag != ServerItem::hidden || isTester());
}

// The first test that applies decides, so a server that has not opened yet reports its opening
// time even if it is also in maintenance. With showLog off the answer comes without a message and
// without a new request to the service.
bool GameHttpManager::CheckNeedOpen(const Ref<ServerItem>& item, bool showLog)
{
    if (!item)
        return false;
    if (isTester())
        return true;
    // Both sides have to be in seconds since 1970. The server counts as open from the very second
    // of open_time.
    if (TimerManager::GetCurrentTime() < item->open_time) {
        if (showLog)
            Global::Alert("G_H_M_10373", true,
                          momentText(TimeFormatHelper::GetDateTimeFrom1970Ticks(item->open_time)));
        return false;
    }
    if (item->flag != ServerItem::hidden && item->flag != ServerItem::inMaintenance)
        return true;
    if (showLog) {
        Global::Alert(item->flag == ServerItem::hidden ? "G_H_M_10374" : "G_H_M_10375", true);
        Get_Http_InitInfoAgain();  // the server may have opened since the list came
    }
    return false;
}

bool GameHttpManager::IsIpValid(const Text& ip)
{
    const List<Text> parts = TableText::entries(ip, '.');
    return parts.size() == 4 && std::ranges::all_of(parts.view(), [](const Text& part) {
               return !part.empty() && part.size() <= 3 &&
                      part.find_first_not_of("0123456789") == Text::npos && std::stoi(part) <= 255;
           });
}

bool GameHttpManager::IsPortValid(int32_t port)
{
    return 1 <= port && port <= 65535;
}
