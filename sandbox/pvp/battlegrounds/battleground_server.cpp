/*
 * Runs two battlegrounds, one with two camps and one with three, through matches that go from
 * Searching to Found, Fighting and Over. signUp gathers fighters in a match, onTick announces it
 * when the wait is up, and the first fighter to enter starts the battle. Kills reach creditKill
 * from onKill and noteFall and raise the scores, which goOn checks until end ranks and rewards the
 * fighters. The shared state is matches_; a fighter's position in his match decides his camp, so
 * fighters are removed only while a match is still searching.
 */
#include "sandbox/pvp/battlegrounds/battleground_server.h"

#include "config/json_db.h"
#include "messages/CommonSpace.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GrabFlagWar.h"
#include "messages/PeakednessFight.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/pvp/camps/camp_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/names.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/activity_name_configDB.h"
#include "tables/grab_flag_war_rank_awardDB.h"
#include "tables/peakedness_fight_rank_awardDB.h"
#include "tables/system_openDB.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

// A Battle value is the index of its row, so the rows must stay in the order of that enumeration.
constexpr struct {
    int32_t window, activity, page, camps;
    const char *system, *map, *link;
} battles[] = {
    {44, 8, 1020, 2, "peakedness_fight", "peakfight", "join_peakedness"},
    {43, 9, 1019, 3, "grab_flag_war", "flagwar", "join_grabflag"},
};

constexpr const char* campNames[] = {"红方", "蓝方", "黄方"};
// places has to be divisible by the camps of either battle, 2 and 3, for the shares in end to come
// out. Six kills of 50 points reach creditMax.
constexpr int32_t places = 6, creditMax = 300, creditOfKill = 50, battleSeconds = 120, award = 1560;
constexpr int64_t standIns[] = {PeopleServer::Dancer, PeopleServer::Mage, PeopleServer::Archer,
                                PeopleServer::Swordsman, PeopleServer::Novice};

// The pills that a player gets at the end for his points, beside the award that all get.
constexpr int32_t potentialPill = 8141;
struct Tier {
    int32_t points, pills;
};
// Must rise by points, since upper_bound searches it.
constexpr Tier tiers[] = {{50, 1}, {150, 2}, {300, 3}};

const Text& nameOf(BattlegroundServer::Battle battle)
{
    return JsonDB::Get_activity_name_configDB(battles[battle].activity)->_activity_name;
}

// The two battles have messages of their own, which only differ by the third camp. So templates
// fill them.
template<class Found, class Player>
Ref<Object> foundPlayers(const std::vector<const Role*>& roles)
{
    const auto found = make<Found>();
    for (const Role* const role : roles) {
        const auto player = make<Player>();
        player->strName = role->name;
        player->nJob = role->job;
        player->gender = role->gender;
        found->lstSignUpPlayerInfo.add(player);
    }
    return found;
}

struct Line {
    int64_t role;
    Text name;
    int32_t camp, points, kills, falls;
};

DungeonServer::Items rankAward(int32_t place, BattlegroundServer::Battle battle)
{
    const auto awardIn = [place](const auto& places) {
        const auto row = places.get(place);
        return row ? DungeonServer::itemsOf(row->_awards_front) : DungeonServer::Items();
    };
    return battle == BattlegroundServer::PeakFight
               ? awardIn(JsonDB::peakedness_fight_rank_awardDBDict)
               : awardIn(JsonDB::grab_flag_war_rank_awardDBDict);
}

// Returns a fighter's rewards at the end. That for his place comes only once a day, since he can
// fight again at once.
DungeonServer::Items rewardFor(const Role& role, const std::vector<Line>& ranking,
                               BattlegroundServer::Battle battle)
{
    const DungeonServer::Items items = DungeonServer::itemsOf(award);
    const auto own = std::ranges::find(ranking, role.id, &Line::role);
    // Finds the first tier that is still out of reach; the one before it is paid. 150 points stop
    // at the tier of 300 and bring 2 pills, 49 points bring none. The tiers don't add up.
    const auto next = std::ranges::upper_bound(tiers, own->points, {}, &Tier::points);
    if (next != std::begin(tiers)) {
        items.add(make<CommonSpace::ItemNode>());
        items.back()->nItemID = potentialPill;
        items.back()->nCount = std::prev(next)->pills;
    }
    bool& hadRankAward = role.state<BattlegroundServer::Today>().hadRankAward[battle];
    if (!hadRankAward) {
        const auto ofPlace = rankAward(int32_t(own - ranking.begin()) + 1, battle);
        items.addAll(ofPlace);
        // An empty award doesn't use up the day's chance. As the flag is set here, this function
        // may run only once for each fighter in a battle.
        hadRankAward = !ofPlace.empty();
    }
    return items;
}

// A player who kills monsters beats stand-ins. These defeats are shared out among the stand-ins of
// the other camps.
void dealFalls(std::vector<Line>& ranking, int32_t camp, int32_t falls)
{
    std::vector<Line*> foes;
    for (Line& line : ranking)
        if (PeopleServer::isStandIn(line.role) && line.camp != camp)
            foes.push_back(&line);
    for (int32_t i = 0; i < falls && !foes.empty(); ++i)
        ++foes[size_t(i) % foes.size()]->falls;
}

template<class End, class Row>
Ref<Object> endOf(const std::vector<Line>& ranking, bool isWon, const DungeonServer::Items& items)
{
    const auto end = make<End>();
    end->bWin = isWon;
    end->nLeftTime = 15;
    end->itemList = items;
    for (const Line& line : ranking) {
        const auto row = make<Row>();
        row->playerName = line.name;
        row->nCredit = line.points;
        row->nKillPlayerCount = line.kills;
        row->nBeKilledPlayerCount = line.falls;
        end->rankList.add(row);
    }
    return end;
}

}

int32_t BattlegroundServer::Fighter::points() const
{
    return creditOfKill * kills;
}

bool BattlegroundServer::Fighter::isOwedAReward() const
{
    // Matters for fighters who are away: without a kill, or after moving on to another battle,
    // they get no mail. Those present at the end are rewarded without this test.
    return kills > 0 && !hasGoneOn;
}

int32_t BattlegroundServer::Match::campOf(const Fighter& fighter) const
{
    // The position is worked out from the address, so the argument must be an element of fighters
    // and not a copy. Position 4 is camp 0 of two, but camp 1 of three.
    return int32_t(&fighter - fighters.data()) % battles[battle].camps;
}

// The players have the first places, and stand-ins the others. Each camp has every second or third
// place.
bool BattlegroundServer::Match::hasStandIns(int32_t camp) const
{
    const int32_t camps = battles[battle].camps, lastPlace = places - camps + camp;
    return camp < camps && lastPlace >= int32_t(fighters.size());
}

std::array<int32_t, 3> BattlegroundServer::Match::scores() const
{
    std::array<int32_t, 3> scores = others;
    for (const Fighter& fighter : fighters)
        scores[size_t(campOf(fighter))] += fighter.points();
    return scores;
}

void BattlegroundServer::onOpen()
{
    answer("peakedness_fight", 101, &BattlegroundServer::signUp<PeakFight>);
    answer("grab_flag_war", 101, &BattlegroundServer::signUp<FlagWar>);
    answer("peakedness_fight", 103, &BattlegroundServer::enter<PeakFight>);
    answer("grab_flag_war", 103, &BattlegroundServer::enter<FlagWar>);
    answer("peakedness_fight", 106, &BattlegroundServer::invite<PeakFight>);
    answer("grab_flag_war", 106, &BattlegroundServer::invite<FlagWar>);
    // Cancelling and leaving don't depend on the kind of battle, so one handler serves both. The
    // others are templates because such a handler gets only the session and still has to know its
    // battle.
    for (const auto& battle : battles) {
        answer(battle.system, 102, &BattlegroundServer::cancel);
        answer(battle.system, 104, &BattlegroundServer::leave);
    }
    part<CalendarServer>().renew<Today>(eachDay);
}

template<BattlegroundServer::Battle battle>
void BattlegroundServer::signUp(Session& session)
{
    if (isOnAGround(session))
        return session.refuse("请先离开当前的地图");
    if (const Match* const sought = find(session, Match::Searching).first;
        sought && sought->battle != battle)
        return session.refuse(fmt::format("请先停止匹配{}", nameOf(sought->battle)));
    // An older search is given up, so that a player doesn't wait in two matches. This can erase
    // matches, so sought must not be used after it.
    cancel(session);
    // Signing up again gives up the reward of a battle he has left, since find and isOwedAReward
    // pass over him from now on.
    if (const auto [left, fighter] = find(session, Match::Fighting); left)
        fighter->hasGoneOn = true;
    const auto open = std::ranges::find_if(matches_, [this](const Match& match) {
        return match.battle == battle && match.stage == Match::Searching &&
               match.fighters.size() < places && !isPutOff(match);
    });
    // A new match gets a line number of its own, which enter passes on when it leads the fighters
    // to the ground.
    Match& match = open == matches_.end() ? matches_.emplace_back(battle, ++lastLine_) : *open;
    match.fighters.push_back({session.role->id});
    // The message is the same for both battles.
    const auto status = make<PeakednessFight::Msg_S2C_SignUpStatus>();
    status->nStatus = 1;
    session.replyToWindow(battles[battle].window, 1, status);
}

void BattlegroundServer::cancel(Session& session)
{
    for (Match& match : matches_)
        if (match.stage == Match::Searching)
            std::erase_if(match.fighters,
                          [&](const Fighter& fighter) { return fighter.role == session.role->id; });
    std::erase_if(matches_, [](const Match& match) { return match.fighters.empty(); });
}

template<BattlegroundServer::Battle battle>
void BattlegroundServer::invite(Session& session)
{
    session.alert("已向全服发出邀请");
    const Text call =
        fmt::format("{}邀请你参加{}！[url=event:{}][06a611]前往报名[-][/url]",
                    inNotice(session.role->name), nameOf(battle), battles[battle].link);
    for (Session* const other : server().players())
        if (other != &session)
            other->alert(call);
}

// Returns how many seconds a match looks for players. It is longer while somebody could still sign
// up: who has the level for it, and isn't in such a battle already.
double BattlegroundServer::secondsToMatch(const Match& match) const
{
    const auto& battle = battles[match.battle];
    const int32_t leastLevel = JsonDB::Get_system_openDB(battle.page)->_t_level_active;
    const auto mayCome = [&](const Session* player) {
        return player->role->level >= leastLevel &&
               !part<DungeonServer>().isInside(*player, battle.map);
    };
    const auto able = size_t(std::ranges::count_if(server().players(), mayCome));
    // With three able players, two sign-ups wait 25 seconds; the third brings the limit down to 4,
    // which the match may have passed already, since its time isn't reset. A single able player
    // waits 4 seconds.
    return match.fighters.size() < std::min<size_t>(places, able) ? 25 : 4;
}

bool BattlegroundServer::isOnAGround(const Session& session) const
{
    return std::ranges::any_of(battles, [&](const auto& battle) {
        return part<DungeonServer>().isInside(session, battle.map);
    });
}

bool BattlegroundServer::fightsElsewhere(const Fighter& fighter) const
{
    const Session* const session = part<PeopleServer>().sessionOf(fighter.role);
    return session && (part<DungeonServer>().isHeld(*session) || isOnAGround(*session));
}

// Whether all who wait for this match are still in another fight. Nobody else may join them, since
// he would be sent into the battle alone.
bool BattlegroundServer::isPutOff(const Match& match) const
{
    return std::ranges::all_of(match.fighters,
                               [this](const Fighter& fighter) { return fightsElsewhere(fighter); });
}

// Lets players who are still in another fight go on waiting, in a new match.
void BattlegroundServer::keepFighters(Match& match)
{
    const auto isKept = [this](const Fighter& fighter) { return fightsElsewhere(fighter); };
    // The new match takes over the seconds already waited. It goes to the front because onTick is
    // walking through the matches when it calls this, and so doesn't come to it in the same tick.
    Match next{match.battle, ++lastLine_, Match::Searching, match.seconds};
    std::ranges::copy_if(match.fighters, std::back_inserter(next.fighters), isKept);
    std::erase_if(match.fighters, isKept);
    if (!next.fighters.empty())
        matches_.push_front(next);
}

void BattlegroundServer::announce(Match& match)
{
    match.stage = Match::Found;
    // From here the seconds count the time to come in; onTick drops the match after 30 if nobody
    // has started it.
    match.seconds = 0;
    std::vector<const Role*> roles;
    for (const Fighter& fighter : match.fighters)
        roles.push_back(part<PeopleServer>().find(fighter.role));
    for (size_t i = 0; roles.size() < places && i < std::size(standIns); ++i)
        roles.push_back(part<PeopleServer>().find(standIns[i]));
    const auto found = match.battle == PeakFight
                           ? foundPlayers<PeakednessFight::Msg_S2C_GetSignUpPlayerInfo,
                                          PeakednessFight::sSignUpPlayerInfo>(roles)
                           : foundPlayers<GrabFlagWar::Msg_S2C_GetSignUpPlayerInfo,
                                          GrabFlagWar::sSignUpPlayerInfo>(roles);
    for (const Fighter& fighter : match.fighters)
        part<PeopleServer>().tell(fighter.role,
                                  windowMessage(battles[match.battle].window, 0, found));
}

// A player who hasn't signed up gets a battle of his own.
template<BattlegroundServer::Battle battle>
void BattlegroundServer::enter(Session& session)
{
    const char* const ground = battles[battle].map;
    if (part<DungeonServer>().isInside(session, ground) || part<DungeonServer>().detains(session))
        return;
    // A running battle goes first, so a player who left it comes back to his own fighter, points
    // and camp.
    auto [match, fighter] = find(session, Match::Fighting);
    if (!match)
        std::tie(match, fighter) = find(session, Match::Found);
    if (!match || match->battle != battle) {
        if (match && match->stage == Match::Fighting)
            fighter->hasGoneOn = true;
        match = &matches_.emplace_back(battle, ++lastLine_, Match::Found);
        fighter = &match->fighters.emplace_back(session.role->id);
    }
    const int32_t camp = match->campOf(*fighter);
    part<CampServer>().lead(session, ground, match->line, camp + 1, campNames[camp]);
    // Only the first to arrive finds the match in this stage; begin moves it on, so the foes are
    // set out once. He must have been led to the ground already, as begin places them by his
    // position.
    if (match->stage == Match::Found)
        begin(*match, session);
    tellField(session, *match, *fighter);
    tellRanking(session, *match, *fighter);
}

void BattlegroundServer::begin(Match& match, Session& first)
{
    constexpr int32_t foes = 4, foe = 2007;
    match.stage = Match::Fighting;
    match.seconds = 0;
    for (int32_t i = 0; i < foes; ++i)
        part<MapServer>().add(
            part<MapServer>().landOf(first),
            monsterAt(foe, first.role->x + 3 + i % 2 * 3, first.role->y + i * 2 - 3));
}

void BattlegroundServer::leave(Session& session)
{
    // His fighter stays in the match, so he can come back, or gets his reward by mail if he has a
    // kill.
    if (isOnAGround(session))
        part<DungeonServer>().goHome(session);
}

void BattlegroundServer::onKill(Session& session, const Thing&)
{
    const auto [match, fighter] = fightOf(session);
    if (!match)
        return;
    ++fighter->standInsBeaten;
    creditKill(*match, session, *fighter);
}

void BattlegroundServer::noteFall(Session& winner, Session& fallen)
{
    const auto [match, fighter] = fightOf(winner);
    const auto [sameMatch, loser] = fightOf(fallen);
    // Points are given only if both are in the same running match. The fall is noted on the loser
    // himself, so standInsBeaten isn't raised.
    if (!match || match != sameMatch)
        return;
    ++loser->falls;
    creditKill(*match, winner, *fighter);
}

void BattlegroundServer::creditKill(Match& match, Session& session, Fighter& fighter)
{
    ++fighter.kills;
    // The scores are summed up from the kills, so the kill has to be counted before the teams are
    // told. Reaching creditMax is noticed at the next tick.
    tellTeams(match);
    tellRanking(session, match, fighter);
}

void BattlegroundServer::onTick(double seconds)
{
    constexpr double secondsToCome = 30;
    for (Match& match : matches_) {
        match.seconds += seconds;
        if (match.stage == Match::Searching && match.seconds >= secondsToMatch(match) &&
            !isPutOff(match)) {
            // Those busy in another fight are moved out before the announcement. isPutOff has made
            // sure that at least one fighter stays.
            keepFighters(match);
            announce(match);
        } else if (match.stage == Match::Fighting)
            goOn(match, seconds);
    }
    // Done after the loop, since erasing a match inside it would break the walk. Searching matches
    // with fighters stay, and the comparison needs Over to come after Fighting in the enumeration.
    std::erase_if(matches_, [&](Match& match) {
        return match.fighters.empty() || match.stage >= Match::Fighting
                   ? isDeserted(match)
                   : match.stage == Match::Found && match.seconds >= secondsToCome;
    });
}

// Whether the battle can be dropped because nobody is there. If somebody who has left is still to
// be rewarded, it goes on without him to its end.
bool BattlegroundServer::isDeserted(Match& match)
{
    const bool isAwaited = match.stage == Match::Fighting &&
                           std::ranges::any_of(match.fighters, &Fighter::isOwedAReward);
    return !isAwaited && present(match).empty();
}

void BattlegroundServer::goOn(Match& match, double seconds)
{
    constexpr double restOfOthers = 6;
    if (int32_t(match.seconds / restOfOthers) !=
        int32_t((match.seconds - seconds) / restOfOthers)) {
        match.others[1] += match.hasStandIns(1) ? 12 : 0;
        match.others[2] += match.hasStandIns(2) ? 8 : 0;
        tellTeams(match);
    }
    if (match.seconds >= battleSeconds || std::ranges::max(match.scores()) >= creditMax)
        end(match);
}

std::pair<BattlegroundServer::Match*, BattlegroundServer::Fighter*>
BattlegroundServer::find(const Session& session, Match::Stage stage)
{
    // The pointers hold only until a match is dropped or fighters are added or removed. Fighters
    // who have gone on are left out, so one who has started again is found in his newer match.
    for (Match& match : matches_)
        if (match.stage == stage)
            for (Fighter& fighter : match.fighters)
                if (fighter.role == session.role->id && !fighter.hasGoneOn)
                    return {&match, &fighter};
    return {};
}

// Returns the battle that the player is in. There is none while he isn't on its ground.
std::pair<BattlegroundServer::Match*, BattlegroundServer::Fighter*>
BattlegroundServer::fightOf(const Session& session)
{
    const auto found = find(session, Match::Fighting);
    return found.first && part<DungeonServer>().isInside(session, battles[found.first->battle].map)
               ? found
               : std::pair<Match*, Fighter*>();
}

std::vector<std::pair<Session*, BattlegroundServer::Fighter*>>
BattlegroundServer::present(Match& match)
{
    std::vector<std::pair<Session*, Fighter*>> present;
    for (Fighter& fighter : match.fighters)
        if (Session* const session = part<PeopleServer>().sessionOf(fighter.role);
            session && !fighter.hasGoneOn &&
            part<DungeonServer>().isInside(*session, battles[match.battle].map))
            present.emplace_back(session, &fighter);
    return present;
}

void BattlegroundServer::tellField(Session& session, const Match& match, const Fighter& fighter)
{
    const auto scores = match.scores();
    // The two messages are different types that share these fields, so a generic lambda fills
    // both. Camps count from 0 in the match, but from 1 for the client.
    const auto tell = [&](const auto& field) {
        field->nMyTeamId = match.campOf(fighter) + 1;
        field->nLeftTime = battleSeconds - int32_t(match.seconds);
        field->nCreditMax = creditMax;
        field->nRedCredit = scores[0];
        field->nBlueCredit = scores[1];
        session.replyToWindow(battles[match.battle].window, 3, field);
    };
    if (match.battle == PeakFight)
        return tell(make<PeakednessFight::Msg_S2C_FieldInfo>());
    const auto field = make<GrabFlagWar::Msg_S2C_FieldInfo>();
    field->nYellowCredit = scores[2];
    tell(field);
    DungeonServer::tellTime(session, field->nLeftTime);
}

void BattlegroundServer::tellTeams(Match& match)
{
    // 仙魔争霸 ignores the yellow points.
    const auto teams = make<GrabFlagWar::Msg_S2C_UpdateTeamInfo>();
    const auto scores = match.scores();
    teams->nRedCredit = scores[0];
    teams->nBlueCredit = scores[1];
    teams->nYellowCredit = scores[2];
    for (const auto& [session, fighter] : present(match))
        session->replyToWindow(battles[match.battle].window, 4, teams);
}

void BattlegroundServer::tellRanking(Session& session, const Match& match, const Fighter& fighter)
{
    const auto ranking = make<FuBenDisplayInfo::RankInfos>();
    ranking->mType = nameOf(match.battle);
    ranking->mRankInfo = make<FuBenDisplayInfo::InfoList>();
    // With 100 points the next tier is 150, and the text says that 50 are missing.
    const auto next = std::ranges::upper_bound(tiers, fighter.points(), {}, &Tier::points);
    ranking->mRankInfo->stringDesp =
        fmt::format("我的积分：{}\n{}\n积分越高，奖励越丰厚", fighter.points(),
                    next == std::end(tiers)
                        ? "已达到最高一档奖励"
                        : fmt::format("再得{}分可获得下一档奖励", next->points - fighter.points()));
    for (const Tier& tier : tiers) {
        const auto reward = make<FuBenDisplayInfo::otherReward>();
        reward->mIndex = ranking->mRewardInfo.size() + 1;
        reward->strAwardDes = fmt::format("积分达到{}", tier.points);
        reward->itemList.add(make<CommonSpace::AwardItemNode>());
        reward->itemList[0]->nItemID = potentialPill;
        reward->itemList[0]->nItemMinNum = tier.pills;
        ranking->mRewardInfo.add(reward);
    }
    session.replyToWindow(36, 12, ranking);
}

void BattlegroundServer::sendReward(const Role& absent, const DungeonServer::Items& items)
{
    MailServer::Mail mail{.title = "战场奖励",
                          .content = "你离开的战场已经分出胜负，这是你应得的奖励。"};
    for (const Ref<CommonSpace::ItemNode>& item : items)
        mail.items.push_back({item->nItemID, item->nCount});
    part<MailServer>().send(absent, std::move(mail));
}

// Ends the battle, and rewards the fighters. In the ranking, the stand-ins of a camp share its
// points equally.
void BattlegroundServer::end(Match& match)
{
    // Set first of all: from now on a search for Fighting passes over this match, so later kills
    // no longer count and goOn doesn't run for it again.
    match.stage = Match::Over;
    std::vector<Line> ranking;
    for (const Fighter& fighter : match.fighters)
        ranking.push_back({fighter.role, part<PeopleServer>().find(fighter.role)->name,
                           match.campOf(fighter), fighter.points(), fighter.kills, fighter.falls});
    const int32_t camps = battles[match.battle].camps;
    for (size_t i = 0; ranking.size() < places && i < std::size(standIns); ++i) {
        const auto camp = int32_t(ranking.size()) % camps;
        const auto players = std::ranges::count(
            match.fighters, camp, [&](const Fighter& fighter) { return match.campOf(fighter); });
        const int32_t standInsThere = places / camps - int32_t(players);
        ranking.push_back({standIns[i], part<PeopleServer>().find(standIns[i])->name, camp,
                           match.others[size_t(camp)] / standInsThere, 0, 0});
    }
    for (const Fighter& fighter : match.fighters)
        dealFalls(ranking, match.campOf(fighter), fighter.standInsBeaten);
    std::ranges::stable_sort(ranking, std::greater(), &Line::points);
    const auto scores = match.scores();
    // max_element returns the first of equal scores, so a tie goes to the camp with the lower
    // number.
    const auto winner = int32_t(std::ranges::max_element(scores) - scores.begin());
    const auto isThere = [there = present(match)](const Fighter& fighter) {
        return std::ranges::count(there, &fighter, [](auto& one) { return one.second; }) > 0;
    };
    for (const Fighter& fighter : match.fighters)
        if (fighter.isOwedAReward() && !isThere(fighter)) {
            const Role& absent = *part<PeopleServer>().find(fighter.role);
            sendReward(absent, rewardFor(absent, ranking, match.battle));
        }
    for (const auto& [session, fighter] : present(match)) {
        part<HealthServer>().revive(*session, HealthServer::AtRevivalPoint);
        CampServer::decide(*session->role);
        const DungeonServer::Items items = rewardFor(*session->role, ranking, match.battle);
        for (const Ref<CommonSpace::ItemNode>& item : items)
            give(*session, item->nItemID, item->nCount);
        const bool isWon = match.campOf(*fighter) == winner;
        session->replyToWindow(
            battles[match.battle].window, 6,
            match.battle == PeakFight
                ? endOf<PeakednessFight::Msg_S2C_EndInfo, PeakednessFight::RankRoleInfo>(
                      ranking, isWon, items)
                : endOf<GrabFlagWar::Msg_S2C_EndInfo, GrabFlagWar::RankRoleInfo>(ranking, isWon,
                                                                                 items));
    }
}

}
