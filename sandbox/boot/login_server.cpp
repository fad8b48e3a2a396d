/*
 * Answers the requests of a client between its connection and its entry into the world.
 * authenticate stores the account in the session, and the handlers for roles work from that
 * account, not from one that the client sends again. listRoles also creates the ready-made
 * characters, at the moment when their account first looks at a server. enterGame ends this phase
 * by handing the session and its role over to the world.
 */
#include "sandbox/boot/login_server.h"

#include "engine/base/clock.h"
#include "sandbox/server/names.h"

namespace sandbox {

namespace {

// The enum is unscoped, so a unary plus turns a value into a plain integer before it goes into a
// reply.
enum Result : int32_t { Granted = 100, Refused = 101, NameTaken = 102, NameUnfit = 103 };

struct Ready {
    Text name;
    int32_t job, gender, x;
};

// The x values lie 3 apart, so the three characters don't start on the same spot.
const std::map<Text, Ready> veterans{
    {LoginServer::veteranAccount, {LoginServer::veteranName, 100, 200, 30}},
    {LoginServer::companionAccount, {LoginServer::companionName, 101, 201, 33}},
    {LoginServer::thirdAccount, {LoginServer::thirdName, 102, 200, 36}},
};

}

// Authentication and ping are open at Stage::Connected, since neither needs an account. The
// handlers for roles read session.account and therefore wait for Stage::Authenticated.
void LoginServer::onOpen()
{
    answer(Id::cReqAuthenticate, &LoginServer::authenticate, Stage::Connected);
    answer(Id::cReqPing, &LoginServer::ping, Stage::Connected);
    answer(Id::cReqListCharacter, &LoginServer::listRoles, Stage::Authenticated);
    answer(Id::cReqCreateCharacter, &LoginServer::createRole, Stage::Authenticated);
    answer(Id::cReqDeleteCharacter, &LoginServer::deleteRole, Stage::Authenticated);
    answer(Id::cReqEnterGame, &LoginServer::enterGame, Stage::Authenticated);
}

void LoginServer::authenticate(Session& session, const Request& request)
{
    // The fields are read in the order of the type list, so all eight must be named, even those
    // that aren't used here, to reach account and time.
    const auto [kind, signature, seed, authId, code1, code2, account, time] =
        request.as<int32_t, Text, int32_t, int32_t, Text, Text, Text, int32_t>();
    // Clients on the operator's own network send no signature. So no client on this machine needs
    // one.
    const bool isGenuine =
        signature.empty() || signature == server().accounts().signature(account, time);
    // A failed check leaves the account empty. The one test for an empty account then refuses both
    // a wrong signature and a request without an account.
    session.account = isGenuine ? account : Text();
    session.reply(Id::cResAuthenticate, session.account.empty() ? +Refused : +Granted);
}

void LoginServer::ping(Session& session)
{
    session.reply(Id::cResPing);
}

void LoginServer::listRoles(Session& session, int32_t serverId)
{
    // This runs at each listing, so a veteran who deleted his last role on a server gets a new one
    // the next time he looks at it.
    if (veterans.contains(session.account) && rolesOn(serverId, session.account).empty())
        addVeteran(session.account, serverId);
    // Asked again, because addVeteran may just have added a role.
    const std::vector<Role> roles = rolesOn(serverId, session.account);

    constexpr int32_t playTimeLimit = 0, isOnline = 0, none = 0;
    InterMsg::ByteArray list;
    // The casts fix the width of each number in the message: two bytes for the id, four for the
    // count. An account without roles gets a count of 0 and no entries.
    list.write(int16_t(Id::cResListCharacter), playTimeLimit, int32_t(roles.size()));
    for (const Role& role : roles) {
        list.write(role.id, role.level, role.job, role.gender, isOnline, role.name, role.server);
        // Weapon, clothes, wings and other looks.
        list.write(none, none, none, none, none, none, none);
    }
    session.sendMessages(finish(list));
}

void LoginServer::createRole(Session& session, const Text& name, int32_t job, int32_t gender,
                             int32_t serverId)
{
    const Role wish{.account = session.account,
                    .name = name,
                    .server = serverId,
                    .job = job,
                    .gender = gender,
                    .created = uint32_t(Clock::unixSeconds())};
    // An unfit name never reaches create, so an empty result for a fit name is reported as
    // NameTaken.
    const std::optional<Role> made = isFitName(name) ? server().create(wish) : std::nullopt;
    const int32_t result = made ? Granted : isFitName(name) ? NameTaken : NameUnfit;
    // Success and failure share one layout. After a failure, the id is the default one of the
    // wish.
    session.reply(Id::cResCreateCharacter, made.value_or(wish).id, result, name, wish.created, job,
                  gender, wish.level);
}

void LoginServer::deleteRole(Session& session, const Text& name)
{
    const int32_t result = server().accounts().remove(session.account, name) ? Granted : Refused;
    session.reply(Id::cResDeleteCharacter, result, name);
}

void LoginServer::enterGame(Session& session, int64_t roleId)
{
    // The same role may still be in the world through another session of this account. That
    // session is taken out and told so, which keeps the role from being there twice.
    for (const Ref<GameServer>& place : server().ofWorld())
        for (Session* other : place->players())
            if (other != &session && other->role->id == roleId &&
                other->account == session.account) {
                place->leave(*other);
                other->reply(Id::cNotifySessionClosed, "1#你的账号已在别处登录");
            }
    // This session also leaves its present place first, even if the role is refused below.
    server().leave(session);

    const std::vector<Role> roles = server().accounts().rolesOf(session.account);
    const auto role = std::ranges::find(roles, roleId, &Role::id);
    // Only the account's own roles are searched, so an id of someone else's role is refused. The
    // reply goes out before enter, ahead of whatever enter sends.
    session.reply(Id::cResEnterGame, role == roles.end() ? +Refused : +Granted);
    if (role != roles.end())
        server().enter(session, *role);
}

std::vector<Role> LoginServer::rolesOn(int32_t serverId, const Text& account) const
{
    std::vector<Role> roles = server().accounts().rolesOf(account);
    std::erase_if(roles, [&](const Role& role) { return role.server != serverId; });
    return roles;
}

// The account must be a key of veterans, or `at` throws. The first role gets the plain name and
// later ones add the server's id, as in 老江湖12 on server 12, because deleteRole tells an account's
// roles apart by name alone.
void LoginServer::addVeteran(const Text& account, int32_t serverId)
{
    const Ready& ready = veterans.at(account);
    const bool isFirst = server().accounts().rolesOf(account).empty();
    server().createVeteran({.account = account,
                            .name = ready.name + (isFirst ? "" : std::to_string(serverId)),
                            .server = serverId,
                            .job = ready.job,
                            .gender = ready.gender,
                            .x = ready.x,
                            .created = uint32_t(Clock::unixSeconds())});
}

}
