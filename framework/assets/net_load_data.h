#pragma once

#include "assets/cache/assets_manager.h"

namespace InterSource {

// What a request for a resource remembers until it is answered.
struct NetloadParam : Object {
    BrindleEngine::LoadCallback loadcb;
    Ref<UnpackAssetsData> unpackAssetsData;
    Value param;
    bool isSave = false;  // the resource comes from the server, and is saved in the download cache
    Text manageTag;
    Callback<> failed;
};

// Loads files for the features, which call it as Global::netload. The callback gets the result in a
// later frame. If the loader still keeps the result under a tag, it is returned at once, and also
// handed to the callback unless a method says otherwise.
class NetLoadData : public Object {
public:
    using SourceLoderType = StaticData::SourceLoderType;
    using LoadCallback = BrindleEngine::LoadCallback;

    // Requests with a whole address. The callback is always called: with a Text, for
    // LoadNetworkData with a Ref<Stream>, or with none if the request failed or the content doesn't
    // have the digest. If another address has answered, `redirected` is called first.
    void LoadUrl(const Text& url, const LoadCallback& loadCompleted, const Value& param = {},
                 const Text& digest = {}, const Callback<>& redirected = {});
    void LoadWWWForm(const Text& url, const Form& wwwForm, const LoadCallback& loadCompleted,
                     const Value& param = {});
    Value LoadText(const Text& url, const LoadCallback& loadCompleted, const Value& param = {},
                   bool IsSaveFile = false);
    Value LoadNetworkData(const Text& url, const LoadCallback& loadCompleted,
                          const Value& param = {}, bool isSaveFile = false,
                          bool DownloadNow = false, const Text& digest = {});

    // The game's resources, each from the place of its newest version. The callback is only called
    // with a resource. If there is none, `failed` is called instead, for an unknown resource at
    // once.

    // Loads the first object in the bundle of that name: a model, an effect, a sound.
    Value LoadGameAsset(const Text& url, const LoadCallback& loadCompleted, const Value& param = {},
                        const Text& manageTag = {}, bool DontDestroy = false,
                        bool needDecode = true,
                        SourceLoderType sourceLoderType = SourceLoderType::BQASSET,
                        const Callback<>& failed = {});
    Value LoadGameAudioAsset(const Text& url, const LoadCallback& loadCompleted, const Value& param,
                             const Text& manageTag, bool DontDestroy, bool needDecode,
                             SourceLoderType sourceLoderType);
    // The same with the bundle's path, such as "ab/mainpanel.assetbundle".
    Value LoadOtherGameAsset(const Text& url, const LoadCallback& loadCompleted,
                             const Value& param = {}, const Text& manageTag = {},
                             bool DontDestroy = false, bool needDecode = true);
    Value LoadMapItem(const Text& mapFile, const LoadCallback& setMapItem, const Value& param = {});
    // Loads a panel's template before all that wait. If the loader still keeps the template, it is
    // only returned, and the callback isn't called.
    Value LoadPanelAsset(const Text& url, const LoadCallback& loadCompleted,
                         const Value& param = {}, const Text& manageTag = {},
                         bool needDecode = false, const Callback<>& failed = {});
    void LoadPanelAssetPre(const Text& url);  // loads a template and keeps it for later
    // Loads a whole bundle and keeps it for good. The action is always told whether the bundle
    // came.
    void LoadABDependencyPre(const Text& url, const Callback<bool>& loadDoneAction,
                             bool DontDestroy = true);
    void LoadMapVdm(const Text& url, const LoadCallback& loadCompleted, const Value& param = {},
                    const Callback<>& failed = {});

    // Pictures, by their path without ".bytes".
    Value LoadTexture(const Text& url, const LoadCallback& loadCompleted, const Value& param = {},
                      const Text& manageTag = {}, const Callback<>& failed = {});
    Value LoadTextureNow(const Text& url, const LoadCallback& loadCompleted,
                         const Value& param = {});  // the copy on this device, even an old one
    Value LoadTextureNoBytes(const Text& url, const LoadCallback& loadCompleted,
                             const Value& param = {},
                             const Callback<>& failed = {});  // with the picture's whole address

    // Counts the opening of a panel, and frees unused resources now and then.
    void UnloadUnusedAssets(const Text& url);

    // For scripts. If one makes the first two return true, it must serve those requests itself.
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
