#include "assets/cache/package_only.h"
#include "boot/login/login_controller.h"
#include "core/deployment.h"
#include "engine/platform/device.h"
#include "engine/platform/other_accounts.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/genius.h"
#include "sandbox/players_world.h"
#include "sandbox/world.h"
#include "sandbox/world_keeper.h"
#include "tests/kit/playing.h"
#include "tests/kit/temporary_folder.h"
#include "tests/sandbox/player.h"
#include "world/map/current_map.h"

#include <gmock/gmock.h>

#include <sys/fsuid.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>
#include <fstream>
#include <list>

using sandbox::World;

namespace {

// A program looks for its player's world on so many ports.
constexpr int reach = 60;

// Returns the first of so many free ports in a row, below those that the system gives out by
// itself. The last of the row stays taken until the end, so that tests that run beside this one
// choose others.
int freePorts()
{
    static std::list<TcpListener> held;
    for (int port = 20'000 + getpid() % 200 * reach;; port += reach)
        try {
            held.emplace_back("127.0.0.1", port + reach - 1);
            for (int place = 0; place < reach - 1; ++place)
                TcpListener("127.0.0.1", port + place);
            return port;
        } catch (const Fault&) {
        }
}

// Returns the program that holds the world at that port, or 0 if there is none.
pid_t processAt(int port)
{
    const Text meant = "--world" + Text(1, '\0') + std::to_string(port) + Text(1, '\0');
    for (const auto& process : std::filesystem::directory_iterator("/proc")) {
        std::ifstream file(process.path() / "cmdline");
        Text command;
        std::getline(file, command);  // stays empty if the process has ended meanwhile
        if (command.find(meant) != Text::npos)
            return std::stoi(process.path().filename());
    }
    return 0;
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
    begin();  // works although the system still keeps the guest's connection

    world.reset();
    App::step(0);
    const TcpListener stranger("127.0.0.1", port + 2);
    EXPECT_THROW(begin(), Fault);
    EXPECT_FALSE(findNode("LocalWorld"));
}

// Programs on one machine, which look for their player's world from `port` on.
struct WorldsOfAccounts : testing::Test {
    const int port = freePorts();
    const Device::Setup before = Device::setup();

    ~WorldsOfAccounts() override { Device::setup() = before; }

    struct Program {
        Ref<Node> node = Node::create("Program");
        explicit Program(int port) { node->add<sandbox::PlayersWorld>()->lookFrom(port); }
        Program(const Program&) = delete;
        ~Program() { destroyNow(node); }
    };
    // Returns the port of the world in which a game would begin. All addresses must lead there.
    static int place()
    {
        const Text& initUrl = Device::setup().channel.initUrl;
        int place = 0;
        EXPECT_EQ(std::sscanf(initUrl.c_str(), "http://127.0.0.1:%d/init", &place), 1) << initUrl;
        const Text address = "http://127.0.0.1:" + std::to_string(place);
        EXPECT_EQ(Device::setup().channel.info.get("till"), address + "/till");
        EXPECT_EQ(deployment().kestrelReportUrl, address + "/dot?");
        return place;
    }
    std::vector<int> worlds() const
    {
        std::vector<int> found;
        for (const uint16_t own : engine::portsOfPlayer())
            if (own >= port && own < port + reach && (own - port) % 3 == 0)
                found.push_back(own);
        return found;
    }
};

TEST_F(WorldsOfAccounts, AreApartAndWhoComesLaterFindsHisOwn)
{
    if (geteuid() != 0)
        GTEST_SKIP() << "only the administrator can listen under another account";
    constexpr uid_t nobody = 65534;
    setfsuid(nobody);  // sockets that this thread opens now belong to that account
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

TEST_F(WorldsOfAccounts, OpenBesideHisOtherPrograms)
{
    const TcpListener other("127.0.0.1", port);
    const Program first(port);
    EXPECT_EQ(place(), port + 3);
    Device::setup() = before;
    const Program second(port);
    EXPECT_EQ(place(), port + 3);
}

TEST_F(WorldsOfAccounts, SayWhenTheirProgramFails)
{
    Device::setup().packagePath = "/nowhere/package";
    EXPECT_THAT([&] { const Program player(port); },
                testing::ThrowsMessage<Fault>(testing::HasSubstr("program has failed")));
    EXPECT_THAT(usePackagedTables,
                testing::ThrowsMessage<Fault>(testing::StartsWith("can't read /nowhere/package")));
}

TEST_F(WorldsOfAccounts, GoOnWhoeverLeavesAndEndWithTheLast)
{
    std::optional<Program> first(std::in_place, port), second(std::in_place, port);
    std::optional<Player> hero(std::in_place, port + 1);
    const int64_t role = hero->beginAs("阿青");
    first.reset();
    hero.reset();
    App::step(0.02);
    std::this_thread::sleep_for(std::chrono::seconds(1));
    hero.emplace(port + 1);
    hero->signIn("阿青");
    EXPECT_EQ(hero->enter(role), 100) << "he is still known";
    hero.reset();
    second.reset();
    EXPECT_TRUE(until([&] { return worlds().empty(); }));
}

// The last player's client is killed, and he starts it anew.
TEST_F(WorldsOfAccounts, WaitForTheLastWhenHeBreaksOff)
{
    std::optional<Program> other(std::in_place, port);
    std::optional<TcpSocket> line(std::in_place, "127.0.0.1", port + 1);
    sandbox::WorldKeeper::say(*line, sandbox::WorldKeeper::Hello);
    std::optional<Player> hero(std::in_place, port + 1);
    const int64_t role = hero->beginAs("阿青");
    other.reset();
    hero.reset();
    line.reset();
    App::step(0.02);
    std::this_thread::sleep_for(std::chrono::seconds(3));
    {
        const Program again(port);
        hero.emplace(port + 1);
        hero->signIn("阿青");
        EXPECT_EQ(hero->enter(role), 100);
        hero.reset();
    }
    const double end = Clock::realTime();
    EXPECT_TRUE(until([&] { return worlds().empty(); }));
    EXPECT_LT(Clock::realTime() - end, 50) << "he has left as he should";
}

TEST_F(WorldsOfAccounts, WhoFindsHisGoneOpensTheNextForAll)
{
    const Program first(port), second(port);
    const pid_t gone = processAt(port);
    ASSERT_GT(gone, 0);
    kill(gone, SIGKILL);
    EXPECT_TRUE(until([&] {
        const pid_t next = processAt(port);
        return next > 0 && next != gone;
    }));
    EXPECT_THAT(worlds(), testing::ElementsAre(port));
    const Player player(port + 1);
}

// The world's log is a file, since the terminal in which the world began may be closed by then.
TEST_F(WorldsOfAccounts, KeepTheirLogAndThatOfTheLast)
{
    const TemporaryFolder data;
    Device::setup() = before;
    std::filesystem::create_directory(data.path + "/client");
    setenv("XDG_DATA_HOME", data.path.c_str(), true);
    const auto hasError = [&](const Text& log) {
        return data.read("client/" + log).find("Error") != Text::npos;
    };
    const Program program(port);
    {
        Player hero(port + 1);
        hero.beginAs("阿青");
        hero.client->LuaMsg("ItemRecycle", 104, "no message");
        EXPECT_TRUE(until([&] { return hasError("world.log"); }));
    }
    kill(processAt(port), SIGKILL);
    EXPECT_TRUE(until([&] { return hasError("world-before.log"); }));
    unsetenv("XDG_DATA_HOME");
}

TEST_F(WorldsOfAccounts, KnowTheirTablesAndLeaveWhatTheClientHasNoted)
{
    const TemporaryFolder data;
    Device::setup() = before;
    std::filesystem::create_directory(data.path + "/client");
    data.write("client/unpackCache.json", "what it has downloaded");
    setenv("XDG_DATA_HOME", data.path.c_str(), true);
    {
        const Program program(port);
        Player hero(port + 1);
        hero.signIn("veteran");
        hero.client->ListCharacter(1);
        hero.awaits(Id::cResListCharacter);
        hero.enter(LoginController::ullRoleIDList[0]);
        hero.awaits(Id::cNotifyMapEnter);
        hero.ask("genius", 100, nullptr);
        const auto skills = hero.awaits<genius::S_C_Get_Genius_List>(94, 0);
        EXPECT_EQ(skills ? skills->list.size() : 0, 8);
    }
    EXPECT_TRUE(until([&] { return processAt(port) == 0; }));
    EXPECT_EQ(data.read("client/unpackCache.json"), "what it has downloaded");
    unsetenv("XDG_DATA_HOME");
}

// The program that holds the player's world ends while he is in the game.
struct LostWorld : Playing {
    const Device::Setup before = Device::setup();
    ~LostWorld() override { Device::setup() = before; }
    static bool isTold() { return read("content_lbl").find("重新开始") != Text::npos; }
};

// The first role of each world has the same number, so the client could take the new hero for the
// lost one.
TEST_F(LostWorld, LeavesNothingToItsHerosNamesake)
{
    const int port = freePorts();
    Node::create("Program")->add<sandbox::PlayersWorld>()->lookFrom(port);
    const int64_t role = world::self()->roleID;
    Settings::set("last_roleid", std::to_string(role));  // as the login does
    world::self()->mListPrivate.set(7, ValueMap{{"name", "阿青"}});
    kill(processAt(port), SIGKILL);
    ASSERT_TRUE(until([] { return isTold(); }));
    EXPECT_NE(Settings::getText("last_roleid"), std::to_string(role)) << "he would see its chat";
    EXPECT_NE(Global::uiMsgReceive->mPlayerRoleId, role) << "and its private talks";
}

TEST_F(LostWorld, IsToldHimUntilHeHasReadIt)
{
    const int port = freePorts();
    Node::create("Program")->add<sandbox::PlayersWorld>()->lookFrom(port);
    frames();
    EXPECT_TRUE(Global::uiMsgReceive->isInGame);
    kill(processAt(port), SIGKILL);
    EXPECT_TRUE(until([] { return isTold(); }));
    pass(600);
    EXPECT_TRUE(isTold());
    EXPECT_FALSE(Global::uiMsgReceive->isInGame);
    tap("MButton_btn");
    frames();
    EXPECT_TRUE(shown("login"));
}

}
