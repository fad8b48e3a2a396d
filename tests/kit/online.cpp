/*
 * Runs a game server inside the test's own process and records the requests that reach it. The
 * server's overhear callback appends to requests_, and the requests() and sent() functions draw
 * from that list through take(), which removes what it returns. The functions that act for the
 * server work on the current session and then run frames, so that the client has handled the
 * result when they return.
 */
#include "tests/kit/online.h"

#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using sandbox::Request;

Online::Online() : server(Node::create("LocalWorld")->add<sandbox::GameServer>())
{
    // The server must outlive a change of scene, such as the one Playing makes when it starts the
    // program.
    keepOnReload(server->node());
    server->open(accounts);
    // The callback holds `this`, so the server must not outlive this object. The destructor
    // destroys it for that reason.
    server->overhear = [this](const Request& request) { requests_.push_back(request); };
}

Online::~Online()
{
    destroyNow(server);
}

Ref<Node> Online::openPanel(const Text& name, const Value& param)
{
    // The callback shares this holder, so it can still write to it if the panel opens after the
    // wait below has given up and thrown.
    const auto opened = std::make_shared<Ref<Node>>();
    UIManager::Open(name, param, 0, {}, [opened](const Ref<Node>& panel) { *opened = panel; });
    if (!until([&] { return bool(*opened); }, 2))
        throw Fault(name + " doesn't open");
    frames();
    return *opened;
}

void Online::replyToWindow(int32_t window, int32_t talk, const Ref<Object>& message) const
{
    session().replyToWindow(window, talk, message);
    frames();
}

void Online::give(int32_t itemType, int64_t count) const
{
    part<sandbox::BelongingsServer>().add(session(), itemType, count);
    frames();
}

void Online::reachLevel(int32_t level) const
{
    part<sandbox::CharacterServer>().setLevel(session(), level);
    frames();
}

void Online::silenceServer() const
{
    server->isSilent = true;
}

std::vector<Request> Online::take(const std::function<bool(const Request&)>& fits)
{
    // Requests that have arrived but haven't been served would be missing from the list, so the
    // server handles them first.
    server->serve();
    std::vector<Request> taken;
    // Copying comes before erasing and uses the same condition, so each request is either handed
    // out or kept, in the order of arrival.
    std::ranges::copy_if(requests_, std::back_inserter(taken), fits);
    std::erase_if(requests_, fits);
    return taken;
}

std::vector<Request> Online::requests()
{
    return take([](const Request&) { return true; });
}

std::vector<Request> Online::requests(int32_t id)
{
    return take([&](const Request& request) { return request.id == id; });
}

std::vector<Request> Online::requests(const Text& system, int32_t number)
{
    return take([&](const Request& one) { return one.system == system && one.number == number; });
}

Lines Online::sent()
{
    Lines lines;
    // Requests without a system are left in the list, where requests() can still find them.
    for (const Request& request : take([](const Request& one) { return !one.system.empty(); }))
        lines.push_back(fmt::format("{} {} {}", request.system, request.number, request.text()));
    return lines;
}

Request Online::only(const std::vector<Request>& requests, const char* file, int line)
{
    if (requests.size() != 1)
        throw Fault(fmt::format("{}:{}: the client has sent {} such requests, not one", file, line,
                                requests.size()));
    return requests.front();
}

InterMsg::InterCharacter& Online::hero() const
{
    return *Global::mInterClient->mMainCharacter;
}

sandbox::Session& Online::session() const
{
    if (server->sessions.empty())
        throw Fault("the client isn't connected");
    // The last session is the newest, which matters once a client has connected again.
    return server->sessions.back();
}
