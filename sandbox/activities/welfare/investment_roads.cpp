/*
 * Walks through both investment windows as a player would, tapping by name or label, waiting for
 * what should appear and taking pictures. Each part closes its window at the end, so the next can
 * start again from the icons on the main screen.
 */
#include "sandbox/activities/welfare/investment_roads.h"

#include "sandbox/server/calendar_server.h"

using namespace sandbox;

Routine InvestmentsRoad::travel()
{
    co_await enterAsVeteran();
    co_await investMoney();
    co_await investDiamonds();
}

// Day 1 is tapped twice: before the purchase it must be refused, and afterwards its red point
// shows and the claim goes through.
Routine InvestmentsRoad::investMoney()
{
    co_await tap("iconsmanager/特惠");
    co_await tap("iconsmanager/超级投资");
    co_await see("7/name_lbl", "第7天");
    co_await picture("seven-days");
    co_await tap("1/bg_btn");
    co_await see("还不能领取返还");
    co_await tap("superinvestpanel/buy_btn");
    co_await see("是否花费￥68购买七日投资？");
    co_await picture("question");
    co_await tap("确定");
    co_await tap("直接充值");
    co_await see("1/redPoint_go");
    co_await tap("1/bg_btn");
    co_await see("1/end_go");
    co_await picture("first-day");
    co_await tap("superinvestpanel/close_btn");
}

// Claims day 1 of the first plan, then buys the second plan on its own tab and taps day 2 there,
// which must still be refused.
Routine InvestmentsRoad::investDiamonds()
{
    co_await tap("iconsmanager/特惠");
    co_await tap("iconsmanager/投资计划");
    co_await see("btnName_lbl", "980钻石");
    co_await picture("plans");
    co_await tap("investBtn_spr");
    co_await see("1/redPoint_go");
    co_await tap("1/claim_spr");
    co_await see("1/got_spr");
    co_await picture("invested");
    co_await tap("登录投资");
    co_await see("btnName_lbl", "500钻石");
    co_await tap("investBtn_spr");
    co_await see("1/redPoint_go");
    co_await tap("2/claim_spr");
    co_await see("还不能领取返还");
    co_await picture("not-yet");
    co_await tap("investmentpanel/close_btn");
}
