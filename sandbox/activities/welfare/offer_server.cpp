/*
 * Runs four independent server parts: a suit for money with a free box, red packets for a week of
 * spending, goods with a purchase limit, and gifts for greeting. Each registers its handlers and
 * calendar work in onOpen and keeps its progress in the role's state under a type of its own.
 * Client requests are checked against that state before anything is given, and the state is
 * changed so that a repeated request gains nothing. The calendar renews the box, the packets and
 * the limits, and triggers the exclusive gift.
 */
#include "sandbox/activities/welfare/offer_server.h"

#include "config/table_text.h"
#include "core/global.h"
#include "messages/CommonSpace.h"
#include "messages/GameActivity.h"
#include "messages/GameActivity2.h"
#include "messages/SevenDayPacket.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/mail/mail_server.h"

namespace sandbox {

namespace {

constexpr int32_t packetWindow = 75, noPacket = -1;
// The length of this array is also the length of the week. A -1 is a day that ended without
// spending, while 0 is today with nothing spent yet.
constexpr int32_t packetOfDay[] = {20, 40, 60, 60, 80, 80, 120};

namespace Suit {
// These numbers go to the client as they are, so their order matters.
enum State { ToBuy, ToClaim, Claimed };
// Compared with the nType of a click.
enum Part { Goods = 1, Box };
constexpr int32_t grade = 72, suit = 201, days = 3;
// Each entry is an item id and a count: "19009;980" means 980 of item 19009.
constexpr const char *goods = "12105;1|12302;1|12002;1|12203;1|12402;1|19009;980",
                     *box = "8011;1|19009;20";

// The box can be claimed from the start, the goods after a payment.
struct Own {
    int32_t goods = ToBuy, box = ToClaim;
};
}

}

void SuitOfferServer::onOpen()
{
    answer("GameActivity", 1044, &SuitOfferServer::show);
    answer("GameActivity", 1045, &SuitOfferServer::claim);
    // Renews just the box. The goods stay claimed, and a box left unclaimed does not add up with
    // the next.
    part<CalendarServer>().atStart(
        Suit::days, [](Session& session) { session.role->state<Suit::Own>().box = Suit::ToClaim; });
}

void SuitOfferServer::onPayment(Session& session, int32_t grade)
{
    int32_t& state = session.role->state<Suit::Own>().goods;
    // A payment hands nothing over. It unlocks the goods, and claim gives them.
    if (grade == Suit::grade && state == Suit::ToBuy)
        state = Suit::ToClaim;
}

bool SuitOfferServer::hasWork(const Role& role)
{
    const auto& own = role.state<Suit::Own>();
    return own.goods == Suit::ToClaim || own.box == Suit::ToClaim;
}

void SuitOfferServer::show(Session& session)
{
    const auto& own = session.role->state<Suit::Own>();
    const auto offer = make<GameActivity2::S_C_PerferpDirectPurchasingPanel>();
    // Uses the same period as the renewal of the box in onOpen.
    offer->nCountdown = eventSecondsLeft(Suit::days);
    offer->sDesc = "桃夭绝代，华裳与灵驹相伴，一次购得，永久拥有。";
    offer->nSuitId = Suit::suit;
    offer->nDirectBuyState = own.goods;
    offer->nFreeRewardState = own.box;
    offer->nRechargeId = Suit::grade;
    offer->awards = listOf(TableText::pairs(Suit::goods), &CommonSpace::ItemNode::nItemID,
                           &CommonSpace::ItemNode::nCount);
    session.replyToWindow(activityWindow, 153, offer);
}

void SuitOfferServer::claim(Session& session, const GameActivity2::C_S_ClickButton& click)
{
    auto& own = session.role->state<Suit::Own>();
    // A reference, so that the change below reaches the role. Any type other than Box counts as
    // the goods.
    int32_t& state = click.nType == Suit::Box ? own.box : own.goods;
    if (state == Suit::ToClaim) {
        state = Suit::Claimed;
        give(session, click.nType == Suit::Box ? Suit::box : Suit::goods);
    }
    // The answer also goes out when nothing was claimed: a click on the unpaid suit returns ToBuy.
    const auto result = make<GameActivity2::S_C_ClickButton>();
    result->nType = click.nType;
    result->nState = state;
    session.replyToWindow(activityWindow, 154, result);
}

void RedPacketServer::onOpen()
{
    answer("SevenDayRedPacket", 100, &RedPacketServer::show);
    answer("SevenDayRedPacket", 200, &RedPacketServer::claim);
    part<CalendarServer>().atStart(eachDay, [this](Session& session) { beginDay(session); });
}

void RedPacketServer::makeVeteran(Role& role)
{
    // Day 4 of the week: the third day was missed, and today's packet is already earned.
    role.state<Packets>().diamonds = {20, 40, noPacket, 60};
}

static int32_t sumOf(const RedPacketServer::Packets& packets)
{
    int32_t sum = 0;
    for (const int32_t diamonds : packets.diamonds)
        sum += std::max(diamonds, 0);
    // Turns the -1 of a missed day into 0, so that it does not lower the sum.
    return sum;
}

void RedPacketServer::noteSpending(Session& session)
{
    Packets& packets = session.role->state<Packets>();
    // The last element is today. More purchases on the same day set the same value again: on day 3
    // it stays 60. Once the week is over nothing may change, or late spending would fill a missed
    // seventh day. The index is in range, as the list holds one to seven days.
    if (!packets.isOver)
        packets.diamonds.back() = packetOfDay[packets.diamonds.size() - 1];
}

// After the seventh day the player can claim the diamonds of all packets, and then the first day
// begins again.
void RedPacketServer::beginDay(Session& session)
{
    Packets& packets = session.role->state<Packets>();
    // Closes the ending day before the new one is added: {0} without spending becomes {-1, 0}.
    if (packets.diamonds.back() == 0)
        packets.diamonds.back() = noPacket;
    if (packets.diamonds.size() < std::size(packetOfDay))
        packets.diamonds.push_back(0);
    else
        packets.isOver = true;
    // A week without any spending leaves nothing to claim, so the next one starts right away.
    // Otherwise the packets wait, however many days pass, until they are claimed.
    if (packets.isOver && sumOf(packets) == 0)
        packets = {};
    show(session);
}

// Sent to the client as 0, 1 and 2, so the order must stay.
enum class PacketButton { Over, GoAndEarn, Claim };

static Ref<SevenDayPacket::ButtonState> buttonState(PacketButton state)
{
    const auto button = make<SevenDayPacket::ButtonState>();
    button->nState = int32_t(state);
    return button;
}

void RedPacketServer::show(Session& session)
{
    const Packets& packets = session.role->state<Packets>();
    const auto info = make<SevenDayPacket::PanelInfo>();
    for (const int32_t diamonds : packets.diamonds)
        info->tabDiamond.add(diamonds);
    info->nSumDiamond = sumOf(packets);
    info->strDes = "每日在商城消费即可累积红包，七日后一并领取。";
    info->nButton = buttonState(packets.isOver ? PacketButton::Claim : PacketButton::GoAndEarn);
    session.replyToWindow(packetWindow, 1, info);
}

void RedPacketServer::claim(Session& session)
{
    Packets& packets = session.role->state<Packets>();
    if (packets.isOver) {
        // The sum has to be paid before the reset, which empties the packets and starts day 1 of a
        // new week.
        give(session, ItemType::diamonds, sumOf(packets));
        packets = {};
    }
    session.replyToWindow(packetWindow, 2, buttonState(PacketButton::Over));
}

namespace {

constexpr int32_t rushActivity = 20002, rushDays = 2;
// Goods are numbered from 1 by their place here, and the purchase counts are kept by that number.
// Reordering the list would charge old counts to other goods.
constexpr struct {
    int32_t item, price, oldPrice, limit;
} rushGoods[] = {{8011, 30, 100, 2}, {7501, 25, 50, 3}, {4002, 8, 30, 10},
                 {8013, 45, 90, 1},  {5004, 45, 90, 5}, {7502, 24, 80, 1}};

Ref<GameActivity::NotifyGoodCount> rushGood(const Role& role, int32_t number)
{
    // Needs a number from 1 to the size of the list. Callers check or count it.
    const auto& [item, price, oldPrice, limit] = rushGoods[number - 1];
    const auto good = make<GameActivity::NotifyGoodCount>();
    good->nID = number;
    good->nItemID = item;
    good->nPrice = price;
    good->nOriPrice = oldPrice;
    good->nBuyTimes = limit;
    // Goods not bought yet get a count of 0 from operator[]. One purchase of goods 1 leaves 2 - 1
    // = 1.
    good->nLeftCount = limit - role.state<RushServer::Purchases>().counts[number];
    good->nRealItemId = good->nOriItemId = ItemType::diamonds;
    return good;
}

}

void RushServer::onOpen()
{
    // Pressing does nothing here, because purchases come as a message of their own, answered by
    // sell.
    part<ActivityServer>().add({.id = rushActivity,
                                .page = [](Session& session) { return goodsFor(*session.role); },
                                .press = [](Session&, int32_t) {}});
    answer("GameActivity", 500, &RushServer::sell);
    part<CalendarServer>().renew<Purchases>(rushDays);
}

Activity::Page RushServer::goodsFor(const Role& role)
{
    const auto page = make<GameActivity::NotifyPanelInfo>();
    page->nInfo = make<GameActivity::NotifyActivityInfo>();
    page->nInfo->nLeftTime = eventSecondsLeft(rushDays);
    page->nInfo->nDesp = "限时低价，数量有限，先到先得";
    page->goodInfo = make<GameActivity::NotifyGoodInfo>();
    for (int32_t number = 1; number <= int32_t(std::size(rushGoods)); ++number)
        page->goodInfo->goodList.add(rushGood(role, number));
    return page;
}

void RushServer::sell(Session& session, const GameActivity::C2S_BuyItem& order)
{
    const int32_t number = order.nID, count = order.nBuyNum;
    // Stops numbers outside the list, and counts below 1, which would turn the price into nothing
    // or a payout.
    if (number < 1 || number > int32_t(std::size(rushGoods)) || count < 1)
        return;
    const auto good = rushGood(*session.role, number);
    // Comes before the diamonds are taken, so that a refused order costs nothing. It also bounds
    // the count, at most 10 for goods 3.
    if (good->nLeftCount < count)
        return NoticeServer::notice(session, "已达到限购次数");
    if (!take(session, ItemType::diamonds, int64_t(good->nPrice) * count))
        return NoticeServer::notice(session, "钻石不足");
    give(session, good->nItemID, count);
    // Must precede the reply, which builds the goods again to show the new number left.
    session.role->state<Purchases>().counts[number] += count;
    session.replyToWindow(activityWindow, 5, rushGood(*session.role, number));
}

namespace {
struct Greeted {
    bool hasGift = false, hasExclusiveGift = false;
};
}

void GreetingServer::onOpen()
{
    answer("misc", 108, &GreetingServer::greet);
    answer("misc", 109, &GreetingServer::giveFirstGift);
    part<CalendarServer>().atStart(eachDay,
                                   [this](Session& session) { sendExclusiveGift(session); });
}

void GreetingServer::onEnter(Session& session)
{
    tellExclusiveGift(session);
}

void GreetingServer::tellExclusiveGift(Session& session)
{
    constexpr int32_t exclusiveGifts = 1340, one = 1;
    // The flag is reversed: 1 while the gift is still to come, 0 once it was sent.
    session.reply(Id::cNotifyWindowIcon, one, exclusiveGifts,
                  int32_t(!session.role->state<Greeted>().hasExclusiveGift));
}

void GreetingServer::sendExclusiveGift(Session& session)
{
    // Runs at each day start, but the exchange lets just the first one through.
    if (std::exchange(session.role->state<Greeted>().hasExclusiveGift, true))
        return;
    part<MailServer>().send(*session.role,
                            {.title = "专属福利",
                             .content = "感谢少侠一路相伴，专属客服送上好礼，请查收。",
                             .items = MailServer::attachments("8013;1|4002;5|19009;100")});
    // Tells the client again, now with 0 for the icon.
    tellExclusiveGift(session);
}

// The client asks on every map.
void GreetingServer::greet(Session& session)
{
    constexpr int32_t news = 2009, welcome = 13, grownUp = 10;
    // The welcome repeats on each request until the gift is taken or level 10 is reached. Level 9
    // still gets it.
    if (session.role->level < grownUp && !session.role->state<Greeted>().hasGift)
        session.replyToWindow(news, welcome);
}

void GreetingServer::giveFirstGift(Session& session)
{
    // Reads and sets the flag in one step, so a repeated message gives no second gift.
    if (!std::exchange(session.role->state<Greeted>().hasGift, true))
        give(session, Global::GetGlobalConfig("LOGIN_GIVE_ITEM"));
}

}
