/*
 * Drives a TCP connection in small steps from onFrame(), which picks up a finished address lookup,
 * asks whether an attempt has succeeded, or sends and receives. An mSock with _connected still
 * false is an attempt under way; once both are set, data flows. The addresses of a host are tried
 * in turn, each failure leading to the next, and events tell the outcome. Received bytes become
 * whole messages in msgBuffer, where they wait for takeMessage(). Close() ends any of these stages
 * without an event.
 */
#include "net/socket/bq_socket.h"

#include "core/diagnostics/log.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "net/inter_client.h"
#include "net/kept_session.h"
#include "protocol/inter_protocol.h"

#include <arpa/inet.h>
#include <fmt/format.h>

#include <thread>

using InterMsg::InterProtocol;

// Tells the player that there is no connection. If he wanted to resume a session that the server
// has closed, he is told once more why it was closed.
static void reportNoConnection()
{
    const Ref<KeptSession> session = KeptSession::current();
    if (session && session->mIsSessionClosed)
        MsgDispatch::SendMsg(InterProtocol::cNotifySessionClosed, session->mSessionCloseDesp);
    else
        MsgDispatch::SendMsg(InterProtocol::cResConnetSta, 1);
}

// A dotted IPv4 address is tried at once. Other text, even an IPv6 address, goes through a lookup
// whose result onFrame() picks up.
void BQSocket::OnStartConnect_Click(const Text& host, int32_t port)
{
    if (IsCorrectIP(host)) {
        InitSocket(host, port);
        return;
    }
    this->port = port;
    std::packaged_task<List<Text>()> lookup([host] { return TcpSocket::addressesOf(host); });
    // The future must be taken before the task moves into the thread. Dropping it doesn't wait for
    // the thread, so Close() can abandon a lookup.
    lookup_.value = lookup.get_future();
    std::thread(std::move(lookup)).detach();  // looking up the addresses may take long
}

bool BQSocket::IsCorrectIP(const Text& text)
{
    in_addr address;
    return inet_pton(AF_INET, text.c_str(), &address) == 1;
}

List<Text> BQSocket::GetSocketIPArray(const Text& host)
{
    return TcpSocket::addressesOf(host);
}

void BQSocket::InitSocket(const Text& address, int32_t port)
{
    // Must be set before beginConnect(), which may fail at once and reach reportFailure(), where
    // this flag decides whether another address follows.
    isDomainName = false;
    this->port = port;
    beginConnect(address);
}

void BQSocket::InitSocket(const Text& host, int32_t port, const List<Text>& addresses)
{
    isDomainName = true;
    this->port = port;
    try {
        // Without given addresses the lookup happens here, and the caller waits for it.
        ipAddressArray = addresses.empty() ? GetSocketIPArray(host) : addresses;
    } catch (const Fault&) {
        return reportNoConnection();
    }
    // ConnectNextIp() counts up before it uses the index. With two addresses its calls reach 0, 1
    // and then 2, which ends the attempts.
    ipIndex = -1;
    ConnectNextIp();
}

void BQSocket::ConnectNextIp()
{
    MsgDispatch::SendMsg(InterProtocol::cReqDebug, fmt::format("!!! ipIndex = {}, lenght = {}",
                                                               ipIndex, ipAddressArray.size()));
    if (++ipIndex >= ipAddressArray.size())
        return reportNoConnection();
    MsgDispatch::SendMsg(InterProtocol::cReqDebug,
                         fmt::format("!!! 使用{}连接", ipAddressArray[ipIndex]));
    beginConnect(ipAddressArray[ipIndex]);
}

void BQSocket::beginConnect(const Text& address)
{
    try {
        mSock = std::make_unique<TcpSocket>(address, port);
    } catch (const Fault&) {  // the connection is refused at once
        connectCallback(false);
    }
}

void BQSocket::connectCallback(bool isConnected)
{
    if (!isConnected)
        return reportFailure();
    _connected = true;
    const Ref<KeptSession> session = KeptSession::current();
    if (session && session->mIsSessionClosed) {
        // reportNoConnection() reads this flag too. Left set, it would make a later failure look
        // like a closed session.
        session->mIsSessionClosed = false;
        MsgDispatch::SendMsg(LocalMsgType::CONNECT_AGAIN);
        return;
    }
    MsgDispatch::SendMsg(InterProtocol::cResConnetSta, 0);
    MsgDispatch::SendMsg(LocalMsgType::CONNECTCALLBACK);
}

void BQSocket::reportFailure()
{
    // Without a socket, onFrame() no longer asks about the failed attempt.
    mSock.reset();
    if (isDomainName)
        ConnectNextIp();
    else
        reportNoConnection();
}

Bytes BQSocket::ReadBytes()
{
    return mSock->receive();
}

void BQSocket::WriteBytes(const Bytes& payload)
{
    mSock->send(payload);
}

void BQSocket::QueueRev()
{
    received_.add(ReadBytes());
    // One read may bring part of a frame or several frames, so this takes out whatever is
    // complete; the rest waits in the reader.
    while (const Ref<InterMsg::ByteArray> message = received_.next())
        msgBuffer.push(message);
}

Ref<InterMsg::ByteArray> BQSocket::takeMessage()
{
    if (msgBuffer.empty())
        return nullptr;
    const Ref<InterMsg::ByteArray> oldest = msgBuffer.front();
    msgBuffer.pop();
    return oldest;
}

void BQSocket::Close()
{
    mSock.reset();
    _connected = false;
    lookup_.value = {};
    // Half a frame of the old connection would otherwise be joined to the first bytes of the next
    // one.
    received_ = frames::Reader();
    msgBuffer = {};
}

void BQSocket::DestoryToEnd(const Value& which)
{
    if (which && (!client || which != Value(client)))
        return;
    Close();
    destroy(client);
    destroy(Ref(this));
}

void BQSocket::onEnable()
{
    listen(LocalMsgType::CLEARSOCKET, &BQSocket::DestoryToEnd);
}

void BQSocket::onDisable()
{
    unlisten(LocalMsgType::CLEARSOCKET, &BQSocket::DestoryToEnd);
}

void BQSocket::onFrame()
{
    // wait_for() may only be called on a valid future. A wait of zero seconds just asks, without
    // holding up the frame.
    if (lookup_->valid() && lookup_->wait_for(std::chrono::seconds(0)) == std::future_status::ready)
        takeAddresses();
    else if (mSock && _connected)
        exchange();
    else if (mSock)
        awaitConnection();
}

void BQSocket::takeAddresses()
{
    // Emptying the member first keeps the next frame from taking the same result again. A Fault
    // from the thread comes out of get() below.
    std::future<List<Text>> lookup = std::exchange(lookup_.value, {});
    try {
        InitSocket({}, port, lookup.get());
    } catch (const Fault&) {
        reportNoConnection();
    }
}

void BQSocket::awaitConnection()
{
    try {
        if (mSock->isConnected())
            connectCallback(true);
    } catch (const Fault&) {
        connectCallback(false);
    }
}

void BQSocket::exchange()
{
    try {
        mSock->flush();
    } catch (const Fault&) {
        client->SendMsgCatch();
    }
    try {
        QueueRev();
    } catch (const Fault& problem) {  // nothing behind a damaged frame can be read
        LoggerHelper::Error(Text("the game server sent ") + problem.what());
        // Unlike Close(), this keeps msgBuffer, so messages that came before the damaged frame can
        // still be taken.
        mSock.reset();
        _connected = false;
        MsgDispatch::SendMsg(InterProtocol::cResConnetSta, 2);
    }
}

void BQSocket::onDestroy()
{
    Close();
    destroy(client);
}

bool BQSocket::Connected() const
{
    return _connected;
}
