#include "sandbox/activities/bonfire/wine_road.h"

#include "activities/bonfire/wine.h"
#include "sandbox/items/belongings_server.h"

Routine WinesRoad::travel()
{
    constexpr int32_t apricotWine = 8032;
    co_await enterAsVeteran();
    part<sandbox::BelongingsServer>().subtract(
        player(), apricotWine, player().role->state<sandbox::Belongings>().count(apricotWine));
    co_await tap("iconsmanager/日常");
    co_await tap("限时活动");
    co_await drag("13/goIn_btn", {0, 300});
    co_await tap("17/goIn_btn");
    co_await see("winepanel");
    co_await picture("wines");
    co_await tap("wine_grid/1000/drink");
    co_await see("wine_grid/1000/drink", "0:5");
    co_await picture("drunk");
    co_await tap("wine_grid/1001/drink");
    co_await see("你没有这么多酒");
    co_await picture("none-held");
    co_await tap("winepanel/next");
    co_await see("page_lbl", "2/2");
    co_await picture("second-page");
    co_await tap("winepanel/close_btn");
    co_await seeGone("winepanel");
}

static ValueMap offer()
{
    return {{"windowid", 4},
            {"talkid", 0},
            {"srcid", 7u},
            {"msg", Text("米酒|2000|新酿的米酒|45,1|豪饮#女儿红|20000|埋藏十八年的陈酿|饮酒,0")}};
}

void WineSamples::winepanel()
{
    learnItems();
    open<WineListData>("winepanel")->Init(offer());
}

void WineSamples::wine()
{
    learnItems();
    open<Wine>("wine")->setDetail({.name = "米酒", .btn_drink_text = "饮酒", .exp = 2000});
}
