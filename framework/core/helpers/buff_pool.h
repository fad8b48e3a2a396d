#pragma once

#include "engine/names.h"

struct bufPoolStruct : Object {
    Bytes data;
    bool useSta = false;  // lent out
    int32_t bufid = -1;
};

// Lends buffers of 8 KB. The first eight stay for good, others as long as they are lent.
class BuffPool {
public:
    static Ref<bufPoolStruct> getBuf();
    static void releaseBuf(const Ref<bufPoolStruct>& buffer);

    static inline Map<int32_t, Ref<bufPoolStruct>> bytesArr;
    static inline int32_t bufCount = 0;  // how many buffers were ever made

private:
    static Ref<bufPoolStruct> add(int32_t id, bool used);
};
