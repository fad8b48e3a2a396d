/*
 * Runs a day-long war of three camps on one shared ground. cross puts a player into the smallest
 * camp through CampServer, and from then on onKill and CampServer's calls both end in noteFall,
 * which adds to the camp's points and to the player's own Warrior state and pays him at fixed
 * scores. onTick passes the sites round and refreshes the windows of those present. endDay ranks
 * the camps, mails the rewards and clears both tallies, so the next day starts from nothing.
 */
#include "sandbox/pvp/immortal_war/immortal_war_server.h"

#include "config/json_db.h"
#include "messages/CommonSpace.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/ServerInfoProto.h"
#include "protocol/records/ghost.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/pvp/camps/camp_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/cross_fightwar_awardDB.h"

#include <fmt/format.h>

namespace sandbox {

// The camps have the ids 100000001 to 100000003; smallestCamp and onTick work with the offsets 0
// to 2 from firstCamp.
static constexpr int32_t sideWindow = 36, firstCamp = 100000001, camps = 3, siteSeconds = 15;
static constexpr int32_t warServer = 9001;
static constexpr const char* ground = "crossfightwar";
// At 50 points a kill, the rewards fall due at the 2nd, 6th and 12th kill of the day.
static constexpr int32_t pointsOfKill = 50, rewardedPoints[] = {100, 300, 600};

// Used both for the list of awards and for the payment, so that the two agree: 100 points bring
// 2000, 600 bring 12000.
static int32_t silverFor(int32_t points)
{
    return 20 * points;
}

void ImmortalWarServer::onOpen()
{
    answer("cross_play", 100, &ImmortalWarServer::tellPlays);
    answer(Id::cReqCrossPlay, &ImmortalWarServer::cross);
    answer("crossfightwar", 200, &ImmortalWarServer::tellCamps);
    answer("crossfightwar", 300, &ImmortalWarServer::tellAwards);
    part<CalendarServer>().inWorld(eachDay, [this] { endDay(); });
}

// Ends the day's war and rewards all who have fought, by the place of their camp. If somebody has
// fought for several camps, the best of them counts.
void ImmortalWarServer::endDay()
{
    // The ranking is taken before the points are cleared below.
    const std::vector<int32_t> ranked = rankedCamps();
    for (const Role* role : part<PeopleServer>().all()) {
        // Taking the state out resets it, so kills count from 0 again and the rewards for points
        // can be earned anew the next day.
        const Warrior warrior = std::exchange(role->state<Warrior>(), {});
        // The search runs from the best camp down, so the first hit is the best place. Whoever has
        // no camp noted, because he has beaten nobody, gets no mail.
        const auto own = std::ranges::find_if(
            ranked, [&](int32_t camp) { return warrior.camps.contains(camp); });
        if (own == ranked.end())
            continue;
        const auto place = int32_t(own - ranked.begin()) + 1;
        MailServer::Mail mail{.title = "决战仙域",
                              .content = fmt::format("昨日之战，你的阵营位列第{}。", place)};
        for (const Ref<CommonSpace::ItemNode>& item :
             DungeonServer::itemsOf(JsonDB::Get_cross_fightwar_awardDB(place)->_award_front))
            mail.items.push_back({item->nItemID, item->nCount});
        part<MailServer>().send(*role, std::move(mail));
    }
    points_.clear();
}

std::vector<int32_t> ImmortalWarServer::rankedCamps() const
{
    std::vector<int32_t> ranked = {firstCamp, firstCamp + 1, firstCamp + 2};
    // The sort is stable, so camps with equal points stay in the order of their ids: with 50, 100
    // and 50 points the second camp leads, then come the first and the third.
    std::ranges::stable_sort(ranked, std::greater(),
                             [this](int32_t camp) { return pointsOf(camp); });
    return ranked;
}

void ImmortalWarServer::tellPlays(Session& session)
{
    const auto infos = make<ServerInfoProto::ServerInfos>();
    infos->PlayInfoNodes.add(make<ServerInfoProto::PlayInfoNode>());
    infos->PlayInfoNodes[0]->strPlayName = Text("决战仙域");
    infos->PlayInfoNodes[0]->iMasterServerID = warServer;
    infos->PlayInfoNodes[0]->iServerID = warServer;
    infos->PlayInfoNodes[0]->iOpenStatus = 1;
    session.replyToWindow(41, 0, infos);
}

void ImmortalWarServer::cross(Session& session, int32_t, int32_t server)
{
    constexpr int32_t foes = 5, foe = 2008;
    constexpr const char* names[camps] = {"青龙国", "白虎国", "朱雀国"};
    if (server != warServer || part<DungeonServer>().isInside(session, ground))
        return;
    if (part<DungeonServer>().isInside(session))
        return session.refuse("请先离开当前的地图");
    const int32_t camp = smallestCamp();
    // Comes before the monsters are added, since they are placed by the player's land and position
    // after he has entered.
    part<CampServer>().lead(session, ground, 1, firstCamp + camp, names[camp]);
    // Only the first player to enter brings the monsters. They stand in a column 4 to his side, at
    // y offsets -4, -2, 0, 2 and 4. The loop itself tests hasFoes_, so the flag may be set only
    // after it.
    for (int32_t i = 0; i < foes && !hasFoes_; ++i)
        part<MapServer>().add(part<MapServer>().landOf(session),
                              monsterAt(foe, session.role->x + 4, session.role->y + 2 * i - 4));
    hasFoes_ = true;
    tellScore(session);
    tellAwards(session);
    tellSites(session);
}

// Returns an offset from firstCamp, not an id. Only players now on the ground count, as campOf
// gives 0 to those who have left. Of equally small camps the first wins: sizes 4, 3 and 3 give 1.
int32_t ImmortalWarServer::smallestCamp() const
{
    std::array<int32_t, camps> sizes = {};
    for (const Session* const player : server().players())
        if (const int32_t camp = CampServer::campOf(*player->role); camp >= firstCamp)
            ++sizes[size_t(camp - firstCamp)];
    return int32_t(std::ranges::min_element(sizes) - sizes.begin());
}

bool ImmortalWarServer::isThere(const Session& session) const
{
    return session.role->state<Whereabouts>().map == ground;
}

// Tells which camp holds each site, and for how many seconds it still will.
void ImmortalWarServer::tellSites(Session& session)
{
    constexpr int32_t firstSite = 5, immortalWar = 2;
    const auto tips = make<FuBenDisplayInfo::VecLeftTipsInfo>();
    tips->nActivity = immortalWar;
    for (int32_t i = 0; i < int32_t(sites_.size()); ++i) {
        const auto site = make<FuBenDisplayInfo::sLeftTipsInfo>();
        // Sites and camp scores go out as the same message and differ by key: sites count up from
        // 5, scores from 9. More than four sites would run into the keys of the scores.
        site->nKey = firstSite + i;
        site->nFlag = 1;
        site->strParam1 = std::to_string(sites_[size_t(i)].owner);
        site->strParam2 = std::to_string(sites_[size_t(i)].secondsLeft);
        site->strParam3 = std::to_string(sites_[size_t(i)].owner);
        site->strParam4 = std::to_string(siteSeconds);
        tips->VecInfo.add(site);
    }
    session.replyToWindow(sideWindow, 15, tips);
}

void ImmortalWarServer::tellCamps(Session& session)
{
    constexpr int32_t firstScore = 9, immortalWar = 2;
    const auto tips = make<FuBenDisplayInfo::VecLeftTipsInfo>();
    tips->nActivity = immortalWar;
    for (const int32_t camp : rankedCamps()) {
        const auto score = make<FuBenDisplayInfo::sLeftTipsInfo>();
        // The size is read before the score is added, so the leading camp gets key 9 and the next
        // ones 10 and 11.
        score->nKey = firstScore + tips->VecInfo.size();
        score->nFlag = 1;
        score->strParam3 = std::to_string(camp);
        score->strParam4 = std::to_string(pointsOf(camp));
        tips->VecInfo.add(score);
    }
    session.replyToWindow(sideWindow, 15, tips);
    const auto words = make<FuBenDisplayInfo::GuildScoreDisPanel>();
    words->listText.add(make<FuBenDisplayInfo::ScoreText>());
    words->listText[0]->strDes = Text("击败对手，为阵营赢得积分");
    session.replyToWindow(sideWindow, 21, words);
}

void ImmortalWarServer::tellAwards(Session& session)
{
    const auto awards = make<FuBenDisplayInfo::TopScoreAwardInfo>();
    for (const int32_t points : rewardedPoints) {
        const auto tier = make<FuBenDisplayInfo::DisAwardPanel>();
        tier->strDisLable = fmt::format("积分达到{}", points);
        tier->listAwardItem.add(make<FuBenDisplayInfo::DisAward>());
        tier->listAwardItem[0]->nItemId = 19011;
        tier->listAwardItem[0]->nCount = silverFor(points);
        awards->lisPanel.add(tier);
    }
    session.replyToWindow(sideWindow, 19, awards);
}

void ImmortalWarServer::tellScore(Session& session)
{
    const int32_t kills = session.role->state<Warrior>().kills;
    const auto score = make<FuBenDisplayInfo::TopScoreInfo>();
    score->nKill = kills;
    // The sum isn't stored but follows from the kills: 3 kills make 150.
    score->nSum = pointsOfKill * kills;
    session.replyToWindow(sideWindow, 18, score);
}

// Monsters count as much as players; noteFall drops kills made elsewhere.
void ImmortalWarServer::onKill(Session& session, const Thing&)
{
    noteFall(session);
}

void ImmortalWarServer::noteFall(Session& session)
{
    if (!isThere(session))
        return;
    Warrior& warrior = session.role->state<Warrior>();
    // Without a camp the kill still counts for the player's own score, but for no camp and no
    // place in the daily mail.
    if (const int32_t camp = CampServer::campOf(*session.role); camp != 0) {
        warrior.camps.insert(camp);
        pointsOf(camp) += pointsOfKill;
    }
    const int32_t points = pointsOfKill * ++warrior.kills;
    for (const int32_t rewarded : rewardedPoints)
        if (isWithin(rewarded, points - pointsOfKill + 1, points))
            give(session, ItemType::gold, silverFor(rewarded));
    tellScore(session);
    const auto pictures = make<FuBenDisplayInfo::DisPlayPicTips>();
    pictures->tabPicName = {Text("zhanling"), Text("word_swords")};
    session.replyToWindow(sideWindow, 17, pictures);
}

// Gives one site after the other to another camp. The players also get the scores anew, which
// victories of others and the end of the day may have changed.
void ImmortalWarServer::onTick(double seconds)
{
    if ((sinceChange_ += seconds) < siteSeconds)
        return;
    sinceChange_ = 0;
    // turn_ picks both site and owner, so it may grow only after the site is chosen. Turn 4 gives
    // the camp 100000002, as 4 % 3 is 1. Were the number of sites a multiple of three, a site
    // would get the same camp each time.
    Site& site = sites_[size_t(turn_) % sites_.size()];
    site = {firstCamp + turn_++ % camps, siteSeconds};
    for (Session* const player : server().players())
        if (isThere(*player)) {
            tellSites(*player);
            tellCamps(*player);
            tellScore(*player);
        }
}

}
