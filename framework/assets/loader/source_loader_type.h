#pragma once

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

}
