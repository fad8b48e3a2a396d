/*
 * Turns the table of celebrations into activities that run in rounds. onOpen() gives each one to
 * ActivityServer, with functions that build its page and handle its presses, and to the calendar,
 * which starts and ends its rounds. Kills and money are counted in the role's Progress, while
 * level, power and goods are read from the role when needed. stateOf() combines these with the
 * claims made so far, and pages, presses, mails and messages about reached goals all go by its
 * answer.
 */
#include "sandbox/activities/window/celebration_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "items/cells/item_cells.h"
#include "messages/GameActivity.h"
#include "protocol/records/ghost.h"
#include "sandbox/activities/window/celebrations.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/pvp/rankings/chart_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/land.h"
#include "tables/RechargeGradeDB.h"

#include <fmt/format.h>

namespace sandbox {

using namespace GameActivity;

namespace {

// The layouts whose page carries leadsTo: 6 sends it as openUID, 12 as openRankID. Layout 12 also
// gives prizes to the best when a round is over.
constexpr int32_t leadsOn = 6, ranking = 12;

List<Ref<NotifyItemInfo>> itemsOf(const char* pairs)
{
    return listOf(Rewards(Text(pairs)).entries, &NotifyItemInfo::nTypeid, &NotifyItemInfo::zipNum);
}

// Looks without taking anything; press() takes the goods later. A price with no entries can be
// paid, since all_of is true for an empty list.
bool canPay(const Session& session, const char* cost)
{
    const Belongings& own = session.role->state<Belongings>();
    return std::ranges::all_of(Rewards(Text(cost)).entries, [&](const Rewards::Entry& entry) {
        return own.count(entry.typeId) >= entry.count;
    });
}

// A celebration with nothing counted yet starts at 0. Measures not named here give 1, so a login
// goal that needs 1 is reached as soon as the player is in the game. Exchanges do not get this
// far, for stateOf() handles them first.
int64_t countOf(const Session& session, const Celebration& celebration)
{
    switch (celebration.measure) {
    case Measure::Level: return session.role->level;
    case Measure::Power: return session.role->state<Belongings>().wornPower();
    case Measure::Kills:
    case Measure::Recharge:
        return session.role->state<CelebrationServer::Progress>().counts[celebration.id];
    default: return 1;
    }
}

}

void CelebrationServer::onOpen()
{
    CalendarServer& calendar = part<CalendarServer>();
    // The functions made below hold a reference to the celebration, so the entries behind
    // celebrations() must outlive the server.
    for (const Celebration& celebration : celebrations()) {
        part<ActivityServer>().add({
            .id = celebration.id,
            .group = celebration.function,
            .name = celebration.name,
            .picture = celebration.picture,
            .page = [&](Session& session) { return pageOf(session, celebration); },
            .press = [&](Session& session, int32_t goal) { press(session, celebration, goal); },
        });
        // Only what was done in the round is paid by mail. A level lasts, so an absent player would
        // be paid for it in each round.
        if (celebration.measure == Measure::Kills || celebration.measure == Measure::Recharge)
            calendar.mailAtEnd(celebration.days, celebration.name,
                               [&](Session& session) { return unclaimed(session, celebration); });
        // begin() erases the counts and claims that unclaimed() reads, so a round's mail has to be
        // worked out before the next round begins for that player.
        calendar.atStart(celebration.days, [&](Session& session) { begin(session, celebration); });
        // Shared claims belong to no role, so begin() cannot reach them and they are emptied once
        // for the world.
        if (celebration.sharesLimits)
            calendar.inWorld(celebration.days, [this] { sharedClaims_.clear(); });
        if (celebration.layout == ranking)
            calendar.inWorld(celebration.days, [&] { awardBest(celebration); });
    }
}

// Joins the rewards with a bar before each one: "8013;5" and "19009;500" become
// "|8013;5|19009;500". The text stays empty if nothing is left to claim.
Text CelebrationServer::unclaimed(Session& session, const Celebration& celebration)
{
    Text rewards;
    for (int32_t index = 0; index < int32_t(celebration.goals.size()); ++index)
        if (stateOf(session, celebration, index) == GoalState::toClaim)
            rewards += Text("|") + celebration.goals[size_t(index)].reward;
    return rewards;
}

void CelebrationServer::begin(Session& session, const Celebration& celebration)
{
    Progress& progress = session.role->state<Progress>();
    progress.counts.erase(celebration.id);
    for (int32_t index = 0; index < int32_t(celebration.goals.size()); ++index) {
        progress.claims.erase(goalNumber(celebration.id, index));
        // Without this, a goal reached again in the new round would count as already told, and
        // tellReached() would stay silent about it.
        progress.toldGoals.erase(goalNumber(celebration.id, index));
    }
}

void CelebrationServer::awardBest(const Celebration& celebration)
{
    // Must stay sorted by place, because the first entry that fits wins. Place 2 is past 1 but
    // within 3, so it gets the second prize; place 11 fits none, and the loop ends there, as later
    // places win nothing either.
    constexpr std::pair<int32_t, const char*> prizes[] = {// the last place that wins the prize
                                                          {1, "8013;20|19009;2000"},
                                                          {3, "8013;10|19009;1000"},
                                                          {10, "8013;5|19009;500"}};
    int32_t place = 0;
    for (const Role* role : part<ChartServer>().ranked(celebration.leadsTo)) {
        ++place;
        const auto prize =
            std::ranges::find_if(prizes, [&](const auto& one) { return place <= one.first; });
        if (prize == std::end(prizes))
            return;
        // Invented players keep their places but get no mail, so a real player behind one is not
        // moved up.
        if (!PeopleServer::isInvented(role->id))
            part<MailServer>().send(
                *role, {.title = celebration.name,
                        .content = fmt::format("活动已经结束，你排在第{}名，特奉上大奖。", place),
                        .items = MailServer::attachments(prize->second)});
    }
}

Activity::Page CelebrationServer::pageOf(Session& session, const Celebration& celebration)
{
    const auto page = make<NotifyPanelInfo>();
    page->nInfo = make<NotifyActivityInfo>();
    page->nInfo->nType = celebration.layout;
    page->nInfo->nLeftTime = eventSecondsLeft(celebration.days);
    page->nInfo->nDesp = celebration.rules;
    page->nInfo->coinString = celebration.headline;
    if (celebration.layout == leadsOn)
        page->nInfo->openUID = celebration.leadsTo;
    if (celebration.layout == ranking)
        page->nInfo->openRankID = celebration.leadsTo;

    for (int32_t index = 0; const CelebrationGoal& told : celebration.goals) {
        const auto goal = make<NotifyRewardInfo>();
        // The words are known only at run time, hence fmt::runtime; a malformed placeholder would
        // throw here. Levels have a notation of their own, and other numbers are shortened.
        goal->despText = fmt::format(fmt::runtime(celebration.words),
                                     celebration.measure == Measure::Level
                                         ? Global::GetTotalLevelString(told.needed)
                                         : StringHelper::GetShortNum(told.needed));
        goal->rewardList = itemsOf(told.reward);
        goal->changeInfo = make<NotifyActivityChange>();
        goal->changeInfo->nSubID = goalNumber(celebration.id, index);
        goal->changeInfo->nState = stateOf(session, celebration, index);
        if (celebration.measure == Measure::Exchanges) {
            goal->duihuanInfo = make<NotifyDuiHuanInfo>();
            goal->duihuanInfo->sourceList = itemsOf(told.cost);
            goal->duihuanInfo->totalCount = told.needed;
            // For an exchange, needed is the limit: with 2 allowed and 1 made, 1 is left.
            goal->duihuanInfo->leftCount =
                told.needed - claims(session, celebration)[goal->changeInfo->nSubID];
            goal->duihuanInfo->nDuiHuanType = celebration.sharesLimits ? 2 : 1;
        }
        page->rewardInfo.add(goal);
        ++index;
    }
    return page;
}

// The order of the checks matters. An exchange can be repeated until its limit, so it is settled
// before the rule that one claim closes a goal. A claim is checked before the count, which still
// meets the goal afterwards. With 10 kills needed, 9 give notReached, 10 give toClaim, and a claim
// then gives claimed. An unreached goal for money gets a state of its own.
int32_t CelebrationServer::stateOf(Session& session, const Celebration& celebration, int32_t index)
{
    const CelebrationGoal& goal = celebration.goals[size_t(index)];
    const int32_t claimed = claims(session, celebration)[goalNumber(celebration.id, index)];
    if (celebration.measure == Measure::Exchanges) {
        if (claimed >= goal.needed)
            return GoalState::exchanged;
        return canPay(session, goal.cost) ? GoalState::toExchange : GoalState::lacksGoods;
    }
    if (claimed > 0)
        return GoalState::claimed;
    if (countOf(session, celebration) >= goal.needed)
        return GoalState::toClaim;
    if (celebration.measure == Measure::Recharge)
        return GoalState::recharge;
    return celebration.measure == Measure::Power ? GoalState::notYet : GoalState::notReached;
}

// Returns the map itself, so that press() can raise a number in place. Looking up a goal not
// claimed yet adds it with 0.
std::map<int32_t, int32_t>& CelebrationServer::claims(Session& session,
                                                      const Celebration& celebration)
{
    return celebration.sharesLimits ? atHome<CelebrationServer>().sharedClaims_
                                    : session.role->state<Progress>().claims;
}

void CelebrationServer::press(Session& session, const Celebration& celebration, int32_t number)
{
    // Undoes goalNumber(): 2003202 in celebration 20032 gives index 2. The number comes from the
    // client, so one outside the goals, such as 0, is ignored.
    const int32_t index = number - goalNumber(celebration.id, 0);
    if (index < 0 || index >= int32_t(celebration.goals.size()))
        return;
    const CelebrationGoal& goal = celebration.goals[size_t(index)];
    const int32_t state = stateOf(session, celebration, index);
    // The state is worked out anew here, whatever the client's page showed. take() runs just for
    // an exchange; if it fails, nothing is given or counted. The claim must be counted before the
    // replies below, which ask for the state again.
    if (state == GoalState::toClaim ||
        (state == GoalState::toExchange && take(session, goal.cost))) {
        give(session, goal.reward);
        ++claims(session, celebration)[number];
    } else
        NoticeServer::notice(session, state == GoalState::lacksGoods ? "材料不足，无法兑换"
                                                                     : "尚未达成领取条件");
    // An exchange also changes how many are left, and what the player can still pay.
    if (celebration.measure == Measure::Exchanges)
        part<ActivityServer>().tellPage(session, celebration.id);
    else
        ActivityServer::tellState(session, number, stateOf(session, celebration, index));
}

// The level is read from the role itself, so there is nothing to count, just goals to tell.
void CelebrationServer::onLevelChange(Session& session)
{
    tellReached(session, Measure::Level);
}

void CelebrationServer::onPayment(Session& session, int32_t grade)
{
    // A grade that is not in the table adds nothing.
    if (const Ref<RechargeGradeDB> row = JsonDB::RechargeGradeDBDict.get(grade))
        count(session, Measure::Recharge, row->_rechargePrice);
}

void CelebrationServer::onKill(Session& session, const Thing& monster)
{
    if (monster.type == InterMsg::InterGhost::GHOST_TYPE_MONSTER)
        count(session, Measure::Kills, 1);
}

// One deed counts for each celebration with the measure. The counts have to be raised first, since
// tellReached() judges by them.
void CelebrationServer::count(Session& session, Measure measure, int32_t more)
{
    for (const Celebration& celebration : celebrations())
        if (celebration.measure == measure)
            session.role->state<Progress>().counts[celebration.id] += more;
    tellReached(session, measure);
}

void CelebrationServer::tellReached(Session& session, Measure measure)
{
    auto& told = session.role->state<Progress>().toldGoals;
    for (const Celebration& celebration : celebrations()) {
        if (celebration.measure != measure)
            continue;
        for (int32_t index = 0; index < int32_t(celebration.goals.size()); ++index) {
            const int32_t number = goalNumber(celebration.id, index);
            // The number is inserted only once the goal can be claimed, and the insert succeeds
            // just the first time. So the 10th of 10 kills sends a message and the 11th does not.
            if (stateOf(session, celebration, index) == GoalState::toClaim &&
                told.insert(number).second)
                ActivityServer::tellState(session, number, GoalState::toClaim);
        }
    }
}

}
