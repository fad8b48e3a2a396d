/*
 * Tells a client the state of its own character, and turns experience into levels. On entry the
 * strength is brought up to date first, then the character, its attributes and its experience are
 * sent. gainExperience hands a new level to setLevel, which stores it before it tells the client
 * and the other server parts. tellAttributes is the way for a change of fight power to reach the
 * client, because it has Strength recompute its values from fightPower.
 */
#include "sandbox/actors/character_server.h"

#include "engine/base/clock.h"
#include "messages/Misc.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/actors/strength.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/equipment/gems/gem_server.h"
#include "sandbox/equipment/spirit/spirit_server.h"
#include "sandbox/growth/dragon_gods/dragon_god_server.h"
#include "sandbox/growth/growth_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/items/belongings_server.h"

namespace sandbox {

int64_t FeaturePowers::sum() const
{
    int64_t sum = 0;
    for (const auto& [feature, power] : byFeature)
        sum += power;
    return sum;
}

void CharacterServer::makeVeteran(Role& role)
{
    // Written directly and not through setLevel, which needs a session to tell.
    role.level = veteranLevel;
}

void CharacterServer::onEnter(Session& session)
{
    constexpr int32_t hair = 0, glow = 0, equipEffect = 0, diamondsBought = 0, loadTime = 0;
    const Role& role = *session.role;
    // Must come before the health is read, because fullHealth uses the growth and percentages
    // stored here, and the wounds are capped here too.
    Strength::follow(role, part<BonusServer>());
    const Character& body = role.state<Character>();
    const Looks& looks = role.state<Looks>();
    const int64_t health = Strength::fullHealth(role), mana = Character::fullMana(role.level);
    session.reply(Id::cNotifyCharacterLoad, role.id, role.name, role.object(), role.x, role.y,
                  role.dir, looks.shown(Looks::Cloth), looks.shown(Looks::Weapon), hair,
                  body.experience, role.level, health - body.wounds, health, mana, mana, role.job,
                  role.gender, glow, equipEffect, diamondsBought, body.vipLevel, body.vipLevel,
                  loadTime, role.created, role.server);
    tellAttributes(session);
    tellExperience(session, 0);

    const auto top = make<Misc::Msg_S_C_PlayerMaxLevel>();
    top->nMaxLevel = highestLevel;
    session.replyToWindow(2009, 4, top);
}

void CharacterServer::gainExperience(Session& session, int64_t amount)
{
    int64_t& experience = session.role->state<Character>().experience;
    int32_t level = session.role->level;
    // One gain can bring several levels. At level 1 with 0 experience, a gain of 600 pays 100 for
    // level 1 and 400 for level 2, and leaves level 3 with 100, short of the 900 it needs. At the
    // highest level nothing is subtracted, so experience piles up.
    for (experience += amount;
         level < highestLevel && experience >= Character::experienceToLeave(level); ++level)
        experience -= Character::experienceToLeave(level);
    // Called once even for several levels, and only after their cost has been taken off, so
    // whoever hears of the change sees the final experience.
    if (level != session.role->level)
        setLevel(session, level);
    // Comes after setLevel, because the cost of the next level is worked out from the role's
    // level.
    tellExperience(session, amount);
}

void CharacterServer::setLevel(Session& session, int32_t level)
{
    session.role->level = level;
    session.reply(Id::cNotifyLevelChange, level, uint32_t(Clock::unixSeconds()));
    tellAttributes(session);
    server().tellLevelChange(session);
}

void CharacterServer::tellAttributes(Session& session)
{
    constexpr int32_t attackSpeed = 1000, luck = 0, fullAnger = 100, zhenqi = 0;
    const Role& role = *session.role;
    // Read before follow replaces the growth and the percentages, so that the comparison at the
    // end notices a change in health that they cause.
    const int64_t before = Strength::fullHealth(role);
    Strength::follow(role, part<BonusServer>());
    const Character& body = role.state<Character>();
    const int64_t health = Strength::fullHealth(role);
    const auto attack = int32_t(Strength::attack(role)), defence = int32_t(Strength::defence(role));
    InterMsg::ByteArray values;
    // Writes four bytes for each number left out, so leaveOut(6) takes 24 bytes and the values
    // after it keep their places in the message.
    const auto leaveOut = [&](int numbers) { values.writeBytes(Bytes(size_t(4 * numbers))); };

    values.write(int16_t(Id::cNotifyAttributeChange), health, Character::fullMana(role.level));
    leaveOut(6);  // burdens and loads
    values.write(health, attack, defence, defence, Strength::accuracy);
    leaveOut(11);  // dodging, critical hits and other rates
    values.write(MountServer::paceOf(role), attackSpeed, luck, body.vipLevel, body.vipLevel,
                 fullAnger, zhenqi, fightPower(role));
    leaveOut(12);  // damage and protection against bosses and players
    session.sendMessages(finish(values));
    if (health != before)
        part<HealthServer>().tellFull(session);
}

int64_t CharacterServer::fightPower(const Role& role)
{
    constexpr int32_t whole = 10000;
    // The share is in ten-thousandths: a worn power of 1000 with a share of 500 counts as 1000 *
    // 10500 / 10000 = 1050. Multiplying first keeps the integer division from dropping the share.
    const int64_t worn = role.state<Belongings>().wornPower() *
                         (whole + DragonGodServer::shareOfEquipment(role)) / whole;
    return Strength::powerOfBody(role.level) + worn + SpiritServer::power(role) +
           role.state<Gems>().power() + role.state<Growth>().power() +
           role.state<FeaturePowers>().sum();
}

void CharacterServer::tellExperience(Session& session, int64_t gain)
{
    constexpr int32_t bonus = 0;
    session.reply(Id::cNotifyExpChange, session.role->state<Character>().experience,
                  Character::experienceToLeave(session.role->level), gain, bonus);
}

}
