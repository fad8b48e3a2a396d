#pragma once

#include "device/channel_user_info.h"
#include "engine/base/callback.h"
#include "engine/platform/bridge.h"

namespace Orvel {

// Events from the channel. They are raised on the main thread, in the order in which they came.
class ChannelAgentEvent {
public:
    static inline Event<bool> InitializedEvent;
    static inline Event<Text> LoginEvent;  // with the login data, which is secret
    static inline Event<> LogoutEvent;
    static inline Event<> ExitEvent;              // the player wants to leave
    static inline Event<Text, Text> CommonEvent;  // with a key and its value
};

// The channel's SDK on the other side of the device bridge: accounts, payment, reports.
class ChannelAgent {
public:
    // The channel calls these on threads of its own.
    struct ChannelListener {
        static void onInitialized(bool success);
        static void onLogin(const Text& json);
        static void onLogout();
        static void onExit();
        static void onCommonSToU(const Text& key, const Text& value);
    };

    static Text GetChannelID();
    static Text GetAgentID();
    static Text GetInitUrl();  // may be followed by a comma and the operator's domain
    static Text GetSdkInfo(const Text& key);

    static void Initialize();
    static void Login(const Ref<ChannelUserInfo>& userInfo);
    static void Logout(const Ref<ChannelUserInfo>& userInfo);
    static void Pay(const Ref<ChannelUserInfo>& userInfo, const Text& orderID,
                    const Text& productID, double amount);

    static void ReportEnterZone(const Ref<ChannelUserInfo>& userInfo);
    static void ReportCreateRole(const Ref<ChannelUserInfo>& userInfo);
    static void ReportLoginRole(const Ref<ChannelUserInfo>& userInfo);
    static void ReportLogoutRole(const Ref<ChannelUserInfo>& userInfo);
    static void ReportLevelUp(const Ref<ChannelUserInfo>& userInfo);

    static void ExtrasCallback(const Ref<ChannelUserInfo>& userInfo, const Text& extrasParams);
    static void CommonUToS(const Ref<ChannelUserInfo>& userInfo, const Text& key,
                           const Text& value);
    static void SocialActive(const Text& type);

    // The expansion file of the package.
    static bool CheckUseObb();
    static Text GetObbDecoPath();
    static Text LoadFileForPackage(const Text& filePath);

    // Set for the scripts of a PC build.
    static inline Text mPcChannelID, mPcReportUrl, mPcInitUrl;

private:
    static Ref<HostClass> GetAgent();  // the first call registers the listener

    static inline Ref<HostClass> agentObject;
};

}
