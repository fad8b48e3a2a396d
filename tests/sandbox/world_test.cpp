#include "assets/cache/package_only.h"
#include "engine/scene/scene.h"
#include "sandbox/tour/held_clock.h"
#include "sandbox/world.h"
#include "sandbox/world/guest.h"
#include "sandbox/world_keeper.h"

#include <gtest/gtest.h>

namespace {

struct KeptWorld : testing::Test {
    sandbox::HeldClock clock;
    std::optional<sandbox::World> world;
    Ref<Node> game;  // the first player's
    std::optional<sandbox::Guest> other;

    KeptWorld()
    {
        usePackageOnly();
        usePackagedTables();
        world.emplace();
        world->game->node()->add<sandbox::WorldKeeper>();
        game = Node::create("UI");
        other.emplace(*world->game,
                      sandbox::Role{.account = "guest", .name = "阿青", .job = 101, .gender = 201});
        pass(0.1);
    }
    static void pass(double seconds)
    {
        for (; seconds > 0; seconds -= 0.02)
            sandbox::HeldClock::step();
    }
    void leave() const
    {
        App::quit();
        pass(2);
        EXPECT_FALSE(game);
    }
};

TEST_F(KeptWorld, LivesUntilTheLastPlayerHasLeft)
{
    leave();
    EXPECT_TRUE(world->game);
    other.reset();
    pass(1);
    EXPECT_FALSE(world->game);
}

TEST_F(KeptWorld, EndsForAllWhenItIsQuitOnceMore)
{
    leave();
    leave();
    EXPECT_FALSE(world->game);
}

}
