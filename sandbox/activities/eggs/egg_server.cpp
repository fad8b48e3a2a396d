/*
 * Keeps a basket of six eggs for a role, and answers two requests of the client, one for the state
 * and one to break an egg. Payments add to a sum of diamonds, and each full hundred becomes a
 * smash. The prize is drawn when the egg breaks, so a whole egg holds an empty award. Once the
 * last egg is broken, a countdown in onTick leads to tellState, which fills the basket anew and
 * sends it.
 */
#include "sandbox/activities/eggs/egg_server.h"

#include "engine/base/clock.h"
#include "sandbox/economy/recharge_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/server/calendar_server.h"
#include "sandbox/server/event_time.h"

namespace sandbox {

namespace {

using namespace GameActivity;

constexpr int32_t eggWindow = 61, eggCount = 6, broken = 1, rechargeForOne = 100, eggDays = 2;
constexpr struct {
    int32_t type, count;
} prizes[] = {{19009, 88}, {8001, 5}, {2001, 10}, {5001, 3}, {5002, 3},
              {1170, 1},   {8012, 2}, {4002, 5},  {5004, 2}, {19008, 66}};

Ref<CommonSpace::ItemNode> prize(int32_t number)
{
    const auto node = make<CommonSpace::ItemNode>();
    node->nItemID = prizes[number].type;
    node->nCount = prizes[number].count;
    return node;
}

// Counts up to the next full hundred: 60 recharged leave 40 missing, and exactly 100 leave another
// 100, not 0.
int32_t missingFor(const EggServer::Basket& basket)
{
    return rechargeForOne - basket.recharged % rechargeForOne;
}

// This holds for an empty basket too, which is how tellState comes to fill the basket of a new
// player.
bool areAllBroken(const EggServer::Basket& basket)
{
    return std::ranges::all_of(basket.eggs.view(),
                               [](const auto& egg) { return egg->nState == broken; });
}

void fill(EggServer::Basket& basket)
{
    // Stops a countdown that still runs, as the client may ask for the state before it ends.
    // Otherwise onTick would send the state once more.
    basket.untilNew = 0;
    basket.eggs = {};
    for (int32_t number = 1; number <= eggCount; ++number) {
        basket.eggs.add(make<GoldEggInfo>());
        basket.eggs.back()->nIndex = number;
        basket.eggs.back()->award = make<CommonSpace::ItemNode>();
    }
}

}

void EggServer::onOpen()
{
    answer("GameActivity", 910, &EggServer::tellState);
    answer("GameActivity", 911, &EggServer::smash);
    // Only the sum goes back to 0. Smashes that the player has already won stay.
    part<CalendarServer>().atStart(
        eggDays, [](Session& session) { session.role->state<Basket>().recharged = 0; });
}

void EggServer::makeVeteran(Role& role)
{
    role.state<Basket>().smashes = 2;
    role.state<Basket>().recharged = 60;
}

void EggServer::onPayment(Session& session, int32_t grade)
{
    Basket& basket = session.role->state<Basket>();
    // Comparing the full hundreds before and after counts each of them once, however the payments
    // are split. From 60, a payment of 150 leads to 210, which gives 2 - 0 = 2 smashes.
    const int32_t before = basket.recharged / rechargeForOne;
    basket.recharged += RechargeServer::diamondsOf(grade);
    basket.smashes += basket.recharged / rechargeForOne - before;
}

void EggServer::onTick(double seconds)
{
    for (Session* const player : server().players())
        if (double& untilNew = player->role->state<Basket>().untilNew;
            untilNew > 0 && (untilNew -= seconds) <= 0)
            tellState(*player);
}

void EggServer::tellState(Session& session)
{
    Basket& basket = session.role->state<Basket>();
    if (areAllBroken(basket))
        fill(basket);
    const auto state = make<S_2_C_SmashGoldEgg_Base_Data>();
    state->nRemainCount = basket.smashes;
    state->nRechargeSum = basket.recharged;
    state->nSingleRecharge = missingFor(basket);
    state->nRemainTime = eventSecondsLeft(eggDays);
    state->eggList = basket.eggs;
    for (int32_t i = 0; i < int32_t(std::size(prizes)); ++i)
        state->awards.add(prize(i));
    state->strDesc =
        "1. 每累计充值100钻石，可以多砸一次金蛋。\n2. 六个金蛋全部砸开后，会换上新的金蛋。";
    session.replyToWindow(eggWindow, 21, state);
}

void EggServer::smash(Session& session, const C_S_SmashGoldEgg_Action& request)
{
    Basket& basket = session.role->state<Basket>();
    // Until tellState has filled the basket it is empty, and no number passes.
    if (!isWithin(request.nIndex, 1, basket.eggs.size()))
        return;
    const Ref<GoldEggInfo>& egg = basket.eggs[request.nIndex - 1];
    if (egg->nState == broken)
        return;
    if (basket.smashes < 1)
        return NoticeServer::notice(session, "次数不足，充值可以多砸一次");
    --basket.smashes;
    egg->nState = broken;
    egg->award = prize(Random::index(int32_t(std::size(prizes))));
    give(session, egg->award->nItemID, egg->award->nCount);

    const auto result = make<S_2_C_SmashGoldEgg_Action_Res>();
    result->nIndex = request.nIndex;
    result->nRemainCount = basket.smashes;
    result->award = egg->award;
    result->nSingleRecharge = missingFor(basket);
    session.replyToWindow(eggWindow, 22, result);
    constexpr double untilPrizeWasSeen = 4;
    // The last prize stays in view for a while, before tellState puts new eggs in its place.
    if (areAllBroken(basket))
        basket.untilNew = untilPrizeWasSeen;
}

}
