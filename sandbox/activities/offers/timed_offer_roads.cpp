/*
 * Plays through three offers as a veteran, and checks after the taps that the windows follow the
 * state of TimedOfferServer. The steps build on each other, so their order matters.
 */
#include "sandbox/activities/offers/timed_offer_roads.h"

#include "sandbox/economy/till_server.h"

Routine SmallOffersRoad::travel()
{
    constexpr int32_t roadGrade = 4401;
    co_await enterAsVeteran();
    co_await seconds(2);
    co_await tap("flyUpRodeBtn");
    co_await see("recharge_btn", "￥88");
    co_await seconds(2);
    co_await picture("road");
    // Credits the payment on the server, without a tap. TimedOfferServer lets the road be claimed
    // only after a payment of this very grade.
    part<sandbox::TillServer>().credit(player(), roadGrade);
    co_await see("gotoBoss_btn", "领取");
    co_await picture("paid");
    co_await tap("gotoBoss_btn");
    co_await seeGone("flyuproadpanel");
    co_await seeGone("flyUpRodeBtn");

    co_await tap("iconsmanager/好礼");
    co_await tap("pojie_btn");
    co_await see("times_lbl", "3");
    // A player starts with three times. These taps use them up, so that the next one is refused.
    for (const char* const left : {"2", "1", "0"}) {
        co_await tap("cracktoolpanel/add_btn");
        co_await see("times_lbl", left);
    }
    co_await picture("tool");
    co_await tap("cracktoolpanel/add_btn");
    co_await see("可用次数不足");
    // This trades one item 1003 for a time, so the player must own one.
    co_await tap("addTimes_btn");
    co_await see("times_lbl", "1");
    co_await tap("cracktoolpanel/close_btn");

    co_await tap("iconsmanager/特惠");
    co_await tap("iconsmanager/天下第一装");
    co_await see("underonefashionitem");
    co_await seconds(1);
    co_await picture("fashion");
    co_await tap("称号属性");
    co_await picture("title");
    co_await tap("attrPanel_go/close_btn");
    co_await tap("登录豪礼");
    co_await see("fulipanel");
}
