#include "assets/config.h"
#include "assets/net_load_data.h"
#include "boot/update/game_http_manager.h"
#include "core/diagnostics/log.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/helpers/file_helper.h"
#include "core/scripts/lua_manager.h"
#include "device/channel_agent.h"
#include "engine/platform/device.h"

// A record that is missing or damaged is logged, and the start goes on with what there is.
namespace {

AssetsManager& assets()
{
    return *AssetsManager::_instance();
}

template<class Result>
Result parsed(Result (*parse)(const Text&), const Text& json, const Text& reader)
try {
    return parse(json);
} catch (const std::exception& problem) {
    LoggerHelper::Error(reader + "(解析文件失败)--->" + problem.what());
    return nullptr;
}

void takeVersion(const Text& text)
{
    if (text.empty())
        LoggerHelper::Error("Local_Version_File is null!");
    else
        config::assetsVersion = text;
}

void readCacheList(const Text& path)
{
    assets().ClearLocalUnpackAssetsDic();
    if (path.empty())
        return LoggerHelper::Warning("本地缓存资源版本信息(文件不存在)！");
    const Text text = FileHelper::GetFileText(path);
    if (text.empty())
        LoggerHelper::Warning("本地缓存资源版本信息是空！");
    else
        assets().AddLocalUnpackAssetsDic(GameHttpManager::ParseAssetsUpdateFileJson(text));
}

void takePackageList(const Text& text)
{
    assets().ClearStreamingUnpackAssetsDic();
    if (text.empty())
        LoggerHelper::Error("本地Streaming资源版本信息获取失败" +
                            AssetsManager::GetAssetsStreamingLocalUrl());
    else
        assets().AddStreamingAssetsUnpackAssetsDic(
            GameHttpManager::ParseAssetsUpdateFileJson(text));
}

void takeExpansionList(const Text& text)
{
    assets().ClearObbUnpackAssetsDic();
    if (text.empty())
        LoggerHelper::Warning("本地缓存的obb资源版本信息是空的！" +
                              AssetsManager::Save_Obb_Assets_Name);
    else
        assets().AddObbUnpackAssetsDic(GameHttpManager::ParseAssetsUpdateFileJson(text));
}

bool isSwitchedOn(const Text& name)
{
    const auto entry = assets().GetChannelAssetsConfig(name);
    return entry && entry->path == "1";
}

void takeChannelAssets(const Text& text)
{
    assets().ClearChannelStreamingAssetsDic();
    if (text.empty())
        LoggerHelper::Error("本地ChannelStreaming资源版本信息获取失败");
    else
        assets().AddChannelStreamingAssetsDic(
            parsed(ChannelAssetsConfigData::ParseList, text, "ParseChannelAssetsUpdateFileJson"));

    GameConfigManager::SET_BQ_DEMO(isSwitchedOn("BQ_DEMO"));
    GameConfigManager::SET_Intranet(isSwitchedOn("Intranet"));
    if (const auto channel = assets().GetChannelAssetsConfig("ChannelInfo")) {
        Orvel::ChannelAgent::mPcChannelID = channel->path;
        Orvel::ChannelAgent::mPcInitUrl = channel->effect;
    }
}

void takePreloadTexts(const Text& text)
{
    assets().ClearPreLoadConfigAssetsDic();
    if (text.empty())
        LoggerHelper::Error("本地PreLoadConfig资源版本信息获取失败");
    else
        assets().AddPreLoadConfigAssetsDic(
            parsed(AssetsManager::ParsePreLoadConfig, text, "ParsePreLoadConfigFileJson"));
}

// The records that may lie in the package, which only the loader can read.
constexpr struct {
    Text (*url)();
    void (*take)(const Text& text);
    bool needsExpansionFile = false;
} records[] = {
    {AssetsManager::GetVersionLocalUrl, takeVersion},
    {AssetsManager::GetAssetsStreamingLocalUrl, takePackageList},
    {AssetsManager::GetAssetsObbLocalUrl, takeExpansionList, true},
    {AssetsManager::GetChannelAssetsStreamingLocalUrl, takeChannelAssets},
    {AssetsManager::GetPreLoadConfigLocalUrl, takePreloadTexts},
};

}

void GameHttpManager::Init(const Callback<>& initCallback)
{
    InitCallback = initCallback;
    LoggerHelper::Debug("本地资源版本号地址:" + AssetsManager::GetVersionLocalUrl());
    readRecords(0);
    guard("本地缓存资源版本信息获取失败--->>",
          [] { readCacheList(AssetsManager::GetAssetsLocalCacheUrl()); });
}

void GameHttpManager::readRecords(size_t first)
{
    if (first == std::size(records)) {
        LoggerHelper::Debug("本地资源文件加载完成，回调成功方法！");
        return InitCallback();
    }
    if (records[first].needsExpansionFile && !GameConfigManager::isUseObb)
        return readRecords(first + 1);
    const auto take = [this, first](const Value& loaded) {
        records[first].take(textIn(loaded));
        readRecords(first + 1);
    };
    Global::netload->LoadUrl(records[first].url(), {Ref<Object>(this), take});
}

// Reads the server's list of resources, as the last update has stored it. If the operator offers a
// safe list, a stored one that may have come in another way isn't taken.
void GameHttpManager::GetAssetsLocalServerFile()
{
    assets().ClearServerUnpackAssetsDic();
    NewLuaManager::trustsDownloads = isListSafe;
    guard("本地缓存的服务器版本信息获取失败--->>", [this] {
        const Text path = AssetsManager::GetAssetsLocalServerUrl();
        const Text text = FileHelper::GetFileText(path);
        if (text.empty())
            return LoggerHelper::Warning("本地缓存的服务器资源版本信息是空的！" + path);
        const Text digest = NewLuaManager::DigestOf(text);
        // While updates are off, the announced digest is that of a list that this client isn't to
        // get yet. So the stored list holds.
        const bool isKeptSafe = (listDigest.empty() || !GetPHPSwitchListState("update_assets")) &&
                                digest == Settings::getText(safeListKey);
        if (isListSafe && digest != listDigest && !isKeptSafe)
            return LoggerHelper::Warning("本地缓存的服务器资源版本信息不可信！" + path);
        assets().AddServerUnpackAssetsDic(ParseAssetsUpdateFileJson(text));
        LoggerHelper::Debug("本地缓存的服务器资源版本信息获取成功！");
    });
}

GameHttpManager::FileList GameHttpManager::ParseAssetsUpdateFileJson(const Text& jsonStr)
{
    return parsed(UnpackAssetsData::ParseList, jsonStr, "ParseAssetsUpdateFileJson");
}
