/*
 * Speaks the game's framed protocol over a plain socket. Outgoing messages get a masked length and
 * masked content in frame(). Incoming bytes collect in received_ until next() can cut a whole
 * frame from them, undo the client's word order and masks, and read the id. Both directions go
 * through hasClient(), which takes up a waiting connection when there is none yet.
 */
#include "tests/kit/wire_server.h"

#include "core/deployment.h"

using InterMsg::ByteArray;

WireServer::WireServer(const Text& address) : listener_(address) {}

bool WireServer::hasClient()
{
    if (!client_)
        client_ = listener_.accept();
    return client_ != nullptr;
}

void WireServer::disconnect()
{
    client_.reset();
    // Half a frame from the old connection would otherwise be read as the start of the next
    // client's first one.
    received_.clear();
}

void WireServer::send(const Bytes& bytes)
{
    if (!hasClient())
        throw Fault("no client has connected");
    client_->send(bytes);
}

Bytes WireServer::frame(const Bytes& messages)
{
    const size_t length = messages.size() + frames::headerSize;
    // The length counts the header too, and its low 16 bits travel in bytes 1 and 2, low byte
    // first.
    const uint32_t header = uint32_t(length) ^ deployment().frameMasks.header;
    Bytes frame = {0, uint8_t(header), uint8_t(header >> 8), 0};
    // Whole words and the rest use different masks. Of 6 bytes, 0 to 3 are masked with word[0]
    // from its lowest byte up, and 4 and 5 with tail[0] and tail[1]. The four word masks repeat
    // every 16 bytes.
    const size_t tail = messages.size() / 4 * 4;
    for (size_t i = 0; i < messages.size(); ++i)
        frame.push_back(messages[i] ^
                        (i < tail ? uint8_t(deployment().frameMasks.word[i / 4 % 4] >> i % 4 * 8)
                                  : deployment().frameMasks.tail[i - tail]));
    return frame;
}

std::optional<WireServer::Request> WireServer::next()
{
    if (!hasClient())
        return {};
    const Bytes part = client_->receive();
    // One receive may bring part of a frame or several frames, so the bytes are gathered here, and
    // whatever follows the first frame stays for later calls.
    received_.insert(received_.end(), part.begin(), part.end());
    if (received_.size() < frames::headerSize)
        return {};
    // Two bytes were read, so just the low half of the header's mask applies.
    const size_t length =
        size_t(received_[1] | received_[2] << 8) ^ (deployment().frameMasks.header & 0xffff);
    if (received_.size() < length)
        return {};

    Bytes request(received_.begin() + frames::headerSize, received_.begin() + ptrdiff_t(length));
    received_.erase(received_.begin(), received_.begin() + ptrdiff_t(length));
    const size_t words = request.size() / 4;
    // Of 10 bytes, the two words trade places and bytes 8 and 9 stay. This comes before unmasking,
    // because the masks go by a word's final place.
    for (size_t i = 0; i < words / 2; ++i)  // the client sends the words in reverse order
        std::swap_ranges(request.begin() + ptrdiff_t(4 * i), request.begin() + ptrdiff_t(4 * i + 4),
                         request.begin() + ptrdiff_t(4 * (words - i - 1)));
    for (size_t i = 0; i < request.size(); ++i)
        request[i] ^= i < 4 * words ? uint8_t(deployment().frameMasks.word[i / 4 % 4] >> i % 4 * 8)
                                    : deployment().frameMasks.tail[request.size() - i - 1];
    const auto fields = make<ByteArray>(std::move(request));
    const int32_t id = fields->readShort();
    return Request{id, fields};
}
