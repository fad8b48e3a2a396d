/*
 * Sends a player to a fight on a fresh line of a map and takes him home when it ends. An entry in
 * trials_ marks him as fighting: begin makes it, onKill counts down its foes, and onTick, fly or
 * onLeave ends it. They test isFighting first, because at() and extract().mapped() need an entry.
 */
#include "sandbox/tasks/story/trial_server.h"

#include "config/json_db.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/mapinfoDB.h"

namespace sandbox {

void TrialServer::onOpen()
{
    answer(Id::cReqFly, &TrialServer::fly);
}

void TrialServer::begin(Session& session, const Text& map, int32_t monsterKind, int32_t count,
                        Won won)
{
    constexpr int32_t cellsAway = 4;
    const Role& role = *session.role;
    const Whereabouts& home = role.state<Whereabouts>();
    // Home must be noted before travel, because home refers to the role's live state and isn't a
    // copy.
    trials_[role.id] = {map, home.map, home.line, role.x, role.y, count, std::move(won)};
    const Ref<mapinfoDB> row = JsonDB::Get_mapinfoDB(map);
    MapServer& maps = part<MapServer>();
    maps.travel(session, map, row->_trans_x, row->_trans_y, ++lastLine_);
    for (int32_t i = 0; i < count; ++i)
        maps.add(maps.landOf(session),
                 monsterAt(monsterKind, role.x + cellsAway, role.y + 2 * i - 1));
}

void TrialServer::onKill(Session& session, const Thing&)
{
    if (!isFighting(session))
        return;
    // The callback gets the length of the fight, and seconds restarts at 0 to time the 3 seconds
    // until goHome. A further kill makes foesLeft -1, so won isn't called again.
    if (Trial& trial = trials_.at(session.role->id); --trial.foesLeft == 0)
        trial.won(session, std::exchange(trial.seconds, 0));
}

void TrialServer::onTick(double seconds)
{
    constexpr double triumph = 3;
    for (Session* const player : server().players()) {
        if (!isFighting(*player))
            continue;
        Trial& trial = trials_.at(player->role->id);
        trial.seconds += seconds;
        // He has left the map some other way, so the trial is dropped and he isn't pulled home.
        if (player->role->state<Whereabouts>().map != trial.map)
            trials_.erase(player->role->id);
        else if (trial.foesLeft <= 0 && trial.seconds >= triumph)
            goHome(*player);
    }
}

void TrialServer::onLeave(Session& session)
{
    if (!isFighting(session))
        return;
    const Trial trial = trials_.extract(session.role->id).mapped();
    Whereabouts& where = session.role->state<Whereabouts>();
    std::tie(where.map, where.line) = std::tie(trial.homeMap, trial.homeLine);
    std::tie(session.role->x, session.role->y) = std::tie(trial.homeX, trial.homeY);
}

void TrialServer::fly(Session& session, const Text& map)
{
    if (map == "any" && isFighting(session))
        goHome(session);
}

void TrialServer::goHome(Session& session)
{
    const Trial trial = trials_.extract(session.role->id).mapped();
    part<MapServer>().travel(session, trial.homeMap, trial.homeX, trial.homeY, trial.homeLine);
}

}
