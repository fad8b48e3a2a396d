#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/map.h"
#include "sandbox/world/map_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/mapinfoDB.h"
#include "tables/system_openDB.h"
#include "tests/kit/holdings.h"
#include "tests/kit/playing.h"
#include "ui/panels/ui_manager.h"

#include <fmt/ranges.h>

namespace {

// What a player does all evening must leave nothing behind in memory. With ROUNDS=20 in the
// environment the tests play longer, and print what is there after each round.
struct Lasting : Playing {
    Lasting() { allowError(); }

    void playRounds(const std::function<void()>& round)
    {
        const char* wish = std::getenv("ROUNDS");
        const int rounds = wish ? std::atoi(wish) : 6;
        std::vector<Holdings> left;  // what is there after each round, from the second one on
        for (int number = 1; number <= rounds; ++number) {
            round();
            pass(20);  // until the notices about this round are gone
            requests();
            const Holdings now = Holdings::now();
            if (number > 1)
                left.push_back(now);
            if (wish)
                fmt::print("round {}: {}, {:.2f} MB\n", number, now.counts, now.megabytes);
        }
        for (const auto& [kind, count] : left.front().counts)
            EXPECT_FALSE(growsEachTime(left, kind)) << kind;
        const double roundsSince = double(left.size() - 1);
        EXPECT_LT(left.back().megabytes - left.front().megabytes, 0.5 * roundsSince);
    }

private:
    // Returns whether the count has grown in every single round. If it grows only once, the reason
    // may be a piece of news that comes each hour, or a pool that has become larger.
    static bool growsEachTime(const std::vector<Holdings>& left, const Text& kind)
    {
        return std::ranges::adjacent_find(left, [&](const Holdings& before, const Holdings& after) {
                   return after.counts.at(kind) <= before.counts.at(kind);
               }) == left.end();
    }
};

TEST_F(Lasting, AllFunctionsOpenedAndClosed)
{
    playRounds([] {
        for (const int32_t function : JsonDB::system_openDBDict.keys()) {
            SystemOpenUtil::OpenPanel(function);
            frames(40);
            UIManager::CloseAll();
            frames(5);
        }
    });
}

TEST_F(Lasting, TravelsToAllMaps)
{
    playRounds([&] {
        for (const auto& [map, row, _] : JsonDB::mapinfoDBDict) {
            part<sandbox::MapServer>().travel(session(), map, 30, 30);
            EXPECT_TRUE(until([&] {
                return client->mMap->mMap_ID == map && !Global::uiMsgReceive->isLoading();
            })) << map;
            pass(1);
        }
    });
}

}
