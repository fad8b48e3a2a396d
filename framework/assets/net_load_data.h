#pragma once

#include "assets/cache/assets_manager.h"

namespace InterSource {

// Travels with a request to its completion.
struct NetloadParam : Object {
    BrindleEngine::LoadCallback loadcb;
    Ref<UnpackAssetsData> unpackAssetsData;
    Value param;
    bool isSave = false;  // it comes from the server, and goes into the download cache
    Text manageTag;
    Callback<> failed;
};

// Where features ask for files: Global::netload. Answers come later, unless the loader keeps the
// thing under a tag: then it is returned, and, where nothing else is said, handed to the callback
// at once.
class NetLoadData : public Object {
public:
    using SourceLoderType = StaticData::SourceLoderType;
    using LoadCallback = BrindleEngine::LoadCallback;

    // By a whole address. These always answer: with a Text, LoadNetworkData with a Ref<Stream>, or
    // with none, as they do for content that doesn't have the digest. `redirected` comes before an
    // answer that is another address's.
    void LoadUrl(const Text& url, const LoadCallback& loadCompleted, const Value& param = {},
                 const Text& digest = {}, const Callback<>& redirected = {});
    void LoadWWWForm(const Text& url, const Form& wwwForm, const LoadCallback& loadCompleted,
                     const Value& param = {});
    Value LoadText(const Text& url, const LoadCallback& loadCompleted, const Value& param = {},
                   bool IsSaveFile = false);
    Value LoadNetworkData(const Text& url, const LoadCallback& loadCompleted,
                          const Value& param = {}, bool isSaveFile = false,
                          bool DownloadNow = false, const Text& digest = {});

    // The game's resources, from wherever their newest version lies. The callback only comes with
    // the thing; `failed` comes in its place, for an unknown resource at once.

    // The first thing in the bundle of that name: a model, an effect, a sound.
    Value LoadGameAsset(const Text& url, const LoadCallback& loadCompleted, const Value& param = {},
                        const Text& manageTag = {}, bool DontDestroy = false,
                        bool needDecode = true,
                        SourceLoderType sourceLoderType = SourceLoderType::BQASSET,
                        const Callback<>& failed = {});
    Value LoadGameAudioAsset(const Text& url, const LoadCallback& loadCompleted, const Value& param,
                             const Text& manageTag, bool DontDestroy, bool needDecode,
                             SourceLoderType sourceLoderType);
    // The same by the bundle's path, "ab/mainpanel.assetbundle".
    Value LoadOtherGameAsset(const Text& url, const LoadCallback& loadCompleted,
                             const Value& param = {}, const Text& manageTag = {},
                             bool DontDestroy = false, bool needDecode = true);
    Value LoadMapItem(const Text& mapFile, const LoadCallback& setMapItem, const Value& param = {});
    // Before all other panels. A kept template is only returned.
    Value LoadPanelAsset(const Text& url, const LoadCallback& loadCompleted,
                         const Value& param = {}, const Text& manageTag = {},
                         bool needDecode = false, const Callback<>& failed = {});
    void LoadPanelAssetPre(const Text& url);  // keeps it for later
    // A whole bundle, kept for good. The action always hears whether it came.
    void LoadABDependencyPre(const Text& url, const Callback<bool>& loadDoneAction,
                             bool DontDestroy = true);
    void LoadMapVdm(const Text& url, const LoadCallback& loadCompleted, const Value& param = {},
                    const Callback<>& failed = {});

    // Pictures, by their path without ".bytes".
    Value LoadTexture(const Text& url, const LoadCallback& loadCompleted, const Value& param = {},
                      const Text& manageTag = {}, const Callback<>& failed = {});
    Value LoadTextureNow(const Text& url, const LoadCallback& loadCompleted,
                         const Value& param = {});  // as the device has it
    Value LoadTextureNoBytes(const Text& url, const LoadCallback& loadCompleted,
                             const Value& param = {},
                             const Callback<>& failed = {});  // by its whole address

    void UnloadUnusedAssets(const Text& url);  // counts a panel's opening, and sweeps now and then

    // For scripts. One that makes the first two true serves those requests itself.
    bool UseInsideUI(const Text& url, const LoadCallback& loadCompleted, const Value& param);
    bool UseInsideGameAsset(const Text& url, const LoadCallback& loadCompleted, const Value& param);
    void LoadABDependencyPreCallback(const Value& abobj, const Value& param);
    Value LoadPreData();
    static Text ReplaceSuffix(const Text& url);

private:
    Value LoadTextureAt(const Text& url, const Ref<NetloadParam>& asker);
    static void ParseTextureFormat(const Ref<BrindleEngine::LoadInfo>& loadInfo);
    static void CheckAudioUseUnloadFalse(const Ref<BrindleEngine::LoadInfo>& loadInfo);

    void LoadPanelAssetPreDone(const Value& retValue, const Value& param);
    void LoadABDependencyPreDone(const Value& retValue, const Value& param);
    void LoadOtherGameAssetDone(const Value& retValue, const Value& param);
    void LoadGameAssetDone(const Value& retValue, const Value& param);
    void LoadGameAudioAssetDone(const Value& retValue, const Value& param);
    void LoadPanelAssetDone(const Value& retValue, const Value& param);
    void LoadMapItemDone(const Value& retValue, const Value& param);
    void LoadVdmDone(const Value& retValue, const Value& param);
    void LoadTextureDone(const Value& retValue, const Value& param);
    void Deliver(const Value& retValue, const Value& param, const Text& handler,
                 bool namesFile = false);
    void SetLocalCache(const Ref<NetloadParam>& netparam);
};

}
