#include "sandbox/economy/vip_roads.h"

#include "sandbox/economy/till_server.h"
#include "sandbox/items/belongings_server.h"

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
    co_await see("VIP等级不足，不能领取");
    part<TillServer>().credit(player(), 2);
    co_await see("legendpanel/nowExp_f");
    co_await tap("bqmenu/VIP");
    co_await tap("bqmenu/VIP等级");
    co_await tap("legendpanel/buy_btn");
    co_await see("content_lbl", "购买礼包");
    co_await tap("确定");
    co_await see("legendpanel/buy_btn", "已购买");
    co_await picture("grades");
}

Routine PrivilegeCardsRoad::travel()
{
    constexpr int32_t stone = 5001;
    co_await enterWithEmptyBag();
    const int64_t diamonds = held(ItemType::diamonds);
    co_await tap("VipButtonBg");
    co_await tap("bqmenu/尊享卡");
    co_await tap("activeGet_btn");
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
    co_await tap("确定");  // with cash points
    co_await see("time_lbl", "永久有效");
}
