#include "bench/village.h"
#include "config/json_db.h"
#include "engine/platform/web.h"
#include "sandbox/guild/guild_server.h"
#include "settings/functions/system_open_util.h"
#include "tables/system_openDB.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

#include <ctime>

// Opens every function as the veteran, twice, and prints the longest frame of each up to its draw
// calls, the slowest first. None should take over 8 ms. `functions_bench 1077 1275` opens only
// these functions.
namespace {

struct Opening {
    int32_t function;
    double first = 0, again = 0;  // milliseconds
};

// Returns the functions whose numbers are among the words, or else all functions. Other words are
// ignored, because some people pass the same options to all benchmarks.
std::vector<Opening> openingsFor(std::span<char*> words)
{
    const List<int32_t> all = JsonDB::system_openDBDict.keys();
    std::vector<Opening> openings;
    for (const char* word : words)
        if (const int32_t function = std::atoi(word); all.contains(function))
            openings.push_back({function});
    if (openings.empty())
        for (const int32_t function : all)
            openings.push_back({function});
    return openings;
}

// Gives the veteran a guild with 500 members. The other lists are long already: the auction has two
// thousand goods, and the veteran's bag has some of each item.
void fillGuild()
{
    constexpr size_t members = 500;
    const Village& village = Village::entered();
    auto& guilds = village.part<sandbox::GuildServer>();
    sandbox::Guild& guild = guilds.found(village.player().role->id, "【1服】五百人");
    while (guild.members.size() < members) {
        const Text name = std::to_string(guild.members.size());
        const sandbox::Role role =
            village.world().accounts.add({.name = name, .job = 100, .gender = 200}).value();
        role.state<sandbox::Membership>() = {.guild = guild.name,
                                             .title = sandbox::Membership::Member};
        guild.members.push_back(role.id);
    }
    guilds.tellGuild(guild);
    passFrames(60);
}

// Returns the processor time of this thread alone, so that a busy machine matters little.
double milliseconds()
{
    timespec used{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
    return double(used.tv_sec) * 1e3 + double(used.tv_nsec) / 1e6;
}

double longestFrameOf(int32_t function)
{
    constexpr int untilAllIsFilled = 90, untilAllIsGone = 30;
    sandbox::GameServer& server = *Village::entered().world().game;
    server.setEnabled(false);  // so that it answers between the measured frames
    double longest = 0;
    for (int frame = 0; frame < untilAllIsFilled; ++frame) {
        server.serve();
        WebRequest::awaitAll(3);
        const double start = milliseconds();
        if (frame == 0)
            SystemOpenUtil::OpenPanel(function);
        App::step(frameSeconds);
        longest = std::max(longest, milliseconds() - start);
    }
    server.setEnabled(true);
    UIManager::CloseAll();
    passFrames(untilAllIsGone);
    return longest;
}

}

int main(int argc, char** argv)
{
    fillGuild();
    std::vector<Opening> openings = openingsFor({argv + 1, argv + argc});
    for (Opening& opening : openings)
        opening.first = longestFrameOf(opening.function);
    for (Opening& opening : openings)
        opening.again = longestFrameOf(opening.function);

    std::ranges::sort(openings, std::greater(), &Opening::first);
    fmt::print("first ms   again  function\n");
    for (const auto& [function, first, again] : openings)
        fmt::print("{:8.1f}{:8.1f}  {} {}\n", first, again, function,
                   JsonDB::system_openDBDict.at(function)->_t_system_name);
}
