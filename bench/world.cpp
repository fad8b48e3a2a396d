#include "actors/actor/player3d.h"
#include "actors/events/game_msg_receive.h"
#include "actors/skill_effects/skill_effect3d.h"
#include "bench/allocations.h"
#include "bench/village.h"
#include "core/global.h"
#include "protocol/records/ghost.h"
#include "protocol/records/map.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "settings/setting3d_static.h"
#include "world/map/current_map.h"
#include "world/map/display_layer.h"
#include "world/map/display_map.h"
#include "world/map/display_map_data.h"

#include <benchmark/benchmark.h>

#include <queue>
#include <random>

// Measures the search for a path, and whole frames of a crowded village up to their draw calls.
namespace {

using sandbox::MapServer;
using sandbox::Thing;

// Wolves around the hero, each of which goes to and fro between two cells without a rest.
class Crowd {
public:
    explicit Crowd(int size)
    {
        constexpr int32_t wolf = 2001;
        for (int i = 0; i < size; ++i) {
            Thing one = sandbox::monsterAt(wolf, 22 + i % 15, 24 + i / 15 % 14);
            one.isBusy = true;
            wolves_.push_back(&maps_.add(land_, one));
        }
        do
            passFrames(100);
        while (!Global::mGameMsgReceive->MeetList.empty());
        passFrames(100);
        server().isSilent = true;  // otherwise the server's own work would be measured, too
    }
    ~Crowd()
    {
        server().isSilent = false;
        for (const Thing* wolf : wolves_)
            maps_.remove(land_, wolf->id);
        passFrames(100);
    }

    void sendSteps()
    {
        constexpr size_t framesOfAStep = 6;
        for (size_t i = frame_++ % framesOfAStep; i < wolves_.size(); i += framesOfAStep) {
            Thing& wolf = *wolves_[i];
            maps_.step(wolf, wolf.x == wolf.homeX ? wolf.x + 1 : wolf.homeX, wolf.y);
        }
    }
    int walking() const
    {
        return int(std::ranges::count_if(wolves_, [](const Thing* wolf) {
            return world::model(wolf->id)->moveTargetPixelX != 0;
        }));
    }

private:
    static sandbox::GameServer& server() { return *Village::entered().world().game; }

    MapServer& maps_ = Village::entered().part<MapServer>();
    sandbox::Land& land_ = maps_.landOf(Village::entered().player());
    std::vector<Thing*> wolves_;
    size_t frame_ = 0;
};

// Measures a frame with so many walking wolves, including the main screen, the plates over the
// wolves, and the reading of their steps. With 500 wolves it should take at most 3 ms.
void frameOfWalkingActors(benchmark::State& state)
{
    Crowd crowd(int(state.range(0)));
    for (auto _ : state) {
        state.PauseTiming();
        crowd.sendSteps();
        state.ResumeTiming();
        App::step(frameSeconds);
    }
    state.counters["walking"] = crowd.walking();
}
BENCHMARK(frameOfWalkingActors)
    ->Arg(0)
    ->Arg(50)
    ->Arg(500)
    ->Iterations(600)
    ->Unit(benchmark::kMillisecond);

// Pairs of a player and a wolf, all of them shown. Each strikes the other once a second. The
// players have all four jobs in turn, and use their three blows and four skills.
class Battle {
public:
    explicit Battle(int size)
    {
        constexpr int32_t wolf = 2001, plainClothes = -1, level = 30, man = 200;
        Setting3DStatic::showPlayerNumber = size;
        for (int i = 0; i < size; ++i) {
            Thing& one = maps_.add(land_, sandbox::monsterAt(wolf, 24 + i % 14, 25 + i / 14));
            one.isBusy = true;
            fighters_.push_back(&one);
            if (i % 2 != 0)
                continue;
            one.type = InterMsg::InterGhost::GHOST_TYPE_PLAYER;
            one.cloth = plainClothes;
            one.details = sandbox::message(Id::cNotifyPlayerAddInfo, one.id, level, 100 + i / 2 % 4,
                                           man, one.health, one.health, one.health, one.health);
        }
        passFrames(300);
        Village::entered().world().game->isSilent = true;
        for (int frame = 0; frame < 600; ++frame) {  // until every effect is loaded and pooled
            sendBlows();
            passFrames(1);
        }
    }
    ~Battle()
    {
        Village::entered().world().game->isSilent = false;
        for (const Thing* fighter : fighters_)
            maps_.remove(land_, fighter->id);
        passFrames(100);
    }

    void sendBlows()
    {
        constexpr size_t framesOfABlow = 30;
        constexpr int32_t bite = 600, none = 0;
        constexpr int64_t damage = -1, noDamage = 0;
        for (size_t i = frame_++ % framesOfABlow; i < fighters_.size(); i += framesOfABlow) {
            const Thing &one = *fighters_[i], &foe = *fighters_[i ^ 1];
            const auto turn = int32_t((frame_ / framesOfABlow + i) % 7);
            const int32_t skill = i % 2 != 0 ? bite : 100 + int32_t(i / 2 % 4) * 200 + turn;
            maps_.tellWatchers(
                one.id,
                sandbox::operator+(sandbox::message(Id::cNotifyUseSkill, one.id, skill, foe.x,
                                                    foe.y, foe.id, none, 1),
                                   sandbox::message(Id::cNotifyInjury, foe.id, foe.health, damage,
                                                    none, one.id, none, noDamage, one.type,
                                                    noDamage, noDamage, noDamage)));
        }
    }

private:
    using Id = InterMsg::InterProtocol;

    MapServer& maps_ = Village::entered().part<MapServer>();
    sandbox::Land& land_ = maps_.landOf(Village::entered().player());
    std::vector<Thing*> fighters_;
    size_t frame_ = 0;
};

// Measures a frame of a battle. With 100 fighters it should take at most 3 ms.
void frameOfFightingActors(benchmark::State& state)
{
    Battle battle(int(state.range(0)));
    for (auto _ : state) {
        state.PauseTiming();
        battle.sendBlows();
        state.ResumeTiming();
        App::step(frameSeconds);
    }
    state.counters["effects"] = SkillEffect3D::sceneSkillEffectCount;
}
BENCHMARK(frameOfFightingActors)->Arg(100)->Iterations(600)->Unit(benchmark::kMillisecond);

constexpr int32_t side = 512;
constexpr Vec2 from{2, 2}, to{side - 3, side - 3};

// Makes a wide map with scattered houses and so many long walls. Each wall has a gap at one end,
// the next wall at the other.
Ref<InterSource::DisplayMapData> useWideMap(int32_t walls)
{
    Village::entered();
    const auto map = make<InterSource::DisplayMapData>();
    map->mLogicWidth = map->mLogicHeight = side;
    map->mBlockData = {side, side};
    map->mBkAreaData = {side, side};
    const auto build = [&](int32_t left, int32_t top, int32_t width, int32_t height) {
        for (int32_t x = left; x < left + width; ++x)
            for (int32_t y = top; y < top + height; ++y)
                map->mBkAreaData(x, y) = map->mBlockData(x, y) = true;
    };
    std::minstd_rand chance;
    const auto draw = [&](int32_t low, int32_t high) {
        return low + int32_t(chance() % (high - low));
    };
    for (int house = 0; house < 600; ++house)
        build(draw(8, side - 24), draw(8, side - 24), draw(3, 14), draw(3, 14));
    for (int32_t wall = 1; wall <= walls; ++wall)
        build(wall * side / (walls + 1), wall % 2 ? 0 : 8, 2, side - 8);
    DisplayMap::TheInit(map);
    return map;
}

// Finds the path with the algorithm of the textbooks, for comparison. Costs and estimate are those
// of the client's own search.
std::vector<Vec2> textbookPath(std::span<const bool> blocked)
{
    const auto first = int(from.x * side + from.y), last = int(to.x * side + to.y);
    std::vector<int> cost(blocked.size(), INT_MAX), before(blocked.size(), -1);
    std::vector<bool> closed(blocked.size());
    std::priority_queue<std::pair<int, int>, std::vector<std::pair<int, int>>, std::greater<>> open;
    cost[first] = 0;
    for (open.emplace(0, first); !open.empty() && open.top().second != last;) {
        const int at = open.top().second;
        open.pop();
        if (closed[at])
            continue;
        closed[at] = true;
        for (int x = std::max(at / side - 1, 0); x <= std::min(at / side + 1, side - 1); ++x)
            for (int y = std::max(at % side - 1, 0); y <= std::min(at % side + 1, side - 1); ++y) {
                const int next = x * side + y;
                if (blocked[next] || closed[next] || cost[at] + 8 >= cost[next])
                    continue;
                const int dx = std::abs(x - int(to.x)), dy = std::abs(y - int(to.y));
                cost[next] = cost[at] + 8;
                before[next] = at;
                open.emplace(cost[next] + 14 * std::min(dx, dy) + 10 * std::abs(dx - dy), next);
            }
    }
    std::vector<Vec2> path;
    for (int at = last; at >= 0; at = before[at])
        path.push_back({float(at / side), float(at % side)});
    std::ranges::reverse(path);
    return path;
}

void measureSearch(benchmark::State& state, const auto& search)
{
    state.counters["cells"] = double(search().size());
    const int64_t before = allocations;
    for (auto _ : state)
        benchmark::DoNotOptimize(search());
    state.counters["allocations"] = {double(allocations - before),
                                     benchmark::Counter::kAvgIterations};
}

void textbookSearch(benchmark::State& state)
{
    const auto map = useWideMap(int32_t(state.range(0)));
    measureSearch(state, [&] { return textbookPath(map->mBlockData.cells()); });
}

void findRoad(benchmark::State& state)
{
    useWideMap(int32_t(state.range(0)));
    measureSearch(state, [] { return DisplayMap::FindRoad(from, to); });
}

BENCHMARK(textbookSearch)->Arg(0)->Arg(4)->Unit(benchmark::kMicrosecond);
BENCHMARK(findRoad)->Arg(0)->Arg(4)->Unit(benchmark::kMicrosecond);

}
