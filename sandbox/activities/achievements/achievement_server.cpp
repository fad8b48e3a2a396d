#include "sandbox/activities/achievements/achievement_server.h"

#include "config/json_db.h"
#include "items/cells/item_cells.h"
#include "protocol/records/ghost.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/world/land.h"
#include "tables/achievementDB.h"
#include "tables/achievement_attrDB.h"

namespace sandbox {

using namespace AchieveSystem;

namespace {

constexpr int32_t goalsWindow = 20, achievementPoints = 19021;
enum GoalKind { ByLevel = 1, ByPower, ByKills };
enum GoalStage { GoalClaimed = 2, GoalUnderWay, GoalToClaim };
enum PageStage { PageUnderWay, PageReady, PageFinished = 3 };

int64_t progressOf(const Role& role, const achievementDB& goal)
{
    switch (goal._t_type) {
    case ByLevel: return role.level;
    case ByPower: return CharacterServer::fightPower(role);
    default: return role.state<AchievementServer::Goals>().kills;
    }
}

int32_t stageOf(const Role& role, const achievementDB& goal)
{
    if (role.state<AchievementServer::Goals>().claimed.contains(goal._t_id))
        return GoalClaimed;
    return progressOf(role, goal) >= goal._t_task_param1 ? GoalToClaim : GoalUnderWay;
}

List<Ref<achievementDB>> goalsOf(int32_t page)
{
    const List<Ref<achievementDB>> goals = JsonDB::achievementDBDict.values();
    goals.removeIf([page](const auto& goal) { return goal->_t_page != page; });
    return goals;
}

int32_t pageStageOf(const Role& role, int32_t page)
{
    if (role.state<AchievementServer::Goals>().claimedPages.contains(page))
        return PageFinished;
    const auto isClaimed = [&](const auto& goal) { return stageOf(role, *goal) == GoalClaimed; };
    return std::ranges::all_of(goalsOf(page).view(), isClaimed) ? PageReady : PageUnderWay;
}

// Returns whether the page has a reward to claim, for one of its goals or for all of them.
bool hasAwardOn(const Role& role, int32_t page)
{
    const auto isToClaim = [&](const auto& goal) { return stageOf(role, *goal) == GoalToClaim; };
    return std::ranges::any_of(goalsOf(page).view(), isToClaim) ||
           pageStageOf(role, page) == PageReady;
}

List<int32_t> pagesOf(const Role& role)
{
    const List<int32_t> pages;
    for (const auto& [id, page, _] : JsonDB::achievement_attrDBDict)
        if (role.level >= page->_need_level)
            pages.add(id);
    return pages;
}

Ref<S_C_AchieveInfo> infoOf(const Role& role, const achievementDB& goal)
{
    const auto info = make<S_C_AchieveInfo>();
    info->typeid_ = goal._t_id;
    info->exp = progressOf(role, goal);
    info->state = stageOf(role, goal);
    return info;
}

}

void AchievementServer::onOpen()
{
    answer("achieve", 100, &AchievementServer::tellAll, Request::Form::Blank);
    answer("achieve", 200, &AchievementServer::tellPage);
    answer("achieve", 300, &AchievementServer::claim);
    answer("achieve", 600, &AchievementServer::claimPage);
}

// The client opens the first unfinished page, so the goals of that page follow at once.
void AchievementServer::tellAll(Session& session)
{
    const auto preview = make<S_C_Achievepreview>();
    for (const int32_t id : pagesOf(*session.role)) {
        const bool isFinished = pageStageOf(*session.role, id) == PageFinished;
        const auto page = make<achievePageInfo>();
        page->pageid = id;
        page->activateState = isFinished;
        preview->List.add(page);
        if (preview->choosePage == 0 && !isFinished)
            preview->choosePage = id;
    }
    if (preview->List.empty())
        return;
    if (preview->choosePage == 0)
        preview->choosePage = preview->List.back()->pageid;
    session.replyToWindow(goalsWindow, 1, preview);
    tellGoals(session, preview->choosePage);
    tellRedPoints(session);
}

void AchievementServer::tellPage(Session& session, const C_S_ReqSinglePage& request)
{
    if (pagesOf(*session.role).contains(request.pageid))
        tellGoals(session, request.pageid);
}

void AchievementServer::tellGoals(Session& session, int32_t page)
{
    const auto told = make<S_C_Achievesystem>();
    told->type = page;
    told->bossState = pageStageOf(*session.role, page);
    for (const auto& goal : goalsOf(page))
        told->info.add(infoOf(*session.role, *goal));
    session.replyToWindow(goalsWindow, 2, told);
}

void AchievementServer::tellRedPoints(Session& session)
{
    const auto told = make<S_C_PageLabelRedPoint>();
    for (const int32_t page : pagesOf(*session.role)) {
        if (!hasAwardOn(*session.role, page))
            continue;
        told->RedPointList.add(make<RedPointInfo>());
        told->RedPointList.back()->pageid = page;
    }
    session.replyToWindow(goalsWindow, 5, told);
}

bool AchievementServer::hasWork(const Role& role)
{
    return std::ranges::any_of(pagesOf(role).view(),
                               [&](int32_t page) { return hasAwardOn(role, page); });
}

void AchievementServer::claim(Session& session, const C_S_GetAchieveAward& request)
{
    const Ref<achievementDB> goal = JsonDB::achievementDBDict.get(request.AchieveID);
    if (!goal || !pagesOf(*session.role).contains(goal->_t_page) ||
        stageOf(*session.role, *goal) != GoalToClaim)
        return;
    session.role->state<Goals>().claimed.insert(goal->_t_id);
    for (const Rewards::Entry& reward : Rewards(goal->_t_reward1).entries)
        give(session, reward.typeId, reward.count);
    give(session, achievementPoints, goal->_t_point);
    session.replyToWindow(goalsWindow, 3, infoOf(*session.role, *goal));
    if (pageStageOf(*session.role, goal->_t_page) == PageReady) {
        const auto ready = make<S_C_UpdatePageState>();
        ready->pageid = goal->_t_page;
        ready->bossState = PageReady;
        session.replyToWindow(goalsWindow, 6, ready);
    }
    tellRedPoints(session);
}

void AchievementServer::claimPage(Session& session, const C_S_GetPageAward& request)
{
    const Ref<achievement_attrDB> page = JsonDB::achievement_attrDBDict.get(request.pageid);
    if (!page || pageStageOf(*session.role, request.pageid) != PageReady)
        return;
    session.role->state<Goals>().claimedPages.insert(request.pageid);
    part<DungeonServer>().award(session, page->_awards_front);
    const auto finished = make<S_C_UpdatePageState>();
    finished->pageid = request.pageid;
    finished->bossState = PageFinished;
    session.replyToWindow(goalsWindow, 6, finished);
    tellRedPoints(session);
}

void AchievementServer::onLevelChange(Session& session)
{
    tellProgress(session);
}

void AchievementServer::onKill(Session& session, const Thing& monster)
{
    if (monster.type != InterMsg::InterGhost::GHOST_TYPE_MONSTER)
        return;
    ++session.role->state<Goals>().kills;
    session.role->state<Goals>().areKillsTold = false;
}

void AchievementServer::onTick(double seconds)
{
    untilNextLook -= seconds;
    if (untilNextLook > 0)
        return;
    untilNextLook = 1;
    for (Session* session : server().players())
        if (!std::exchange(session->role->state<Goals>().areKillsTold, true))
            tellProgress(*session);
}

// Tells the client of the goals that count kills, and of any other once, as soon as its reward can
// be claimed.
void AchievementServer::tellProgress(Session& session)
{
    bool isNew = false;
    for (const int32_t page : pagesOf(*session.role))
        for (const auto& goal : goalsOf(page)) {
            int32_t& told = session.role->state<Goals>().toldStates[goal->_t_id];
            const int32_t stage = stageOf(*session.role, *goal);
            const bool isReached = stage == GoalToClaim && std::exchange(told, stage) != stage;
            isNew |= isReached;
            if (isReached || (goal->_t_type == ByKills && stage != GoalClaimed))
                session.replyToWindow(goalsWindow, 3, infoOf(*session.role, *goal));
        }
    if (isNew)
        tellRedPoints(session);
}

}
