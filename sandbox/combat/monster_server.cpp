/*
 * Moves every monster on the visited lands between three states: idle, in pursuit of a foe, or
 * fallen. Seeing a player or being hurt starts a pursuit, stored by the monster's id; each tick
 * then lets it leap clear, strike or walk closer. It ends when no foe is left within bounds or
 * when the monster dies. A fallen monster is kept as a copy that waits out its absence and is then
 * put back into its land. Its strikes go out through FightServer::cast, and damage comes back
 * through hurt.
 */
#include "sandbox/combat/monster_server.h"

#include "config/json_db.h"
#include "core/text/parse.h"
#include "protocol/records/ghost.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/combat/buff_server.h"
#include "sandbox/combat/fight_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/combat/skill_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "sandbox/world/walking.h"
#include "tables/jobskilldefDB.h"
#include "tables/mondefDB.h"
#include "tables/mongenDB.h"
#include "tables/skilldefDB.h"
#include "world/map/tools_dir_helper.h"

namespace sandbox {

// The first spawn row for this kind decides. Only without one do the defaults for bosses and other
// monsters apply.
static double absenceOf(const Thing& monster)
{
    for (const auto& spawn : JsonDB::mongenDBDict)
        if (spawn.value->_mon_def_id == monster.kind)
            return spawn.value->_time;
    return monster.effects & 1 ? MonsterServer::bossReturnSeconds : MonsterServer::returnSeconds;
}

// Returns the monster's skills. It uses the first one that is ready.
static std::vector<int32_t> skillsOf(const Thing& monster)
{
    constexpr int32_t plainBlow = 600;
    // The order is the preference, so the plain attack comes last and serves while the others cool
    // down or don't reach.
    if (const Ref<jobskilldefDB> job = JsonDB::jobskilldefDBDict.get(monster.job))
        return {job->_skill1, job->_skill2, job->_attack1};
    return {BQUtil::ParseInt(JsonDB::Get_mondefDB(monster.kind)->_skill_type), plainBlow};
}

// Returns a free cell at this distance from the foe, as straight behind the monster as the ground
// allows. If there is none, the monster keeps its own cell.
static std::pair<int32_t, int32_t> cellClearOf(const Fighter& foe, const Land& land,
                                               const Thing& monster, int32_t cells)
{
    const int32_t away = ToolsDirHelper::Diff2Dir(monster.x - foe.x, monster.y - foe.y);
    // Straight away is tried first, then ever wider turns to either side.
    for (const int32_t turn : {0, 1, -1, 2, -2}) {
        const int32_t dir = ToolsDirHelper::NextDir(away, turn);
        int32_t x = monster.x, y = monster.y;
        // Steps at least once and stops at the wanted distance or at the first cell that isn't
        // free. From 1 cell away with 3 wanted, two free steps are enough; a blocked cell rejects
        // the whole direction.
        do {
            x = ToolsDirHelper::NextX(x, dir);
            y = ToolsDirHelper::NextY(y, dir);
        } while (land.isFree(x, y) && cellsBetween(x, y, foe.x, foe.y) < cells);
        if (land.isFree(x, y))
            return {x, y};
    }
    return {monster.x, monster.y};
}

void MonsterServer::onTick(double seconds)
{
    for (Land* const land : part<MapServer>().visitedLands()) {
        const std::vector<Session*> players = part<MapServer>().playersOn(*land);
        for (auto& [id, thing] : land->things) {
            // A corpse stays among the things for a while and must not act.
            if (thing.type != InterMsg::InterGhost::GHOST_TYPE_MONSTER || thing.health <= 0)
                continue;
            const auto found = pursuits_.find(id);
            if (found == pursuits_.end()) {
                watch(thing, players);
                continue;
            }
            Pursuit& pursuit = found->second;
            pursuit.leapReady -= seconds;
            // Leaping isn't bound to the wait between actions, so a monster can get clear even
            // while it pauses after a blow.
            keepClear(*land, thing, pursuit);
            // This has to be the last use of the pursuit, since pursue may give up and erase it.
            if ((pursuit.wait -= seconds) <= 0)
                pursue(*land, thing, pursuit);
        }
    }
    // Done after the loop because it adds and removes things, which would disturb the walk over
    // them. It also counts for lands that nobody visits at the moment.
    std::erase_if(fallen_, [&](Fallen& fallen) { return awaitReturn(fallen, seconds); });
}

void MonsterServer::hurt(Land& land, Thing& monster, int64_t damage, const Fighter& attacker)
{
    constexpr double shock = 0.4;
    monster.health = std::max<int64_t>(monster.health - damage, 0);
    monster.isBusy = monster.health > 0;
    if (monster.health > 0) {
        // A pursuit under way is left as it is, so a second attacker doesn't draw the monster off.
        // He is only noted as the next foe, replacing whoever was noted before.
        Pursuit& pursuit = pursuits_.try_emplace(monster.id, attacker.id, shock).first->second;
        if (pursuit.foe != attacker.id)
            pursuit.next = attacker.id;
        return;
    }
    pursuits_.erase(monster.id);
    // A copy is stored because the original leaves the land along with the corpse.
    fallen_.push_back({&land, monster, absenceOf(monster)});
    // Only the one who lands the last blow is rewarded: 200 experience with a bonus of 15 gives
    // 230.
    if (attacker.player) {
        const int64_t plain = JsonDB::Get_mondefDB(monster.kind)->_exp;
        const int32_t more = part<BonusServer>().of(*attacker.player->role, Bonus::Experience);
        give(*attacker.player, ItemType::experience, plain * (100 + more) / 100);
        server().tellKill(*attacker.player, monster);
    }
}

double MonsterServer::secondsToReturn(const Text& map, int32_t kind) const
{
    for (const Fallen& fallen : fallen_)
        if (fallen.land->map == map && fallen.monster.kind == kind)
            return fallen.absence - fallen.seconds;
    // Also the answer when no such monster has fallen.
    return 0;
}

std::vector<Thing*> MonsterServer::huntersOf(Land& land, uint32_t prey) const
{
    std::vector<Thing*> hunters;
    // Pursuits of all lands share one map, so those whose monster isn't in this land are left out.
    // The pointers lead into the land's things and hold only as long as those entries stay.
    for (const auto& [id, pursuit] : pursuits_)
        if (const auto monster = land.things.find(id);
            pursuit.foe == prey && monster != land.things.end() && monster->second.health > 0)
            hunters.push_back(&monster->second);
    return hunters;
}

void MonsterServer::bringBack(const Text& map, int32_t kind)
{
    // The return itself happens on the next tick, in awaitReturn.
    for (Fallen& fallen : fallen_)
        if (fallen.land->map == map && fallen.monster.kind == kind)
            fallen.seconds = fallen.absence;
}

// Lets the monster pursue a player who comes into its sight. He must be near its home, or it would
// chase him and give up again and again.
void MonsterServer::watch(Thing& monster, const std::vector<Session*>& players)
{
    // A sight of 0 makes a monster that never attacks first. Otherwise the first suitable player
    // in the list is taken, not the nearest.
    const int32_t sight = JsonDB::Get_mondefDB(monster.kind)->_cooleye;
    for (const Session* const player : players)
        if (const Role& role = *player->role;
            sight > 0 && cellsBetween(role.x, role.y, monster.x, monster.y) <= sight &&
            cellsBetween(role.x, role.y, monster.homeX, monster.homeY) <= pursuitCells &&
            !HealthServer::isDead(role)) {
            pursuits_[monster.id] = {role.object()};
            monster.isBusy = true;
            return;
        }
}

// Chases and strikes the foe. If the foe has fallen or gone too far, the next one who has hurt the
// monster takes his place.
void MonsterServer::pursue(Land& land, Thing& monster, Pursuit& pursuit)
{
    constexpr double blowPause = 1.6, glance = 0.2;
    const std::optional<Fighter> foe = part<FightServer>().find(land, pursuit.foe);
    // What counts is the foe's distance from the monster's home, not from the monster, so it can't
    // be lured away step by step.
    if (!foe || cellsBetween(foe->x, foe->y, monster.homeX, monster.homeY) > pursuitCells) {
        // The next foe is checked by the same rule on the following tick. With none, giveUp erases
        // the pursuit, and the reference must not be touched afterwards.
        pursuit.foe = std::exchange(pursuit.next, 0);
        return pursuit.foe == 0 ? giveUp(monster) : void();
    }
    // After a blow it rests for 1.6 seconds. If no skill could be used it walks, and if it can't
    // move it looks again after 0.2 seconds.
    if (strike(land, monster, *foe))
        pursuit.wait = blowPause;
    else if (!isRooted(monster) && part<BuffServer>().mayMove(monster.id))
        pursuit.wait =
            std::max(walkToward(part<MapServer>(), land, monster, foe->x, foe->y), glance);
    else
        pursuit.wait = glance;
}

// Lets the monster leap back from a foe who has come too near, since he would stand inside a large
// one.
void MonsterServer::keepClear(Land& land, Thing& monster, Pursuit& pursuit)
{
    constexpr double pause = 2;
    constexpr int32_t leap = 1;
    const std::optional<Fighter> foe = part<FightServer>().find(land, pursuit.foe);
    const int32_t girth = girthOf(monster);
    // The monster's girth is the least distance it tolerates.
    if (!foe || pursuit.leapReady > 0 || Fighter(monster).cellsTo(*foe) >= girth ||
        isRooted(monster) || !part<BuffServer>().mayMove(monster.id))
        return;
    // The pause begins even if no free cell is found and the monster stays put; otherwise it would
    // search again on every tick.
    pursuit.leapReady = pause;
    std::tie(monster.x, monster.y) = cellClearOf(*foe, land, monster, girth);
    part<MapServer>().tellWatchers(monster.id, message(Id::cNotifyForceMove, monster.id, monster.x,
                                                       monster.y, monster.dir, leap));
}

bool MonsterServer::strike(Land& land, Thing& monster, const Fighter& foe)
{
    const Fighter self(monster);
    for (const int32_t skill : skillsOf(monster))
        if (const Ref<skilldefDB> row = Skills::rowOf(skill);
            row && self.cellsTo(foe) <= row->_t_range_limit &&
            part<FightServer>().cast(land, self, row, foe.id, foe.x, foe.y))
            return true;
    return false;
}

// Heals the monster and lets it stroll home.
void MonsterServer::giveUp(Thing& monster)
{
    constexpr int64_t mana = 0;
    constexpr int32_t flag = 0;
    pursuits_.erase(monster.id);
    monster.isBusy = false;
    monster.health = monster.fullHealth;
    part<MapServer>().tellWatchers(
        monster.id, message(Id::cNotifyHPMPChange, monster.id, monster.health, mana, flag));
}

// Returns true when the entry is finished and can be dropped from the list.
bool MonsterServer::awaitReturn(Fallen& fallen, double seconds)
{
    Thing& monster = fallen.monster;
    fallen.seconds += seconds;
    // The land is asked first because this runs on every tick, but the corpse can be removed only
    // once.
    if (fallen.seconds >= corpseSeconds && fallen.land->things.contains(monster.id))
        part<MapServer>().remove(*fallen.land, monster.id);
    if (monster.staysDead)
        return fallen.seconds >= corpseSeconds;
    if (fallen.seconds < fallen.absence)
        return false;
    // The copy still holds the cell where the monster died, so it is first put back home.
    monster.x = monster.homeX;
    monster.y = monster.homeY;
    std::tie(monster.x, monster.y) =
        roomFor(*fallen.land, monster, part<MapServer>().playersOn(*fallen.land));
    monster.health = monster.fullHealth;
    // Stored under its old id, so it replaces a corpse that is still lying there.
    fallen.land->things[monster.id] = monster;
    return true;
}

}
