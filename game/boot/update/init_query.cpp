#include "assets/config.h"
#include "assets/net_load_data.h"
#include "boot/reports/game_http_reported_manager.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "core/deployment.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/scripts/lua_manager.h"
#include "core/text/format_text.h"
#include "core/text/preload_text.h"
#include "core/text/query.h"
#include "core/text/string_helper.h"
#include "device/channel_agent.h"
#include "device/device_tool.h"
#include "engine/base/letter_case.h"
#include "engine/platform/other_accounts.h"
#include "ui/dialog/system_dialog.h"

#include <fmt/ranges.h>

#include <cctype>
#include <charconv>

namespace {

constexpr struct {
    const char* member;
    Text& address;
    bool isFolder = false;  // names of files are appended to the address
} addresses[] = {
    {"update_url", config::assetsURL, true}, {"update_url2", config::assetsURL2, true},
    {"verify_url", config::serverVerify},    {"gift_fetch_url", config::giftFetchUrl},
    {"report_url", config::logReportUrl},    {"notice_query_url", config::noticeQueryUrl},
    {"gm_report_url", config::gmReportUrl},  {"gm_issue_url", config::gmActUrl, true},
    {"upload_url", config::uploadUrl, true},
};

// Adds the final slash of a folder. An address with a query ("?name=") stays as it is, and so does
// one that ends in the beginning of a file's name ("voice-").
Text withFinalSlash(const Text& address)
{
    const bool endsInName = !address.empty() && isalnum(uint8_t(address.back()));
    return endsInName && address.find('?') == Text::npos ? address + "/" : address;
}

// Returns the address of the init query and, if the channel names it, the operator's domain.
List<Text> channelsAddress()
{
    return StringHelper::SplitString(Orvel::ChannelAgent::GetInitUrl(), ',');
}

JsonData memberOf(const JsonData& object, const Text& name)
{
    return object.is<ValueMap>() ? object.exact<ValueMap>().get(name) : JsonData();
}

bool has(const JsonData& object, const Text& name)
{
    return JsonCastHelper::JsonDataContainsKey(object, name);
}

// Hides a reply with parameters, since those are the operator's addresses and pay data.
Text replyForLog(const Text& reply)
{
    return reply.find("param_list") == Text::npos ? reply : masked;
}

// Returns who alone can answer at this address: the operator if it is HTTPS, or the programs of the
// player's account and the administrator's that listen on 127.0.0.1. The result is empty if anybody
// else could answer.
Text soleAnswerer(std::string_view url)
{
    constexpr std::string_view loopback = "http://127.0.0.1";
    if (!url.starts_with(loopback))
        return url.starts_with("https://") ? "the operator" : "";
    const std::string_view port =
        url.substr(loopback.size(), url.find('/', loopback.size()) - loopback.size());
    uint16_t number = 80;
    if (!port.empty()) {
        const char* const last = port.data() + port.size();
        const auto [end, problem] = std::from_chars(port.data() + 1, last, number);
        if (port[0] != ':' || problem != std::errc() || end != last)
            return "";
    }
    return fmt::format("{}", fmt::join(trustedListeners(number), " "));
}

}

Text GameHttpManager::GetDomainName()
{
    if (!config::configDomainName.empty())
        return config::configDomainName;
    if (const List<Text> parts = channelsAddress(); parts.size() >= 2) {
        config::configDomainName = parts[1];
        config::useHttps = parts[0].find("https") != Text::npos;
        LoggerHelper::Debug("当前使用配置的域名！");
    } else {
        config::configDomainName = config::domainName;
        LoggerHelper::Debug("当前使用默认的域名！");
    }
    return config::configDomainName;
}

Text GameHttpManager::GetInitHttpUrl()
{
    const Text channel = GameSdkManager::_instance()->GetChannel();
    default_url = "http://" + deployment().configHost + GetDomainName() + "/" +
                  escapeForUrl(channel) + "/query.php";
    const List<Text> parts = channelsAddress();
    if (parts.empty())
        LoggerHelper::Warning("使用默认HTTP地址-->" + urlForLog(default_url));
    init_url = parts.empty() ? default_url : parts[0];
    config::useHttps = init_url.find("https") != Text::npos;
    config::baseAssetsVersion = config::assetsVersion;

    const Text url = withQuery(init_url, {{"plat", channel},
                                          {"pkg", Orvel::DeviceTool::GetVersion()},
                                          {"asset", config::assetsVersion},
                                          {"device", Orvel::DeviceTool::GetDeviceID()},
                                          {"os", GameConfigManager::GetOs()}});
    LoggerHelper::Debug("http初始化地址-->" + urlForLog(url));
    return url;
}

void GameHttpManager::Get_Http_InitInfo()
{
    LoggerHelper::Debug("Get_Http_InitInfo 发送PHP初始化消息！");
    GameHttpReportedManager::_instance()->ReportedFirstPHPLogBegin();
    GameSdkManager& sdk = *GameSdkManager::_instance();
    if (!std::exchange(sdk.isCallInitialize, true))
        sdk.SDK_Initialize();
    const Text url = GetInitHttpUrl();
    sdk.CommonUToS("sdkupevent", "getversion");
    sendInitQuery(url, {this, &GameHttpManager::Http_InitInfo_Callback});
}

void GameHttpManager::sendInitQuery(const Text& url, const Callback<Value, Value>& answered)
{
    answerer = soleAnswerer(init_url);
    // Without HTTPS, a redirection may lead the query to anybody.
    const auto redirected = [this] {
        if (!init_url.starts_with("https://"))
            answerer.clear();
    };
    Global::netload->LoadUrl(url, answered, {}, {}, {Ref<Object>(this), redirected});
}

void GameHttpManager::R_Get_Http_InitInfo()
{
    LoggerHelper::Debug("R_Get_Http_InitInfo--------->>>>>>  重新请求获取服务器php初始信息");
    Get_Http_InitInfo();
}

void GameHttpManager::Http_InitInfo_Callback(const Value& retValue)
{
    const Text reply = textIn(retValue);
    const Callback<> retry{this, &GameHttpManager::R_Get_Http_InitInfo};
    if (CheckPHPIsFaile(reply))
        return;
    if (reply.empty()) {
        LoggerHelper::Error("Http_InitInfo_Callback retValue is null!");
        return ask("Network_Error", "Failed_To_Get_Server_List", "Retry", retry);
    }
    if (!ParseHttpInitJson(reply)) {
        LoggerHelper::Error("Http_InitInfo_Callback retValue parse failed!   jsonStr: " +
                            replyForLog(reply));
        return ask("Network_Error", "Server_List_Data_Format_Error", "Retry", retry);
    }
    GameHttpReportedManager::_instance()->ReportedFirstPHPLogEnd();
    HttpInitSucceed();
}

void GameHttpManager::Get_Http_InitInfoAgain()
{
    LoggerHelper::Debug("Get_Http_InitInfoAgain--------->>>>>>  重新获取http初始化");
    sendInitQuery(GetInitHttpUrl(), {this, &GameHttpManager::Http_InitInfoAgain_Callback});
}

void GameHttpManager::Http_InitInfoAgain_Callback(const Value& retValue)
{
    const Callback<> again{this, &GameHttpManager::Get_Http_InitInfoAgain};
    if (const Text reply = textIn(retValue);
        !reply.empty() && !CheckPHPIsFaile(reply, again) && ParseHttpInitJson(reply))
        MsgDispatch::SendMsg(LocalMsgType::LGFIN_POINT_STATE_SPRITE);
}

bool GameHttpManager::CheckPHPIsFaile(const Text& jsonStr, const Callback<>& again)
{
    constexpr std::string_view mark = "HttpError:";
    if (!jsonStr.starts_with(mark))
        return false;
    LoggerHelper::Debug(jsonStr);
    const Callback<> start{this, &GameHttpManager::R_Get_Http_InitInfo};
    const auto dialog = systemDialog(preloadText("Title_Tip"), replaceAll(jsonStr, mark, ""),
                                     preloadText("Retry"), again ? again : start);
    dialog->TextFontSize = 36;
    showDialog(dialog);
    return true;
}

bool GameHttpManager::ParseHttpInitJson(const Text& jsonStr)
try {
    // If the text is no reply at all, such as the page of a hotel's network, the last reply stays
    // in force.
    const JsonData reply = parseJson(jsonStr);
    if (!reply.is<ValueMap>()) {
        LoggerHelper::Error("serverAllJson is null!    \n" + replyForLog(jsonStr));
        return false;
    }
    serverAllJson = reply;
    param_listJson = memberOf(reply, "param_list");
    switch_listJson = memberOf(param_listJson, "switch_list");
    pay_infoJson = memberOf(param_listJson, "pay_info");
    page_server_infoJson = memberOf(reply, "page_server_info");
    server_infoJson = memberOf(reply, "server_info");
    version_infoJson = memberOf(reply, "version_info");
    assets_infoJson = memberOf(version_infoJson, "assets_info");
    package_infoJson = memberOf(version_infoJson, "package_info");

    if (param_listJson)
        readParameters();
    const auto formerPages = serverPageDic;
    readPages();  // before the servers, since each server is put on its page
    if (has(reply, "server_info") && !ParseServerListInfo()) {
        serverPageDic = formerPages;
        return false;
    }
    if (!readVersions())
        return false;
    GameConfigManager::SaveLoaderPath();
    return true;
} catch (const std::exception& problem) {
    LoggerHelper::Error(problem.what() + ("\n" + replyForLog(jsonStr)));
    return false;
}

void GameHttpManager::readParameters()
{
    for (const auto& [member, address, isFolder] : addresses) {
        const Text told = BQJsonUtil::GetString(param_listJson, member);
        address = isFolder ? withFinalSlash(told) : told;
    }
    if (const Text folder = preloadText("assetsURL");
        GameConfigManager::IS_BQ_DEMO() && !folder.empty())
        config::assetsURL = replaceAll(config::assetsURL, "/v1/", folder);
    GameConfigManager::SetServerPath();

    if (!config::gmActUrl.empty()) {
        config::gmActIssueUrl = config::gmActUrl + "gm_issue";
        config::gmActIssueDelUrl = config::gmActUrl + "gm_issue_del";
        config::gmActIssueLinkUrl = config::gmActUrl + "gm_link";
    }
    server_record_url =
        BQJsonUtil::GetStringSafe(param_listJson, "server_record_url", server_record_url);
}

bool GameHttpManager::readVersions()
{
    if (assets_infoJson)
        AssetsManager::SetAssetsCacheDir(BQJsonUtil::GetString(assets_infoJson, "version"));
    // The digests only count if the programs that listen at the address are the same as when the
    // query was sent.
    const bool isGenuine = !answerer.empty() && answerer == soleAnswerer(init_url);
    const auto told = [&](const char* digest) {
        return isGenuine ? lowerCase(BQJsonUtil::GetString(assets_infoJson, digest)) : "";
    };
    NewLuaManager::trustedPatch = told("patch_sha256");
    listDigest = told("list_sha256");
    isListSafe = !listDigest.empty() || (isGenuine && config::assetsURL.starts_with("https://"));
    return !has(version_infoJson, "package_info") || ParsePackageInfoInfo();
}

bool GameHttpManager::GetPHPSwitchListState(const Text& key)
{
    return memberOf(switch_listJson, key) == Value(true);
}

bool GameHttpManager::CheckIsIosAuditing()
{
    return GetPHPSwitchListState("audit_version");
}

bool GameHttpManager::CheckIosAuditShowConfirm()
{
    return CheckIsIosAuditing() && GetPHPSwitchListState("audit_version_confirm");
}

bool GameHttpManager::CheckIosAuditShowPercent()
{
    return CheckIsIosAuditing() && GetPHPSwitchListState("audit_version_percent");
}
