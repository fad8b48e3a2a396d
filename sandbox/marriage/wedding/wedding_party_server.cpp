/*
 * Runs one wedding party at a time, from the reception to the way home. begin() fills party_,
 * onTick() counts down the current stage, and goOn() moves to the next until end() empties party_
 * again. Whatever guests do for the couple ends in honour(), which raises the guest's score and
 * the mood of the party and opens the chests that the mood has reached. Code that reads party_ or
 * calls kind() needs a running party, while rules() works without one. The guest list in party_
 * keeps those who have left the map; guests() returns the players who are on it now.
 */
#include "sandbox/marriage/wedding/wedding_party_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "messages/WeddingParty.h"
#include "protocol/records/ghost.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/growth/titles/title_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/pvp/realm/realm_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/common_front_award_showDB.h"
#include "tables/mood_rank_awardDB.h"
#include "tables/shop_itemDB.h"
#include "tables/titleDB.h"
#include "tables/wedding_bookDB.h"
#include "tables/wedding_partyDB.h"

#include <fmt/format.h>

namespace sandbox {

// Joins the first group of awards into one text: items 5 (two of them) and 7 (one) become
// "5;2|7;1". The bound flag is dropped.
Text WeddingPartyServer::awardOf(int32_t id)
{
    Text list;
    for (const auto& [type, count, bound] :
         JsonDB::Get_common_front_award_showDB(id)->_award.front()->_value)
        list += fmt::format("{}{};{}", list.empty() ? "" : "|", type, count);
    return list;
}

const wedding_partyDB& WeddingPartyServer::rules()
{
    return *JsonDB::Get_wedding_partyDB(1);
}

const wedding_bookDB& WeddingPartyServer::kind() const
{
    // Dereferences party_, so callers must have made sure that a party is running.
    return *JsonDB::Get_wedding_bookDB(party_->wedding.kind);
}

double WeddingPartyServer::lengthOf(Stage stage)
{
    switch (stage) {
    case Reception: return rules()._meeting_time;
    case Ceremony: return rules()._baitang_time;
    case Banquet: return rules()._party_time;
    case Parade: return rules()._walk_time;
    default: return 0;
    }
}

void WeddingPartyServer::onOpen()
{
    answer("WeddingParty", 100, &WeddingPartyServer::enter, Request::Form::Blank);
    answer("WeddingParty", 104, &WeddingPartyServer::tellCarriage, Request::Form::Blank);
    answer("WeddingParty", 105, &WeddingPartyServer::takeFlower);
}

void WeddingPartyServer::onEnter(Session& session)
{
    // goOn() shows the icon to those who are online when the parade begins; a player who enters
    // later gets it here.
    if (party_ && party_->stage == Parade)
        tellParadeIcon(session, true);
}

void WeddingPartyServer::begin(const Wedding& wedding)
{
    // Replaces any party that is still there. The stage starts as Reception by default, so the
    // time must be the length of that stage.
    party_ = Party{.wedding = wedding, .secondsLeft = lengthOf(Reception)};
}

const Wedding* WeddingPartyServer::wedding() const
{
    return party_ ? &party_->wedding : nullptr;
}

void WeddingPartyServer::enter(Session& session)
{
    constexpr int32_t noPage = 0;
    // This comes before the check for a party: on a shared realm, a wedding at home leads to an
    // offer of the way home instead of a refusal.
    if (part<RealmServer>().isShared() && atHome<WeddingPartyServer>().wedding())
        return part<RealmServer>().offerWayHome(session, noPage);
    if (!party_)
        return session.refuse("婚礼还没有开始，请留意请柬");
    if (session.role->level < rules()._limit_level)
        return session.refuse(fmt::format("达到{}级后才能参加婚礼", rules()._limit_level));
    if (part<MapServer>().landOf(session).map == rules()._scene_id)
        return session.refuse("你已经在婚礼上了");
    // A player who couldn't enter the map must not reach the guest list or get the welcome
    // present.
    if (!part<DungeonServer>().enter(session, rules()._scene_id, 1))
        return;
    // try_emplace leaves the record of a returning guest as it is, so he keeps his score and walk,
    // and the welcome present is given once per party. Only the name is refreshed.
    const auto [guest, isNew] = party_->guests.try_emplace(session.role->id);
    guest->second.name = session.role->name;
    if (isNew)
        present(session.role->id, awardOf(kind()._client_notify_award), "感谢光临婚礼！");
}

std::vector<Session*> WeddingPartyServer::guests()
{
    std::vector<Session*> guests = server().players();
    // Goes by the map where a player stands, not by the guest list. It doesn't need party_, which
    // lets end() call it after the party is cleared.
    std::erase_if(guests, [&](const Session* session) {
        return part<MapServer>().landOf(*session).map != rules()._scene_id;
    });
    return guests;
}

Land* WeddingPartyServer::ground()
{
    const std::vector<Session*> guests = this->guests();
    // Null while nobody is at the party. onTick() then neither furnishes the map nor sends
    // intruders nor drives the carriage until somebody is there.
    return guests.empty() ? nullptr : &part<MapServer>().landOf(*guests.front());
}

// Sets up the tables, and first removes what an earlier party has left on the map.
void WeddingPartyServer::furnish(Land& land)
{
    MapServer& maps = part<MapServer>();
    const std::set leftBehind{rules()._walk_mon, BQUtil::ParseInt(rules()._mon_id)};
    // The ids are collected first, because removing things inside the loop would change the map
    // that it walks through.
    std::vector<uint32_t> former;
    for (const auto& [id, thing] : land.things)
        if (thing.type == InterMsg::InterGhost::GHOST_TYPE_PLANT || leftBehind.contains(thing.kind))
            former.push_back(id);
    for (const uint32_t id : former)
        maps.remove(land, id);
    // Kinds of wedding count from 1 and the list from 0, so kind 1 takes the first entry.
    const int32_t table = BQUtil::ParseInt(rules()._collect_item_id[party_->wedding.kind - 1]);
    for (const auto& place : rules()._collect_item_pos)
        maps.add(land, monsterAt(table, place._value_y, place._value_z));
    party_->isFurnished = true;
}

void WeddingPartyServer::sendIntruders(Land& land)
{
    const int32_t intruder = BQUtil::ParseInt(rules()._mon_id);
    for (const auto& [x, y] : TableText::pairs(rules()._mon_pos)) {
        Thing monster = monsterAt(intruder, x, y);
        monster.staysDead = true;
        party_->intruders.push_back(part<MapServer>().add(land, monster).id);
    }
    // onKill() shortens the list of intruders, while this total stays. It serves the ranking panel
    // and also marks that the intruders have come, so onTick() doesn't send them again.
    party_->allIntruders = int32_t(party_->intruders.size());
}

// Returns 0 when the intruders have come.
int32_t WeddingPartyServer::secondsToIntruders() const
{
    // The intruders come _mon_gap seconds into the banquet. In the reception with 100 seconds
    // left, a ceremony of 60 and a gap of 30, the result is 190. During a banquet of 300 seconds
    // with 290 left, it is 290 + 30 - 300 = 20.
    double seconds = party_->secondsLeft + rules()._mon_gap;
    for (int32_t stage = party_->stage + 1; stage < Banquet; ++stage)
        seconds += lengthOf(Stage(stage));
    if (party_->stage >= Banquet)
        seconds -= lengthOf(Banquet);
    // A negative time is raised to 0 and fractions are cut off, so 0.9 seconds already counts as
    // 0.
    return party_->stage > Banquet || party_->allIntruders > 0 ? 0 : int32_t(std::max(seconds, 0.));
}

void WeddingPartyServer::onKill(Session& session, const Thing& thing)
{
    if (!party_)
        return;
    // An intruder is known by its id, which is erased here, so each one brings points once.
    if (std::erase(party_->intruders, thing.id) > 0)
        return honour(session, rules()._collect_point);
    // The table holds the kinds as text, so the number is turned into text to compare. The tables
    // of all wedding kinds count, not just those of this one.
    const Text kind = std::to_string(thing.kind);
    if (!rules()._collect_item_id.contains(kind))
        return;
    give(session, rules()._collect_item_award);
    honour(session, rules()._collect_point);
    // honour() has already sent the ranking to the guests on the map. This second one goes to the
    // player who emptied the table and carries the wait before the next.
    tellRanking(session, rules()._collect_gap);
}

void WeddingPartyServer::takeFlower(Session& session, const WeddingParty::C_S_SendFlower& gift)
{
    const List<DBVector2> flowers = TableText::pairs(rules()._flower_point);
    const auto flower = std::ranges::find(flowers.view(), gift.nFlowerItemId, &DBVector2::_key);
    if (!party_ || flower == flowers.view().end())
        return;
    // Without automatic purchase the flower comes out of the player's belongings. Otherwise he
    // pays the price of the first shop entry that sells it, and the flower itself never enters his
    // belongings. If no entry sells it, isPaid stays false and he is refused.
    bool isPaid = gift.nAutoBuy == 0 && take(session, gift.nFlowerItemId, 1);
    if (gift.nAutoBuy != 0)
        for (const auto& [id, goods, _] : JsonDB::shop_itemDBDict)
            if (goods->_itemid == gift.nFlowerItemId) {
                isPaid = take(session, goods->_moneyid, goods->_price);
                break;
            }
    if (isPaid)
        honour(session, flower->_value);
    else
        session.refuse("鲜花没有送出");
}

void WeddingPartyServer::hearBarrage(Session& session, bool isColoured)
{
    // No check for a party is needed here: rules() works without one, and honour() ignores the
    // call.
    honour(session, isColoured ? rules()._color_screen_point : rules()._free_screen_point);
}

void WeddingPartyServer::hearRedPacket(Session& session)
{
    honour(session, rules()._redpacket_point);
}

// A flower that is given to the bride or the groom counts like one thrown at the party.
void WeddingPartyServer::hearFlowers(Session& giver, const Role& receiver, int32_t flower,
                                     int32_t count)
{
    if (!party_ ||
        (receiver.id != party_->wedding.husband.id && receiver.id != party_->wedding.wife.id))
        return;
    // Points are per flower: 3 flowers worth 10 points each bring 30.
    for (const auto& [type, points] : TableText::pairs(rules()._flower_point))
        if (type == flower)
            honour(giver, points * count);
}

// Gives a guest points for what he has done for the couple. They raise the mood of the party, and
// his place in the ranking.
void WeddingPartyServer::honour(Session& session, int32_t points)
{
    // The test for a guest must come before the [] below, which would otherwise add a stranger to
    // the list. Gifts from players who never entered the party bring no points.
    if (!party_ || !party_->guests.contains(session.role->id))
        return;
    party_->guests[session.role->id].score += points;
    party_->mood += points;
    openChests();
    for (Session* guest : guests()) {
        tellProgress(*guest);
        tellRanking(*guest);
    }
}

void WeddingPartyServer::openChests()
{
    const auto& chests = kind()._client_wedding_mood_award;
    // One gift can open several chests: with chests at 100 and 200, a mood that jumps from 90 to
    // 210 opens both. The number of opened chests is also the index of the next, so the thresholds
    // must rise along the list. Listed guests get the present even if they have left the map.
    while (party_->chests < chests.size() && party_->mood >= chests[party_->chests]._key) {
        for (const auto& [role, guest] : party_->guests)
            present(role, awardOf(chests[party_->chests]._value),
                    "婚礼气氛热烈，所有宾客都得到了一份喜礼");
        ++party_->chests;
    }
}

void WeddingPartyServer::onTick(double seconds)
{
    if (!party_)
        return;
    party_->secondsLeft -= seconds;
    // A long frame can finish more than one stage, hence the loop. The last goOn() clears party_,
    // so it is tested on each round and once more afterwards.
    while (party_ && party_->secondsLeft <= 0)
        goOn();
    if (!party_)
        return;
    if (Land* land = ground()) {
        // Waits for the first tick with somebody on the map, since the land is found through a
        // guest.
        if (!party_->isFurnished)
            furnish(*land);
        if (party_->stage == Banquet && party_->allIntruders == 0 && secondsToIntruders() == 0)
            sendIntruders(*land);
        if (party_->stage == Parade)
            drive(*land, seconds);
    }
    if ((party_->sinceNews += seconds) >= 1)
        passSecond();
}

void WeddingPartyServer::goOn()
{
    party_->stage = std::min(Stage(party_->stage + 1), Over);
    // Time that a late frame has overrun is taken from the next stage: 2 seconds over leave 58 of
    // 60. If goOn() is called early, with 40 seconds left, the minimum is 0 and the next stage
    // gets its full length.
    const double late = std::min(party_->secondsLeft, 0.0);
    party_->secondsLeft = lengthOf(party_->stage) + late;
    if (party_->stage == Over)
        return end();
    if (party_->stage == Banquet) {
        part<MarriageServer>().celebrate(party_->wedding.husband);
        congratulate(party_->wedding.husband);
        congratulate(party_->wedding.wife);
    }
    if (party_->stage == Parade)
        for (Session* player : server().players())
            tellParadeIcon(*player, true);
    for (Session* guest : guests())
        tellProgress(*guest);
}

void WeddingPartyServer::congratulate(const Role& partner)
{
    const Ref<titleDB> title = JsonDB::Get_titleDB(kind()._titleID);
    // A partner who is online gets the title through his session, the other straight into his
    // role, so neither has to be at the party.
    if (Session* session = part<PeopleServer>().sessionOf(partner.id))
        part<TitleServer>().award(*session, *title);
    else
        TitleServer::award(partner, *title);
    Text presents;
    for (const auto& [type, count] : kind()._client_wedding_award)
        presents += fmt::format("{}{};{}", presents.empty() ? "" : "|", type, count);
    present(partner.id, presents, fmt::format("新婚快乐！你获得了称号“{}”", title->_t_title));
}

// A guest who has left the game gets the present by mail.
void WeddingPartyServer::present(int64_t role, const Text& items, const Text& words)
{
    part<MailServer>().deliver(
        *part<PeopleServer>().find(role),
        {.title = "婚礼", .content = words, .items = MailServer::attachments(items)});
}

void WeddingPartyServer::passSecond()
{
    party_->sinceNews = 0;
    // Counts calls of passSecond(): with a gap of 10, experience is paid on each tenth call.
    const bool isPaid = ++party_->sinceExperience >= rules()._exp_gap;
    if (isPaid)
        party_->sinceExperience = 0;
    Land* land = ground();
    for (Session* guest : guests()) {
        if (isPaid) {
            const int32_t experience = BQUtil::ParseInt(rules()._exp_num);
            give(*guest, ItemType::experience, experience);
            party_->guests[guest->role->id].experience += experience;
        }
        // land is null only when there are no guests, and then this loop doesn't run.
        if (party_->carriage != 0)
            accompany(*guest, land->things.at(party_->carriage));
        tellProgress(*guest);
        tellRanking(*guest);
    }
    // Players outside the party get the parade too, so that they can follow it from elsewhere.
    if (party_->stage == Parade)
        for (Session* player : server().players())
            tellParade(*player);
}

void WeddingPartyServer::tellProgress(Session& session)
{
    const auto progress = make<WeddingParty::S_C_TopInfo>();
    progress->nWeddingType = party_->wedding.kind;
    progress->nMood = party_->mood;
    progress->nActState = party_->stage;
    // Rounded up, so the clock shows 1 until the stage is really over.
    progress->nCountDown = int32_t(std::ceil(party_->secondsLeft));
    session.replyToWindow(partyWindow, 2, progress);
}

void WeddingPartyServer::tellRanking(Session& session, int32_t drinkGap)
{
    std::vector<const Guest*> ranked;
    for (const auto& [role, guest] : party_->guests)
        if (guest.score > 0)
            ranked.push_back(&guest);
    // The highest score comes first. Guests with equal scores stay in the order of their role ids,
    // which is the order of the map, so rows don't swap places between two messages.
    std::ranges::stable_sort(ranked, std::greater(), &Guest::score);

    const auto ranking = make<WeddingParty::S_C_LeftRankPanel>();
    for (const Guest* guest : ranked) {
        const auto row = make<WeddingParty::LeftRankInfo>();
        // The row isn't in the list yet, so the size plus one gives ranks from 1.
        row->nRank = ranking->listRank.size() + 1;
        row->strName = guest->name;
        row->nScore = guest->score;
        ranking->listRank.add(row);
    }
    const Guest& own = party_->guests[session.role->id];
    ranking->nWeddingType = party_->wedding.kind;
    ranking->strParam_1 = fmt::format("我的祝福：[eef620]{}[-]", own.score);
    ranking->strParam_2 = fmt::format("获得经验：{}", own.experience);
    ranking->strParam_3 = std::to_string(secondsToIntruders());
    // Sent only after a table was emptied; ordinary refreshes leave the field alone.
    if (drinkGap > 0)
        ranking->nPlantGap = drinkGap;
    ranking->nRemainMonNum = int32_t(party_->intruders.size());
    ranking->nTotalMonNum = party_->allIntruders;
    session.replyToWindow(partyWindow, 1, ranking);
}

// Sends the guests home, with rewards for their places in the ranking. The party is cleared first:
// if an error interrupts the rewards, they don't begin anew in the next frame.
void WeddingPartyServer::end()
{
    // These messages read party_, so they must go out before it is cleared below.
    for (Session* player : server().players()) {
        tellParadeIcon(*player, false);
        tellParade(*player);
    }

    // From here on the local copy is used; kind() and the tell functions that read party_ can't be
    // called any more.
    const Party party = *std::exchange(party_, std::nullopt);
    std::vector<std::pair<int32_t, int64_t>> ranked;
    for (const auto& [role, guest] : party.guests)
        if (guest.score > 0)
            ranked.emplace_back(guest.score, role);
    std::ranges::sort(ranked, std::greater());
    for (int32_t rank = 1; const auto& [score, role] : ranked) {
        // Guests without points have no rank, and a rank outside the range of each tier brings no
        // present.
        for (const auto& [id, tier, _] : JsonDB::mood_rank_awardDBDict)
            if (isWithin(rank, tier->_min_rank, tier->_max_rank))
                present(role, tier->_award_item,
                        fmt::format("感谢你的祝福！婚礼上你排在第{}名", rank));
        ++rank;
    }
    for (Session* guest : guests())
        part<DungeonServer>().goHome(*guest);
}

}
