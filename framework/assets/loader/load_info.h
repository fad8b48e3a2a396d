#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "engine/platform/web.h"

namespace BrindleEngine {

// Gets what was loaded, or none, and the parameter of the request.
using LoadCallback = Callback<Value, Value>;

// What the callback is to get.
enum class WWWEnum {
    BYTES,        // a Ref<Stream>, so that passing it on copies nothing
    TEXT,         // a Text
    ASSETBUNDLE,  // a Ref<Bundle>
    MAIN_ASSET,   // the first thing in a bundle
    TEXTURE,      // a Ref<Texture>; with NeedDecode, the first thing in a scrambled bundle
};

// One request to the loader.
class LoadInfo : public Object {
public:
    LoadInfo(Text url, WWWEnum type, int32_t category);

    Text Url;  // a web address, a file's URL or its absolute path
    WWWEnum Type;
    int32_t Category;  // chooses the queue
    LoadCallback Callback;
    Text ManageTag;            // with a tag, the loader keeps the result for later requests
    bool DontDestroy = false;  // a kept result is only let go when forced to
    bool IsSaveFile = false;   // saves a download in the cache
    Value Param;
    bool NeedDecode = false;  // the data is scrambled; for bundles the loader finds out itself
    std::optional<engine::Form> Form;  // if there is one, it is posted
    bool IsChangeCategory = true;      // a download waits in the category's queue for downloads
    bool ClearStillCallback = false;   // the request survives the clearing of its queue
    bool TakesSavedCopy = true;        // takes the copy in the cache instead of downloading
    bool ForceLoadOriginURL = false;   // always downloads, in the category's queue for local files
    bool DownloadNow = false;          // loads at once, beside all queues
    // A plain bundle in a file, which is neither unscrambled nor saved.
    bool AssetBundleFromLocalFile = false;
    bool InsertQueue = false;  // goes to the head of its queue
    int32_t TextureFormat = 0;
    bool AssetBundleUnloadFalse = true;  // closes the bundle once the result is taken out

    // If this looks like an MD5 digest, data with another digest is neither saved nor opened.
    Text ExpectedDigest;
    // How often a failed download is tried again, on the two resource servers in turn.
    int32_t TriesLeft = 0;
    // Called before Callback if the data is good but couldn't be saved in the cache.
    engine::Callback<> SaveFailed;
    engine::Callback<> Redirected;  // called before Callback if another address has answered

    // Whether the data is the package's, or surely the operator's. Only then may it bring scripts
    // and drawings.
    bool IsVouchedFor = false;
};

}
