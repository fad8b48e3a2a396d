#include "sandbox/world/stroll_server.h"

#include "protocol/records/ghost.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "world/map/tools_dir_helper.h"

namespace sandbox {

// Two that came nearer than that would stand in each other.
static bool isCrowded(const Land& land, const Thing& monster, int32_t x, int32_t y)
{
    constexpr int32_t ofABodyCells = 3;
    return std::ranges::any_of(land.things, [&](const auto& entry) {
        const Thing& other = entry.second;
        const int32_t away = cellsBetween(x, y, other.x, other.y);
        return other.type == monster.type && other.id != monster.id && other.health > 0 &&
               away < std::min(cellsBetween(monster.x, monster.y, other.x, other.y), ofABodyCells);
    });
}

void StrollServer::onTick(double seconds)
{
    for (Land* const land : part<MapServer>().visitedLands())
        for (auto& [id, thing] : land->things)
            if (thing.type == InterMsg::InterGhost::GHOST_TYPE_MONSTER && thing.health > 0 &&
                !thing.isBusy && !isRooted(thing) && (strolls_[id].wait -= seconds) <= 0)
                goOn(*land, thing, strolls_[id]);
}

// One that was led astray heads home.
void StrollServer::goOn(Land& land, Thing& monster, Stroll& stroll)
{
    const auto fromHome = [&](int32_t x, int32_t y) {
        return cellsBetween(x, y, monster.homeX, monster.homeY);
    };
    const bool isAstray = fromHome(monster.x, monster.y) > rangeCells;
    if (isAstray)
        stroll.dir = ToolsDirHelper::Diff2Dir(monster.homeX - monster.x, monster.homeY - monster.y);
    const int32_t x = ToolsDirHelper::NextX(monster.x, stroll.dir);
    const int32_t y = ToolsDirHelper::NextY(monster.y, stroll.dir);
    const bool strolls =
        stroll.stepsLeft-- > 0 && fromHome(x, y) <= rangeCells && !isCrowded(land, monster, x, y);
    if ((isAstray || strolls) && land.isFree(x, y)) {
        stroll.wait = length(Vec2{float(x - monster.x), float(y - monster.y)}) *
                      float(monster.stepMilliseconds) / 1000;
        part<MapServer>().step(monster, x, y);
    } else
        stroll = {draw(1000, 5000) / 1000.0, draw(0, ToolsDirHelper::DIR_NUMBER - 1), draw(1, 3)};
}

int32_t StrollServer::draw(int32_t low, int32_t high)
{
    return std::uniform_int_distribution(low, high)(chance_);
}

}
