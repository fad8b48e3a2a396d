/*
 * Checks what the engine keeps on the player's device and what it lets out of its hands: settings,
 * the data folder, web addresses, movies and file paths. Most tests begin with a TemporaryFolder,
 * which gives them a data folder of their own. The settings tests go down to the file itself, and
 * two of them fork to have a second process write to it.
 */
#include "engine/platform/device.h"

#include "engine/platform/other_accounts.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

#include <csignal>
#include <sys/wait.h>

using namespace engine;

// Otherwise another account of the computer could read the player's voice messages in this folder,
// or lock his settings for ever.
TEST(Device, KeepsItsDataFromOtherAccounts)
{
    namespace fs = std::filesystem;
    const TemporaryFolder device;
    // Begins with a folder that others may read, so the test fails if an existing folder's
    // permissions are left alone.
    fs::permissions(device.path, fs::perms(0755));
    // The empty text stands for the folder that is already there, the other for one that has yet
    // to be made.
    for (const char* folder : {"", "/new"}) {
        Device::setup().dataPath = device.path + folder;
        // Makes the next dataPath() open the folder anew under the path that was just set.
        closeDataFolder();
        EXPECT_EQ(fs::status(Device::dataPath()).permissions(), fs::perms::owner_all) << folder;
    }
}

TEST(Settings, ReadBackWhatWasSetAndTheDefaultForAnotherKind)
{
    TemporaryFolder first;
    Settings::set("name", "张三 \"x\"");
    Settings::set("level", 70);
    Settings::set("volume", 0.3f);
    Settings::set("whole", 2.0f);
    Settings::set("gone", 1);
    Settings::remove("gone");

    {
        TemporaryFolder other;
        EXPECT_FALSE(Settings::has("level"));
    }
    // The first folder is in use again, so its settings are read anew from the file.
    EXPECT_EQ(Settings::getText("name"), "张三 \"x\"");
    EXPECT_EQ(Settings::getInt("level"), 70);
    EXPECT_EQ(Settings::getFloat("volume"), 0.3f);
    EXPECT_EQ(Settings::getFloat("whole"), 2.0f);
    EXPECT_FALSE(Settings::has("gone"));

    // A value of another kind counts as missing: the default comes back, and the number isn't
    // turned into text or cut to a whole one.
    EXPECT_EQ(Settings::getInt("name", 5), 5);
    EXPECT_EQ(Settings::getText("level", "none"), "none");
    EXPECT_EQ(Settings::getInt("volume", 5), 5);
    EXPECT_THROW(Settings::set("list", ValueList{1}), KindFault);
    EXPECT_FALSE(Settings::has("list"));
}

TEST(Settings, SurviveACrashWhileTheyAreWritten)
{
    TemporaryFolder folder;
    // The long text makes a write take longer, so that a kill is more likely to fall into the
    // middle of one.
    Settings::set("first", Text(100'000, 'x'));
    for (int round = 0; round < 20; ++round) {
        const pid_t writer = fork();
        if (writer == 0)
            for (int i = 0;; ++i)
                Settings::set("count", i);
        // The delay grows from 2,000 to 12,089 microseconds over the twenty rounds, so the kills
        // strike at different moments.
        usleep(useconds_t(2000 + round * 531));
        kill(writer, SIGKILL);
        // Waits until the writer is really gone, so nothing changes the file while it is read.
        waitpid(writer, nullptr, 0);

        // With false as the last argument, bad JSON yields a discarded value instead of an
        // exception, and is_object() then fails the test.
        const auto file = nlohmann::json::parse(folder.read("settings.json"), nullptr, false);
        ASSERT_TRUE(file.is_object());
        ASSERT_EQ(file["first"].get<Text>().size(), 100'000);
    }
}

// A player may have two windows of the client open, which share one file of settings.
TEST(Settings, OfTwoProgramsStandSideBySide)
{
    constexpr int writes = 100;
    TemporaryFolder folder;
    Settings::set("volume", 1);
    const pid_t other = fork();
    // Both processes run this loop at the same time, each under its own names.
    for (int i = 1; i <= writes; ++i)
        Settings::set((other == 0 ? "his " : "my ") + std::to_string(i), i);
    // Leaves the child at once, without destructors and without running the remaining tests a
    // second time.
    if (other == 0)
        _exit(0);
    waitpid(other, nullptr, 0);
    // Written after the other process has ended. This process must not put back an older state of
    // the file, so the other's entries have to survive: 100 + 100 + 1 = 201.
    Settings::set("volume", 2);

    const auto file = nlohmann::json::parse(folder.read("settings.json"));
    EXPECT_EQ(file.size(), 2 * writes + 1);
    EXPECT_EQ(file["volume"], 2);
}

TEST(Settings, StartAnewFromADamagedFileAndKeepIt)
{
    // The file is cut short, has a list on top, has a value of a kind that can't be stored, or is
    // empty.
    for (const char* damaged : {"{\"level\": 7", "[1, 2]", "{\"level\": [7]}", ""}) {
        TemporaryFolder folder;
        folder.write("settings.json", damaged);
        EXPECT_EQ(Settings::getInt("level", 1), 1);
        Settings::set("level", 2);
        // The old content is kept under another name before the new file takes its place.
        EXPECT_EQ(folder.read("settings.json.damaged"), damaged);
        EXPECT_EQ(Settings::getInt("level"), 2);
    }
}

TEST(Device, OpensNothingButWebAddresses)
{
    TemporaryFolder folder;
    List<Text> opened;
    // Replaces the real opening, so that the test starts no browser and sees which addresses get
    // this far.
    Device::setup().openExternal = [&](const Text& url) {
        opened.add(url);
        return true;
    };
    EXPECT_TRUE(Device::openExternal("https://a.example/x?y=1&z=$(ls)"));
    // Other schemes, a leading dash, and spaces or line breaks are refused before the replaced
    // function is called, which the size of the list confirms.
    for (const Text url : {"", "file:///etc/passwd", "-http://a", "javascript:alert(1)",
                           "http://a b", "http://a\n-x", "/bin/sh"})
        EXPECT_FALSE(Device::openExternal(url)) << url;
    EXPECT_EQ(opened.size(), 1);
}

TEST(Device, KeepsItsIdFromStartToStart)
{
    TemporaryFolder folder;
    const Text id = Device::id();
    EXPECT_EQ(id.size(), 32);
    EXPECT_EQ(Device::id(), id);
    // The id is stored among the settings, and so it outlives the program.
    EXPECT_THAT(folder.read("settings.json"), testing::HasSubstr(id));
}

TEST(Device, TakesOverWhatThePackageSays)
{
    TemporaryFolder folder;
    folder.write("deployment.yaml", R"(
platform: windows
version: 2.1.0
moviePlayer: [cp, /dev/null]
channel: {id: "7", initUrl: "http://127.0.0.1/init", info: {cldir: assets/}}
)");
    Device::usePackage(folder.path);
    EXPECT_EQ(Device::platform(), Platform::Windows);
    EXPECT_EQ(Device::version(), "2.1.0");
    EXPECT_EQ(Device::setup().channel.id, "7");
    EXPECT_EQ(Device::setup().channel.info.get("cldir"), "assets/");

    // The movie's path is added to the command, here to "cp /dev/null". So the command makes the
    // file, and has ended when the call returns.
    const Text movie = folder.path + "/a movie; x.mp4";
    Device::playMovie(movie, MovieMode::PlaysToTheEnd);
    EXPECT_TRUE(std::filesystem::exists(movie));

    // The bracket is never closed, so this isn't valid YAML. What was read before stays in force.
    folder.write("deployment.yaml", "platform: [");
    Device::usePackage(folder.path);
    EXPECT_EQ(Device::version(), "2.1.0");
}

TEST(Files, StayInsideTheirFolder)
{
    for (const char* path : {"ab/shoppanel.assetbundle", "a..b/c", "图/一.png"})
        EXPECT_TRUE(staysInside(path)) << path;
    // These are string views with a length because the last path has a zero byte inside, where a
    // plain C string would end after "a".
    for (const std::string_view path :
         {std::string_view(""), std::string_view("/etc/passwd"), std::string_view("../x"),
          std::string_view("a/../../x"), std::string_view("a/.."), std::string_view("a\\b"),
          std::string_view("a\0b", 3)})
        EXPECT_FALSE(staysInside(path)) << path;
}
