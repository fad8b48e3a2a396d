/*
 * Resolves skills in two stages, for players and monsters alike. A cast checks the cooldown, tells
 * the watchers and queues a blow; a later tick takes the blow from the queue, picks its victims,
 * works out the damage and deals it. The queue holds ids instead of fighters, so caster and
 * victims are looked up afresh when the blow lands, and whoever has died or left the land by then
 * drops out. Health itself is kept elsewhere: the wound is announced here and then passed on to
 * HealthServer or MonsterServer.
 */
#include "sandbox/combat/fight_server.h"

#include "core/text/parse.h"
#include "protocol/records/ghost.h"
#include "sandbox/combat/buff_server.h"
#include "sandbox/combat/feud_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/combat/monster_server.h"
#include "sandbox/combat/skill_server.h"
#include "sandbox/growth/god_skills/god_skill_server.h"
#include "sandbox/growth/gods/gods_server.h"
#include "sandbox/growth/pets/pet_companion_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/main_screen/hud_server.h"
#include "sandbox/pvp/camps/camp_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/world/map_grid.h"
#include "sandbox/world/map_server.h"
#include "tables/skilldefDB.h"
#include "world/scene/attack_mode.h"

namespace sandbox {

namespace {

// The order matters, since the values 0, 1 and 2 are compared with a skill row's _t_area_shape.
enum Area { OnTarget, AroundTarget, AroundCaster };
enum BlowFlag { Critical = 2, Dodged = 32 };

// How far a client is ahead of the server, since its messages take time.
constexpr int32_t lagCells = 2;
// Taken off each cooldown: a skill with a _t_cd of 1000 is ready again after 0.7 seconds on the
// server.
constexpr double lagSeconds = 0.3;

}

void FightServer::onOpen()
{
    answer(Id::cReqUseSkill, &FightServer::useSkill);
}

void FightServer::onTick(double seconds)
{
    now_ += seconds;
    // The queue is emptied before the loop, which then walks a list of its own. Pushing the
    // waiting blows back into the vector being walked would invalidate the iteration.
    for (const Blow& blow : std::exchange(blows_, {}))
        if (blow.due <= now_)
            hit(blow);
        else
            blows_.push_back(blow);
}

std::optional<Fighter> FightServer::find(Land& land, uint32_t id) const
{
    // An id among the land's things is not sought among the players, and a thing that is no
    // monster yields nothing. The result is a snapshot, so code that needs current health has to
    // call this again.
    std::optional<Fighter> found;
    if (const auto thing = land.things.find(id); thing == land.things.end()) {
        for (Session* const player : part<MapServer>().playersOn(land))
            if (player->role->object() == id)
                found.emplace(*player);
    } else if (thing->second.type == InterMsg::InterGhost::GHOST_TYPE_MONSTER)
        found.emplace(thing->second);
    return found && found->health > 0 ? found : std::nullopt;
}

void FightServer::useSkill(Session& session, int32_t skill, int32_t, int32_t x, int32_t y,
                           uint32_t target, int32_t endX, int32_t endY)
{
    Role& role = *session.role;
    Land& land = part<MapServer>().landOf(session);
    const Ref<skilldefDB> ofHisForm = GodsServer::skillOf(role, skill);
    const Ref<skilldefDB> row = ofHisForm ? ofHisForm : role.state<Skills>().learnt(skill);
    // A dead caster isn't found, so this also keeps the dead from casting.
    const std::optional<Fighter> caster = find(land, role.object());
    HealthServer& health = part<HealthServer>();
    target = part<PetCompanionServer>().ownerOf(target);  // a pet can't be hurt, its owner can
    // The cast stands last because it has effects: it starts the cooldown and queues the blow. A
    // request that fails for lack of mana or a blocked cell must not get that far, and mana is
    // spent only once the cast has succeeded.
    if (!row || !caster || !health.hasMana(session, row->_mp_cost) || !land.grid->isOpen(x, y) ||
        !cast(land, *caster, row, target, x, y))
        return;
    health.spendMana(session, row->_mp_cost);
    // A skill that moves its caster does so at once, while its blow lands on a later tick and is
    // measured from the new cell. With a _t_range_limit of 5 he may move up to 7 cells; a farther
    // or blocked end leaves him where he is, though the skill still counts as cast.
    if (row->_t_pos_change == 1 && land.grid->isOpen(endX, endY) &&
        cellsBetween(role.x, role.y, endX, endY) <= row->_t_range_limit + lagCells)
        std::tie(role.x, role.y) = std::tie(endX, endY);
}

bool FightServer::cast(Land& land, const Fighter& caster, const Ref<skilldefDB>& skill,
                       uint32_t target, int32_t x, int32_t y)
{
    constexpr int32_t plainLook = 1;
    // Each pair of caster and skill cools down by itself. A new entry starts at 0, so the first
    // cast is never held up.
    double& readyAt = readyAt_[{caster.id, skill->_skill_id}];
    if (now_ < readyAt || !part<BuffServer>().mayAttack(caster.id))
        return false;
    readyAt = now_ + skill->_t_cd / 1000 - lagSeconds;
    const int32_t look =
        caster.player ? caster.player->role->state<GodSkillState>().worn : plainLook;
    part<MapServer>().tellWatchers(
        caster.id,
        message(Id::cNotifyUseSkill, caster.id, skill->_skill_id, x, y, target, skill->_id, look));
    // The delay is in milliseconds, so 400 lands the blow 0.4 seconds from now. A scale of 0
    // queues nothing, and hit never runs for such a cast. The pointer to the land has to stay
    // valid until the blow is due.
    if (skill->_mon_attack_scale > 0)
        blows_.push_back({now_ + skill->_delay / 1000.0, &land, caster.id, target, x, y, skill});
    return true;
}

void FightServer::hit(const Blow& blow)
{
    const std::optional<Fighter> caster = find(*blow.land, blow.caster);
    if (!caster)
        return;
    // Each victim is looked up again just before his turn, so that strike works with his present
    // health.
    for (const uint32_t id : victimsOf(blow, *caster))
        if (const std::optional<Fighter> victim = find(*blow.land, id))
            strike(blow, *caster, *victim);
    // This happens once for each blow, even if it struck nobody.
    part<BuffServer>().trigger(*blow.skill, BuffServer::OnCaster, caster->id);
}

// Returns whom the blow hits: first its target, and then monsters around the target or the caster.
std::vector<uint32_t> FightServer::victimsOf(const Blow& blow, const Fighter& caster) const
{
    const skilldefDB& skill = *blow.skill;
    // Reach is measured from where the caster stands when the blow lands, not from where he cast
    // it.
    const auto isInReach = [&](int32_t x, int32_t y) {
        return cellsBetween(caster.x, caster.y, x, y) <= skill._t_range_limit + lagCells;
    };
    std::vector<uint32_t> victims;
    int32_t x = blow.x, y = blow.y;
    if (const std::optional<Fighter> target = find(*blow.land, blow.target)) {
        // The area follows a living target to its present cell; without one, it stays at the cell
        // of the cast. A target that may not be fought is spared but still marks the centre.
        std::tie(x, y) = std::tie(target->x, target->y);
        if (mayFight(caster, *target) && isInReach(x, y))
            victims.push_back(target->id);
    }
    if (skill._t_area_shape == AroundCaster)
        std::tie(x, y) = std::tie(caster.x, caster.y);
    // A monster's blow never spreads beyond its target.
    if (skill._t_area_shape == OnTarget || !caster.player || !isInReach(x, y))
        return victims;
    // The target counts toward the limit: with a _t_target_max of 3, a struck target leaves room
    // for two monsters. Other players aren't among the land's things, so an area blow can't reach
    // them.
    for (const auto& [id, thing] : blow.land->things)
        if (std::ssize(victims) < skill._t_target_max && id != blow.target &&
            cellsBetween(x, y, thing.x, thing.y) <= BQUtil::ParseInt(skill._t_shape_param1))
            if (const std::optional<Fighter> other = find(*blow.land, id);
                other && mayFight(caster, *other))
                victims.push_back(id);
    return victims;
}

bool FightServer::mayFight(const Fighter& caster, const Fighter& other) const
{
    if (other.player && CampServer::hasPeace(*other.player->role))
        return false;
    // Between players every condition must hold, but the attack mode alone gives way when
    // FeudServer says that the caster strikes back.
    if (caster.player && other.player)
        return caster.id != other.id && !isSafe(caster) && !isSafe(other) &&
               !CampServer::areAllies(*caster.player->role, *other.player->role) &&
               (!spares(*caster.player->role, *other.player->role) ||
                FeudServer::strikesBack(*caster.player->role, other.id));
    // A monster of a camp can be struck only by players of another camp. Camp 0 belongs to nobody
    // and goes on to the last rule, which refuses only a monster against a monster.
    if (caster.player && other.monster && other.monster->camp != 0)
        return other.monster->camp != CampServer::campOf(*caster.player->role);
    return caster.player || other.player;
}

// Players in a safe area can neither be struck by other players nor strike them.
bool FightServer::isSafe(const Fighter& player) const
{
    return part<MapServer>().landOf(*player.player).grid->isSafe(player.x, player.y);
}

bool FightServer::spares(const Role& caster, const Role& other)
{
    // A mode other than these three spares nobody.
    const int32_t mode = caster.state<HudServer::Stance>().attackMode;
    return mode == AttackMode::peace ||
           (mode == AttackMode::team && TeamServer::areMates(caster, other)) ||
           (mode == AttackMode::guild &&
            caster.state<Membership>().guild == other.state<Membership>().guild);
}

// Works out the damage of one blow. Only players land critical hits, and only players dodge.
void FightServer::strike(const Blow& blow, const Fighter& caster, const Fighter& victim)
{
    constexpr int32_t criticalChance = 20, criticalPercent = 160, dodgeChance = 8;
    constexpr int32_t mostProtection = 75, godSkill = 1904, whole = 10000;
    // Accuracy lowers the chance point by point: a bonus of 3 leaves 5 percent, and 8 or more
    // leaves none. A dodged blow still goes through wound with 0 damage, so it is shown and
    // interrupts the victim's rest.
    if (victim.player && draw(1, 100) <= dodgeChance - bonusOf(caster, Bonus::Accuracy))
        return wound(*blow.land, victim, caster, 0, Dodged);
    const bool isCritical = caster.player && draw(1, 100) <= criticalChance;
    // Attack 100 against defence 100 gives 100 * 100 / 200 = 50. The lower bound of 1 prevents a
    // division by zero.
    int64_t damage =
        caster.attack * caster.attack / std::max<int64_t>(caster.attack + victim.defence, 1);
    // The factors multiply one after another, and each step drops the fraction. From 50, a scale
    // of 120 gives 60, a draw of 100 keeps 60, a critical hit gives 96, a buff of 100 keeps 96,
    // 110 dealt gives 105 and a protection of 20 leaves 84. The cap on protection lets at least a
    // quarter through.
    for (const int32_t percent :
         {blow.skill->_mon_attack_scale, draw(90, 110), isCritical ? criticalPercent : 100,
          part<BuffServer>().damagePercent(caster.id), dealtPercent(caster, victim),
          100 - std::min(bonusOf(victim, Bonus::Protection), mostProtection)})
        damage = damage * percent / 100;
    // The practice bonus is in ten-thousandths: 500 turns 84 into 88.
    if (caster.player && blow.skill->_skill_id == godSkill)
        damage += damage * GodSkillServer::damageByPractice(*caster.player->role) / whole;
    wound(*blow.land, victim, caster, std::max<int64_t>(damage, 1), isCritical ? Critical : 0);
    // The victim is a snapshot, so its health is still that from before the wound.
    if (damage < victim.health)
        part<BuffServer>().trigger(*blow.skill, BuffServer::OnVictim, victim.id);
}

int32_t FightServer::bonusOf(const Fighter& fighter, Bonus kind) const
{
    return fighter.player ? part<BonusServer>().of(*fighter.player->role, kind) : 0;
}

// These bonuses add up instead of multiplying: 10 for damage, 20 against monsters and 5 against
// bosses make 135. The lowest bit of a monster's effects marks a boss.
int32_t FightServer::dealtPercent(const Fighter& caster, const Fighter& victim) const
{
    int32_t percent = 100 + bonusOf(caster, Bonus::Damage);
    if (victim.monster)
        percent += bonusOf(caster, Bonus::DamageToMonsters);
    if (victim.monster && victim.monster->effects & 1)
        percent += bonusOf(caster, Bonus::DamageToBosses);
    return percent;
}

void FightServer::wound(Land& land, const Fighter& victim, const Fighter& attacker, int64_t damage,
                        int32_t flags)
{
    constexpr int32_t atOnce = 0;
    constexpr int64_t none = 0;  // there is no sacred or soul damage here
    // Reckoned from the snapshot, so the victim must have been looked up just before. Health stops
    // at 0, but the message carries the whole damage even when it exceeds what was left.
    const int64_t left = std::max<int64_t>(victim.health - damage, 0);
    part<MapServer>().tellAround(victim.id, message(Id::cNotifyInjury, victim.id, left, -damage,
                                                    atOnce, attacker.id, flags, none, attacker.type,
                                                    none, none, none));
    if (victim.player)
        part<HealthServer>().hurt(*victim.player, damage, attacker.name);
    if (victim.player && attacker.player)
        part<FeudServer>().noteBlow(*victim.player, *attacker.player->role, left == 0);
    if (left == 0) {
        part<BuffServer>().endAll(victim.id);
        part<MapServer>().tellAround(victim.id,
                                     message(Id::cNotifyDie, victim.id, atOnce, attacker.id));
        if (victim.player && attacker.player)
            part<CampServer>().noteFall(*attacker.player, *victim.player);
    }
    // This changes the monster's real health. It also sets the monster on its attacker or, if it
    // has died, rewards the killer.
    if (victim.monster)
        part<MonsterServer>().hurt(land, *victim.monster, damage, attacker);
}

int32_t FightServer::draw(int32_t low, int32_t high)
{
    // Both ends can be drawn, so draw(1, 100) <= 20 holds in 20 cases of 100.
    return std::uniform_int_distribution(low, high)(chance_);
}

}
