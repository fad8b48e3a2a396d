#include "assets/cache/assets_cache_manager.h"
#include "assets/config.h"
#include "assets/net_load_data.h"
#include "boot/reports/game_http_reported_manager.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/helpers/file_helper.h"
#include "core/scripts/lua_manager.h"
#include "core/text/format_text.h"
#include "core/text/preload_text.h"
#include "core/text/query.h"
#include "engine/platform/device.h"
#include "ui/dialog/system_dialog.h"

namespace {

// Returns whether a file must be downloaded before the login. Other files are fetched when they are
// first used.
bool isDueAtStart(const UnpackAssetsData& newest, const AssetsManager& assets)
{
    if (newest.f != 1)
        return false;
    // The cache's list also names files that were cleaned away, or lie in an earlier cache folder.
    if (const Ref<UnpackAssetsData> cached = assets.LocalUnpackAssetsDataDic.get(newest.p);
        cached && FileHelper::IsFileExists(cached->GetCachePath()))
        return cached->m != newest.m;
    for (const auto& list : {assets.StreamingAssetsDataDic, assets.ObbUnpackAssetsDataDic})
        if (const Ref<UnpackAssetsData> local = list.get(newest.p))
            return local->m != newest.m;
    return true;
}

Text preloadTextWith(const Text& key, const Value& argument)
{
    return formatText(preloadText(key), {&argument, 1});
}

}

void GameHttpManager::Get_Http_AssetsUpdateFile()
{
    // The address has the announced version, not the installed one, for which a server on the way
    // may still hand out an old list.
    const Text announced = BQJsonUtil::GetString(assets_infoJson, "version");
    const Text url =
        AssetsManager::GetAssetsUpdateUrl(announced.empty() ? phpAssetsVersion : announced);
    LoggerHelper::Debug("去服务器获取最新的资源更新列表! 服务器资源版本地址:" + urlForLog(url));
    Global::netload->LoadUrl(url, {this, &GameHttpManager::Http_AssetsUpdateFile_Callback});
}

void GameHttpManager::R_Get_Http_AssetsUpdateFile()
{
    GameSdkManager::_instance()->CommonUToS("sdkupevent", "failephpnetwork");
    Get_Http_AssetsUpdateFile();
}

void GameHttpManager::Http_AssetsUpdateFile_Callback(const Value& retValue)
{
    AssetsManager& assets = *AssetsManager::_instance();
    assetsUnpack = textIn(retValue);
    const Text digest = NewLuaManager::DigestOf(assetsUnpack);
    const bool hasCome = !assetsUnpack.empty();
    if (!listDigest.empty() && digest != listDigest)
        assetsUnpack.clear();
    else if (isListSafe)
        Settings::set(safeListKey, digest);
    NewLuaManager::trustsDownloads = isListSafe;
    assets.ClearServerUnpackAssetsDic();
    if (!assetsUnpack.empty())
        assets.AddServerUnpackAssetsDic(ParseAssetsUpdateFileJson(assetsUnpack));
    if (!assets.ServerUnpackAssetsDataDic.empty())
        return CheckAssetsUpdate();
    LoggerHelper::Warning("Http_AssetsUpdateFile_Callback retValue is null! "
                          "服务器找不到文件，或者返还的数据是错误的！");
    LoggerHelper::Warning(!hasCome               ? "the list of resources hasn't come"
                          : assetsUnpack.empty() ? "the list of resources isn't that of list_sha256"
                                                 : "the list of resources names no file");
    ask("Network_Error", "Resource_File_Update_Failed", "Retry",
        {this, &GameHttpManager::R_Get_Http_AssetsUpdateFile});
}

void GameHttpManager::CheckAssetsUpdate()
{
    LoggerHelper::Debug("对比更新文件,检测是否需要更新------------------->>>>>>.");
    tell(preloadText("Comparing_File_Lists"));
    const AssetsManager& assets = *AssetsManager::_instance();
    if (assets.ServerUnpackAssetsDataDic.empty())
        LoggerHelper::Error("没有需要更新的文件，服务器的更新文件数据是空的(有问题)！");

    needDown = assets.ServerUnpackAssetsDataDic.values();
    needDown.removeIf([&](const auto& file) { return !isDueAtStart(*file, assets); });
    curerntUpdateAssetsCount = 0;
    maxAssetsCount = needDown.size();
    CurrentUpdateSize = 0;
    TotalUpdateSize = AssetsManager::CalculateUpdateSize(needDown);
    LoggerHelper::Debug("需要更新的文件数量:   " + std::to_string(maxAssetsCount));
    for (const Ref<UnpackAssetsData>& file : needDown)
        LoggerHelper::Debug("需要更新的文件:" + file->p);

    if (needDown.empty()) {
        LoggerHelper::Debug("(没有需要马上更新的资源)--------------->>>>");
        UpdateFinish();
    } else if (CheckIosAuditShowConfirm())
        showSystemDialog(preloadText("File_To_Update"),
                         preloadTextWith("Need_download_Res", float(TotalUpdateSize) / 1024 / 1024),
                         preloadText("Sure"), {this, &GameHttpManager::startDownloads});
    else
        startDownloads();
}

void GameHttpManager::startDownloads()
{
    tell(preloadText("Now_Loading_Res"));
    NetLoadAsset(nullptr);
}

// Downloads one file, or the next one of needDown if none is given. Its tries go to the two
// resource servers in turn.
void GameHttpManager::NetLoadAsset(Ref<UnpackAssetsData> downloadI)
{
    if (!downloadI) {
        if (needDown.empty())
            return;
        update_retry_times = 0;
        downloadI = needDown.front();
        needDown.removeAt(0);
    }
    const bool isSecondsTurn = update_retry_times % 2 == 1 && !config::assetsURL2.empty();
    const Text url = (isSecondsTurn ? config::assetsURL2 : config::assetsURL) +
                     GameConfigManager::PLATFORM_SERVER_PATH + downloadI->p + "?" + downloadI->m;
    LoggerHelper::Debug("---------->>" + urlForLog(url));
    tell(preloadText("Now_Loading_Res") +
         AssetsManager::ConvertToFileSizeString(CurrentUpdateSize, TotalUpdateSize));
    Global::netload->LoadNetworkData(url, {this, &GameHttpManager::NetAssetsLoadDown}, downloadI,
                                     /*isSaveFile*/ false, /*DownloadNow*/ true, downloadI->m);
}

void GameHttpManager::NetAssetsLoadDown(const Value& retValue, const Value& param)
{
    const auto file = param.to<Ref<UnpackAssetsData>>();
    const auto content = retValue.to<Ref<Stream>>();
    if (!content || !FileHelper::WriteBytes(file->GetCachePath(), content->bytes))
        return downloadFailed(file);
    LoggerHelper::Debug("保存更新的文件:" + file->GetCachePath());
    AssetsManager::_instance()->SetLocalUnpackAssetsData(file);
    CurrentUpdateSize += file->s;
    NetLoadAsset(nullptr);
    AssetsUpdateComplete();
}

void GameHttpManager::downloadFailed(const Ref<UnpackAssetsData>& file)
{
    const Text failure = "failed to download " + file->n + "  path:" + file->p;
    if (++update_retry_times <= update_retry_times_max) {
        LoggerHelper::Warning(failure + "  直接重新下载!");
        return NetLoadAsset(file);
    }
    LoggerHelper::Warning(failure + "  弹出确认框，是否重新下载!");
    // Players often end the program here by force. What has come so far is recorded, so that the
    // next start needn't fetch it again.
    AssetsManager::_instance()->Save_Local_Assets_Unpack();
    // The operator may have replaced the file meanwhile, so everything is compared anew.
    showSystemDialog(preloadText("Download_Fail"), preloadTextWith("Download_Res_Fail", file->n),
                     preloadText("Retry"), {this, &GameHttpManager::R_Get_Http_InitInfo});
}

void GameHttpManager::AssetsUpdateComplete()
{
    if (++curerntUpdateAssetsCount == maxAssetsCount)
        UpdateFinish();
}

void GameHttpManager::UpdateFinish()
{
    // With the stored version, the next start relies on the stored list. So the version is only
    // written if the list was.
    const bool isListStored =
        assetsUnpack.empty() || AssetsManager::Save_Server_Assets_Unpack(assetsUnpack);
    AssetsManager::_instance()->Save_Local_Assets_Unpack();
    if (!phpAssetsVersion.empty()) {
        config::assetsVersion = phpAssetsVersion;
        if (isListStored)
            AssetsManager::Save_Local_Version();
    }
    AssetsCacheManager::_instance()->LoadAtlas();
    LoggerHelper::Debug("AssetsUpdateComplete(资源更新完成)--------------->>>>");
    LoggerHelper::Debug("完成所有更新相关流程,先在这里应用补丁和加载配置表");
    LoadPatch();
    GameHttpReportedManager::_instance()->ReportedUpdateAssPHPLogEnd();
    MsgDispatch::SendMsg("GameHttpManager_UpdateFinish");
}
