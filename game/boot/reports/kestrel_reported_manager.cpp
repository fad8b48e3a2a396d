/*
 * Turns game events into addresses of the Kestrel platform and requests them with GET, so all that
 * is reported travels in the query. SendKestrelLogDot is the way in: it checks that the SDK is
 * ready, lets addressOf pick the builder for the kind of event, and starts a routine for the
 * request. The builders take some values from the caller's map and read the rest from
 * GameSdkManager, the clock and the network helper at that moment. The keys in the map must
 * therefore match those that the reporting code writes.
 */
#include "boot/reports/kestrel_reported_manager.h"

#include "assets/config.h"
#include "boot/sdk/game_sdk_manager.h"
#include "core/diagnostics/log.h"
#include "core/text/encodings.h"
#include "core/text/query.h"
#include "core/time/timers.h"
#include "engine/platform/web.h"
#include "net/socket/network_helper.h"

#include <fmt/format.h>

namespace GamePCSDK {

using Params = Map<Text, Text>;

// Returns the address of a dot, with the fields that all dots have and those of this one.
static Text dotAddress(std::initializer_list<QueryField> kind,
                       std::initializer_list<QueryField> fields)
{
    // The query is built in three steps: the kind of dot, the common fields, and last the fields
    // of this dot.
    const Text head = withQuery(withQuery(InterfaceKestrelsdk::reportUrl(), kind),
                                {{"gkey", InterfaceKestrelsdk::appid()},
                                 {"uid", InterfaceKestrelsdk::GetGameParamByKey("uid")},
                                 {"server_id", config::serverThisID}});
    return withQuery(head, fields);
}

// The platform wants names and chat lines with every byte encoded.
static UrlEncoded encoded(const Text& text)
{
    return {percentEncode(text)};
}

static UrlEncoded roleName()
{
    return {GameSdkManager::_instance()->GetRoleNameBase64(true, false)};
}

// Returns the server on which the role was made, since a role id begins with that server's id.
static int64_t oldServerId()
{
    // The division drops the last five digits: role 1234500017 gives server 12345, and an id below
    // 100000 gives 0.
    return GameSdkManager::GetRoleID() / 100000;
}

static Text chatDot(const Params& params)
{
    // The game's chat types are translated to the platform's numbers. Private chat, type "5" in
    // the game, becomes "1", and a type without an entry, such as "8", becomes "9".
    const Params platformTypes{{"1", "4"}, {"2", "6"}, {"3", "7"},
                               {"4", "8"}, {"5", "1"}, {"7", "2"}};
    return dotAddress({{"push_type", "chat"}},
                      {{"name", roleName()},
                       {"type", platformTypes.get(params.get("type"), "9")},
                       {"touid", params.get("touid")},
                       {"toname", encoded(params.get("toname"))},
                       {"content", encoded(params.get("content"))},
                       {"time", TimerManager::GetCurrentTime()},
                       {"ip", NetworkHelper::GetPlayerIp()}});
}

static Text roleDot(const Params& params)
{
    // The keys are the numbers that the character panel sends for man and woman.
    const Params genders{{"200", "m"}, {"201", "w"}};
    return dotAddress({{"push_type", "player"}}, {{"playid", GameSdkManager::GetRoleID()},
                                                  {"level", GameSdkManager::GetRoleLv()},
                                                  {"name", roleName()},
                                                  {"toptype", ""},
                                                  {"topvalue", ""},
                                                  {"gender", genders.get(params.get("gender"))},
                                                  {"head", ""},
                                                  {"marry", ""},
                                                  {"job", encoded(params.get("job"))},
                                                  {"rank", ""}});
}

// The role's id and name come from the caller, who has them from the server's reply.
static Text createRoleDot(const Params& params)
{
    return dotAddress({{"push_type", "log"}, {"interface", "create_role"}},
                      {{"oldsid", oldServerId()},
                       {"roleid", params.get("roleid")},
                       {"time", TimerManager::GetCurrentTime()},
                       {"rolename", encoded(params.get("rolename"))},
                       {"ip", NetworkHelper::GetPlayerIp()},
                       {"prof", ""}});
}

// Login and logout differ in nothing but the interface name. Role and level are read when the dot
// is built, so a logout has to be reported while GameSdkManager still holds the role.
static Text sessionDot(const char* interface)
{
    return dotAddress({{"push_type", "log"}, {"interface", interface}},
                      {{"oldsid", oldServerId()},
                       {"roleid", GameSdkManager::GetRoleID()},
                       {"time", TimerManager::GetCurrentTime()},
                       {"level", GameSdkManager::GetRoleLv()},
                       {"ip", NetworkHelper::GetPlayerIp()},
                       {"map_id", ""}});
}

// An empty address means that there is nothing to send. A new kind of dot needs a case here, or it
// is dropped without a message.
static Text addressOf(PCSdkLogDotEnum dotType, const Params& params)
{
    switch (dotType) {
    case PCSdkLogDotEnum::PcKestrelChat: return chatDot(params);
    case PCSdkLogDotEnum::PcKestrelRoleInfo: return roleDot(params);
    case PCSdkLogDotEnum::PcKestrelCreateRole: return createRoleDot(params);
    case PCSdkLogDotEnum::PcKestrelLoginGame: return sessionDot("login");
    case PCSdkLogDotEnum::PcKestrelLogotGame: return sessionDot("logout");
    default: return {};
    }
}

Ref<GamePCKestrelSDkHttpReportedManager> GamePCKestrelSDkHttpReportedManager::_instance()
{
    if (!instance)
        instance = Node::create("GamePCKestrelSDkHttpReportedManager")
                       ->add<GamePCKestrelSDkHttpReportedManager>();
    return instance;
}

void GamePCKestrelSDkHttpReportedManager::SendKestrelLogDot(PCSdkLogDotEnum dotType,
                                                            const Map<Text, Text>& paramsDic)
{
    if (!InterfacePCsdk::sdkInitSucceed) {
        LoggerHelper::Error("SendKestrelLogDot sdk 未初始化成功！");
        return;
    }
    try {
        // The address is built inside the try, so an exception from a builder ends in the log and
        // doesn't reach the game code that reported the event.
        if (const Text url = addressOf(dotType, paramsDic); !url.empty())
            startRoutine(LogDotCheckUrlValid(url));
    } catch (const std::exception& problem) {
        LoggerHelper::Error(fmt::format("SendKestrelLogDot-->dotType={}StackTrace={}", int(dotType),
                                        problem.what()));
    }
}

// The address is taken by value, since the caller's copy is gone before the request ends. It can
// contain the uid, names and chat text, which is why the log line is made with urlForLog and not
// from the bare address.
Routine GamePCKestrelSDkHttpReportedManager::LogDotCheckUrlValid(Text url)
{
    LoggerHelper::Debug("SendKestrelLogDot-->" + urlForLog(url));
    co_await request(WebRequest::get(url));
}

}
