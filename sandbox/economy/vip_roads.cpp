/*
 * Plays through buying memberships, privilege cards and month cards, and checks the windows and
 * the bag after each step. Each road notes the diamonds held beforehand and compares differences,
 * so it doesn't depend on the starting balance. Where money or time is needed, the roads call the
 * server directly: TillServer::credit stands in for a payment and CalendarServer::beginDay for the
 * passing of a day.
 */
#include "sandbox/economy/vip_roads.h"

#include "sandbox/economy/till_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"

using namespace sandbox;

Routine VipRoad::travel()
{
    constexpr int32_t pill = 4002;
    co_await enterWithEmptyBag();
    const int64_t diamonds = held(ItemType::diamonds);
    co_await tap("VipButtonBg");
    co_await tap("viplevelpanel/中级会员");
    co_await picture("membership");
    co_await tap("active_btn");
    co_await tap("确定");
    co_await expectHeld(ItemType::diamonds, diamonds - 300);
    co_await see("viplevelpanel/tips_lbl", "可以领取");
    co_await tap("active_btn");
    co_await expectHeld(pill, 3);
    co_await see("viplevelpanel/active_btn", "今日已领取");
    co_await picture("claimed");

    co_await tap("bqmenu/VIP等级");
    co_await tap("legendpanel/get_btn");
    // At this point no payment has raised the VIP grade, so the award must be refused.
    co_await see("VIP等级不足，不能领取");
    // The payment brings VIP experience, and with it the grade needed to buy the gift below.
    part<TillServer>().credit(player(), 2);
    co_await see("legendpanel/nowExp_f");
    co_await tap("bqmenu/VIP");
    co_await tap("bqmenu/VIP等级");
    co_await tap("legendpanel/buy_btn");
    co_await see("content_lbl", "购买礼包");
    co_await tap("确定");
    co_await see("legendpanel/buy_btn", "已购买");
    co_await picture("grades");

    // Each call takes one day off the membership. After 30 it has run out, and the client asks for
    // its renewal.
    for (int32_t day = 0; day < 30; ++day)
        part<CalendarServer>().beginDay(player());
    co_await see("vipalertpanel");
    co_await picture("run-out");
    co_await tap("续费");
    co_await see("viplevelpanel/中级会员");
}

Routine PrivilegeCardsRoad::travel()
{
    constexpr int32_t stone = 5001;
    co_await enterWithEmptyBag();
    const int64_t diamonds = held(ItemType::diamonds);
    co_await tap("VipButtonBg");
    co_await tap("bqmenu/尊享卡");
    co_await tap("activeGet_btn");
    // The award can't be claimed before the card is bought, and the client offers to buy it
    // instead.
    co_await see("开通后才能领取");
    co_await picture("card");
    co_await tap("立即开通");
    co_await see("content_lbl", "680钻石");
    co_await tap("确定");
    co_await expectHeld(ItemType::diamonds, diamonds - 680);
    co_await see("time_lbl", "剩余30天");
    co_await tap("activeGet_btn");
    co_await expectHeld(stone, 5);
    co_await tap("dailyGet_btn");
    co_await see("dailyHasGet_go");
    co_await picture("active");
    co_await tap("bqmenu/至尊卡");
    co_await tap("立即开通");
    co_await see("content_lbl", "￥88");
    co_await tap("确定");
    co_await tap("确定");  // pays with cash points
    // Unlike the card bought for diamonds, which shows 30 days, this one has no end.
    co_await see("time_lbl", "永久有效");
}

Routine MonthCardsRoad::travel()
{
    constexpr int32_t card = 1011, today = 50;
    co_await enterWithEmptyBag();
    co_await seconds(2);  // until the icons have found their places
    co_await tap("iconsmanager/特惠");
    co_await tap("iconsmanager/月卡");
    co_await picture("to-buy");
    part<TillServer>().credit(player(), card);
    co_await see("yueka1/time_lbl", "剩余30天");
    for (int32_t day = 0; day < 2; ++day) {
        // Read anew on each day, as the day before has already added 50.
        const int64_t diamonds = held(ItemType::diamonds);
        co_await tap("yueka1/button_btn");
        co_await expectHeld(ItemType::diamonds, diamonds + today);
        co_await see("yueka1/button_btn", "已领取");
        part<CalendarServer>().beginDay(player());
        // The next round taps this button, so the road first waits until the new day has made it
        // claimable again.
        co_await see("yueka1/button_btn", "领取");
    }
    co_await picture("third-day");
}
