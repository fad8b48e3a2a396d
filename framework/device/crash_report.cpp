/*
 * Passes the crash service's settings and the user's id to its class on the host side.
 */
#include "device/crash_report.h"

#include "engine/platform/bridge.h"

namespace Orvel {

static Ref<HostClass> service()
{
    return Bridge::find("com.orvel.android.CrashReport");
}

void CrashReport::Start(const Text& appId, const Text& channel)
{
    // Debug mode and the defaults are set before initialize, so they are in place when it runs.
    service()->call("setDebugMode", {false});
    service()->call("setDefaults", {channel, nullptr, "", 0});  // channel, version, user and delay
    service()->call("initialize", {appId});
    service()->call("enableExceptionHandler", {});
}

void CrashReport::SetUserId(const Text& userId)
{
    service()->call("setUserId", {userId});
}

}
