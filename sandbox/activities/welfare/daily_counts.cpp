/*
 * Resets the daily part of many servers' role states in one pass. A state that holds nothing
 * lasting is replaced or cleared as a whole, while in the others single fields are reset, so that
 * progress kept beside them survives. A new daily counter in one of the partly reset states has to
 * be added here by hand.
 */
#include "sandbox/activities/welfare/daily_counts.h"

#include "sandbox/activities/cornucopia/cornucopia_server.h"
#include "sandbox/activities/daily/daily_server.h"
#include "sandbox/activities/treasure_hunt/treasure_hunt_server.h"
#include "sandbox/activities/turntable/diamond_turntable_server.h"
#include "sandbox/bosses/boss_copy_server.h"
#include "sandbox/bosses/boss_server.h"
#include "sandbox/dungeons/dream_server.h"
#include "sandbox/dungeons/floor_server.h"
#include "sandbox/dungeons/materials_server.h"
#include "sandbox/dungeons/story_copies/story_copy_server.h"
#include "sandbox/dungeons/team/team_copy_server.h"
#include "sandbox/economy/shop_server.h"
#include "sandbox/growth/pets/slave_mine_server.h"
#include "sandbox/pvp/arena/arena_server.h"
#include "sandbox/pvp/worship/worship_server.h"
#include "sandbox/tasks/border_fight/border_server.h"
#include "sandbox/tasks/story/storyline_server.h"

namespace sandbox {

// Takes the sweeps from a fresh Climb, so the daily allowance is defined in one place, its default
// value. Other fields of the climb stay.
static void renew(FloorServer::Climb& climb)
{
    climb.today = 0;
    climb.sweeps = FloorServer::Climb().sweeps;
}

void renewDailyCounts(Session& session)
{
    // The role is const, yet state() hands out references that can be changed.
    const Role& role = *session.role;
    for (auto& [type, climb] : role.state<FloorServer::Climbs>())
        renew(climb);
    // The dream's state is passed as a Climb and follows the same rule.
    renew(role.state<DreamServer::Dream>());
    role.state<MaterialsServer::Entries>().clear();
    role.state<BossCopyServer::Fights>() = {};
    role.state<BossServer::Hunter>().fatigue.clear();
    role.state<WorshipServer::Devotions>() = {};
    role.state<BorderServer::Board>().done = 0;
    role.state<DailyServer::Day>() = {};
    role.state<SlaveMineServer::Today>() = {};
    role.state<ShopServer::Purchases>() = {};
    role.state<CornucopiaServer::Bowl>() = {};
    role.state<DiamondTurntableServer::Play>() = {};
    // Only the free draw comes back; the rest of each hunt stays.
    for (auto& [type, hunt] : role.state<TreasureHuntServer::Hunts>().byType)
        hunt.hadFreeDraw = false;
    for (auto& [id, copy] : role.state<StoryCopyServer::Copies>())
        copy.entries = 0;

    auto& team = role.state<TeamCopyServer::Record>();
    team.entered.clear();
    // As with the sweeps, the default of a fresh record is the daily allowance.
    team.assists = TeamCopyServer::Record().assists;

    auto& arena = role.state<ArenaServer::Record>();
    arena.used = 0;
    arena.hasClaimed = false;

    // The three counters and the meals belong to one day; the other story progress must not be
    // touched.
    auto& story = role.state<StorylineServer::Progress>();
    story.spent = story.bought = story.fromMeals = 0;
    story.mealsEaten.clear();
}

}
