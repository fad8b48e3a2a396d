#include "net/socket/frames.h"

#include "core/deployment.h"

#include <fmt/format.h>

#include <cstring>

namespace frames {

enum class Way { IntoFrame, OutOfFrame };

// Scrambles content into a frame, or unscrambles it. Either way the mask of a word depends on its
// place in the content. A client's words stand in its frames in reverse order.
static void scramble(std::span<const uint8_t> from, uint8_t* to, Sender sender, Way way)
{
    const Deployment::FrameMasks masks = deployment().frameMasks;
    const bool isReversed = sender == Sender::Client;
    const size_t words = from.size() / 4;
    for (size_t i = 0; i < words; ++i) {
        const size_t place = isReversed ? words - 1 - i : i;
        uint32_t word;
        std::memcpy(&word, from.data() + 4 * i, sizeof(word));
        word ^= masks.word[(way == Way::IntoFrame ? i : place) % masks.word.size()];
        std::memcpy(to + 4 * place, &word, sizeof(word));
    }
    for (size_t i = 4 * words; i < from.size(); ++i)
        to[i] = from[i] ^ masks.tail[isReversed ? from.size() - 1 - i : i - 4 * words];
}

static Bytes frameOf(std::span<const uint8_t> content, Sender sender)
{
    if (content.size() > longestRequest)
        throw Fault(fmt::format("a request of {} bytes is too long to send", content.size()));
    const uint32_t length = uint32_t(content.size() + headerSize);
    const uint32_t header = ((65535 - length) << 16 | length) ^ deployment().frameMasks.header;
    Bytes frame(length);
    frame[0] = uint8_t(header >> 24);
    frame[1] = uint8_t(header);
    frame[2] = uint8_t(header >> 8);
    frame[3] = uint8_t(header >> 16);
    scramble(content, frame.data() + headerSize, sender, Way::IntoFrame);
    return frame;
}

Bytes pack(std::span<const uint8_t> request)
{
    return frameOf(request, Sender::Client);
}

Bytes packReplies(std::span<const uint8_t> messages)
{
    return frameOf(messages, Sender::Server);
}

void Reader::add(std::span<const uint8_t> received)
{
    waiting_.erase(waiting_.begin(), waiting_.begin() + ptrdiff_t(at_));
    at_ = 0;
    waiting_.insert(waiting_.end(), received.begin(), received.end());
}

// Returns whether the header repeats the frame's length as a complement, as that of a client does.
// A web page may send to any port too, but doesn't know this.
static bool hasComplement(const uint8_t* header, size_t length)
{
    const size_t complement =
        size_t(header[3] | header[0] << 8) ^ (deployment().frameMasks.header >> 16);
    return complement == 65535 - length;
}

Ref<InterMsg::ByteArray> Reader::next()
{
    size_t length = 0;
    for (; waiting_.size() - at_ >= headerSize; at_ += headerSize) {
        const uint8_t* header = waiting_.data() + at_;
        length = size_t(header[1] | header[2] << 8) ^ (deployment().frameMasks.header & 0xffff);
        if (sender_ == Sender::Client && !hasComplement(header, length))
            throw Fault("a header that no client writes");
        if (length != 0)  // an empty header is skipped
            break;
    }
    if (length == 0 || waiting_.size() - at_ < length)
        return nullptr;
    if (length < headerSize)
        throw Fault(fmt::format("a frame of {} bytes", length));

    Bytes content(length - headerSize);
    scramble({waiting_.data() + at_ + headerSize, content.size()}, content.data(), sender_,
             Way::OutOfFrame);
    at_ += length;
    return make<InterMsg::ByteArray>(std::move(content));
}

}
