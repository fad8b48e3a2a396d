#include "assets/cache/package_only.h"
#include "core/global.h"
#include "engine/scene/scene.h"
#include "net/inter_client.h"
#include "net/socket/bq_socket.h"
#include "sandbox/tour/held_clock.h"
#include "sandbox/visitor.h"
#include "sandbox/world.h"
#include "sandbox/world_keeper.h"

#include <gtest/gtest.h>

#include <unistd.h>

using sandbox::World;

namespace {

// The world of a player who is in the game himself.
struct KeptWorld : testing::Test {
    sandbox::HeldClock clock;
    std::optional<World> world;
    Ref<Node> game;  // the host's

    KeptWorld()
    {
        usePackageOnly();
        usePackagedTables();
        begin();
    }
    void begin()
    {
        world.reset();
        world.emplace();
        world->game->node()->add<sandbox::WorldKeeper>();
        game = Node::create("UI");
        const auto socket = game->add<BQSocket>();
        Global::mInterClient = game->add<InterClient>();
        Global::mInterClient->SetSocket(socket);
        socket->OnStartConnect_Click("127.0.0.1", world->game->port());
        pass(0.5);
        ASSERT_TRUE(socket->Connected());
    }
    static void pass(double seconds)
    {
        for (; seconds > 0; seconds -= 0.1)
            sandbox::HeldClock::step(0.1);
    }
    void leave() const
    {
        App::quit();
        pass(0.5);
        EXPECT_FALSE(game);
    }
    bool lives() const { return bool(world->game); }
};

// Goes from server to server as a client does: he hangs up first, and has no line for a while.
struct Wanderer {
    std::vector<Ref<sandbox::GameServer>> way;
    std::unique_ptr<TcpSocket> line = nullptr;

    void goOn()
    {
        line.reset();
        KeptWorld::pass(3);
        if (way.empty() || !way.front())
            return;
        line = std::make_unique<TcpSocket>("127.0.0.1", way.front()->port());
        way.erase(way.begin());
        KeptWorld::pass(3);
    }
};

TEST_F(KeptWorld, LivesUntilTheLastHasLeftInWhateverOrderTheyComeAndGo)
{
    enum Player { Host, First, Second };
    std::vector order{Host, First, First, Second, Second};
    do {
        begin();
        Wanderer first{{world->game, world->sharedGame}}, second{{world->sharedGame, world->game}};
        first.goOn();
        second.goOn();
        for (const Player next : order) {
            SCOPED_TRACE(testing::PrintToString(order));
            const bool hadGuests = first.line || second.line;
            next == Host ? leave() : (next == First ? first : second).goOn();
            ASSERT_TRUE(lives() || !(game || hadGuests));
        }
        pass(11);
        ASSERT_FALSE(lives());
    } while (std::ranges::next_permutation(order).found);
}

TEST_F(KeptWorld, WaitsForAGuestWhoChoosesACharacter)
{
    const Ref<Node> program = Node::create("Guest's program");
    keepOnReload(program);
    program->add<sandbox::Visitor>()->port = world->game->port();
    pass(2);
    leave();
    pass(60);
    EXPECT_TRUE(lives());
    destroyNow(program);
    pass(11);
    EXPECT_FALSE(lives());
}

TEST_F(KeptWorld, EndsWithAHostWhoIsAlone)
{
    pass(11);
    leave();
    EXPECT_FALSE(lives());
}

TEST_F(KeptWorld, EndsForAllWhenItIsQuitOnceMore)
{
    const TcpSocket guest("127.0.0.1", world->game->port());
    pass(1);
    leave();
    EXPECT_TRUE(lives());
    leave();
    EXPECT_FALSE(lives());
}

// Below the ports that the system gives out.
int freePorts()
{
    for (int port = 20'000 + getpid() % 4'000 * 3;; port += 3)
        try {
            for (const int place : {0, 1, 2})
                TcpListener("127.0.0.1", port + place);
            return port;
        } catch (const Fault&) {
        }
}

TEST(WorldPorts, AreThoseOfTheLastWorldWhereverTheyAreFree)
{
    const int port = freePorts();
    const auto portsOf = [](const World& world) {
        return std::pair(world.game->port(), world.sharedGame->port());
    };
    std::optional<World> world;
    const auto begin = [&] {
        world.reset();
        App::step(0);
        world.emplace(port);
    };
    begin();
    EXPECT_EQ(portsOf(*world), std::pair(port + 1, port + 2));

    const TcpSocket guest("127.0.0.1", port + 1);
    world->game->serve();
    ASSERT_EQ(world->game->sessions.size(), 1);
    begin();  // the system doesn't forget the guest's line at once
    EXPECT_EQ(portsOf(*world), std::pair(port + 1, port + 2));

    world.reset();
    App::step(0);
    const TcpListener stranger("127.0.0.1", port + 1);
    begin();
    EXPECT_NE(world->game->port(), port + 1);
    EXPECT_EQ(world->sharedGame->port(), port + 2);
}

}
