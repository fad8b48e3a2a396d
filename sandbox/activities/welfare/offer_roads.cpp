/*
 * Plays through the offer windows as a player would, with coroutines that tap widgets, look for
 * texts and take pictures. Each step relies on the windows, purchases and claims that the earlier
 * ones left behind. The expected numbers follow from the tables and the veteran's state in the
 * servers. Where tapping is not enough, the code reaches behind the windows: it calls server parts
 * to let days pass, and changes a setting before a new character enters.
 */
#include "sandbox/activities/welfare/offer_roads.h"

#include "config/json_db.h"
#include "sandbox/activities/welfare/offer_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/global_configDB.h"

using namespace sandbox;

Routine TokenLadderRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("tokenFuLi_btn");
    co_await see("tokenfulipanel/name_lbl", "赤焰之翼");
    co_await picture("ladder");
    // The button of row 3 changes its role with its label: it claims the free reward, then offers
    // the privilege, then claims the better reward. So the same tap has to be repeated in this
    // order.
    co_await tap("3/btnBg_spr");
    co_await see("3/btnName_lbl", "特权领取");
    co_await tap("3/btnBg_spr");
    co_await see("是否花费￥30购买特权？达到各档等级即可领取。");
    co_await picture("privilege");
    co_await tap("确定");
    co_await tap("直接充值");
    co_await see("3/btnName_lbl", "一键领取");
    co_await picture("privileged");
    co_await tap("3/btnBg_spr");
    co_await see("3/btnName_lbl", "已领取");
    co_await tap("privilege_btn");
    co_await see("你已拥有特权");
    co_await picture("claimed");
    co_await tap("tokenfulipanel/close_btn");
}

Routine OffersRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/特惠");
    co_await tap("iconsmanager/专属福利");  // This icon is only there until tomorrow.
    co_await picture("exclusive");
    co_await tap("zhuanshufulipanel/close_btn");
    co_await lookAhead();
    co_await rush();
    co_await buySuit();
    // Stays last, because it begins new days on the calendar, and the limits of the rush and the
    // box of the suit depend on those.
    co_await takeRedPackets();
}

Routine OffersRoad::lookAhead()
{
    co_await tap("签");
    co_await see("topTitle_lbl", "明日好礼");
    co_await seconds(0.5);
    co_await picture("tomorrow");
    co_await tap("fifteendaynotice/sure_btn");
    co_await seeGone("签");
}

Routine OffersRoad::rush()
{
    co_await tap("iconsmanager/活动");
    co_await tap("iconsmanager/限时抢购");
    co_await see("1/xiangou_lbl", "可购2/2");
    co_await picture("rush");
    // Goods 4 have a limit of 1, so one purchase leaves 0/1 and the second try must end in the
    // notice.
    co_await tap("4/ground");
    co_await tap("buysellpanel/BuyButton");
    co_await see("4/xiangou_lbl", "可购0/1");
    co_await tap("4/ground");
    co_await tap("buysellpanel/BuyButton");
    co_await see("购买次数已用完");
    co_await picture("sold-out");
    co_await tap("xsqgpanel/close_btn");
}

Routine OffersRoad::buySuit()
{
    co_await tap("iconsmanager/特惠");
    co_await picture("offers");
    co_await tap("iconsmanager/绝代华裳");
    co_await see("buyBtn_lbl", "￥88购买");
    co_await seconds(1);
    co_await picture("suit");
    co_await tap("boxClick_btn");
    co_await see("boxHasGet_go");
    co_await tap("zzzgpanel/buy_btn");
    co_await tap("直接充值");
    co_await see("buyBtn_lbl", "领取");
    // The payment just makes the suit claimable. This second tap on the same button fetches it.
    co_await tap("zzzgpanel/buy_btn");
    co_await see("buyBtn_lbl", "已领取");
    co_await picture("suit-claimed");
    co_await tap("zzzgpanel/close_btn");
}

Routine OffersRoad::takeRedPackets()
{
    co_await tap("iconsmanager/特惠");
    co_await tap("iconsmanager/七天红包");
    // The veteran's packets are 20, 40, a missed day and 60, and the missed day adds nothing: 120.
    co_await see("leijinum_lbl", "120");
    co_await picture("red-packets");
    // Starts on day 4, whose packet is already earned. Days 5, 6 and 7 add 80, 80 and 120, which
    // makes 400. The spending must come before the new day, or the day would close as missed. The
    // last round ends the week.
    for (int32_t day = 4; day <= 7; ++day) {
        part<RedPacketServer>().noteSpending(player());
        part<CalendarServer>().beginDay(player());
    }
    co_await see("leijinum_lbl", "400");
    co_await picture("week-over");
    co_await tap("go_Btn_btn");
    co_await seeGone("qitianhongbao");
}

Routine GreetingRoad::travel()
{
    co_await reachLogin();
    // Changed in the loaded table before the start, so that it holds when the new character
    // enters. He has to be new, as the server greets no one who has his first gift or has reached
    // level 10.
    JsonDB::Get_global_configDB("SHOW_NEWPLAYERTIPS_TYPE")->_var = "2";
    co_await start();
    co_await createRole("云中客");
    co_await tap("create_btn");
    co_await see("btnewplayerpanel");
    co_await seconds(1);
    co_await picture("welcome");
    co_await tap("btnewplayerpanel/begin_btn");
    co_await picture("red-packets-rain");
    co_await seeGone("btnewplayerpanel");
    co_await see("littlechat");
}
