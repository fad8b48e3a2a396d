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
    Text ManageTag;            // with one, the loader keeps the result for later requests
    bool DontDestroy = false;  // and lets it go only when forced to
    bool IsSaveFile = false;   // into the download cache
    Value Param;
    bool NeedDecode = false;           // the data is scrambled; bundles tell that themselves
    std::optional<engine::Form> Form;  // is posted
    bool IsChangeCategory = true;      // a download leaves the category's own queue to local files
    bool ClearStillCallback = false;   // survives the clearing of its queue
    bool TakesSavedCopy = true;        // of a download, in its place
    bool ForceLoadOriginURL = false;   // takes none, and stays in the category's own queue
    bool DownloadNow = false;          // beside all queues
    bool AssetBundleFromLocalFile = false;  // a plain bundle, opened as it lies there
    bool InsertQueue = false;               // at the head of its queue
    int32_t TextureFormat = 0;
    bool AssetBundleUnloadFalse = true;  // closes the bundle once the result is out of it

    // Where this has the form of an MD5 digest, other data is neither saved nor opened.
    Text ExpectedDigest;
    // So often a failed download is tried again, the two resource servers taking turns.
    int32_t TriesLeft = 0;
    engine::Callback<> SaveFailed;  // before Callback: the data is good, but not in the cache
    engine::Callback<> Redirected;  // before Callback: it is another address that has answered

    // It is the package's, or surely the operator's, and may bring scripts and drawings.
    bool IsVouchedFor = false;
};

}
