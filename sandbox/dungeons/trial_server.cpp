#include "sandbox/dungeons/trial_server.h"

#include "config/json_db.h"
#include "messages/FuBenDisplayInfo.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/mondefDB.h"

#include <fmt/format.h>

namespace sandbox {

static constexpr int32_t prelude = 3;  // seconds

void TrialServer::begin(Session& session, Trial trial)
{
    part<DungeonServer>().enter(session, trial.map);
    goOn(session, std::move(trial));
}

void TrialServer::goOn(Session& session, Trial trial)
{
    tellProgress(session, trial, 0);
    DungeonServer::countDown(session, prelude);
    fights_[session.role->id] = {std::move(trial), 0, -prelude};
}

bool TrialServer::isFighting(const Session& session) const
{
    return fights_.contains(session.role->id) && part<DungeonServer>().isInside(session);
}

void TrialServer::lose(Session& session)
{
    Fight& fight = fights_.at(session.role->id);
    fight.seconds = fight.trial.seconds;
}

void TrialServer::tellProgress(Session& session, const Trial& trial, int32_t slain)
{
    if (trial.progress)
        return trial.progress(session, slain);
    const Text& foe = JsonDB::Get_mondefDB(trial.monsterKind)->_name;
    DungeonServer::tellAims(
        session,
        {DungeonServer::aim(trial.title, fmt::format("击败{} {}/{}", foe, slain, trial.count)),
         DungeonServer::rewards("通关奖励", trial.award)});
}

void TrialServer::sendMonsters(Session& session, const Trial& trial)
{
    constexpr int32_t cellsAway = 4;
    MapServer& maps = part<MapServer>();
    const Role& role = *session.role;
    for (int32_t i = 0; i < trial.count; ++i) {
        Thing monster = monsterAt(trial.monsterKind, role.x + cellsAway, role.y + 2 * i - 1);
        monster.staysDead = true;
        maps.add(maps.landOf(session), monster);
    }
}

void TrialServer::onKill(Session& session, const Thing&)
{
    if (!isFighting(session))
        return;
    Fight& fight = fights_.at(session.role->id);
    tellProgress(session, fight.trial, ++fight.slain);
}

void TrialServer::onTick(double seconds)
{
    for (Session* const player : server().players()) {
        const auto found = fights_.find(player->role->id);
        if (found == fights_.end())
            continue;
        Fight& fight = found->second;
        const bool isYetToBegin = fight.seconds < 0;
        fight.seconds += seconds;
        if (!isFighting(*player))
            fights_.erase(found);
        else if (isYetToBegin && fight.seconds >= 0) {
            sendMonsters(*player, fight.trial);
            DungeonServer::tellTime(*player, fight.trial.seconds);
        } else if (fight.slain >= fight.trial.count) {
            const Fight won = fights_.extract(found).mapped();
            won.trial.won(*player, won.seconds);
        } else if (fight.seconds >= fight.trial.seconds) {
            const Fight lost = fights_.extract(found).mapped();
            lost.trial.lost(*player);
        }
    }
}

}
