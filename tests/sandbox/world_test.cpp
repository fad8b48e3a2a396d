#include "engine/scene/scene.h"
#include "sandbox/world.h"
#include "sandbox/world/guest.h"
#include "sandbox/world_keeper.h"
#include "tests/kit/screen.h"

namespace {

struct KeptWorld : Screen {
    sandbox::World world;
    const Ref<Node> game = Node::create("the first player's game");
    std::optional<sandbox::Guest> other{
        std::in_place, *world.game,
        sandbox::Role{.account = "guest", .name = "阿青", .job = 101, .gender = 201}};

    KeptWorld()
    {
        world.game->node()->add<sandbox::WorldKeeper>();
        frames(2);
    }
    void leave()
    {
        App::quit();
        frames(2);
    }
    bool isOver()
    {
        return until([&] { return !world.game; }, 2);
    }
};

TEST_F(KeptWorld, LivesUntilTheLastPlayerHasLeft)
{
    leave();
    EXPECT_FALSE(game);
    EXPECT_FALSE(isOver());
    other.reset();
    EXPECT_TRUE(isOver());
}

TEST_F(KeptWorld, EndsForAllWhenItIsQuitOnceMore)
{
    leave();
    leave();
    EXPECT_TRUE(isOver());
}

}
