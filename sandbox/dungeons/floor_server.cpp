/*
 * Keeps each player's progress through the dungeons with floors and answers the client's requests
 * to see, enter and sweep them. The progress is a Climb for each dungeon type in the role's state,
 * which all the methods share and the start of a day partly resets. enter picks the floor that is
 * due and hands the fight to TrialServer, whose callback leads to win, where the progress rises
 * and the prize is given. sweep skips the fights: it takes the price and collects the daily
 * rewards of the floors between today's highest and the highest ever.
 */
#include "sandbox/dungeons/floor_server.h"

#include "config/table_text.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/CommonSpace.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/dungeons/trial_server.h"
#include "sandbox/growth/innate_skills/innate_skill_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/people_server.h"
#include "tables/copy_common_configDB.h"

#include <fmt/format.h>

using Dungeons = LogicLibrary::ExperiencePanelLogic;

namespace sandbox {

// Reading also creates: a type that the role has no entry for gets a Climb with ever 0, today 0
// and one sweep. The result refers into the role's own state, so changes through it are kept
// although role is const.
static FloorServer::Climb& climbOf(const Role& role, int32_t type)
{
    return role.state<FloorServer::Climbs>()[type];
}

// Returns the floor that the player has to clear next. The floors of 仙门试炼 are climbed once and
// for all, those of the other dungeons anew each day.
static Ref<copy_common_configDB> floorDue(int32_t type, const FloorServer::Climb& climb)
{
    // With ever 4 in 仙门试炼, floor 5 is due; with today 1 and ever 8 in 通天塔, it is floor 2. The
    // result is null when there is no such floor, so callers have to check it.
    return Dungeons::GetCommonCopyConfigDb(
        type, (type == Dungeons::trial ? climb.ever : climb.today) + 1);
}

// Returns the price to sweep a floor for this scale of rewards, or none if the scale isn't offered.
static std::optional<int32_t> priceOf(const copy_common_configDB& floor, int32_t scale)
{
    // Scales are in tenths: 10 is the plain sweep, 15 gives one and a half times the rewards. A
    // plain sweep is free unless the row lists a price for it. Any other unlisted scale gives
    // nullopt, which must not be taken for a price of 0.
    constexpr int32_t plain = 10;
    for (const auto& [offered, price] : TableText::pairs(floor._sweep_param))
        if (offered == scale)
            return price;
    return scale == plain ? std::optional(0) : std::nullopt;
}

int32_t FloorServer::Climb::sweepsToOffer() const
{
    // A used-up sweep comes first: with sweeps 0 the result is 0, even when today has reached
    // ever. With one sweep left, today 1 and ever 8 give 1, while 4 and 4 give -1, so callers have
    // to test for more than 0.
    return sweeps > 0 && today >= ever ? -1 : sweeps;
}

bool FloorServer::hasTowerWork(const Role& role)
{
    const Climb& climb = climbOf(role, Dungeons::tower);
    const auto floor = floorDue(Dungeons::tower, climb);
    // floor is null when no floor is left to clear, so it is tested before its limits are read.
    // Floors left to sweep count as work whatever his level and power are.
    return climb.sweepsToOffer() > 0 || (floor && role.level >= floor->_limit_level &&
                                         CharacterServer::fightPower(role) >= floor->_recommend_bp);
}

bool FloorServer::canSweepPalace(const Role& role)
{
    return climbOf(role, Dungeons::palace).sweepsToOffer() > 0;
}

void FloorServer::onOpen()
{
    answer("copy", 100, &FloorServer::tell);
    answer("copy", 101, &FloorServer::enter);
    answer("copy", 102, &FloorServer::sweep);
    // ever has to outlast the day, so the map can't simply be emptied. A type without an entry
    // needs nothing, because a new Climb already stands at the start of a day.
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        for (auto& [type, climb] : session.role->state<Climbs>())
            climb.beginDay();
    });
}

void FloorServer::makeVeteran(Role& role)
{
    // Replaces the whole map, so a dungeon that isn't named here starts from a new Climb. The
    // tower is left with floors 2 to 8 to sweep, the palace with none.
    role.state<Climbs>() = {{Dungeons::trial, {.ever = 4}},
                            {Dungeons::tower, {.ever = 8, .today = 1}},
                            {Dungeons::palace, {.ever = 4, .today = 4}}};
}

static int32_t floorOfStandIn(int64_t id)
{
    switch (id) {
    case PeopleServer::Veteran: return 9;
    case PeopleServer::Dancer: return 6;
    case PeopleServer::Swordsman: return 3;
    }
    return 0;
}

List<Ref<copy::RankRoleInfo>>
FloorServer::ranking(const std::function<int32_t(const Role&)>& floorOf) const
{
    constexpr size_t places = 3;
    std::vector<std::pair<int32_t, const Role*>> climbers;
    for (const Role* const role : part<PeopleServer>().all())
        if (const int32_t floor =
                PeopleServer::isStandIn(role->id) ? floorOfStandIn(role->id) : floorOf(*role);
            floor > 0)
            climbers.emplace_back(floor, role);
    std::ranges::stable_sort(climbers, std::greater(), &std::pair<int32_t, const Role*>::first);
    climbers.resize(std::min(climbers.size(), places));
    const List<Ref<copy::RankRoleInfo>> best;
    for (const auto& [floor, role] : climbers) {
        const Looks& looks = role->state<Looks>();
        const auto player = make<copy::RankRoleInfo>();
        player->nRoleID = std::to_string(role->id);
        player->sRoleName = role->name;
        player->nHeadBackgroundID = looks.shown(Looks::Frame);
        player->nHeadID = looks.shown(Looks::Portrait);
        player->nSex = role->gender;
        player->nCareer = role->job;
        player->nLayer = floor;
        best.add(player);
    }
    return best;
}

void FloorServer::tell(Session& session, const copy::C_S_Get_Brief_Info& request)
{
    // TeamCopyServer answers for the dungeons of teams.
    if (request.nCopyTypeID >= Dungeons::immortal)
        return;
    const Climb& climb = climbOf(*session.role, request.nCopyTypeID);
    const auto brief = make<copy::S_C_Brief_Info>();
    brief->nCopyTypeID = request.nCopyTypeID;
    brief->nSweepParam = climb.sweepsToOffer();
    brief->nFinishMaxLayer = climb.ever;
    brief->nDailyFinishMaxLayer = climb.today;
    // Ranks by ever, so a new day doesn't empty the list.
    brief->rank = ranking([type = int32_t(request.nCopyTypeID)](const Role& role) {
        return role.state<Climbs>()[type].ever;
    });
    session.replyToWindow(2000, 0, brief);
}

// The player gets the floor that he has to clear next, whichever he asks for.
void FloorServer::enter(Session& session, const copy::C_S_Enter_Copy& request)
{
    const int32_t type = request.nCopyTypeID;
    if (Dungeons::CheckIsSelfBoss(type) || type >= Dungeons::immortal)
        return;
    const Climb& climb = climbOf(*session.role, type);
    const auto floor = floorDue(type, climb);
    if (!floor)
        return session.refuse("已通关全部层数");
    if (session.role->level < floor->_limit_level)
        return session.refuse(fmt::format("达到{}级才能挑战", floor->_limit_level));
    // Only the first pair of the row is fought, so the row has to hold at least one.
    const auto [monster, count] = TableText::pairs(floor->_monster)[0];
    // The award named here follows the same rule as in win, which chooses again when the fight is
    // over. The callback holds floor by value, so the row is still there by then.
    part<TrialServer>().begin(
        session, {.map = floor->_map_id,
                  .monsterKind = monster,
                  .count = count,
                  .seconds = floor->_limit_time,
                  .title = fmt::format("{}第{}层", floor->_copy_name, floor->_layer),
                  .award = floor->_layer > climb.ever ? floor->_front_first_finish_awards
                                                      : floor->_front_daily_finish_awards,
                  .won = [this, floor](Session& winner, double) { win(winner, *floor); },
                  .lost = part<DungeonServer>().tellsLoss(
                      type, Dungeons::GetConfigId(type, floor->_layer))});
}

void FloorServer::win(Session& winner, const copy_common_configDB& floor)
{
    Climb& climb = climbOf(*winner.role, floor._type_id);
    // Has to be chosen before ever is raised below, or a first clearing would pass for a repeat.
    // Floor 5 with ever 4 earns the first prize, floor 2 with ever 8 the daily one.
    const int32_t prize = floor._layer > climb.ever ? floor._front_first_finish_awards
                                                    : floor._front_daily_finish_awards;
    // If floor 5 is won after beginDay has set today to 0, then 0 + 1 isn't 5 and today stays 0,
    // so floors 1 to 4 of the new day aren't skipped. ever still rises.
    if (climb.today + 1 == floor._layer)  // A new day may have begun during the fight.
        climb.today = floor._layer;
    climb.ever = std::max(climb.ever, floor._layer);
    part<InnateSkillServer>().tellPower(winner);
    part<DungeonServer>().tellResult(winner, {DungeonServer::Result::Won, floor._type_id,
                                              Dungeons::GetConfigId(floor._type_id, floor._layer),
                                              part<DungeonServer>().award(winner, prize)});
}

void FloorServer::sweep(Session& session, const copy::C_S_Sweep_Copy_Req& request)
{
    enum { NoMoreToday = -2, NothingLeft = -3 };
    const int32_t type = request.nCopyTypeID;
    if (Dungeons::CheckIsSelfBoss(type))
        return;
    Climb& climb = climbOf(*session.role, type);
    const auto result = make<copy::S_C_Sweep_Copy_Res>();
    result->nCopyTypeID = type;
    // If both are true, as right after a sweep, the answer is NothingLeft. Past this test ever is
    // at least 1, so the row looked up next is that of a cleared floor.
    if (climb.today >= climb.ever || climb.sweeps < 1) {
        result->nRet = climb.today >= climb.ever ? NothingLeft : NoMoreToday;
        return session.replyToWindow(2002, 0, result);
    }
    // The highest floor's row sets the price for each floor swept: a price of 10 with today 1 and
    // ever 8 costs 10 * 7 = 70. An unlisted scale is refused before anything is taken, and climb
    // doesn't change until he has paid.
    const auto price = priceOf(*Dungeons::GetCommonCopyConfigDb(type, climb.ever), request.nScale);
    if (!price || !take(session, ItemType::diamonds, *price * (climb.ever - climb.today)))
        return session.refuse("钻石不足");
    std::map<int32_t, int32_t> prizes;
    // One sweep covers all the floors, so sweeps drops once, before the first pass. today is
    // raised before the lookup, so 1 and 8 lead through floors 2 to 8 and end with today equal to
    // ever.
    for (--climb.sweeps; climb.today < climb.ever;) {
        const auto floor = Dungeons::GetCommonCopyConfigDb(type, ++climb.today);
        for (const Ref<CommonSpace::ItemNode>& item :
             DungeonServer::itemsOf(floor->_front_daily_finish_awards, request.nScale))
            prizes[item->nItemID] += item->nCount;
    }
    for (const auto& [item, count] : prizes) {
        give(session, item, count);
        // The list is flat, with ids and counts by turns: two kinds of items make four entries.
        result->itemList.addAll({item, count});
    }
    session.replyToWindow(2002, 0, result);
}

}
