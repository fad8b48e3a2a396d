/*
 * Connects the game with the channel's SDK and answers questions about channel, account, server
 * and character. The component subscribes to the channel's events when it is created and
 * unsubscribes when it is destroyed. Answers about the account come from login_user, those about
 * the server from DisplayMap, and those about the character from the running client. GetUserInfo
 * gathers all three into the record that is handed to the channel.
 */
#include "boot/sdk/game_sdk_manager.h"

#include "assets/config.h"
#include "config/json_db.h"
#include "core/deployment.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/text/encodings.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/preload_text.h"
#include "core/text/query.h"
#include "device/channel_agent.h"
#include "device/crash_report.h"
#include "device/device_tool.h"
#include "engine/platform/device.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

using Orvel::ChannelAgent;
using Orvel::ChannelAgentEvent;
using Orvel::ChannelUserInfo;

Ref<GameSdkManager> GameSdkManager::_instance()
{
    if (!instance) {
        LoggerHelper::Debug("GameSdkManager Instance");
        instance = Node::create("GameSdkManager")->add<GameSdkManager>();
    }
    return instance;
}

void GameSdkManager::onCreate()
{
    AddSdkEvent();
}

void GameSdkManager::onDestroy()
{
    RemoveSdkEvent();
}

void GameSdkManager::AddSdkEvent()
{
    ChannelAgentEvent::InitializedEvent.add({this, &GameSdkManager::InitializedCallback});
    ChannelAgentEvent::LoginEvent.add({this, &GameSdkManager::LoginCallback});
    ChannelAgentEvent::LogoutEvent.add({this, &GameSdkManager::LogoutCallback});
    ChannelAgentEvent::ExitEvent.add({this, &GameSdkManager::ExitCallback});
    ChannelAgentEvent::CommonEvent.add({this, &GameSdkManager::CommonCallBack});
    // The odd spelling is part of the event's name and must match the sender's.
    listen("Recieve_SwitchAccount", &GameSdkManager::SwitchAccountAction);
}

// Mirrors AddSdkEvent: a handler added there must be removed here with the same method, or the
// channel would go on calling a destroyed component.
void GameSdkManager::RemoveSdkEvent()
{
    ChannelAgentEvent::InitializedEvent.remove({this, &GameSdkManager::InitializedCallback});
    ChannelAgentEvent::LoginEvent.remove({this, &GameSdkManager::LoginCallback});
    ChannelAgentEvent::LogoutEvent.remove({this, &GameSdkManager::LogoutCallback});
    ChannelAgentEvent::ExitEvent.remove({this, &GameSdkManager::ExitCallback});
    ChannelAgentEvent::CommonEvent.remove({this, &GameSdkManager::CommonCallBack});
    unlistenAll();
}

// The channel comes first because the crash reports are started with GetChannel, which asks
// ChannelAgent for its id.
void GameSdkManager::SDK_Initialize()
{
    ChannelAgent::Initialize();
    InitCrashReport();
}

// The result goes to the log and changes no state.
void GameSdkManager::InitializedCallback(bool state)
{
    Log::plain("SDK InitializedCallback--------------->>>" + textOf(state));
}

// Starts crash reports if the deployment has an id for them. CrashReportAppID doubles as the
// switch that SetCrashReportUserId checks.
void GameSdkManager::InitCrashReport()
{
    CrashReportAppID = deployment().crashReportAppId;
    if (CrashReportAppID.empty())
        return;
    try {
        Orvel::CrashReport::Start(CrashReportAppID, GetChannel());
    } catch (const std::exception& problem) {
        LoggerHelper::Error(problem.what());
        // A failed start must not stop the game. Clearing the id turns the later calls off as
        // well.
        CrashReportAppID.clear();
    }
}

void GameSdkManager::SetCrashReportUserId(const Text& userId)
{
    if (!CrashReportAppID.empty())
        guard("the crash reports", [&] { Orvel::CrashReport::SetUserId(userId); });
}

Text GameSdkManager::GetChannel() const
{
    const Text channel = ChannelAgent::GetChannelID();
    // The condition groups as (empty and demo), so "dev" replaces only an empty id in a demo
    // build. Other builds return the empty id as it is.
    return channel.empty() && GameConfigManager::IS_BQ_DEMO() ? "dev" : channel;
}

Text GameSdkManager::GetUserID() const
{
    // A demo build uses the login name from DisplayMap instead of the account's id.
    return GameConfigManager::IS_BQ_DEMO() ? DisplayMap::mLoginName : login_user->user_id;
}

Text GameSdkManager::GetUserDevID() const
{
    // In a demo build without a channel id, the login name "hero" gives "dev_hero".
    return GameConfigManager::IS_BQ_DEMO() ? GetChannel() + "_" + GetUserID() : GetUserID();
}

int32_t GameSdkManager::GetUserType() const
{
    // On the intranet the type is always 1, whatever the account says.
    return GameConfigManager::IS_Intranet() ? 1 : login_user->user_type;
}

Text GameSdkManager::GetVersion() const
{
    return Orvel::DeviceTool::GetVersion();
}

float GameSdkManager::getBatteryPercent() const
{
    return Device::battery();
}

int32_t GameSdkManager::isChild()
{
    // The value is kept as text and starts as "100", so the result is 100 until something else is
    // stored.
    return BQUtil::ParseInt(mIsChild);
}

Text GameSdkManager::GetSdkInfoByKey(const Text& key)
{
    return ChannelAgent::GetSdkInfo(key);
}

Text GameSdkManager::GetGameReportUrl()
{
    const Text url = GetSdkInfoByKey("gamereporturl");
    // The log gets the form that urlForLog makes, while the caller gets the address as the channel
    // gave it.
    Log::plain("initlog:gamereporturl:" + urlForLog(url));
    return url;
}

bool GameSdkManager::GetIsUseObb()
{
    return ChannelAgent::CheckUseObb();
}

Text GameSdkManager::GetObbDecoPath()
{
    return ChannelAgent::GetObbDecoPath();
}

Text GameSdkManager::LoadFileForPackage(const Text& filepath)
{
    return ChannelAgent::LoadFileForPackage(filepath);
}

// Passes the device's answer on as a local message, so those who wait for the check need not know
// this class. Since the device calls the method by name, renaming it would break that call.
void GameSdkManager::ObbCheckFinish(const Text& str)
{
    Log::plain("obb检测完成" + str);
    MsgDispatch::SendMsg(LocalMsgType::OBB_CHECK_COMPLETE, str);
}

// Returns the player's character, or one of zeros and empty texts outside the game.
static Ref<InterMsg::InterCharacter> hero()
{
    // Both the client and its character may be absent, for instance before the game is entered.
    // The blank character is a new object on each call, so anything written to it is lost.
    const Ref<InterClient>& client = Global::mInterClient;
    return client && client->mMainCharacter ? client->mMainCharacter
                                            : make<InterMsg::InterCharacter>();
}

int32_t GameSdkManager::GetPlatServerID()
{
    // DisplayMap keeps the server's id as text.
    return BQUtil::ParseInt(DisplayMap::mServerId);
}

Text GameSdkManager::GetPlatServerName()
{
    return DisplayMap::mServerName;
}

int64_t GameSdkManager::GetRoleID()
{
    return hero()->roleID;
}

int64_t GameSdkManager::GetRolePower()
{
    return hero()->mAllce;
}

int32_t GameSdkManager::GetRoleLv()
{
    return hero()->mLevel;
}

int32_t GameSdkManager::GetRolemDiamond()
{
    return hero()->mDiamond;
}

int32_t GameSdkManager::GetRoleJob()
{
    return hero()->mJob;
}

int32_t GameSdkManager::GetRoleGender()
{
    return hero()->mGhostGender;
}

Text GameSdkManager::GetRoleNameBase64(bool urlEncode, bool base64) const
{
    return Base64::EncodeBase64(hero()->mName, urlEncode, base64);
}

Text GameSdkManager::GetRoleJobStrBase64(bool urlEncode, bool base64)
{
    // The job's number is turned into its display text before the encoding.
    return Base64::EncodeBase64(Global::GetJobString(GetRoleJob()), urlEncode, base64);
}

// The channel is told about the start before the tables have loaded. Until then the text is a
// preload text.
static Text productText(const Text& key)
{
    return JsonDB::words_configDBDict.empty() ? preloadText(key) : Global::GetTip(key);
}

// Fills a new record with the present state, so it does not follow later changes such as a level
// gained. It can be called without a character, and the role's fields are then zero or empty.
// RechargeType is not set here, so a caller that needs it has to fill it in.
Ref<ChannelUserInfo> GameSdkManager::GetUserInfo(bool needRoleNameWithZoneName) const
{
    const Ref<InterMsg::InterCharacter> role = hero();
    const auto info = make<ChannelUserInfo>();
    info->ZoneID = GetPlatServerID();
    info->ZoneName = GetPlatServerName();
    info->ServerThisID = config::serverThisID;
    info->RoleID = GetRoleID();
    info->Power = std::to_string(GetRolePower());
    // Names may carry the server's number in front, which is kept only on request.
    info->RoleName = needRoleNameWithZoneName ? role->mName : withoutServerTag(role->mName);
    info->RoleLevel = role->mLevel;
    info->Currency = role->mGold;
    info->Diamond = role->mDiamond;
    info->VIP = role->mVip;
    info->GuildName = role->mGuildName;
    info->CreateTime = role->mCreatTime;
    info->UserID = login_user->user_id;
    info->ProductName = productText("G_S_M_10380");
    info->ProductDesc = productText("G_S_M_10381");
    info->Ratio = Global::GetGlobalConfig("RECHARGE_PROPORTION");
    return info;
}

// Removes a leading number in parentheses and returns any other name unchanged.
Text GameSdkManager::withoutServerTag(const Text& name)
{
    // The search starts behind the parenthesis and finds the first character that is not a digit:
    // index 3 in "(12)Hero", so the name from index 4 on is "Hero".
    const size_t end = name.find_first_not_of("0123456789", 1);
    // The npos test must come before name[end]. The test end > 1 demands at least one digit, so
    // "()Hero" stays whole.
    const bool hasTag = name.starts_with('(') && end != Text::npos && end > 1 && name[end] == ')';
    return hasTag ? name.substr(end + 1) : name;
}

// Needs a record, since userInfo is dereferenced without a check. The heading is also logged on
// its own, at the plain level.
void GameSdkManager::PrintLog(const Text& msgHead, const Ref<ChannelUserInfo>& userInfo) const
{
    const ChannelUserInfo& info = *userInfo;
    Log::plain(msgHead);
    LoggerHelper::Debug(fmt::format(
        "{}   user_info==   ZoneID:{}   ServerThisID:{}   ZoneName:{}   RoleID:{}   RoleName:{}"
        "   RoleLevel:{}   Currency:{}   Diamond:{}   VIP:{}   GuildName:{}   CreateTime:{}"
        "   UserID:{}   ProductName:{}   ProductDesc:{}   Ratio:{}   RechargeType:{}",
        msgHead, info.ZoneID, info.ServerThisID, info.ZoneName, info.RoleID, info.RoleName,
        info.RoleLevel, info.Currency, info.Diamond, info.VIP, info.GuildName, info.CreateTime,
        info.UserID, info.ProductName, info.ProductDesc, info.Ratio, info.RechargeType));
}

Text GameSdkManager::StringMiniB64(const Text& data) const
{
    // Empty data is reported but still encoded, so the caller gets a result in either case.
    if (data.empty())
        LoggerHelper::Error("StringMiniB64---->>data is null!");
    return Base64::EncodeBase64(data, true, true);
}

Text GameSdkManager::UrlEncode(const Text& str)
{
    return percentEncode(str);
}

void GameSdkManager::Init() {}

void GameSdkManager::Enter_Game() {}

void GameSdkManager::FreshVcoin() {}

// AddSdkEvent registers this method for the switch of accounts, so the event arrives here and has
// no effect unless a script patches the method.
void GameSdkManager::SwitchAccountAction(const Value&) {}
