/*
 * Feeds replies of the service straight to GameHttpManager and checks what comes of them: the
 * pages of the server choice, the server found for an id, and who may see or enter one. The
 * fixture first takes the program to the login, so the manager already holds the list and switches
 * of that start. A refused reply leaves what was there, while an accepted one can change it.
 * Lookups also read and write Settings, so the cases set the stored platform and address before
 * each one. The address test at the end needs no running program.
 */
#include "assets/config.h"
#include "boot/sdk/game_sdk_manager.h"
#include "boot/update/game_http_manager.h"
#include "core/time/timers.h"
#include "tests/kit/program_start.h"

using testing::ElementsAre;

namespace {

// Ids, range ends and ports come both as numbers and as strings. a2 shares its id with b2 and its
// cross_id with a1, so a number alone doesn't settle which server is meant. The second "new" page
// repeats a key, and its range of 1 to 99 must not count, or b4 would land on a page.
constexpr const char* twoPlatforms = R"({
  "page_server_info": [{"page_name": "new", "start_id": 2, "end_id": "3"},
                       {"page_name": "all", "start_id": 1, "end_id": 3},
                       {"page_name": "new", "start_id": 1, "end_id": 99}],
  "server_info": [
    {"plat_id": "a", "last_server": "2", "server_list": [
      {"id": 1, "name": "a1", "ip": "10.0.0.1", "cross_id": 900},
      {"id": "2", "name": "a2", "ip": "10.0.0.2", "port": "7002", "cross_id": 900}]},
    {"plat_id": "empty"},
    {"plat_id": "b", "last_server": 3, "server_list": [
      {"id": 2, "name": "b2", "ip": "10.0.1.2", "cross_id": 3}, {"id": 3, "name": "b3"}, {"id": 4, "name": "b4"}]}]
})";

struct ServerChoice : ProgramStart {
    void SetUp() override
    {
        // A fatal failure in here keeps the test body from running, so a body can rely on manager.
        launch();
        ASSERT_EQ(run(), "login");
        manager = GameHttpManager::_instance();
    }
    static Text nameOf(const Ref<ServerItem>& server) { return server ? server->name : "none"; }

    Ref<GameHttpManager> manager;
};

TEST_F(ServerChoice, PutsEachServerOnTheFirstPageThatHoldsIt)
{
    ASSERT_TRUE(manager->ParseHttpInitJson(twoPlatforms));
    std::vector<Text> places;
    for (const auto& page : manager->serverPageDic)
        for (const Ref<ServerItem>& server : page.value->serverList)
            places.push_back(page.key + " " + server->name);
    // "new" takes the ids 2 to 3 of both platforms, which leaves only a1 for "all" with its 1 to
    // 3. b4 has the id 4 and is on neither page.
    EXPECT_THAT(places, ElementsAre("new a2", "new b2", "new b3", "all a1"));
    EXPECT_EQ(GameHttpManager::ServerInfoList[0]->server_list[1]->port, 7002);
}

TEST_F(ServerChoice, KeepsTheLastListUntilThereIsAnotherThatCanBeRead)
{
    allowError("serverAllJson is null");
    ASSERT_TRUE(manager->ParseHttpInitJson(twoPlatforms));
    for (const char* broken : {R"({"server_info": "in a moment"})", "<html>", "[]"})
        EXPECT_FALSE(manager->ParseHttpInitJson(broken)) << broken;
    // This is still the last_server "2" of platform a, from the reply that could be read.
    EXPECT_EQ(nameOf(manager->FindRecommendServer()), "a2");
    EXPECT_EQ(manager->serverPageDic.at("all")->serverList.size(), 1);
}

TEST_F(ServerChoice, PrefersWhereThePlayerWasLast)
{
    ASSERT_TRUE(manager->ParseHttpInitJson(twoPlatforms));
    const struct {
        const char *lastPlatform, *savedIp;
        int id;
        const char *found, *platformAfter;
    } cases[] = {
        {"", "", 2, "a2", "a"},          {"b", "", 2, "b2", "b"},
        {"b", "", 1, "a1", "a"},         {"b", "", 3, "b3", "b"},
        {"", "", 900, "a1", "a"},        {"", "10.0.0.2", 900, "a2", "a"},
        {"a", "10.0.1.2", 2, "b2", "b"}, {"a", "10.9.9.9", 2, "none", "a"},
    };
    for (const auto& [lastPlatform, savedIp, id, found, platformAfter] : cases) {
        Settings::set("last_plat_id", lastPlatform);
        Settings::set("savedip", savedIp);
        EXPECT_EQ(nameOf(manager->FindServer(id)), found);
        // A server found on the other platform moves the stored platform there, while a failed
        // search leaves it.
        EXPECT_EQ(Settings::getText("last_plat_id"), platformAfter) << found;
    }
    Settings::remove("savedip");
    EXPECT_EQ(nameOf(manager->FindRecommendServer()), "a2");
    Settings::remove("last_plat_id");
}

TEST_F(ServerChoice, KeepsAllButTestersOutOfClosedServers)
{
    // Flag 4 hides a server, flag 5 shows it but keeps it shut, and one whose open_time is still
    // ahead is shown but shut too. A user_type of 1 overrides all three.
    const struct {
        int flag, opensIn;
        bool isShown, isOpen;
    } cases[] = {
        {0, 0, true, true}, {3, 3600, true, false}, {4, 0, false, false}, {5, 0, true, false}};
    for (const int userType : {0, 1})
        for (const auto& [flag, opensIn, isShown, isOpen] : cases) {
            GameSdkManager::_instance()->login_user->user_type = userType;
            const auto server = make<ServerItem>();
            server->flag = flag;
            server->open_time = TimerManager::GetCurrentTime() + opensIn;
            EXPECT_EQ(manager->CheckShowServerItem(server), isShown || userType == 1) << flag;
            EXPECT_EQ(manager->CheckNeedOpen(server, false), isOpen || userType == 1) << flag;
        }
}

TEST_F(ServerChoice, AsksQuietlyWhetherAMaintenanceIsOver)
{
    web.changeInit(R"({"server_info": [{"server_list": [{"id": 3, "flag": 0}]}]})");
    downloads();
    EXPECT_FALSE(manager->CheckNeedOpen(manager->FindServer(3), true));
    // The server is looked up afresh at each try, since a new reply may have replaced the items of
    // the list.
    EXPECT_TRUE(until([&] { return manager->CheckNeedOpen(manager->FindServer(3), false); }));
    EXPECT_FALSE(dialog());
    EXPECT_THAT(downloads(), testing::IsEmpty());
}

TEST_F(ServerChoice, RefusesRepliesOfAnotherShape)
{
    for (const char* reply : {"<html>", "[]", "null"}) {
        EXPECT_FALSE(manager->ParseHttpInitJson(reply)) << reply;
        EXPECT_TRUE(manager->GetPHPSwitchListState("update_assets")) << "the last one holds";
    }
    for (const char* reply : {R"({"server_info": null})", R"({"server_info": [7]})",
                              R"({"server_info": [{"server_list": "none"}]})",
                              R"({"version_info": {"package_info": null}})"})
        EXPECT_FALSE(manager->ParseHttpInitJson(reply)) << reply;

    // An empty list passes where the null above is refused.
    EXPECT_TRUE(manager->ParseHttpInitJson(R"({"version_info": {"package_info": []}})"));
    EXPECT_TRUE(manager->ParseHttpInitJson("{}"));
    // An accepted reply that doesn't name the switch turns it off, but the download address from
    // the start stays.
    EXPECT_FALSE(manager->GetPHPSwitchListState("update_assets"));
    EXPECT_EQ(config::assetsURL, web.url() + "/files/");
}

TEST(ServerAddress, IsFourNumbersUpTo255)
{
    // Leading zeros pass within three digits, so "010" is valid and "0004" is not, though its
    // value is only 4.
    for (const char* good : {"0.0.0.0", "255.255.255.255", "010.001.2.3"})
        EXPECT_TRUE(GameHttpManager::IsIpValid(good)) << good;
    for (const char* bad :
         {"", "1.2.3", "1.2.3.4.5", "1.2.3.256", "1..2.3", "1.2.3.0004", "1.2.3.-4"})
        EXPECT_FALSE(GameHttpManager::IsIpValid(bad)) << bad;
}

}
