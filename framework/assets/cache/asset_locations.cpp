/*
 * Decides from where an asset is loaded, and builds the places of the file lists that this
 * decision rests on. CheckAssetUrl() compares the copies in the package, the expanded files and
 * the cache with the server's list, and turns to the server if none is current. The remaining path
 * methods join a configured folder with a name, which a channel setting may replace.
 * SetAssetsCacheDir() has to run before paths into the cache are built, since it chooses the
 * folder that cacheFolder() returns.
 */
#include "assets/cache/assets_manager.h"
#include "assets/config.h"
#include "assets/loader/loader.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/game_config.h"
#include "core/helpers/file_helper.h"
#include "core/text/parse.h"
#include "core/text/query.h"

using BrindleEngine::Loader;
using Folders = GameConfigManager;

static Text cacheFolder()
{
    return Folders::APP_PATH_D + Folders::ASSET_CACHE_NAME_D;
}

static Text serverFolder()
{
    return config::assetsURL + Folders::PLATFORM_SERVER_PATH;
}

Ref<UnpackAssetsData> AssetsManager::CheckAssetUrl(const Text& path, Text& finalPath, bool& isSave)
{
    const Ref<UnpackAssetsData> newest = ServerUnpackAssetsDataDic.get(path),
                                packaged = StreamingAssetsDataDic.get(path),
                                expanded = ObbUnpackAssetsDataDic.get(path),
                                cached = LocalUnpackAssetsDataDic.get(path);
    // Without an entry in the server's list there is nothing newer to compare with, so a copy that
    // exists counts as current.
    const auto isCurrent = [&](const Ref<UnpackAssetsData>& copy) {
        return copy && (!newest || copy->m == newest->m);
    };
    isSave = false;
    if (isCurrent(packaged)) {
        finalPath = Folders::STREAM_PLATFORM_PATH_D + (packaged->a.empty() ? path : packaged->a);
        return packaged;
    }
    // Expanded files are only considered if the package doesn't list the path at all. An outdated
    // entry in the package leads on to the cache or the server.
    if (!packaged && isCurrent(expanded)) {
        finalPath = Loader::FileUrl(Folders::OBB_PLATFORM_PATH_D + path);
        return expanded;
    }
    // Without a server entry, a packaged or expanded copy would have been returned above. A cached
    // copy alone isn't used: the path becomes empty and the result is null.
    if (!newest) {
        LoggerHelper::Error("全世界找不到该资源。。。。。。。。。。" + path);
        finalPath.clear();
        return nullptr;
    }
    // The list may name a file that is gone from the disk, so the file itself is checked before
    // the download is spared.
    if (isCurrent(cached) && FileHelper::IsFileExists(cached->GetCachePath())) {
        finalPath = Loader::FileUrl(cached->GetCachePath());
        return cached;
    }
    // The query changes with the entry, so that a web cache on the way doesn't answer with an
    // older file. isSave tells the caller that the download is worth keeping.
    finalPath = serverFolder() + path + "?" + newest->m;
    isSave = true;
    return newest;
}

Text AssetsManager::UrlOf(const Text& path)
{
    Text url;
    bool isSave = false;
    // The url is empty if the asset is found nowhere. Whether to save it is dropped here, so a
    // caller who needs that must use CheckAssetUrl().
    CheckAssetUrl(path, url, isSave);
    return url;
}

bool AssetsManager::IsNewerThanPackage(const Text& path) const
{
    const Ref<UnpackAssetsData> newest = ServerUnpackAssetsDataDic.get(path),
                                packaged = StreamingAssetsDataDic.get(path);
    // Looks at the package alone: the answer stays true even after the newer file has been cached.
    return newest && (!packaged || packaged->m != newest->m);
}

Text AssetsManager::CheckIsUseObb(const Text& path) const
{
    return Folders::isUseObb && ObbUnpackAssetsDataDic.has(path) ? Folders::OBB_PLATFORM_PATH_D
                                                                 : Folders::STREAM_PLATFORM_PATH_D;
}

Text AssetsManager::ForceParseCachePath(const Text& path)
{
    // Doesn't check that the file exists, unlike ForceParsePathIngoreServer(), which falls back to
    // the package.
    return Loader::FileUrl(cacheFolder() + path);
}

static Text ownOrPackaged(const Text& folder, const Text& name)
{
    return FileHelper::IsFileExists(folder + name) ? Loader::FileUrl(folder + name)
                                                   : Folders::STREAM_PLATFORM_PATH_D + name;
}

Text AssetsManager::ForceParsePathIngoreServer(const Text& path)
{
    return ownOrPackaged(cacheFolder(), path);
}

Text AssetsManager::ParseLocalUrl(const Text& name, bool cacheP)
{
    LoggerHelper::Debug("ParseLocalUrl--------------->>>" + Folders::STREAM_PLATFORM_PATH_D + name);
    return ownOrPackaged(cacheP ? cacheFolder() : Folders::APP_PATH_D, name);
}

// A version has twelve digits for its date and time, and then two that number the cache folder.
void AssetsManager::SetAssetsCacheDir(const Text& cacheDir)
{
    // Only the two characters from index 12 on are read, so a fifteenth is accepted and ignored.
    // With "07" there the folder's name ends in "7/"; with "00" it is the default one, as for an
    // empty version.
    const bool hasNumber = cacheDir.size() == 14 || cacheDir.size() == 15;
    const int32_t number = hasNumber ? BQUtil::ParseInt(cacheDir.substr(12, 2)) : 0;
    // A reference to the setting itself, so the next line already changes what cacheFolder()
    // returns. SetSavePath() must therefore come last, or the loader would go on saving to the
    // former folder.
    Text& name = Folders::ASSET_CACHE_NAME_D;
    name = Folders::DEFAULT_ASSET_CACHE_NAME + (number != 0 ? std::to_string(number) : "") + "/";
    if (!hasNumber && !cacheDir.empty())
        LoggerHelper::Warning("版本号位数不对，使用默认" + name + "目录！");
    LoggerHelper::Debug("SetAssetsCacheDir:" + name);
    Loader::Instance()->SetSavePath(cacheFolder());
}

void AssetsManager::LoadAsset(const Text& url, BrindleEngine::WWWEnum Enum,
                              InterSource::StaticData::SourceLoderType LoderType,
                              const BrindleEngine::LoadCallback& callback, bool savefile,
                              bool decode, bool downloadnow, const Value& param, const Text& digest)
{
    LoggerHelper::Debug("加载资源------------->>>" + urlForLog(url));
    // The options are filled in before Load() gets the request, as nothing is set on it
    // afterwards.
    const auto info = make<BrindleEngine::LoadInfo>(url, Enum, int32_t(LoderType));
    info->Callback = callback;
    info->Param = param;
    info->IsSaveFile = savefile;
    info->NeedDecode = decode;
    info->DownloadNow = downloadnow;
    info->ExpectedDigest = digest;
    Loader::Instance()->Load(info);
}

// Names and places of the file lists and other records. A channel may have its own names for them.

static Text named(const Text& key, const Text& otherwise)
{
    const Text name = Game::channelSetting(key);
    // An empty setting counts as none, so a channel can't choose an empty name.
    return name.empty() ? otherwise : name;
}

Text AssetsManager::GetJsondb()
{
    return jsondb_path;
}

Text AssetsManager::GetPatchpath()
{
    return patch_path;
}

Text AssetsManager::GetChannelassetsDir()
{
    return named("cldir", channelassets_dir);
}

Text AssetsManager::GetVersionLocalUrl()
{
    // Prefers the saved version file in the app folder and falls back to the one in the package.
    return ParseLocalUrl(named("version", Save_Local_Version_Name), false);
}

Text AssetsManager::SaveVersionLocalUrl()
{
    // The plain path of the place where GetVersionLocalUrl() looks first. Both must keep the same
    // key and default, or a saved version wouldn't be found again.
    return Folders::APP_PATH_D + named("version", Save_Local_Version_Name);
}

Text AssetsManager::GetAssetsLocalCacheUrl()
{
    return Folders::APP_PATH_D + named("unpackCache", Save_Local_Cache_Assets_Name);
}

Text AssetsManager::SaveAssetsLocalCacheUrl()
{
    return GetAssetsLocalCacheUrl();
}

Text AssetsManager::GetAssetsLocalServerUrl()
{
    return Folders::APP_PATH_D + named("unpackServer", Save_Server_Assets_Name);
}

Text AssetsManager::SaveAssetsLocalServerLocalUrl()
{
    return GetAssetsLocalServerUrl();
}

Text AssetsManager::GetAssetsStreamingLocalUrl()
{
    return Folders::STREAM_PLATFORM_PATH_D + named("unpack", Save_Local_Assets_Name);
}

Text AssetsManager::GetAssetsObbLocalUrl()
{
    return Folders::STREAM_PLATFORM_PATH_D + Save_Obb_Assets_Name;
}

Text AssetsManager::GetChannelAssetsStreamingLocalUrl()
{
    // A channel's own "assetsconfig" replaces the directory as well as the name; "cldir" only
    // takes effect without it. The same holds for "preloadconfig" below.
    return Folders::STREAM_PATH_D +
           named("assetsconfig", GetChannelassetsDir() + channelassets_path);
}

Text AssetsManager::GetPreLoadConfigLocalUrl()
{
    return Folders::STREAM_PATH_D +
           named("preloadconfig", GetChannelassetsDir() + pre_load_configuration_path);
}

Text AssetsManager::GetAssetsUpdateUrl(const Text& md5)
{
    // Shares its key and default with GetAssetsLocalServerUrl(), so a channel that renames the
    // list renames both the server's file and the local copy. The digest in the query makes a
    // changed list a new address.
    return serverFolder() + named("unpackServer", Save_Server_Assets_Name) + "?" + md5;
}
