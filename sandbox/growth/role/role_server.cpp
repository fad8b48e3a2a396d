/*
 * Renames a character in exchange for a card, and grants extra experience below the level of the
 * world. Using the card merely opens a window; the rename request that follows does the checks,
 * takes the card and spreads the new name. The bonus is computed from the level on demand, and the
 * client is told of it on entering and after a change of level.
 */
#include "sandbox/growth/role/role_server.h"

#include "sandbox/actors/bonus_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/server/names.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/map_server.h"

namespace sandbox {

static constexpr int32_t renameCard = 1013;

void RoleServer::onOpen()
{
    answer(Id::cReqBagUseItem, &RoleServer::useCard);
    answer("change_name", 100, &RoleServer::rename);
    // Other kinds of bonus get 0 from here.
    part<BonusServer>().add(
        [](const Role& role, Bonus kind) { return kind == Bonus::Experience ? bonusOf(role) : 0; });
}

// One percent for each level that is lacking: 20 at level 100, and 0 from level 120 on.
int32_t RoleServer::bonusOf(const Role& role)
{
    return std::max(worldLevel - role.level, 0);
}

void RoleServer::onEnter(Session& session)
{
    constexpr int32_t status = 260002, forGood = 1, lasts = 1, source = 0, values = 2;
    constexpr int32_t scale = 100;
    // Both values are sent times 100, so level 100 yields 12000 and 2000.
    session.reply(Id::cNotifyStatusChange, session.role->object(), status, lasts, forGood, source,
                  source, Text(), values, scale * worldLevel, scale * bonusOf(*session.role));
}

void RoleServer::onLevelChange(Session& session)
{
    onEnter(session);
}

// Opens the panel for a new name. The card is only used up when the name is accepted.
void RoleServer::useCard(Session& session, int32_t position, int32_t type, int32_t, int32_t,
                         int32_t)
{
    constexpr int32_t renameWindow = 3000000;
    const Belongings::Item item = session.role->state<Belongings>().at(position);
    // The type comes with the request, so the item at that position must be a card as well; the
    // position may be empty.
    if (type == renameCard && item && item->typeId == renameCard)
        session.reply(Id::cNotifyEveryDayWindowid, renameWindow);
}

void RoleServer::rename(Session& session, const Text& name)
{
    Role& role = *session.role;
    if (name == role.name)
        return;
    if (!isFitName(name))
        return session.refuse("这个名字不合适");
    const std::vector<const Role*> people = part<PeopleServer>().all();
    if (std::ranges::count(people, name, &Role::name) > 0)
        return session.refuse("这个名字已经有人用了");
    // Taken after the checks, so a refused name does not cost the card.
    if (!take(session, renameCard, 1))
        return;
    // The exchange sets the new name and yields the old one, as the message carries both. What
    // follows relies on the role having its new name.
    const Bytes news =
        message(Id::S_C_ChangeName, role.object(), std::exchange(role.name, name), name);
    part<MapServer>().tellAround(role.object(), news);
    server().accounts().update(role);
    part<FriendServer>().tellPresence(role, true);
    part<MarriageServer>().tellName(role);
    if (const Guild* guild = part<GuildServer>().guildOf(role.id))
        part<GuildServer>().tellGuild(*guild);
}

}
