/*
 * Works out how a role looks from several layers and sends the result to clients. A costume goes
 * over fashion, and fashion over the system's own look; a 0 in one layer lets the next show
 * through. The methods that change a layer store it first and then call tellAll, which describes
 * the role afresh to the clients around it. Riding takes the same path, but also sends the
 * attributes, since they hold the pace.
 */
#include "sandbox/actors/looks_server.h"

#include "boot/roles/role_offer.h"
#include "config/json_db.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/growth/gods/gods_server.h"
#include "sandbox/world/map_server.h"
#include "tables/system_openDB.h"

namespace sandbox {

static constexpr int32_t plainModel = -1;

int32_t Looks::shown(System system) const
{
    // A costume is shown even for a hidden system, because only usual() looks at `hidden`.
    const auto disguise = costume.find(system);
    return disguise != costume.end() && disguise->second != 0 ? disguise->second : usual(system);
}

int32_t Looks::usual(System system) const
{
    if (hidden.contains(system))
        return 0;
    // Fashion is searched first. With a fashion wing of 0 and an own wing of 37043 the result is
    // 37043, so storing 0 is enough to take a fashion piece off.
    for (const auto* looks : {&fashion, &own})
        if (const auto look = looks->find(system); look != looks->end() && look->second != 0)
            return look->second;
    return 0;
}

void LooksServer::onOpen()
{
    answer(Id::cReqOperatorMount, &LooksServer::operateMount);
}

void LooksServer::onCreateRole(Role& role)
{
    Looks& looks = role.state<Looks>();
    // Set before the offer is read, so that a role without an offered look still has cloth and
    // weapon; it then has no wing entry.
    looks.own[Looks::Cloth] = looks.own[Looks::Weapon] = plainModel;
    if (const auto chosen = RoleOffer::read().lookOf(role.job, role.gender)) {
        looks.own[Looks::Cloth] = chosen->cloth;
        looks.own[Looks::Weapon] = chosen->weapon;
        looks.own[Looks::Wing] = chosen->wing;
    }
}

void LooksServer::makeVeteran(Role& role)
{
    Looks& looks = role.state<Looks>();
    // The last two digits of the job pick the model: a job ending in 03 gets cloth 61004 and
    // weapon 51004.
    looks.own[Looks::Cloth] = 61001 + role.job % 100;
    looks.own[Looks::Weapon] = 51001 + role.job % 100;
    looks.own[Looks::Wing] = 37043;
}

void LooksServer::onEnter(Session& session)
{
    session.sendMessages(describe(*session.role));
}

// A player who comes back is told the pace of a walker, so he must not be riding.
void LooksServer::onLeave(Session& session)
{
    // Only the flag changes here; unlike ride(), this sends nothing.
    session.role->state<Looks>().isRiding = false;
}

// At the level that opens riding, the player gets his first mount.
void LooksServer::onLevelChange(Session& session)
{
    // Nothing needs to be stored, because describeClothes checks the level each time it runs.
    tellAll(session);
}

void LooksServer::show(Session& session, Looks::System system, int32_t look)
{
    session.role->state<Looks>().own[system] = look;
    tellAll(session);
}

void LooksServer::dress(Session& session, Looks::System system, int32_t fashion)
{
    session.role->state<Looks>().fashion[system] = fashion;
    tellAll(session);
}

void LooksServer::hide(Session& session, Looks::System system, bool isHidden)
{
    if (isHidden)
        session.role->state<Looks>().hidden.insert(system);
    else
        session.role->state<Looks>().hidden.erase(system);
    tellAll(session);
}

void LooksServer::dress(Session& session, int32_t cloth, int32_t weapon, int32_t wing)
{
    Looks& looks = session.role->state<Looks>();
    looks.own[Looks::Cloth] = cloth;
    looks.own[Looks::Weapon] = weapon;
    looks.own[Looks::Wing] = wing;
    tellAll(session);
}

void LooksServer::disguise(Session& session, Looks::System system, int32_t costume)
{
    session.role->state<Looks>().costume[system] = costume;
    tellAll(session);
}

void LooksServer::dismount(Session& session)
{
    // A player on foot is left alone, which saves the messages that ride() would send.
    if (session.role->state<Looks>().isRiding)
        ride(session, false);
}

// Returns whether the player has a mount yet. Until then clients must not be told of one, not even
// of 0, because they would take it for his.
static bool hasMount(const Role& role)
{
    constexpr int32_t riding = 1235;
    return role.level >= JsonDB::Get_system_openDB(riding)->_t_level_active;
}

static Bytes describeClothes(const Role& role)
{
    constexpr int32_t none = 0;
    const int32_t vipLevel = role.state<Character>().vipLevel;
    const Looks& looks = role.state<Looks>();
    // Wing and mount start with entries, so a role without a wing look still sends a 0 for it.
    std::map<int32_t, int32_t> systems{{Looks::Wing, 0}, {Looks::Mount, 0}};
    // The two maps only supply the system numbers, while the value comes from shown(), so a system
    // found in both gets the same look twice. Weapon and Cloth are numbered below Wing and travel
    // in the other message.
    for (const auto* worn : {&looks.own, &looks.fashion})
        for (const auto& [system, look] : *worn)
            if (system >= Looks::Wing)
                systems[system] = looks.shown(system);
    // On foot, a role that has reached the level for riding sends mount 0, and one below it sends
    // no mount entry at all. A rider keeps the look found above.
    if (!looks.isRiding && hasMount(role))
        systems[Looks::Mount] = none;
    else if (!looks.isRiding)
        systems.erase(Looks::Mount);

    InterMsg::ByteArray list;
    // The number of entries goes ahead of them, so `systems` must be final by now.
    list.write(int16_t(Id::cNotifyPlayerSystemData), role.object(), int32_t(systems.size()));
    for (const auto& [system, look] : systems)
        list.write(system, look);
    return message(Id::cNotifyPlayerChange, role.object(), none, looks.shown(Looks::Cloth), none,
                   looks.shown(Looks::Weapon), none, none, vipLevel, vipLevel, none, none, none) +
           finish(list);
}

Bytes LooksServer::describe(const Role& role)
{
    return describeClothes(role) +
           message(Id::cNotifyBodyChange, role.object(), role.state<Gods>().form);
}

void LooksServer::operateMount(Session& session, int32_t operation, int32_t)
{
    // Operation 1 mounts; any other value dismounts.
    ride(session, operation == 1);
}

// Riding also changes the player's pace.
void LooksServer::ride(Session& session, bool rides)
{
    // The flag must be set before both calls, which read the role's state to describe it.
    session.role->state<Looks>().isRiding = rides;
    tellAll(session);
    part<CharacterServer>().tellAttributes(session);
}

void LooksServer::tellAll(Session& session)
{
    part<MapServer>().tellAround(session.role->object(), describeClothes(*session.role));
}

}
