/*
 * Builds outgoing messages as bytes and carries them over one client's socket. Finished messages
 * can be joined and are packed into a frame just before they are sent, while incoming bytes
 * collect in a reader that gives out one request at a time. A Fault while receiving, reading or
 * sending closes the session; after that, sending does nothing and no more requests come.
 */
#include "sandbox/server/session.h"

#include "protocol/inter_protocol.h"
#include "protocol/model_serializer.h"

using InterMsg::ByteArray;

namespace sandbox {

Bytes finish(ByteArray& message)
{
    constexpr int16_t endTag = 771;
    message.write(endTag);
    return {message.bytes.begin(), message.bytes.begin() + message.wpos};
}

Bytes windowMessage(int32_t window, int32_t talk, const Ref<Object>& payload)
{
    // Without a payload, the length field is 0 and no bytes follow it.
    const Bytes bytes = payload ? ModelSerializer().write(payload) : Bytes();
    ByteArray whole;
    whole.write(int16_t(InterMsg::InterProtocol::cResCommonLuaMsg), window, talk,
                int32_t(bytes.size()));
    whole.writeBytes(bytes);
    return finish(whole);
}

Bytes operator+(Bytes first, const Bytes& second)
{
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

Session::Session(std::unique_ptr<TcpSocket> socket) : socket_(std::move(socket)) {}

Ref<ByteArray> Session::nextRequest()
{
    if (!socket_)
        return nullptr;
    reader_.add(socket_->receive());
    try {
        // A whole request returns at once, so flushing and the check for the end wait until the
        // reader has none left.
        if (Ref<ByteArray> request = reader_.next())
            return request;
        socket_->flush();
        if (socket_->isEnded())
            close();
    } catch (const Fault&) {  // The client is gone, or doesn't speak this protocol.
        close();
    }
    return nullptr;
}

void Session::replyToWindow(int32_t window, int32_t talk, const Ref<Object>& payload)
{
    sendMessages(windowMessage(window, talk, payload));
}

void Session::alert(const Text& words)
{
    constexpr int32_t level = 0, flags = 1;
    reply(InterMsg::InterProtocol::cNotifyAlert, level, flags, words);
}

void Session::refuse(const Text& words)
{
    constexpr int32_t level = 1, flags = 2;
    reply(InterMsg::InterProtocol::cNotifyAlert, level, flags, words);
}

void Session::sendMessages(const Bytes& messages)
{
    sendRaw(frames::packReplies(messages));
}

void Session::sendRaw(const Bytes& bytes)
{
    try {
        if (socket_)
            socket_->send(bytes);
    } catch (const Fault&) {
        close();
    }
}

void Session::close()
{
    socket_.reset();
}

bool Session::isOpen() const
{
    return socket_ != nullptr;
}

}
