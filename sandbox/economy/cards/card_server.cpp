/*
 * Keeps each player's privilege cards and month cards as days left plus claim marks, and tells the
 * client after they change. Payments add days or begin a card, some privilege cards are bought
 * with diamonds instead, and the calendar takes a day from each running card. Other parts feel the
 * cards in three ways: the bonus for experience, the shop discount that tell() writes into the
 * role, and the static questions about privileges and open awards.
 */
#include "sandbox/economy/cards/card_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "messages/RechargePanelNamespace.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/economy/shop_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/yuekaDB.h"

using PrivilegeCard::PrivilegeCardNode;

namespace sandbox {

namespace {

constexpr int32_t lastPrivilegeCard = 2;

Text cell(int32_t card, const char* column)
{
    return Global::Get_newJsondb_value_byConfigName("PrivilegeCard", std::to_string(card), column)
        .value_or("");
}

// Returns the values of a privilege, one for each of the player's cards that grants it.
std::vector<int32_t> valuesOf(const Role& role, PrivilegeType privilege)
{
    std::vector<int32_t> values;
    // The map goes by card id, so granted(), which takes the first value, follows the lowest card
    // that grants the privilege. The test for days lets endless cards through, which have -1.
    for (const auto& [card, held] : role.state<CardServer::Cards>().privileges)
        for (const auto& [kind, value] : TableText::pairs(cell(card, "privilege")))
            if (held.days != 0 && kind == int32_t(privilege))
                values.push_back(value);
    return values;
}

// Cards don't add up here; the best one counts. Values of 2000 and 5000 give 50 percent, and a
// part below one percent is dropped. The test for an empty list must come before max(), which
// needs at least one value.
int32_t givenByCards(const Role& role, Bonus kind)
{
    constexpr int32_t percent = 100;  // one percent, in ten-thousandths
    const std::vector<int32_t> values = valuesOf(role, PrivilegeType::Exp);
    return kind != Bonus::Experience || values.empty() ? 0 : std::ranges::max(values) / percent;
}

Ref<PrivilegeCardNode> describe(int32_t id, const CardServer::Held& held)
{
    // 0 means that the card isn't running, 1 that the award can be claimed, and 2 that it has been
    // claimed.
    const auto stateOf = [&](bool isClaimed) { return held.days == 0 ? 0 : isClaimed ? 2 : 1; };
    const auto node = make<PrivilegeCardNode>();
    node->nId = id;
    node->nActTime = held.days;
    node->nActAwardsState = stateOf(held.hasClaimed);
    node->nDailyAwardsState = stateOf(held.hasClaimedToday);
    return node;
}

Ref<RechargePanelNamespace::NotifyYueKa> describeMonth(int32_t id, const CardServer::Held& held)
{
    const auto card = make<RechargePanelNamespace::NotifyYueKa>();
    card->nID = id;
    card->leftTime = held.days;
    card->nState = held.days == 0 ? 0 : held.hasClaimedToday ? 2 : 1;
    return card;
}

}

void CardServer::onOpen()
{
    answer("PrivilegeCard", 100, &CardServer::activate);
    answer("PrivilegeCard", 101, &CardServer::claim);
    answer("vip", 300, &CardServer::listMonthCards);
    answer("vip", 400, &CardServer::claimMonthCard);
    // This drives the days of all cards: without it no card would run out, and a claimed daily
    // award wouldn't come back.
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { beginDay(session); });
    part<BonusServer>().add(&givenByCards);
}

void CardServer::onEnter(Session& session)
{
    const auto cards = make<PrivilegeCard::S_C_PrivilegeCardData>();
    // Entries with 0 days are left out. They belong to cards that ran out, or came into the map
    // when a card that the player never had was looked up with [].
    for (const auto& [id, held] : session.role->state<Cards>().privileges)
        if (held.days != 0)
            cards->list.add(describe(id, held));
    session.replyToWindow(122, 1, cards);
}

int32_t CardServer::granted(const Role& role, PrivilegeType privilege)
{
    const std::vector<int32_t> values = valuesOf(role, privilege);
    return values.empty() ? 0 : values.front();
}

// True while either the single award or today's award is unclaimed. It looks the card up with
// find(), so asking about a card adds no entry.
bool CardServer::hasAward(const Role& role, int32_t card)
{
    const auto& cards = role.state<Cards>().privileges;
    const auto held = cards.find(card);
    return held != cards.end() && held->second.days != 0 &&
           !(held->second.hasClaimed && held->second.hasClaimedToday);
}

bool CardServer::hasMonthAward(const Role& role)
{
    return std::ranges::any_of(role.state<Cards>().months, [](const auto& card) {
        return card.second.days > 0 && !card.second.hasClaimedToday;
    });
}

void CardServer::beginDay(Session& session)
{
    auto& [privileges, months] = session.role->state<Cards>();
    for (auto* cards : {&privileges, &months})
        for (auto& [id, held] : *cards) {
            held.hasClaimedToday = false;
            // The test leaves endless cards at -1 and ended ones at 0. A card with 1 day left ends
            // here, so it gives no daily award on the day that begins.
            if (held.days > 0)
                --held.days;
        }
    // The days of all cards are counted down by now, so tell() works out the discount from the new
    // state. This is how the discount of an ended card goes away.
    for (const auto& [id, held] : privileges)
        tell(session, id);
    for (const auto& [id, held] : months)
        session.replyToWindow(65, 3, describeMonth(id, held));
}

// Must follow each change of a privilege card's days, because the discount is worked out here,
// from all cards and not just the one named. The lookup adds an entry with 0 days if the player
// never had the card.
void CardServer::tell(Session& session, int32_t card)
{
    session.role->state<ShopServer::Discount>().rate =
        granted(*session.role, PrivilegeType::ShopDiscount);
    const auto change = make<PrivilegeCard::S_C_UpdateData>();
    change->data = describe(card, session.role->state<Cards>().privileges[card]);
    session.replyToWindow(122, 2, change);
}

void CardServer::begin(Session& session, int32_t card)
{
    constexpr int32_t day = 86400;
    const int32_t seconds = BQUtil::ParseInt(cell(card, "actTime"));
    // A time of 0 seconds makes an endless card; otherwise whole days count, so 2592000 gives 30.
    // The entry is replaced as a whole: days that were left are lost, and both awards can be
    // claimed again.
    session.role->state<Cards>().privileges[card] = {.days = seconds == 0 ? -1 : seconds / day};
    tell(session, card);
}

void CardServer::activate(Session& session, const PrivilegeCard::C_S_ReqAct& wish)
{
    // Only cards of actType 1 can be bought with diamonds, and not while they run. The type is
    // tested first, so a wish for another card adds no entry to the map.
    if (cell(wish.nId, "actType") != "1" ||
        session.role->state<Cards>().privileges[wish.nId].days != 0)
        return;
    if (take(session, ItemType::diamonds, BQUtil::ParseInt(cell(wish.nId, "diamond"))))
        begin(session, wish.nId);
    else
        session.refuse("钻石不足");
}

void CardServer::claim(Session& session, const PrivilegeCard::C_S_GetAward& wish)
{
    Held& held = session.role->state<Cards>().privileges[wish.nId];
    bool& isClaimed = wish.nAwardType == 1 ? held.hasClaimed : held.hasClaimedToday;
    // exchange() sets the mark and returns the old one, so a second claim gives nothing. The days
    // are tested before it, so a card that isn't running keeps its mark unset. The client gets the
    // state in either case.
    if (held.days != 0 && !std::exchange(isClaimed, true))
        give(session, cell(wish.nId, wish.nAwardType == 1 ? "actAwards" : "dailyAwards"));
    tell(session, wish.nId);
}

// One payment can begin privilege cards and extend a month card at once. A privilege card starts
// anew, while the days of a month card add up: 10 days left and a row of 30 make 40. The claim
// mark of the month card stays, so paying again opens no second award on the same day.
void CardServer::onPayment(Session& session, int32_t grade)
{
    for (int32_t card = 1; card <= lastPrivilegeCard; ++card)
        if (cell(card, "actType") != "1" && cell(card, "rechargeType") == std::to_string(grade))
            begin(session, card);
    if (const Ref<yuekaDB> row = JsonDB::yuekaDBDict.get(grade)) {
        Held& held = session.role->state<Cards>().months[grade];
        held.days += row->_day;
        give(session, ItemType::diamonds, row->_diamond);
        session.replyToWindow(65, 3, describeMonth(grade, held));
    }
}

void CardServer::listMonthCards(Session& session)
{
    const auto cards = make<RechargePanelNamespace::NotifyYuekaInfo>();
    // Looking up with [] gives an entry with 0 days to each month card that the player lacks, so
    // the list covers the whole table. beginDay() then sends these entries too.
    for (const int32_t id : JsonDB::yuekaDBDict.keys())
        cards->listYuKa.add(describeMonth(id, session.role->state<Cards>().months[id]));
    session.replyToWindow(65, 2, cards);
}

void CardServer::claimMonthCard(Session& session, Text card)
{
    const int32_t id = BQUtil::ParseInt(card);
    Held& held = session.role->state<Cards>().months[id];
    const Ref<yuekaDB> row = JsonDB::yuekaDBDict.get(id);
    if (!row)
        return;
    // Claiming takes no day from the card; beginDay() does that, whether the award was claimed or
    // not.
    if (held.days > 0 && !std::exchange(held.hasClaimedToday, true))
        give(session, row->_reward);
    session.replyToWindow(65, 3, describeMonth(id, held));
}

}
