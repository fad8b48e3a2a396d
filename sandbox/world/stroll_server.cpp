/*
 * Makes idle monsters wander on the lands where players are. Each tick counts down a monster's
 * wait, and when that runs out, goOn() either takes a step and waits as long as it lasts, or draws
 * a new rest, direction and number of steps.
 */
#include "sandbox/world/stroll_server.h"

#include "protocol/records/ghost.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "sandbox/world/walking.h"
#include "world/map/tools_dir_helper.h"

namespace sandbox {

void StrollServer::onTick(double seconds)
{
    for (Land* const land : part<MapServer>().visitedLands())
        for (auto& [id, thing] : land->things)
            if (thing.type == InterMsg::InterGhost::GHOST_TYPE_MONSTER && thing.health > 0 &&
                !thing.isBusy && !isRooted(thing) && (strolls_[id].wait -= seconds) <= 0)
                goOn(*land, thing, strolls_[id]);
}

// Takes the monster's next step, or lets it rest. If something has led it away, it heads home.
void StrollServer::goOn(Land& land, Thing& monster, Stroll& stroll)
{
    constexpr float spareCells = 1;
    const auto fromHome = [&](int32_t x, int32_t y) {
        return cellsBetween(x, y, monster.homeX, monster.homeY);
    };
    const bool isAstray = fromHome(monster.x, monster.y) > rangeCells;
    if (isAstray)
        stroll.dir = ToolsDirHelper::Diff2Dir(monster.homeX - monster.x, monster.homeY - monster.y);
    const int32_t x = ToolsDirHelper::NextX(monster.x, stroll.dir);
    const int32_t y = ToolsDirHelper::NextY(monster.y, stroll.dir);
    // A draw of 2 allows two steps; the third call finds none left and draws anew.
    const bool strolls = stroll.stepsLeft-- > 0 && fromHome(x, y) <= rangeCells;
    // On the way home a free cell is enough, even if others stand close.
    if ((isAstray && land.isFree(x, y)) || (strolls && hasRoom(land, monster, x, y, spareCells))) {
        // A diagonal step takes longer: at 500 milliseconds per cell, about 0.71 seconds.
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
