#include "messages/CommonSpace.h"
#include "sandbox/dungeons/trial_server.h"
#include "tests/kit/playing.h"
#include "world/map/current_map.h"

namespace {

using sandbox::DungeonServer;

struct LocalDungeons : Playing {
    DungeonServer& dungeons = part<DungeonServer>();
};

TEST_F(LocalDungeons, BringHomeWhoHasGoneFromOneToTheNextAndStays)
{
    dungeons.enter(session(), "trial");
    frames(10);
    dungeons.enter(session(), "legend", 1);
    frames(10);
    EXPECT_EQ(world::mapId(), "legend");
    DungeonServer::tellAims(session(), {"击败守卫 0/3"});
    frames();
    EXPECT_EQ(read("main_lbl"), "击败守卫 0/3");

    dungeons.tellResult(session(), {.outcome = DungeonServer::Result::Won, .seconds = 600});
    pass(3);
    EXPECT_TRUE(dungeons.isInside(session()));
    dungeons.tellResult(session(), {.outcome = DungeonServer::Result::ChallengeOver, .seconds = 1});
    EXPECT_TRUE(until([] { return world::mapId() == "village"; }, 5));
    EXPECT_FALSE(dungeons.isInside(session()));
    EXPECT_EQ(session().role->x, 30);
}

TEST_F(LocalDungeons, AreLostWhenTheTimeIsUp)
{
    int32_t lost = 0;
    const auto ignore = [](auto&&...) {};
    part<sandbox::TrialServer>().begin(session(), {.map = "trial",
                                                   .monsterKind = 2005,
                                                   .count = 1,
                                                   .seconds = 5,
                                                   .progress = ignore,
                                                   .won = ignore,
                                                   .lost = [&](sandbox::Session&) { ++lost; }});
    pass(7);
    EXPECT_EQ(lost, 0) << "the count-down before the fight takes no time from it";
    pass(10);
    EXPECT_EQ(lost, 1);
}

}
