/*
 * Builds tab-separated records of a player's progress and posts each one to the operator's log
 * address as a single encoded form field. The steps into the game pass through sendOnce, which
 * spends a flag of the component; other reports go straight to send, which starts a routine and
 * doesn't wait for it. Role creation, role login, role data and chat are also handed to
 * InterfacePCsdk for the platform's own log. A field in a record has no label but its place, so a
 * field that is moved or left out changes the meaning of those after it.
 */
#include "boot/reports/game_http_reported_manager.h"

#include "assets/config.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/sdk/interface_pc_sdk.h"
#include "boot/update/game_http_manager.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/text/encodings.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/time/timers.h"
#include "device/device_tool.h"
#include "engine/platform/device.h"
#include "engine/platform/web.h"
#include "net/inter_client.h"
#include "net/socket/network_helper.h"

#include <fmt/ranges.h>

using Dot = GamePCSDK::PCSdkLogDotEnum;
using GamePCSDK::InterfacePCsdk;
using Sdk = GameSdkManager;

// Returns a report: its code, six fields about device and build, and then its own fields.
static ValueList withHead(const char* code, const ValueList& own = {},
                          const Text& resources = config::assetsVersion)
{
    // The head fills seven places, so the fields of own begin at the eighth.
    const ValueList record{code,
                           Sdk::_instance()->GetChannel(),
                           Orvel::DeviceTool::GetDeviceID(),
                           Orvel::DeviceTool::GetVersion(),
                           resources,
                           NetworkHelper::GetNetworkState(),
                           TimerManager::GetCurrentTime()};
    // The const covers the handle and not the list behind it, so the record can still grow here.
    record.addAll(own);
    return record;
}

// Base64 text has no tabs, so a name or chat line that contains one can't shift the later fields
// of its record.
static Text encoded(const Text& text)
{
    return Base64::EncodeBase64(text, true, true);
}

static Text user()
{
    return Sdk::_instance()->GetUserDevID();
}

static Text roleName()
{
    return Sdk::_instance()->GetRoleNameBase64(true, true);
}

static ValueList connection()
{
    return {user(), Sdk::GetPlatServerID(), Global::serverIP, Global::serverPort};
}

Ref<GameHttpReportedManager> GameHttpReportedManager::_instance()
{
    if (!instance)
        instance = Node::create("GameHttpReportedManager")->add<GameHttpReportedManager>();
    return instance;
}

void GameHttpReportedManager::StartApp()
{
    sendOnce(StartAppFirst, withHead("10000", {GameConfigManager::GetOs(), Device::osText(),
                                               Device::model(), Device::id()}));
}

void GameHttpReportedManager::ReportedFirstPHPLogBegin()
{
    sendOnce(ReportedFirstPHPBegin, withHead("10010"));
}

void GameHttpReportedManager::ReportedFirstPHPLogEnd()
{
    sendOnce(ReportedFirstPHPEnd, withHead("10020"));
}

void GameHttpReportedManager::ReportedUpdateAssPHPLogBeging()
{
    // The place for the resource version holds the base version here, and the version in
    // config::assetsVersion follows as the report's own field. The report of the end does the
    // same, so the two can be compared.
    sendOnce(ReportedUpdateAssBeging,
             withHead("10030", {config::assetsVersion}, config::baseAssetsVersion));
}

void GameHttpReportedManager::ReportedUpdateAssPHPLogEnd()
{
    sendOnce(ReportedUpdateAssEnd,
             withHead("10040", {config::assetsVersion}, config::baseAssetsVersion));
}

void GameHttpReportedManager::ReportedVerifyPHPLogBeging()
{
    sendOnce(ReportedVerifyBeging, withHead("10050"));
}

void GameHttpReportedManager::ReportedVerifyPHPLogEnd()
{
    sendOnce(ReportedVerifyEnd, withHead("10060", {user()}));
}

void GameHttpReportedManager::ReportedLoginGameServerLogBegin()
{
    sendOnce(gameServerLoginSucceedFirstBegin, withHead("10070", connection()));
}

void GameHttpReportedManager::ReportedLoginGameServerLogEnd()
{
    sendOnce(gameServerLoginSucceedFirstEnd, withHead("10080", connection()));
}

void GameHttpReportedManager::ReportedJoinSceneLog()
{
    // This stands outside the once-only guard: the game server is told the system on each call,
    // while report 10120 goes out on the first.
    ReportedJoinSceneSystemType();
    sendOnce(joinSceneFirst, withHead("10120", {user(), Sdk::GetPlatServerID(), Sdk::GetRoleID()}));
}

void GameHttpReportedManager::ReportedCreateRoleLogBegin()
{
    send(withHead("10090", {user(), Sdk::GetPlatServerID()}));
}

void GameHttpReportedManager::ReportedCreateRoleLogEnd(const ValueMap& characterDic)
{
    const Text id = textOf(characterDic.get("ullRoleID", 0));
    const Text name = textOf(characterDic.get("resname"));
    const Text job = textOf(characterDic.get("job", 0));
    const Text gender = textOf(characterDic.get("gender", 0));
    const Text server = std::to_string(Sdk::GetPlatServerID());
    // The name is encoded for the record, but the platform's dot below gets it plain and encodes
    // it in its own way. The channel and server also travel as separate form fields beside "data".
    send(withHead("10110", {user(), server, id, encoded(name), job}),
         {{"channelid", Sdk::_instance()->GetChannel()}, {"serverid", server}});
    InterfacePCsdk::PcSendSDKLogDot(
        Dot::PcKestrelCreateRole,
        {{"roleid", id}, {"rolename", name}, {"job", job}, {"gender", gender}});
}

void GameHttpReportedManager::ReportedJoinSceneSystemType()
{
    if (Global::mInterClient)
        Global::SendLuaMsg("misc", 104, GameConfigManager::GetOs());
}

void GameHttpReportedManager::ReportedRoleLoginLog()
{
    // Records 30100 and 30200 have no head. The server id comes right after the code, so the
    // places differ from those of the other reports.
    send({"30100", Sdk::GetPlatServerID(), user(), Sdk::GetRoleID(), Sdk::GetRoleLv()});
    InterfacePCsdk::PcSendSDKLogDot(Dot::PcKestrelLoginGame);
}

void GameHttpReportedManager::ReportedRoleDataUpdateLog()
{
    const Text gender = std::to_string(Sdk::GetRoleGender());
    const Text job = Sdk::GetRoleJobStrBase64(false, false);
    // The job is fetched once without encoding, because the record needs it in Base64 and the dot
    // takes it as it is.
    send({"30200", Sdk::GetPlatServerID(), user(), Sdk::GetRoleID(), Sdk::GetRoleLv(), roleName(),
          gender, encoded(job)});
    InterfacePCsdk::PcSendSDKLogDot(Dot::PcKestrelRoleInfo, {{"gender", gender}, {"job", job}});
}

void GameHttpReportedManager::ChatLog(const Text& chatType, const Text& content,
                                      const Text& FriendID, const Text& FriendName)
{
    if (chatType == "0" || chatType == "6")
        return;
    // Only type 5 has a receiver. With type "2" and FriendID "77" the receiver is empty, while
    // FriendName is passed on for all types that get this far.
    const bool isPrivate = BQUtil::ParseInt(chatType) == 5;
    const Text receiver = isPrivate ? FriendID : Text();
    send(withHead("20100", {user(), config::serverThisID, Sdk::GetRoleID(), roleName(),
                            Sdk::GetRoleLv(), Sdk::GetRolemDiamond(), chatType, encoded(content),
                            receiver, encoded(FriendName)}));
    InterfacePCsdk::PcSendSDKLogDot(
        Dot::PcKestrelChat,
        {{"content", content}, {"type", chatType}, {"touid", receiver}, {"toname", FriendName}});
}

void GameHttpReportedManager::sendOnce(bool& sent, const ValueList& record)
{
    // The flag is set before send runs and stays set whatever becomes of the record. A step is
    // thus spent even if send returns early.
    if (!std::exchange(sent, true))
        send(record);
}

void GameHttpReportedManager::send(const ValueList& record, const Map<Text, Text>& moreFields)
{
    // Without a domain name the record is dropped, not kept for later.
    if (GameHttpManager::GetDomainName().empty())
        return;
    std::vector<Text> fields;
    std::ranges::transform(record.view(), std::back_inserter(fields), textOf);
    // The joined record is encoded once more as a whole, so fields such as a chat line are encoded
    // twice and a reader has to decode the record before it splits at the tabs.
    const Map<Text, Text> dic{{"data", encoded(fmt::to_string(fmt::join(fields, "\t")))}};
    for (const auto& field : moreFields)
        dic.set(field.key, field.value);
    startRoutine(CheckUrlValid(config::GetLogReportDataUrl(), dic));
}

// The parameters are taken by value because the routine can outlive the call of send that started
// it. The result of the request isn't looked at, so a failure goes unnoticed here.
Routine GameHttpReportedManager::CheckUrlValid(Text url, Map<Text, Text> dic)
{
    if (!dic)
        co_return;
    Form form;
    for (const auto& field : dic)
        form.add(field.key, field.value);
    co_await request(WebRequest::post(url, form));
}
