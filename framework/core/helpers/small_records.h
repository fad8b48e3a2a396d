#pragma once

#include "engine/names.h"

namespace engine {
class WebRequest;
}

#undef NAN  // <cmath> defines a macro of this name

struct Sex {
    static constexpr int32_t NAN = 200, NV = 201;  // male, female
};

struct UtilRedPointType {
    static constexpr int32_t RedP_SZ_ZQ_103502 = 0, RedP_ZQ_XS_123504 = 123504;
};

struct UtilGameType {};  // empty; scripts may add members

// A setting (k) of the automatic breaking of equipment, and its value (v).
struct setInfo : Object {
    int32_t k = 0, v = 0;
};

// A scene object under the name by which a script finds it.
struct StringToSceneNode {
    Text name;
    Ref<Node> sceneNode;
};

// The types of the text grids: rows by their key, and in a row the cells by their column.
using DetailDBDictSerializableDictionary = Map<int32_t, Text>;
using DetailDictSerializableDictionary = Map<Text, Text>;
using ItemDBDictSerializableDictionary = Map<Text, DetailDBDictSerializableDictionary>;
using ItemDictSerializableDictionary = Map<Text, DetailDictSerializableDictionary>;

// The range that the scene editor offers for a field.
struct MinMaxRangeAttribute {
    float minLimit = 0, maxLimit = 0;
};

class WWWExt {
public:
    static bool HasNoError(const Ref<WebRequest>& request);
};
