/*
 * Builds a LoadInfo for each kind of request and gives it to the shared Loader. Requests with a
 * whole address carry the caller's callback themselves. Requests for resources wrap the callback
 * and its param in a NetloadParam, let AssetsManager find the address, and name one of the Done
 * methods as the loader's callback, which unwraps the NetloadParam later. A LoadInfo is filled in
 * completely before Load gets it. Where a method uses loadOrHandOver, a result that Load returns
 * at once reaches the callback without passing through a Done method.
 */
#include "assets/net_load_data.h"

#include "assets/loader/loader.h"
#include "core/diagnostics/log.h"
#include "core/game_config.h"
#include "core/global.h"
#include "core/scripts/lua_manager.h"
#include "core/text/format_text.h"
#include "core/text/md5.h"
#include "core/text/preload_text.h"
#include "core/text/query.h"
#include "engine/assets/resource.h"
#include "engine/base/files.h"
#include "engine/platform/device.h"
#include "engine/render/graphics.h"
#include "ui/dialog/system_dialog.h"
#include "ui/panels/interface_root.h"

namespace InterSource {

using BrindleEngine::LoadCallback;
using BrindleEngine::Loader;
using BrindleEngine::LoadInfo;
using BrindleEngine::WWWEnum;
using Category = StaticData::SourceLoderType;

// Sets only what all requests have in common. Everything else stays at the defaults of LoadInfo,
// so a caller changes what it needs on the returned object before it calls Load.
static Ref<LoadInfo> requestFor(const Text& url, WWWEnum type, Category category,
                                const LoadCallback& callback, const Value& param)
{
    const auto info = make<LoadInfo>(url, type, int32_t(category));
    info->Callback = callback;
    info->Param = param;
    return info;
}

// Requests with a whole address.

// Asks a service, and never the cache: a file there could have any name, and pass for the answer.
static Ref<LoadInfo> askService(const Text& url, const LoadCallback& callback, const Value& param)
{
    const auto info = requestFor(url, WWWEnum::TEXT, Category::TEXT, callback, param);
    info->TakesSavedCopy = false;
    return info;
}

void NetLoadData::LoadUrl(const Text& url, const LoadCallback& loadCompleted, const Value& param,
                          const Text& digest, const Callback<>& redirected)
{
    const auto info = askService(url, loadCompleted, param);
    info->ExpectedDigest = digest;
    info->Redirected = redirected;
    Loader::Instance()->Load(info);
}

void NetLoadData::LoadWWWForm(const Text& url, const Form& wwwForm,
                              const LoadCallback& loadCompleted, const Value& param)
{
    const auto info = askService(url, loadCompleted, param);
    info->Form = wwwForm;
    info->DownloadNow = true;
    Loader::Instance()->Load(info);
}

// Unlike LoadUrl, this leaves TakesSavedCopy at its default. Use LoadUrl where the answer has to
// come from the service itself.
Value NetLoadData::LoadText(const Text& url, const LoadCallback& loadCompleted, const Value& param,
                            bool IsSaveFile)
{
    const auto info = requestFor(url, WWWEnum::TEXT, Category::TEXT, loadCompleted, param);
    info->IsSaveFile = IsSaveFile;
    return Loader::Instance()->Load(info);
}

Value NetLoadData::LoadNetworkData(const Text& url, const LoadCallback& loadCompleted,
                                   const Value& param, bool isSaveFile, bool DownloadNow,
                                   const Text& digest)
{
    const auto info = requestFor(url, WWWEnum::BYTES, Category::NETSOURCE, loadCompleted, param);
    info->IsSaveFile = isSaveFile;
    info->DownloadNow = DownloadNow;
    info->ExpectedDigest = digest;
    return Loader::Instance()->Load(info);
}

// Requests for the game's resources.

static Ref<NetloadParam> askedBy(const LoadCallback& callback, const Value& param,
                                 const Callback<>& failed = {})
{
    // `failed` may be empty. resolve and Deliver call it without testing it first, so they rely on
    // an empty Callback being callable.
    const auto asker = make<NetloadParam>();
    asker->loadcb = callback;
    asker->param = param;
    asker->failed = failed;
    return asker;
}

// Returns the request for a resource's newest version, or none for an unknown resource. The player
// may need it to go on, so it gets as many tries as the downloads of the start.
static Ref<LoadInfo> resolve(const Text& path, WWWEnum type, Category category,
                             const LoadCallback& done, const Ref<NetloadParam>& asker)
{
    Text url;
    // One call fills in three things: the address, whether the file is to be saved, and the entry
    // that describes the resource. The entry gives the digest below, and SetLocalCache needs it
    // again after the load.
    asker->unpackAssetsData = AssetsManager::_instance()->CheckAssetUrl(path, url, asker->isSave);
    // An empty address means that the resource is unknown. `failed` then runs before the caller's
    // own method has returned, and the null result tells that method to stop without reporting the
    // failure a second time.
    if (url.empty()) {
        asker->failed();
        return nullptr;
    }
    const Ref<LoadInfo> info = requestFor(url, type, category, done, asker);
    info->TriesLeft = 4;
    info->IsSaveFile = asker->isSave;
    // The asker is shared with the Done method, so clearing isSave here keeps SetLocalCache from
    // recording a file that was not written.
    info->SaveFailed = [asker] { asker->isSave = false; };
    const bool isPackaged = !AssetsManager::_instance()->IsNewerThanPackage(path);
    // Only a resource newer than the package gets a digest to be checked against. This reads the
    // entry without a test, so CheckAssetUrl must have supplied one for such a resource.
    if (!isPackaged)
        info->ExpectedDigest = asker->unpackAssetsData->m;
    // A resource from the package passes by itself. For a newer one both conditions must hold: if
    // trustsDownloads is true but the entry's m is not an MD5, the result is still false.
    info->IsVouchedFor =
        isPackaged || (NewLuaManager::trustsDownloads && isMd5(info->ExpectedDigest));
    return info;
}

// Lets a null request through, so that callers can pass on the result of resolve without a test of
// their own. It must run before Load, which is why it stands inside the call.
static Ref<LoadInfo> keep(const Ref<LoadInfo>& info, const Text& tag, bool forGood, bool decode)
{
    if (info) {
        info->ManageTag = tag;
        info->DontDestroy = forGood;
        info->NeedDecode = decode;
    }
    return info;
}

// There are three outcomes. Without a request, resolve has already called `failed`, and the result
// is empty. If Load returns nothing, a Done method answers later. If Load returns a kept value,
// the callback runs here, before this function returns, and the caller gets the same value as
// well, so it should use only one of the two.
static Value loadOrHandOver(const Ref<LoadInfo>& info)
{
    const Value kept = info ? Loader::Instance()->Load(info) : Value();
    if (kept) {
        // The param must be a NetloadParam, as it is for requests from resolve and LoadTextureAt.
        // A request that carries the caller's own param must not come through here.
        const auto asker = info->Param.to<Ref<NetloadParam>>();
        guard("a resource's callback", [&] { asker->loadcb(kept, asker->param); });
    }
    return kept;
}

// Turns a bare name into a path: "hero" becomes ab_dir followed by "hero.assetbundle". An empty
// name is refused first, since it would otherwise be looked up as a file called ".assetbundle".
static Ref<LoadInfo> resolveBundle(const Text& name, Category category, const LoadCallback& done,
                                   const Ref<NetloadParam>& asker)
{
    if (name.empty()) {
        asker->failed();
        return nullptr;
    }
    return resolve(AssetsManager::ab_dir + name + ".assetbundle", WWWEnum::MAIN_ASSET, category,
                   done, asker);
}

Value NetLoadData::LoadGameAsset(const Text& url, const LoadCallback& loadCompleted,
                                 const Value& param, const Text& manageTag, bool DontDestroy,
                                 bool needDecode, SourceLoderType sourceLoderType,
                                 const Callback<>& failed)
{
    // The hook comes before anything is resolved. It isn't given `failed`, the tag or the
    // category, so a script that takes over the request can't use them.
    if (UseInsideGameAsset(url, loadCompleted, param))
        return {};
    const auto info = resolveBundle(url, sourceLoderType, {this, &NetLoadData::LoadGameAssetDone},
                                    askedBy(loadCompleted, param, failed));
    if (info && GameConfigManager::IS_BQ_DEMO())
        LoggerHelper::Debug("LoadGameAsset-------------finalPath>>" + urlForLog(info->Url));
    return loadOrHandOver(keep(info, manageTag, DontDestroy, needDecode));
}

// Works like LoadGameAsset, but takes no `failed`, so a caller doesn't learn from this method that
// a sound could not be loaded.
Value NetLoadData::LoadGameAudioAsset(const Text& url, const LoadCallback& loadCompleted,
                                      const Value& param, const Text& manageTag, bool DontDestroy,
                                      bool needDecode, SourceLoderType sourceLoderType)
{
    if (UseInsideGameAsset(url, loadCompleted, param))
        return {};
    const auto info =
        resolveBundle(url, sourceLoderType, {this, &NetLoadData::LoadGameAudioAssetDone},
                      askedBy(loadCompleted, param));
    // The request is null for an unknown sound, and CheckAudioUseUnloadFalse would dereference it.
    if (info)
        CheckAudioUseUnloadFalse(info);
    return loadOrHandOver(keep(info, manageTag, DontDestroy, needDecode));
}

// Can only switch the flag off. With the setting on, the flag keeps the value that LoadInfo gave
// it.
void NetLoadData::CheckAudioUseUnloadFalse(const Ref<LoadInfo>& loadInfo)
{
    if (!GameConfigManager::AudioAssetBundleUseUnloadFalse)
        loadInfo->AssetBundleUnloadFalse = false;
}

// Takes the path as it stands, without adding a folder or suffix, and doesn't ask
// UseInsideGameAsset.
Value NetLoadData::LoadOtherGameAsset(const Text& url, const LoadCallback& loadCompleted,
                                      const Value& param, const Text& manageTag, bool DontDestroy,
                                      bool needDecode)
{
    const auto info =
        resolve(url, WWWEnum::MAIN_ASSET, Category::BQASSET,
                {this, &NetLoadData::LoadOtherGameAssetDone}, askedBy(loadCompleted, param));
    return loadOrHandOver(keep(info, manageTag, DontDestroy, needDecode));
}

Value NetLoadData::LoadMapItem(const Text& mapFile, const LoadCallback& setMapItem,
                               const Value& param)
{
    const auto info = resolve(mapFile, WWWEnum::MAIN_ASSET, Category::MAP,
                              {this, &NetLoadData::LoadMapItemDone}, askedBy(setMapItem, param));
    // Calls Load directly and not through loadOrHandOver, so a value that Load returns goes to the
    // caller alone, and setMapItem isn't called with it.
    return info ? Loader::Instance()->Load(keep(info, {}, false, true)) : Value();
}

// Asks the player whether to load a panel again. Without this question he would wait for ever,
// since nothing opens.
static void offerRetry(const Text& file, const Callback<>& givenUp, const Callback<>& retry)
{
    // formatText takes a pointer to its values and their count, so the name needs a variable that
    // lives until the call is over.
    const Value name = file;
    const Ref<TipParam> dialog = systemQuestion(
        preloadText("Download_Fail"), formatText(preloadText("Download_Res_Fail"), {&name, 1}));
    dialog->RButtonFont = preloadText("Retry");
    dialog->RCallBack = retry;
    // Both callbacks get givenUp, so the one who asked for the panel is told whichever of them the
    // dialog calls.
    dialog->LCallBack = dialog->XXCallBack = givenUp;
    showDialog(dialog);
}

Value NetLoadData::LoadPanelAsset(const Text& url, const LoadCallback& loadCompleted,
                                  const Value& param, const Text& manageTag, bool needDecode,
                                  const Callback<>& failed)
{
    if (UseInsideUI(url, loadCompleted, param))
        return {};
    const auto info =
        resolve(url, WWWEnum::MAIN_ASSET, Category::ASSET, {this, &NetLoadData::LoadPanelAssetDone},
                askedBy(loadCompleted, param, failed));
    // For an unknown panel, resolve has called the caller's own `failed`, and no question is
    // asked: the replacement below isn't in place yet.
    if (!info)
        return {};
    LoggerHelper::Debug("LoadPanelAsset-------------finalPath>>" + urlForLog(info->Url));
    info->InsertQueue = true;
    // From here on, a failed load leads Deliver to the question. A retry starts again with the
    // original `failed`, so the questions don't nest, and it resolves the path anew, which gives a
    // fresh request with its full number of tries. The lambdas hold a plain `this`, so this object
    // must outlive the load and the dialog.
    info->Param.to<Ref<NetloadParam>>()->failed = [=, this] {
        offerRetry(url, failed, [=, this] {
            LoadPanelAsset(url, loadCompleted, param, manageTag, needDecode, failed);
        });
    };
    return Loader::Instance()->Load(keep(info, manageTag, false, needDecode));
}

// There is no one to call back, so the asker is empty. The load serves to keep the template under
// its tag and to record a newly saved file.
void NetLoadData::LoadPanelAssetPre(const Text& url)
{
    const auto info = resolve(url, WWWEnum::MAIN_ASSET, Category::ASSET,
                              {this, &NetLoadData::LoadPanelAssetPreDone}, askedBy({}, {}));
    if (!info)
        return LoggerHelper::Warning("LoadPanelAssetPre-----url is null!");
    Loader::Instance()->Load(keep(info, "Panelcache", true, false));
}

void NetLoadData::LoadABDependencyPre(const Text& url, const Callback<bool>& loadDoneAction, bool)
{
    // The action travels as the asker's param and not as its callback, because it takes a bool and
    // not the loaded value. LoadABDependencyPreDone takes it out again.
    const auto info =
        resolve(url, WWWEnum::ASSETBUNDLE, Category::BQLOCALASSET,
                {this, &NetLoadData::LoadABDependencyPreDone}, askedBy({}, loadDoneAction));
    if (!info) {
        LoggerHelper::Warning("LoadABDependencyPre-----url is null!");
        return loadDoneAction(false);
    }
    LoggerHelper::Debug("LoadABDependencyPre-->>" + urlForLog(info->Url));
    // If the loader still keeps the bundle, LoadABDependencyPreDone doesn't run for this request,
    // so the action has to be told here.
    if (Loader::Instance()->Load(keep(info, "dependency", true, true)))
        loadDoneAction(true);
}

void NetLoadData::LoadMapVdm(const Text& url, const LoadCallback& loadCompleted, const Value& param,
                             const Callback<>& failed)
{
    const auto info =
        resolve(AssetsManager::data_vdm + url, WWWEnum::BYTES, Category::NEW,
                {this, &NetLoadData::LoadVdmDone}, askedBy(loadCompleted, param, failed));
    // resolve has already called `failed`, so only the warning is left to do.
    if (!info)
        return LoggerHelper::Warning("LoadMapVdm--->null!");
    info->DownloadNow = true;
    Loader::Instance()->Load(info);
}

// Requests for pictures.

Value NetLoadData::LoadTexture(const Text& url, const LoadCallback& loadCompleted,
                               const Value& param, const Text& manageTag, const Callback<>& failed)
{
    // Icons go to a category of their own, and so to other queues than large pictures.
    // "ui/i/sword" counts as an icon, but "i/sword" doesn't, because the slash before the "i" is
    // part of the test.
    const bool isIcon = url.find("/i/") != Text::npos;
    const Ref<NetloadParam> asker = askedBy(loadCompleted, param, failed);
    asker->manageTag = manageTag;
    const auto info = resolve(url + ".bytes", WWWEnum::TEXTURE,
                              isIcon ? Category::SAMLLTEXTURE : Category::BIGTEXTURE,
                              {this, &NetLoadData::LoadTextureDone}, asker);
    if (info)
        ParseTextureFormat(info);
    return loadOrHandOver(keep(info, manageTag, false, false));
}

// Goes round resolve, so there is no entry, no digest and no saving. That is why LoadTextureDone
// has to cope with a missing entry.
Value NetLoadData::LoadTextureNow(const Text& url, const LoadCallback& loadCompleted,
                                  const Value& param)
{
    const Text path = AssetsManager::ForceParsePathIngoreServer(url + ".bytes");
    LoggerHelper::Debug("LoadTextureNow--->path:" + path);
    return LoadTextureAt(path, askedBy(loadCompleted, param));
}

Value NetLoadData::LoadTextureNoBytes(const Text& url, const LoadCallback& loadCompleted,
                                      const Value& param, const Callback<>& failed)
{
    LoggerHelper::Debug("LoadTextureNoBytes--->path:" + urlForLog(url));
    return LoadTextureAt(url, askedBy(loadCompleted, param, failed));
}

// The asker's isSave stays false here, so SetLocalCache does nothing for these pictures.
Value NetLoadData::LoadTextureAt(const Text& url, const Ref<NetloadParam>& asker)
{
    if (url.empty()) {
        LoggerHelper::Error("找不到资源:" + url);
        asker->failed();
        return {};
    }
    const auto info = requestFor(url, WWWEnum::TEXTURE, Category::BIGTEXTURE,
                                 {this, &NetLoadData::LoadTextureDone}, asker);
    // The slash at the end keeps out folders that merely begin alike: with the package at "/app",
    // "/app/a.bytes" matches and "/application/a.bytes" doesn't. What follows the prefix must also
    // pass staysInside.
    const Text package = Device::packagePath() + "/";
    info->IsVouchedFor = url.starts_with(package) && staysInside(url.substr(package.size()));
    ParseTextureFormat(info);
    return loadOrHandOver(info);
}

// Without the setting, the request keeps its default format. With it, Android gives 51, Windows
// 12, and a platform that is neither a phone nor Windows falls back to 4, which is uncompressed.
void NetLoadData::ParseTextureFormat(const Ref<LoadInfo>& loadInfo)
{
    constexpr int32_t rgba32 = 4, dxt5 = 12, astc8x8 = 51;
    if (!GameConfigManager::UsePlatformTextureFormat)
        return;
    const Platform platform = Device::platform();
    const bool isPhone = platform == Platform::IPhone || platform == Platform::Android;
    loadInfo->TextureFormat = isPhone ? astc8x8 : platform == Platform::Windows ? dxt5 : rgba32;
}

// Counts all openings in openTimes, but each panel only once in panelDic. Resources are freed at
// the 21st different panel or the 51st opening, whichever comes first, and both counts then start
// again. Opening one panel repeatedly therefore frees them after 51 calls.
void NetLoadData::UnloadUnusedAssets(const Text& url)
{
    const Ref<InterfaceRoot> ui = InterfaceRoot::current();
    if (!ui)
        return;
    ++ui->openTimes;
    ui->panelDic.set(url, 1);
    if (ui->panelDic.size() <= 20 && ui->openTimes <= 50)
        return;
    unloadUnused();
    ui->panelDic.clear();
    ui->openTimes = 0;
}

bool NetLoadData::UseInsideUI(const Text&, const LoadCallback&, const Value&)
{
    return false;
}

bool NetLoadData::UseInsideGameAsset(const Text&, const LoadCallback&, const Value&)
{
    return false;
}

Value NetLoadData::LoadPreData()
{
    LoggerHelper::Error("LoadPreData--->该功能需要重新制作！！！");
    return {};
}

// Removes the suffixes wherever they stand, not just at the end: "ui/a.png" gives "ui/a", and
// "x.jpg/a.png" gives "x/a".
Text NetLoadData::ReplaceSuffix(const Text& url)
{
    return replaceAll(replaceAll(url, ".png", ""), ".jpg", "");
}

}
