#pragma once

#include "net/socket/byte_array.h"

// The frames of the game server and its clients. A frame is a header of four bytes with the frame's
// length, then the content. Both are scrambled with the masks of the deployment.
namespace frames {

constexpr size_t headerSize = 4;
constexpr size_t longestRequest = 65535 - headerSize;

// Makes the frame of one request. The words of its content stand in reverse order.
Bytes pack(std::span<const uint8_t> request);

// Makes the frame of one or more messages of the server. Their words keep their order.
Bytes packReplies(std::span<const uint8_t> messages);

enum class Sender { Server, Client };

// Puts together the frames that the other side sends, in whatever pieces they arrive.
class Reader {
public:
    explicit Reader(Sender sender = Sender::Server) : sender_(sender) {}

    void add(std::span<const uint8_t> received);
    // Returns the content of the next frame, or none until that frame has arrived as a whole.
    // Throws a Fault for a header that no frame can have, because nothing behind it can be read.
    Ref<InterMsg::ByteArray> next();

private:
    Sender sender_;
    Bytes waiting_;
    size_t at_ = 0;
};

}
