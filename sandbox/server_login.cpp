/*
 * Takes a client from its login to the map. authenticate() stores the account in the session, and
 * the requests for listing, creating, deleting and entering work on the roles of that account.
 * enterGame() copies the chosen role into the session, where it changes during play until
 * leaveMap() hands it back to the accounts.
 */
#include "engine/base/clock.h"
#include "protocol/inter_protocol.h"
#include "sandbox/game_server.h"

using Id = InterMsg::InterProtocol;

namespace sandbox {

namespace {

enum Result : int32_t { Granted = 100, Refused = 101, NameTaken = 102, NameUnfit = 103 };

}

void GameServer::authenticate(Session& session, Request& request)
{
    int32_t kind = 0, seed = 0, authId = 0, time = 0;
    Text signature, code1, code2, account;
    request.read(kind, signature, seed, authId, code1, code2, account, time);
    // Clients on the operator's own network come without a signature, and so may all on this
    // machine.
    const bool isGenuine = signature.empty() || signature == accounts_->signature(account, time);
    // The reply depends on the stored account, so an empty name is refused even without a
    // signature.
    session.account = isGenuine ? account : Text();
    session.reply(Id::cResAuthenticate, session.account.empty() ? +Refused : +Granted);
}

void GameServer::listRoles(Session& session, Request& request)
{
    const int32_t server = request.readInt();
    std::vector<Role> roles = accounts_->rolesOf(session.account);
    std::erase_if(roles, [&](const Role& role) { return role.server != server; });

    constexpr int32_t playTimeLimit = 0, isOnline = 0, none = 0;
    Request list;
    list.write(int16_t(Id::cResListCharacter), playTimeLimit, int32_t(roles.size()));
    for (const Role& role : roles) {
        list.write(role.id, role.level, role.job, role.gender, isOnline, role.name, role.server);
        list.write(none, none, none, none, none, none, none);  // weapon, clothes, wings and so on
    }
    session.sendMessages(finish(list));
}

void GameServer::createRole(Session& session, Request& request)
{
    Role wish{.account = session.account, .created = uint32_t(Clock::unixSeconds())};
    request.read(wish.name, wish.job, wish.gender, wish.server);
    // An empty name doesn't reach add(). If add() returns nothing for another name, the client is
    // told that the name is taken.
    const std::optional<Role> made = wish.name.empty() ? std::nullopt : accounts_->add(wish);
    const int32_t result = made ? Granted : wish.name.empty() ? NameUnfit : NameTaken;
    session.reply(Id::cResCreateCharacter, made.value_or(wish).id, result, wish.name, wish.created,
                  wish.job, wish.gender, wish.level);
}

void GameServer::deleteRole(Session& session, Request& request)
{
    const Text name = request.readText();
    const int32_t result = accounts_->remove(session.account, name) ? Granted : Refused;
    session.reply(Id::cResDeleteCharacter, result, name);
}

void GameServer::enterGame(Session& session, Request& request)
{
    const int64_t id = request.readInt64();
    // Whoever plays this role has to leave first, this session included: leaveMap() hands the
    // role's latest state to the accounts, and rolesOf() reads it below. In the other order, the
    // player would start from an older position.
    for (Session& other : sessions)
        if (other.role && other.role->id == id && other.account == session.account) {
            leaveMap(other);
            if (&other != &session)
                other.reply(Id::cNotifySessionClosed, "1#你的账号已在别处登录");
        }
    // This session may still play a different role, which has to be saved before session.role is
    // replaced.
    leaveMap(session);

    const std::vector<Role> roles = accounts_->rolesOf(session.account);
    const auto role = std::ranges::find(roles, id, &Role::id);
    session.reply(Id::cResEnterGame, role == roles.end() ? +Refused : +Granted);
    if (role == roles.end())
        return;
    // enterMap() reads the role from the session, so it has to be set before.
    session.role = *role;
    enterMap(session);
}

void GameServer::ping(Session& session, Request&)
{
    session.reply(Id::cResPing);
}

}
