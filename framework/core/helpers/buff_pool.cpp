/*
 * Hands out buffers by marking them as used and takes them back by id. The first request creates
 * ids 0 to 7; when all are lent, an extra one is made.
 */
#include "core/helpers/buff_pool.h"

#include "core/diagnostics/log.h"

static constexpr int32_t standing = 8, bufferSize = 8192;

Ref<bufPoolStruct> BuffPool::getBuf()
{
    if (bufCount == 0)
        while (bufCount < standing)
            add(bufCount++, false);
    for (int32_t id = 0; id < bufCount; ++id)
        if (const Ref<bufPoolStruct> buffer = bytesArr.get(id); buffer && !buffer->useSta) {
            buffer->useSta = true;
            return buffer;
        }
    // The count goes up first, so the first extra buffer gets id 9 and id 8 stays unused.
    const Ref<bufPoolStruct> buffer = add(++bufCount, true);
    LoggerHelper::Debug("bufmaxCount::" + std::to_string(bufCount));
    LoggerHelper::Debug("bufCount::" + std::to_string(bytesArr.size()));
    return buffer;
}

void BuffPool::releaseBuf(const Ref<bufPoolStruct>& buffer)
{
    if (!buffer)
        return;
    LoggerHelper::Debug("bufCount::" + std::to_string(buffer->bufid));
    // Extras are dropped from the map, and the scan in getBuf passes over their ids.
    if (buffer->bufid > standing)
        bytesArr.remove(buffer->bufid);
    else
        buffer->useSta = false;
}

Ref<bufPoolStruct> BuffPool::add(int32_t id, bool used)
{
    const auto buffer = make<bufPoolStruct>();
    buffer->data.resize(bufferSize);
    buffer->useSta = used;
    buffer->bufid = id;
    bytesArr.set(id, buffer);
    return buffer;
}
