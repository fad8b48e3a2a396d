/*
 * Tracks what a role has lost, its wounds and spent mana, and derives the present values by
 * subtracting these from the full ones. Blows add wounds, while rest and potions take them away
 * through heal, which also tells everyone nearby. Death is a flag of its own, set when the wounds
 * reach full health and cleared by a revival or on leaving. Wounds outlast a visit to the game,
 * but the flag, the spent mana and the timers don't.
 */
#include "sandbox/combat/health_server.h"

#include "config/json_db.h"
#include "protocol/records/skill.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/strength.h"
#include "sandbox/growth/mounts/ride_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/map_server.h"
#include "tables/itemdefDB.h"
#include "tables/mapinfoDB.h"

namespace sandbox {

void HealthServer::onOpen()
{
    answer(Id::cReqFreshHPMP, &HealthServer::tell);
    answer(Id::cReqRelive, &HealthServer::revive);
    answer(Id::cReqBagUseItem, &HealthServer::drink);
}

void HealthServer::onLevelChange(Session& session)
{
    constexpr int32_t none = 0;
    const Role& role = *session.role;
    const uint32_t id = role.object();
    session.reply(Id::cNotifyPlayEffect, id, InterMsg::InterSkill::SKILL_TYPE_LevelUp, none, none,
                  none, id, none);
    // A dead role must keep no health at its new level. If full health grew from 500 to 600, the
    // old 500 wounds would leave 100, and FightServer::find would take him for alive.
    role.state<Character>().wounds = isDead(role) ? Strength::fullHealth(role) : 0;
    role.state<Vigour>().spentMana = 0;
    tellFull(session);
}

// A player who leaves the game while he is dead comes back alive.
void HealthServer::onLeave(Session& session)
{
    // The flag has to be read before the next statement resets it along with the rest of the
    // state.
    if (isDead(*session.role))
        session.role->state<Character>().wounds = 0;
    session.role->state<Vigour>() = {};
}

// Mana comes back all the time, but health only if nobody has hurt the player for a while.
void HealthServer::onTick(double seconds)
{
    constexpr double pause = 3, calmAfter = 10;
    constexpr int64_t percent = 4;
    for (Session* const player : server().players()) {
        const Role& role = *player->role;
        Vigour& vigour = role.state<Vigour>();
        vigour.sinceHurt += seconds;
        // Time gathers until 3 seconds have passed, and then one portion is given.
        if ((vigour.sinceRest += seconds) < pause)
            continue;
        vigour.sinceRest = 0;
        // A full health of 500 regains 20 at a time, once 10 seconds have passed since the last
        // blow. The dead are passed over inside heal.
        heal(*player, vigour.sinceHurt < calmAfter ? 0 : Strength::fullHealth(role) * percent / 100,
             Character::fullMana(role.level) * percent / 100);
    }
}

bool HealthServer::isDead(const Role& role)
{
    return role.state<Vigour>().isDead;
}

Bytes HealthServer::describe(const Role& role)
{
    const int64_t full = Strength::fullHealth(role), mana = Character::fullMana(role.level);
    return message(Id::cNotifyPlayerAddInfo, role.object(), role.level, role.job, role.gender, full,
                   full - role.state<Character>().wounds, mana, mana);
}

void HealthServer::hurt(Session& session, int64_t damage, const Text& attacker)
{
    constexpr int32_t killerWindow = 2000, none = 0;
    Character& body = session.role->state<Character>();
    const int64_t full = Strength::fullHealth(*session.role);
    // Wounds stop at full health, so equality below means death. Nothing is broadcast here, since
    // FightServer::wound has already told the watchers.
    body.wounds = std::min(body.wounds + damage, full);
    // Even a dodged blow, with 0 damage, starts the calm period anew and ends a ride.
    session.role->state<Vigour>().sinceHurt = 0;
    if (session.role->state<SharedRide>().kind == SharedRide::OnMount)
        part<RideServer>().end(session);
    if (body.wounds < full)
        return;
    session.role->state<Vigour>().isDead = true;
    session.reply(Id::cResNPCTalkWindow, none, killerWindow, none, attacker);
}

void HealthServer::heal(Session& session, int64_t health, int64_t mana)
{
    int64_t& wounds = session.role->state<Character>().wounds;
    int64_t& spentMana = session.role->state<Vigour>().spentMana;
    // Only what is missing can be restored: 20 health for 15 wounds heals 15. If nothing is
    // missing, no message goes out, which keeps resting players quiet.
    health = std::min(health, wounds);
    mana = std::min(mana, spentMana);
    if (isDead(*session.role) || health + mana == 0)
        return;
    wounds -= health;
    spentMana -= mana;
    tell(session);
}

// The cost is a share of full mana, so it grows with the level: 50 thousandths of 200 are 10.
bool HealthServer::hasMana(Session& session, int32_t thousandths) const
{
    const int64_t full = Character::fullMana(session.role->level);
    return full - session.role->state<Vigour>().spentMana >= full * thousandths / 1000;
}

// Doesn't check that enough is left, so callers must ask hasMana first.
void HealthServer::spendMana(Session& session, int32_t thousandths)
{
    if (thousandths == 0)
        return;
    session.role->state<Vigour>().spentMana +=
        Character::fullMana(session.role->level) * thousandths / 1000;
    tell(session);
}

void HealthServer::revive(Session& session, int32_t kind)
{
    constexpr int32_t noticeForTheDead = 1, shown = 2;
    Role& role = *session.role;
    if (!isDead(role))
        return;
    // The pill is tried first, and diamonds are taken only if that fails. Any kind other than
    // InPlace costs nothing.
    if (kind == InPlace && !take(session, revivalPill, 1) &&
        !take(session, ItemType::diamonds, revivalPrice))
        return session.reply(Id::cNotifyAlert, noticeForTheDead, shown,
                             Text("还魂丹和钻石都不够，无法原地复活"));
    role.state<Vigour>().isDead = false;
    part<MapServer>().tellAround(role.object(), message(Id::cNotifyRelive, role.object(), kind));
    restore(session);
    if (kind == InPlace)
        return;
    // The revival point is that of the map where he fell.
    const Ref<mapinfoDB> map = JsonDB::Get_mapinfoDB(role.state<Whereabouts>().map);
    part<MapServer>().place(session, map->_relive_x, map->_relive_y);
}

void HealthServer::drink(Session& session, int32_t position, int32_t type)
{
    // The sub-types of potions in itemdefDB.
    constexpr int32_t quickPotion = 7, healthPotion = 11, manaPotion = 12;
    // The client names both the position and the type, and the request counts only if they agree
    // with what he holds.
    const Belongings::Item held = session.role->state<Belongings>().at(position);
    const Ref<itemdefDB> row = JsonDB::itemdefDBDict.get(type);
    if (!held || !row || held->typeId != type || isDead(*session.role))
        return;
    const bool heals = row->_sub_type == quickPotion || row->_sub_type == healthPotion;
    if (!heals && row->_sub_type != manaPotion)
        return;
    // Refused before the potion is taken, so that none is wasted on a full bar.
    if (heals && session.role->state<Character>().wounds == 0)
        return session.refuse("生命已满");
    if (!heals && session.role->state<Vigour>().spentMana == 0)
        return session.refuse("法力已满");
    // The effect depends on the potion having really been removed. Any surplus power is lost in
    // heal.
    if (part<BelongingsServer>().subtractAt(session, position, 1))
        heal(session, heals ? row->_power : 0, heals ? 0 : row->_power);
}

void HealthServer::tell(Session& session)
{
    constexpr int32_t flag = 0;
    const Role& role = *session.role;
    const int64_t health = Strength::fullHealth(role) - role.state<Character>().wounds;
    const int64_t mana = Character::fullMana(role.level) - role.state<Vigour>().spentMana;
    part<MapServer>().tellAround(role.object(),
                                 message(Id::cNotifyHPMPChange, role.object(), health, mana, flag));
}

void HealthServer::tellFull(Session& session)
{
    // The description gives full mana as the present mana too, so tell has to follow with what is
    // really left.
    part<MapServer>().tellWatchers(session.role->object(), describe(*session.role));
    tell(session);
}

// Unlike heal, this doesn't look at whether the role is dead.
void HealthServer::restore(Session& session)
{
    session.role->state<Character>().wounds = session.role->state<Vigour>().spentMana = 0;
    tell(session);
}

}
