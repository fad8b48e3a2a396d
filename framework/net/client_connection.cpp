/*
 * Builds requests that start with their id, packs them into frames and writes them to the current
 * socket. The `send` template and SendByteArrayMsg both end in SendMsg, so the checks there apply
 * to every request. A failed write becomes an event on the bus instead of an exception for the
 * caller.
 */
#include "core/diagnostics/log.h"
#include "core/time/answer_slot.h"
#include "engine/base/clock.h"
#include "engine/widgets/quick_taps.h"
#include "net/answer_time.h"
#include "net/inter_client.h"
#include "net/kept_session.h"
#include "net/message_watch.h"
#include "net/socket/bq_socket.h"
#include "protocol/inter_protocol.h"

Ref<ByteArray> ClientConnection::BuildBA(int32_t id)
{
    return BuildByteArray(id);
}

Ref<ByteArray> ClientConnection::BuildByteArray(int32_t id)
{
    const Ref<ByteArray> message = make<ByteArray>();
    message->writeShort(id);
    return message;
}

void ClientConnection::SendMsg(const Ref<ByteArray>& message)
{
    // Comes before noteRequest, so that a request dropped for want of a connection doesn't count
    // in AnswerTime::hasAskedSince.
    if (!socket || !socket->Connected())
        return;
    engine::Ui::spendTap();
    AnswerTime::noteRequest();
    // The content ends at the write position, whatever the size of the buffer behind it.
    const std::span content(message->bytes.data(), size_t(message->wpos));
    if (content.size() > frames::longestRequest) {
        LoggerHelper::Error("a request is too long to send: " + std::to_string(content.size()));
        return;
    }
    if (MessageWatch::isOn)
        MessageWatch::tellRequest(*message);
    try {
        socket->WriteBytes(frames::pack(content));
    } catch (const Fault&) {
        SendMsgCatch();
    }
}

void ClientConnection::SendByteArrayMsg(const Ref<ByteArray>& message)
{
    SendMsg(message);
}

void ClientConnection::SendMsgCatch()
{
    const Ref<KeptSession> session = KeptSession::current();
    // No event is sent if the kept session is already marked as closed. If there is no session at
    // all, the event is sent.
    if (!session || !session->mIsSessionClosed)
        dispatchMsg(InterMsg::InterProtocol::cResConnetSta, 3);
}

void ClientConnection::dispatchMsg(int32_t id, const Value& param, bool executeRightNow)
{
    fdispatchmsg(id, param, executeRightNow);
}

void ClientConnection::SetSocket(const Ref<BQSocket>& connection)
{
    socket = connection;
    socket->client = Ref(this).as<InterClient>();
    AnswerSlot::releaseAll();  // answers to the last connection's requests won't come any more
    AnswerTime::beginLine();
}

void ClientConnection::writeString(const Ref<ByteArray>& message, const Text& text)
{
    message->writeText(text);
}

Text ClientConnection::readString(const Ref<ByteArray>& message)
{
    return message->readText();
}

uint32_t ClientConnection::getcurtime()
{
    // The result is taken modulo 2^32, so it stays right when the counter wraps: a start at
    // 4294967290 and a clock at 10 give 16.
    return Clock::milliseconds() - startdt;
}
