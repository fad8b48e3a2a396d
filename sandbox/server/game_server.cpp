/*
 * Runs the local server in steps of a frame: onFrame lets time pass for the parts and then calls
 * serve, which accepts connections, answers delayed requests whose time has come, reads new ones
 * and drops closed sessions. A new request goes through receive, which may drop, spoil or delay
 * it, and then to answer, which calls the handlers that parts have registered with add. Events of
 * a role's life go to the parts through tellParts. open must come first, since it sets the
 * accounts and the listener that the rest uses.
 */
#include "sandbox/server/game_server.h"

#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "protocol/inter_protocol.h"
#include "sandbox/server/server_part.h"
#include "sandbox/subclasses.h"

namespace sandbox {

GameServer::GameServer() = default;
GameServer::~GameServer() = default;

void GameServer::open(Accounts& accounts, int port, const Text& address)
{
    accounts_ = &accounts;
    // A server whose node has no parent stays its own home.
    if (const Ref<Node> world = node()->parent())
        home_ = world->component<GameServer>().get();
    listener_ = std::make_unique<TcpListener>(address, port);
    makeParts();
    // All parts exist before the first onOpen, so a part can ask for another one there, whatever
    // its turn.
    tellParts([](ServerPart& part) { part.onOpen(); });
}

void GameServer::makeParts()
{
    for (const Class* type : subclassesOf(typeid(ServerPart))) {
        const Ref<ServerPart> part = type->create().as<ServerPart>();
        part->server_ = this;
        parts_.push_back(part);
    }
    // Within one turn the parts keep the order in which they were made.
    std::ranges::stable_sort(parts_, {}, [](const Ref<ServerPart>& part) { return part->turn(); });
}

void GameServer::tellParts(const std::function<void(ServerPart&)>& news)
{
    for (const Ref<ServerPart>& part : parts_)
        guard([&] { return typeName(typeid(*part)); }, [&] { news(*part); });
}

int GameServer::port() const
{
    return listener_->port();
}

std::optional<Role> GameServer::create(const Role& wish)
{
    std::optional<Role> role = accounts_->add(wish);
    if (!role)
        return {};
    tellParts([&](ServerPart& part) { part.onCreateRole(*role); });
    // The parts changed a copy, so its plain fields must go back to the accounts.
    accounts_->update(*role);
    return role;
}

std::optional<Role> GameServer::createVeteran(const Role& wish)
{
    std::optional<Role> role = create(wish);
    if (!role)
        return {};
    tellParts([&](ServerPart& part) { part.makeVeteran(*role); });
    accounts_->update(*role);
    return role;
}

void GameServer::enter(Session& session, const Role& role)
{
    session.role = role;
    ++accounts_->playing;
    tellParts([&](ServerPart& part) { part.onEnter(session); });
}

void GameServer::tellLevelChange(Session& session)
{
    tellParts([&](ServerPart& part) { part.onLevelChange(session); });
}

void GameServer::tellKill(Session& session, const Thing& monster)
{
    tellParts([&](ServerPart& part) { part.onKill(session, monster); });
}

void GameServer::tellPayment(Session& session, int32_t grade)
{
    tellParts([&](ServerPart& part) { part.onPayment(session, grade); });
}

void GameServer::leave(Session& session)
{
    // enter and leave change the count of players in pairs; a session without a role was never
    // counted or has left already.
    if (!session.role)
        return;
    tellParts([&](ServerPart& part) { part.onLeave(session); });
    // The role is saved after the parts have heard of the leave, so that what they change in
    // onLeave is kept.
    accounts_->update(*session.role);
    session.role.reset();
    --accounts_->playing;
}

std::vector<Session*> GameServer::players()
{
    std::vector<Session*> playing;
    for (Session& session : sessions)
        if (session.role)
            playing.push_back(&session);
    return playing;
}

List<Ref<GameServer>> GameServer::ofWorld() const
{
    return home().node()->allBelow<GameServer>();
}

std::vector<Session*> GameServer::everybody() const
{
    std::vector<Session*> playing;
    for (const Ref<GameServer>& server : ofWorld())
        std::ranges::copy(server->players(), std::back_inserter(playing));
    return playing;
}

void GameServer::add(Answer answer)
{
    answers_.push_back(std::move(answer));
}

void GameServer::spoil(int32_t requestId, Trouble trouble, int times)
{
    spoiled_.push_back({requestId, trouble, times});
}

// Time passes before the requests are served, so that it takes nothing from what a waiting request
// begins. It passes on all servers of a world while a player is on any of them.
void GameServer::onFrame()
{
    accounts_->unixSeconds = Clock::unixSeconds();
    if (!isSilent && accounts_->playing > 0)
        tellParts([](ServerPart& part) { part.onTick(Clock::sinceLastFrame()); });
    serve();
}

void GameServer::serve()
{
    while (auto socket = listener_->accept())
        sessions.emplace_back(std::move(socket));
    // The queue is served from its front only, so a request waits for those put in before it, even
    // if it is due earlier. It is removed after its answer, which still refers to it.
    for (; !delayed_.empty() && delayed_.front().due <= Clock::realTime(); delayed_.pop_front())
        answer(*delayed_.front().session, delayed_.front().request);
    for (Session& session : sessions)
        while (const Ref<InterMsg::ByteArray> frame = session.nextRequest())
            receive(session, Request::read(*frame));
    dropEndedSessions();
}

void GameServer::receive(Session& session, const Request& request)
{
    if (request.id != Id::cReqPing) {
        if (overhear)
            overhear(request);
        if (isSilent)
            return;
    }
    // Used-up entries stay in the list with times at 0 and are passed over. Several entries for
    // one id are used up one after another.
    const auto spoiled = std::ranges::find_if(
        spoiled_, [&](const Spoiled& one) { return one.requestId == request.id && one.times > 0; });
    if (spoiled == spoiled_.end())
        return latency > 0 ? delayed_.push_back({Clock::realTime() + latency, &session, request})
                           : answer(session, request);

    --spoiled->times;
    switch (spoiled->trouble) {
    case Trouble::Cut: return session.close();
    case Trouble::Ignored: return;
    case Trouble::Late:
        return delayed_.push_back({Clock::realTime() + lateness, &session, request});
    case Trouble::Damaged: {
        Bytes frame = frames::packReplies({});
        frame[1] ^= frames::headerSize ^ 1;  // the frame claims to be shorter than its header
        return session.sendRaw(frame);
    }
    }
}

void GameServer::answer(Session& session, const Request& request)
{
    const Stage stage = session.role              ? Stage::Playing
                        : session.account.empty() ? Stage::Connected
                                                  : Stage::Authenticated;
    for (const Answer& answer : answers_) {
        // A request isn't done with the first match: all handlers that fit it run, in the order of
        // their registration.
        const bool fits = answer.system.empty()
                              ? answer.id == request.id
                              : answer.system == request.system && answer.number == request.number;
        // The stages are in rising order, so a handler for Authenticated also serves a playing
        // session.
        if (fits && stage >= answer.from)
            guard("the local game server", [&] { answer.give(session, request); });
    }
}

void GameServer::dropEndedSessions()
{
    sessions.remove_if([&](Session& session) {
        if (session.isOpen())
            return false;
        leave(session);
        // Delayed requests point to their session, so they must go before it is destroyed.
        delayed_.remove_if([&](const Delayed& delayed) { return delayed.session == &session; });
        return true;
    });
}

}
