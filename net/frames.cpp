/*
 * Turns requests into masked frames and cuts the received stream back into messages. A frame is a
 * header with the length of the whole frame, then the content, masked by words of four bytes and
 * at its end by single bytes. The two directions differ: pack() sends the words last to first,
 * while next() finds them in order. A Reader takes pieces of any size through add() and is then
 * asked with next() until that gives null.
 */
#include "net/frames.h"

#include <fmt/format.h>

#include <cstring>

namespace frames {

static uint32_t wordAt(const uint8_t* place, size_t index)
{
    uint32_t word;
    std::memcpy(&word, place, sizeof(word));
    return word ^ masks.word[index % masks.word.size()];
}

Bytes pack(std::span<const uint8_t> request)
{
    if (request.size() > longestRequest)
        throw Fault(fmt::format("a request of {} bytes is too long to send", request.size()));
    const uint32_t length = uint32_t(request.size() + headerSize);
    const uint32_t header = ((65535 - length) << 16 | length) ^ masks.header;
    Bytes frame(length);
    frame[0] = uint8_t(header >> 24);
    frame[1] = uint8_t(header);
    frame[2] = uint8_t(header >> 8);
    frame[3] = uint8_t(header >> 16);

    uint8_t* to = frame.data() + headerSize;
    const size_t words = request.size() / 4;
    // A request of 10 bytes goes out as bytes 4 to 7, 0 to 3, then 8 and 9, the last two under
    // tail masks 1 and 0.
    for (size_t i = words; i-- > 0; to += 4) {
        const uint32_t word = wordAt(request.data() + 4 * i, i);
        std::memcpy(to, &word, sizeof(word));
    }
    for (size_t i = 4 * words; i < request.size(); ++i)
        *to++ = request[i] ^ masks.tail[request.size() - i - 1];
    return frame;
}

void Reader::add(std::span<const uint8_t> received)
{
    // Frames already taken are dropped only here, so next() can step through many of them without
    // moving the rest.
    waiting_.erase(waiting_.begin(), waiting_.begin() + ptrdiff_t(at_));
    at_ = 0;
    waiting_.insert(waiting_.end(), received.begin(), received.end());
}

Ref<InterMsg::ByteArray> Reader::next()
{
    size_t length = 0;
    for (; waiting_.size() - at_ >= headerSize; at_ += headerSize) {
        const uint8_t* header = waiting_.data() + at_;
        length = size_t(header[1] | header[2] << 8) ^ (masks.header & 0xffff);
        if (length != 0)  // an empty header is skipped
            break;
    }
    if (length == 0 || waiting_.size() - at_ < length)
        return nullptr;
    // Must come before the subtraction below, which would wrap around for a length shorter than
    // the header.
    if (length < headerSize)
        throw Fault(fmt::format("a frame of {} bytes", length));

    const uint8_t* from = waiting_.data() + at_ + headerSize;
    at_ += length;
    Bytes content(length - headerSize);
    const size_t words = content.size() / 4;
    for (size_t i = 0; i < words; ++i) {
        const uint32_t word = wordAt(from + 4 * i, i);
        std::memcpy(content.data() + 4 * i, &word, sizeof(word));
    }
    for (size_t i = 4 * words; i < content.size(); ++i)
        content[i] = from[i] ^ masks.tail[i - 4 * words];
    return make<InterMsg::ByteArray>(std::move(content));
}

}
