/*
 * Decides whether the client package or the game assets have to be updated, once after the init
 * answer and again at login. HttpInitSucceed asks for the package first and ends there with a
 * dialog if it is too old; then come the assets, whose new file list is requested, or else the
 * local one is used. The two login checks get the version from their caller and open a dialog with
 * App::quit as its action. Packages are compared as numbers and assets as text, and an offer also
 * needs its switch from the server.
 */
#include "assets/cache/assets_manager.h"
#include "assets/config.h"
#include "boot/reports/game_http_reported_manager.h"
#include "boot/update/game_http_manager.h"
#include "core/diagnostics/log.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/preload_text.h"
#include "core/text/query.h"
#include "device/device_tool.h"
#include "engine/platform/device.h"
#include "engine/scene/scene.h"
#include "ui/dialog/system_dialog.h"

void GameHttpManager::HttpInitSucceed()
{
    GameHttpReportedManager::_instance()->ReportedUpdateAssPHPLogBeging();
    // With the package out of date the start goes no further, so no assets are fetched for a
    // client that has to be replaced anyway.
    if (CheckApkVersionUpdate())
        return;
    if (CheckAssetsVersionUpdate())
        return Get_Http_AssetsUpdateFile();

    LoggerHelper::Debug("php返回的资源版本和本地缓存的是一样的，不需要去服务器请求新列表！");
    GetAssetsLocalServerFile();
    // A new installation has the newest version, but not yet the server's list of it.
    if (AssetsManager::_instance()->ServerUnpackAssetsDataDic.empty())
        Get_Http_AssetsUpdateFile();
    else
        CheckAssetsUpdate();
}

bool GameHttpManager::CheckApkVersionUpdate()
{
    // packageInfo is null if its record could not be read, so it has to be tested before its
    // version is used.
    if (!GetPHPSwitchListState("update_package") || !packageInfo ||
        !isPackageOlderThan(packageInfo->version))
        return false;
    // The button's action keeps its own copy of the page, because packageInfo may be replaced or
    // become null while the dialog is open.
    showSystemDialog(preloadText("Version_Update"), packageInfo->msg, preloadText("Download"),
                     [page = packageInfo->url] {
                         tell(preloadText("Hard_Download_Update_Res"));
                         Device::openExternal(page);
                     });
    return true;
}

bool GameHttpManager::CheckAssetsVersionUpdate()
{
    // Without an update the installed version stays. phpAssetsVersion is stored as the installed
    // one when the start is over, so it must not keep the announced version.
    const auto noUpdate = [this](const Text& reason) {
        LoggerHelper::Debug("不用更新资源! " + reason);
        phpAssetsVersion = config::assetsVersion;
        return false;
    };
    if (!switch_listJson) {
        LoggerHelper::Debug("不用更新资源! switch_listJson is null!");
        return false;
    }

    tell(preloadText("Check_Local_Res_Ing"));
    // Without an assets record the installed version stands in for the announced one, so the
    // comparison below finds no update.
    phpAssetsVersion =
        assets_infoJson ? BQJsonUtil::GetString(assets_infoJson, "version") : config::assetsVersion;
    if (!GetPHPSwitchListState("update_assets"))
        return noUpdate("update_assets is false!");

    LoggerHelper::Debug("Check---->CheckAssetsVersionUpdate:True-->" + phpAssetsVersion);
    if (!CheckAssetsVersion(config::assetsVersion, phpAssetsVersion))
        return noUpdate("是最新版本!" + config::assetsVersion + "   " + phpAssetsVersion);
    // Without an address there is nowhere to load from, so the start goes on with the installed
    // version.
    if (config::assetsURL.empty())
        return noUpdate("update_url is null!");

    LoggerHelper::Debug("需要更新资源! update_assets is true! url=" + urlForLog(config::assetsURL));
    return true;
}

bool GameHttpManager::CheckResVersionUpdateByVerifyLogin(const Text& _serverVersion)
{
    if (!switch_listJson)
        return false;
    const bool isOffered = GetPHPSwitchListState("update_assets");
    LoggerHelper::Debug("Check---->CheckResVersionUpdate:" + textOf(isOffered) + "-->" +
                        _serverVersion);
    // An empty version would differ from the installed one and pass for an update, so it has to be
    // ruled out before CheckAssetsVersion.
    if (!isOffered || _serverVersion.empty() ||
        !CheckAssetsVersion(config::assetsVersion, _serverVersion))
        return false;
    ask("Version_Update", "Download_Res", "Sure", App::quit);
    return true;
}

bool GameHttpManager::CheckApkVersionUpdateByVerifyLogin(const Text& _serverVersion)
{
    if (!switch_listJson)
        return false;
    const bool isOffered = GetPHPSwitchListState("update_package");
    LoggerHelper::Debug("Check---->CheckApkVersionUpdate" + textOf(isOffered));
    if (!isOffered || !isPackageOlderThan(_serverVersion))
        return false;
    ask("Version_Update", "Download_Game", "Sure", App::quit);
    return true;
}

// The operator numbers its packages so that their versions can be compared without the dots.
bool GameHttpManager::isPackageOlderThan(const Text& version)
{
    // With 1.2.3 installed and 1.2.4 on the server, CheckVersion compares 123 with 124 and finds
    // the package older. This relies on each part having the same number of digits in both
    // versions.
    return CheckVersion(replaceAll(Orvel::DeviceTool::GetVersion(), ".", ""),
                        replaceAll(version, ".", ""));
}

bool GameHttpManager::CheckVersion(const Text& currentVersion, const Text& serverVersion)
{
    LoggerHelper::Debug("Check---->CheckVersion-->currentVersion:" + currentVersion +
                        "    serverVersion:" + serverVersion);
    const int32_t current = BQUtil::ParseInt(currentVersion);
    const int32_t server = BQUtil::ParseInt(serverVersion);
    LoggerHelper::Debug(current > server    ? "Check---->版本1高于版本2"
                        : current == server ? "Check---->版本1等于版本2"
                                            : "Check---->版本1低于版本2");
    // Equal versions need no update, nor does a client that is ahead of the server, such as 125
    // against 124.
    return current < server;
}

// Any other version counts as an update, so that the operator can go back to an earlier one.
bool GameHttpManager::CheckAssetsVersion(const Text& currentVersion, const Text& serverVersion)
{
    LoggerHelper::Debug("Check---->CheckAssetsVersion -->currentVersion:" + currentVersion +
                        "<-->serverVersion:" + serverVersion + "<-->");
    // The texts have to match exactly: "1.0" and "1.0.0" are different versions here.
    if (currentVersion == serverVersion)
        return false;
    LoggerHelper::Debug("Check---->需要更新游戏资源!");
    return true;
}
