#include "sandbox/pvp/battlegrounds/battleground_server.h"

#include "config/json_db.h"
#include "messages/CommonSpace.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GrabFlagWar.h"
#include "messages/PeakednessFight.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/tasks/story/storyline_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/activity_name_configDB.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

constexpr struct {
    int32_t window, activity, camps;
    const char *system, *map;
} battles[] = {
    {44, 8, 2, "peakedness_fight", "peakfight"},
    {43, 9, 3, "grab_flag_war", "flagwar"},
};

constexpr int32_t creditMax = 300, creditOfKill = 50, battleSeconds = 120, award = 1560;
constexpr double secondsToMatch = 4;

// The messages of both are alike but for the third camp.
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

template<class End, class Line>
Ref<Object> endOf(const std::vector<std::pair<Text, int32_t>>& ranking, int32_t kills,
                  const Text& hero, const DungeonServer::Items& items)
{
    const auto end = make<End>();
    end->bWin = ranking[0].first == hero;
    end->nLeftTime = 15;
    end->itemList = items;
    for (const auto& [name, credit] : ranking) {
        const auto line = make<Line>();
        line->playerName = name;
        line->nCredit = credit;
        line->nKillPlayerCount = name == hero ? kills : credit / 60;
        line->nBeKilledPlayerCount = name == hero ? 0 : 1;
        end->rankList.add(line);
    }
    return end;
}

}

void BattlegroundServer::onOpen()
{
    answer("peakedness_fight", 101, &BattlegroundServer::signUp<PeakFight>);
    answer("grab_flag_war", 101, &BattlegroundServer::signUp<FlagWar>);
    answer("peakedness_fight", 103, &BattlegroundServer::enter<PeakFight>);
    answer("grab_flag_war", 103, &BattlegroundServer::enter<FlagWar>);
    for (const auto& battle : battles) {
        answer(battle.system, 102, &BattlegroundServer::cancel);
        answer(battle.system, 104, &BattlegroundServer::leave);
        answer(battle.system, 106, &BattlegroundServer::invite);
    }
}

template<BattlegroundServer::Battle battle>
void BattlegroundServer::signUp(Session& session)
{
    parts_[session.role->id] = {battle};
    const auto status = make<PeakednessFight::Msg_S2C_SignUpStatus>();  // both are alike
    status->nStatus = 1;
    session.replyToWindow(battles[battle].window, 1, status);
}

void BattlegroundServer::cancel(Session& session)
{
    parts_.erase(session.role->id);
}

void BattlegroundServer::invite(Session& session)
{
    session.alert("已向全服发出邀请。");
}

void BattlegroundServer::match(Session& session)
{
    const Battle battle = parts_.at(session.role->id).battle;
    std::vector<const Role*> roles{&*session.role};
    for (const int64_t id : {PeopleServer::Dancer, PeopleServer::Mage, PeopleServer::Archer,
                             PeopleServer::Swordsman, PeopleServer::Novice})
        roles.push_back(part<PeopleServer>().find(id));
    session.replyToWindow(battles[battle].window, 0,
                          battle == PeakFight
                              ? foundPlayers<PeakednessFight::Msg_S2C_GetSignUpPlayerInfo,
                                             PeakednessFight::sSignUpPlayerInfo>(roles)
                              : foundPlayers<GrabFlagWar::Msg_S2C_GetSignUpPlayerInfo,
                                             GrabFlagWar::sSignUpPlayerInfo>(roles));
}

template<BattlegroundServer::Battle battle>
void BattlegroundServer::enter(Session& session)
{
    constexpr int32_t foes = 4, foe = 2007;
    const auto known = parts_.find(session.role->id);
    if (known != parts_.end() && known->second.isFighting)
        return;
    Part& fight = parts_[session.role->id] = {battle, true};
    part<DungeonServer>().enter(session, battles[battle].map);
    for (int32_t i = 0; i < foes; ++i)
        part<MapServer>().add(
            part<MapServer>().landOf(session),
            monsterAt(foe, session.role->x + 3 + i % 2 * 3, session.role->y + i * 2 - 3));
    tellField(session, fight);
    tellRanking(session, fight);
}

void BattlegroundServer::leave(Session& session)
{
    parts_.erase(session.role->id);
    for (const auto& battle : battles)
        if (part<DungeonServer>().isInside(session, battle.map))
            return part<DungeonServer>().goHome(session);
}

void BattlegroundServer::onKill(Session& session, const Thing&)
{
    const auto found = parts_.find(session.role->id);
    if (found == parts_.end() || !found->second.isFighting ||
        !part<DungeonServer>().isInside(session, battles[found->second.battle].map))
        return;
    ++found->second.kills;
    found->second.credits[0] += creditOfKill;
    tellTeams(session, found->second);
    tellRanking(session, found->second);
}

void BattlegroundServer::onTick(double seconds)
{
    constexpr double restOfOthers = 6;
    for (Session* const player : server().players()) {
        const auto found = parts_.find(player->role->id);
        if (found == parts_.end())
            continue;
        Part& fight = found->second;
        const auto passes = [&](double moment) {
            return fight.seconds < moment && fight.seconds + seconds >= moment;
        };
        if (!fight.isFighting && passes(secondsToMatch))
            match(*player);
        const int32_t turns = int32_t((fight.seconds + seconds) / restOfOthers) -
                              int32_t(fight.seconds / restOfOthers);
        fight.seconds += seconds;
        if (!fight.isFighting)
            continue;
        if (!part<DungeonServer>().isInside(*player, battles[fight.battle].map)) {
            parts_.erase(found);
            continue;
        }
        if (turns > 0) {
            fight.credits[1] += 12;
            fight.credits[2] += 8;
            tellTeams(*player, fight);
        }
        if (fight.seconds >= battleSeconds || std::ranges::max(fight.credits) >= creditMax) {
            fight.isFighting = false;
            end(*player, fight);
        }
    }
}

void BattlegroundServer::tellField(Session& session, const Part& fight)
{
    const auto fill = [&](const auto& field) {
        field->nMyTeamId = 1;
        field->nLeftTime = battleSeconds;
        field->nCreditMax = creditMax;
        session.replyToWindow(battles[fight.battle].window, 3, field);
    };
    if (fight.battle == PeakFight)
        fill(make<PeakednessFight::Msg_S2C_FieldInfo>());
    else
        fill(make<GrabFlagWar::Msg_S2C_FieldInfo>());
}

void BattlegroundServer::tellTeams(Session& session, const Part& fight)
{
    const auto teams = make<GrabFlagWar::Msg_S2C_UpdateTeamInfo>();  // the other ignores yellow
    teams->nRedCredit = fight.credits[0];
    teams->nBlueCredit = fight.credits[1];
    teams->nYellowCredit = fight.credits[2];
    session.replyToWindow(battles[fight.battle].window, 4, teams);
}

void BattlegroundServer::tellRanking(Session& session, const Part& fight)
{
    const auto ranking = make<FuBenDisplayInfo::RankInfos>();
    ranking->mType =
        JsonDB::Get_activity_name_configDB(battles[fight.battle].activity)->_activity_name;
    ranking->mRankInfo = make<FuBenDisplayInfo::InfoList>();
    ranking->mRankInfo->stringDesp =
        fmt::format("我的积分：{}\n再得{}分可获得下一档奖励\n积分越高，奖励越丰厚",
                    fight.credits[0], creditOfKill - fight.credits[0] % creditOfKill);
    for (const auto& [words, count] :
         {std::pair("胜方奖励", 3), {"败方奖励", 2}, {"参与奖励", 1}}) {
        const auto tier = make<FuBenDisplayInfo::otherReward>();
        tier->mIndex = ranking->mRewardInfo.size() + 1;
        tier->strAwardDes = Text(words);
        tier->itemList.add(make<CommonSpace::AwardItemNode>());
        tier->itemList[0]->nItemID = 8141;
        tier->itemList[0]->nItemMinNum = count;
        ranking->mRewardInfo.add(tier);
    }
    session.replyToWindow(36, 12, ranking);
}

void BattlegroundServer::end(Session& session, const Part& fight)
{
    const Text& hero = session.role->name;
    std::vector<std::pair<Text, int32_t>> ranking{{hero, fight.credits[0]}};
    for (const int64_t id : {PeopleServer::Dancer, PeopleServer::Mage, PeopleServer::Archer,
                             PeopleServer::Swordsman, PeopleServer::Novice})
        ranking.emplace_back(part<PeopleServer>().find(id)->name,
                             fight.credits[1] * int32_t(id % 10) / 4);
    std::ranges::stable_sort(ranking, std::greater(), &std::pair<Text, int32_t>::second);
    const DungeonServer::Items items = part<StorylineServer>().award(session, award);
    session.replyToWindow(
        battles[fight.battle].window, 6,
        fight.battle == PeakFight
            ? endOf<PeakednessFight::Msg_S2C_EndInfo, PeakednessFight::RankRoleInfo>(
                  ranking, fight.kills, hero, items)
            : endOf<GrabFlagWar::Msg_S2C_EndInfo, GrabFlagWar::RankRoleInfo>(ranking, fight.kills,
                                                                             hero, items));
}

}
