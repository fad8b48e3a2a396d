#pragma once

namespace InterSource {

struct StaticData {
    // The loader has two queues for each of these categories.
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

}
