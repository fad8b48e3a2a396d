/*
 * Keeps the gifts a player has activated and sells the goods of the pavilion that they open.
 * Everything rests on the role's Support state: activate adds to `active`, whose size is the
 * number of stars that sell compares with the goods. Gifts become active through a payment or
 * through activateFree, and claim then gives their award once a day. Calendar hooks clear the
 * claims daily and the purchase counts daily or weekly.
 */
#include "sandbox/economy/support/support_server.h"

#include "config/json_db.h"
#include "sandbox/server/calendar_server.h"
#include "tables/InfiniteResourseDB.h"
#include "tables/RechargeGradeDB.h"
#include "tables/supporResPavilionDB.h"

namespace sandbox {

namespace {

constexpr int32_t pavilionWindow = 1019, giftWindow = 1020;
// Values of a good's _type, which tell when its purchase count starts again. Goods of another type
// keep their count for good.
constexpr int32_t limitedDaily = 1, limitedWeekly = 2;

// Forgets the purchases of goods with this kind of limit, so that they can be bought again.
void restockPavilion(const Session& session, int32_t limit)
{
    std::erase_if(session.role->state<SupportServer::Support>().bought, [&](const auto& made) {
        return JsonDB::Get_supporResPavilionDB(made.first)->_type == limit;
    });
}

// The state is 1 when the award can be claimed now, and 0 when the gift isn't active or was
// claimed today. claim relies on this too.
Ref<InfiniteResourse::PanelInfo> giftOf(const Role& role, int32_t id)
{
    const auto& support = role.state<SupportServer::Support>();
    const auto gift = make<InfiniteResourse::PanelInfo>();
    gift->nId = id;
    gift->bActive = support.active.contains(id);
    gift->nGiftState = gift->bActive && !support.claimed.contains(id);
    return gift;
}

Ref<SupporResPavilion::ItemNode> purchasesOf(const Role& role, int32_t id)
{
    const auto& bought = role.state<SupportServer::Support>().bought;
    const auto made = bought.find(id);
    const auto record = make<SupporResPavilion::ItemNode>();
    record->nId = id;
    record->nBuyTimes = made == bought.end() ? 0 : made->second;
    return record;
}

// Each active gift is one star, so stars are not stored apart and can't disagree with the gifts.
int32_t starsOf(const Role& role)
{
    return int32_t(role.state<SupportServer::Support>().active.size());
}

}

void SupportServer::onOpen()
{
    answer("InfiniteResourse", 100, &SupportServer::listGifts, Request::Form::Blank);
    answer("InfiniteResourse", 200, &SupportServer::claim);
    answer("InfiniteResourse", 300, &SupportServer::activateFree, Request::Form::Blank);
    answer("SupporResPavilion", 100, &SupportServer::listGoods, Request::Form::Blank);
    answer("SupporResPavilion", 200, &SupportServer::sell);
    // `active` is left alone: a gift stays active, and just its award comes back each day.
    part<CalendarServer>().atStart(eachDay, [](Session& session) {
        session.role->state<Support>().claimed.clear();
        restockPavilion(session, limitedDaily);
    });
    part<CalendarServer>().atStart(
        eachWeek, [](Session& session) { restockPavilion(session, limitedWeekly); });
}

// Gifts that cost money have the id of their recharge grade. Payments for other grades are ignored
// here.
void SupportServer::onPayment(Session& session, int32_t grade)
{
    if (JsonDB::InfiniteResourseDBDict.has(grade))
        activate(session, grade);
}

void SupportServer::listGifts(Session& session)
{
    const auto panel = make<InfiniteResourse::OpenPanel>();
    for (const int32_t id : JsonDB::InfiniteResourseDBDict.keys())
        panel->list.add(giftOf(*session.role, id));
    session.replyToWindow(giftWindow, 1, panel);
}

// A gift is free if no recharge grade has its id. One request activates one gift, the first that
// isn't active yet; if there is none, nothing happens.
void SupportServer::activateFree(Session& session)
{
    for (const int32_t id : JsonDB::InfiniteResourseDBDict.keys())
        if (!JsonDB::RechargeGradeDBDict.has(id) && !giftOf(*session.role, id)->bActive)
            return activate(session, id);
}

// `active` is a set, so paying for the same gift again adds no second star.
void SupportServer::activate(Session& session, int32_t gift)
{
    session.role->state<Support>().active.insert(gift);
    tellGift(session, gift);
}

void SupportServer::tellGift(Session& session, int32_t gift)
{
    const auto told = make<InfiniteResourse::UpdateSiglePanel>();
    told->node = giftOf(*session.role, gift);
    session.replyToWindow(giftWindow, 2, told);
}

void SupportServer::claim(Session& session, const InfiniteResourse::ReceiveDailyReward& request)
{
    // This one test covers unknown ids too, since they never get into `active`. The row looked up
    // below therefore belongs to a known gift.
    if (giftOf(*session.role, request.nId)->nGiftState == 0)
        return session.refuse("现在没有可以领取的奖励");
    session.role->state<Support>().claimed.insert(request.nId);
    give(session, JsonDB::Get_InfiniteResourseDB(request.nId)->_daily_reward);
    tellGift(session, request.nId);
}

void SupportServer::listGoods(Session& session)
{
    const auto panel = make<SupporResPavilion::S_C_OpenPanel>();
    panel->nPlayerStar = starsOf(*session.role);
    for (const int32_t id : JsonDB::supporResPavilionDBDict.keys())
        panel->tLimitItem.add(purchasesOf(*session.role, id));
    session.replyToWindow(pavilionWindow, 1, panel);
}

// The conditions are tested from left to right with the payment last, so money is taken only when
// all else holds. With a _buytimes of 3 and 2 bought, an order of 2 is refused, as 2 > 1.
void SupportServer::sell(Session& session, const SupporResPavilion::C_S_BuyItem& order)
{
    const Ref<supporResPavilionDB> goods = JsonDB::supporResPavilionDBDict.get(order.nId);
    if (!goods || order.nNum < 1 || starsOf(*session.role) < goods->_star ||
        order.nNum > goods->_buytimes - purchasesOf(*session.role, order.nId)->nBuyTimes ||
        !take(session, goods->_moneyid, int64_t(goods->_price) * order.nNum))
        return session.refuse("无法购买");
    session.role->state<Support>().bought[order.nId] += order.nNum;
    give(session, goods->_itemid, order.nNum);
    const auto result = make<SupporResPavilion::S_C_BuyItem>();
    // Read after the count was raised, so the client sees the new number.
    result->node = purchasesOf(*session.role, order.nId);
    session.replyToWindow(pavilionWindow, 2, result);
}

}
