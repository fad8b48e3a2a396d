// Two bytes choose a message or a table's row, and the rest is its data. The data is refused, or
// read into something that is written and read again without a change.

#include "protocol/reader.h"
#include "protocol/writer.h"

using namespace protocol;

static const MessageType& typeAt(size_t index)
{
    static const auto types = [] {
        std::vector<const MessageType*> all;
        for (const auto& files : {messagesFiles(), tablesFiles()})
            for (const MessageFile* file : files)
                all.insert(all.end(), file->begin(), file->end());
        // Parts of rows can't be made alone.
        std::erase_if(all, [](const MessageType* type) { return !type->create; });
        return all;
    }();
    return *types[index % types.size()];
}

static engine::Bytes rewrite(const MessageType& type, std::span<const uint8_t> bytes)
{
    const auto message = type.create();
    Reader(bytes).read(message.get(), type);
    Writer writer;
    writer.write(message.get(), type);
    return writer.bytes();
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size)
{
    const size_t head = std::min<size_t>(size, 2);
    const MessageType& type = typeAt(head == 2 ? data[0] | data[1] << 8 : 0);
    engine::Bytes once;
    try {
        once = rewrite(type, {data + head, size - head});
    } catch (const CodecFault&) {
        return 0;
    }
    if (rewrite(type, once) != once)
        std::abort();
    return 0;
}
