/*
 * Forwards the game's calls to the channel's object on the host side and brings the channel's
 * events back. On the way out, each call names a host method and goes through GetAgent, which
 * fetches the object and registers the listener when first used. On the way in, hear picks the
 * ChannelListener method by name, and that posts a task which raises the matching
 * ChannelAgentEvent.
 */
#include "device/channel_agent.h"

#include "core/text/format_text.h"
#include "device/scheduler.h"

namespace Orvel {

Text ChannelAgent::GetChannelID()
{
    return textOf(GetAgent()->call("getChannelID", {}));
}

Text ChannelAgent::GetAgentID()
{
    return textOf(GetAgent()->call("getAgentID", {}));
}

Text ChannelAgent::GetInitUrl()
{
    return textOf(GetAgent()->call("getInitUrl", {}));
}

Text ChannelAgent::GetSdkInfo(const Text& key)
{
    return textOf(GetAgent()->call("getSdkInfo", {key}));
}

void ChannelAgent::Initialize()
{
    // The call's own return value is dropped; success or failure arrives later through
    // onInitialized as InitializedEvent.
    GetAgent()->call("initialize", {});
}

void ChannelAgent::Login(const Ref<ChannelUserInfo>& userInfo)
{
    // The user info crosses the bridge as JSON text, here and in the calls below, so userInfo must
    // not be null. The login data comes back through LoginEvent.
    GetAgent()->call("login", {userInfo->GetJson()});
}

void ChannelAgent::Logout(const Ref<ChannelUserInfo>& userInfo)
{
    GetAgent()->call("logout", {userInfo->GetJson()});
}

void ChannelAgent::Pay(const Ref<ChannelUserInfo>& userInfo, const Text& orderID,
                       const Text& productID, double amount)
{
    // The values are passed by position, so their order and types must fit the host's method.
    GetAgent()->call("pay", {userInfo->GetJson(), orderID, productID, amount});
}

void ChannelAgent::ReportEnterZone(const Ref<ChannelUserInfo>& userInfo)
{
    GetAgent()->call("reportEnterZone", {userInfo->GetJson()});
}

void ChannelAgent::ReportCreateRole(const Ref<ChannelUserInfo>& userInfo)
{
    GetAgent()->call("reportCreateRole", {userInfo->GetJson()});
}

void ChannelAgent::ReportLoginRole(const Ref<ChannelUserInfo>& userInfo)
{
    GetAgent()->call("reportLoginRole", {userInfo->GetJson()});
}

void ChannelAgent::ReportLogoutRole(const Ref<ChannelUserInfo>& userInfo)
{
    GetAgent()->call("reportLogoutRole", {userInfo->GetJson()});
}

void ChannelAgent::ReportLevelUp(const Ref<ChannelUserInfo>& userInfo)
{
    GetAgent()->call("reportLevelUp", {userInfo->GetJson()});
}

void ChannelAgent::ExtrasCallback(const Ref<ChannelUserInfo>& userInfo, const Text& extrasParams)
{
    // This name has no capital in the middle, unlike the others. The host finds methods by name,
    // so keep the spelling in step with its side.
    GetAgent()->call("extrascallback", {userInfo->GetJson(), extrasParams});
}

void ChannelAgent::CommonUToS(const Ref<ChannelUserInfo>& userInfo, const Text& key,
                              const Text& value)
{
    GetAgent()->call("commonUToS", {userInfo->GetJson(), key, value});
}

void ChannelAgent::SocialActive(const Text& type)
{
    GetAgent()->call("socialActive", {type});
}

bool ChannelAgent::CheckUseObb()
{
    return GetAgent()->call("checkUseObb", {}).to<bool>();
}

Text ChannelAgent::GetObbDecoPath()
{
    return textOf(GetAgent()->call("getObbDecoPath", {}));
}

Text ChannelAgent::LoadFileForPackage(const Text& filePath)
{
    return textOf(GetAgent()->call("loadFileForPackage", {filePath}));
}

// Receives every call that the host makes on the listener proxy. It runs on the channel's thread,
// so it should only unpack the arguments and leave the work to the posted tasks.
static Value hear(const Text& method, const ValueList& arguments)
{
    using Listener = ChannelAgent::ChannelListener;
    // The arguments are read by index, so the host must send one with onInitialized and onLogin,
    // and two with onCommonSToU.
    if (method == "onInitialized")
        Listener::onInitialized(arguments[0].to<bool>());
    else if (method == "onLogin")
        Listener::onLogin(textOf(arguments[0]));
    else if (method == "onLogout")
        Listener::onLogout();
    else if (method == "onExit")
        Listener::onExit();
    else if (method == "onCommonSToU")
        Listener::onCommonSToU(textOf(arguments[0]), textOf(arguments[1]));
    // The host gets an empty value for each event, and a method with another name is ignored.
    return {};
}

Ref<HostClass> ChannelAgent::GetAgent()
{
    // The object is fetched once and then shared by all calls.
    if (!agentObject) {
        const Ref<HostClass> agentClass = Bridge::find("com.orvel.channel.ChannelAgent");
        agentObject = agentClass->call("getInstance", {}).to<Ref<HostClass>>();
        // The listener is set before the object is handed out, so it is in place when the first
        // request, such as initialize, goes to the channel.
        agentObject->call("setEventListener",
                          {Bridge::proxy("com.orvel.channel.ChannelListener", hear)});
    }
    return agentObject;
}

void ChannelAgent::ChannelListener::onInitialized(bool success)
{
    Scheduler::PostTask([=] { ChannelAgentEvent::InitializedEvent(success); });
}

void ChannelAgent::ChannelListener::onLogin(const Text& json)
{
    // The lambda holds a copy of the text, because the task runs after this call has returned and
    // its reference may be gone.
    Scheduler::PostTask([=] { ChannelAgentEvent::LoginEvent(json); });
}

void ChannelAgent::ChannelListener::onLogout()
{
    Scheduler::PostTask([] { ChannelAgentEvent::LogoutEvent(); });
}

void ChannelAgent::ChannelListener::onExit()
{
    Scheduler::PostTask([] { ChannelAgentEvent::ExitEvent(); });
}

void ChannelAgent::ChannelListener::onCommonSToU(const Text& key, const Text& value)
{
    Scheduler::PostTask([=] { ChannelAgentEvent::CommonEvent(key, value); });
}

}
