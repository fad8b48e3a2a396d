#include "sandbox/activities/welfare/talk_roads.h"

using namespace sandbox;

Routine TalkOffersRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/特惠");
    co_await tap("iconsmanager/仙家基金");
    co_await see("gold/times_lbl", "5倍");
    co_await tap("gold/buy_btn");
    co_await see("gold/bought_go");
    co_await picture("funds");
    co_await tap("jijinpanel/close_btn");
}
