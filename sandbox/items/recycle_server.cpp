/*
 * Buys items from roles for diamonds or bound diamonds, and runs what hangs on these sales: the
 * log, the weekly ranking, the targets and the periods of better prices. Each role has an Account
 * with its counts and allowances, and all share one Ledger with the log and the current period. A
 * sale in buy changes both. The ranking and the states of the targets aren't stored, but worked
 * out from the accounts whenever they are asked for.
 */
#include "sandbox/items/recycle_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "engine/base/clock.h"
#include "items/recycle/recycling.h"
#include "protocol/records/item_def.h"
#include "sandbox/main_screen/red_point_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/social/mail/mail_server.h"
#include "sandbox/social/people_server.h"
#include "tables/itemRecyclePriceDB.h"
#include "tables/itemRecyclePublicDB.h"
#include "tables/itemRecycleRankAwardsDB.h"
#include "tables/itemRecycleTargetDB.h"
#include "tables/system_openDB.h"

#include <fmt/format.h>

namespace sandbox {

namespace {

// Rates count in ten-thousandths: 10000 is the plain price, and the extra 1000 adds a tenth.
constexpr int32_t wholeRate = 10000, extraRate = 1000;
// These go to the client as the numbers 0, 1 and 2, so their order matters.
enum TargetState { InProgress, Claimable, Claimed };

// Returns the currency and the amount that are paid for one item, or nothing if it can't be sold.
List<int32_t> recyclePriceOf(const item::SingleItemData& item)
{
    const Ref<itemRecyclePriceDB> row = JsonDB::itemRecyclePriceDBDict.get(item.typeId);
    return TableText::numbers(row ? row->_recyclePrice : "", ';');
}

}

// Returns this week's ranking. Some invented players are always in it.
std::vector<RecycleServer::Recycler> RecycleServer::ranking() const
{
    std::vector<Recycler> all{
        {9001, "醉卧沙场", 100, 200, 86400}, {9002, "月下独酌", 101, 201, 52310},
        {9003, "青衫磊落", 102, 200, 30980}, {9004, "一蓑烟雨", 103, 201, 12650},
        {9005, "踏雪寻梅", 101, 201, 4720},  {9006, "半盏清茶", 100, 200, 360},
    };
    for (const Role* role : part<PeopleServer>().all())
        if (const int64_t diamonds = role->state<Account>().diamondsThisWeek; diamonds > 0)
            all.push_back({role->id, role->name, role->job, role->gender, diamonds});
    // The sort keeps the order of equals, so on a tie an invented player stays ahead of a role.
    std::ranges::stable_sort(all, std::greater(), &Recycler::diamonds);
    return all;
}

void RecycleServer::onOpen()
{
    using recycling::serverSystem;
    answer(serverSystem, 100, &RecycleServer::tellHome);
    answer(serverSystem, 101, &RecycleServer::tellTerms);
    answer(serverSystem, 102, &RecycleServer::tellTargets);
    answer(serverSystem, 103, &RecycleServer::claim);
    answer(serverSystem, 104, &RecycleServer::buy);
    answer(Id::cReqGetChartInfo, &RecycleServer::tellRanking);
    answer(Id::cReqGetChartPlayerFacade, &RecycleServer::tellLooks);
    // The ranking is written from the highest sum down, each record on top of the last, so the
    // smallest ends up first. These sums count in paidOut too.
    if (ledger().log.empty())
        for (const Recycler& recycler : ranking())
            writeDown(recycler.name, recycler.diamonds);
    part<CalendarServer>().inWorld(eachWeek, [this] { endWeek(); });
}

// Places count the invented players: a role behind all six is mailed place 7. Roles without
// diamonds this week aren't ranked, so they get no mail and need no reset.
void RecycleServer::endWeek()
{
    int32_t place = 0;
    // ranking() returns a finished copy, so setting sums to 0 in the loop can't move the roles
    // still to come.
    for (const Recycler& one : ranking()) {
        ++place;
        if (const Role* role = part<PeopleServer>().find(one.id)) {
            awardPlace(*role, place);
            role->state<Account>().diamondsThisWeek = 0;
        }
    }
}

void RecycleServer::awardPlace(const Role& role, int32_t place) const
{
    // The loop goes on after a match, so bands that overlap would each send a mail.
    for (const auto& [id, band, _] : JsonDB::itemRecycleRankAwardsDBDict) {
        if (!isWithin(place, band->_minRank, band->_maxRank))
            continue;
        MailServer::Mail mail{.title = "回收排行",
                              .content = fmt::format("本周你排在第{}名。", place)};
        for (const auto& [type, count, bound] : band->_rankAwards.front()->_value)
            mail.items.push_back({type, int32_t(count)});
        part<MailServer>().send(role, std::move(mail));
    }
}

// The main screen shows the button of recycling only during a period of better prices. So in the
// local world a new period follows whenever one ends.
void RecycleServer::onEnter(Session& session)
{
    constexpr int32_t day = 24 * 60 * 60;
    const Ref<system_openDB> function = JsonDB::system_openDBDict.get(recycling::functionId);
    // The period belongs to the ledger, not to the player. Someone who enters with 3600 seconds
    // left starts it again with 3600, which keeps its end but for the fraction that the cast cuts
    // off. With nothing left, a period of 86399 seconds begins.
    const auto left = int32_t(ledger().periodEnd - Clock::realTime());
    if (function && session.role->level >= function->_t_level_active)
        startPeriod(session, 2, left > 0 ? left : day - 1);
}

void RecycleServer::onLevelChange(Session& session)
{
    onEnter(session);
}

// After a period ends, the first player of sufficient level starts the next and moves periodEnd
// ahead; the others then find time left and join it. While there is no such player, every tick
// tries again.
void RecycleServer::onTick(double)
{
    if (Clock::realTime() < ledger().periodEnd)
        return;
    for (Session* player : server().everybody())
        onEnter(*player);
}

void RecycleServer::writeDown(const Text& name, int64_t diamonds)
{
    constexpr int32_t longest = 20;
    const auto record = make<itemRecycle::RecordNode>();
    record->roleName = name;
    record->nRecycleDia = diamonds;
    Ledger& all = ledger();
    // The new record goes in before the cut, so the oldest one falls off once there are more than
    // 20. paidOut still includes it.
    all.log.insert(0, record);
    all.log.resize(std::min(all.log.size(), longest));
    all.paidOut += diamonds;
}

// Sets the period for everyone, but tells only this session. A multiple of 2 is sent as 20000.
void RecycleServer::startPeriod(Session& session, int32_t multiple, int32_t seconds)
{
    ledger().multiple = multiple;
    ledger().periodEnd = Clock::realTime() + seconds;
    const auto period = make<itemRecycle::S_C_NotifyMultRecycle>();
    period->nMult = multiple * wholeRate;
    period->nMultCountDown = seconds;
    session.replyToWindow(recycling::window, 100, period);
}

void RecycleServer::tellHome(Session& session)
{
    const auto home = make<itemRecycle::S_C_HomePageData>();
    home->nGivenDia = ledger().paidOut;
    home->recordList = ledger().log;
    session.replyToWindow(recycling::window, 1, home);
}

void RecycleServer::tellTerms(Session& session, const itemRecycle::C_S_RecyclePanel& tab)
{
    const Account& account = session.role->state<Account>();
    const auto terms = make<itemRecycle::S_C_RecyclePanel>();
    terms->nType = tab.nType;
    terms->nDiaRemainAmount = account.diamondAllowance;
    terms->nBindDiaRemainAmount = account.boundAllowance;
    // This already includes the period: 1000 without one, 12000 while a multiple of 2 runs.
    terms->nExtraRate = extraRateNow();
    terms->nMult = ledger().multiple * wholeRate;
    // An end in the past is sent as 0, not as a negative countdown.
    terms->nMultCountDown = int32_t(std::max(ledger().periodEnd - Clock::realTime(), 0.0));
    session.replyToWindow(recycling::window, 2, terms);
}

// Takes all the items first and adds up their prices by currency. Each sum is then paid at once,
// so the rounding down in pay happens once per sale and not for every item.
void RecycleServer::buy(Session& session, const itemRecycle::C_S_Recycle& sale)
{
    Account& account = session.role->state<Account>();
    std::map<int32_t, int64_t> sums;
    for (const int32_t position : sale.nPosition) {
        const Belongings::Item item = session.role->state<Belongings>().at(position);
        // Worn pieces lie below 0 and can't be sold. Items without a full price are skipped and
        // stay where they are.
        if (!item || position < 0 || recyclePriceOf(*item).size() < 2)
            continue;
        const List<int32_t> price = recyclePriceOf(*item);
        const int64_t count = item->baseData->zipNum;
        sums[price[0]] += price[1] * count;
        // Targets count single items, so a stack of 12 adds 12.
        account.counts[InterMsg::InterItemDef::IsEquip(item->typeId) ? Equipment : OtherItems] +=
            count;
        // A position that is sent twice is paid once, because at() finds nothing there the second
        // time.
        part<BelongingsServer>().put(session, position, nullptr);
    }
    const int64_t diamonds = pay(session, ItemType::diamonds, sums[ItemType::diamonds]);
    pay(session, ItemType::boundDiamonds, sums[ItemType::boundDiamonds]);
    // The amount with all extras counts here, not the bare price. Bound diamonds count neither for
    // the targets nor for the week.
    account.counts[Diamonds] += diamonds;
    account.diamondsThisWeek += diamonds;

    const auto success = make<itemRecycle::S_C_RecycleSucc>();
    success->nDiaRemainAmount = account.diamondAllowance;
    success->nBindDiaRemainAmount = account.boundAllowance;
    session.replyToWindow(recycling::window, 5, success);
    tellRedPoint(session);
    // A sale that brought no unbound diamonds leaves no record and no news.
    if (diamonds == 0)
        return;
    writeDown(session.role->name, diamonds);
    const auto news = make<itemRecycle::S_C_NotifyRecordUpdate>();
    news->recordList = ledger().log;
    for (Session* player : server().everybody())
        player->replyToWindow(recycling::window, 101, news);
}

// Returns what is paid beyond the price, in ten-thousandths. A period multiplies the whole amount.
int32_t RecycleServer::extraRateNow() const
{
    const int32_t multiple = Clock::realTime() < ledger().periodEnd ? ledger().multiple : 1;
    // With a multiple of 2 this is (10000 + 1000) * 2 - 10000 = 12000. The plain price is taken
    // off because pay adds it again.
    return (wholeRate + extraRate) * multiple - wholeRate;
}

// Pays the sum with the present extra. The player also gets a fixed share of it, until his
// allowance is used up.
int64_t RecycleServer::pay(Session& session, int32_t currency, int64_t sum)
{
    Account& account = session.role->state<Account>();
    const bool isBound = currency == ItemType::boundDiamonds;
    int64_t& allowance = isBound ? account.boundAllowance : account.diamondAllowance;
    // The setting lists the share for diamonds first and the one for bound diamonds second, so
    // isBound serves as the index.
    const int32_t share =
        TableText::numbers(JsonDB::Get_itemRecyclePublicDB(1)->_fixedRecycleRate, ';')[isBound];
    // The share is taken from the bare sum, so a period doesn't raise it. For a sum of 100 and a
    // multiple of 2, the next line pays 100 * 22000 / 10000 = 220 and adds this share.
    const int64_t added = std::min(sum * share / wholeRate, allowance);
    const int64_t amount = sum * (wholeRate + extraRateNow()) / wholeRate + added;
    allowance -= added;
    give(session, currency, amount);
    return amount;
}

List<Ref<itemRecycle::TargetNode>> RecycleServer::targetsOf(const Role& role) const
{
    Account& account = role.state<Account>();
    const List<Ref<itemRecycle::TargetNode>> targets;
    for (const auto& [id, row, removed] : JsonDB::itemRecycleTargetDBDict) {
        const auto target = make<itemRecycle::TargetNode>();
        target->nId = id;
        // The count is capped before the cast, so a huge one can't overflow. 37 of 30 becomes 30,
        // which is why Claimable can be tested by equality.
        target->nProgress =
            int32_t(std::min<int64_t>(account.counts[row->_recycleType], row->_targetNum));
        // Claimed is tested first, since a claimed target still has its full progress.
        target->nState = account.claimed.contains(id)           ? Claimed
                         : target->nProgress == row->_targetNum ? Claimable
                                                                : InProgress;
        targets.add(target);
    }
    return targets;
}

void RecycleServer::tellTargets(Session& session)
{
    const auto targets = make<itemRecycle::S_C_TargetPanel>();
    targets->list = targetsOf(*session.role);
    session.replyToWindow(recycling::window, 3, targets);
}

// The states are worked out again here, so a request for a target that is unfinished, unknown or
// already claimed gets no prize and no result. The id is stored before the prize is given.
void RecycleServer::claim(Session& session, const itemRecycle::C_S_GetTargetAward& wanted)
{
    for (const Ref<itemRecycle::TargetNode>& target : targetsOf(*session.role))
        if (target->nId == wanted.nId && target->nState == Claimable) {
            session.role->state<Account>().claimed.insert(wanted.nId);
            give(session, JsonDB::Get_itemRecycleTargetDB(wanted.nId)->_awards);
            const auto result = make<itemRecycle::S_C_GetTargetAwardResult>();
            result->nId = wanted.nId;
            result->nState = Claimed;
            session.replyToWindow(recycling::window, 4, result);
        }
    tellRedPoint(session);
}

void RecycleServer::tellRedPoint(Session& session)
{
    int32_t claimable = 0;
    for (const Ref<itemRecycle::TargetNode>& target : targetsOf(*session.role))
        claimable += target->nState == Claimable;
    part<RedPointServer>().set(session, recycling::functionId, claimable);
}

// Every reply holds the whole ranking; the page is merely sent back as it came.
void RecycleServer::tellRanking(Session& session, int32_t type, int32_t page)
{
    if (type != recycling::rankingType)
        return;
    const std::vector<Recycler> all = ranking();
    const auto own = std::ranges::find(all, session.role->id, &Recycler::id);
    InterMsg::ByteArray reply;
    // The player's own place counts from 1, so index 6 is sent as 7, and 0 means that he isn't
    // ranked.
    reply.write(int16_t(Id::cResGetChartInfo), type, page, int32_t(all.size()),
                int32_t(own == all.end() ? 0 : own - all.begin() + 1),
                session.role->state<Account>().diamondsThisWeek);
    constexpr int32_t level = 200, none = 0;
    const Text nothing;
    for (const Recycler& one : all) {
        reply.write(one.id, one.name, level, one.job, none, none, nothing, one.diamonds);
        reply.write(none, none, nothing, one.gender, nothing);     // portrait and guild
        reply.write(none, none, none, none, none, nothing, none);  // the spouse
        reply.write(int64_t(), int64_t(), int64_t(), int64_t());
    }
    session.sendMessages(finish(reply));
}

void RecycleServer::tellLooks(Session& session, int64_t role)
{
    constexpr int32_t firstCloth = 61001, firstWeapon = 51001, none = 0;
    // Someone who isn't in the ranking gets no answer. The last two digits of the job choose the
    // look: job 102 gives cloth 61003 and weapon 51003.
    for (const Recycler& one : ranking())
        if (one.id == role)
            session.reply(Id::cResChartPlayerFacade, firstCloth + one.job % 100,
                          firstWeapon + one.job % 100, none, none, none, none, none, none,
                          one.gender, role, none);
}

}
