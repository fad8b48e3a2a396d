#pragma once

#include "engine/callback.h"
#include "engine/names.h"

namespace BrindleEngine {

// Gets what was loaded, or none, and the parameter of the request.
using LoadCallback = Callback<Value, Value>;

}

namespace InterSource {

struct StaticData {
    // The loader has a queue for each.
    enum class SourceLoderType {
        NEW,
        LOCALSTREAM,
        STREAM,
        ASSET,
        BQLOCALASSET,
        BQASSET,
        MAP,
        TEXT,
        BIGTEXTURE,
        SAMLLTEXTURE,
        NETSOURCE,
        POOL,
        ATLAS,
        EFECT,
        SKILL,
    };
};

// Where features ask for resources. Answers come in a later frame.
class NetLoadData : public Object {
public:
    using SourceLoderType = StaticData::SourceLoderType;
    using LoadCallback = BrindleEngine::LoadCallback;

    // The first thing in the bundle of that name: a model, an effect, a picture.
    void LoadGameAsset(const Text& url, const LoadCallback& loadCompleted, const Value& param,
                       const Text& manageTag, bool DontDestroy, bool needDecode,
                       SourceLoderType sourceLoderType);
    void LoadGameAudioAsset(const Text& url, const LoadCallback& loadCompleted, const Value& param,
                            const Text& manageTag, bool DontDestroy, bool needDecode,
                            SourceLoderType sourceLoderType);
    // The same by the bundle's path, "ab/mainpanel.assetbundle".
    void LoadPanelAsset(const Text& url, const LoadCallback& loadCompleted, const Value& param,
                        const Text& manageTag, bool needDecode);
};

}

// Where the kinds of resources lie.
class AssetsManager {
public:
    static inline Text ab_dir = "ab/";
};
