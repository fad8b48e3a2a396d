/*
 * Runs a tower of floors that the player climbs for experience, with boxes for the floors he has
 * reached, paid blessings, and a sweep that pays for floors without a fight. enter starts a trial
 * on the floor after today's last one. Each win leads through climb to the next trial, until a
 * loss or the last floor leads to settle. The Dream state of the role ties this together: today
 * says where he goes on, and ever opens boxes and bounds the sweep.
 */
#include "sandbox/dungeons/dream_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "messages/CommonSpace.h"
#include "messages/JingYanFuBen.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/buff_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/jyfb_configDB.h"
#include "tables/mondefDB.h"
#include "tables/vipfuncDB.h"

#include <fmt/format.h>

namespace sandbox {

using Dream = DreamServer::Dream;

static constexpr int32_t dreamWindow = 29;

static const jyfb_configDB& rules()
{
    return *JsonDB::Get_jyfb_configDB(1);
}

static int64_t experienceOf(int32_t floor)
{
    // The experience grows evenly with the floor: if the table says 1000, floor 3 is worth 3000.
    return BQUtil::ParseInt64(rules()._mon_exp) * floor;
}

static int64_t experienceOf(int32_t floor, const Role& climber)
{
    constexpr int32_t single = 10;
    const Ref<vipfuncDB> vip = JsonDB::vipfuncDBDict.get(climber.state<Character>().vipLevel);
    // The VIP factor is counted in tenths, so 3000 with a factor of 15 becomes 4500. Multiplying
    // first keeps the fraction until the end.
    return experienceOf(floor) * (vip ? vip->_pass_times : single) / single;
}

static int64_t experienceToSweep(const Dream& dream)
{
    int64_t sum = 0;
    // Counts the floors that he has reached once but not yet today. With today at 2 and ever at 5,
    // these are floors 3, 4 and 5, worth 12 times the first floor. The sum is 0 when today has
    // caught up with ever.
    for (int32_t floor = dream.today + 1; floor <= dream.ever; ++floor)
        sum += experienceOf(floor);
    return sum;
}

// The sweep is open from a certain level or VIP grade on.
static int32_t sweepsToOffer(const Role& role)
{
    // The first number is the role level and the second the VIP level. Either of them is enough.
    const List<int32_t> condition = TableText::numbers(rules()._sd_condition);
    const bool isOpen =
        role.level >= condition[0] || role.state<Character>().vipLevel >= condition[1];
    return isOpen ? role.state<Dream>().sweepsToOffer() : 0;
}

static Ref<JingYanFuBen::AwardRecode> boxesOf(const Dream& dream)
{
    enum { Closed, Claimable, Claimed };
    const auto record = make<JingYanFuBen::AwardRecode>();
    for (const Text& floor : TableText::entries(rules()._first_award_floor))
        record->recode.add(dream.boxes.contains(floor)             ? Claimed
                           : BQUtil::ParseInt(floor) <= dream.ever ? Claimable
                                                                   : Closed);
    return record;
}

void DreamServer::onOpen()
{
    answer("jyfb", 100, &DreamServer::tell);
    answer("jyfb", 200, &DreamServer::offerBlessing);
    answer("jyfb", 300, &DreamServer::enter);
    answer("jyfb", 400, &DreamServer::sweep);
    answer("jyfb", 500, &DreamServer::openBox);
    answer("jyfb", 600, &DreamServer::bless);
    answer("jyfb", 800, &DreamServer::offerSweep);
    part<CalendarServer>().atStart(
        eachDay, [](Session& session) { session.role->state<Dream>().beginDay(); });
}

void DreamServer::makeVeteran(Role& role)
{
    Dream& dream = role.state<Dream>();
    // These numbers leave floors 3 to 23 for a sweep, and show one box as opened.
    dream.ever = 23;
    dream.today = 2;
    dream.boxes = {"10"};
}

void DreamServer::tell(Session& session)
{
    const Dream& dream = session.role->state<Dream>();
    const auto panel = make<JingYanFuBen::Jyfb>();
    panel->windowparam = {dream.ever, 0, sweepsToOffer(*session.role)};
    panel->mRecode = boxesOf(dream);
    // The ranking goes by the highest floor ever reached, not by today's.
    panel->rank =
        part<FloorServer>().ranking([](const Role& role) { return role.state<Dream>().ever; });
    panel->nDailyPassFloor = dream.today;
    session.replyToWindow(dreamWindow, 1, panel);
}

void DreamServer::enter(Session& session)
{
    Dream& dream = session.role->state<Dream>();
    if (dream.today >= rules()._max_floor)
        return session.refuse("今日已通关全部层数");
    if (part<DungeonServer>().detains(session))
        return;
    // The count of experience and blessings belongs to one run. It is cleared after the checks, so
    // a refused entry leaves it as it was.
    dream.experience = dream.blessings = 0;
    part<TrialServer>().begin(session, floorAhead(session));
}

// Returns the fight on the next floor. The kinds of monsters take turns, and every tenth floor has
// one monster more.
TrialServer::Trial DreamServer::floorAhead(const Session& session)
{
    const int32_t floor = session.role->state<Dream>().today + 1;
    const List<int32_t> kinds = TableText::numbers(rules()._mon_name);
    // Floors count from 1 but the list from 0. With three kinds, floor 10 takes index 9 % 3 = 0,
    // the first kind, and has three monsters.
    const int32_t kind = kinds[(floor - 1) % kinds.size()], count = floor % 10 == 0 ? 3 : 2;
    const auto tellAims = [=](Session& player, int32_t slain) {
        DungeonServer::tellAims(
            player, {fmt::format("第{}层", floor),
                     fmt::format("击败{} {}/{}", JsonDB::Get_mondefDB(kind)->_name, slain, count),
                     fmt::format("获得经验 {}", player.role->state<Dream>().experience)});
    };
    return {.map = rules()._sence_id,
            .monsterKind = kind,
            .count = count,
            .seconds = rules()._time,
            .progress = tellAims,
            .won = [this, floor](Session& winner, double) { climb(winner, floor); },
            .lost = [this](Session& loser) { settle(loser); }};
}

void DreamServer::climb(Session& winner, int32_t floor)
{
    Dream& dream = winner.role->state<Dream>();
    const int64_t gain = experienceOf(floor, *winner.role);
    // If today went back to 0 while he fought on floor 5, it stays 0, and his next fight is on
    // floor 1. His record and the experience still count.
    if (dream.today + 1 == floor)  // A new day may have begun during the fight.
        dream.today = floor;
    dream.ever = std::max(dream.ever, floor);
    dream.experience += gain;
    // The experience is paid floor by floor, so a later loss takes none of it away. The sum in the
    // dream is kept for the settlement.
    give(winner, ItemType::experience, gain);
    if (dream.today < rules()._max_floor)
        part<TrialServer>().goOn(winner, floorAhead(winner));
    else
        settle(winner);
}

void DreamServer::settle(Session& session)
{
    // Nothing is given here, since climb has paid already. The window just shows the sum of the
    // run, or no item if he won nothing.
    const auto won = make<CommonSpace::ItemNode>();
    won->nItemID = ItemType::experience;
    won->nCount = int32_t(session.role->state<Dream>().experience);
    DungeonServer::Items items;
    if (won->nCount > 0)
        items.add(won);
    part<DungeonServer>().tellResult(session,
                                     {DungeonServer::Result::ChallengeOver,
                                      LogicLibrary::ExperiencePanelLogic::dream, 0, items});
}

void DreamServer::openBox(Session& session, const Text& floor)
{
    Dream& dream = session.role->state<Dream>();
    // The position of the floor in its list is also the position of its reward in _awards, so both
    // columns must keep the same order.
    const int32_t box = TableText::entries(rules()._first_award_floor).indexOf(floor);
    // The insertion has to come last: it marks the box as opened, which must not happen for an
    // unknown or unreached floor. It also fails for a box that was opened before, so a repeated
    // request gives nothing.
    if (box < 0 || BQUtil::ParseInt(floor) > dream.ever || !dream.boxes.insert(floor).second)
        return;
    for (const auto& [type, count] :
         TableText::pairs(TableText::entries(rules()._awards)[box], '#', ','))
        give(session, type, count);
    session.replyToWindow(dreamWindow, 3, boxesOf(dream));
}

bool DreamServer::hasWork(const Role& role)
{
    const Dream& dream = role.state<Dream>();
    // This is the same condition under which openBox gives a reward.
    const auto canBeOpened = [&](const Text& floor) {
        return BQUtil::ParseInt(floor) <= dream.ever && !dream.boxes.contains(floor);
    };
    return sweepsToOffer(role) > 0 ||
           std::ranges::any_of(TableText::entries(rules()._first_award_floor).view(), canBeOpened);
}

void DreamServer::offerSweep(Session& session)
{
    const auto offers = make<JingYanFuBen::listSaoDangInfo>();
    // The client answers with the position of an offer in this list, which sweep looks up in the
    // same column.
    for (const auto& [vip, tenths] : TableText::pairs(rules()._sd_rate)) {
        const auto offer = make<JingYanFuBen::SaoDang>();
        offer->nVip = vip;
        offer->nRate = float(tenths) / 10;
        // A rate of 15 tenths turns 12000 into 18000.
        offer->nExp = double(experienceToSweep(session.role->state<Dream>()) * tenths / 10);
        offers->listInfo.add(offer);
    }
    session.replyToWindow(dreamWindow, 4, offers);
}

void DreamServer::sweep(Session& session, const Text& offer)
{
    Dream& dream = session.role->state<Dream>();
    const auto offers = TableText::pairs(rules()._sd_rate);
    // The fallback of -1 lies outside the range that is checked next.
    const int32_t index = BQUtil::ParseInt(offer, -1);
    if (index < 0 || index >= offers.size() || sweepsToOffer(*session.role) < 1)
        return;
    if (session.role->state<Character>().vipLevel < offers[index]._key)
        return session.refuse("VIP等级不足");
    // This must come before today is raised to ever, or no floors would be left to pay for.
    give(session, ItemType::experience, experienceToSweep(dream) * offers[index]._value / 10);
    --dream.sweeps;
    dream.today = dream.ever;
    tell(session);
}

void DreamServer::offerBlessing(Session& session)
{
    enum { Filled, ForGold };
    const auto [price, most] = TableText::pairs(rules()._bless_consume)[0];
    const int32_t percent = BQUtil::ParseInt(rules()._bless_add);
    const int32_t had = session.role->state<Dream>().blessings;
    const auto offer = make<JingYanFuBen::Blessinfo>();
    // With 10 percent for a blessing and two bought, the window shows 10 for one and 20 as the
    // total. It offers another for gold until the limit is reached.
    offer->info = {0, had < most ? ForGold : Filled, percent, percent * had, price};
    session.replyToWindow(dreamWindow, 2, offer);
}

void DreamServer::bless(Session& session)
{
    constexpr int32_t firstBuff = 14001;
    const auto [price, most] = TableText::pairs(rules()._bless_consume)[0];
    int32_t& had = session.role->state<Dream>().blessings;
    if (had >= most || !take(session, ItemType::gold, price))
        return session.refuse("银两不足");
    // Successive blessings have successive buff numbers: the first adds 14001, the second 14002.
    // The count rises after its old value is used.
    part<BuffServer>().add(session.role->object(), firstBuff + had++);
    // Sends the window again with the new total.
    offerBlessing(session);
}

}
