/*
 * Reports the player's steps to the channel and carries messages between the game and the
 * channel's SDK. Most reports take their data from loggedUserInfo, which collects it afresh and
 * logs it; the report of a new role fills in gaps first. Messages to the channel leave through
 * CommonUToS and ExtrasCallback, and those from it arrive in CommonCallBack. The rebate report
 * goes past the channel agent to a web address of its own.
 */
#include "assets/config.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/sdk/interface_pc_sdk.h"
#include "boot/update/game_http_manager.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/helpers/file_helper.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/query.h"
#include "core/text/string_helper.h"
#include "core/time/timers.h"
#include "device/channel_agent.h"
#include "engine/platform/web.h"

#include <fmt/format.h>

using Orvel::ChannelAgent;
using Orvel::ChannelUserInfo;

void GameSdkManager::ReportEnterZone(bool is_succ)
{
    if (is_succ)
        ChannelAgent::ReportEnterZone(loggedUserInfo("[AgentAdapter.ReportEnterZone]"));
    else
        LoggerHelper::Debug("[AgentAdapter.ReportEnterZone]--->>false");
}

// The new role isn't the main character yet, so GetUserInfo may not know its id and name.
void GameSdkManager::ReportCreateRole(const Text& charName, int64_t roleID)
{
    const Ref<ChannelUserInfo> info = GetUserInfo(false);
    // An id below 1 means that no role is known. The arguments only fill gaps, and whatever
    // GetUserInfo already knows stays.
    if (info->RoleID < 1)
        info->RoleID = roleID;
    if (info->RoleName.empty())
        info->RoleName = withoutServerTag(charName);
    // The argument brought no id either, so there is no role to report.
    if (info->RoleID < 1)
        return;
    PrintLog("[AgentAdapter.ReportCreateRole]", info);
    ChannelAgent::ReportCreateRole(info);
}

void GameSdkManager::ReportLevelUp()
{
    ChannelAgent::ReportLevelUp(loggedUserInfo("[AgentAdapter.ReportLevelUp]"));
}

void GameSdkManager::ReportLoginRole()
{
    ChannelAgent::ReportLoginRole(loggedUserInfo("[AgentAdapter.ReportLoginRole]"));
}

void GameSdkManager::ReportLogoutRole()
{
    ChannelAgent::ReportLogoutRole(loggedUserInfo("[AgentAdapter.ReportLogoutRole]"));
    GamePCSDK::InterfacePCsdk::PcSendSDKLogDot(GamePCSDK::PCSdkLogDotEnum::PcKestrelLogotGame);
}

// Logs the same object that it returns, so the log shows what the caller is about to report.
Ref<ChannelUserInfo> GameSdkManager::loggedUserInfo(const Text& msgHead) const
{
    const Ref<ChannelUserInfo> info = GetUserInfo(false);
    PrintLog(msgHead, info);
    return info;
}

void GameSdkManager::ReportRebateEvent(int64_t roleID)
{
    // The event_url only switches this report on. The report itself goes to another address.
    if (BQJsonUtil::GetString(GameHttpManager::_instance()->param_listJson, "event_url").empty())
        return;
    const Text channel = GetChannel(), user = GetUserID();
    // The time is read once, because the sign and the address must carry the same value.
    const int32_t server = GetPlatServerID(), time = TimerManager::GetCurrentTime();
    // The sign covers the raw values, which are escaped only for the address. For channel "c",
    // user "u", role 5, server 2 and time 9 the digest is taken of "1cu529".
    const Text sign =
        FileHelper::GetMD5HashHex(fmt::format("1{}{}{}{}{}", channel, user, roleID, server, time));
    const Value values[] = {1,   escapeForUrl(channel), escapeForUrl(user), roleID, server, time,
                            sign};
    const Text url = formatText(config::GetRebateUrl(), values);
    LoggerHelper::Debug("[ReportRebateEvent]Request " + urlForLog(url));
    Log::plain("[ReportRebateEvent]Request");
    startRoutine(CheckUrlValid(url));
}

// Yields true if the request ended without an error. The url is taken by value because the routine
// runs on after its caller has returned.
Routine GameSdkManager::CheckUrlValid(Text url)
{
    const Ref<WebRequest> web = WebRequest::get(url);
    co_await request(web);
    co_yield web->error().empty();
}

void GameSdkManager::CommonUToS(const Text& key, const Text& value)
{
    Log::plain("CommonUToS--------------->>>key:" + key + "    value:" + value);
    ChannelAgent::CommonUToS(GetUserInfo(true), key, value);
}

// Sends the text to the channel; OnExit announces the end of the game in this way. An empty text
// is dropped without a log entry.
void GameSdkManager::ExtrasCallback(const Text& extras)
{
    if (extras.empty())
        return;
    Log::plain("SDK ExtrasCallback--------------->>>");
    ChannelAgent::ExtrasCallback(GetUserInfo(true), extras);
}

void GameSdkManager::CommonCallBack(const Text& key, const Text& value)
{
    Log::plain("CommonCallBack Success!!!!");
    CommonSToU(key, value);
}

// The key "CheckAge" brings two numbers, such as "1|0": whether the player has proved his name, and
// whether he is an adult.
void GameSdkManager::CommonSToU(const Text& key, const Text& value)
{
    if (key != "CheckAge")
        return;
    // The smallest int32_t marks a part that is missing or is no number, so that 0 stays a valid
    // answer.
    constexpr int32_t noNumber = std::numeric_limits<int32_t>::min();
    const List<Text> parts = StringHelper::SplitString(value, '|');
    // The index is tested first, so "1" gives noNumber for the second part and ends in the error
    // below. Parts after the second are ignored.
    const auto number = [&](int i) {
        return i < parts.size() ? BQUtil::ParseInt(parts[i], noNumber) : noNumber;
    };
    if (number(0) == noNumber || number(1) == noNumber)
        Log::error("CommonSToU--->>key=" + key + "value=" + value + "error=two numbers expected");
    else
        Global::SendPlayerLimitInfo(number(0), number(1));
}
