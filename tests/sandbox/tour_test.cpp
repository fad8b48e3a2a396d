/*
 * Starts the client as a program of its own with tour arguments and judges it by exit status,
 * output and the pictures it leaves; the held clock and a road's list of failures are tested
 * inside this process. OtherClient redirects the package path before a run, since that decides
 * which client starts. The clock test changes the environment variable AT and puts it back at its
 * end.
 */
#include "sandbox/tour/client_program.h"
#include "sandbox/tour/held_clock.h"
#include "sandbox/tour/road.h"
#include "sandbox/world.h"
#include "tests/kit/screen.h"
#include "tests/kit/temporary_folder.h"

#include "engine/platform/device.h"

using testing::ElementsAre;
using testing::HasSubstr;

namespace {

TEST(Tour, LeavesThePicturesOfAFirstStart)
{
    const sandbox::ClientProgram run({"--tour", Device::dataPath(), "first-start"});
    EXPECT_EQ(run.status, 0) << run.output;
    for (const char* picture : {"01-update", "03-login", "06-game"})
        EXPECT_TRUE(
            std::filesystem::exists(Device::dataPath() + "/first-start-" + picture + ".png"))
            << picture;
}

TEST(Tour, NamesItsRoadsForAnUnknownOne)
{
    const sandbox::ClientProgram run({"--tour", Device::dataPath(), "nowhere"});
    EXPECT_EQ(run.status, 1);
    // The comma shows that a list of names follows, not a single one.
    EXPECT_THAT(run.output, HasSubstr("cut-connection, "));
}

struct SharedRoads : testing::TestWithParam<const char*> {};

TEST_P(SharedRoads, AreGoneByTwoPlayers)
{
    const sandbox::ClientProgram run({"--tour", Device::dataPath(), GetParam()});
    EXPECT_EQ(run.status, 0) << run.output;
    // The status alone wouldn't show that the other player came: for "two-friends" the output must
    // contain "two-friends-second has arrived".
    EXPECT_THAT(run.output, HasSubstr(Text(GetParam()) + "-second has arrived"));
}

INSTANTIATE_TEST_SUITE_P(, SharedRoads,
                         testing::Values("two-friends", "two-in-team", "two-talkers",
                                         "three-in-team"));

TEST(Tour, BreaksASharedRoadOffWhenTheOtherPlayerIsGone)
{
    const sandbox::ClientProgram run(
        {"--accompany", Device::dataPath(), "two-friends", "http://127.0.0.1:1/init", "1", "2"});
    EXPECT_EQ(run.status, 1);
    EXPECT_THAT(run.output, HasSubstr("it was broken off"));
}

TEST(HeldTime, BeginsAtOneHourUnlessTheEnvironmentNamesAnother)
{
    const char* const given = std::getenv("AT");
    // Copied, because setenv may invalidate the text that getenv points to.
    const std::optional<Text> before = given ? std::optional<Text>(given) : std::nullopt;
    const auto hourAt = [](const char* time) {
        setenv("AT", time, true);
        const sandbox::HeldClock clock;
        return Clock::local().hour;
    };
    EXPECT_EQ(hourAt("2027-01-02 20:30"), 20);
    // The 30th of February has the right form but is no date, and an empty value isn't the same as
    // an unset one.
    for (const char* wrong : {"", "noon", "2027-01-02", "2027-02-30 20:30", "2027-01-02 20:30 Uhr"})
        EXPECT_THROW(hourAt(wrong), Fault) << wrong;
    unsetenv("AT");
    // The second round shows that a new clock starts afresh: 5000 seconds take the first one out
    // of the hour of 9.
    for (int time = 0; time < 2; ++time) {
        sandbox::HeldClock clock;
        EXPECT_EQ(Clock::local().hour, 9);
        App::step(5000);
    }
    if (before)
        setenv("AT", before->c_str(), true);
}

// A tour runs the program "client" that lies beside the folder "package". Here this is another
// program than the built one.
struct OtherClient : testing::Test {
    OtherClient()
    {
        std::filesystem::create_directory(Device::setup().packagePath = folder.path + "/package");
    }
    // Members are set before the constructor's body runs, so this still leads to the built client.
    const std::filesystem::path built = Device::packagePath() + "/../client";
    const TemporaryFolder folder;
};

TEST_F(OtherClient, IsToldTheDelayToo)
{
    std::filesystem::permissions(folder.write("client", "#!/bin/sh\necho \"$@\""),
                                 std::filesystem::perms::owner_all);
    sandbox::World::lineDelay = 0.5;
    EXPECT_THAT(sandbox::ClientProgram({"--tour"}).output, HasSubstr("--delay 0.5"));
}

TEST_F(OtherClient, TakesTheLibraryThatLiesBesideIt)
{
    std::filesystem::copy_file(built, folder.path + "/client");
    // This text is no valid library, so loading it must fail, and the message with its path proves
    // which copy was taken.
    const Text library = folder.write("libclient.so", "of another build");
    EXPECT_THAT(sandbox::ClientProgram({"--nothing"}).output, HasSubstr(library + ": "));
}

struct StumblingRoad : sandbox::Road {
    Routine travel() override
    {
        allowError("as planned");
        Log::error("all goes as planned");
        Log::error("a row is missing");
        co_await tap("no_such_btn");
        // Runs only if the road outlives the failed tap, and would then add a third failure.
        Log::error("it went on");
    }
};

struct Roads : Screen {};

TEST_F(Roads, FailForAnErrorAndForWhatDoesNotCome)
{
    allowError();
    sandbox::World world;
    const auto road = Node::create("Road")->add<StumblingRoad>();
    road->begin(&world, Device::dataPath() + "/stumbling");
    ASSERT_TRUE(until([&] { return road->hasEnded(); }, 60));
    // The list must match exactly and in order, so the error allowed by "as planned" may not
    // appear.
    EXPECT_THAT(road->failures(), ElementsAre("a row is missing", HasSubstr("no_such_btn")));
    EXPECT_TRUE(std::filesystem::exists(Device::dataPath() + "/stumbling-01-failed.png"));
}

}
