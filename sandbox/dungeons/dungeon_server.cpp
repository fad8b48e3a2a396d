/*
 * Leads players into dungeons and back, and sends the windows that go with a visit. enter notes in
 * visits_, by role, where the player came from and which map and line he was led to. The other
 * methods compare this with his whereabouts, because an entry may outlast the visit. While a visit
 * is held, detains refuses other ways out. tellResult ends the hold and starts the time after
 * which onTick calls goHome.
 */
#include "sandbox/dungeons/dungeon_server.h"

#include "config/json_db.h"
#include "main_screen/tips/top_tips.h"
#include "messages/CommonSpace.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/Npc.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/world/map_server.h"
#include "tables/common_front_award_showDB.h"
#include "tables/mapinfoDB.h"

using namespace FuBenDisplayInfo;

namespace sandbox {

static constexpr int32_t dungeonWindow = 36;

// Closes all panels of the client. By itself it keeps them open if the next map has the same data
// file.
static void closeWindows(Session& session)
{
    constexpr int32_t linkWindow = 74;
    const auto link = make<Npc::OpenPanel>();
    // The link closes all panels, and function 0 opens none.
    link->strPanel = "event:local_0_panel";
    session.replyToWindow(linkWindow, 1, link);
}

DungeonServer::Visit DungeonServer::fromVillage()
{
    const Ref<mapinfoDB> village = JsonDB::Get_mapinfoDB("village");
    return {.homeMap = "village",
            .homeLine = 1,
            .homeX = village->_trans_x,
            .homeY = village->_trans_y};
}

bool DungeonServer::enter(Session& session, const Text& map, int32_t line)
{
    if (detains(session, map, line))
        return false;
    const Role& role = *session.role;
    const Whereabouts& where = role.state<Whereabouts>();
    // Someone who goes from one dungeon straight into another keeps his first home. If he stands
    // on the dungeon's map without a visit, that map can't be his home, so the village takes its
    // place.
    if (!isInside(session))
        visits_[role.id] =
            where.map == map ? fromVillage() : Visit{{}, where.map, 0, where.line, role.x, role.y};
    Visit& visit = visits_.at(role.id);
    visit.map = map;
    // Without a given line he gets a fresh number, and so a line of his own. With one, he joins
    // those who are there.
    visit.line = line > 0 ? line : ++lastLine_;
    // Stops the time that an earlier result may have started, or it would send him home from the
    // new dungeon.
    visit.secondsLeft = 0;
    const Ref<mapinfoDB> row = JsonDB::Get_mapinfoDB(map);
    if (JsonDB::Get_mapinfoDB(where.map)->_vdm == row->_vdm)
        closeWindows(session);
    return part<MapServer>().travel(session, map, row->_trans_x, row->_trans_y, visit.line);
}

// Whether the player is still in the dungeon to which he was led. He may have left it by another
// way.
bool DungeonServer::isInside(const Session& session, std::string_view map) const
{
    const auto visit = visits_.find(session.role->id);
    // Both map and line must match, as other lines of the same map belong to other visits. An
    // empty map asks for any dungeon.
    const Whereabouts& where = session.role->state<Whereabouts>();
    return visit != visits_.end() && where.map == visit->second.map &&
           where.line == visit->second.line && (map.empty() || where.map == map);
}

void DungeonServer::goHome(Session& session)
{
    raise(session);
    // The visit is copied because its entry is erased before the journey. A player who is no
    // longer inside goes to the village.
    const Visit visit = isInside(session) ? visits_.at(session.role->id) : fromVillage();
    visits_.erase(session.role->id);
    part<MapServer>().travel(session, visit.homeMap, visit.homeX, visit.homeY, visit.homeLine);
}

void DungeonServer::hold(const Session& session)
{
    // The player must have a visit, since at throws without one. The same holds for release.
    visits_.at(session.role->id).isHeld = true;
}

void DungeonServer::release(const Session& session)
{
    visits_.at(session.role->id).isHeld = false;
}

bool DungeonServer::isHeld(const Session& session) const
{
    // isInside comes first, so at finds its entry, and a hold ends by itself when the player has
    // left by another way.
    return isInside(session) && visits_.at(session.role->id).isHeld;
}

bool DungeonServer::detains(Session& session, std::string_view map, int32_t line) const
{
    const Whereabouts& where = session.role->state<Whereabouts>();
    // A journey to the very map and line where he stands is no departure, so it is let through
    // even while he is held.
    const bool staysThere = where.map == map && where.line == line;
    const bool isDetained = !staysThere && isHeld(session);
    if (isDetained)
        session.refuse("请先离开当前的副本");
    return isDetained;
}

// A player who leaves the game in a dungeon is sent home, so that he begins there when he comes
// back.
void DungeonServer::onLeave(Session& session)
{
    if (!isInside(session))
        return;
    const Visit& visit = visits_.at(session.role->id);
    Role& role = *session.role;
    Whereabouts& where = role.state<Whereabouts>();
    // The whereabouts are set directly, without a journey. The values are copied before the entry
    // to which visit refers is erased.
    std::tie(where.map, where.line) = std::tie(visit.homeMap, visit.homeLine);
    std::tie(role.x, role.y) = std::tie(visit.homeX, visit.homeY);
    visits_.erase(role.id);
}

void DungeonServer::onTick(double seconds)
{
    for (Session* const player : server().players())
        if (isInside(*player))
            if (double& left = visits_.at(player->role->id).secondsLeft;
                left > 0 && (left -= seconds) <= 0)
                goHome(*player);
}

void DungeonServer::tellAims(Session& session, const List<Text>& lines)
{
    const auto schedule = make<LeftDisInfo>();
    schedule->mSchedule = lines;
    session.replyToWindow(dungeonWindow, 2, schedule);
}

void DungeonServer::tellAims(Session& session, const List<Ref<ShowInfo>>& blocks)
{
    const auto display = make<S_C_CopyLeftDisplayCommon>();
    display->infoList = blocks;
    session.replyToWindow(dungeonWindow, 25, display);
}

Ref<ShowInfo> DungeonServer::aim(const Text& title, const Text& words)
{
    const auto block = make<ShowInfo>();
    block->nType = 1;
    block->sTitle = title;
    block->sDesc = words;
    return block;
}

Ref<ShowInfo> DungeonServer::rewards(const Text& title, int32_t award)
{
    const auto block = make<ShowInfo>();
    block->nType = 2;
    block->sTitle = title;
    // These rewards are just shown. Giving them is the work of award.
    for (const auto& [type, count, bound] :
         JsonDB::Get_common_front_award_showDB(award)->_award.front()->_value) {
        block->award.add(make<CommonSpace::AwardItemNode>());
        block->award.back()->nItemID = type;
        block->award.back()->nItemMinNum = count;
    }
    return block;
}

DungeonServer::Items DungeonServer::award(Session& session, int32_t id, int32_t tenths)
{
    // The returned items are the ones given, so the caller can pass them on to tellResult.
    const Items items = itemsOf(id, tenths);
    for (const Ref<CommonSpace::ItemNode>& item : items)
        give(session, item->nItemID, item->nCount);
    return items;
}

DungeonServer::Items DungeonServer::itemsOf(int32_t id, int32_t tenths)
{
    Items items;
    for (const auto& [type, count, bound] :
         JsonDB::Get_common_front_award_showDB(id)->_award.front()->_value) {
        items.add(make<CommonSpace::ItemNode>());
        items.back()->nItemID = type;
        // The factor is in tenths and fractions are dropped: 5 pieces at 15 tenths become 7.
        items.back()->nCount = count * tenths / 10;
    }
    return items;
}

void DungeonServer::countDown(Session& session, int32_t seconds)
{
    NoticeServer::countDown(session, TopTips::FightBegins, seconds);
}

void DungeonServer::tellTime(Session& session, int32_t seconds)
{
    session.reply(Id::cNotifyFBCountDown, int32_t(0), seconds, Text());
}

// Revives a dead player. Otherwise the page of revival would cover the result, and follow him home.
void DungeonServer::raise(Session& fallen)
{
    part<HealthServer>().revive(fallen, HealthServer::AtRevivalPoint);
}

void DungeonServer::tellResult(Session& session, const Result& result)
{
    constexpr int32_t patience = 2;
    raise(session);
    release(session);
    // The server waits two seconds longer than the countdown that the client shows. The player
    // must still have his visit here.
    visits_.at(session.role->id).secondsLeft = result.seconds + patience;
    const auto end = make<DisPlay>();
    // Outcomes numbered above ActivityOver are sent as ActivityOver too. The flag in the next line
    // is set for ActivityOver itself alone.
    end->mPass = std::min<int32_t>(result.outcome, Result::ActivityOver);
    end->bIsActivty = result.outcome == Result::ActivityOver;
    end->mCountDown = result.seconds;
    end->nCopyTypeID = result.type;
    end->nCopyID = result.id;
    for (const Ref<CommonSpace::ItemNode>& item : result.items)
        end->mAwards.addAll({item->nItemID, item->nCount});
    session.replyToWindow(dungeonWindow, 1, end);
}

std::function<void(Session&)> DungeonServer::tellsLoss(int32_t type, int32_t id)
{
    // The function keeps a pointer to this server, so it must not be called after the server is
    // gone.
    return [this, type, id](Session& loser) { tellResult(loser, {Result::Lost, type, id}); };
}

}
