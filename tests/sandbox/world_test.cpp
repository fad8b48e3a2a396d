#include "assets/cache/package_only.h"
#include "core/global.h"
#include "engine/platform/other_accounts.h"
#include "engine/scene/scene.h"
#include "net/inter_client.h"
#include "net/socket/bq_socket.h"
#include "sandbox/players_world.h"
#include "sandbox/tour/held_clock.h"
#include "sandbox/world_keeper.h"

#include <gmock/gmock.h>

#include <sys/fsuid.h>
#include <unistd.h>

using sandbox::World;

namespace {

// Below the ports that the system gives out: for four worlds side by side.
int freePorts()
{
    for (int port = 20'000 + getpid() % 1'000 * 12;; port += 12)
        try {
            for (int place = 0; place < 12; ++place)
                TcpListener("127.0.0.1", port + place);
            return port;
        } catch (const Fault&) {
        }
}

// The world of a player who is in the game himself.
struct KeptWorld : testing::Test {
    sandbox::HeldClock clock;
    const int webPort = freePorts();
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
        pass(0.1);  // or the last one would still hold the ports
        world.emplace(webPort);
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
    program->add<sandbox::PlayersWorld>()->lookFrom(webPort);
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

TEST_F(KeptWorld, EndsForAllOnlyWhenItIsQuitOnceMoreByWhoKnowsOfThem)
{
    const TcpSocket guest("127.0.0.1", world->game->port());
    pass(1);
    App::quit();
    App::quit();
    pass(0.5);
    leave();
    EXPECT_TRUE(lives());
    pass(1);
    leave();
    EXPECT_FALSE(lives());
}

TEST(WorldPorts, AreThreeInARowOrNone)
{
    const int port = freePorts();
    std::optional<World> world;
    const auto begin = [&] {
        world.reset();
        App::step(0);
        world.emplace(port);
    };
    begin();
    EXPECT_EQ(world->game->port(), port + 1);
    EXPECT_EQ(world->sharedGame->port(), port + 2);

    const TcpSocket guest("127.0.0.1", port + 1);
    world->game->serve();
    ASSERT_EQ(world->game->sessions.size(), 1);
    begin();  // the system doesn't forget the guest's line at once

    world.reset();
    App::step(0);
    const TcpListener stranger("127.0.0.1", port + 2);
    EXPECT_THROW(begin(), Fault);
    EXPECT_FALSE(findNode("LocalWorld"));
}

// Programs on one machine, whose first world could be at `port`.
struct WorldsOfAccounts : testing::Test {
    sandbox::HeldClock clock;
    const int port = freePorts();
    const Device::Setup before = Device::setup();

    WorldsOfAccounts()
    {
        usePackageOnly();
        usePackagedTables();
    }
    ~WorldsOfAccounts() override { Device::setup() = before; }

    struct Program {
        Ref<Node> node = Node::create("Program");
        explicit Program(int port) { node->add<sandbox::PlayersWorld>()->lookFrom(port); }
        Program(const Program&) = delete;
        ~Program() { destroyNow(node); }
    };
    // Where the programs' games go.
    static int place()
    {
        const Text& initUrl = Device::setup().channel.initUrl;
        int place = 0;
        EXPECT_EQ(std::sscanf(initUrl.c_str(), "http://127.0.0.1:%d/init", &place), 1) << initUrl;
        EXPECT_EQ(Device::setup().channel.info.get("till"),
                  "http://127.0.0.1:" + std::to_string(place) + "/till");
        return place;
    }
    std::vector<int> worlds() const
    {
        std::vector<int> found;
        for (const uint16_t own : engine::portsOfPlayer())
            if (own >= port && own < port + 12 && (own - port) % 3 == 0)
                found.push_back(own);
        return found;
    }
};

TEST_F(WorldsOfAccounts, AreApartAndWhoComesLaterFindsHisOwn)
{
    if (geteuid() != 0)
        GTEST_SKIP() << "only the administrator can listen under another account";
    constexpr uid_t nobody = 65534;
    setfsuid(nobody);  // of this thread: its sockets are his
    std::optional<TcpListener> stranger(std::in_place, "127.0.0.1", port);
    setfsuid(0);

    const Program host(port);
    EXPECT_EQ(place(), port + 3);
    Device::setup() = before;
    const Program friendOfHis(port);
    EXPECT_EQ(place(), port + 3);
    stranger.reset();
    Device::setup() = before;
    const Program another(port);
    EXPECT_EQ(place(), port + 3) << "the first place is free, but his own world is here";
    EXPECT_THAT(worlds(), testing::ElementsAre(port + 3));
}

TEST_F(WorldsOfAccounts, WhoFindsHisGoneOpensTheNextForAll)
{
    std::optional<Program> host(std::in_place, port), first(std::in_place, port);
    const Program second(port);
    const auto pass = KeptWorld::pass;
    pass(3);
    for (std::optional<Program>* leaving : {&host, &first}) {
        const Ref<Node> world = findNode("LocalWorld");
        leaving->reset();  // without a word to the others
        EXPECT_FALSE(world);
        pass(3);
        ASSERT_THAT(worlds(), testing::ElementsAre(port));
        EXPECT_EQ(place(), port);
        EXPECT_TRUE(findNode("LocalWorld")->component<sandbox::WorldKeeper>());
    }
}

}
