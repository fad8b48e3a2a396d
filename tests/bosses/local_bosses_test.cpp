#include "sandbox/bosses/boss_target_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tests/kit/playing.h"

namespace {

// The veteran slays bosses at a blow.
struct LocalBosses : Playing {
    void travel(const Text& map)
    {
        part<sandbox::MapServer>().travel(session(), map, 24, 24);
        pass(1);
    }
    void slay(int32_t boss) { server->tellKill(session(), sandbox::monsterAt(boss, 24, 24)); }
};

TEST_F(LocalBosses, CountForTargetsWhereTheyLive)
{
    constexpr int32_t champion = 2521, champions = 202, personal = 2571, personalBosses = 102;
    auto& kills = session().role->state<sandbox::BossTargetServer::Privilege>().kills;
    kills.clear();
    slay(champion);
    slay(personal);  // who lives nowhere
    EXPECT_EQ(std::pair(kills[champions], kills[personalBosses]), std::pair(0, 1));
    travel("leitai1");
    slay(champion);
    EXPECT_EQ(kills[champions], 1);
}

}
