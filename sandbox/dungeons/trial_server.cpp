/*
 * Runs timed fights: a countdown, then the monsters, then victory once enough are slain or defeat
 * when time is up. begin brings a party into the map and gives its members one shared Fight, kept
 * in fights_ under each role's id. onTick moves the clocks through advance, onKill counts the
 * slain, and onLeave lets a trial settle a fight that is broken off. The outcome goes to the
 * trial's won or lost callback, once for each fighter still inside.
 */
#include "sandbox/dungeons/trial_server.h"

#include "config/json_db.h"
#include "messages/FuBenDisplayInfo.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/mondefDB.h"

#include <fmt/format.h>

namespace sandbox {

void TrialServer::begin(Session& session, Trial trial)
{
    begin(Party{&session}, std::move(trial));
}

void TrialServer::begin(const Party& party, Trial trial)
{
    // The clock starts below zero, so the countdown is the time until it reaches 0.
    const auto fight = std::make_shared<Fight>(std::move(trial), 0, -prelude);
    int32_t line = 0;
    for (Session* const fighter : party) {
        if (!part<DungeonServer>().enter(*fighter, fight->trial.map, line))
            continue;
        // The first who gets in settles the line, and the rest are sent to the same one. Otherwise
        // the party could be split up.
        line = fighter->role->state<Whereabouts>().line;
        prepare(*fighter, fight);
    }
}

void TrialServer::goOn(Session& session, Trial trial)
{
    prepare(session, std::make_shared<Fight>(std::move(trial), 0, -prelude));
}

void TrialServer::prepare(Session& session, const std::shared_ptr<Fight>& fight)
{
    tellProgress(session, fight->trial, 0);
    DungeonServer::countDown(session, prelude);
    fights_[session.role->id] = fight;
    part<DungeonServer>().hold(session);
}

// The player may have gone on to another dungeon, whose monsters don't count for this fight.
bool TrialServer::isFighting(const Session& session) const
{
    const auto fight = fights_.find(session.role->id);
    return fight != fights_.end() &&
           part<DungeonServer>().isInside(session, fight->second->trial.map);
}

// Moves the clock to its end, so that the next tick finishes the fight for the whole party. The
// player must have an entry in fights_, or at throws.
void TrialServer::lose(Session& session)
{
    Fight& fight = *fights_.at(session.role->id);
    fight.seconds = fight.trial.seconds;
}

void TrialServer::tellProgress(Session& session, const Trial& trial, int32_t slain)
{
    if (trial.progress)
        return trial.progress(session, slain);
    const Text& foe = JsonDB::Get_mondefDB(trial.monsterKind)->_name;
    const List aims{
        DungeonServer::aim(trial.title, fmt::format("击败{} {}/{}", foe, slain, trial.count))};
    if (trial.award > 0)
        aims.add(DungeonServer::rewards("通关奖励", trial.award));
    DungeonServer::tellAims(session, aims);
}

void TrialServer::sendMonsters(Session& session, Fight& fight)
{
    constexpr int32_t cellsAway = 4;
    MapServer& maps = part<MapServer>();
    const Role& role = *session.role;
    for (int32_t i = 0; i < fight.trial.count; ++i) {
        // The monsters stand in a column 4 cells to the side: three of them get y offsets of -1, 1
        // and 3.
        Thing monster = monsterAt(fight.trial.monsterKind, role.x + cellsAway, role.y + 2 * i - 1);
        monster.staysDead = true;
        fight.monsters.push_back(maps.add(maps.landOf(session), monster).id);
    }
}

// Removes the monsters. Otherwise they would go on attacking players who read that they have lost.
void TrialServer::callOffMonsters(Session& session, const Fight& fight)
{
    MapServer& maps = part<MapServer>();
    Land& land = maps.landOf(session);
    // Slain monsters may be gone from the land already.
    for (const uint32_t monster : fight.monsters)
        if (land.things.contains(monster))
            maps.remove(land, monster);
}

TrialServer::Party TrialServer::partyOf(const std::shared_ptr<Fight>& fight) const
{
    Party party = server().players();
    std::erase_if(party, [&](const Session* player) {
        // Compares the shared Fight itself, since two parties can fight in maps of the same name.
        // isFighting goes first, so at finds an entry.
        return !isFighting(*player) || fights_.at(player->role->id) != fight;
    });
    return party;
}

void TrialServer::onLeave(Session& session)
{
    // A finished fight has no entry any more, so leaving after the result doesn't count as
    // breaking off. The callback comes before the erase, while the trial surely exists.
    if (isFighting(session))
        if (const Trial& trial = fights_.at(session.role->id)->trial; trial.brokenOff)
            trial.brokenOff(session);
    fights_.erase(session.role->id);
}

void TrialServer::onKill(Session& session, const Thing&)
{
    if (!isFighting(session))
        return;
    const std::shared_ptr<Fight> fight = fights_.at(session.role->id);
    ++fight->slain;
    for (Session* const fighter : partyOf(fight))
        tellProgress(*fighter, fight->trial, fight->slain);
}

void TrialServer::onTick(double seconds)
{
    // Gathered first because advance erases from fights_. The shared pointers also keep each Fight
    // alive after its last entry is gone.
    std::vector<std::shared_ptr<Fight>> fights;
    for (const Session* const player : server().players()) {
        const auto found = fights_.find(player->role->id);
        if (found == fights_.end())
            continue;
        if (!isFighting(*player))
            fights_.erase(found);
        else if (std::ranges::count(fights, found->second) == 0)
            fights.push_back(found->second);
    }
    for (const std::shared_ptr<Fight>& fight : fights)
        advance(*fight, partyOf(fight), seconds);
}

void TrialServer::advance(Fight& fight, const Party& party, double seconds)
{
    const bool isYetToBegin = fight.seconds < 0;
    fight.seconds += seconds;
    if (isYetToBegin && fight.seconds >= 0) {
        sendMonsters(*party.front(), fight);
        for (Session* const fighter : party)
            DungeonServer::tellTime(*fighter, fight.trial.seconds);
        return;
    }
    // Tested before the time, so a last kill just as time runs out still wins.
    const bool isWon = fight.slain >= fight.trial.count;
    if (!isWon && fight.seconds < fight.trial.seconds)
        return;
    if (!isWon)
        callOffMonsters(*party.front(), fight);
    // All entries go before any callback runs, so a callback can start the next fight without
    // losing it here.
    for (Session* const fighter : party)
        fights_.erase(fighter->role->id);
    for (Session* const fighter : party)
        isWon ? fight.trial.won(*fighter, fight.seconds) : fight.trial.lost(*fighter);
}

}
