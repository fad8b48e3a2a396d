#pragma once

#include "net/socket/byte_array.h"

// The game server's frames: a header of four bytes with the frame's length, then the content, all
// of it scrambled with the masks of the deployment.
namespace frames {

constexpr size_t headerSize = 4;
constexpr size_t longestRequest = 65535 - headerSize;

// The frame of one request. Its words go from the last to the first.
Bytes pack(std::span<const uint8_t> request);

// The frame of some messages of the server. Their words keep their order.
Bytes packReplies(std::span<const uint8_t> messages);

enum class Sender { Server, Client };

// Cuts what the other side sends into the contents of its frames, however it arrives.
class Reader {
public:
    explicit Reader(Sender sender = Sender::Server) : sender_(sender) {}

    void add(std::span<const uint8_t> received);
    // None while the next frame isn't whole. A Fault for a header that no frame can have: nothing
    // behind it can be read.
    Ref<InterMsg::ByteArray> next();

private:
    Sender sender_;
    Bytes waiting_;
    size_t at_ = 0;
};

}
