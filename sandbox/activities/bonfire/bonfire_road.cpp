#include "sandbox/activities/bonfire/bonfire_road.h"

#include "activities/bonfire/toast.h"

Routine BonfireRoad::travel()
{
    co_await enterAsVeteran();
    co_await tap("iconsmanager/日常");
    co_await tap("限时活动");
    co_await tap("16/goIn_btn");
    co_await see("toastpanel");
    co_await tap("STARTButtonBG");
    co_await see("experience/value", "500");
    co_await picture("warm");
    co_await tap("加炭");
    co_await tap("加许多炭");
    co_await see("points/value", "1");
    co_await picture("charcoal");
    co_await tap("泼水");
    co_await tap("泼一瓢水");
    co_await see("points/value", "2");
    co_await picture("water");
    co_await tap("toastpanel/close_btn");
    co_await seeGone("toastpanel");
}

void BonfireSamples::toastpanel()
{
    open<Toast>("toastpanel")->setData("12_30_500?400_0", 7);
}
