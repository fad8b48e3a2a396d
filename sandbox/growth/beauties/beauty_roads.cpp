/*
 * Plays through the beauties' windows: winning one, giving her presents, meeting a fate, and
 * looking at the totals. Items are handed over between the steps, so that the client first shows
 * what is lacking and then what succeeds. The steps build on each other and must keep their order.
 */
#include "sandbox/growth/beauties/beauty_roads.h"

#include "sandbox/growth/beauties/beauty_server.h"

using namespace sandbox;

namespace {

constexpr int32_t token = 8301, flower = 8302, pendant = 8304, firstCard = 8311, secondCard = 8312;

}

Routine BeautiesRoad::travel()
{
    co_await enterWithEmptyBag();
    // Beauties that the role already has are dropped, so that the first one must be won here.
    player().role->state<Beauties>().won.clear();
    co_await openFunction("仙羽");
    co_await see("beautypanel/青鸾");
    co_await picture("beauties");
    co_await winOne();
    co_await givePresents();
    co_await meetFate();
    co_await tap("beautypanel/总览");
    // One beauty of four has been won by now.
    co_await see("activateValue_lbl", "1/4");
    co_await picture("totals");
}

Routine BeautiesRoad::winOne()
{
    co_await tap("jihuoBtn_btn");
    co_await see("还没有达到结交条件");
    co_await picture("no-token");
    give(token, 1);
    co_await tap("jihuoBtn_btn");
    co_await see("peiYang_btn");
    co_await picture("won");
}

Routine BeautiesRoad::givePresents()
{
    co_await tap("peiYang_btn");
    co_await tap("beautycultivatepanel/mQua");
    co_await see("matitemtip");
    co_await picture("a-present-that-he-lacks");
    co_await tap("matitemtip/close_btn");
    give(flower, 2);
    give(pendant, 1);
    co_await tap("beautycultivatepanel/mQua");
    // One present must fill 10 of 40, and the rest, given at once, must bring her to level 4. The
    // counts handed over above are tied to these numbers.
    co_await see("jinduValue_lbl", "10/40");
    co_await tap("oneKeyGive_btn");
    co_await see("beautycultivatepanel/levelNum_lbl", "Lv.4");
    co_await picture("presents");
    co_await tap("beautycultivatepanel/close_btn");
}

Routine BeautiesRoad::meetFate()
{
    co_await tap("chenYuan_btn");
    co_await tap("beautyfate/激活");
    co_await see("尘缘卡不足");
    co_await picture("no-cards");
    // This fate takes both cards.
    give(firstCard, 1);
    give(secondCard, 1);
    co_await tap("beautyfate/激活");
    co_await see("beautyfate/已激活");
    co_await picture("a-fate");
    co_await tap("beautyfatepanel/close_btn");
}
