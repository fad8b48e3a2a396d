/*
 * Turns fight power and bonuses into health, attack and defence. follow stores a growth factor and
 * three percentages with the role, and the getters apply them to the values of its level, so
 * follow must run after a change and before they are read.
 */
#include "sandbox/actors/strength.h"

#include "sandbox/actors/bonus_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/health_server.h"

namespace sandbox {

static int64_t grown(const Role& role, int64_t plain, int32_t Strength::* more)
{
    const Strength& own = role.state<Strength>();
    // A plain 1000 with growth 1.5 and 20 percent more gives 1500 * 120 / 100 = 1800. Fractions
    // are cut off after each of the two steps.
    return int64_t(double(plain) * own.growth) * (100 + own.*more) / 100;
}

int64_t Strength::fullHealth(const Role& role)
{
    return grown(role, Character::fullHealth(role.level), &Strength::moreHealth);
}

int64_t Strength::attack(const Role& role)
{
    return grown(role, Character::attack(role.level), &Strength::moreAttack);
}

int64_t Strength::defence(const Role& role)
{
    return grown(role, Character::defence(role.level), &Strength::moreDefence);
}

int64_t Strength::powerOfBody(int32_t level)
{
    return Character::fullHealth(level) / 2 +
           10 * (Character::attack(level) + Character::defence(level));
}

// With twice the fight power that a role would have with its first belongings, it is twice as
// strong. A role that takes off equipment keeps at least one point of health.
void Strength::follow(const Role& role, const BonusServer& bonuses)
{
    Strength& own = role.state<Strength>();
    const int64_t power = CharacterServer::fightPower(role);
    const int64_t plain = powerOfBody(role.level);
    // At level 10 the body counts 950 + 1900 = 2850. With 150 at first, a power of 4500 gives 4500
    // / 3000 = 1.5. Until the first power is known, growth is 1.
    own.growth = own.powerAtFirst ? double(power) / double(plain + *own.powerAtFirst) : 1;
    own.moreHealth = bonuses.of(role, Bonus::Health);
    own.moreAttack = bonuses.of(role, Bonus::Attack);
    own.moreDefence = bonuses.of(role, Bonus::Defence);

    // Read only after the new growth and percentages are stored, since fullHealth uses them.
    const int64_t full = fullHealth(role);
    int64_t& wounds = role.state<Character>().wounds;
    wounds = HealthServer::isDead(role) ? full : std::min(wounds, full - 1);
}

void StrengthServer::onEnter(Session& session)
{
    const Role& role = *session.role;
    std::optional<int64_t>& first = role.state<Strength>().powerAtFirst;
    // Without the body's share, what remains is equipment and features. It is set once, so later
    // entries keep the same starting point.
    if (!first)
        first = CharacterServer::fightPower(role) - Strength::powerOfBody(role.level);
}

}
