/*
 * Runs a game server on a loopback socket, driven frame by frame. A frame takes in new
 * connections, answers late requests that have come due, hands waiting requests to receive(), and
 * drops sessions that have ended. receive() may disturb a request as spoil() ordered; otherwise
 * answer() picks the handler by number and by how far the session has come. open() must be called
 * first, since port() and onFrame() use its listener.
 */
#include "sandbox/game_server.h"

#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "protocol/inter_protocol.h"

using Id = InterMsg::InterProtocol;

namespace sandbox {

void GameServer::open(Accounts& accounts, const Text& loopback)
{
    // Only the address is kept, so the accounts must live as long as requests are answered.
    accounts_ = &accounts;
    listener_ = std::make_unique<TcpListener>(loopback);
}

int GameServer::port() const
{
    return listener_->port();
}

// Orders for the same number are used up one after another, in the order they were given; a spent
// one stays in the list and is passed over.
void GameServer::spoil(int32_t requestId, Trouble trouble, int times)
{
    spoiled_.push_back({requestId, trouble, times});
}

void GameServer::onFrame()
{
    while (auto socket = listener_->accept())
        sessions.emplace_back(std::move(socket));
    // Only the front is looked at, which relies on entries waiting equally long and so falling due
    // in the order they came.
    for (; !delayed_.empty() && delayed_.front().due <= Clock::realTime(); delayed_.pop_front())
        answer(*delayed_.front().session, delayed_.front().id, *delayed_.front().request);
    for (Session& session : sessions)
        while (const Ref<Request> request = session.nextRequest())
            receive(session, request);
    // Comes last, when no loop is walking the sessions any more.
    dropEndedSessions();
}

void GameServer::receive(Session& session, const Ref<Request>& request)
{
    const int32_t id = request->readShort();
    if (id != Id::cReqPing)
        heard.push_back(id);
    const auto spoiled = std::ranges::find_if(
        spoiled_, [&](const Spoiled& one) { return one.requestId == id && one.times > 0; });
    if (spoiled == spoiled_.end())
        return answer(session, id, *request);

    --spoiled->times;
    switch (spoiled->trouble) {
    case Trouble::Cut: return session.close();
    case Trouble::Late:
        // The number goes along because it has already been read from the request.
        return delayed_.push_back({Clock::realTime() + lateness, &session, id, request});
    case Trouble::Damaged: {
        Bytes frame = frames::packReplies({});
        // Since h ^ h ^ 1 = 1, a byte that holds headerSize turns into 1.
        frame[1] ^= frames::headerSize ^ 1;  // shorter than its header
        return session.sendRaw(frame);
    }
    }
}

// What has no row, or comes before its time, stays without an answer.
void GameServer::answer(Session& session, int32_t id, Request& request)
{
    // The order matters: stage >= row.from lets a later stage use the requests of an earlier one,
    // so a playing session can still ping.
    enum Stage { Connected, Authenticated, Playing };
    static constexpr struct {
        int32_t id;
        Stage from;
        void (GameServer::*answer)(Session&, Request&);
    } requests[] = {
        // clang-format off
        {Id::cReqAuthenticate,    Connected,     &GameServer::authenticate},
        {Id::cReqPing,            Connected,     &GameServer::ping},
        {Id::cReqListCharacter,   Authenticated, &GameServer::listRoles},
        {Id::cReqCreateCharacter, Authenticated, &GameServer::createRole},
        {Id::cReqDeleteCharacter, Authenticated, &GameServer::deleteRole},
        {Id::cReqEnterGame,       Authenticated, &GameServer::enterGame},
        {Id::cReqSlowWalk,        Playing,       &GameServer::walk},
        {Id::cReqTurn,            Playing,       &GameServer::turn},
        {Id::cReqNormalChat,      Playing,       &GameServer::talkNearby},
        {Id::cReqWorldChat,       Playing,       &GameServer::talkToWorld},
        {Id::cReqCommonLuaMsg,    Playing,       &GameServer::answerScript},
        // clang-format on
    };
    const Stage stage = session.role              ? Playing
                        : session.account.empty() ? Connected
                                                  : Authenticated;
    for (const auto& row : requests)
        if (row.id == id && stage >= row.from)
            guard("the local game server", [&] { (this->*row.answer)(session, request); });
}

// The channel of the features: a request names a part of the server and a number of that part.
void GameServer::answerScript(Session& session, Request& request)
{
    static constexpr struct {
        std::string_view part;
        int32_t id;
        void (GameServer::*answer)(Session&, const Bytes& payload);
    } requests[] = {
        {"redpoint", 100, &GameServer::sendRedPoints},
        {"task", 106, &GameServer::endGuide},
        {"task", 107, &GameServer::beginGuide},
        {"task", 108, &GameServer::sendGuides},
    };
    const Text part = request.readText();
    const int32_t id = request.readInt();
    // The inner call reads the length, which stands before the payload.
    const Bytes payload = request.readBytes(request.readInt());
    for (const auto& row : requests)
        if (row.part == part && row.id == id)
            (this->*row.answer)(session, payload);
}

void GameServer::dropEndedSessions()
{
    sessions.remove_if([&](Session& session) {
        if (session.isOpen())
            return false;
        leaveMap(session);
        // Delayed entries hold a plain pointer to their session, so they must go before it does.
        delayed_.remove_if([&](const Delayed& delayed) { return delayed.session == &session; });
        return true;
    });
}

}
