/*
 * Asks the host's classes about the device, its screen and the package, and opens web pages
 * through them. Nothing is kept here: each call finds its class by name and converts the answer.
 */
#include "device/device_tool.h"

#include "core/text/format_text.h"
#include "engine/platform/bridge.h"

namespace Orvel {

static Ref<HostClass> GetDeviceTool()
{
    return Bridge::find("com.orvel.android.DeviceTool");
}

Text DeviceTool::GetDeviceID()
{
    return textOf(GetDeviceTool()->call("getDeviceID", {}));
}

Text DeviceTool::GetVersion()
{
    return textOf(GetDeviceTool()->call("getVersion", {}));
}

void DeviceTool::Quit()
{
    GetDeviceTool()->call("finish", {});
}

void DeviceTool::SetScreenBrightness(float brightness)
{
    GetDeviceTool()->call("setScreenBrightness", {brightness});
}

float DeviceTool::GetScreenBrightness()
{
    // The bridge answers with an untyped value, so the type is chosen here and must suit what the
    // host returns.
    return GetDeviceTool()->call("getScreenBrightness", {}).to<float>();
}

float DeviceTool::GetUserScreenBrightness()
{
    return GetDeviceTool()->call("getUserScreenBrightness", {}).to<float>();
}

float DeviceTool::GetNotchScreenHeight()
{
    return GetDeviceTool()->call("getNotchScreenHeight", {}).to<float>();
}

DeviceTool::SafeArea DeviceTool::GetScreenSafeArea()
{
    // The bridge isn't asked, so the rectangle is a default one and both resolutions are 0.
    return {};
}

void WebView::Open(const Text& url)
{
    Bridge::find("com.orvel.android.GameWebView")->call("open", {url});
}

}
