/*
 * Runs a timed visit to the cave for each role, kept in visits_ from enter until leave or onTick
 * removes it. Kills raise the points and open the next floor through beginFloor, while onTick
 * counts the time down. Only a player who is still inside when it runs out gets a result from end.
 * The visit outlives the change of floors, so time, points and slain guards add up over all of
 * them.
 */
#include "sandbox/activities/cave/cave_server.h"

#include "config/json_db.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/lxmk.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/activity_name_configDB.h"
#include "tables/lieximoku_award_configDB.h"
#include "tables/lieximoku_configDB.h"

#include <fmt/format.h>

namespace sandbox {

static constexpr int32_t caveWindow = 47, eventSeconds = 120, bestOfOthers = 120;

Text CaveServer::Visit::map() const
{
    return fmt::format("lxmk{}", floor);
}

void CaveServer::onOpen()
{
    answer("lxmk", 100, &CaveServer::enter);
    answer("lxmk", 600, &CaveServer::leave);
    part<CalendarServer>().renew<Today>(eachDay);
}

// A player who is inside a dungeon is refused before visits_ is touched, so a running visit keeps
// its time and points. Otherwise a new Visit replaces what was left of an old one and starts at
// floor 1.
void CaveServer::enter(Session& session)
{
    if (part<DungeonServer>().isInside(session))
        return session.refuse("请先离开当前的地图");
    Visit& visit = visits_[session.role->id] = {.secondsLeft = eventSeconds};
    beginFloor(session, visit);
}

// Without a visit there is nothing to erase, and the player stays where he is.
void CaveServer::leave(Session& session)
{
    if (visits_.erase(session.role->id) > 0)
        part<DungeonServer>().goHome(session);
}

// Entering the map comes first, because the guards are added to the land and beside the position
// that the player has then.
void CaveServer::beginFloor(Session& session, const Visit& visit)
{
    constexpr int32_t guard = 2007;
    part<DungeonServer>().enter(session, visit.map());
    // The way there has ended the clock of the last floor.
    DungeonServer::tellTime(session, int32_t(visit.secondsLeft));
    MapServer& maps = part<MapServer>();
    for (int32_t i = 0; i < guards; ++i) {
        // The guards stand three to the right of the player in a column, at y - 2, y and y + 2.
        Thing monster = monsterAt(guard, session.role->x + 3, session.role->y + 2 * i - 2);
        // A floor counts exactly three kills, so a guard must not come back to be slain again.
        monster.staysDead = true;
        maps.add(maps.landOf(session), monster);
    }
    const auto banner = make<lxmk::FloorTips>();
    banner->nFloor = visit.floor;
    session.replyToWindow(caveWindow, 1, banner);
    tellRanking(session, visit);
}

void CaveServer::onKill(Session& session, const Thing&)
{
    // A kill counts only on the map of the visit's present floor, not elsewhere in the world.
    const auto found = visits_.find(session.role->id);
    if (found == visits_.end() || !part<DungeonServer>().isInside(session, found->second.map()))
        return;
    Visit& visit = found->second;
    // A guard is worth ten times its floor: the first floor gives 30 points, the second 60, and
    // all six together 630.
    visit.points += 10 * visit.floor;
    // The count runs on over the floors, so 3, 6, 9 and so on slain guards finish one. After the
    // 18th the floor stays 6, and the visit waits for its time to end.
    if (++visit.slain % guards == 0 && visit.floor < floors) {
        ++visit.floor;
        return beginFloor(session, visit);
    }
    tellRanking(session, visit);
}

void CaveServer::onTick(double seconds)
{
    for (Session* player : server().players()) {
        const auto found = visits_.find(player->role->id);
        if (found == visits_.end())
            continue;
        Visit& visit = found->second;
        visit.secondsLeft -= seconds;
        const bool isInside = part<DungeonServer>().isInside(*player, visit.map());
        if (isInside && visit.secondsLeft > 0)
            continue;
        // A player who has left the map by another way loses his visit without a result or an
        // award.
        if (isInside)
            end(*player, visit);
        // The erasure comes last, since end still reads the visit.
        visits_.erase(found);
    }
}

void CaveServer::tellRanking(Session& session, const Visit& visit)
{
    constexpr int32_t activity = 5;
    const auto ranking = make<FuBenDisplayInfo::RankInfos>();
    ranking->mType = JsonDB::Get_activity_name_configDB(activity)->_activity_name;
    ranking->mRankInfo = make<FuBenDisplayInfo::InfoList>();
    ranking->mRankInfo->stringDesp =
        fmt::format("盘古之巅第{}层\n被击败：0次\n击败：{}名守卫\n我的积分：{}\n第一名：{}",
                    visit.floor, visit.slain, visit.points, std::max(visit.points, bestOfOthers));
    session.replyToWindow(36, 12, ranking);
}

// Ranks the player among three others who have 120, 60 and 30 points, shows the panel, and then
// pays. With 90 points he comes second.
void CaveServer::end(Session& session, const Visit& visit)
{
    std::vector<std::pair<int32_t, Text>> ranking{{visit.points, session.role->name}};
    int32_t points = bestOfOthers;
    for (const int64_t id : {PeopleServer::Dancer, PeopleServer::Mage, PeopleServer::Archer}) {
        ranking.emplace_back(points, part<PeopleServer>().find(id)->name);
        points /= 2;
    }
    std::ranges::sort(ranking, std::greater());
    const auto result = make<lxmk::AwardPanel>();
    for (const auto& [score, name] : ranking) {
        result->strName.add(name);
        result->nScore.add(score);
        // The size after adding a name is its rank, counted from 1.
        if (name == session.role->name)
            result->nSelfRank = result->strName.size();
    }
    result->nSelfScore = visit.points;
    result->nCountDown = 15;
    session.replyToWindow(caveWindow, 2, result);
    // The mark is set and tested in one step, so a second visit on the same day shows its result
    // but pays nothing.
    if (std::exchange(session.role->state<Today>().isPaid, true))
        return NoticeServer::notice(session, "今日奖励已经领取");
    part<DungeonServer>().award(session, JsonDB::Get_lieximoku_configDB(1)->_dis_award);
    for (const Ref<lieximoku_award_configDB>& band : JsonDB::lieximoku_award_configDBDict.values())
        if (isWithin(result->nSelfRank, band->_min_rank, band->_max_rank))
            part<DungeonServer>().award(session, band->_awards_front);
}

}
